#pragma once
// Settings of template files that an operation takes over at once, for classes that keep their fields to themselves:
//
//   Label::Label() { setting<&Label::setText>(*this, "text"); }
#include <string_view>
#include <type_traits>

#include "engine/frame/Component.h"

namespace engine {

namespace detail {
template <class>
struct Setter;
template <class C, class T>
struct Setter<void (C::*)(T)> {
  using Owner = C;
  using Value = std::decay_t<T>;
};
}  // namespace detail

/// `taker` has the operation, `owner` is the component that states the setting: nearly always the same.
template <auto set>
void setting(Component& owner, typename detail::Setter<decltype(set)>::Owner& taker, const char* name) {
  using Setter = detail::Setter<decltype(set)>;
  Member member{Member::Kind::setting, name};
  member.field = &taker;
  member.read = [](void* to, std::string_view text) {
    typename Setter::Value value{};
    if (!readSetting(text, value)) return false;
    (static_cast<typename Setter::Owner*>(to)->*set)(std::move(value));
    return true;
  };
  owner.declare(std::move(member));
}

template <auto set>
void setting(typename detail::Setter<decltype(set)>::Owner& owner, const char* name) {
  setting<set>(owner, owner, name);
}

/// A closed list of words: `return readWord(text, value, {{"left", Fill::left}, ...});`
template <class T>
bool readWord(std::string_view text, T& value, std::initializer_list<std::pair<std::string_view, T>> words) {
  for (auto& [word, meaning] : words)
    if (text == word) {
      value = meaning;
      return true;
    }
  return false;
}

}  // namespace engine
