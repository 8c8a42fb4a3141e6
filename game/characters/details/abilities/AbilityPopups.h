#pragma once
// A new roll in two steps: the first popup shows what would change and what it costs, and rolls; the second shows both,
// and the player takes the new abilities or keeps the old ones. The price is paid either way. No screen offers it: the
// page of abilities rolls in place.
#include "engine/widgets/controls/Arrangement.h"
#include "game/characters/details/abilities/AbilityLook.h"
#include "game/characters/details/abilities/AbilityPrice.h"
#include "game/ui/BasePanel.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// An ability that is only looked at, or a "?".
class QX_Item_CharacterAbilityPopup : public Component {
 public:
  void SetInit(int slotNum, int charIdx, bool isUnknown);  ///< what the hero has there
  void SetInit(int slotNum, int abilityIdx);

 private:
  void ViewUpdate(int abilityIdx);

  LINKS(Node, StateObjects);  ///< known, and unknown
  LINK(AbilityLook, look);
};

class QX_CharacterAbilityChangePanel : public BasePanel {
 public:
  struct InitData {
    int characterIndex = 0;
    AbilityPrice price;
    std::vector<int> lockSlotNumbers;  ///< from 1 on
    /// As the page would roll now.
    static InitData Of(int charIdx);
  };

  void created() override;
  void InitChild(const PanelData& data) override;
  bool ignoreVolumeDown() const override { return true; }
  void OnClick_Confirm();

 private:
  Routine ShowAbilityResultPanel(std::vector<int> before, std::vector<int> after);

  LINKS(QX_Item_CharacterAbilityPopup, BeforAbilityList);
  LINKS(QX_Item_CharacterAbilityPopup, AfterAbilityList);
  LINK(AbilityPriceView, Price);
  LINK(ConfirmBtnControl, confirmBtn);
  InitData _initData;
};

class QX_CharacterAbilityResultPanel : public BasePanel {
 public:
  struct InitData {
    int characterIndex = 0;
    std::vector<int> beforList, afterList;
  };

  void created() override;
  void InitChild(const PanelData& data) override;
  bool ignoreVolumeDown() const override { return true; }
  void OnClick_Cancel();
  void OnClick_Ok();

 private:
  LINKS(QX_Item_CharacterAbilityPopup, BeforAbilityList);
  LINKS(QX_Item_CharacterAbilityPopup, AfterAbilityList);
  LINK(ConfirmBtnControl, confirmCancelBtn);
  LINK(ConfirmBtnControl, confirmOkBtn);
  InitData _initData;
};
