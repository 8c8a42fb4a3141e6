#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/core/Prelude.h"
#include "game/shop/ShopBuff.h"

class ShopList;
namespace Excel {
struct ShopBuff;
}

/// A boost of the player on the main screen. Taps choose the next one of its kind, and after the last one none.
class QX_AssetBuff : public Component {
 public:
  void SetBuff(ShopBuff::Status kind);
  void SetTurboMode();  ///< the turbo in place of a boost
  void OnClick_BuffTypeChange();
  CLICK(QX_AssetBuff, OnClick_BuffTypeChange);

  void update() override;

 private:
  ShopList* Group() const;
  void CurrentItemSet(bool notAutoChange);
  void ShowWhich(const Excel::ShopBuff* row);
  void TellWhich(ShopList& group);
  void On(bool forEver);
  void DisableOff();

  LINK(Sprite, buffIcon);
  LINK(Label, LBScale);  ///< how strong it is
  LINK(Label, LB_Time);
  LINK(Node, Unlimited);
  ShopBuff::Status Key = {};
  bool isTurboModeObj = false;
  bool runs = false;  // its time is counted
  std::int64_t shownTime = -1;
};
