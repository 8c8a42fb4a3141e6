/*
 * Keeps a guild's box within a transaction: the constructor reads the stored document into a local
 * copy, and the other methods work from that copy and write what changes. Look comes before a
 * point or a choice is taken, since it makes the first box and moves past full ones. Support looks
 * a second time, so the point that fills a box also pays it out, logs it and puts the next box in
 * place. GuildBoxes holds the rows of the sheet that all this goes by.
 */
#include "game/guild/box/GuildBoxRecords.h"

#include <algorithm>

#include "game/account/cloud/FirebaseManager.h"
#include "game/core/GameManager.h"
#include "game/guild/GuildTables.h"
#include "game/guild/records/GuildRecords.h"
#include "game/services/mail/MailBoxManager.h"
#include "game/shop/tables/ArmsBox.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/sheets/SheetList.h"

using Guild = GuildControl;
using Result = FirebaseManager;

GuildBoxes::GuildBoxes(const Excel::GuildBoxDataDic& table) {
  for (const Excel::GuildBoxData& row : table.Values()) {
    RewardItem reward(row.TribeRewardType, row.TribeRewardValue, row.TribeRewardCount);
    all.emplace(row.Idx, Box{row.BoxGroup.empty() ? 0 : row.BoxGroup.front(), row.RequirePoint, reward, "??"});
  }
  // A guild starts with the first row of group 1. Without that group first stays 0, and Look does
  // nothing if no row has that Idx.
  constexpr int firstGroup = 1;
  if (auto* group = table.TryGetGroupList(firstGroup)) first = group->front()->Idx;
}

GuildBoxes::GuildBoxes(const Excel::SheetList& sheets) : GuildBoxes(*sheets.dic_GuildBoxData) {
  for (auto& [idx, box] : all) {
    if (box.reward.Type() == REWARD_TYPE::ARMS_BOX) {
      if (auto* chest = sheets.dic_ArmsBoxDesc->TryGetValue(box.reward.value)) box.name = chest->Name.Text;
    } else if (auto* kind = sheets.dic_rewards->TryGetValue(box.reward.type)) {
      box.name = kind->name.Text;
    }
  }
}

const GuildBoxes::Box* GuildBoxes::Find(int idx) const {
  auto found = all.find(idx);
  return found == all.end() ? nullptr : &found->second;
}

GuildBoxRecords::GuildBoxRecords(engine::cloud::Transaction& documents, GuildRecords& guild, const GuildBoxes& boxes,
                                 std::string letter)
    : documents(documents), guild(guild), boxes(boxes), path(PathIn(guild.Path())), letter(std::move(letter)) {
  auto stored = documents.get(path);
  isStored = stored.has_value();
  if (stored) box = *stored;
}

int GuildBoxRecords::Number(const char* field) const { return GameManager::GetParse_Int(box[field]); }

// --- the box ---------------------------------------------------------------------------------------------------------

void GuildBoxRecords::Look() {
  const GuildBoxes::Box* first = boxes.Find(boxes.first);
  if (!first) return;
  if (!isStored || !boxes.Find(Number(Idx))) {
    std::string idx = std::to_string(boxes.first);
    // The list is built before box is replaced, so Number(Points) still reads the old record: a
    // guild whose box left the sheet at 30 points starts the first box with 30.
    box = {{Idx, idx},
           {Group, std::to_string(first->group)},
           {RewardValue, std::to_string(first->reward.value)},
           {Require, std::to_string(first->points)},
           {Points, Number(Points)},
           {Next, idx},
           {Claim, "default"}};
    isStored = true;
    documents.set(path, box);
  }
  constexpr int most = 100;  // a sheet that asks for nothing would never end
  // With 105 points in a box that asks for 100, MoveOn leaves 5 for the next one, which is then
  // tested in turn. Find has a row to return here, as the step above and MoveOn both leave an Idx
  // that the sheet has.
  for (int i = 0; i < most && Number(Points) >= boxes.Find(Number(Idx))->points; i++) MoveOn();
  if (filled) TrimLog();
}

bool GuildBoxRecords::Support(std::string_view name, bool isPaid) {
  Look();
  if (!isStored) return false;
  // Set after the first Look, so that a box that was already full is not credited to this member.
  giver = name;
  Note(isPaid ? PaidText : FreeText, name, guild.Now());
  box.set(Points, Number(Points) + 1);
  documents.merge(path, {{Points, box[Points]}});
  Look();
  return true;
}

void GuildBoxRecords::Help(int members) {
  const GuildBoxes::Box* present = isStored ? boxes.Find(Number(Idx)) : nullptr;
  if (!present) return;
  // With 97 of 100 points and 5 members this gives 99. From 99 it gives 99 again, and nothing is
  // written.
  int points = std::min(Number(Points) + members, present->points - 1);
  if (points > Number(Points)) documents.merge(path, {{Points, points}});
}

int GuildBoxRecords::Choose(int next) {
  Look();
  if (!boxes.Find(next) || !isStored) return Result::DBResult_ErrorGuildNotExists;
  documents.merge(path, {{Next, next}});
  return Result::DBResult_Success;
}

// --- when it is full -------------------------------------------------------------------------------------------------

/// Points beyond what it asked for stay with the next one.
void GuildBoxRecords::MoveOn() {
  const GuildBoxes::Box& full = *boxes.Find(Number(Idx));
  Pay(full);
  Note(FullText, full.name, guild.Now() + 1);  // behind the point that filled it
  guild.AddStory(Guild::ActiveStoryType_Support, full.name, giver);
  // Next itself is not changed below, so a chosen box follows itself until another is chosen. If
  // the sheet has dropped it, the first box comes instead.
  int next = boxes.Find(Number(Next)) ? Number(Next) : boxes.first;
  engine::Map changes{{Idx, std::to_string(next)},
                      {Require, std::to_string(full.points)},
                      {Points, Number(Points) - full.points},
                      {Claim, "default"}};
  documents.merge(path, changes);
  box.merge(changes);
}

/// Letters to others cannot be read, so each has a name that there never was.
void GuildBoxRecords::Pay(const GuildBoxes::Box& full) {
  MailBoxManager::Mail mail;
  // Boxes filled one after another in a transaction share time and letters, so the digit from
  // filled tells their mails apart: 0 for the first, 1 for the second. Look also reads filled to
  // decide whether to trim the log.
  mail.MailName = fmt::format("{}_{}{}_GuildSupport", guild.Now(), letter, filled++ % 10);
  mail.title = "TribeBoxMailTitle", mail.body = "TribeBoxMailBody";
  mail.date = guild.Now();
  mail.items = {full.reward};
  for (auto& member : guild.Entries()) {
    std::string account = fmt::format("{}_USER/{}", guild.Branch(), member.UID);
    // The operators may have removed an account; a rival has none.
    if (member.Membership != Guild::EMember || GuildRecords::IsRival(member.UID) || !documents.get(account)) continue;
    documents.set(fmt::format("{}/{}/{}", account, MailBoxManager::MailBox, mail.MailName), StoredFields::Write(mail));
  }
}

// --- the log ---------------------------------------------------------------------------------------------------------

void GuildBoxRecords::Note(const char* text, std::string_view param, std::int64_t time) {
  // Two boxes filled in one Look are noted with the same time and letters. The x added to a taken
  // name keeps the second line from replacing the first.
  std::string line = fmt::format("{}/{}_{}", LogIn(guild.Path()), time, letter.substr(0, 3));
  while (documents.get(line)) line += 'x';
  documents.set(line, {{LogText, text}, {LogParam, param}, {LogTime, time}});
}

void GuildBoxRecords::TrimLog() {
  constexpr std::size_t kept = 20;
  std::string log = LogIn(guild.Path());
  auto lines = documents.find(log, {.order = LogTime});
  // Adding kept to i, instead of taking it from the size, keeps the unsigned numbers from wrapping
  // when there are fewer than 20 lines. Of 23 lines the first three go.
  for (std::size_t i = 0; i + kept < lines.size(); i++) documents.remove(log + "/" + lines[i].id);
}
