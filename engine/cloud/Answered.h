#pragma once
// For commands of the driver: lets the game run until the cloud has answered.
//
//   int outcome = answered(driver, Account::Inst->Guild->DBGetDataGuildTotalList());
#include "engine/driver/Driver.h"
#include "engine/frame/Task.h"

namespace engine::cloud {

template <class T>
T answered(Driver& driver, Task<T> task) {
  constexpr int longest = 1200;  // frames
  for (int i = 0; i < longest && !task.done(); i++) driver.frames(1);
  if (!task.done()) throw DriverError("the cloud has not answered");
  return task.take();
}

}  // namespace engine::cloud
