#pragma once
// What an opener hands to a panel, and how the panel takes it:
//
//   UICtrl::Inst->ShowPanel(UI_PANEL::QX_SpeechPanel, {line, name, path, 1011, true});
//   int character = data.Get<int>(3);
#include <any>
#include <concepts>
#include <cstdint>
#include <functional>
#include <initializer_list>
#include <string>
#include <type_traits>
#include <vector>

class PanelData {
 public:
  /// One value. Numbers, enumerations and truth values are one kind, so that an enumeration may be read as its number;
  /// so are all texts, and all that can be called without arguments.
  class One {
   public:
    One(std::nullptr_t) {}
    template <class T>
      requires(!std::same_as<std::decay_t<T>, One>)
    One(T&& value) : value_(Kept(std::forward<T>(value))) {}

   private:
    friend class PanelData;
    template <class T>
    static auto Kept(T&& value) {
      using Plain = std::decay_t<T>;
      if constexpr (std::is_integral_v<Plain> || std::is_enum_v<Plain>)
        return std::int64_t(value);
      else if constexpr (std::is_floating_point_v<Plain>)
        return double(value);
      else if constexpr (std::is_convertible_v<T, std::string>)
        return std::string(std::forward<T>(value));
      else if constexpr (std::is_invocable_v<Plain>)
        return std::function<void()>(std::forward<T>(value));
      else
        return Plain(std::forward<T>(value));
    }
    std::any value_;
  };

  PanelData() = default;
  PanelData(std::initializer_list<One> all) : all_(all) {}
  void Add(One value) { all_.push_back(std::move(value)); }

  std::size_t Count() const { return all_.size(); }
  /// `otherwise` when there is no such value, or one of another kind.
  template <class T>
  T Get(std::size_t index, T otherwise = {}) const {
    const std::any* one = index < all_.size() ? &all_[index].value_ : nullptr;
    if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) {
      if (auto whole = std::any_cast<std::int64_t>(one)) return T(*whole);
      if constexpr (std::is_floating_point_v<T>)
        if (auto number = std::any_cast<double>(one)) return T(*number);
    } else if (auto kept = std::any_cast<T>(one)) {
      return *kept;
    }
    return otherwise;
  }

 private:
  std::vector<One> all_;
};
