// An account that owns everything there is: what it costs to write it into a document, to read it back, and to add up
// its bonuses, beside writing and reading the same document as JSON.
#include <time.h>

#include <cstdio>

#include "engine/frame/TestWorld.h"
#include "engine/value/Json.h"
#include "game/account/Account.h"
#include "game/characters/collections/bonuses/AccessoryControl.h"
#include "game/characters/collections/bonuses/AccountSkill.h"
#include "game/characters/collections/heroes/Season2SkillCard.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/collections/weapons/BoxInvenList.h"
#include "game/characters/collections/weapons/StoneInven.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/combat/stats/Status_Calculator.h"
#include "game/core/Game.h"
#include "game/shop/tables/ArmsBox.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Relics.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/sheets/ShippedSheets.h"

namespace {

// Report runs each action so many times and divides by it, so the printed figure is the mean of
// one run.
constexpr int rounds = 200;

// Measures on the CPU clock of this thread, so time spent waiting or in other threads does not
// count. The clock is read in milliseconds: 500 ms for the 200 rounds are printed as 2.500 ms.
template <class F>
void Report(const char* name, F action) {
  auto now = [] {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
  };
  double start = now();
  for (int i = 0; i < rounds; i++) action();
  std::printf("%-24s %.3f ms\n", name, (now() - start) / rounds);
}

// Goes by the keys of the sheets, so the account, and with it the measured work, grows when rows
// are added to them.
void OwnEverything(Account& account, const Excel::SheetList& sheets) {
  for (int id : sheets.dic_Character->Keys()) account.characters->AddPC(id, &account, false)->Level = 500;
  for (int id : sheets.dic_Arms->Keys()) account.weaponInven->AddWeaponInven(id, 1000, true, false);
  for (int id : sheets.dic_Stone->Keys()) account.stoneInven->AddStoneInven(id, 1000, false);
  for (int id : sheets.dic_ArmsBox->Keys()) account.boxInven->AddBoxInven(id, 1000);
  for (int id : sheets.dic_Active->Keys()) account.s2SkillCard->AddCount(id, 1000);
  for (auto& row : sheets.dic_Relic->Values()) account.accountSkill->OpenNewSkillMemorial(row);
  // Opening a memorial leaves it at level -1, and it counts only from 1 on; a second pass
  // therefore lifts each to its highest level.
  for (auto& [id, memorial] : account.accountSkill->Memorials()) memorial.level = memorial.Relic->MaxLevel;
}

}  // namespace

int main() {
  engine::TestWorld test;
  test.world.part<Game>();
  ShippedSheets sheets;
  auto account = std::make_shared<Account>();
  // The parts have to exist before OwnEverything, which fills the account through them.
  account->CreateParts();
  OwnEverything(*account, *sheets.tables);

  // Done once outside the measurements, for the sizes in the first line of output. The steps below
  // then form a chain: each overwrites stored or json, and the next one takes that as its input,
  // so their order matters.
  engine::Map stored = account->GetAllData();
  std::string json = engine::toJson(stored);
  std::printf("%zu heroes, %zu weapons, %zu bytes\n", account->characters->Count(), sheets.tables->dic_Arms->Count(),
              json.size());
  Report("write the parts", [&] { stored = account->GetAllData(); });
  Report("print them as JSON", [&] { json = engine::toJson(stored); });
  Report("read the JSON", [&] { stored = engine::fromJson(json).map(); });
  // Each round makes a new account, so its construction is in the time too. The parts come from
  // the map that the step before has read from the JSON.
  Report("make the account of them", [&] {
    auto loaded = std::make_shared<Account>();
    for (auto& [key, part] : stored) loaded->SetPart(key, part.map());
  });
  // Runs on the first account, the one filled by OwnEverything, and not on those loaded above.
  Report("add up its bonuses", [&] { Status_Calculator::ClacStatus(*account); });
}
