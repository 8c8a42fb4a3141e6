#include "game/ui/QX_NoticePanel.h"

#include "engine/frame/Log.h"
#include "game/core/Game.h"
#include "game/tables/LocalizationUI.h"

static const Game::Forget forget([] {
  QX_NoticePanel::Message.clear();
  QX_NoticePanel::CloseAction = nullptr;
});

void QX_NoticePanel::ViewPopupPanel(std::string message, std::function<void()> CloseBtn) {
  engine::log::info("message: {}", message);
  Message = std::move(message);
  CloseAction = std::move(CloseBtn);
}

void QX_NoticePanel::ViewPopupPanel(Excel::LanguageEnum message, std::function<void()> CloseBtn) {
  ViewPopupPanel(LocalizationUI::GetUiText(message), std::move(CloseBtn));
}
