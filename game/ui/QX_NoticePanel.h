#pragma once
// The message and question popup of the whole game:
//
//   QX_NoticePanel::ViewPopupPanel(LanguageEnum::UI_ETC_012);                              // a message
//   QX_NoticePanel::ViewPopupPanel(question, [] { sell(); }, [] { keep(); });              // confirm, close
//   QX_NoticePanel::ViewFatalPopup(message, [] { GameManager::Inst->RestartLogoScene(); });
//
// There is one at a time: the next message takes the place of the one that shows, and its actions with it. Titles and
// messages may be keys of texts. Both actions run after the popup has closed, so they may show the next one.
#include <concepts>
#include <functional>
#include <string>

#include "engine/widgets/Label.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/ui/BasePanel.h"

namespace Excel {
enum class LanguageEnum : int;
}
class ConfirmBtnControl;
enum class REWARD_TYPE : int;

class QX_NoticePanel : public BasePanel {
 public:
  using Act = std::function<void()>;
  using Text = Excel::LanguageEnum;

  // A message with a close button. CloseBtn runs when it closes, by whatever key. AutoAction: it closes by itself after
  // a minute. Without a title it has the usual one.
  static QX_NoticePanel* ViewPopupPanel(std::string title, std::string message, Act CloseBtn = {},
                                        bool AutoAction = false, UI_PANEL pANEL = UI_PANEL::QX_POPUP_PANEL);
  static QX_NoticePanel* ViewPopupPanel(std::string message, Act CloseBtn = {});
  static QX_NoticePanel* ViewPopupPanel(std::string message, Act CloseBtn, std::same_as<bool> auto AutoAction) {
    return ViewPopupPanel(NoticeTitle(), std::move(message), std::move(CloseBtn), AutoAction);
  }
  static QX_NoticePanel* ViewPopupPanel(Text message, Act CloseBtn = {});
  static QX_NoticePanel* ViewPopupPanel(Text title, Text message, Act CloseBtn = {});
  /// On the layer of ordinary panels, beside a message that shows.
  static QX_NoticePanel* ViewPopupPanelCooldTime(Text message);

  // A question. Either OkBtn runs or CloseBtn, never both. An icon is the name of a picture; none for an empty one.
  static QX_NoticePanel* ViewPopupPanel(std::string message, Act OkBtn, Act CloseBtn);
  static QX_NoticePanel* ViewPopupPanel(std::string message, std::string btn1, std::string OkBtnName, Act CloseBtn,
                                        Act OkBtn, std::string title, std::string iconSpriteName);
  static QX_NoticePanel* ViewPopupPanelBtn(Text message, Text btn2, Text title, Act OkBtn,
                                           std::string iconSpriteName = {}, Act CloseBtn = {});
  static QX_NoticePanel* ViewPopupPanelBtn(std::string message, std::string btn2, Act OkBtn, std::string iconSpriteName,
                                           Act CloseBtn, std::string title);
  /// Before something is bought: the price stands on the button that says yes. `pay` looks again whether all is as it
  /// was.
  static void AskToPay(std::string title, std::string message, REWARD_TYPE currency, std::string price, Act pay);

  /// A message after which the game must not go on: CloseBtn restarts or quits it. Nothing else takes its place, and it
  /// outlives a change of scenes. Answers none while another one of this kind shows.
  static QX_NoticePanel* ViewFatalPopup(std::string message, Act CloseBtn);
  static QX_NoticePanel* ViewFatalPopup(Text message, Act CloseBtn);
  /// The same for a message that only wants the game to start anew. It goes when somebody else starts it anew.
  static QX_NoticePanel* ViewRestartPopup(std::string message);
  static QX_NoticePanel* ViewRestartPopup(Text message);
  /// Makes the one that shows such a message, until it closes.
  void SetFatal() { isFatal = true; }
  static bool IsGameOver();  ///< such a message shows

  void SetEvent(Act CloseBtn);
  void SetTitle(std::string title);
  void SetMsg(std::string message);
  void AddNewBtnAction(std::string label, Act OkBtn, std::string iconSpriteName);
  void StartAutoAction();
  void DisableCloseBtn();  ///< for this showing; the back key still closes it
  /// For a panel of this class that was opened by an id of its own.
  void Initialze(Text title, Text text, Act OkBtn);
  void AddTicketCount(std::string) {}
  void ConfirmBtn();
  CLICK(QX_NoticePanel, ConfirmBtn);

  void InitChild(const PanelData& data) override;
  void ChildClearObj() override;
  void EndPanel() override;
  void SilentEndPanel(bool returnLogo) override;

 private:
  static std::string NoticeTitle();
  void Close(Act& action);
  void ShowBtn(bool on);
  void ShowStart();
  Routine LayOut();
  Routine AutoClose();

  LINK_OPTIONAL(Label, Title_Label);
  LINK(Label, LB_Text01);
  LINK_OPTIONAL(Label, LBUid);
  LINK_OPTIONAL(Widget, ScrollParent);
  LINK_OPTIONAL(ScrollView, scrollView);
  LINK_OPTIONAL(Node, closeBtn);
  LINK(ConfirmBtnControl, Btn_Confirm);

  SETTING(float, bottomOfMessage, 15);     ///< without the button,
  SETTING(float, bottomAboveButton, 165);  ///< and with it

  Act CloseAction, NEWAction;
  bool isFatal = false;
  bool wantsRestart = false;
  RoutineHandle autoClose;
};
