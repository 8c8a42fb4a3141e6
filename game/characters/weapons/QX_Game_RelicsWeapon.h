#pragma once
// Weapons that a hero carries as relics, beside the one in his hand.
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/core/events/GameEventHandler.h"

namespace Excel {
struct Arms;
}

/// A place for a relic. A tap on it puts the relic down.
class QX_Game_RelicsWeaponItem : public Component {
 public:
  void SetWeaponObj(const Excel::Arms& row);
  void ReleaseWeaponObj(int character);
  void RemoveWeponObj();
  CLICK(QX_Game_RelicsWeaponItem, RemoveWeponObj);

 private:
  void Show(int weapon);

  LINK(Node, NonObject);
  LINK(Node, RelicImgBg);
  LINK(Sprite, RelicSprite);
  LINK(Sprite, RelicShadow);
  int CurrentCharacter = 0, weaponIdx = -1;
};

class QX_Game_RelicsWeapon : public GameEventHandler {
 public:
  void UpdateRelicsUi();
  /// Tells weapons whether somebody carries them, and has their heroes saved. -1 names nobody and nothing.
  static void PcEquipRelicsReq(int equipCharacter, int equipWeapon, int releaseCharacter, int releaseWeapon);

  std::vector<GameEventType> EventList() override;
  void HandleGameEvent(GameEvent& ge) override;

 private:
  void Equip(int weapon, int character);

  LINKS(QX_Game_RelicsWeaponItem, EqipWeapon);
  LINK(Sprite, Charactericon);
  LINK(Label, CharacterName);
  int CurrentCharacter = 0;
};
