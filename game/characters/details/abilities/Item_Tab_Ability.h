/*
 * Each tab hears the same event that a pressed tab sends and compares the number with its own, so
 * one press turns the others off without a shared parent.
 */
#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Button.h"
#include "game/core/events/GameEventHandler.h"

/// A small tab inside a page: the kinds of abilities, or the lands of the accessories.
class Item_Tab_Ability : public GameEventHandler {
 public:
  // The order counts: the accessory page gets its land by taking 1 from the values Dadazizoz to
  // Dokkaebi.
  enum ABILITYTAB : int { STAGE, COSTUME, Dadazizoz, Lyeong, ReaperCenter, NineSnake, Dokkaebi };

  void SetButton(std::string path, std::string icon, std::string label);
  void SetTabStateOn(bool isOn);

  void created() override;
  std::vector<GameEventType> EventList() override { return {GameEventType::GAMEINFO_ABILITY_TAB}; }
  void HandleGameEvent(GameEvent& ge) override { SetTabStateOn(ge.ReadInt() == thisTab); }

 private:
  LINK(Node, onObj);
  LINK(Node, offObj);
  LINK(Button, button);
  LINK_OPTIONAL(Sprite, IconSpr);
  LINK_OPTIONAL(Label, BtnLabel);
  SETTING(int, thisTab, STAGE);
};
