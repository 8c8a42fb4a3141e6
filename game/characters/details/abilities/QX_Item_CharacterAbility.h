#pragma once
#include "engine/motion/Tween.h"
#include "game/characters/details/abilities/AbilityLook.h"
#include "game/core/events/GameEventHandler.h"
#include "game/ui/parts/ConfirmBtnControl.h"

namespace Excel {
struct AbilitySlotUnlock_Costume;
}

/// A slot for an ability, of a hero or of one of his costumes: closed, to be opened, or filled. A filled one can be
/// locked, and keeps its ability when the others are rolled anew. Locks belong to the device.
class QX_Item_CharacterAbility : public GameEventHandler {
 public:
  void SetInit(int slotNum, int charIdx);
  void SetInit(int charIdx, const Excel::AbilitySlotUnlock_Costume& unlockTable);
  int GetSlotNumber() const { return _slotNumber; }
  bool IsLock() const { return _isSlotLock; }
  bool IsActive() const { return _isSlotActive; }  ///< it holds an ability
  int GetGrade() const { return _abilityGrade; }

  void OnClick_Confirm();
  void OnClick_ToggleLockState();
  CLICK(QX_Item_CharacterAbility, OnClick_ToggleLockState);

  std::vector<GameEventType> EventList() override { return {GameEventType::GAMEINFO_AVILITY_PASSIVE_SLOT_TWEEN_PLAY}; }
  void HandleGameEvent(GameEvent& ge) override;

  /// Whether a slot of a hero is locked on this device.
  static bool IsSlotLocked(int charIdx, int slot, bool isCostume);

 private:
  void Reset(int slot, int charIdx, bool isOfCostume);
  void Fill(const Excel::AbilityPassiveList* row);
  void OnClickDefaultConfirm();
  void OpenSlot();
  void ShowOpened();
  void OnClickCostumeConfirm();

  LINKS(Node, StateObjects);  ///< filled, and closed
  LINK(AbilityLook, look);
  LINK(Node, SlotLockBtn);
  LINK(Node, SlotUnlockBtn);
  LINK(Label, LockInfoLabel);
  LINK(ConfirmBtnControl, ConfirmBtn);
  LINK(TweenScale, TweenLabelScale);
  int _slotNumber = 0, _characterIdx = 0, _abilityGrade = 0;
  bool _isSlotLock = false, _isSlotActive = false, isCostume = false;
};
