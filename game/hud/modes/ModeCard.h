#pragma once
// The menu of modes draws whatever has a card. A mode states its own in a .cpp of its own room:
//
//   MODE_CARD(Dungeon, {.place = 10,
//                       .screen = UI_PANEL::QX_RouletteDungeonEnterPanel,
//                       .title = Excel::LanguageEnum::MainUIBottomButtonText_004,
//                       .picture = "Atlas/Story/Card_Dungeon",
//                       .icon = "Atlas/Reward/Reward_Ticket_Dungeon",
//                       .emblem = "Union_Dadazizoz",
//                       .opensBehind = 220,
//                       .ticket = REWARD_TYPE::DUNGEON_TICKET});
#include <cstdint>
#include <string>
#include <vector>

#include "game/tables/REWARD_TYPE.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/ui/PanelData.h"
#include "game/ui/UI_PANEL.h"
#include "game/ui/screens/QX_Cartoon.h"

struct ModeCard {
  int place = 0;                     ///< in the menu, from the lowest to the highest; behind the fifth one has to swipe
  UI_PANEL screen = UI_PANEL::NONE;  ///< where the mode is entered
  PanelData opensWith = {};          ///< what the screen is handed
  UI_PANEL behind = UI_PANEL::NONE;  ///< another screen that the tutorial must have opened, too
  Excel::LanguageEnum title = {};    ///< a new one: game/tables/texts/TextIds.inc
  std::string picture = "";          ///< tools/art/cards.py
  std::string icon = "";
  std::string emblem = "";
  QX_Cartoon::CartoonList story = QX_Cartoon::CartoonList::IntroCartton;  ///< of the mode; the intro is nobody's
  int opensBehind = 0;                     ///< the wave of the main stage that must be behind the player
  REWARD_TYPE ticket = REWARD_TYPE::NONE;  ///< NONE: `purse` stands in its place

  // What depends on the player, for the two operations to fill in.
  std::string purse = "";
  std::string name = "";      ///< of who waits there
  std::string progress = "";  ///< how far the player is
  bool isOpen = true;
  std::int64_t wait = 0;  ///< seconds, shown in place of those to the next ticket unless 0

  /// Works on a fresh card, whenever the menu opens or the player has come farther; he may not have been let in yet.
  void (*Prepare)(ModeCard&) = nullptr;
  /// In each frame, once the mode is unlocked. The mode counts as open, and nobody as waiting, unless this says so.
  void (*Update)(ModeCard&) = nullptr;
  /// What a press on the grey button says while the mode is closed.
  std::string (*WhyClosed)() = nullptr;

  /// Until the player has come so far.
  bool IsLocked() const;
  /// "After stage 60", until the player has come so far; then empty.
  std::string Lock() const;
  /// The same for the mode that is entered by this screen.
  static std::string LockOf(UI_PANEL screen);

  /// All of them, in the order of the menu.
  static const std::vector<ModeCard>& All();
  static bool Register(ModeCard card);
};

#define MODE_CARD(MODE, ...) [[maybe_unused]] static const bool cardOf##MODE = ModeCard::Register(ModeCard __VA_ARGS__)
