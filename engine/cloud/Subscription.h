#pragma once
#include <functional>
#include <utility>

namespace engine::cloud {

/// Keeps a listener attached as long as it stands. Stopping it also drops what was already on its way.
class Subscription {
 public:
  Subscription() = default;
  explicit Subscription(std::function<void()> stop) : stop_(std::move(stop)) {}
  Subscription(Subscription&& other) noexcept : stop_(std::exchange(other.stop_, nullptr)) {}
  Subscription& operator=(Subscription&& other) noexcept {
    if (this != &other) {
      stop();
      stop_ = std::exchange(other.stop_, nullptr);
    }
    return *this;
  }
  ~Subscription() { stop(); }

  void stop() {
    if (auto call = std::exchange(stop_, nullptr)) call();
  }
  explicit operator bool() const { return bool(stop_); }

 private:
  std::function<void()> stop_;
};

}  // namespace engine::cloud
