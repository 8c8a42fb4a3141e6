/*
 * Keeps up to two cloud subscriptions while it is enabled: one to the member entries, for the
 * master or an applicant, and one to the skills, for regular members. Every Refresh_GuildFlag
 * event runs Listen, which compares the paths that are needed now with those in use and subscribes
 * anew where they differ. News about the entries goes to Hear, which sets the dot and starts
 * LookAgain when the ids of those who wait have changed. LookAgain loads the guild and sends
 * events, one of which leads back to Listen.
 */
#include "game/guild/home/GuildDoor.h"

#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/guild/GuildControl.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/ToastMessage.h"

REGISTER_COMPONENT(GuildDoor);

using enum GameEventType;

namespace {

/// The ids of all who wait; of an applicant only his own, others do not concern him.
template <class Members>
std::string Waiting(const GuildControl& guild, const Members& members) {
  // Ids in the order of the list with a space after each, as in "a b ", so that two states compare
  // as plain text.
  std::string ids;
  bool isMaster = guild.isGuildMaster();
  for (const GuildControl::GuildInfo::MemberInfo& member : members)
    if (member.Membership == GuildControl::EWaiting && (isMaster || member.UID == FirebaseManager::Inst->UserUid()))
      ids += member.UID + " ";
  return ids;
}

}  // namespace

void GuildDoor::enabled() {
  hears.Open();
  Listen();
}

void GuildDoor::disabled() {
  hears.Close();
  listening.stop();
  // An emptied path makes the next Listen see a change and subscribe again.
  path.clear();
  learning.stop();
  skillsPath.clear();
}

void GuildDoor::ListenToSkills() {
  const GuildControl* guild = Account::isSetInst() ? Account::Inst->Guild.get() : nullptr;
  bool isMember = guild && guild->IsMembershipRegular();
  std::string skills =
      isMember ? FirebaseManager::GetDocument_Guild(guild->GuildUID()) + GuildControl::SkillsBelow : "";
  // The exchange stores the new path and returns the old one; an equal path keeps the running
  // subscription.
  if (std::exchange(skillsPath, skills) == skills) return;
  learning.stop();
  if (skillsPath.empty()) return;
  learning = FirebaseManager::Inst->Cloud().documents().watch(
      skillsPath, [](const std::vector<engine::cloud::Document>& found) {
        if (!found.empty() && Account::isSetInst()) Account::Inst->Guild->TakeSkills(found.front().fields);
      });
}

void GuildDoor::Listen() {
  ListenToSkills();
  const GuildControl* guild = Account::isSetInst() ? Account::Inst->Guild.get() : nullptr;
  // A regular member who is not the master has no use for the entries.
  bool isConcerned = guild && guild->IsMembershipGuild() && guild->MyGuildInfo &&
                     (guild->isGuildMaster() || !guild->IsMembershipRegular());
  std::string entries =
      isConcerned ? fmt::format("{}_GUILD/{}/MEMBER", FirebaseManager::Branch(), guild->GuildUID()) : "";
  if (std::exchange(path, entries) == entries) return;
  listening.stop();
  // What was heard under the old path must not count for the new one.
  waiting.clear();
  applicants->setActive(false);
  if (path.empty()) return;
  listening = FirebaseManager::Inst->Cloud().documents().watch(
      path, [this](const std::vector<engine::cloud::Document>& found) { Hear(found); });
}

void GuildDoor::Hear(const std::vector<engine::cloud::Document>& entries) {
  if (!Account::isSetInst() || !Account::Inst->Guild->MyGuildInfo) return;
  const GuildControl& guild = *Account::Inst->Guild;
  std::vector<GuildControl::GuildInfo::MemberInfo> members;
  for (auto& [id, fields] : entries) members.push_back(GuildControl::ParseMemberInfo(fields));
  // If "a b " has become "a ", somebody was let in, refused or has withdrawn. The guild is loaded
  // only if its own list does not say the same already.
  std::string now = Waiting(guild, members);
  applicants->setActive(guild.isGuildMaster() && !now.empty());
  // Looking changes an entry, too: only who waits decides whether to look.
  if (std::exchange(waiting, now) != now && now != Waiting(guild, guild.MyGuildInfo->MemberList)) LookAgain().forget();
}

engine::Task<> GuildDoor::LookAgain() {
  auto account = Account::Inst;
  GuildControl& guild = *account->Guild;
  // Read before the load, which may turn the applicant into a member.
  const bool hasApplied = !guild.IsMembershipRegular();
  try {
    co_await guild.DBGetDataGuildMyGuildInfo(false);
    if (hasApplied && guild.IsMembershipRegular()) co_await guild.DBGetDataGuildPassiveSkill();
  } catch (const std::exception& error) {
    engine::log::info("nobody knows who waits for the guild: {}", error.what());
    co_return;
  }
  // During the waits the player may have changed accounts; the news would then reach the wrong
  // one.
  if (gone() || account != Account::Inst) co_return;
  if (hasApplied && guild.IsMembershipRegular())
    ToastMessage::ShowMessage(FormatText(LocalizationUI::GetUiText("Guild_Admitted"), guild.MyGuildInfo->GuildName), 3);
  GameEventSubject::SendGameEvent(hasApplied ? Refresh_Guild_Panel : Confirm_Guild_Flag);
  // Comes back to Listen, too: one just admitted drops the entries and begins to hear the skills.
  GameEventSubject::SendGameEvent(Refresh_GuildFlag);
}
