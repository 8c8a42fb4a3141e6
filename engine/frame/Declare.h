#pragma once
// How a component states, once, what it takes from its template file:
//
//   class QX_ShopItem : public Component {
//    public:
//     LINK(Label, PriceLabel);                  // the widget of the node whose id lists this name
//     LINK_OPTIONAL(Sprite, badgeIcon);         // may be missing
//     LINKS(Sprite, corner);                    // every node of that id, in file order
//     OWNER(BasePanel, basePanel);              // found among the parents
//     SETTING(Color, seriesColor, Color::white());
//     CLICK(QX_ShopItem, OnClick_Buy);          // void OnClick_Buy() or void OnClick_Buy(Node& pressed)
//   };
//
// Linked types must be complete where the macro stands. LINK(Node, name) takes the node itself.
// A .cpp makes the class known to template files: REGISTER_COMPONENT(QX_ShopItem).
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/frame/Geometry.h"
#include "engine/frame/Ref.h"

namespace engine {

class Component;
class Node;

/// One thing that a class states about itself.
struct Member {
  enum class Kind { link, links, owner, setting, click };
  Kind kind;
  const char* name;
  bool required = false;
  const char* type = "";  ///< for messages
  void* field = nullptr;
  bool (*take)(void* field, Node& node) = nullptr;             ///< link, links, owner: false when the node has none
  bool (*read)(void* field, std::string_view text) = nullptr;  ///< setting: false when the text does not fit
  std::function<void(Node&)> click = {};                       ///< the operation; stands as long as the component
  void (*empty)(void* field) = nullptr;                        ///< links: lets go of them when the component is freed
};

namespace detail {

void declare(Component& owner, Member member);
/// The component of a node that is a T, or the node itself.
template <class T>
T* takenFrom(Node& node);

/// A class as template files know it, also where the macro names a parameter of a template.
template <class T>
const char* nameOfClass() {
  static const std::string name = [](std::string_view function) {
    function.remove_prefix(function.find("T = ") + 4);
    function = function.substr(0, function.find_first_of(";]"));
    return std::string(function.substr(function.rfind(':') + 1));
  }(__PRETTY_FUNCTION__);
  return name.c_str();
}

template <class T>
std::nullptr_t link(Component& owner, Ref<T>& field, const char* name, Member::Kind kind, bool required) {
  declare(owner, {kind, name, required, nameOfClass<T>(), &field, [](void* to, Node& node) {
                    T* found = takenFrom<T>(node);
                    if (found) *static_cast<Ref<T>*>(to) = Ref<T>(found);
                    return found != nullptr;
                  }});
  return nullptr;
}

template <class T>
std::vector<Ref<T>> links(Component& owner, std::vector<Ref<T>>& field, const char* name) {
  Member member{Member::Kind::links, name, false, nameOfClass<T>(), &field};
  member.take = [](void* to, Node& node) {
    T* found = takenFrom<T>(node);
    if (found) static_cast<std::vector<Ref<T>>*>(to)->emplace_back(found);
    return found != nullptr;
  };
  member.empty = [](void* of) { static_cast<std::vector<Ref<T>>*>(of)->clear(); };
  declare(owner, std::move(member));
  return {};
}

template <class T>
T setting(Component& owner, T& field, const char* name, T value) {
  declare(owner, {Member::Kind::setting, name, false, "", &field, nullptr,
                  [](void* to, std::string_view text) { return readSetting(text, *static_cast<T*>(to)); }});
  return value;
}

template <class C>
struct Click {
  Click(C& owner, const char* name, void (C::*call)()) {
    declare(owner, {Member::Kind::click, name, false, "", nullptr, nullptr, nullptr,
                    [&owner, call](Node&) { (owner.*call)(); }});
  }
  Click(C& owner, const char* name, void (C::*call)(Node&)) {
    declare(owner, {Member::Kind::click, name, false, "", nullptr, nullptr, nullptr,
                    [&owner, call](Node& node) { (owner.*call)(node); }});
  }
};

}  // namespace detail
}  // namespace engine

#define LINK(Type, name) \
  ::engine::Ref<Type> name { ::engine::detail::link<Type>(*this, name, #name, ::engine::Member::Kind::link, true) }
#define LINK_OPTIONAL(Type, name) \
  ::engine::Ref<Type> name { ::engine::detail::link<Type>(*this, name, #name, ::engine::Member::Kind::link, false) }
#define LINKS(Type, name) \
  std::vector<::engine::Ref<Type>> name { ::engine::detail::links<Type>(*this, name, #name) }
#define OWNER(Type, name) \
  ::engine::Ref<Type> name { ::engine::detail::link<Type>(*this, name, #name, ::engine::Member::Kind::owner, true) }
#define SETTING(Type, name, value) Type name = ::engine::detail::setting<Type>(*this, name, #name, value)
/// The same under another name than the field's.
#define SETTING_AS(Type, field, name, value) Type field = ::engine::detail::setting<Type>(*this, field, name, value)
#define CLICK(Class, operation) \
  [[no_unique_address]] ::engine::detail::Click<Class> click_##operation { *this, #operation, &Class::operation }
