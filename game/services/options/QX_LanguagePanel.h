#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/Button.h"
#include "game/core/events/GameEventHandler.h"
#include "game/tables/texts/LanguageList.h"
#include "game/ui/BasePanel.h"
#include "game/ui/parts/ConfirmBtnControl.h"

namespace Excel {
bool readSetting(std::string_view text, LanguageList& language);
}

/// The languages of the game, of which one is chosen.
class QX_LanguagePanel : public BasePanel {
 public:
  QX_LanguagePanel() { EventTypeList = {GameEventType::SELECT_LANGUAGE}; }
  void InitChild(const PanelData& data) override;
  void ChildHandleGameEvent(GameEvent& ge) override;
  void OnClickConfirm();

  /// There are texts in it.
  static bool IsReadable(Excel::LanguageList language);
  /// Says so, saves, and starts the game anew in that language.
  static void ChangeLanguage(Excel::LanguageList language);

 private:
  LINK(ConfirmBtnControl, confirmBtn);
  LINK(Arrangement, grid);
  Excel::LanguageList tmpChangeLang{};  // chosen, but not confirmed
};

/// A language in the list: language="KO".
class LanguageBtn : public GameEventHandler {
 public:
  void RefreshBtn(Excel::LanguageList selected);
  void OnClick();
  CLICK(LanguageBtn, OnClick);

  void created() override;
  void HandleGameEvent(GameEvent& ge) override;
  std::vector<GameEventType> EventList() override { return {GameEventType::SELECT_LANGUAGE}; }
  void ChildUpdateAllInfo() override;

 private:
  SETTING(Excel::LanguageList, language, Excel::LanguageList::EN);
  LINK(Label, langOnLabel);
  LINK(Label, langOffLabel);
  LINK(Button, langBtn);
};
