// Real processes that take letters and turn the wheel, and are killed while that is saved.
#include <gtest/gtest.h>
#include <unistd.h>

#include <cstdlib>

#include "engine/frame/TestKill.h"
#include "game/characters/collections/TestBelongings.h"
#include "game/core/events/GameEventSubject.h"
#include "game/quests/wheel/EventRouletteManager.h"
#include "game/services/mail/MailBoxManager.h"

namespace {

using enum REWARD_TYPE;
constexpr int inside = 100, weapon = 1002, spin = 1;

struct Reader : TestBelongings {
  using TestBelongings::TestBelongings;
  MailBoxManager& box() { return *live().mailBox; }
  RouletteStatus& wheel() { return *live().EventRoulette->TryGetValue(); }
  std::string path(const char* collection) { return fmt::format("{}/{}", manager().Origin(), collection); }
  // Written into the box at once, not with a save of the account, so the letter is stored when
  // wait() returns.
  void receive() {
    MailBoxManager::Mail mail;
    mail.MailName = MailBoxManager::NewMailName("Test");
    mail.items = {{int(DIAMOND), 0, inside}, {int(WEAPON), weapon, 1}};
    wait(MailBoxManager::SendMail(path("mailBox"), mail));
  }
};

/// Takes one letter, or all; pays for a spin, or takes the wheel's prize. Reports every frame from then on.
[[noreturn]] void takeUntilKilled(const std::filesystem::path& player, int what, int report) {
  Reader game(player);
  game.frames(3);
  // The task can be forgotten because the loop below runs the frames it needs. At(0) must find a
  // letter, which the caller sees to by filling the box first.
  if (what == 0) game.box().MailItemGetAsync(*game.box().At(0)).forget();
  if (what == 1) game.box().MailItemGetAllAsync().forget();
  if (what == 2) {
    game.purse(DIAMOND).Calculator(spin);
    game.wheel().Spin(DIAMOND, spin);
    GameEventSubject::SendGameEvent(GameEventType::Firebase_Data_ForceUpdate);
  }
  if (what == 3) {
    game.wheel().ReceivedRouletteData();
    GameEventSubject::SendGameEvent(GameEventType::FirebaseData_NotRedis_ForceUpdate);
  }
  for (int frame = 0;; frame++) {
    // Should nobody take the reports any more, the process ends itself instead of running on for
    // ever; _exit skips the destructors.
    if (write(report, &frame, sizeof frame) != sizeof frame) _exit(1);
    game.frames();
  }
}

/// KILLS=300 takes some minutes.
int kills(int usually) { return std::getenv("KILLS") ? std::atoi(std::getenv("KILLS")) : usually; }

TEST(KilledMail, PaysEveryLetterAndEverySpinOnce) {
  cloud::TestFolder player;
  Random random(23);
  int written = 0, changed = 0, before = 0;
  for (int round = 0; round < kills(9); round++) {
    {
      Reader writer(player.path);
      writer.frames(3);
      // Fills the box up to three letters and counts the new ones; the block closes this game
      // before another process opens the same folder.
      for (; writer.letters().size() < 3; written++) writer.receive();
    }
    killedAmid(0, random.range(1, 12), random.range(0, 1000),
               [&](int report) { takeUntilKilled(player.path, round % 3, report); });

    Reader after(player.path);
    ASSERT_TRUE(Account::isSetInst());
    // With 7 written and 3 left, 4 are taken: 400 diamonds less the price of the spins, 4 weapons
    // and 4 copies in the log. A save stored by halves would upset one of these sums.
    int taken = written - int(after.letters().size());
    int spins = int(after.wheel().SpinData.size());
    EXPECT_EQ(after.purse(DIAMOND).Value(), taken * inside - spins * spin);
    EXPECT_EQ(after.live().weaponInven->GetHaveWeaponCount(weapon), taken);
    EXPECT_EQ(int(after.wait(after.faults->documents().find(after.path("mailBox_Log"))).size()), taken);
    // Adds one for a round that stored something new, however many letters that was, and keeps the
    // total for the next round.
    changed += taken + spins != std::exchange(before, taken + spins);
  }
  EXPECT_GT(changed, 0) << "no save was ever quick enough: nothing was tested";
}

TEST(KilledMail, PaysADayOfTheWheelOnce) {
  Random random(29);
  int paid = 0;
  for (int round = 0; round < kills(4); round++) {
    // A new player each round, so that every round starts with a prize not yet received.
    cloud::TestFolder player;
    {
      Reader first(player.path);
      first.wheel().Spin(View_Ad, 1);
      first.save();
    }
    killedAmid(0, random.range(1, 12), random.range(0, 1000),
               [&](int report) { takeUntilKilled(player.path, 3, report); });
    Reader after(player.path);
    bool isReceived = after.wheel().Received;
    // The prize comes as a letter, so the flag and the letter must be stored together or not at
    // all.
    EXPECT_EQ(after.letters().size(), isReceived ? 1u : 0u);
    paid += isReceived;
  }
  EXPECT_GT(paid, 0) << "no save was ever quick enough: nothing was tested";
}

}  // namespace
