#pragma once
// The standard button of all screens: an icon and a cost or a text, an optional band above, and two looks. Its
// templates are UI/Parts/Button and UI/Parts/SmallButton:
//
//   <use id="BuyBtn" path="UI/Parts/Button"/>              LINK(ConfirmBtnControl, BuyBtn);
//
//   BuyBtn->SetPrice(REWARD_TYPE::GOLD, price.ToDisplay(true));
//   BuyBtn->SetEnable(affordable);
//   BuyBtn->SetEventDelegate([this] { Buy(); });           // runs a frame after the press
#include <functional>
#include <string>

#include "engine/widgets/Label.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/Button.h"
#include "game/core/Prelude.h"
#include "game/tables/REWARD_TYPE.h"
#include "game/ui/parts/QX_ToolTipTouchControl.h"

namespace Excel {
enum class LanguageEnum : int;
}
class ParticleLifeCycle;

/// The colours of one state. In templates "font background band bandFont", each "#RRGGBB"; those left out stay.
struct ConfirmBtnColor {
  Color fontColor = Color::black(), BgColor = Color::white(), TopColor{1, 235 / 255.f, 4 / 255.f, 1},
        TopFontColor = Color::black();
};
bool readSetting(std::string_view text, ConfirmBtnColor& colors);

class ConfirmBtnControl : public Component {
 public:
  using Text = Excel::LanguageEnum;

  /// Shows the currency's icon, and says whether it has one.
  bool SetPrice(REWARD_TYPE currency);
  bool SetPrice(REWARD_TYPE currency, std::string Cost);
  /// No icon. A text that explains the button is shown by a press while the button is disabled: SetEnable comes after.
  void SetText(std::string text, std::string ToolTipDesc = {});
  void SetText(Text text, std::string ToolTipDesc = {});
  void setToolTipDesc(std::string text);
  void setToolTipDesc(Text text);
  /// An empty icon shows none.
  void SetIconText(std::string icon, std::string Cost) { SetIconText(defaultAtlas, std::move(icon), std::move(Cost)); }
  void SetIconText(std::string icon, std::string Cost, float sizeX, float sizeY);
  void SetIconText(std::string Atlas, std::string icon, std::string Cost);
  void SetIconText_ConverStone(int value, std::string Cost);
  /// The band above; none for an empty text.
  void SetTopLabel(std::string text);
  void SetTopLabel(Text text);

  void SetEnable(bool OnOff);
  /// Grey, and a press says why; no reason: it can be pressed.
  void EnableUnless(std::string whyNot);
  void SetEnableTypeSmall(bool OnOff);
  bool IsEnable() const { return isEnableObj; }
  void SetEventDelegate(std::function<void()> run) { action = std::move(run); }
  void OnClick();
  CLICK(ConfirmBtnControl, OnClick);

  /// A twinkle on the icon: some of the currency was spent.
  void ViewEffect();
  void SetRewardType(REWARD_TYPE currency) { CurrentType = currency; }
  void ChangeMainBtnSprite(std::string spriteName);
  void SetRepositionNow();

  void created() override;
  void disabled() override;

 private:
  void ShowIcon(std::string Cost, Vec2 size);
  void ShowState(bool OnOff);
  void ShowWhyNot();
  Routine UpdateAchiveObj();

  LINK_OPTIONAL(Table, TableControl);
  LINK(Label, LB_Cost);
  LINK_OPTIONAL(Sprite, CostIcon);
  LINK_OPTIONAL(Node, IconObj);
  LINK_OPTIONAL(Button, mainBtn);
  LINK_OPTIONAL(Label, Num);
  LINK_OPTIONAL(Sprite, BG_Top);
  LINK_OPTIONAL(Sprite, BG);
  LINK_OPTIONAL(Sprite, btnSprite);
  LINK_OPTIONAL(QX_ToolTipTouchControl, toolTipControl);
  SETTING_AS(REWARD_TYPE, Type, "currency", REWARD_TYPE::NONE);
  SETTING(ConfirmBtnColor, enableColor, {});
  SETTING(ConfirmBtnColor, disableColor, {});
  SETTING(std::string, defaultAtlas, "Atlas/Common");

  REWARD_TYPE CurrentType = REWARD_TYPE::NONE;  // whose twinkle ViewEffect shows
  bool isEnableObj = true;
  std::function<void()> action;
  RoutineHandle iemu;
  Ref<ParticleLifeCycle> LastAttachment;  // the twinkle, for another time
};
