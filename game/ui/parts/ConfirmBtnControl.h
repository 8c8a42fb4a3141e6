#pragma once
#include <functional>
#include <string>

#include "engine/widgets/Label.h"
#include "game/core/Prelude.h"

/// The standard button.
class ConfirmBtnControl : public Component {
 public:
  void SetIconText(std::string icon, std::string Cost);
  void SetEventDelegate(std::function<void()> run) { action = std::move(run); }
  void OnClick();
  CLICK(ConfirmBtnControl, OnClick);

 private:
  LINK(Label, LB_Cost);
  std::function<void()> action;
};
