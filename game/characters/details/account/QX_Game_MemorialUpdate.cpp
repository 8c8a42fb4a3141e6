/*
 * Draws one memorial row and sells what its button offers. SetSkillItem binds the row to a sheet
 * entry and picks the look from whether the account owns the memorial; ShowPrice then sets the
 * button, and runs again whenever the currency in use changes. A closed memorial is bought by
 * OpenMemorialItem, which asks, and PayAndOpen, which checks again and pays. An owned one is
 * raised by OnClick_Upgrade. Opening sends a refresh event, so that the other rows redraw as well.
 */
#include "game/characters/details/account/QX_Game_MemorialUpdate.h"

#include "game/account/Account.h"
#include "game/characters/collections/bonuses/AccountSkill.h"
#include "game/characters/details/Lack.h"
#include "game/core/MyExtensions.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/quests/AchievementManager.h"
#include "game/shop/PriceAssetList.h"
#include "game/tables/heroes/Relics.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageDic.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/BasePanel.h"
#include "game/ui/QX_NoticePanel.h"

REGISTER_COMPONENT(QX_Game_MemorialUpdate);

using Excel::SheetList;
using STATS = App::Enum::STATS;
using enum GameEventType;

namespace {

/// What it gives now, and what the next level adds.
std::pair<std::string, std::string> Effect(const Excel::RelicData& row, int level) {
  // ValueAt returns the value at `level` and hands the size of the next step back through the
  // pointer.
  float step = 0, value = MemorialItem::ValueAt(row, level, &step);
  bool isFloat;
  std::string unit = SheetList::Localization->GetStatusType(STATS(row.Type), isFloat);
  // For this unit the sheet holds fractions: 0.25 is shown as 25 followed by the unit.
  if (unit == Excel::LanguageDic::PerStr) {
    value *= 100;
    step *= 100;
  }
  std::string prefix = row.contains ? "x" : "+";
  auto number = [&](float shown) {
    // Without `isFloat` the number is cut and not rounded, so 2.9 is shown as 2.
    return isFloat ? FormatText("{0:F2}{1}", shown, unit) : FormatText("{0}{1}", int(shown), unit);
  };
  return {STATS(row.Type) == STATS::AtkTypeBonus ? FormatText("{0}{1}", BigIntegerExtend(value).ToDisplay(), unit)
                                                 : number(value),
          prefix + number(step)};
}

/// How many others have to be opened before this one.
int StillBefore(const Excel::Relic& relic) {
  // Walks the sheet in its order and stops at the memorial itself. With the first of four opened,
  // the fourth gets 2, for the second and third.
  int count = 0;
  for (int id : SheetList::Inst->dic_Relic->AllKeyList) {
    if (id == relic.ID) break;
    if (!Account::Inst->accountSkill->TryGetValueMemorial(id)) count++;
  }
  return count;
}

}  // namespace

void QX_Game_MemorialUpdate::created() {
  // The choice is made at the press, so one button serves for opening first and for levels later.
  // The second callback is empty because OnClick_Upgrade calls ModifyStats itself after each
  // level.
  uIEvent->SetEventDelegate(
      [this] {
        if (Owned())
          OnClick_Upgrade();
        else
          OpenMemorialItem();
      },
      {});
}

MemorialItem* QX_Game_MemorialUpdate::Owned() const {
  // Null has two meanings here: no entry is bound, or the memorial is still closed.
  return currentSkill ? Account::Inst->accountSkill->TryGetValueMemorial(currentSkill->ID) : nullptr;
}

// --- when it is drawn ------------------------------------------------------------------------------------------------

void QX_Game_MemorialUpdate::ChildUpdateAllInfo() {
  Upgrade->stop();
  SetActive(false);
}

void QX_Game_MemorialUpdate::ChildUnregisterGameEvent() {
  RemoveAssetEvent();
  // Hear compares with this field. If the old currency stayed, a row used again with the same one
  // would not register for it after RemoveAssetEvent.
  UseBtnAsset = REWARD_TYPE::NONE;
  currentSkill = nullptr;
}

void QX_Game_MemorialUpdate::Hear(REWARD_TYPE currency) {
  // Registers just when the currency differs from the last one, so ShowPrice may call this as
  // often as it likes.
  if (currency != UseBtnAsset) AddNewAsset(int(UseBtnAsset = currency));
}

void QX_Game_MemorialUpdate::HandleGameEvent(GameEvent& ge) {
  if (!node().activeSelf() || !currentSkill) return;
  // A full redraw, because opening one memorial also changes which one is next and how many others
  // still have to come first.
  if (ge == GAMEINFO_MEMORIAL_SKILL_REFRESH) return SetSkillItem(*currentSkill);
  if (ge == ASSETPANEL_UPDATEASSET && ge.ReadInt() != int(UseBtnAsset)) return;
  ShowPrice();
}

// --- how it looks ----------------------------------------------------------------------------------------------------

void QX_Game_MemorialUpdate::SetSkillItem(const Excel::Relic& relic) {
  currentSkill = &relic;
  Upgrade->stop();
  LB_Title->setText(relic.Name);
  LBSkillInfo->setText(relic.Description);
  LBSkillType->setText(relic.Stat_Description);
  MyExtensions::SetNewImg(*skillIcon, relic);
  MemorialItem* memorial = Owned();
  LvObj->setActive(memorial);
  ani->play("ani.idle");
  if (!memorial) return SetOpenSkillInterface();
  // A level below zero marks a memorial that is opened but not yet looked at. OpenMemorialEffect
  // must run before ModifyStats and before the level is drawn, as both depend on what it changes.
  if (memorial->level < 0) {
    ani->play("ani.play", true);
    Account::Inst->accountSkill->OpenMemorialEffect(relic.ID);
    Account::Inst->ModifyStats();
  }
  SetPassiveInterface(*memorial);
}

void QX_Game_MemorialUpdate::SetPassiveInterface(const MemorialItem& memorial) {
  skillIcon->setColor(Color::white());
  LB_Lv->setText(std::to_string(memorial.level));
  std::string value, step;
  // The first data entry alone is shown. Without one, value and step both stay empty.
  if (!currentSkill->relicDatas.empty()) std::tie(value, step) = Effect(*currentSkill->relicDatas[0], memorial.level);
  LB_Upgrade->setText(value);
  // A negative cost means that the last level is reached, so there is no next step to announce.
  uIEvent->SetTopLabel(memorial.GetPassiveUpCost().isSigned() < 0 ? "" : step);
  ShowPrice();
}

void QX_Game_MemorialUpdate::SetOpenSkillInterface() {
  constexpr Color grey{114 / 255.f, 114 / 255.f, 114 / 255.f, 0.7f};
  // Despite its name the call gives a sheet entry, and entries are compared by address.
  bool isNext = currentSkill == Account::Inst->accountSkill->GetCurrentOpen_MemorialIndex();
  skillIcon->setColor(isNext ? Color::white() : grey);
  LB_Upgrade->setText("");
  uIEvent->SetTopLabel("");
  ShowPrice();
}

void QX_Game_MemorialUpdate::ShowPrice() {
  // Three cases follow: owned, with the price of the next level; closed and not yet its turn, with
  // a lock; and closed but next, with the price of opening.
  if (const MemorialItem* memorial = Owned()) {
    BigIntegerExtend cost = memorial->GetPassiveUpCost();
    bool isMax = cost.isSigned() < 0;
    Hear(memorial->UpgradeType());
    uIEvent->SetPrice(UseBtnAsset, isMax ? Say("LevelUpButtonText_MAX") : cost.ToDisplay());
    uIEvent->SetWhyNot(isMax ? "" : TextOfLack(UseBtnAsset));
    // `isMax` is tested first, so the negative cost that marks the end is never compared with the
    // purse.
    return uIEvent->SetEnable(!isMax && Purse(UseBtnAsset).CheckCost(cost));
  }
  if (currentSkill != Account::Inst->accountSkill->GetCurrentOpen_MemorialIndex()) {
    uIEvent->SetIconText("Icon_LvLock", FormatText(Say("RelicRequiredText"), StillBefore(*currentSkill)));
    uIEvent->SetWhyNot("");
    return uIEvent->SetEnable(false);
  }
  Hear(REWARD_TYPE(currentSkill->OpenType));
  uIEvent->SetPrice(UseBtnAsset, std::to_string(currentSkill->OpenCount));
  uIEvent->SetWhyNot(TextOfLack(UseBtnAsset));
  uIEvent->SetEnable(Purse(UseBtnAsset).CheckCost(currentSkill->OpenCount));
}

// --- what is bought --------------------------------------------------------------------------------------------------

void QX_Game_MemorialUpdate::OpenMemorialItem() {
  AccountSkill& skills = *Account::Inst->accountSkill;
  // Nothing is asked unless the memorial is closed and next in turn, since the button can also be
  // pressed in other states.
  if (!currentSkill || Owned() || currentSkill != skills.GetCurrentOpen_MemorialIndex()) return;
  PriceAsset& wallet = Purse(REWARD_TYPE(currentSkill->OpenType));
  if (!wallet.CheckCost(currentSkill->OpenCount)) return uIEvent->SetEnable(false);
  uIEvent->Stop();  // the same press must not go on with its levels
  const Excel::Relic& asked = *currentSkill;
  // A closed memorial has no level of its own yet, so the question shows the effect at level 1.
  std::string gives = asked.relicDatas.empty() ? "" : Effect(*asked.relicDatas[0], 1).first;
  // The answer comes later, when this row may be gone or may show another memorial. It counts only
  // if the row still exists and is still bound to the entry that was asked about.
  auto open = [self = Ref(this), &asked] {
    if (self && self->currentSkill == &asked) self->PayAndOpen();
  };
  QX_NoticePanel::AskToPay(asked.Name, FormatText("{0}: {1}", std::string(asked.Stat_Description), gives),
                           REWARD_TYPE(asked.OpenType), std::to_string(asked.OpenCount), open);
}

/// It may have been opened since the player was asked, and the money spent.
void QX_Game_MemorialUpdate::PayAndOpen() {
  AccountSkill& skills = *Account::Inst->accountSkill;
  if (currentSkill != skills.GetCurrentOpen_MemorialIndex()) return;
  PriceAsset& wallet = Purse(REWARD_TYPE(currentSkill->OpenType));
  if (!wallet.CheckCost(currentSkill->OpenCount)) return ShowPrice();
  uIEvent->ViewEffect();
  wallet.Calculator(currentSkill->OpenCount);
  skills.OpenNewSkillMemorial(*currentSkill);
  // Sent last, after payment and opening, because the rows that hear it read the new state at
  // once, this one included.
  GameEventSubject::SendGameEvent(GAMEINFO_MEMORIAL_SKILL_REFRESH);
}

void QX_Game_MemorialUpdate::OnClick_Upgrade() {
  MemorialItem* memorial = Owned();
  if (!memorial) return;
  BigIntegerExtend cost = memorial->GetPassiveUpCost();
  if (cost.isSigned() < 0 || !Purse(memorial->UpgradeType()).CheckCost(cost)) return;
  Account::Inst->achievement->UpdateQuestData(AchievementManager::Upgrade_Memorial, 1, -1, true);
  Account::Inst->accountSkill->UpdateMemorial(currentSkill->ID);
  uIEvent->ViewEffect();
  Upgrade->play();
  constexpr int raised = 10008;
  if (auto* panel = node().findUp<BasePanel>()) panel->PlayEffectSound(raised);
  Account::Inst->ModifyStats();
  // The pointer was fetched before UpdateMemorial, so that call has to change the item in place.
  // Drawing again also shows the cost of the following level.
  SetPassiveInterface(*memorial);
}
