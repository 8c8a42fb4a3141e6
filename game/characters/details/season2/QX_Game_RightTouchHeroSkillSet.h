/*
 * Declares the page that joins the equip slots, the skill list and the chosen skill's sheet. The
 * chosen hero and skill are its shared state: events set them, and the refresh methods and popups
 * read them. The methods that take a hero expect Refresh to have found him.
 */
#pragma once
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/characters/details/season2/Item_TouchHeroSkills.h"
#include "game/characters/details/season2/SkillSheet.h"
#include "game/core/events/GameEventHandler.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// The touch hero's skills of the run mode: which he takes along, all that he has, and the chosen one, to be learned,
/// raised or put into a slot.
class QX_Game_RightTouchHeroSkillSet : public GameEventHandler {
 public:
  void OnClick_Learn();
  void OnClick_Upgrade();
  void OnClick_EquipReady();
  void OnClick_EquipCancel();
  CLICK(QX_Game_RightTouchHeroSkillSet, OnClick_EquipCancel);

  void created() override;
  std::vector<GameEventType> EventList() override;
  void HandleGameEvent(GameEvent& ge) override;
  // A general update only hides the page; it takes a hero selection event to show it again.
  void ChildUpdateAllInfo() override { node().setActive(false); }
  // Drops the references to the icons, so that a later refresh makes new ones.
  void OnDestroyed() override { _listSkills.clear(); }

 private:
  // None when the account has no hero under the chosen ID.
  class Character* Hero() const;
  void Refresh(int skillID);
  void BringChosenIntoSight();
  void RefreshEquipSkills(const Character& hero);
  void RefreshCollection(const Character& hero);
  void RefreshSkillList(const Character& hero);
  void RefreshButtons(const Character& hero);
  void OnCallbackEquipSkill(int slotIdx);
  void OpenPopup(int popupType);

  // The position in here is the slot number used for reading and setting the hero's skills.
  LINKS(Item_TouchHeroEquipSkill, EquipSkills);
  LINK(Node, EquipLayoutBg);
  LINK(SkillSheet, SelectSkill);
  LINK(ConfirmBtnControl, SelectBtnLearn);
  LINK(ConfirmBtnControl, EquipConfirm);
  LINK(ConfirmBtnControl, UpgradeConfirm);
  LINK(ScrollView, ListScrollView);
  LINK(Arrangement, ListGridObj);
  LINK(Label, ColletionLevel);
  LINK(Label, ColletionDesc);
  LINK(Sprite, ColletionlGaugeTf);
  LINK(Label, ColletionGaugeLb);
  // Never shrinks while the page lives, and may hold empty entries where an icon could not be
  // made.
  std::vector<Ref<Item_TouchHeroListSkillSlot>> _listSkills;
  // A skill of 0 means that none has been chosen yet.
  int _selectUnitID = 0, _selectSkillID = 0;
};
