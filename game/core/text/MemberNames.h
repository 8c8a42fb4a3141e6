#pragma once
// An enumeration whose members documents and tables call by their names:
//
//   constexpr NamedMember<Status> members[] = {{Status::TIME_SCALE, "TIME_SCALE"}, ...};
//   MemberName<Status>(members, Status::TIME_SCALE)     // "TIME_SCALE"; the number of a value that is no member
//   FindMember<Status>(members, "TIME_SCALE")           // also by its number; none for anything else
#include <charconv>
#include <optional>
#include <span>
#include <string>
#include <string_view>

template <class E>
struct NamedMember {
  E value;
  std::string_view name;
};

template <class E>
std::string MemberName(std::span<const NamedMember<E>> members, E value) {
  for (auto& member : members)
    if (member.value == value) return std::string(member.name);
  return std::to_string(int(value));
}

template <class E>
std::optional<E> FindMember(std::span<const NamedMember<E>> members, std::string_view nameOrNumber) {
  int number = 0;
  auto [end, error] = std::from_chars(nameOrNumber.data(), nameOrNumber.data() + nameOrNumber.size(), number);
  bool isNumber = error == std::errc() && end == nameOrNumber.data() + nameOrNumber.size();
  for (auto& member : members)
    if (isNumber ? int(member.value) == number : member.name == nameOrNumber) return member.value;
  return std::nullopt;
}
