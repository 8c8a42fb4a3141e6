#pragma once
#include <array>

#include "game/stage/tutorial/QX_TutorialObject.h"

/// Boxes with boosts that a step of the tutorial hands over. The step waits until the last one is taken.
class QX_TutorialShopBuff : public Component, public BackButton {
 public:
  void OnClickBox(Node& box);
  CLICK(QX_TutorialShopBuff, OnClickBox);
  void OnClickNext() { BackButtonControl(); }
  CLICK(QX_TutorialShopBuff, OnClickNext);
  /// Takes the next one.
  bool BackButtonControl() override;
  int BackButtonOrder() override { return Parent ? Parent->BackButtonOrder() + 1 : 0; }

  void enabled() override;
  void disabled() override;

 private:
  struct Box {
    Node* outline;
    int product;  ///< of the boost shop
  };
  std::array<Box, 5> Boxes() const;
  std::vector<int> taken;  // products

  OWNER(QX_TutorialObject, Parent);
  LINK(Node, BoxOutLine110013);
  LINK(Node, BoxOutLine110001);
  LINK(Node, BoxOutLine110002);
  LINK(Node, BoxOutLine110003);
  LINK(Node, BoxOutLine110004);
};
