/*
 * Draws the guild's passives: its card and skill points on one page, and on the other a row for
 * each passive in the table with level, value and price of the next step. The list shows what is
 * in memory at once, reads the store when that is due and then draws again. A row buys its step by
 * itself and announces the outcome with a game event.
 */
#include "game/guild/passives/QX_GuildSkillList.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/characters/details/Lack.h"
#include "game/core/MyExtensions.h"
#include "game/core/Resource.h"
#include "game/core/SoundEnum.h"
#include "game/core/events/GameEventSubject.h"
#include "game/guild/GuildControl.h"
#include "game/guild/GuildTables.h"
#include "game/guild/passives/GuildBonusText.h"
#include "game/tables/heroes/SkillCosts.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"

REGISTER_COMPONENT(QX_GuildSkillInfo);
REGISTER_COMPONENT(QX_GuildSkillList);
REGISTER_COMPONENT(QX_GuildSkillList_tem);

using Text = Excel::LanguageEnum;

void QX_GuildSkillInfo::Renew() {
  if (!MyGuild().MyGuildInfo) return;
  card->Show(*MyGuild().MyGuildInfo);
  PointLabel->setText(std::to_string(MyGuild().MyGuildInfo->GuildSkillPoint));
}

// --- a row -----------------------------------------------------------------------------------------------------------

void QX_GuildSkillList_tem::SetItem(const Excel::GuildPassive& passive) {
  // A passive without an entry in Passives counts as level 0.
  auto learned = std::ranges::find(MyGuild().Passives, passive.ID, &GuildControl::PassiveSkill::Index);
  int level = learned == MyGuild().Passives.end() ? 0 : learned->Level;
  NameLabel->setText(std::string(passive.Name));
  DescLabel->setText(std::string(passive.Description));
  SkillTypeLabel->setText(GuildBonusText::Name(passive));
  MyExtensions::SetNewImg(*SkillIcon, passive.TribePassiveAtlas, passive.TribePassiveIcon);
  LevelLable->node().setActive(level > 0);
  LevelLable->setText(std::to_string(level));
  UpgradeLabel->setText(GuildBonusText::Value(passive, passive.ValueAt(level)));

  auto price = Excel::SheetList::Inst->dic_SkillLvUp->GetCost(passive, level);
  // Two ways to the end: the price table has no further step, or the highest level is reached.
  if (!price || level >= passive.MaxLevel) {
    ConfirmBtn->SetText(Text::LevelUpButtonText_MAX);
    ConfirmBtn->SetTopLabel(std::string());
    // Keep this order: an empty reason stands against nothing, so the button is switched off after
    // it.
    ConfirmBtn->EnableUnless("");
    ConfirmBtn->SetEnable(false);
    return;
  }
  ConfirmBtn->SetPrice(REWARD_TYPE::GUILD_SKILLPOINT, price->ToOriginString(true));
  // The gain of the next step, not the new total: with 10 at this level and 15 at the next, 5 goes
  // into the label.
  ConfirmBtn->SetTopLabel("+" + GuildBonusText::Value(passive, passive.ValueAt(level + 1) - passive.ValueAt(level)));
  bool hasPoints = MyGuild().MyGuildInfo->GuildSkillPoint >= price->ToInt();
  // The first reason wins: who is not the master reads that, even if the points are lacking too.
  ConfirmBtn->EnableUnless(!MyGuild().isGuildMaster() ? LocalizationUI::GetUiText("Guild_OnlyMasterLearns")
                           : !hasPoints               ? TextOfLack(REWARD_TYPE::GUILD_SKILLPOINT, false)
                                                      : "");
  // The tap buys the step that was drawn, by the level and price captured here. If the guild has
  // moved on since, the transaction finds that the level is not the next one and refuses.
  ConfirmBtn->SetEventDelegate([this, id = passive.ID, level, cost = *price] {
    double now = world().time().real;
    if (ConfirmBtn->IsEnable() && now >= restsUntil) OnClick_ConfirmButton(id, level + 1, cost).forget();
  });
}

engine::Task<> QX_GuildSkillList_tem::OnClick_ConfirmButton(int id, int level, BigIntegerExtend price) {
  // The row may be gone when the store answers. The event below needs no row, but the particle and
  // the pause do, hence the check of self.
  Ref<QX_GuildSkillList_tem> self(this);
  auto outcome = co_await GuildScreens::Ask(MyGuild().DBUpdateDataGuildPassiveSkill(id, level, std::move(price)));
  if (!outcome) co_return;
  if (*outcome == FirebaseManager::DBResult_ErrorGuildLackValue)
    QX_NoticePanel::ViewPopupPanel(Text::TribeText_099);
  else if (*outcome)
    GuildScreens::TellFault(*outcome);
  else if (self) {
    // Nobody gets a point back: a second tap that was meant for this step shall not buy the next one.
    constexpr double doubleTap = 0.7;  // seconds
    // Bought at 100.0, the row ignores taps until 100.7.
    restsUntil = world().time().real + doubleTap;
    UpgradeParticle->play(), Resource::LoadAudioClip(SoundEnum::UI_LEVELUP, false);
  }
  // Sent after a refusal as well, not only after a purchase.
  GameEventSubject::SendGameEvent(GameEventType::Confirm_Guild_Flag);  // the points of all rows have changed
}

// --- the list --------------------------------------------------------------------------------------------------------

void QX_GuildSkillList::Show() {
  Renew();
  scrollView->resetPosition();
  if (IsDue()) RefreshDBUpdateParameterInfo().forget();
}

engine::Task<> QX_GuildSkillList::RefreshDBUpdateParameterInfo() {
  if (co_await Read(MyGuild().DBGetDataGuildPassiveSkill())) Renew();
}

void QX_GuildSkillList::Renew() {
  // SetItem reads the skill points through MyGuildInfo, so no row may be drawn without it.
  if (!MyGuild().MyGuildInfo) return;
  rows.Begin(*OriginItem, GridObj->node());
  for (const Excel::GuildPassive& passive : Excel::SheetList::Inst->dic_GuildPassive->Values())
    rows.Next().SetItem(passive);
  rows.End();
  GridObj->arrange();
}
