#pragma once
#include "engine/widgets/controls/ScrollView.h"
#include "game/characters/details/abilities/AbilityPrice.h"
#include "game/characters/details/abilities/QX_Item_CharacterAbility.h"
#include "game/characters/details/hero/HeroPicture.h"

/// The page of a hero's abilities: his own slots or those of his costumes, and the button that rolls all anew that are
/// not locked.
class QX_Game_LeftAbilityInfo : public GameEventHandler {
 public:
  void OnClick_Confirm();
  void OnClick_ViewProbabilityInfo();
  CLICK(QX_Game_LeftAbilityInfo, OnClick_ViewProbabilityInfo);

  void created() override;
  std::vector<GameEventType> EventList() override;
  void HandleGameEvent(GameEvent& ge) override;
  void ChildUpdateAllInfo() override { node().setActive(false); }
  void disabled() override;
  void OnDestroyed() override { rows.clear(); }

 private:
  void ShowOdds(bool on);
  void RefreshList();
  QX_Item_CharacterAbility* Row(std::size_t index);
  bool LosesBest() const;  ///< a new roll would take an ability of the highest grade away
  void Roll();
  void RollOwn(Character& hero);
  void RollCostumes(Character& hero);
  void ShowEnabled();
  Routine ShowAbilityResultPanel();

  LINK(HeroPicture, Characters);
  LINK(ConfirmBtnControl, ConfirBtn);
  LINK(Node, DetailProbability);
  LINK(Label, ProbabilityText);
  LINK(Label, HaveDiceCount);
  LINK(ScrollView, slotScroll);
  LINK(Arrangement, slotGrid);
  LINK(Label, NoSlots);
  LINK(AbilityPriceView, Price);
  bool isDefault = true;  // his own slots, not those of his costumes
  int characterIndex = -1;
  AbilityPrice price;
  bool hasUnlocked = false;  // there is something to roll
  std::vector<Ref<QX_Item_CharacterAbility>> rows;
  std::size_t used = 0;    // of the rows; the others are left from another hero
  bool isResting = false;  // after a roll
  RoutineHandle rest;
};
