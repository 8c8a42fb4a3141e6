/*
 * Lets a player pick the box that follows the present one. InitChild makes a row for each box of
 * the sheet and selects the one it was opened with; a click on a row leads back to SetLeftBox,
 * which marks the rows, fills the details and decides whether the choice can be confirmed.
 * Confirming sends the chosen id to the guild and closes the panel if that succeeds.
 */
#include "game/guild/box/QX_GuildChangeSupplyBoxPanel.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/core/MyExtensions.h"
#include "game/core/text/FormatText.h"
#include "game/guild/GuildControl.h"
#include "game/guild/GuildTables.h"
#include "game/guild/box/GuildBoxReward.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"

REGISTER_COMPONENT(QX_GuildChangeSupplyBoxPanel);
REGISTER_COMPONENT(QX_ItemGuildChange);

using Text = Excel::LanguageEnum;

namespace {

// A level opens a box if the box's first group is among the level's groups. A box without a group
// is opened by no level.
bool Opens(const Excel::GuildBase& level, const Excel::GuildBoxData& box) {
  return !box.BoxGroup.empty() && std::ranges::count(level.GuildBoxGroup, box.BoxGroup.front());
}

}  // namespace

// --- a row -----------------------------------------------------------------------------------------------------------

void QX_ItemGuildChange::Initialize(const Excel::GuildBoxData& data) {
  box = data.Idx;
  GuildBoxReward(data).ShowIcon(*boxIcon);
  // Switched both on and off, so that a row filled again shows nothing of its earlier box.
  rightIconSprite->node().setActive(!data.BottomRightIcon_Icon.empty());
  if (!data.BottomRightIcon_Icon.empty())
    MyExtensions::SetNewImg(*rightIconSprite, data.BottomRightIcon_Atlas, data.BottomRightIcon_Icon);
  rightBotLabel->setText(std::string(data.BottomRight_Text));
  std::string grade(data.RewardGradeTitle);
  leftTopGradeSprite->node().setActive(!grade.empty());
  leftTopGradeLabel->setText(grade);
}

// Called on all rows with the same id; each compares it with its own box, so the former choice
// loses its colour in the same pass.
void QX_ItemGuildChange::Mark(int chosen) {
  Color color = chosen == box ? selectColor : defaultColor;
  selectSprite->setColor(color), leftTopGradeSprite->setColor(color);
}

void QX_ItemGuildChange::OnClick() {
  if (auto* panel = node().findUp<QX_GuildChangeSupplyBoxPanel>()) panel->SetLeftBox(box);
}

// --- the choice ------------------------------------------------------------------------------------------------------

void QX_GuildChangeSupplyBoxPanel::InitChild(const PanelData& data) {
  if (!Account::isSetInst() || !Excel::SheetList::Inst) return;
  confirmBtn->SetText(Text::TribeText_037);
  confirmBtn->SetEventDelegate([this] { OnClick().forget(); });
  cancleBtn->SetText(Text::TribeText_044);
  cancleBtn->SetEventDelegate([this] { EndPanel(); });
  rows.Begin(*origin, grid->node());
  for (const Excel::GuildBoxData& box : Excel::SheetList::Inst->dic_GuildBoxData->Values()) rows.Next().Initialize(box);
  rows.End();
  grid->arrange();
  scrollView->resetPosition();
  // The support page passes the Idx of the present box. This comes after the rows are made,
  // because SetLeftBox marks them.
  SetLeftBox(data.Get<int>(0));
}

void QX_GuildChangeSupplyBoxPanel::SetLeftBox(int id) {
  const Excel::SheetList& sheets = *Excel::SheetList::Inst;
  const Excel::GuildBoxData* box = sheets.dic_GuildBoxData->TryGetValue(id);
  // An id that the sheet does not have closes the panel before chosen or any label changes.
  if (!box) return EndPanel();
  chosen = id;
  for (auto& row : rows.All()) row->Mark(id);
  GuildBoxReward reward(*box);
  reward.ShowIcon(*boxIconSprite);
  boxTitleLabel->setText(reward.title + "  " + FormatText(Say(Text::UI_ETC_212), box->TribeRewardCount));
  boxDescLabel->setText(reward.description);
  boxDescSprite->node().setActive(!box->LeftTextIcon.empty());
  if (!box->LeftTextIcon.empty()) MyExtensions::SetNewImg(*boxDescSprite, box->LeftTextIconAtlas, box->LeftTextIcon);

  auto levels = sheets.dic_GuildBase->Values();
  // Takes the first match in the sheet's order, so the level shown is the lowest only while the
  // sheet lists levels upwards. If no level opens the box, the text is made with 0.
  auto first = std::ranges::find_if(levels, [&](auto& level) { return Opens(level, *box); });
  std::string need = FormatText(Say(Text::TribeText_101), first == levels.end() ? 0 : (*first).GuildLevel);
  boxNeedLvLabel->setText(need);
  needCount->setText(FormatText(Say(Text::TribeText_042), box->RequirePoint));
  auto& guild = Account::Inst->Guild->MyGuildInfo;
  const Excel::GuildBase* level = guild ? sheets.dic_GuildBase->At(guild->GuildExp).row : nullptr;
  // An empty reason enables the button. If a box opens at level 5 and the guild is at level 3, the
  // reason is the text with the 5; a player without a guild gets it too.
  confirmBtn->EnableUnless(level && Opens(*level, *box) ? "" : need);
}

engine::Task<> QX_GuildChangeSupplyBoxPanel::OnClick() {
  if (!confirmBtn->IsEnable()) co_return;
  Ref<QX_GuildChangeSupplyBoxPanel> self(this);
  // Copied before the wait, during which another box may be selected or the panel destroyed. After
  // it, only locals are used until self has been checked.
  std::string title = boxTitleLabel->text();
  auto outcome = co_await GuildScreens::Ask(Account::Inst->Guild->ChooseNextBox(chosen));
  if (!outcome) co_return;
  // Success is 0, so anything else is a fault to tell. The panel then stays open for another try.
  if (*outcome) co_return GuildScreens::TellFault(*outcome);
  QX_NoticePanel::ViewPopupPanel(title, Say(Text::TribeText_040));
  if (self && IsOpen()) EndPanel();
}
