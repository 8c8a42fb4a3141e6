#pragma once
#include <optional>

#include "game/ui/parts/ConfirmBtnControl.h"

namespace Excel {
struct ShopInfo;
}

/// The button of a product, in every shop: what it costs, whether it can be bought now, and until when it cannot. It
/// buys nothing itself: its owner says what a press does.
///
///   <use id="confirmBtn" path="UI/UIContent/BuyButton"/>     LINK(QX_BuyItemBtn, confirmBtn);
///
///   int period = 0;
///   bool hides = confirmBtn->SetBuyBtn(*product, period, false);
class QX_BuyItemBtn : public ConfirmBtnControl {
 public:
  /// Answers whether the product is to be hidden, if it wants that. `ButLimitedTime`: 0 on sale, 1 not yet, 2 no more.
  bool SetBuyBtn(const Excel::ShopInfo& table, int& ButLimitedTime, bool hideTopLabel);
  /// The same for a sale with a first and a last day, without a button.
  static bool isHideBuyBtnToSpecialDay(const Excel::ShopInfo& table, bool HideBtnControl, bool buyisNotCountOver,
                                       bool isEnableBtn, int& ButLimitedTime, std::string& TimeString,
                                       bool& BtnEnableControl);
  /// It is paid with an ad, and the views of today are used up.
  static bool IsWatchedOut(const Excel::ShopInfo& product);
  enum BuyType { Price = 0, Gift = 1, Advert = 2 };
  static BuyType GetBuyType(REWARD_TYPE ProductPrice2Type);

  /// The card that the button stands on. Its name becomes such that lists begin with what can be bought.
  void setParent(Node& card, const Excel::ShopInfo& product) { parent = &card, table = &product; }
  static std::string NameOf(bool isLast, const Excel::ShopInfo& product);

  /// The band above is as wide as its text.
  void SetTopLabel(std::string text);
  void SetTopLabel(Text text);

  std::optional<double> RefreshTime;  ///< until when it cannot be bought
  std::optional<double> ChangeTime;   ///< since when this offer of a series is on

  /// Runs only while a time is counted down, or offers take turns.
  void update() override;

 private:
  bool ShowPrice();
  bool CheckGuild(bool canPay);
  void Rename(bool isLast);
  void UpdateSeries();
  void CountDown();

  LINK(Label, TopText);  ///< of the band above
  const Excel::ShopInfo* CurrentTable = nullptr;
  Ref<Node> parent;
  const Excel::ShopInfo* table = nullptr;
  std::optional<std::string> OriginTopLabel;  // what the countdown has replaced
};
