/*
 * Checks that heroes who arrive together greet one after another, in the order of their arrival.
 */
#include <gmock/gmock.h>

#include "game/account/TestAccount.h"
#include "game/characters/collections/heroes/Greeting.h"
#include "game/tables/sheets/ShippedSheets.h"
#include "game/ui/TestPanels.h"

namespace {

TEST(Greeting, OfSeveralHeroesEachWaitsForTheOneBefore) {
  TestPanels game;
  ShippedSheets sheets;
  std::vector<std::string> spoke;
  for (int id : {1001, 1002, 1003}) SayHello((*sheets.tables->dic_Character)[id]);
  // Five rounds for three greetings: a surplus greeting would show in the comparison, and a panel
  // that never closes can't hang the test.
  for (int i = 0; i < 5 && game.isOpen(UI_PANEL::QX_SpeechPanel); i++) {
    game.run(2);
    spoke.push_back(game.textOf("LB_Title"));
    game.ui().GetComponetPanel(UI_PANEL::QX_SpeechPanel)->EndPanel();
    game.run(2);
  }
  std::vector<std::string> names;
  for (int id : {1001, 1002, 1003}) names.push_back((*sheets.tables->dic_Character)[id].Name);
  EXPECT_EQ(spoke, names);
}

}  // namespace
