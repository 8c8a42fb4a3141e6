// Makes the cloud unreachable, slow or unfriendly, and counts what it was asked. The program has put Faults between the
// game and its cloud.
#include "engine/cloud/Cloud.h"
#include "engine/cloud/Faults.h"
#include "engine/cloud/local/LocalBackend.h"
#include "engine/cloud/local/LocalNotes.h"
#include "engine/driver/Driver.h"
#include "engine/frame/World.h"

namespace engine {
namespace {

// Asks for chosen() and not backend(): the latter hands out the wrapper that limits waiting, and
// the cast to Faults would not find the class behind it.
cloud::Faults& faultsOf(Driver& driver) {
  auto faults = dynamic_cast<cloud::Faults*>(&driver.world().part<cloud::Cloud>().chosen());
  if (!faults) throw DriverError("this cloud knows no faults");
  return *faults;
}

const DriverCommand cloudCommands[] = {
    {"cloud on|off\nthe cloud answers, or it is out of reach; on also ends every `fault`",
     [](Driver& driver, Words words) -> Answer {
       bool on = words.onOrOff();
       auto& faults = faultsOf(driver);
       // The old rules go first because the earliest fitting rule wins: a `delay` left in the list
       // would otherwise take calls that `off` wants to fail.
       faults.clear();
       if (!on) faults.add({.fault = cloud::Fault::fail});
       faults.setConnected(on);
       return on ? "cloud on" : "cloud off";
     }},
    // `fault documents.*:3 drop`
    {"fault CALL[:NUMBER] fail [MESSAGE] | cancel | delay SECONDS | drop\nwhat becomes of one kind of call until the "
     "next `cloud on`; with a number only of that call",
     [](Driver& driver, Words words) -> Answer {
       std::string call = words.next();
       // For "documents.*:3" the colon is at 11, which gives the call "documents.*" and the number
       // 3. Without a colon both positions end up at the end of the text, atoi reads nothing, and
       // the 0 stands for every fitting call.
       std::size_t colon = std::min(call.find(':'), call.size());
       cloud::Faults::Rule rule{.call = call.substr(0, colon),
                                .nth = std::atoi(call.c_str() + std::min(colon + 1, call.size()))};
       std::string kind = words.next();
       if (kind == "fail") {
         // Without a message the rule's own stays unset, and Faults words one from the call and
         // its path.
         if (!words.empty()) rule.message = words.rest();
       } else if (kind == "cancel") {
         rule.fault = cloud::Fault::cancel;
       } else if (kind == "delay") {
         rule.fault = cloud::Fault::delay;
         rule.seconds = words.number();
       } else if (kind == "drop") {
         rule.fault = cloud::Fault::drop;
       } else {
         // Raised before `add`, so a mistyped kind leaves the rules as they were.
         throw DriverError(kind + " is no fault");
       }
       faultsOf(driver).add(rule);
       return fmt::format("{}: {}", rule.call, kind);
     }},
    // A star stands for any text: documents.*
    {"calls CALL [COUNT]\nhow many calls of a kind there were; with a number it fails when they are not so many",
     [](Driver& driver, Words words) -> Answer {
       std::string call = words.next();
       // Counts from the start of the program's Faults, with calls that a rule made fail or
       // dropped; `cloud on` clears the rules but not this record.
       int count = faultsOf(driver).count(call);
       if (!words.empty() && count != int(words.number()))
         throw DriverError(fmt::format("{} was called {} times", call, count));
       return fmt::format("{} calls", count);
     }},
    {"reminders\nthe notifications to come",
     [](Driver& driver, Words) -> Answer {
       // The chosen cloud is the Faults in front, so the local one has to be looked for behind it.
       auto* local = dynamic_cast<cloud::local::LocalBackend*>(&faultsOf(driver).inner());
       if (!local) throw DriverError("this cloud keeps no reminders");
       std::vector<std::string> lines;
       for (auto& note : dynamic_cast<cloud::local::LocalNotes&>(local->notes()).state().pending)
         lines.push_back(fmt::format("{} {} {}", note.at, note.channel, note.text));
       return lines;
     }},
};

}  // namespace
}  // namespace engine
