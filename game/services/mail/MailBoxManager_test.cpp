/*
 * Follows letters from their writing to their payment. A letter is stored as a document under the
 * player's mailBox collection, a few frames run until the live box shows it, and taking it is then
 * judged by the purse, the box's counters, the documents left and the log. The later tests repeat
 * a delivery, make saves fail, tie letters to the player's own save and store documents that
 * cannot be read.
 */
#include "game/services/mail/MailBoxManager.h"

#include <gmock/gmock.h>

#include "game/characters/collections/TestBelongings.h"

namespace {

using enum REWARD_TYPE;

// receive() writes straight to the collection and lets three frames pass, so a test can look the
// letter up in the box right after it.
struct Letters : testing::Test, TestBelongings {
  MailBoxManager& box() { return *live().mailBox; }
  std::string collection() { return manager().Origin() + "/mailBox"; }
  int logged() { return int(wait(faults->documents().find(manager().Origin() + "/mailBox_Log")).size()); }
  void receive(const std::string& name, std::vector<RewardItem> items) {
    MailBoxManager::Mail mail;
    mail.MailName = name;
    mail.title = "Hello";
    mail.items = std::move(items);
    wait(MailBoxManager::SendMail(collection(), mail));
    frames(3);
  }
  BigIntegerExtend diamonds() { return purse(DIAMOND).Value(); }
};

TEST_F(Letters, ArePaidAndGoneWithOneSave) {
  receive("1", {{int(DIAMOND), 0, 100}, {int(SCRAP), 0, 5}});
  receive("2", {{int(DIAMOND), 0, 30}});
  EXPECT_EQ(box().NewCount, 2);
  // Kept without waiting, so the next lines see what the call does at once: 100 diamonds are in
  // the purse and the counter has gone from 2 to 1.
  Task<> taken = box().MailItemGetAsync(*box().At("1"));
  EXPECT_EQ(diamonds(), 100);
  EXPECT_EQ(box().NewCount, 1);
  box().MailItemGetAsync(*box().At("1")).forget();  // a second finger
  // If the second call paid the same letter again, this would be 200.
  EXPECT_EQ(diamonds(), 100);
  wait(std::move(taken));
  frames(3);
  EXPECT_EQ(box().Count(), 1);
  EXPECT_EQ(letters().size(), 1u);
  EXPECT_EQ(logged(), 1);
  receive("3", {{int(DIAMOND), 0, 3}});
  wait(box().MailItemGetAllAsync());
  // 100 from the first letter, 30 from the one that was left and 3 from the new one.
  EXPECT_EQ(diamonds(), 133);
  EXPECT_EQ(letters().size(), 0u);
}

TEST_F(Letters, AreTakenAHundredAtATime) {
  for (int i = 0; i < 130; i++) receive(std::to_string(1000 + i), {{int(DIAMOND), 0, 1}});
  // One call takes at most 100 letters of one diamond each, so 130 need two: after the first there
  // are 100 diamonds and 30 new letters, after the second 130 and none.
  for (int taken : {100, 130}) {
    wait(box().MailItemGetAllAsync());
    EXPECT_EQ(diamonds(), taken);
    EXPECT_EQ(box().NewCount, 130 - taken);
  }
}

/// Whoever pays by letter may ask again after an answer that was lost.
TEST_F(Letters, OfTheServerComeOnceForEver) {
  auto put = [&] {
    return wait(faults->documents().transact("", [user = manager().Origin()](cloud::Transaction& documents) {
      MailBoxManager::Mail mail;
      mail.MailName = "Raid_3_1";
      mail.date = 1'700'000'000;
      mail.items = {{int(DIAMOND), 0, 7}};
      return Value(MailBoxManager::PutMail(documents, user, mail));
    }));
  };
  EXPECT_EQ(put(), Value(true));
  EXPECT_EQ(put(), Value(false));
  frames(3);
  ASSERT_EQ(box().Count(), 1);
  wait(box().MailItemGetAllAsync());
  // The letter is taken by now, yet its name still counts as used. A second payment would show as
  // 14 diamonds below.
  EXPECT_EQ(put(), Value(false));
  frames(3);
  EXPECT_EQ(box().Count(), 0);
  EXPECT_EQ(diamonds(), 7);
}

TEST_F(Letters, TakeNothingFromThePlayer) {
  // The purse starts with 50, so a letter that took its 50 away would show as 0.
  purse(DIAMOND).AddCost(50, true);
  // One letter goes through the single call and one through the call for all, so both are held to
  // the same rule: the -50 is passed over, while the scrap beside it is still paid, 1 + 1 = 2.
  for (const char* name : {"1", "2"}) receive(name, {{int(DIAMOND), 0, -50}, {int(SCRAP), 0, 1}});
  wait(box().MailItemGetAsync(*box().At("1")));
  wait(box().MailItemGetAllAsync());
  EXPECT_EQ(diamonds(), 50);
  EXPECT_EQ(purse(SCRAP).Value(), 2);
}

/// Until the save the letter counts as taken; if there never is one, it is back, and what was in it is not there.
TEST_F(Letters, WhoseSaveFailsAreTakenOnce) {
  receive("1", {{int(DIAMOND), 0, 100}});
  // From here on transactions fail until the faults are cleared, so the letter is paid in memory
  // while its document stays in the store.
  faults->add({.call = "documents.transact"});
  wait(box().MailItemGetAsync(*box().At("1")));
  receive("2", {{int(DIAMOND), 0, 1}});
  EXPECT_EQ(box().Count(), 1) << "the first one must not come back";
  EXPECT_EQ(diamonds(), 100);
  faults->clear();
  // Loads the player anew from the store, which no save has reached: the purse is back at 0 and
  // both letters are there.
  manager().ResetData();
  wait(manager().GetUserDB());
  frames(3);
  EXPECT_EQ(diamonds(), 0);
  ASSERT_EQ(box().Count(), 2);
  wait(box().MailItemGetAsync(*box().At("1")));
  EXPECT_EQ(diamonds(), 100);
  EXPECT_EQ(letters().size(), 1u);
}

TEST_F(Letters, GoOutWithTheSaveOfWhatTheyStandFor) {
  for (int i = 0; i < 2; i++) {  // in one second
    MailBoxManager::Mail mail;
    // Both names are made from the same word. Two letters in the box at the end show that the
    // names differ.
    mail.MailName = MailBoxManager::NewMailName("Monthly");
    mail.items = {{int(DIAMOND), 0, 10}};
    wait(box().SendMail(mail));
  }
  frames(5);
  // The call without a path leaves the letters to the player's next save: five frames alone bring
  // none, and both arrive after save().
  EXPECT_EQ(box().Count(), 0);
  save();
  frames(5);
  EXPECT_EQ(box().Count(), 2);
}

TEST_F(Letters, ThatCannotBeReadAreNoHarm) {
  // Only d and e are to appear: the count of a is no number, b has no items and c is marked as
  // taken. In d the date comes as text and the item's type and count as numbers, and both forms
  // must be read.
  store(collection() + "/a", {{"items", List{Map{{"type", "4"}, {"count", "many"}}}}});
  store(collection() + "/b", {{"items", List{}}});
  store(collection() + "/c", {{"state", "True"}, {"items", List{Map{{"type", "4"}, {"count", "1"}}}}});
  store(collection() + "/d", {{"date", "12"}, {"items", List{Map{{"type", 4}, {"count", 7}}}}});
  frames(3);
  store(collection() + "/e", {{"state", 1}, {"items", List{Map{{"type", "4"}, {"count", "2"}}}}});
  frames(3);
  ASSERT_EQ(box().Count(), 2);
  EXPECT_EQ(box().At(1)->items[0].count, 2) << "a number says nothing of what is taken";
  EXPECT_EQ(box().At(0)->date, 12);
  EXPECT_EQ(box().At(0)->items[0].count, 7);
}

}  // namespace
