/*
 * Drives a button that shows a price, a text or a picture with a cost, and that turns grey with an
 * explanation. Setters that change the cost text lay the row out again, since icon and label share
 * one width. Enabling ends in ShowState, which recolours the parts and switches the tooltip
 * control. A press goes through OnClick, waits a frame in UpdateAchiveObj and only then runs the
 * action. Widgets other than LB_Cost are optional, hence the many checks.
 */
#include "game/ui/parts/ConfirmBtnControl.h"

#include "engine/templates/Element.h"
#include "engine/templates/Templates.h"
#include "game/core/MyExtensions.h"
#include "game/core/PrePabsConstPath.h"
#include "game/core/Resource.h"
#include "game/shop/assetbar/QX_PriceAssetUpdate.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/BasePanel.h"
#include "game/ui/ParticleLifeCycle.h"

REGISTER_COMPONENT(ConfirmBtnControl);

namespace {

constexpr Vec2 iconSize{42, 42};

// A currency without a particle of its own gives null, and ViewEffect then shows nothing.
const char* twinkleOf(REWARD_TYPE type) {
  using namespace PrePabsConstPath;
  switch (type) {
    case REWARD_TYPE::STONE:
      return CONFirmBtn_Effect_STONE;
    case REWARD_TYPE::GOLD:
      return CONFirmBtn_Effect_GOLD;
    case REWARD_TYPE::DUNGEON_TICKET:
      return CONFirmBtn_Effect_DungeonTicket;
    case REWARD_TYPE::PVP_TICKET:
      return CONFirmBtn_Effect_PvpTicket;
    case REWARD_TYPE::KARMA:
      return CONFirmBtn_Effect_KARMA;
    case REWARD_TYPE::CK_Ticket:
      return CONFirmBtn_Effect_BuildingTicket;
    case REWARD_TYPE::FirstApple:
      return CONFirmBtn_Effect_FirstApple;
    case REWARD_TYPE::ACCESSORY_COST:
      return CONFirmBtn_Effect_Accessory;
    case REWARD_TYPE::ACCOUNT_LEVEL_POINT:
      return CONFirmBtn_Effect_ACCOUNT_LEVEL_POINT;
    default:
      return nullptr;
  }
}

}  // namespace

// Reads into a fresh value and copies it over at the end, so a bad word leaves colors as it was.
// With two words the band's colours come from the defaults of ConfirmBtnColor. No words, or more
// than four, fail.
bool readSetting(std::string_view text, ConfirmBtnColor& colors) {
  ConfirmBtnColor read;
  auto parts = words(text);
  Color* to[] = {&read.fontColor, &read.BgColor, &read.TopColor, &read.TopFontColor};
  if (parts.empty() || parts.size() > std::size(to)) return false;
  for (std::size_t i = 0; i < parts.size(); i++)
    if (!engine::readSetting(parts[i], *to[i])) return false;
  colors = read;
  return true;
}

void ConfirmBtnControl::created() {
  // Type is the template's currency or the last one with an icon that SetPrice was given, so a
  // price set before this call survives it.
  SetPrice(Type);
  SetRepositionNow();
  ShowWhyNot();  // who filled it may have done so before it was first seen
}

// --- what it shows ---------------------------------------------------------------------------------------------------

bool ConfirmBtnControl::SetPrice(REWARD_TYPE currency) {
  bool found = CostIcon && QX_PriceAssetUpdate::AssetSpriteName(currency, *CostIcon);
  if (IconObj) IconObj->setActive(found);
  if (found) Type = currency;
  // A currency without an icon counts as NONE and has no twinkle. LastAttachment belongs to the
  // former currency; if kept, ViewEffect would play it for the new one.
  REWARD_TYPE now = found ? currency : REWARD_TYPE::NONE;
  if (now != std::exchange(CurrentType, now)) LastAttachment.reset();
  return found;
}

bool ConfirmBtnControl::SetPrice(REWARD_TYPE currency, std::string Cost) {
  bool found = SetPrice(currency);
  LB_Cost->setText(std::move(Cost));
  SetRepositionNow();
  return found;
}

void ConfirmBtnControl::SetText(std::string text, std::string ToolTipDesc) {
  LB_Cost->setText(std::move(text));
  if (IconObj) IconObj->setActive(false);
  SetRepositionNow();
  setToolTipDesc(std::move(ToolTipDesc));
}
void ConfirmBtnControl::SetText(Text text, std::string ToolTipDesc) {
  SetText(LocalizationUI::GetUiText(text), std::move(ToolTipDesc));
}

/// Prices are shown anew with each coin that drops; that must not close what somebody reads.
void ConfirmBtnControl::setToolTipDesc(std::string text) {
  if (!toolTipControl || toolTipControl->description() == text) return;
  toolTipControl->setDescription(std::move(text));
  // Switching the control off closes a tooltip that is open. It stays off until ShowWhyNot runs,
  // which is why SetEnable has to follow.
  toolTipControl->node().setActive(false);
}
void ConfirmBtnControl::setToolTipDesc(Text text) { setToolTipDesc(LocalizationUI::GetUiText(text)); }

void ConfirmBtnControl::SetIconText(std::string icon, std::string Cost, float sizeX, float sizeY) {
  if (IconObj) IconObj->setActive(!icon.empty());
  if (CostIcon) MyExtensions::SetNewImg(*CostIcon, defaultAtlas, std::move(icon));
  ShowIcon(std::move(Cost), {sizeX, sizeY});
}
void ConfirmBtnControl::SetIconText(std::string Atlas, std::string icon, std::string Cost) {
  if (IconObj) IconObj->setActive(!icon.empty());
  if (CostIcon) MyExtensions::SetNewImg(*CostIcon, std::move(Atlas), std::move(icon));
  ShowIcon(std::move(Cost), iconSize);
}
void ConfirmBtnControl::SetIconText_ConverStone(int value, std::string Cost) {
  auto tables = Excel::SheetList::Inst;
  auto* row = tables && tables->dic_Stone ? tables->dic_Stone->TryGetValue(value) : nullptr;
  // An unknown value leaves the button wholly as it was, its cost included.
  if (!row) return;
  if (IconObj) IconObj->setActive(true);
  if (CostIcon) MyExtensions::SetNewImg(*CostIcon, *row);
  ShowIcon(std::move(Cost), iconSize);
}

void ConfirmBtnControl::ShowIcon(std::string Cost, Vec2 size) {
  LB_Cost->setText(std::move(Cost));
  if (CostIcon) CostIcon->setSize(size);
  SetRepositionNow();
  LastAttachment.reset();
}

void ConfirmBtnControl::SetTopLabel(std::string text) {
  if (!Num) return;
  if (BG_Top) BG_Top->node().setActive(!text.empty());
  Num->setText(std::move(text));
}
void ConfirmBtnControl::SetTopLabel(Text text) { SetTopLabel(LocalizationUI::GetUiText(text)); }

void ConfirmBtnControl::ChangeMainBtnSprite(std::string spriteName) {
  if (mainBtn) mainBtn->setPicture(std::move(spriteName));
}

/// A text that is longer than the button has room for becomes smaller.
void ConfirmBtnControl::SetRepositionNow() {
  if (!TableControl) return;
  Widget* around = node().get<Widget>();
  constexpr float edge = 36;
  // A width of 200, an icon of 42 and a padding of 4 leave 200 - 36 - 46 = 118 for the label. With
  // no Widget on the node room is not above 0, and the label keeps its natural size.
  float room = around ? around->width() - edge : 0;
  if (CostIcon && IconObj && IconObj->activeSelf()) room -= CostIcon->width() + TableControl->padding.x;
  // Natural size first, or size() would still give what an earlier long text was narrowed to. A
  // natural 150 by 24 in a room of 118 becomes 118 by 30.
  LB_Cost->setNaturalSize();
  Vec2 natural = LB_Cost->size();
  if (room > 0 && natural.x > room) LB_Cost->setSize({room, natural.y * 1.25f});
  TableControl->reposition();
}

// --- enabled or not --------------------------------------------------------------------------------------------------

void ConfirmBtnControl::SetEnable(bool OnOff) {
  if (mainBtn)
    mainBtn->setEnabled(OnOff);
  else if (btnSprite)
    btnSprite->setPicture(OnOff ? "But_Big_Y" : "But_Big_D");
  ShowState(OnOff);
}

void ConfirmBtnControl::EnableUnless(std::string whyNot) {
  // Asked before whyNot is moved away. The text goes in before SetEnable, because setToolTipDesc
  // may switch the control off and ShowWhyNot switches it on again for a grey button.
  bool isEnabled = whyNot.empty();
  setToolTipDesc(std::move(whyNot));
  SetEnable(isEnabled);
}

void ConfirmBtnControl::SetEnableTypeSmall(bool OnOff) {
  const char* picture = OnOff ? "But_Small_B" : "But_Small_D";
  // With a mainBtn the picture is set only while it is not a small one: "But_Small_B" stays when
  // OnOff is false, and setEnabled alone carries the change.
  if (btnSprite && (!mainBtn || btnSprite->picture().find("But_Small") == std::string::npos))
    btnSprite->setPicture(picture);
  if (mainBtn) mainBtn->setEnabled(OnOff);
  ShowState(OnOff);
}

void ConfirmBtnControl::ShowState(bool OnOff) {
  iemu = {};
  isEnableObj = OnOff;
  const ConfirmBtnColor& colors = OnOff ? enableColor : disableColor;
  LB_Cost->setColor(colors.fontColor);
  if (BG) BG->setColor(colors.BgColor);
  if (Num) {
    if (BG_Top) BG_Top->setColor(colors.TopColor);
    Num->setColor(colors.TopFontColor);
  }
  ShowWhyNot();
}

/// The explanation takes the presses of a grey button.
void ConfirmBtnControl::ShowWhyNot() {
  if (toolTipControl) toolTipControl->node().setActive(!isEnableObj && toolTipControl->isSetDesc());
}

void ConfirmBtnControl::OnClick() {
  // While iemu holds a waiting press further ones are ignored, so two taps within that frame run
  // the action once.
  if (isEnableObj && !iemu) iemu = start(UpdateAchiveObj());
}

Routine ConfirmBtnControl::UpdateAchiveObj() {
  co_await nextFrame();
  iemu = {};
  if (!isEnableObj) co_return;  // what it would buy is no longer to be had
  // Runs a copy, since the action may call SetEventDelegate and so replace the function that is
  // being executed.
  if (auto run = action) run();
}

// --- the twinkle -----------------------------------------------------------------------------------------------------

void ConfirmBtnControl::ViewEffect() {
  if (LastAttachment) return LastAttachment->ViewEffect();
  const char* path = twinkleOf(CurrentType);
  if (!path || !CostIcon) return;
  Node* made = Resource::LoadResource(path, ResourceState::PoolObject, &CostIcon->node());
  LastAttachment = made ? made->get<ParticleLifeCycle>() : nullptr;
  if (!LastAttachment) return;
  Ref<BasePanel> panel = node().findUp<BasePanel>();
  if (panel) panel->setChildAddParticleDepthControl(*made);
  // Set before the particle starts. Nodes are compared because LastAttachment may by then hold the
  // particle of another currency, which must stay.
  LastAttachment->OnEndEvent = [this, panel, made] {
    if (panel) panel->RemoveChildParticle(made);
    if (LastAttachment && &LastAttachment->node() == made) LastAttachment.reset();
  };
  LastAttachment->ViewEffect();
}

/// What twinkles still must not go on when the button shows again.
void ConfirmBtnControl::disabled() {
  if (!CostIcon) return;
  // Searches below the icon instead of using LastAttachment, which forgets a particle that still
  // runs when the currency changes.
  for (auto& effect : CostIcon->node().findAll<ParticleLifeCycle>()) effect->OnDestroyObject();
}
