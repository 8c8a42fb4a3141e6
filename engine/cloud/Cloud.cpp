#include "engine/cloud/Cloud.h"

#include "engine/cloud/local/LocalBackend.h"

namespace engine::cloud {

Cloud::~Cloud() = default;

void Cloud::use(std::shared_ptr<Backend> backend) { backend_ = std::move(backend); }

Backend& Cloud::backend() {
  if (!backend_) backend_ = std::make_shared<local::LocalBackend>(world_);
  return *backend_;
}

}  // namespace engine::cloud
