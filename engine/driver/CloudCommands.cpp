// Takes the cloud away and gives it back. The program has put Faults between the game and its cloud.
#include "engine/cloud/Cloud.h"
#include "engine/cloud/Faults.h"
#include "engine/driver/Driver.h"
#include "engine/frame/World.h"

namespace engine {
namespace {

const DriverCommand command("cloud on|off", [](Driver& driver, Words words) -> Answer {
  auto faults = dynamic_cast<cloud::Faults*>(&driver.world().part<cloud::Cloud>().backend());
  if (!faults) throw DriverError("this cloud cannot be switched off");
  bool on = words.onOrOff();
  faults->clear();
  if (!on) faults->add({.fault = cloud::Fault::fail});
  faults->setConnected(on);
  return on ? "cloud on" : "cloud off";
});

}  // namespace
}  // namespace engine
