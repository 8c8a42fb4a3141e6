// The team of the infinity dungeon on the screen of all parties: its portraits show who is wounded and who is dead, and
// the dead can be bought back.
#include <algorithm>

#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/team/QX_TeamList.h"
#include "game/core/Resource.h"
#include "game/infinity/InfinityDGControl.h"
#include "game/infinity/screens/QX_InfinityDGTeamSetting_tem.h"
#include "game/tables/heroes/Characters.h"
#include "game/ui/UICtrl.h"

namespace {

/// The team first, then the others, the best of each first.
std::vector<GameEventHandler*> Portraits(Node& parent, const PartyList& party) {
  std::vector<GameEventHandler*> made;
  for (auto& [id, hero] : *Account::Inst->characters) {
    const Excel::Character* row = hero->PlayerSheet();
    if (!row || row->CharType != 1) continue;
    Node* portrait = Resource::LoadResource("UI/InfinityDungeon/SubModule/Item_InfinityDGPortrait",
                                            ResourceState::PoolObject, &parent);
    auto* shown = portrait ? portrait->get<QX_InfinityDGTeamSetting_tem>() : nullptr;
    if (!shown) continue;
    bool isIn = std::ranges::count(Account::Inst->InfinityDG->TeamSetUnits, id);
    portrait->rename(fmt::format("{}_{:06}_{:05}", isIn ? 0 : 1, 999999 - hero->Grade(), id));
    portrait->setScale({1, 1, 1});
    shown->SetPcUnit(id, true, party);
    shown->UpdateAllInfo();
    made.push_back(shown);
  }
  return made;
}

const TeamForm form(BattleType::InfiDG, [] {
  TeamForm team;
  team.portraits = Portraits;
  team.option = "InfReviveText_001";
  team.offers = [] { return Account::Inst->InfinityDG->DieUnitCount() > 0; };
  team.takesOption = [] { UICtrl::Inst->ShowPanel(UI_PANEL::QX_InfinityDGPaidRevivePanel); };
  return team;
}());

}  // namespace
