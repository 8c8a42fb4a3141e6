#pragma once
#include "engine/motion/Animator.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "game/core/numbers/BigIntegerExtend.h"
#include "game/hud/result/FightResultPanel.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// A hero in the result, and what he has done. The bar grows once the panel says so.
class QX_CKResult_Character : public Component {
 public:
  void Init(int charIdx, int rank, const BigIntegerExtend& charDamage, int percent);
  void Grow() { isGrowing = true; }
  void update() override;

 private:
  SETTING(float, TargetTime, 0.5f);  ///< seconds in which it grows
  SETTING(Color, TopColor, (Color{254 / 255.f, 171 / 255.f, 48 / 255.f, 1}));
  SETTING(Color, BaseColor, (Color{48 / 255.f, 100 / 255.f, 197 / 255.f, 1}));
  LINKS(Sprite, TopImg);  ///< in the colour of his place
  LINK(Label, Rankinglabel);
  LINK(Sprite, IconSprite);
  LINK(Node, Guage);
  LINK(Label, GuageLabel);
  LINK(Label, percentGuageLabel);
  float targetHpGuage = 0, CurrentTime = 0;
  bool isGrowing = false;
};

/// The end of a fight in the capsule kingdom, or of one that was skipped.
///
///   ShowPanel(UI_PANEL::QX_CKResultPanel, {isWin, damage});            // a std::map<int, BigIntegerExtend>, by hero
///   ShowPanel(UI_PANEL::QX_CKResultPanel, {true, skips, picture});     // {{-1, how many}}, and who was skipped
class QX_CKResultPanel : public FightResultPanel {
 public:
  using Damage = std::map<int, BigIntegerExtend>;
  void created() override;
  void InitChild(const PanelData& data) override;
  void ANI_Function();  ///< the ribbon has come to rest
  CLICK(QX_CKResultPanel, ANI_Function);

 private:
  void SetDamageRankList(const Damage& damage);

  LINK(Animator, ani);
  LINK(Label, PopupTitle);
  LINK(Label, LB_Rank);     ///< which floor
  LINK(Label, LB_Present);  ///< the damage of all
  LINKS(QX_CKResult_Character, CharacterGrid);
  LINK(Node, rewardObj);
  LINK(Arrangement, rewardGrid);
  LINK(Node, firstClearRewardObj);
  LINK(QX_RewardItemView, rewardItemView);  ///< the first prize
  LINKS(Node, skipOff);                     ///< what belongs to a fight
  LINK(Sprite, Boss_Sprite);                ///< who was skipped
  LINK(ConfirmBtnControl, ConfirBtn);
};
