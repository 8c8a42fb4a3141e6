#pragma once
#include <functional>
#include <string>

namespace Excel {
enum class LanguageEnum : int;
}

/// Stand-in until the popups are built: shows nothing, but keeps the last message and what its close button would do.
class QX_NoticePanel {
 public:
  static void ViewPopupPanel(std::string message, std::function<void()> CloseBtn = {});
  static void ViewPopupPanel(Excel::LanguageEnum message, std::function<void()> CloseBtn = {});

  static inline std::string Message;
  static inline std::function<void()> CloseAction;
};
