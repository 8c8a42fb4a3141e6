#pragma once
// Handles to nodes and components.
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <utility>

namespace engine {

class RefBase;

/// What a handle can point to. Destroying marks it at once; its memory stays as long as somebody holds it.
class Counted {
 public:
  Counted() { living_++; }
  Counted(const Counted&) = delete;
  Counted& operator=(const Counted&) = delete;
  /// Whether destroy was called. The memory stays as long as somebody holds it.
  bool gone() const { return gone_; }
  /// How many of all kinds still take memory.
  static size_t living() { return living_; }

 protected:
  virtual ~Counted() { living_--; }
  bool gone_ = false;

 private:
  friend class RefBase;
  int holders_ = 0;
  static inline size_t living_ = 0;
};

/// A handle that is a field of a component registers itself there while the component is constructed, so that the
/// engine can empty it when the component is freed: a panel and its widgets would else keep each other for ever.
class RefBase {
 public:
  /// The memory of the component that is being constructed; empty otherwise. Main thread only.
  struct Construction {
    std::uintptr_t begin;
    std::size_t size;
    RefBase* first;
  };
  static inline Construction construction{};
  static void letGo(RefBase* first);

 protected:
  RefBase() { join(); }
  explicit RefBase(Counted* target) : target_(target) {
    join();
    if (target_) target_->holders_++;
  }
  ~RefBase() { drop(target_); }
  void assign(Counted* target) {
    if (target) target->holders_++;
    drop(std::exchange(target_, target));
  }
  static void drop(Counted* target) {
    if (target && --target->holders_ == 0) delete target;
  }
  bool alive() const { return target_ && !target_->gone(); }
  Counted* target_ = nullptr;

 private:
  void join() {
    if (reinterpret_cast<std::uintptr_t>(this) - construction.begin < construction.size) {
      next_ = construction.first;
      construction.first = this;
    }
  }
  RefBase* next_ = nullptr;
};

/// A handle. It tests as none once its target is destroyed, yet the target's plain fields stay readable through it:
/// `if (sender)` asks whether the sender still lives, `sender->level` works as long as sender was ever set.
/// A component's own Ref and LINKS fields are emptied when it is freed. Other lists of Refs are not: clear them in
/// destroyed().
/// Main thread only.
template <class T>
class Ref : public RefBase {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* target) : RefBase(target) {}
  Ref(T& target) : RefBase(&target) {}
  Ref(const Ref& other) : RefBase(other.target_) {}
  template <std::derived_from<T> U>
  Ref(const Ref<U>& other) : RefBase(other.held()) {}
  Ref& operator=(const Ref& other) {
    assign(other.target_);
    return *this;
  }

  explicit operator bool() const { return alive(); }
  T* operator->() const { return held(); }
  T& operator*() const { return *held(); }
  /// The target while it lives, else none.
  T* get() const { return alive() ? held() : nullptr; }
  /// The target even after its destruction.
  T* held() const { return static_cast<T*>(target_); }
  void reset() { assign(nullptr); }

  friend bool operator==(const Ref& a, const Ref& b) { return a.target_ == b.target_; }
  friend bool operator==(const Ref& a, const T* b) { return a.target_ == b; }
  friend bool operator==(const Ref& a, std::nullptr_t) { return !a.alive(); }
};

}  // namespace engine

template <class T>
struct std::hash<engine::Ref<T>> {
  size_t operator()(const engine::Ref<T>& ref) const { return std::hash<const void*>()(ref.held()); }
};
