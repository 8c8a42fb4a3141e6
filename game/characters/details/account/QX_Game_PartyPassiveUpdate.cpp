/*
 * Draws one party passive and raises it with two means: points, which are the price on the button,
 * and shards, which fill a gauge. SetSkillItem binds the row and shows either the lock with the
 * grade it needs or, through SetPassiveInterface, the present and next effect. A press goes
 * through OnClick_Upgrade, which leaves the checks to the account and judges success by the level.
 * Changes in either currency draw the open state again.
 */
#include "game/characters/details/account/QX_Game_PartyPassiveUpdate.h"

#include "game/account/Account.h"
#include "game/characters/collections/bonuses/AccountSkill.h"
#include "game/characters/details/Lack.h"
#include "game/core/MyExtensions.h"
#include "game/core/SoundEnum.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/quests/AchievementManager.h"
#include "game/shop/PriceAssetList.h"
#include "game/tables/heroes/Passives.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageDic.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/BasePanel.h"

REGISTER_COMPONENT(QX_Game_PartyPassiveUpdate);

using STATS = App::Enum::STATS;
using enum GameEventType;

namespace {

constexpr REWARD_TYPE points = PartyPassiveItem::UpdateCost;

std::string ValueText(const Excel::PartyPassiveData& row, int level) {
  // Parameters are counted from 0 and levels from 1: level 1 reads entry 0. Level 0 gives 0
  // without reading anything.
  float value = level > 0 ? row.GetParameter(level - 1) : 0;
  bool isFloat;
  std::string unit = Excel::SheetList::Localization->GetStatusType(STATS(row.Type), isFloat);
  if (unit == Excel::LanguageDic::PerStr) value *= 100;
  // Relies on the order of the enum: any stat placed between these two would be shown with an "x"
  // as well.
  bool multiplies = row.Type >= int(STATS::FINAL_MUL_HP) && row.Type <= int(STATS::FINAL_MUL_DEF);
  constexpr float large = 100000000;
  // Compared after the factor of 100, so a fraction of 2000000 becomes 200000000 and is shortened
  // by ToDisplay.
  if (value > large) return FormatText("{0}{1}{2}", multiplies ? "x" : "+", BigIntegerExtend(value).ToDisplay(), unit);
  if (STATS(row.Type) == STATS::GRADE_UP) return FormatText("+{0:F0}{1}", value, unit);
  // Multipliers are cut to whole numbers, 2.9 to "x2"; the rest keep two decimals, 12.5 as
  // "+12.50".
  return multiplies ? FormatText("x{0}{1}", int(value), unit) : FormatText("+{0:F2}{1}", value, unit);
}

}  // namespace

void QX_Game_PartyPassiveUpdate::created() {
  uIEvent->SetEventDelegate([this] { OnClick_Upgrade(); }, {});
}

PartyPassiveItem* QX_Game_PartyPassiveUpdate::Owned() const {
  // An entry without data counts as closed even if the account has it. SetPassiveInterface depends
  // on this, as it reads the first data entry unchecked.
  return currentSkill && !currentSkill->PassiveData.empty()
             ? Account::Inst->accountSkill->TryGetValuePartyPassive(currentSkill->ID)
             : nullptr;
}

void QX_Game_PartyPassiveUpdate::ChildUpdateAllInfo() {
  Upgrade->stop();
  SetActive(false);
  // The currency is the same for all entries, so it is registered once here and not with each
  // price.
  AddNewAsset(int(points));
}

void QX_Game_PartyPassiveUpdate::ChildUnregisterGameEvent() {
  RemoveAssetEvent();
  currentSkill = nullptr;
}

void QX_Game_PartyPassiveUpdate::HandleGameEvent(GameEvent& ge) {
  if (!node().activeSelf() || ge != ASSETPANEL_UPDATEASSET) return;
  auto currency = REWARD_TYPE(ge.ReadInt());
  // Points decide the price and pieces the gauge; other currencies change nothing in this row.
  if (currency != points && currency != REWARD_TYPE::PartyPassive_Piece) return;
  if (const PartyPassiveItem* item = Owned()) SetPassiveInterface(*item);
}

// --- how it looks ----------------------------------------------------------------------------------------------------

void QX_Game_PartyPassiveUpdate::SetSkillItem(const Excel::PartyPassive& row, bool isFixed) {
  currentSkill = &row;
  Upgrade->stop();
  BackGroupdSP->setColor(isFixed ? FixTopColor : BaseColor);
  LB_Title->setText(row.Name);
  LBSkillInfo->setText(row.Description);
  MyExtensions::SetNewImg(*skillIcon, "Atlas/skill", row.SkillIcon);
  ani->play("ani.idle");
  PartyPassiveItem* item = Owned();
  LockImg->setActive(!item);
  uIEvent->node().setActive(item);
  if (!item) {
    LockText->setText(Say("Char_Name_1000") + " " + FormatText(Say("UI_ETC_310"), row.OpenGrade));
    // Rows are filled again for other entries, so texts left from an open one have to be emptied.
    for (Label* label : {LB_Lv.get(), LBSkillType.get(), LB_Upgrade.get(), LB_NextUpgrade.get()}) label->setText("");
    SkillBGArrow->setActive(false);
    SkillGuageBG->setActive(false);
    return;
  }
  // A level below zero marks an item not yet looked at. Its effect is opened before
  // SetPassiveInterface prints the level.
  if (item->level < 0) {
    ani->play("ani.play", true);
    Account::Inst->accountSkill->OpenPartyPassiveEffect(row.ID);
  }
  SetPassiveInterface(*item);
}

void QX_Game_PartyPassiveUpdate::SetPassiveInterface(const PartyPassiveItem& item) {
  const Excel::PartyPassiveData& effect = *currentSkill->PassiveData[0];
  // Null once the last level is reached; each use of `next` below depends on that.
  auto* next = item.GetPassiveUpCost();
  const BigIntegerExtend* shards = Account::Inst->accountSkill->TryGetValue(currentSkill->ID);
  LB_Lv->setText(std::to_string(item.level));
  LBSkillType->setText(
      Say(Excel::LanguageDic::GetStatsName(App::Enum::STAT_TARGET(effect.Target), STATS(effect.Type), false)));
  LB_Upgrade->setText(ValueText(effect, item.level));
  LB_NextUpgrade->setText(next ? ValueText(effect, item.level + 1) : "");
  SkillBGArrow->setActive(next);
  // While there is a next level, the gauge shows if that level takes shards. At the end it shows
  // if the account has an entry for these shards at all.
  SkillGuageBG->setActive(next ? next->SkillShardCount > 0 : shards != nullptr);
  ShowShards(shards, next ? next->SkillShardCount : 0);
  if (!next) {
    uIEvent->SetTopLabel("");
    uIEvent->SetPrice(points, Say("LevelUpButtonText_MAX"));
    uIEvent->SetWhyNot("");
    return uIEvent->SetEnable(false);
  }
  uIEvent->SetTopLabel(FormatText(Say("TeamPassiveLabelText"), next->LabelTextCount_001, next->LabelTextCount_002,
                                  next->LabelTextCount_003));
  uIEvent->SetPrice(points, std::to_string(next->DrinkCount));
  // A level that takes no shards passes even when `shards` is null.
  bool hasShards = next->SkillShardCount <= 0 || (shards && *shards >= next->SkillShardCount);
  // Missing shards are named first; points are mentioned only once the shards suffice.
  uIEvent->SetWhyNot(TextOfLack(hasShards ? points : REWARD_TYPE::PartyPassive_Piece));
  uIEvent->SetEnable(hasShards && Account::Inst->assets->Assets(points).CheckCost(next->DrinkCount));
}

/// `need` is 0 at the end of the way.
void QX_Game_PartyPassiveUpdate::ShowShards(const BigIntegerExtend* held, int need) {
  BigIntegerExtend count = held ? *held : BigIntegerExtend();
  // With `need` at 0 the gauge is full and nothing is divided by zero. `held` may be null and then
  // counts as 0.
  SkillGuage->setAmount(need > 0 ? (count / need).ToFloat() : 1);
  SkillGuageLB->setText(count.ToDisplay() + "/" +
                        (need > 0 ? BigIntegerExtend(need).ToDisplay() : Say("LevelUpButtonText_MAX")));
}

void QX_Game_PartyPassiveUpdate::OnClick_Upgrade() {
  PartyPassiveItem* item = Owned();
  // UpdatePartyPassive gives no answer that is used here, so the level is kept beforehand and
  // compared afterwards. This needs the item to stay in place during the call.
  int before = item ? item->level : 0;
  if (!item) return;
  Account::Inst->accountSkill->UpdatePartyPassive(currentSkill->ID);
  if (item->level == before) return;  // something was missing
  Account::Inst->achievement->UpdateQuestData(AchievementManager::Upgrade_PartyPassive, 1, -1, true);
  uIEvent->ViewEffect();
  Upgrade->play();
  if (auto* panel = node().findUp<BasePanel>()) panel->PlayEffectSound(SoundEnum::UI_UPGRADE);
  Account::Inst->ModifyStats();
  // Quest progress, effects and this redraw come after the comparison, so a press that raised
  // nothing leaves them alone.
  SetPassiveInterface(*item);
  GameEventSubject::SendGameEvent(REFRESH_TABITEM_NOTI);
}
