/*
 * Turns a place in a ranking into an owed letter with the title, body and items of its reward
 * tier.
 */
#include "game/hud/ranking/PlaceLetters.h"

#include <algorithm>

#include "game/services/mail/OwedMail.h"
#include "game/tables/sheets/SheetList.h"

// Pay searches the sorted tiers; those that compare equal keep the order of the sheet.
void PlaceLetters::Sort() { std::ranges::stable_sort(tiers, Excel::SortRewardList<Tier>); }

void PlaceLetters::Pay(engine::cloud::local::Records& records, const engine::cloud::local::ServerMoment& now,
                       std::string_view branch, std::string_view account, std::string name, std::int64_t place,
                       std::size_t total) const {
  const Tier* tier = RaidRewardStatus::Of(tiers, place, std::int64_t(total));
  if (!tier) return;
  MailBoxManager::Mail mail;
  mail.MailName = std::move(name);
  mail.date = now.time;
  mail.title = tier->title, mail.body = tier->body;
  mail.items = tier->RewardType;
  // Branch "A" and account "7" give "A_USER/7".
  OweMail(records, fmt::format("{}_USER/{}", branch, account), std::move(mail));
}
