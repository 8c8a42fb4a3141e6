/*
 * Fills the view of one stage: its number, its gold and karma income, and two rows of reward
 * places. Show sorts the reward lines into those for the first clear and the rest, and Fill
 * spreads each list over the places that the layout has.
 */
#include "game/run/screens/RunStageInfo.h"

#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/core/text/FormatText.h"
#include "game/run/RunAreas.h"
#include "game/run/RunStageNum.h"
#include "game/tables/stages/Road.h"
#include "game/tables/stages/StageRewards.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(RunStageInfo);

using Text = Excel::LanguageEnum;

void RunStageInfo::Show(int area, int wave) {
  int stage = Road::run.StageOf(wave);
  auto income = RunAreas::IncomeOf(wave);
  auto say = [](Label& label, Text text, const auto& value) {
    label.setText(FormatText(LocalizationUI::GetUiText(text), value));
  };
  say(*StageNumLabel, Text::UI_ETC_473, stage);
  say(*GoldRecLabel, Text::UI_ETC_474, income.gold);
  say(*KarmaRecLabel, Text::UI_ETC_475, income.karma);

  std::vector<RewardItem> first, always;
  // Without a reward row both lists stay empty, and Fill then switches all the places off.
  if (auto* row = RunStageNum::GetStageReward(area, stage))
    for (auto& line : row->Lines()) (line.onlyFirst ? first : always).push_back(line.item);
  Fill(FirstReward, first);
  Fill(ClearReward, always);
  // Paid stages are kept as one highest number: at 7, stage 7 has the stamp and stage 8 has not.
  bool isPaid = RunStageNum::Of(*Account::Inst, area).LastRewardGetStage >= stage;
  FirstRewardComplete->setActive(isPaid && !first.empty());
}

void RunStageInfo::Fill(const std::vector<Ref<QX_RewardItemView>>& places, const std::vector<RewardItem>& items) {
  // Two items in three places leave the third one off. Items beyond the last place are not shown.
  for (std::size_t i = 0; i < places.size(); i++) {
    bool any = i < items.size();
    places[i]->node().setActive(any);
    if (any) places[i]->SetReward(items[i], false, false, true);
  }
}
