// Who fights in a battle unless its mode says otherwise, and the buffs of its stage.
#include "game/account/Account.h"
#include "game/battle/MainBattle.h"
#include "game/battle/party/LoopDummyUnit.h"
#include "game/battle/units/AppUnitNPC.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/AppDataPc.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/shop/AccountShopMap.h"
#include "game/stage/buffs/QX_AssetRandomBuffText.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/StageBuffs.h"

// Resets cool times, shop buff, grey camera and time scale before the new party is set, so that a
// battle does not begin with those of the one before.
void MainBattle::TakeParty(SceneList mode, std::vector<int> party) {
  Account::Inst->characters->ResetCoolTimeBase(mode, 0);
  Account::Inst->shops->ResetShopBuff();
  GameEventSubject::SendGameEvent(GameEventType::GRAYSCALE_CAMERA, false);
  SetTimeScale();
  SetCreateUnitList(std::move(party));
}

// Gives out the record that the character itself holds; the second argument plays no part here.
std::shared_ptr<Status_Unit> MainBattle::CreateRecord(Character& character, int) { return character.Tag; }
GameUnit* MainBattle::CreatePcDummy(int idx) { return BaseUnit::CreateObject<LoopDummyUnit>(idx, *this); }
GameUnit* MainBattle::CreateNpcDummy(int idx) { return BaseUnit::CreateObject<PvPNpcDummyUnit>(idx, *this); }
AppUnitNPC* MainBattle::CreateNPC(int idx) { return BaseUnit::CreateObject<AppUnitNPC>(idx, *this); }
bool MainBattle::IsSilenced(const GameUnit& hero) const { return hero.Data().Buffs.IsSilence(); }
std::vector<int> MainBattle::HitLenders() const { return CreateUnitList(); }

// --- The buff of a stage ---------------------------------------------------------------------------------------------

void MainBattle::SetForceGameBuff(int buffIndex) {
  // Cleared first, because a buff set by its number alone belongs to no encounter.
  CurrentEncountBuff = nullptr;
  BuffGroupList = Excel::SheetList::Inst->TryGetBuffGroup(buffIndex);
  if (BuffGroupList) QX_AssetRandomBuffText::ViewBuffText();
  // Also runs when no group was found, so that the stats can let go of the buff before.
  if (Account::Inst) Account::Inst->ModifyStats();
}

void MainBattle::GetGameBuff() {
  const auto* met = Excel::SheetList::Inst->TryGetBuffList(GameManager::Mode, GetWaveInfo());
  // 0 stands for no encounter; the call is still made, as it clears the former buff.
  SetForceGameBuff(met ? met->BuffEncounterGroup : 0);
  // Has to follow SetForceGameBuff, which empties this field. The encounter is remembered only if
  // its buff group exists.
  if (BuffGroupList) CurrentEncountBuff = met;
}
