/*
 * Fills the two panels that close a roulette level, one after a defeat and one after a victory.
 * The lost panel reads the level and the time left from its PanelData, picks the text and picture
 * for the cause and offers one revival for an ad. An earned ad marks the revival as used, revives
 * the battle and closes the panel without leaving the scene, while the exit button loads the main
 * scene. The won panel makes an item for each prize that has a count, then arranges them and
 * places the scroll view.
 */
#include "game/dungeons/roulette/QX_DungeonEndPanels.h"

#include "game/account/Account.h"
#include "game/core/GameManager.h"
#include "game/core/SoundEnum.h"
#include "game/dungeons/RouletteDungeon.h"
#include "game/dungeons/roulette/MainBattle_RouletteDungeon.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"
#include "game/services/ads/ADManager.h"
#include "game/services/ads/ADVertisingStateNode.h"
#include "game/shop/monthly/MonthlyManager.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_DungeonFailPanel);
REGISTER_COMPONENT(QX_RouletteDungeonClearPanel);

using Text = Excel::LanguageEnum;

static std::string LevelText(int level) {
  return fmt::format("{}{}", LocalizationUI::GetUiText(Text::UI_Character_004), level);
}

// --- lost ------------------------------------------------------------------------------------------------------------

void QX_DungeonFailPanel::created() {
  ExitBtn->SetEventDelegate([this] { EndPanel(); });
  RetryBtn->SetEventDelegate([this] { RetryDungeon(); });
}

void QX_DungeonFailPanel::InitChild(const PanelData& data) {
  ani->play("ani.play", true);
  PlayEffectSound(SoundEnum::GAME_STATE_FAIL);
  DungeonLevel->setText(LevelText(data.Get<int>(0)));
  // With 0 seconds left the clock ended the fight; with 12.5 left the hero fell, so the other text
  // and picture are taken.
  bool isTimeUp = data.Get<float>(1) <= 0;
  descriptionLb->setText(LocalizationUI::GetUiText(isTimeUp ? Text::UI_Dungeon_068 : Text::UI_Dungeon_056));
  characterIcon->setPicture(isTimeUp ? failSprite : loseSprite);
  ExitBtn->SetText(Text::UI_Dungeon_054);
  ExitBtn->SetTopLabel("");
  if (!Account::isSetInst()) return;
  AdState* state = nullptr;
  bool isRevived = Account::Inst->rouletteDungeon->IsAlreadyRevived();
  // The call also fills state, which the price and the counter below read, so it has to come
  // before them.
  bool canWatch = Account::Inst->AdState->isViewAdState(Excel::ADType::DungeonRevive, 0, state);
  bool isFree = Account::Inst->monthly->CanSkipAd() && state->AdManager && state->AdManager->isSkipNow == 1;
  RetryBtn->SetPrice(REWARD_TYPE::View_Ad, LocalizationUI::GetUiText(isFree ? Text::UI_ETC_377 : Text::UI_Dungeon_057));
  // With Max 3 and curcnt() 1 the label reads "2 / 3"; it stays blank after a revival.
  RetryBtn->SetTopLabel(isRevived || state->Max < 1 ? ""
                                                    : fmt::format("{} / {}", state->Max - state->curcnt(), state->Max));
  // A used revival is named before the daily limit, so a player barred by both reads the reason
  // that ends this run.
  RetryBtn->EnableUnless(isRevived   ? LocalizationUI::GetUiText("UI_ONCE_A_RUN")
                         : !canWatch ? LocalizationUI::GetUiText("UI_ENOUGH_FOR_TODAY")
                                     : "");
}

/// The answer may come late. It is for this battle, in which the heroes still lie there.
void QX_DungeonFailPanel::RetryDungeon() {
  auto* battle = dynamic_cast<MainBattle_RouletteDungeon*>(MainBattle::Inst.get());
  if (!battle) return;
  auto back = [fallen = Ref<MainBattle_RouletteDungeon>(battle), self = Ref<QX_DungeonFailPanel>(this)](bool isEarned) {
    // Everything is tested before the revival is marked as used, so an answer that comes too late
    // does not spend it.
    if (!isEarned || !fallen || !self || !self->IsOpen() || !Account::isSetInst()) return;
    Account::Inst->rouletteDungeon->SetAlreadyRevive();
    fallen->Revive();
    // The base version only closes the panel. This class's own EndPanel() would load the main
    // scene and throw the revived battle away.
    self->BasePanel::EndPanel();
  };
  ADManager::ShowRewardAd(Excel::ADType::DungeonRevive, back, true);
}

void QX_DungeonFailPanel::EndPanel() {
  BasePanel::EndPanel();
  if (GameManager::Mode == SceneList::Dungeon) GameManager::Inst->LoadMainScene();
}

// --- won -------------------------------------------------------------------------------------------------------------

void QX_RouletteDungeonClearPanel::created() {
  ConfrimBtn->SetEventDelegate([this] { EndPanel(); });
}

void QX_RouletteDungeonClearPanel::InitChild(const PanelData& data) {
  ani->play("ani.play", true);
  PlayEffectSound(SoundEnum::GAME_STATE_CLEAR);
  ConfrimBtn->SetText(Text::UI_Dungeon_054);
  ConfrimBtn->SetTopLabel("");
  // Without data the button still works, but no title and no prizes are shown.
  if (data.Count() == 0) return;
  DungeonLevel->setText(LevelText(data.Get<int>(0)));
  for (const RewardItem& item : prizes)
    if (Node* made = item.count > 0 ? world().part<Templates>().make(OriginReward, &RewardGrid->node()) : nullptr)
      made->find<QX_RewardItemView>()->SetReward(item, false, false, true);
  // The items have to be arranged before the bounds are measured, and the pivot chosen before the
  // position is reset to it.
  RewardGrid->arrange();
  ScrollView->invalidateBounds();
  bool isLong = ScrollView->bounds().w > ScrollView->width();
  ScrollView->contentPivot = isLong ? Place::left : Place::centre;  // ten skips begin with the first prize
  ScrollView->resetPosition();
}

void QX_RouletteDungeonClearPanel::AppearDungeonClearResult() { PlayEffectSound(SoundEnum::DUNGEON_CLEAR_RESULT); }
