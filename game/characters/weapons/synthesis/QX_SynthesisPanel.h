#pragma once
#include "engine/motion/Particles.h"
#include "engine/widgets/Sprite.h"
#include "game/core/numbers/BigIntegerExtend.h"
#include "game/ui/BasePanel.h"
#include "game/ui/parts/ConfirmBtnControl.h"

class QX_Game_Weapon;
class QX_Item_WeaponConversion;

/// Makes several copies of a weapon, or several stones, into the next better one.
class QX_SynthesisPanel : public BasePanel {
 public:
  enum class ItemType : int { Weapon = 0, ConveSton = 1 };
  /// What it is opened with.
  struct InitData {
    ItemType itemType;
    int itemIndex;  ///< the id of the weapon or of the stone
  };

  void InitChild(const PanelData& data) override;
  void IncreaseSyntheCount();
  void DecreaseSyntheCount();
  void MaxSyntheCount();
  void MinSyntheCount();
  void Confirm();
  CLICK(QX_SynthesisPanel, IncreaseSyntheCount);
  CLICK(QX_SynthesisPanel, DecreaseSyntheCount);
  CLICK(QX_SynthesisPanel, MaxSyntheCount);
  CLICK(QX_SynthesisPanel, MinSyntheCount);

 private:
  /// So many of the one become one of the other, for so many stones of the purse.
  struct Recipe {
    int source = 0, result = 0, copies = 0, price = 0;
  };
  void Open();
  bool ShowWeapons();
  bool ShowStones();
  void SetCount(int count);
  void RefreshUI();
  int Held(int item) const;
  void Add(int item, int count);

  LINK(Label, TitleLabel);
  LINK(Node, WeaponGroup);
  LINK(Node, StoneGroup);
  LINK(Node, CountGroup);
  LINK(QX_Game_Weapon, LeftWeapon);
  LINK(QX_Game_Weapon, RightWeapon);
  LINK(QX_Item_WeaponConversion, LeftStone);
  LINK(QX_Item_WeaponConversion, RightStone);
  LINK(Label, LeftCount);
  LINK(Label, RightCount);
  LINK(Label, NeedLabel);
  LINK(Label, ResultLabel);
  LINK(Sprite, MinusBtn);
  LINK(Sprite, PlusBtn);
  LINK(Label, SyntheCountLabel);
  LINK(ConfirmBtnControl, ConfirmBtn);
  LINK(Particles, SyntheEffect);

  InitData shown{};
  std::optional<Recipe> recipe;  // none for what cannot be made into anything
  int leftOriginCount = 0, rightOriginCount = 0, syntheCount = 0;
  BigIntegerExtend cost;
};
