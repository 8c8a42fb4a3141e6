#pragma once
#include <functional>
#include <string>

#include "engine/motion/Animator.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Button.h"
#include "game/core/Prelude.h"

namespace Excel {
struct InfDungeonBuff;
}

/// A card on a tile: a blessing that can be bought, or a reward that lies face down. It turns over, and shows the rest
/// once it lies.
class QX_InfinityDGBuffCard_tem : public Component {
 public:
  void SetData_Buff(int index, int remainStar);
  void SetRemainStarPoint(int remainStar);  ///< who cannot be paid cannot be chosen
  void SetData_ItemClosed(int cardIdx, std::function<void(int)> callBack);
  void SetData_ItemOpen(int type, int value, int count, bool select);
  void SetButtonEnable(bool enable) { SlotButton->setEnabled(enable); }

  void OnClick_Card();
  void OnAniEvent_CardOpenEnd();
  void OnAniEvent_CardAnimationEnd() { CardAnimator->setUpdating(false); }
  CLICK(QX_InfinityDGBuffCard_tem, OnClick_Card);
  CLICK(QX_InfinityDGBuffCard_tem, OnAniEvent_CardOpenEnd);
  CLICK(QX_InfinityDGBuffCard_tem, OnAniEvent_CardAnimationEnd);

  /// What a blessing does, with its numbers.
  static std::string Description(const Excel::InfDungeonBuff& buff);

 private:
  enum class CardType { None, Buff, Item };
  void Play(const char* state);

  LINK(Sprite, SkillIconSprite);
  LINK(Sprite, ItemIconSprite);
  LINK(Node, SelectImage);
  LINK(Label, NameLable);
  LINK(Label, InfoLable);
  LINK(Node, Price);
  LINK(Label, StatPointLabel);
  LINK(Label, ItemCountLabel);
  LINK(Button, SlotButton);
  LINK(Node, MissIconTex);
  LINK(Animator, CardAnimator);
  CardType _cardType = CardType::None;
  int _cardIndex = 0;
  bool _cardSelect = false;
  const Excel::InfDungeonBuff* _buffTable = nullptr;
  std::function<void(int)> _clickCallBack;
};
