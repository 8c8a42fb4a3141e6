// For scripts: the popups of a new roll, which no screen opens.
#include "engine/driver/Driver.h"
#include "game/characters/details/abilities/AbilityPopups.h"
#include "game/ui/UICtrl.h"

namespace {

const DriverCommand abilityCommands{"roll ID", [](Driver&, Words words) -> Answer {
                                      int hero = int(words.number());
                                      UICtrl::Inst->ShowPanel(UI_PANEL::QX_CharacterAbilityChangePanel,
                                                              {QX_CharacterAbilityChangePanel::InitData::Of(hero)});
                                      return "asked for hero " + std::to_string(hero);
                                    }};

}  // namespace
