/*
 * Holds a world's back end, made at first request, together with the wrapper from patient() that
 * callers get; use() replaces both at once.
 */
#include "engine/cloud/Cloud.h"

#include "engine/cloud/Patience.h"
#include "engine/cloud/local/LocalBackend.h"

namespace engine::cloud {

Cloud::~Cloud() = default;

void Cloud::use(std::shared_ptr<Backend> backend) {
  chosen_ = std::move(backend);
  patient_ = patient(world_, chosen_);
}

Backend& Cloud::backend() {
  if (!patient_) use(std::make_shared<local::LocalBackend>(world_));
  return *patient_;
}

Backend& Cloud::chosen() {
  backend();
  return *chosen_;
}

}  // namespace engine::cloud
