/*
 * Carries out the entries of the options screen that open a panel or a page, link the account,
 * save it or write to the support. A login for linking ends in callbacks that only leave their
 * result in the button; update() picks it up in a later frame, shows the notice and ends the
 * spinner. Saving is a routine that waits over several frames, up to a limit. The support mail is
 * built as a mailto address and handed to the device.
 */
#include "game/services/options/QX_OptionBtn.h"

#include "engine/device/Device.h"
#include "game/account/Account.h"
#include "game/account/cloud/FacebookManager.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/account/cloud/LeftLogin.h"
#include "game/core/text/ExampleAddress.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/DateText.h"
#include "game/core/time/TimeControl.h"
#include "game/quests/GuideQuestControl.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LanguageList.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/SmallConnectPanel.h"
#include "game/ui/ToastMessage.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_OptionBtn);

using Text = Excel::LanguageEnum;

namespace {

/// For a part of an address.
std::string Escaped(std::string_view text) {
  std::string escaped;
  for (char sign : text) {
    // Unsigned, because a plain char may be negative, which std::isalnum does not accept. The test
    // against 0x80 keeps a locale from letting other bytes through as letters.
    auto byte = static_cast<unsigned char>(sign);
    bool isPlain = (byte < 0x80 && std::isalnum(byte)) || std::string_view("-_.~").find(sign) != std::string_view::npos;
    // Works byte by byte: a space becomes %20, and an é in UTF-8 becomes two groups, %C3%A9.
    escaped += isPlain ? std::string(1, sign) : fmt::format("%{:02X}", byte);
  }
  return escaped;
}

using Login = FirebaseManager::LoginType;

bool CanLink(OptionToggle entry) {
  // Every entry but StoreLink is asked about as Facebook, so only the two link entries should be
  // passed in.
  Login login = entry == OptionToggle::StoreLink ? Login::Store : Login::Facebook;
  return FirebaseManager::Inst && FirebaseManager::Inst->user && FirebaseManager::Inst->CanLinkWith(login);
}

/// Two of these buttons stand side by side, so each says which account it is about.
std::string LinkText(OptionToggle entry, bool isLinked) {
  if (entry == OptionToggle::StoreLink) return Say(isLinked ? "UI_LINKED_STORE" : "UI_LINK_STORE");
  return Say(isLinked ? "UI_LINKED_SOCIAL" : "UI_LINK_SOCIAL");
}

}  // namespace

void QX_OptionBtn::SetToggle(const OptionbtnAttribute& attribute) {
  // The table gives the icon to start with. StoreLink has none there and gets its own, and
  // Language shows the name of the language in use and no icon.
  std::string icon = attribute.Icon;
  if (Toggle == OptionToggle::StoreLink) icon = "Icon_Basic_Store";
  if (Toggle == OptionToggle::Language) {
    icon.clear();
    BtnLabel->setText(Say(Excel::AttributeOf(Excel::SheetList::Language()).TitleText));
  }
  if (Toggle == OptionToggle::StoreLink || Toggle == OptionToggle::FacebookLink)
    BtnLabel->setText(LinkText(Toggle, !CanLink(Toggle)));
  ShowIcon(std::move(icon));
}

void QX_OptionBtn::ShowIcon(std::string picture) {
  // The label's place is read on the first call only, before anything has moved it. Read again
  // later, it could be the shifted place, and each further call with an icon would push the label
  // on.
  if (!std::exchange(hasLabelPlace, true)) labelPlace = BtnLabel->node().position();
  bool isShown = !picture.empty();
  Icon->node().setActive(isShown);
  if (isShown) Icon->setPicture(std::move(picture));
  BtnLabel->node().setPosition(isShown ? labelPlace + Vec3{labelBesideIcon.x, labelBesideIcon.y, 0} : labelPlace);
}

void QX_OptionBtn::OnClickToggle() {
  // Entries without a case, such as Bgm or FrameRate, do nothing on this click.
  switch (Toggle) {
    case OptionToggle::Language:
      UICtrl::Inst->ShowPanel(UI_PANEL::QX_LanguagePanel);
      break;
    case OptionToggle::Support:
      SendSupportMail();
      break;
    case OptionToggle::Reward_Help:
      UICtrl::Inst->ShowPanel(UI_PANEL::QX_HelpPanel);
      break;
    case OptionToggle::CouponCode:
      // The player's id is filled into an address that the text gives as a pattern, so it needs an
      // account and is escaped.
      if (Account::isSetInst())
        FirebaseManager::OpenWebPage(FormatText(Say(Text::UI_ETC_192), Escaped(Account::Inst->UID())));
      break;
    case OptionToggle::Cafe:
      // The quest step counts with the click, whatever becomes of the page.
      if (Account::isSetInst()) Account::Inst->GuideQuest->SetQuestProgressingAdd(GuideQuestControl::GQ_034, 1, 0);
      FirebaseManager::OpenWebPage(Say(Text::UI_ETC_205));
      break;
    case OptionToggle::FacebookLink:
    case OptionToggle::StoreLink:
      Link();
      break;
    case OptionToggle::Save:
      if (Account::isSetInst()) start(Save());
      break;
    default:
      break;
  }
}

// --- the account on other devices ------------------------------------------------------------------------------------

static void TellLinked() {
  QX_NoticePanel::ViewPopupPanel(Text::AccountLinkSuccessPopupTitle, Text::AccountLinkSuccessPopupBody);
}

void QX_OptionBtn::Link() {
  if (!FirebaseManager::Inst) return;
  if (!CanLink(Toggle)) return TellLinked();
  // Without a connection no login begins, so nothing would ever end the spinner.
  if (!FirebaseManager::Inst->Cloud().reachable()) return;
  SmallConnectPanel::ShowSmallConnectingPanel();
  // Holds a Ref because the login may end after the button is gone; nothing of the button is
  // touched then. An empty text stands for success. The callbacks open no notice themselves but
  // leave that to update().
  auto tell = [self = Ref<QX_OptionBtn>(this)](std::string error) {
    if (!self) return;
    self->errorCode = std::move(error);
    self->isLoginEnd = true;
  };
  auto linked = [tell] { tell(""); };
  auto failed = [tell](std::string error) {
    log::warning("the account is not linked: {}", error);
    // A login that was left keeps its own code, by which update() knows to show no notice. For
    // other failures the player gets a general text, and the details are only in the log.
    tell(HasLeftLogin(error) ? std::move(error) : Say(Text::AccountLinkFailedPopupBody));
  };
  if (Toggle == OptionToggle::StoreLink) return FirebaseManager::Inst->LinkGooglePlayGameLogin(linked, failed);
  // Set before the login begins, so that an answer finds them however soon it comes.
  FacebookManager::Inst->SetCallbackAction(linked, failed);
  FacebookManager::Inst->Login(true);
}

void QX_OptionBtn::update() {
  // Reading the flag also clears it, so the end of a login is handled once and not again in each
  // frame.
  if (!std::exchange(isLoginEnd, false)) return;
  if (errorCode.empty()) {
    TellLinked();
    BtnLabel->setText(LinkText(Toggle, true));
  } else if (!HasLeftLogin(errorCode)) {
    QX_NoticePanel::ViewPopupPanel(Say(Text::AccountLinkFailedPopupTitle), errorCode);
  }
  // Reached after success, failure and a login that was left, so the spinner ends in all three
  // cases.
  SmallConnectPanel::EndSmallConnectingPanel();
}

/// A save without an answer goes on by itself, but nobody waits for it for ever.
Routine QX_OptionBtn::Save() {
  constexpr double longest = 10;  // real seconds
  SmallConnectPanel::ShowSmallConnectingPanel();
  Task<bool> saving = Account::Inst->UpdateDataForceAsync();
  double end = world().time().real + longest;
  // Goes on with whichever comes first. If the save starts at real time 100 and gets no answer,
  // the wait ends with the first frame at 110 or later.
  co_await until([&] { return saving.done() || world().time().real >= end; });
  bool isSaved = false;
  try {
    // result() is asked only of a finished save, and an exception from it is caught below. A
    // failed save and one still running after the limit both leave isSaved false, so the player
    // sees the same notice.
    isSaved = saving.done() && saving.result();
  } catch (const std::exception& error) {
    log::warning("the player's save failed: {}", error.what());
  }
  SmallConnectPanel::EndSmallConnectingPanel();
  if (isSaved)
    ToastMessage::ShowMessage(Say("Network_DateSave_Alarm_00"), 1);
  else
    QX_NoticePanel::ViewPopupPanel(Say("UI_NOT_SAVED"));
}

// --- the support -----------------------------------------------------------------------------------------------------

void QX_OptionBtn::SendSupportMail() {
  if (!Account::isSetInst()) return;
  const std::string to = Say(Text::USER_CONNECT_MAIL_10);
  if (IsExampleAddress(to)) {
    QX_NoticePanel::ViewPopupPanel(Say("UI_NO_ADDRESS"));
    return;
  }
  engine::Device& device = world().device();
  // The device's clock counts milliseconds and OwnTime() takes seconds: 1,700,000,000,000 becomes
  // 1,700,000,000.
  DateTime now = OwnTime(device.clockMilliseconds() / 1000);
  std::string body;
  auto line = [&](Text id, const std::string& value = {}) { body += Say(id) + value + "\n"; };
  line(Text::USER_CONNECT_MAIL_01);
  line(Text::USER_CONNECT_MAIL_02, fmt::format("{}({})", device.model(), device.kind()));
  line(Text::USER_CONNECT_MAIL_03, Account::Inst->UID());
  line(Text::USER_CONNECT_MAIL_04, Account::Inst->accountLV->Nick);
  // The device's own time comes first and the seconds of TimeControl follow in brackets, so the
  // support sees both clocks.
  line(Text::USER_CONNECT_MAIL_05, FormatText("{0:yyyy-MM-dd HH:mm:ss}({1})", now, TimeControl::Secs()));
  line(Text::USER_CONNECT_MAIL_06, "\n\n");
  line(Text::USER_CONNECT_MAIL_07);
  line(Text::USER_CONNECT_MAIL_09);
  // Subject and body stand in the query of the address, where a space, a line break or an & from
  // the texts would break it, so both are escaped; a line break goes out as %0A. If the device
  // cannot open the address, the notice names it instead.
  if (!device.open(
          fmt::format("mailto:{}?subject={}&body={}", to, Escaped(Say(Text::USER_CONNECT_MAIL_08)), Escaped(body))))
    QX_NoticePanel::ViewPopupPanel(FormatText(Say("LinkNotOpened"), to));
}
