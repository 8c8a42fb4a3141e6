#include "game/services/account/QX_NickNamePanel.h"

#include <utf8proc.h>

#include "engine/cloud/Documents.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/account/cloud/LiveBranches.h"
#include "game/characters/details/Lack.h"
#include "game/core/SaveNow.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/shop/PriceAssetList.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/tables/texts/NickfilterDic.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/SmallConnectPanel.h"
#include "game/ui/parts/ConfirmBtnControl.h"

REGISTER_COMPONENT(QX_NickNamePanel);

namespace {

constexpr std::size_t shortest = 2, longest = 12;  // in units of UTF-16

BigIntegerExtend Price() { return Excel::SheetList::Inst->dic_CONST->NickName_Price; }
PriceAsset& Diamonds() { return Account::Inst->assets->Assets(REWARD_TYPE::DIAMOND); }
/// The first name is free.
bool CanPay() { return !Account::Inst || Account::Inst->accountLV->Nick.empty() || Diamonds().CheckCost(Price()); }

/// The signs of a text; bytes that are none count as one that no name may hold.
std::vector<utf8proc_int32_t> SignsOf(std::string_view text) {
  std::vector<utf8proc_int32_t> signs;
  while (!text.empty()) {
    utf8proc_int32_t sign = 0;
    auto read =
        utf8proc_iterate(reinterpret_cast<const utf8proc_uint8_t*>(text.data()), utf8proc_ssize_t(text.size()), &sign);
    signs.push_back(read > 0 ? sign : 0);
    text.remove_prefix(std::size_t(std::max<utf8proc_ssize_t>(read, 1)));
  }
  return signs;
}

/// A letter of any script, a plain digit, or one of the Latin letters with marks. Thai has vowels and tones that are
/// marks. The fonts hold no letters beyond the first 65536 signs: others would read a row of boxes. Four count as
/// letters and show nothing: with one of them behind it, another player's name would look the same.
bool IsForNames(utf8proc_int32_t sign) {
  if (sign > 0xffff || sign == 0x115f || sign == 0x1160 || sign == 0x3164 || sign == 0xffa0) return false;
  if ((sign >= '0' && sign <= '9') || (sign >= 0xc0 && sign <= 0x24f)) return true;
  if ((sign >= 0xe31 && sign <= 0xe3a) || (sign >= 0xe47 && sign <= 0xe4e)) return true;
  auto kind = utf8proc_category(sign);
  return kind >= UTF8PROC_CATEGORY_LU && kind <= UTF8PROC_CATEGORY_LO;
}

}  // namespace

std::string QX_NickNamePanel::FaultOf(const std::string& name, const std::string& present) {
  auto signs = SignsOf(name);
  std::size_t length = 0;
  for (auto sign : signs) length += sign > 0xffff ? 2 : 1;
  if (length < shortest) return "UI_ETC_302";
  if (length > longest) return "UI_ETC_303";
  if (name == present) return "UI_NOTHING_CHANGED";
  // A mark alone is no letter: nobody would see the name, or see it over what stands before.
  bool isSeen = utf8proc_category(signs[0]) != UTF8PROC_CATEGORY_MN;
  if (!isSeen || !std::ranges::all_of(signs, IsForNames)) return "UI_ETC_136";
  return Excel::SheetList::Inst->dic_Nickfilter->IsForbidden(name) ? "UI_ETC_305" : "";
}

bool QX_NickNamePanel::Claim(cloud::Transaction& documents, const std::string& user, const std::string& name) {
  std::string branch = user.substr(0, user.find("_USER"));
  for (std::string_view server : LiveBranches::WithNamesOf(branch)) {
    std::string players = fmt::format("{}_USER", server);
    cloud::Query byName{.where = {{"accountLV.nick", cloud::Compare::equal, name}}, .limit = 2};
    for (auto& owner : documents.find(players, byName))
      if (players + "/" + owner.id != user) return false;
  }
  documents.merge(user, {{"accountLV", Map{{"nick", name}}}});
  return true;
}

void QX_NickNamePanel::InitChild(const PanelData&) {
  isAsking = false;
  const std::string name = Account::Inst ? Account::Inst->accountLV->Nick : "";
  bool isFirst = name.empty();
  TextLabel->setValue(name);
  ConfirmBtn->SetEventDelegate([this] { OnClick(); });
  ConfirmBtn->SetTopLabel(std::string());
  TitleLabel->setText(Say(isFirst ? "UI_ETC_408" : "UI_ETC_361"));
  closeBtnObj->setActive(!isFirst);
  if (isFirst)
    ConfirmBtn->SetText(Say("UI_ETC_011"));
  else
    ConfirmBtn->SetPrice(REWARD_TYPE::DIAMOND, FormatText("{0:N0}", Price().ToLong()));
  ConfirmBtn->EnableUnless(CanPay() ? "" : TextOfLack(REWARD_TYPE::DIAMOND));
  LB_Error_Message->node().setActive(false);
  TextLabel->onChange.set(this, [this] { LB_Error_Message->node().setActive(false); });
  TextLabel->invite();
}

bool QX_NickNamePanel::BackButtonControl() {
  return (Account::Inst && Account::Inst->accountLV->Nick.empty()) || BasePanel::BackButtonControl();
}

void QX_NickNamePanel::OnClick() {
  if (isAsking || !Account::isSetInst()) return;
  std::string name = TextLabel->value();
  std::string fault = FaultOf(name, Account::Inst->accountLV->Nick);
  if (fault.empty())
    FindEqualNickName(std::move(name), true).forget();
  else
    ViewErrorMsg(fault);
}

static Task<bool> IsTaken(std::string name, bool isFirst) {
  FirebaseManager& manager = *FirebaseManager::Inst;
  if (isFirst) co_return co_await manager.IsDuplicateNickName(name);
  auto claim = [user = manager.Origin(), name](cloud::Transaction& documents) -> Value {
    return QX_NickNamePanel::Claim(documents, user, name);
  };
  co_return !(co_await manager.Cloud().documents().transact(manager.Origin(), claim)).boolean();
}

/// Once he has confirmed it the name becomes his. A game that is killed before the next save has it for free.
Task<> QX_NickNamePanel::FindEqualNickName(std::string name, bool isFirst) {
  isAsking = true;
  SmallConnectPanel::ShowSmallConnectingPanel();
  std::string fault;
  try {
    if (co_await IsTaken(name, isFirst)) fault = "UI_ETC_304";
  } catch (const std::exception& error) {
    log::warning("nobody knows whether the name is taken: {}", error.what());
    fault = "NetworkErrorPopup_001";
  }
  SmallConnectPanel::EndSmallConnectingPanel();
  if (gone() || !IsOpen()) co_return;
  isAsking = false;
  if (!fault.empty())
    ViewErrorMsg(fault);
  else if (isFirst)
    Ask(name);
  else
    UpdateNickName(name);
}

void QX_NickNamePanel::Ask(const std::string& name) {
  QX_NoticePanel::ViewPopupPanelBtn(
      FormatText(Say("NicknameChangePanelText_001"), name), Say("NotAvaliavle_03"),
      [self = Ref<QX_NickNamePanel>(this), name] {
        if (!self || !Account::isSetInst()) return;
        if (CanPay())
          self->FindEqualNickName(name, false).forget();
        else  // spent while the question stood
          self->ConfirmBtn->SetEnable(false);
      },
      {},
      [self = Ref<QX_NickNamePanel>(this)] {
        if (self) self->EndPanel();  // whoever needs a name asks for it again
      },
      Say("UI_ETC_140"));
}

void QX_NickNamePanel::UpdateNickName(const std::string& name) {
  if (!Account::Inst->accountLV->Nick.empty()) Diamonds().Calculator(Price());
  Account::Inst->accountLV->UpdateNick(name);
  GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_USERNAME);
  start(CloseSoon());
  SaveNow();
}

Routine QX_NickNamePanel::CloseSoon() {
  co_await seconds(0.1);
  EndPanel();
}

void QX_NickNamePanel::ViewErrorMsg(std::string_view key) {
  LB_Error_Message->setText(Say(key));
  LB_Error_Message->node().setActive(true);
  ErrorMsgTween->playFromStart();
  TextLabel->invite();
}
