/*
 * Holds the look on trial and links its display with the single button that acts on it. The state
 * is the pair of hero and costume numbers: the event sets them, and the button's handlers read
 * them when pressed. Costume() looks the row up on every call instead of keeping a pointer. The
 * stat lines in CreateObjList are released before others replace them.
 */
#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/characters/team/QX_ViewSpineCharacter.h"
#include "game/characters/team/wardrobe/CostumeState.h"
#include "game/characters/weapons/QX_WeaponSkillText.h"
#include "game/core/events/GameEventHandler.h"
#include "game/ui/parts/ConfirmBtnControl.h"

namespace Excel {
struct Character;
struct ShopInfo;
}  // namespace Excel

/// The look that is tried on, large, with what it gives and the one button for it.
class QX_CostumeInfo : public GameEventHandler {
 public:
  // Expects the costume number first and the hero second.
  void HandleGameEvent(GameEvent& ge) override;
  std::vector<GameEventType> EventList() override { return {GameEventType::COSTUME_SELECT}; }
  void ChildUnregisterGameEvent() override;
  // Only empties the list, whereas ClearStatusList hands the lines to Release.
  void OnDestroyed() override { CreateObjList.clear(); }

 private:
  void ShowLook(const Excel::Character& row, const Excel::Costume* costume);
  void ShowButton(const Excel::Costume* costume);
  void SetAction(const char* band, const char* text, void (QX_CostumeInfo::*action)(), std::string whyNot = {});
  void ClearStatusList();
  const Excel::Costume* Costume() const;
  // True means that the cost has been taken. It does not test that the hero is owned, so callers
  // do that first.
  bool Pay();
  void AskFor(void (QX_CostumeInfo::*purchase)());

  // What the button does.
  void AskForCostume() { AskFor(&QX_CostumeInfo::CostumeBoyReq); }
  void AskForCharacter() { AskFor(&QX_CostumeInfo::BuyCharacter); }
  void CostumeBoyReq();
  void CostumeSet();
  void BuyCharacter();
  void SendToShopPanel();

  OWNER(BasePanel, parentPanel);
  LINK(QX_ViewSpineCharacter, viewCharacter);
  LINK(Arrangement, statusGrid);
  LINK(ScrollView, Scroll);
  LINK(Label, SkinNameLabel);
  LINK(Label, TopMsgLabel);
  LINK(Sprite, backIcon);
  LINK(Sprite, frontIcon);
  LINK(ConfirmBtnControl, ConfirBtn);
  // Until the first event there is no hero, and the look is the base one.
  int CharacterIdx = -1, CostumeIdx = CostumeState::baseLook;
  QX_WeaponSkillText::Lines CreateObjList;
};
