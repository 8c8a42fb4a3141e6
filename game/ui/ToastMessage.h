#pragma once
#include <string>

#include "engine/motion/Tween.h"
#include "engine/widgets/Label.h"
#include "game/ui/BasePanel.h"

namespace Excel {
enum class LanguageEnum : int;
}

/// A short text that comes and goes by itself. While one shows, others are dropped.
class ToastMessage : public BasePanel {
 public:
  /// `time`: the real seconds for which it stays, besides those in which it fades.
  static void ShowMessage(std::string desc, float time);
  static void ShowMessage(Excel::LanguageEnum descCode, float time);

  void InitChild(const PanelData& data) override;
  void ChildClearObj() override;
  bool isHeard() const override { return false; }

 private:
  Routine Show(float time);
  LINK(TweenAlpha, twAlpha);
  LINK(Label, lb);
  int callback = 0;  // the fade's finish, while it fades out
};
