/*
 * Shows the floor, the time left and the boss's power during a fight in the lift. InitChild fills
 * in what stays the same and collects the boss's rows in bossBuffData; update then reads the clock
 * of the running battle each frame. A press on the boss icon uses those rows for a text, works out
 * what part of his HP a blow of each hero would take, and hides it all after five seconds. The
 * icons for the heroes are kept and used again.
 */
#include "game/kingdom/battle/QX_CKAssetPanel.h"

#include "game/account/Account.h"
#include "game/battle/BattleRules.h"
#include "game/battle/units/GameUnit.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/AppDataPc.h"
#include "game/core/text/FormatText.h"
#include "game/kingdom/CKStatus.h"
#include "game/tables/Buffs.h"
#include "game/tables/Looks.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/StageBuffs.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_CKAssetPanel);

using Excel::SheetList;
using Text = Excel::LanguageEnum;

// Gives null if there is no battle or it is of another kind, so callers have to test it.
static MainBattle_Elevator* Fight() { return dynamic_cast<MainBattle_Elevator*>(MainBattle::Inst.get()); }

void QX_CKAssetPanel::InitChild(const PanelData& data) {
  BattleDisplay::InitChild(data);
  if (!SheetList::Inst) return;
  const CKStatus& floor = CKStatus::Now;
  guageEffect->ClearMaxGuagePosition();
  CKLevel->setText(floor.StepLabel);
  CKName->setText(floor.Name);
  bool isCellar = floor.mode == CKStatus::GAME_MODE::Basement;
  ckDefaultSprite->setActive(!isCellar);
  basementSprite->setActive(isCellar);
  bg->setActive(false);
  ShowPowers();
  // Called at once so that the time is right from the start and not only from the next frame.
  update();
}

void QX_CKAssetPanel::ShowPowers() {
  const CKStatus& floor = CKStatus::Now;
  int symbol = 0;
  bossBuffData.clear();
  using Bosses = Excel::StageBossBuffDataDic;
  auto* rows = SheetList::Inst->dic_StageBossBuffData->TryGetTypeLists(Bosses::StageType::CK_Basement);
  // Without a power no row is taken, even if the table has one for this stage. With several rows
  // the last one decides the symbol; 0 leaves both auras off.
  if (rows && floor.buffProjectile)
    for (auto* row : *rows)
      if (row->StageID == floor.Stage) {
        UICtrl::Inst->ShowPanel(UI_PANEL::QX_ClearPanel, {std::string(row->StageBossBuffMainText)});
        symbol = row->StageBossSymbolEffect;
        bossBuffData.push_back(row);
      }
  bossBuffAura1->setActive(symbol == 1);
  bossBuffAura2->setActive(symbol == 2);
  bossIconBtn->node().setActive(!bossBuffData.empty());
}

void QX_CKAssetPanel::update() {
  BattleDisplay::update();
  const MainBattle_Elevator* fight = Fight();
  if (!fight) return;
  const BattleClock& clock = fight->Clock();
  CKLimitedTime->setAmount(clock.Part());
  LB_Time->setText(clock.Text());
}

void QX_CKAssetPanel::ChildHandleGameEvent(GameEvent& ge) {
  // The values must be read in the order they were sent: a bool, a float, then a string. On false
  // the rest is left unread and the gauge is cleared.
  if (!ge.ReadBool()) return guageEffect->ClearMaxGuagePosition();
  float part = ge.ReadFloat();
  guageEffect->SetGuagePosition(part, ge.ReadString());
}

BattleDisplay::Question QX_CKAssetPanel::LeaveQuestion() const { return {Text::UI_Exit_Confirm, Text::NoticeTitle}; }

// --- the boss --------------------------------------------------------------------------------------------------------

void QX_CKAssetPanel::OnClickBossIcon() {
  if (bossBuffData.empty()) return;
  LB_BossBuff->setText(PowerText());
  ShowShares();
  bg->setActive(true);
  // The button stays off while the routine runs; a second press would start another one, and the
  // first would then close the text too early.
  bossIconBtn->setEnabled(false);
  start(HideBossBuffLB());
}

Routine QX_CKAssetPanel::HideBossBuffLB() {
  co_await seconds(5);
  bg->setActive(false);
  bossIconBtn->setEnabled(true);
}

std::string QX_CKAssetPanel::PowerText() const {
  std::string text;
  for (auto* row : bossBuffData) {
    auto* shot = SheetList::Inst->dic_Projectile->TryGetValue(row->StageBossBuffID);
    // A row leads to a projectile and that one to a buff; if either is missing, the row adds
    // nothing. The value is a fraction, so 0.25 is put in as 25.
    auto* buff = shot ? SheetList::Inst->dic_Buff->TryGetValue(std::uint64_t(shot->Buff_Par)) : nullptr;
    if (buff) text += FormatText(std::string(row->StageBossBuffDesc), buff->GetTotalValueWithoutOverlap() * 100);
  }
  return text;
}

std::string QX_CKAssetPanel::ShareOfBlow(const BigIntegerExtend& attack, const BigIntegerExtend& maxHp, float most) {
  // There is nothing to divide by before the boss has HP. ShowShares takes the empty text as a
  // sign to leave the hero out.
  if (maxHp <= 0) return {};
  Recount recount = BattleRules::Now().recount;
  BigIntegerExtend taken = GameUnit::CappedDamage(attack, maxHp, most, recount);
  // The mark belongs to the stage recount only. With 1000 HP, most at 1 and a limit of 0.5, it
  // would appear from 500 taken upwards.
  bool isMost = recount == Recount::stage && taken >= maxHp * most * SheetList::Inst->dic_CONST->Damage_Recount_Limit;
  return FormatText("{0:P2}{1}", std::min((taken / maxHp).ToFloat(), 1.f), isMost ? " (MAX)" : "");
}

void QX_CKAssetPanel::ShowShares() {
  std::size_t shown = 0;
  GameUnit* boss = nullptr;
  MainBattle* fight = MainBattle::Inst.get();
  if (!fight) return;
  for (GameUnit& monster : fight->ctrlList.GetUnit(UNIT_GENERIC::NPC_UNIT))
    if (monster.Data().isBoss) boss = &monster;
  for (GameUnit& hero : fight->ctrlList.GetUnit(UNIT_GENERIC::PC_UNIT)) {
    Character* owned = Account::Inst->characters->TryGetValue(hero.Data().Idx());
    auto* row = SheetList::Inst->dic_Character->TryGetValue(hero.Data().Idx());
    // Without a boss every hero is passed over, so all icons end up hidden. The barricade and
    // units the account does not own get no share.
    if (!boss || !owned || !owned->Tag || !row || row->ID == Excel::CharacterDic::BarricadeIndex) continue;
    std::string share =
        ShareOfBlow(owned->Tag->Final_ATK(), boss->Data().Final_MaxHp(), boss->Data().Buffs.GetMaxDamage());
    if (share.empty()) continue;
    // A new icon is made only when all earlier ones are in use. If that fails the loop ends, and
    // the shares found so far stay.
    if (shown == iconTexts.size()) {
      Node* made = world().part<Templates>().make("UI/UIContent/Item_CKShare", &iconGrid->node());
      if (!made) break;
      iconTexts.emplace_back(made->get<IconText>());
    }
    iconTexts[shown]->node().setActive(true);
    iconTexts[shown++]->SetIconAndLabel("Atlas/Portrait01/Face01", row->CharacterIcon_m, std::move(share));
  }
  // Icons left from an earlier press are hidden: with four made and three used, the fourth goes.
  // The grid is arranged last, when it is settled which ones show.
  for (; shown < iconTexts.size(); shown++) iconTexts[shown]->node().setActive(false);
  iconGrid->arrange();
}
