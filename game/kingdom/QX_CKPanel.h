#pragma once
#include "game/kingdom/QX_CKInfo.h"
#include "game/shop/assetbar/QX_PriceAssetList.h"
#include "game/ui/BasePanel.h"
#include "game/ui/lists/QX_Game_TabList.h"

/// The capsule kingdom's lobby. It may be opened with a tab, which names the ladder:
///
///   UICtrl::Inst->ShowPanel(UI_PANEL::QX_CKPanel, {TabItemList::CK_Stage});
///
/// After a fight it comes back by itself, with the ladder that was shown last.
class QX_CKPanel : public BasePanel {
 public:
  QX_CKPanel() { EventTypeList = {GameEventType::GAMEINFO_TAP}; }
  bool ignoreVolumeDown() const override { return true; }
  void InitChild(const PanelData& data) override;
  void ChildHandleGameEvent(GameEvent& ge) override;
  bool BackButtonControl() override;
  static void Forget() { LastSelectTap = TabItemList::CK_Stage; }
  static TabItemList LastLadder() { return LastSelectTap; }
  void OnClickClosePanel();  ///< back to the menu of modes
  CLICK(QX_CKPanel, OnClickClosePanel);

 private:
  static inline TabItemList LastSelectTap = TabItemList::CK_Stage;  // a ladder
  LINK(QX_Game_TabList, TabList);
  LINK(QX_PriceAssetList, priceAssetList);
  LINK(QX_CKInfo, ckinfo);
};
