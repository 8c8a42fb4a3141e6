#pragma once
// Stand-in until the panels are built: there are none, and only receivers of the back key.
#include <vector>

#include "game/core/Prelude.h"

class BackButton {
 public:
  virtual ~BackButton() = default;
  virtual bool BackButtonControl() = 0;  ///< true: taken, ask no further
  virtual int BackButtonOrder() = 0;     ///< the highest is asked first
};

class UICtrl : public Component {
 public:
  static inline Ref<UICtrl> Inst;
  void created() override { Inst = this; }
  void AddBackButton(BackButton* receiver) { backButtons.push_back(receiver); }
  void RemoveBackButton(BackButton* receiver) { std::erase(backButtons, receiver); }
  void BackBtnCtrl() {
    for (BackButton* receiver : backButtons)
      if (receiver->BackButtonControl()) return;
  }
  void ClearAllPopup(bool) {}

 private:
  std::vector<BackButton*> backButtons;
};
