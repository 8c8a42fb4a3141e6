#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Button.h"
#include "game/core/events/GameEventHandler.h"
#include "game/core/numbers/BigIntegerExtend.h"

/// Now and then a coin floats on the main screen for a few seconds. Who taps it and watches an ad gets the gold that it
/// says, as a shower of small coins. When the next one comes, and how many there were today, is stored.
class AdCoinGauge_Info : public GameEventHandler {
 public:
  /// Pays what is still in the air.
  static void CreditAll();

  void OnClickAd();
  CLICK(AdCoinGauge_Info, OnClickAd);

  void created() override;
  void update() override;
  std::vector<GameEventType> EventList() override { return {GameEventType::ASSETPANEL_STAGE}; }
  void HandleGameEvent(GameEvent& ge) override;

 private:
  static void CheckNextCoinDay();
  static void AfterAd(bool isWatch, const BigIntegerExtend& getGold, Vec3 startPos, Vec3 endPos);
  void Show();
  void Hide();
  void ShowGold();

  LINK(Node, CoinObj);  ///< all that shows
  LINK(Node, coinTwinkleEffectObj);
  LINK(Node, coinTwinkleEffectObj2);
  LINK(Sprite, blackGuage);
  LINK(Sprite, orangeBackground);
  LINK(Node, startPos);  ///< the corners of where the small coins begin
  LINK(Node, endPos);
  LINK(Button, confirmBtn);
  LINK(Label, goldLb);

  float t = 0;  // seconds since it appeared
  int maxClearStage = 0;
  BigIntegerExtend gold;
};
