#pragma once
#include "game/characters/weapons/GradeStars.h"
#include "game/characters/weapons/QX_Game_InfoWeapon.h"
#include "game/core/events/GameEventHandler.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// One of the day's offers. A new one turns up in place of the old.
class Item_TranscendenceShop : public GameEventHandler {
 public:
  void Init(int weapon);
  void SetUI();
  void OnClickBtn();
  /// What the next step costs, on a button that is pressed for it: how it is shown on all pages.
  static void ShowPrice(ConfirmBtnControl& button, const Excel::Arms& row, const WeaponItem* weapon);

  static bool IsOpenTo(int weapon);  ///< the player owns it, and can pay its next step today

  void created() override;
  void disabled() override;
  std::vector<GameEventType> EventList() override { return {GameEventType::GAMEINFO_UPGRADE_TRANSCENDENCE_LEVEL}; }
  void HandleGameEvent(GameEvent&) override { Init(weaponId); }

 private:
  Routine Turn();

  LINK(QX_Game_InfoWeapon, weaponInfo);
  LINK(GradeStars, stars);
  LINK(ConfirmBtnControl, TranscendBtn);
  int weaponId = 0;
  RoutineHandle turning;
};
