#pragma once
#include <vector>

#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "game/core/Prelude.h"

class GameUnit;

/// The bar above a unit: how much is left of it, what type it is, and its buffs. An ordinary one shows only while it is
/// neither full nor empty.
class HpBar : public Component {
 public:
  void Init(GameUnit& shown, bool isBoss);
  void MoveBar(float percent);
  void ApplyBuffIcon();
  void ViewSetTarget(bool OnOff);                          ///< the mark of whom the player has chosen
  void SetAddtionalDump(Vec3 further) { dump = further; }  ///< further away from the head
  void DisableHpBar();                                     ///< gives its icons back and hides

  void afterUpdate() override;
  void destroyed() override { BuffList.clear(); }

 private:
  void Show(bool on);

  LINK(Sprite, hpBack);
  LINK(Sprite, hpFront);
  LINK(Table, TablePos);
  LINK(Sprite, bossIcon);
  LINK(Sprite, Bg_Quality);
  LINK(Sprite, Icon_Quality);
  SETTING(Vec2, normalSize, (Vec2{50, 6}));
  SETTING(Vec2, BossSize, (Vec2{75, 9}));
  SETTING(Vec2, TargetPos, (Vec2{0, 13.5f}));  ///< of the mark
  SETTING(float, TargetScale, 0.4f);
  SETTING(Color, PlayerColor, (Color{1, 78 / 255.f, 0, 1}));
  SETTING(Color, EnemyColor, (Color{1, 0, 0, 1}));

  Ref<GameUnit> unit;
  Vec3 dump;
  bool viewDefTypeIcon = false, isBoss = false;
  Ref<Node> Target;
  std::vector<Ref<Sprite>> BuffList;
};
