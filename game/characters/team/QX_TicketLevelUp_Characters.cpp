/*
 * Turns tickets into levels for one hero. The buttons change useTicketCount, with CanUseMoreTicket
 * as the upper bound, and RefreshUI redraws price, levels and colours from it. Confirming counts
 * the tickets anew, raises the hero, takes the tickets, logs, saves and recalculates the stats
 * before it tells the others. The hero is looked up by his ID at each step, so a missing one ends
 * or skips the work.
 */
#include "game/characters/team/QX_TicketLevelUp_Characters.h"

#include "engine/cloud/Documents.h"
#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/details/Lack.h"
#include "game/characters/team/QX_TeamLevelUp_Upgrade.h"
#include "game/combat/stats/AppDataPc.h"
#include "game/core/MyExtensions.h"
#include "game/core/Resource.h"
#include "game/core/SaveNow.h"
#include "game/core/SoundEnum.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/shop/PriceAssetList.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"

REGISTER_COMPONENT(QX_TicketLevelUp_Characters);

using Excel::SheetList;
using Row = QX_TeamLevelUp_Upgrade;
using enum GameEventType;

namespace {

constexpr Color dimmed{0.45f, 0.45f, 0.5f, 1};

PriceAsset& Tickets() { return Account::Inst->assets->Assets(REWARD_TYPE::LevelUp_Ticket); }
// How much one ticket adds to Character::Level, which counts in finer steps than the level on the
// screen; Row::UnitLevel converts between them.
int LevelsOfOne() { return int(SheetList::Inst->dic_CONST->LevelCountValue); }

}  // namespace

void QX_TicketLevelUp_Characters::created() {
  minusButton->SetEventDelegate([this] { Step(-1); });
  plusButton->SetEventDelegate([this] { Step(1); });
  confirmBtn->SetEventDelegate([this] { OnClickConfirmBtn(); });
}

Character* QX_TicketLevelUp_Characters::Hero() const {
  Character* hero = Account::Inst ? Account::Inst->characters->TryGetValue(character) : nullptr;
  return hero && hero->Tag ? hero : nullptr;
}

void QX_TicketLevelUp_Characters::InitChild(const PanelData& data) {
  character = data.Get<int>(0);
  useTicketCount = 1;
  Character* hero = Hero();
  if (!hero) return EndPanel();
  MyExtensions::SetNewImg(*portraitSprite, "Atlas/Portrait01/Portrait01", hero->Tag->PlayerSheet->CharacterIcon);
  RefreshUI();
}

// Asks about one ticket more than are chosen now. The level reached with the present count must
// still be below the limit. If a ticket is worth one shown level, a hero on 97 with a limit of 100
// may go from 2 tickets to 3, since 99 is below it, but not to 4.
bool QX_TicketLevelUp_Characters::CanUseMoreTicket(const Character& hero) const {
  return SheetList::Inst->dic_CONST->LvupTicketLimit >
             float(Row::UnitLevel(hero.Level + useTicketCount * LevelsOfOne())) &&
         Tickets().CheckCost(useTicketCount + 1);
}

// Going down stops at 1; going up stops at the limit or the wallet.
void QX_TicketLevelUp_Characters::Step(int by) {
  Character* hero = Hero();
  if (!hero || (by < 0 ? useTicketCount <= 1 : !CanUseMoreTicket(*hero))) return;
  useTicketCount += by;
  RefreshUI();
}

void QX_TicketLevelUp_Characters::OnClickMin() {
  useTicketCount = 1;
  RefreshUI();
}

// Counts up from the present choice one by one, so both bounds are tested for each ticket.
void QX_TicketLevelUp_Characters::OnClickMax() {
  Character* hero = Hero();
  while (hero && CanUseMoreTicket(*hero)) useTicketCount++;
  RefreshUI();
}

void QX_TicketLevelUp_Characters::RefreshUI() {
  Character* hero = Hero();
  if (!hero) return;
  int level = Row::UnitLevel(hero->Level);
  confirmBtn->SetPrice(REWARD_TYPE::LevelUp_Ticket, std::to_string(useTicketCount));
  confirmBtn->setToolTipDesc(TextOfLack(REWARD_TYPE::LevelUp_Ticket, false));
  // Looks only at the wallet. The level limit is tested when the button is pressed.
  confirmBtn->SetEnable(useTicketCount > 0 && Tickets().CheckCost(useTicketCount));
  plusSprite->setColor(CanUseMoreTicket(*hero) ? Color::white() : dimmed);
  minusSprite->setColor(useTicketCount > 1 ? Color::white() : dimmed);
  useTicketLb->setText(std::to_string(useTicketCount));
  prevLevelLb->setText(std::to_string(level));
  // A hero on level 12 with 3 tickets reads 15 (+3).
  nextLevelLb->setText(FormatText("{0} [02DE6F](+{1})[-]", level + useTicketCount, useTicketCount));
}

/// Spends what the wallet and the limit allow now. When they allow nothing any more, nothing changes.
void QX_TicketLevelUp_Characters::OnClickConfirmBtn() {
  Character* hero = Hero();
  if (!hero) return EndPanel();
  // The choice is counted again from 0, because even the first ticket has not been tested against
  // the limit, and the wallet may have changed. It can come out smaller than chosen, never larger.
  const int chosen = std::exchange(useTicketCount, 0), before = hero->Level;
  while (useTicketCount < chosen && CanUseMoreTicket(*hero)) useTicketCount++;
  const int used = useTicketCount;
  int levels = used * LevelsOfOne();
  // When the target is a locked level, the part that SubLevel reports is taken off. If that is 5
  // for a target of 105, 10 levels become 5 and the hero ends on 100. The number of tickets stays
  // the same.
  if (SheetList::Inst->dic_LvUpLimit->IsLockLevel(before + levels)) levels -= Row::SubLevel(before + levels);
  // Nothing has been spent so far, so it is enough to put the count back to 1 and say so.
  if (used <= 0 || levels <= 0) {
    useTicketCount = 1;
    RefreshUI();
    QX_NoticePanel::ViewPopupPanel(LocalizationUI::GetUiText("LvUpTicketText_None"));
    return;
  }
  hero->UpdateChracterlevel(levels);
  Tickets().Calculator(used);
  GameEventSubject::SendGameEvent(ASSETPANEL_UPDATEASSET_GOLD);
  Resource::LoadAudioClip(SoundEnum::UI_LEVELUP, false);

  // Taken from the level after the raise, so the log and the notice tell what really happened.
  const int from = Row::UnitLevel(before), to = Row::UnitLevel(hero->Level);
  // The log is optional and nobody waits for it; without a manager the rest goes on.
  if (auto& manager = FirebaseManager::Inst)
    manager->Cloud()
        .documents()
        .set(fmt::format("{}/LevelUpTicket_Log/{}", manager->Origin(), TimeControl::CurTime),
             {{"time", std::to_string(TimeControl::Secs())},
              {"used_Count", std::to_string(used)},
              {"before_Lv", std::to_string(from)},
              {"after_Lv", std::to_string(to)},
              {"Character_ID", std::to_string(hero->ID)}})
        .forget();
  std::string name = hero->Tag->PlayerSheet->Name;
  QX_NoticePanel::ViewPopupPanel(LocalizationUI::GetUiText("LvUpResultPopupTitle"),
                                 FormatText(LocalizationUI::GetUiText("LvUpResultPopupBody"), name, from, to, used));
  SaveNow();
  // The stats are brought up to date before the event, so that its listeners do not read those of
  // the old level.
  hero->Tag->CalcFinalStatus(0, 0);
  Account::Inst->ModifyStats();
  GameEventSubject::SendGameEvent(CHARACTER_UPDATE_LEVELUP, hero->ID);
  EndPanel();
}
