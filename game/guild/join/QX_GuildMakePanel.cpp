/*
 * Lets the player put a flag together from a picture and two colours. InitChild fills three grids
 * of cells; a tapped cell reports its id to the panel, which stores it in flag and calls Show to
 * redraw the ticks, the preview and the button. The button either announces the choice to whoever
 * is founding a guild, or, after a question, has SetConfimFlag store it and take the price.
 */
#include "game/guild/join/QX_GuildMakePanel.h"

#include "game/account/Account.h"
#include "game/core/SaveNow.h"
#include "game/core/events/GameEventSubject.h"
#include "game/guild/GuildControl.h"
#include "game/shop/PriceAssetList.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"

REGISTER_COMPONENT(QX_GuildMakeIcon);
REGISTER_COMPONENT(QX_GuildMakeColor);
REGISTER_COMPONENT(QX_GuildMakePanel);

using Text = Excel::LanguageEnum;
using enum GameEventType;

namespace {

BigIntegerExtend DesignPrice() { return Excel::SheetList::Inst->dic_CONST->GuildMarkDesignPrice; }

}  // namespace

void QX_GuildMakeIcon::CreateMark(int id, const std::string& picture) {
  index = id;
  iconSprite->setPicture(picture);
}

void QX_GuildMakeIcon::OnBtnClick() { parent->OnClickFlagIcon(index); }

// The type decides both the shape of the cell and, in OnBtnClick, which part of the flag a tap
// changes.
void QX_GuildMakeColor::CreateColor(int id, const std::string& color, int type) {
  idx = id, colorType = type;
  bool isRound = type == Guild_Mark_Color;
  backGround->setPicture(isRound ? CircleName : bgBoxName);
  colorSprite->setPicture(isRound ? CircleName : boxName);
  // A colour that can't be parsed leaves the sprite as it is.
  if (auto parsed = Color::parse(color)) colorSprite->setColor(*parsed);
}

void QX_GuildMakeColor::OnBtnClick() {
  colorType == Guild_Mark_Color ? parent->OnClickIconColor(idx) : parent->OnClickFlagColor(idx);
}

void QX_GuildMakePanel::InitChild(const PanelData& data) {
  if (!Account::isSetInst()) return;
  const GuildControl& guild = *Account::Inst->Guild;
  isCreate = data.Count() == 0;
  // A guild's own flag is the starting point for a change; founding, or having no guild info,
  // starts from a default one.
  flag = !isCreate && guild.MyGuildInfo ? guild.MyGuildInfo->Flag() : GuildFlag();
  if (isCreate)
    confirmBtn->SetText(Text::TribeText_043);
  else
    confirmBtn->SetPrice(REWARD_TYPE::DIAMOND, DesignPrice().ToOriginString(true));
  confirmBtn->SetEventDelegate([this] { OnBtnClick(); });

  const Excel::SheetList& sheets = *Excel::SheetList::Inst;
  marks.Begin(*originMarkIcon, iconGrid->node());
  // Both colour grids copy the same origin cell; CreateColor makes the difference.
  markColors.Begin(*originColor, RightColorGrid->node());
  flagColors.Begin(*originColor, bottomColorGrid->node());
  for (auto& [id, picture] : *sheets.dic_GuildMarkImage) marks.Next().CreateMark(id, picture);
  for (auto& row : sheets.dic_GuildMarkColor->Values()) {
    using Cell = QX_GuildMakeColor;
    auto offer = [&](auto& cells, int type) { cells.Next().CreateColor(row.idx, row.GuildMarkColorRGB_Real, type); };
    // Each test shuts out the other kind, so a colour of type 2 is offered for the mark alone, one
    // of type 3 for the cloth alone, and one of any other type in both grids.
    if (row.Type != Cell::Guild_Mark_Color) offer(flagColors, Cell::Guild_Flag_Color);
    if (row.Type != Cell::Guild_Flag_Color) offer(markColors, Cell::Guild_Mark_Color);
  }
  marks.End(), markColors.End(), flagColors.End();
  // Comes after the cells are filled, because it ticks those that match flag.
  Show();
  for (Grid* grid : {iconGrid.get(), bottomColorGrid.get(), RightColorGrid.get()}) grid->arrange();
  iconScrollView->resetPosition();
}

void QX_GuildMakePanel::OnClickFlagIcon(int id) { flag.icon = id, Show(); }
void QX_GuildMakePanel::OnClickIconColor(int id) { flag.color = id, Show(); }
void QX_GuildMakePanel::OnClickFlagColor(int id) { flag.background = id, Show(); }

void QX_GuildMakePanel::Show() {
  for (auto& cell : marks.All()) cell->SelectMark(cell->index == flag.icon);
  for (auto& cell : markColors.All()) cell->OnCheckIcon(cell->idx == flag.color);
  for (auto& cell : flagColors.All()) cell->OnCheckIcon(cell->idx == flag.background);
  flagView->Show(flag);
  // Founding skips both tests, as this panel takes no price then. For a change, an unaltered flag
  // is named as the reason before missing diamonds are.
  bool isNew = isCreate || !Account::Inst->Guild->isSameFlagIcon(flag),
       canPay = isCreate || Purse(REWARD_TYPE::DIAMOND).CheckCost(DesignPrice());
  confirmBtn->EnableUnless(!isNew    ? LocalizationUI::GetUiText("UI_NOTHING_CHANGED")
                           : !canPay ? LocalizationUI::GetUiText(Text::TribeText_085)
                                     : "");
}

void QX_GuildMakePanel::OnBtnClick() {
  if (isCreate) {
    EndPanel();
    GameEventSubject::SendGameEvent(Confirm_Guild_Flag, flag.icon, flag.color, flag.background);
    GameEventSubject::SendGameEvent(Refresh_GuildFlag);
    return;
  }
  // The choice is copied into the callback and SetConfimFlag is static, so the change goes through
  // even if this panel is gone by the time the player agrees.
  QX_NoticePanel::ViewPopupPanelBtn(Text::TribeText_068, Text::TribeText_043, Text::UI_ETC_365,
                                    [self = Ref<QX_GuildMakePanel>(this), chosen = flag] {
                                      if (self) self->EndPanel();
                                      SetConfimFlag(chosen).forget();
                                    });
}

/// First the deed, then the price.
engine::Task<> QX_GuildMakePanel::SetConfimFlag(GuildFlag chosen) {
  auto account = Account::Inst;
  // Turns the yes or no of the request into the number that Ask works with: 0 is success.
  auto change = [](GuildControl& guild, GuildFlag flag) -> engine::Task<int> {
    co_return co_await guild.DBDBUpdateDataGuildFlagInfo(flag) ? 0 : 1;
  };
  auto fault = co_await GuildScreens::Ask(change(*account->Guild, chosen));
  // With no answer, or another account by now, nothing is paid and nobody is told of a new flag.
  if (!fault || account != Account::Inst) co_return;
  if (*fault) co_return void(QX_NoticePanel::ViewPopupPanel(Text::TribeText_046));
  Purse(REWARD_TYPE::DIAMOND).Calculator(DesignPrice());
  GameEventSubject::SendGameEvent(Confirm_Guild_Flag, chosen.icon, chosen.color, chosen.background);
  GameEventSubject::SendGameEvent(Refresh_GuildFlag);
  // Last, so that the save comes after the payment.
  SaveNow();
}
