#pragma once
// The button of all upgrades: while a finger stays on it, it buys again and again, faster and faster.
//
//   <use id="pressBtn" path="UI/Parts/Button" class="QX_Press_Upgrade"/>      LINK(QX_Press_Upgrade, pressBtn);
//
//   pressBtn->SetEventDelegate([this] { BuyOne(); }, [] { Account::Inst->ModifyStats(); });
//   pressBtn->SetPrice(REWARD_TYPE::GOLD, price.ToDisplay());
//   pressBtn->SetEnable(affordable);      // whatever can no longer be bought ends the press
#include "engine/widgets/pointer/EventTrigger.h"
#include "game/ui/parts/ConfirmBtnControl.h"

class QX_Press_Upgrade : public Component {
 public:
  /// One step, and what follows once when the finger is lifted, or the button goes away below it.
  void SetEventDelegate(std::function<void()> action, std::function<void()> ReleaseAction);
  void SetEnable(bool OnOff);
  /// What a press says while it is grey. SetEnable comes after.
  void SetWhyNot(std::string text) { Btn().setToolTipDesc(std::move(text)); }
  void Stop() { Pause(); }  ///< this press buys no more: there is a question first

  ConfirmBtnControl& Btn();  ///< for its other looks
  void SetTopLabel(Excel::LanguageEnum text) { Btn().SetTopLabel(text); }
  void SetTopLabel(std::string text) { Btn().SetTopLabel(std::move(text)); }
  void SetPrice(REWARD_TYPE Type, std::string Cost) { Btn().SetPrice(Type, std::move(Cost)); }
  void SetIconText(std::string icon, std::string Cost) { Btn().SetIconText(std::move(icon), std::move(Cost)); }
  void SetAccessory(int value, std::string cost);
  void SetRewardType(REWARD_TYPE Type) { Btn().SetRewardType(Type); }
  void ViewEffect() { Btn().ViewEffect(); }

  void created() override;
  void update() override;
  void disabled() override { Release(); }

 private:
  void Release();
  void Pause();

  static constexpr float OriginGapTime = 0.1f, GapTimeControl = 0.002f;
  Ref<ConfirmBtnControl> ConfirmBtn;
  bool isStartHere = false;      // the press began on this button
  bool isUnderFinger = false;    // and is on it now
  bool isActiveUpgrade = false;  // its owner allows another step
  float gapTime = OriginGapTime, LastupdatTime = -1;
  std::function<void()> action, ReleaseAction;
};
