#pragma once
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/characters/weapons/QX_WeaponSkillText.h"
#include "game/core/events/GameEventHandler.h"

/// How far a hero's collection of weapons has come, and what it gives. On the weapon tab it is also who equips.
class QX_Game_CollectionWeapon : public GameEventHandler {
 public:
  void UpdateCollectionUi();
  void ClearObj();

  std::vector<GameEventType> EventList() override;
  void HandleGameEvent(GameEvent& ge) override;
  void ChildUnregisterGameEvent() override { QX_WeaponSkillText::Release(CreateObjList); }
  void disabled() override { QX_WeaponSkillText::Release(CreateObjList); }
  void OnDestroyed() override { CreateObjList.clear(); }

 private:
  Character* PcNetData() const;
  void Equip(int weapon);

  LINK(Sprite, Gauge);
  LINK(Label, LB_Num);
  LINK(Label, LB_Title);
  LINK(Arrangement, statusGrid);
  LINK(ScrollView, Scroll);
  SETTING(int, lineWidth, 360);
  QX_WeaponSkillText::Lines CreateObjList;
  int CurrentCharacter = 0;
};
