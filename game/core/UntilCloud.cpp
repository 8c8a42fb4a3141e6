// Holds the place of engine/cloud/Cloud.cpp for the linker; goes when that lands.
#include "engine/cloud/Cloud.h"
#include "engine/cloud/Errors.h"

namespace engine::cloud {
__attribute__((weak)) Cloud::~Cloud() { (void)world_; }
__attribute__((weak)) void Cloud::use(std::shared_ptr<Backend> backend) { backend_ = std::move(backend); }
__attribute__((weak)) Backend& Cloud::backend() {
  if (!backend_) throw Unavailable("there is no cloud yet");
  return *backend_;
}
}  // namespace engine::cloud
