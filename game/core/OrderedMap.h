#pragma once
// A small map that keeps the order in which its keys came, as stored documents do: slots, lists and "the first that
// fits" go by it. Entries keep their address until one is erased or all are cleared.
#include <algorithm>
#include <cstddef>
#include <deque>
#include <tuple>
#include <utility>

template <class Key, class Value>
class OrderedMap {
 public:
  using key_type = Key;
  using mapped_type = Value;
  using value_type = std::pair<Key, Value>;

  auto begin() { return entries.begin(); }
  auto end() { return entries.end(); }
  auto begin() const { return entries.begin(); }
  auto end() const { return entries.end(); }
  std::size_t size() const { return entries.size(); }
  bool empty() const { return entries.empty(); }

  auto find(const Key& key) { return std::ranges::find(entries, key, &value_type::first); }
  auto find(const Key& key) const { return std::ranges::find(entries, key, &value_type::first); }
  bool contains(const Key& key) const { return find(key) != end(); }
  /// None when there is no such key.
  Value* TryGetValue(const Key& key) {
    auto found = find(key);
    return found == end() ? nullptr : &found->second;
  }
  const Value* TryGetValue(const Key& key) const { return const_cast<OrderedMap*>(this)->TryGetValue(key); }

  /// A new key comes last.
  Value& operator[](const Key& key) { return try_emplace(key).first->second; }
  template <class... Arguments>
  auto try_emplace(const Key& key, Arguments&&... value) {
    auto found = find(key);
    bool added = found == end();
    if (added) {
      entries.emplace_back(std::piecewise_construct, std::forward_as_tuple(key),
                           std::forward_as_tuple(std::forward<Arguments>(value)...));
      found = std::prev(end());
    }
    return std::pair(found, added);
  }
  bool erase(const Key& key) {
    auto found = find(key);
    if (found == end()) return false;
    entries.erase(found);
    return true;
  }
  void clear() { entries.clear(); }

 private:
  std::deque<value_type> entries;
};
