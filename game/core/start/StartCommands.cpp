// For scripts: restarts, and what a restart may leave behind.
#include "engine/driver/Driver.h"
#include "engine/frame/World.h"
#include "game/core/GameManager.h"
#include "game/core/Resource.h"
#include "game/core/events/GameEventSubject.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageList.h"
#include "game/ui/UICtrl.h"

namespace {

// Kept as a part of the world, so that a later census can compare its line with the one before.
// The text is empty until the first census.
struct Census {
  explicit Census(World&) {}
  std::string last;
};

// Adds up the components of one type below all roots and skips empty root entries. A second
// GameManager left behind by a restart would show here as 2.
template <class T>
std::size_t CountOf(World& world) {
  std::size_t count = 0;
  for (auto& root : world.roots())
    if (root) count += root->findAll<T>().size();
  return count;
}

const DriverCommand startCommands[] = {
    {"restart [LANGUAGE]\nback to the logo",
     [](Driver& driver, Words words) -> Answer {
       if (!GameManager::Inst) throw DriverError("the game has not begun");
       if (!words.empty()) {
         std::string name = words.next();
         // The name is checked before anything changes: an unknown language throws and the game
         // runs on without a restart.
         auto language = Excel::LanguageFrom(name);
         if (!language) throw DriverError(name + " is no language of the game");
         Excel::SheetList::ChangeLanguage(*language);
       }
       GameManager::Inst->RestartLogoScene();
       driver.frames(1);
       return "restarted";
     }},
    {"census [same]\nhow much is alive; with same it fails when that is not what it was the last time",
     [](Driver& driver, Words words) -> Answer {
       World& world = driver.world();
       auto counts = world.counts();
       auto pool = Resource::Counts(false);
       std::string now = fmt::format(
           "{} application, {} panel manager, {} event handlers, {} nodes, {} components, {} routines, {} held, {} "
           "pooled",
           CountOf<GameManager>(world), CountOf<UICtrl>(world), GameEventSubject::HandlerCount(), counts.nodes,
           counts.components, counts.routines, counts.heldAfterFree, pool.parked + pool.inUse);
       // The new line is stored before the comparison, so after a failure the next census compares
       // with the present state. An earlier census is needed for same, since an empty text never
       // equals a line of counts.
       std::string before = std::exchange(world.part<Census>().last, now);
       if (!words.empty() && before != now) throw DriverError(fmt::format("it was {}, and is {}", before, now));
       return now;
     }},
};

}  // namespace
