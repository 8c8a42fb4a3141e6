#pragma once
#include "engine/widgets/Sprite.h"
#include "game/ui/BasePanel.h"
#include "game/ui/parts/ConfirmBtnControl.h"

class QX_Game_Weapon;
struct WeaponExchange;

/// Shows what an exchange of two weapons takes, does it, and writes it down in the player's log.
class QX_StoneUpPanel : public BasePanel {
 public:
  /// What it is opened with.
  struct InitData {
    int BeforCharIndex = 0, BeforWeaponIndex = 0, AfterCharIndex = 0, AfterWeaponIndex = 0;
  };
  /// "7/15" for each of the two prices; red where stones are missing.
  static void ShowStones(const WeaponExchange& exchange, const std::vector<Ref<Label>>& labels);

  bool ignoreVolumeDown() const override { return true; }
  void InitChild(const PanelData& data) override;
  void OnClick_Confirm();

 private:
  void Log(const WeaponExchange& exchange) const;

  LINK(QX_Game_Weapon, LeftWeapon);
  LINK(QX_Game_Weapon, RightWeapon);
  LINKS(Sprite, CostIcon);
  LINKS(Label, CostLabel);
  LINK(ConfirmBtnControl, ConfirmBtn);
  InitData shown;
};
