#include "game/kingdom/QX_CKResultPanel.h"

#include <algorithm>

#include "game/battle/DamageByHero.h"
#include "game/core/MyExtensions.h"
#include "game/core/SoundEnum.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/hud/result/BattleResultPanel.h"
#include "game/kingdom/CKStatus.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_CKResult_Character);
REGISTER_COMPONENT(QX_CKResultPanel);

using Text = Excel::LanguageEnum;

// --- a hero ----------------------------------------------------------------------------------------------------------

void QX_CKResult_Character::Init(int charIdx, int rank, const BigIntegerExtend& charDamage, int percent) {
  isGrowing = false;
  CurrentTime = 0;
  targetHpGuage = float(percent) / 100;
  Guage->setScale({0, 1, 1});
  Rankinglabel->setText(std::to_string(rank));
  for (auto& sprite : TopImg) sprite->setColor(rank == 1 ? TopColor : BaseColor);
  GuageLabel->setText(charDamage.ToDisplay());
  percentGuageLabel->setText(FormatText("{0}%", percent));
  if (auto* row = Excel::SheetList::Inst->dic_Character->TryGetValue(charIdx))
    MyExtensions::SetNewImg(*IconSprite, "Atlas/Portrait01/Face01", row->CharacterIcon_m);
}

void QX_CKResult_Character::update() {
  if (!isGrowing || CurrentTime >= TargetTime) return;
  CurrentTime += TimeControl::CurrentDeltaTime;
  Guage->setScale({targetHpGuage * std::min(CurrentTime / TargetTime, 1.f), 1, 1});
}

// --- the panel -------------------------------------------------------------------------------------------------------

void QX_CKResultPanel::created() {
  ConfirBtn->SetTopLabel("");
  ConfirBtn->SetText(Text::UI_Kindom_27);
  ConfirBtn->SetEventDelegate([this] { EndPanel(); });
}

void QX_CKResultPanel::InitChild(const PanelData& data) {
  constexpr int skipped = -1;
  bool isWin = data.Get<bool>(0);
  auto damage = data.Get<Damage>(1);
  auto skips = damage.find(skipped);
  bool isSkip = skips != damage.end();
  PopupTitle->setText(LocalizationUI::GetUiText(isWin ? Text::UI_ETC_307 : Text::UI_ETC_308));
  PlayEffectSound(isWin ? SoundEnum::GAME_STATE_CLEAR : SoundEnum::GAME_STATE_FAIL);
  ani->setFlag("sucess", isWin);
  ani->setFlag("fail", !isWin);
  ani->play(isWin ? "ani.sucess" : "ani.fail");
  LB_Rank->setText(CKStatus::Now.StepLabel);
  for (auto& one : skipOff) one->setActive(!isSkip);
  Boss_Sprite->node().setActive(isSkip);
  rewardObj->setActive(isWin);
  bool isFirst = !isSkip && CKStatus::Now.hasFirstPrize && !prizes.empty();
  firstClearRewardObj->setActive(isFirst);
  if (isFirst) {
    rewardItemView->SetReward(prizes.back(), false, false, true);
    prizes.pop_back();
  }
  std::erase_if(prizes, [](const RewardItem& item) { return item.count <= 0; });
  ShowPrizes(*rewardGrid, prizes);
  if (isSkip)
    MyExtensions::SetNewImg(*Boss_Sprite, "Atlas/Kingdom", data.Get<std::string>(2));
  else
    SetDamageRankList(damage);
}

void QX_CKResultPanel::SetDamageRankList(const Damage& damage) {
  const DamageRanking ranked(damage);
  const std::vector<int> percents = ranked.Percents();
  const auto& heroes = ranked.heroes;
  LB_Present->setText(ranked.total.ToDisplay());
  for (std::size_t i = 0; i < CharacterGrid.size(); i++) {
    CharacterGrid[i]->node().setActive(i < heroes.size());
    if (i < heroes.size()) CharacterGrid[i]->Init(heroes[i].first, int(i) + 1, heroes[i].second, percents[i]);
  }
}

void QX_CKResultPanel::ANI_Function() {
  for (auto& row : CharacterGrid) row->Grow();
}
