/*
 * Builds trees of nodes from template files and keeps the files that were read. A request goes
 * through built(): a Builder creates nodes and components recursively, noting ids and clicks, and
 * link() then connects them, when everything they may refer to exists. Store rereads a file when
 * its time on disk has changed, and logs each problem once. Each built node keeps the element it
 * came from as its source, which copy(), saysAbout(), idsOf() and clicksOf() go by later.
 */
#include "engine/templates/Templates.h"

#include <algorithm>
#include <deque>
#include <set>

#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/frame/Log.h"
#include "engine/frame/World.h"
#include "engine/templates/Element.h"

namespace engine {

/// Most of the many names that are compared here differ in their first letter.
static bool same(std::string_view one, const char* other) {
  return !one.empty() && one.front() == *other && one == other;
}

// The list comes into being at the first call, so it does not matter in which order static objects
// register their kinds. byName() and byTag() return pointers into it, which a kind added later may
// invalidate.
std::vector<ComponentKind>& ComponentKind::all() {
  static std::vector<ComponentKind> kinds;
  return kinds;
}
const ComponentKind* ComponentKind::byName(std::string_view name) {
  for (auto& kind : all())
    if (same(name, kind.name)) return &kind;
  return nullptr;
}
const ComponentKind* ComponentKind::byTag(std::string_view tag) {
  for (auto& kind : all())
    if (same(tag, kind.tag)) return &kind;
  return nullptr;
}

// Functions that link() calls with the root of every instance, after its ids and clicks are
// connected.
std::vector<void (*)(Node&)>& completions() {
  static std::vector<void (*)(Node&)> all;
  return all;
}

namespace {

/// What the files around a nested one say about the nodes inside it.
struct Outside {
  const Element* use;  ///< with its `set` children
  // Holds the file because `use` points into it.
  std::shared_ptr<const TemplateFile> file;
  // When A uses B and B uses C, a node in C has the `use` in B here first, and the one in A
  // further out.
  std::shared_ptr<const Outside> further;  ///< of the file that has the `use`
};

// Enough to build the node again. The shared file keeps the element alive even after Store has
// read a newer version.
struct ElementSource : Source {
  std::shared_ptr<const TemplateFile> file;
  const Element* element;
  std::shared_ptr<const Outside> outside;
};
/// Of what a file lacks.
struct NoElement : Source {
  std::string type;
};

}  // namespace

// The files read so far, by path. A changed file replaces the entry's pointer, while instances
// built earlier hold on to the tree they came from.
struct Templates::Store {
  struct Known {
    std::filesystem::path file;
    std::shared_ptr<const TemplateFile> read;
    // Goes up with each reading, also one that fails; Templates::revision() adds these up.
    int revision = 0;
    std::uint64_t lookedIn = 0;  // the frame
  };
  World& world;
  std::unordered_map<std::string, Known> files;
  std::set<std::string> said;  // each problem is logged once

  /// None for a path that leads out of the folder: some come from downloaded sheets.
  std::optional<std::filesystem::path> fileOf(std::string_view path) const {
    // An empty path would otherwise mean a file named just ".xml".
    if (path.empty()) return {};
    return inside(world.device().contentFolder(), std::string(path) + ".xml");
  }

  /// The file as it is on disk in this frame; none when it is missing or broken.
  std::shared_ptr<const TemplateFile> read(const std::string& path, std::vector<std::string>& problems) {
    // Makes an entry for an unknown path too, so revision() finds one afterwards.
    Known& known = files[path];
    const std::uint64_t frame = world.time().frame;
    // Within a frame the disk is asked once for a file that could be read. In frame 0 every call
    // asks, because lookedIn starts at 0 and would look like a match.
    if (known.read && frame > 0 && known.lookedIn == frame) return known.read;
    if (known.file.empty()) {
      auto file = fileOf(path);
      if (!file) {
        problems.push_back(fmt::format("\"{}\" is no path of a template", path));
        return nullptr;
      }
      known.file = *file;
    }
    known.lookedIn = frame;
    std::error_code error;
    auto written = std::filesystem::last_write_time(known.file, error);
    if (error) {
      problems.push_back(fmt::format("{}: there is no such template", path));
      // Forgetting the old tree means that a file that comes back is read again, whatever its
      // time.
      known.read = nullptr;
    } else if (!known.read || known.read->written != written) {
      std::string problem;
      auto fresh = readTemplate(known.file, path, problem);
      if (!fresh) problems.push_back(problem);
      known.read = fresh;
      known.revision++;
    }
    return known.read;
  }

  void say(const std::vector<std::string>& problems) {
    for (auto& problem : problems)
      if (said.insert(problem).second) log::warning("{}", problem);
  }
};

namespace {

using Store = Templates::Store;

/// Builds one instance: first all nodes and components, then the links, then the clicks.
class Builder {
 public:
  Builder(Store& store, std::vector<std::string>& problems, const Node* original = nullptr)
      : store_(store), problems_(problems), original_(original) {}

  // A file's root has nothing outside, and each instance gets a fresh scope, also when the same
  // file is built twice.
  Node* file(const std::string& path, Node* parent) {
    auto found = store_.read(path, problems_);
    return found ? element(found, found->root, nullptr, parent, scopes_++) : nullptr;
  }

  /// `scope` numbers the instance of a file: ids and operations are looked for within one.
  Node* element(const std::shared_ptr<const TemplateFile>& from, const Element& what,
                std::shared_ptr<const Outside> outside, Node* parent, int scope) {
    Node* node = nullptr;
    int used = -1;
    // A `use` makes no node of its own: the root of the inner file becomes its node. The inner
    // file is built completely first, then the class, id and settings of the `use` are put on top,
    // so they win over those in the file.
    if (what.tag == "use") {
      auto path = what.attribute("path");
      if (!path) {
        problem(from, what, "use needs a path");
        return nullptr;
      }
      // Only files being built right now are in nesting_, so the same one may stand twice side by
      // side. The outermost file is not in it: if that uses itself, it is built once more inside
      // before this ends the recursion.
      if (std::count(nesting_.begin(), nesting_.end(), *path)) {
        problem(from, what, "nests itself");
        return nullptr;
      }
      auto inner = store_.read(*path, problems_);
      if (!inner) {
        problem(from, what, fmt::format("{} cannot be used", *path));
        return nullptr;
      }
      nesting_.push_back(*path);
      // With the outer file at scope 0 and this one at 1, a class on the `use` gets scope 0 and
      // used 1, and so takes ids from both files.
      used = scopes_++;
      node = element(inner, inner->root, std::make_shared<Outside>(Outside{&what, from, outside}), parent, used);
      nesting_.pop_back();
      if (!node) return nullptr;
    } else {
      node = &store_.world.make(what.tag, parent);
      // Kept at once, so that built() can remove a half-built tree after an exception.
      if (!first_) first_ = node;
      // A plain `node` has no component. An unknown tag is reported, but its node stays and its
      // children are built.
      if (what.tag != "node") {
        if (auto kind = ComponentKind::byTag(what.tag))
          add(*kind, *node, scope);
        else
          problem(from, what, fmt::format("there is no element <{}>", what.tag));
      }
    }
    auto source = std::make_shared<ElementSource>();
    source->file = from;
    source->element = &what;
    source->outside = outside;
    node->setSource(std::move(source));

    if (auto classes = what.attribute("class"))
      for (auto name : words(*classes)) {
        if (auto kind = ComponentKind::byName(name))
          add(*kind, *node, scope, used);
        else
          problem(from, what, fmt::format("there is no class {}", name));
      }
    auto ids = what.attribute("id");
    // The first id names the node. This comes before the settings, so that a `name` attribute has
    // the last word.
    if (ids && !words(*ids).empty()) node->rename(std::string(words(*ids)[0]));
    // Only now, when the components of the tag and the classes are there to know their settings.
    settings(from, what, *node, true);
    // What the surrounding files `set` for an id comes after the node's own settings, nearest file
    // first: if B sets a scale and A, which uses B, sets another, that of A stays. Any depth is
    // reached, so A may also set an id in a file that B uses.
    if (ids)
      for (auto id : words(*ids)) {
        ids_.push_back({node, std::string(id), scope, from, &what});
        for (auto further = outside; further; further = further->further)
          for (auto& set : further->use->children)
            if (set.tag == "set" && set.attribute("id") && *set.attribute("id") == id) {
              settings(further->file, set, *node, false);
              seenSets_.insert(&set);
            }
      }
    if (auto click = what.attribute("click")) clicks_.push_back({node, *click, scope, from, &what});

    // Children of a `use` other than `set` go below the inner root, but belong to the scope of the
    // file they are written in. The inner file is finished by now, so a `set` not yet in seenSets_
    // has matched no id.
    for (auto& child : what.children) {
      if (child.tag != "set")
        element(from, child, outside, node, scope);
      else if (what.tag != "use")
        problem(from, child, "set stands only in use");
      else if (!seenSets_.contains(&child))
        problem(from, child,
                fmt::format("no node inside has the id {}", child.attribute("id") ? *child.attribute("id") : ""));
    }
    return node;
  }

  // Runs once, after the whole tree stands. The order counts: ids first, then owners and the list
  // of what is missing, then clicks and checks, and only then forgetMembers(), since all of these
  // read the members.
  void link(Node& root) {
    for (auto& one : ids_) {
      // Each id goes to the nearest component with a member of that name, starting at the node
      // itself. That component settles the matter even if it refuses the node or has one already;
      // the search does not go on to a farther one.
      bool taken = false;
      eachAbove(*one.node, root, one.scope, [&](Place* place) {
        for (size_t i : place->links) {
          auto& member = place->component->members()[i];
          // A `links` member takes any number of nodes, the others only one.
          bool many = member.kind == Member::Kind::links;
          if (member.kind == Member::Kind::owner || !same(one.id, member.name)) continue;
          taken = true;
          if (!many && place->isLinked(i))
            problem(one.file, *one.element, fmt::format("a second {}", one.id));
          else if (member.take(member.field, *one.node))
            place->linked.push_back(i);
          else
            problem(one.file, *one.element, fmt::format("{} wants a {}", one.id, member.type));
          break;
        }
        return taken;
      });
      // A copy keeps ids that only its original's surroundings take.
      if (!taken && one.node != &root && !original_ && !leftToUser(one))
        problem(one.file, *one.element, fmt::format("nobody takes the id {}", one.id));
    }
    // Holds copies of the members, because forgetMembers() comes before makeEmpty() uses them.
    std::vector<std::pair<Component*, Member>> missing;
    for (auto& place : components_) {
      for (size_t i : place.links) {
        auto& member = place.component->members()[i];
        bool found = place.isLinked(i);
        // An owner is found by type and not by id: the search starts at the component's own node
        // and goes up past the root of the instance, through any scope.
        if (member.kind == Member::Kind::owner)
          for (Node* node = &place.component->node(); node && !found; node = node->parent())
            found = member.take(member.field, *node);
        if (member.required && !found && !(member.kind == Member::Kind::owner && checking))
          problems_.push_back(fmt::format("{}: {} wants a {} {}", describe(place.component->node()), place.kind,
                                          member.type, member.name));
        if (member.required && !found && member.kind == Member::Kind::link)
          missing.emplace_back(place.component, member);
      }
    }
    for (auto& one : clicks_) click(one, root);
    for (auto& place : components_) {
      if (checking)
        if (auto checked = dynamic_cast<Checked*>(place.component)) {
          std::vector<std::string> found;
          checked->check(found);
          for (auto& what : found) problems_.push_back(fmt::format("{}: {}", describe(place.component->node()), what));
        }
      place.component->forgetMembers();
    }
    for (auto complete : completions()) complete(root);
    // Last, so the empty nodes are neither checked nor reported. They never enter components_.
    for (auto& [owner, member] : missing) makeEmpty(*owner, member, 0);
  }

  /// Another one of what a file lacks.
  Node* emptyCopy(const Node& original, const std::string& type, Node* parent) {
    // Notes no ids, clicks or places, so the link() that follows only runs the completions.
    return &empty(type, original.name(), parent, 0);
  }

  /// The instance, also while it is only half built.
  Node* root() const { return first_; }

  bool checking = false;  ///< owners may be missing: the file is built on its own

 private:
  struct Place {
    Component* component;
    const char* kind;
    int scope;
    int used;                    // a class on a `use` takes the ids of that file, too
    std::vector<size_t> links;   // of its members, those that take other nodes: most are settings, and most have none
    // Indexes into members(), like those in links.
    std::vector<size_t> linked;  // those that have theirs
    bool isLinked(size_t member) const { return std::ranges::find(linked, member) != linked.end(); }
  };
  // An id or a click as it was written, kept until link() can resolve it; file and element tell
  // where to report a problem.
  struct Named {
    Node* node;
    std::string id;
    int scope;
    std::shared_ptr<const TemplateFile> file;
    const Element* element;
  };

  /// What a class needs and its file lacks. It takes no room on the screen, so that the rest of it can be used.
  void makeEmpty(Component& owner, const Member& wanted, int level) {
    // A class that requires a link to its own kind gets nodes at the levels 0 to 8, nine in all,
    // and the last one stays without.
    constexpr int deepest = 8;  // a class may need another of its own kind
    if (level > deepest) return;
    Node& node = empty(wanted.type, wanted.name, &owner.node(), level);
    if (!wanted.take(wanted.field, node)) log::error("there can be no empty {}: nothing registers it", wanted.type);
  }
  Node& empty(const std::string& type, std::string name, Node* parent, int level) {
    Node& node = store_.world.make(std::move(name), parent);
    if (!first_) first_ = &node;
    node.setScale({0, 0, 1});
    auto source = std::make_shared<NoElement>();
    source->type = type;
    node.setSource(std::move(source));
    auto kind = ComponentKind::byName(type);
    Component* made = kind ? &kind->add(node) : nullptr;
    // An unknown type leaves a node without a component; makeEmpty() then logs an error if the
    // member refuses it.
    if (!made) return node;
    // Goes through a copy, so that whatever the nested calls do to the component's own list cannot
    // disturb the loop.
    for (auto& member : std::vector(made->members())) {
      if (member.kind == Member::Kind::link && member.required) makeEmpty(*made, member, level + 1);
      // The node hangs below the component that wanted it, so an owner of that type is found on
      // the way up.
      if (member.kind == Member::Kind::owner)
        for (Node* above = &node; above && !member.take(member.field, *above);) above = above->parent();
    }
    made->forgetMembers();
    return node;
  }

  void add(const ComponentKind& kind, Node& node, int scope, int used = -1) {
    Place& place = components_.emplace_back(Place{&kind.add(node), kind.name, scope, used, {}, {}});
    auto& members = place.component->members();
    // Notes links, lists and owners by index, so that link() need not go through all settings for
    // each id.
    for (size_t i = 0; i < members.size(); i++)
      if (members[i].kind != Member::Kind::setting && members[i].kind != Member::Kind::click) place.links.push_back(i);
    placesOf_[&node].push_back(&place);
  }

  void problem(const std::shared_ptr<const TemplateFile>& file, const Element& at, std::string_view what) {
    problems_.push_back(fmt::format("{}:{}: {}", file->path, at.line, what));
  }
  // The place in the file for a node built from an element, else just its name.
  static std::string describe(const Node& node) {
    auto source = dynamic_cast<const ElementSource*>(node.source().get());
    return source ? fmt::format("{}:{}", source->file->path, source->element->line) : node.name();
  }

  void settings(const std::shared_ptr<const TemplateFile>& file, const Element& from, Node& node, bool own) {
    for (auto& [name, value] : from.attributes) {
      // What element() handles itself is passed over. A `set` only has its id passed over: a
      // class, click or needs there counts as a setting, and is reported if no component knows it.
      if (name == "id" || (own && (name == "class" || name == "click" || name == "needs")) ||
          (from.tag == "use" && name == "path"))
        continue;
      bool known = true, fits = true;
      Vec3 place;
      if (name == "name")
        node.rename(value);
      else if (name == "tag")
        node.setTag(value);
      else if (name == "active") {
        bool on = true;
        fits = readSetting(value, on);
        node.setActive(on);
      } else if (name == "at") {
        fits = readSetting(value, place);
        node.setPosition(place);
      } else if (name == "scale") {
        fits = readSetting(value, place);
        node.setScale({place.x, place.y, 1});
      } else if (name == "rotation") {
        float turn = 0;
        fits = readSetting(value, turn);
        node.setRotation(turn);
      } else {
        // Every component with a setting of this name gets the value. One that cannot read it is
        // enough for a report, but does not keep the others from reading theirs, as read() comes
        // before `fits` in the condition.
        known = false;
        for (auto& component : node.components())
          for (auto& member : component->members())
            if (member.kind == Member::Kind::setting && same(name, member.name)) {
              known = true;
              fits = member.read(member.field, value) && fits;
            }
      }
      if (!known)
        problem(file, from, fmt::format("nobody knows the setting {}", name));
      else if (!fits)
        problem(file, from, fmt::format("{} cannot be \"{}\"", name, value));
    }
  }

  /// The components of one file's instance at the node and above it, nearest first, until `found` says that one was it.
  template <class F>
  bool eachAbove(Node& from, Node& root, int scope, F found) {
    // The root is still looked at, but nothing above it. On one node the components come in the
    // order they were added, those of an inner file before those of its `use`.
    for (Node* node = &from; node; node = node == &root ? nullptr : node->parent())
      if (auto here = placesOf_.find(node); here != placesOf_.end())
        for (Place* place : here->second)
          if ((place->scope == scope || place->used == scope) && found(place)) return true;
    return false;
  }

  /// In a file that is checked by itself, but gets its class from whoever uses it.
  bool leftToUser(const Named& one) const { return checking && one.file->root.attribute("needs") && one.scope == 0; }

  // The click may stand on a node that only contains what can be clicked: clickableOf() takes the
  // first one, the node's own components before its children, depth first. The operation is then
  // looked for upwards from the node with the attribute, not from the one that is clicked.
  void click(const Named& one, Node& root) {
    auto sink = dynamic_cast<Clickable*>(clickableOf(*one.node));
    if (!sink) return problem(one.file, *one.element, "nothing here can be clicked");
    if (eachAbove(*one.node, root, one.scope, [&](Place* place) { return bind(*sink, *place->component, one); }))
      return;
    // A copy's click may belong to what stands above its original.
    for (const Node* node = original_ ? original_->parent() : nullptr; node; node = node->parent())
      for (auto& component : node->components())
        if (component && bind(*sink, *component, one)) return;
    if (!leftToUser(one)) problem(one.file, *one.element, fmt::format("nobody has the operation {}", one.id));
  }

  static Component* clickableOf(Node& node) {
    for (auto& component : node.components())
      if (dynamic_cast<Clickable*>(component.held())) return component.held();
    for (auto& child : node.children())
      if (auto found = clickableOf(*child)) return found;
    return nullptr;
  }

  static bool bind(Clickable& sink, Component& owner, const Named& one) {
    for (auto& member : owner.members())
      if (member.kind == Member::Kind::click && same(one.id, member.name)) {
        // The click comes later, when the members are forgotten and either side may be gone. So
        // the operation is kept by name, and both references are tested before the call.
        sink.addClick([to = Ref<Component>(owner), operation = one.id, by = Ref<Node>(one.node)] {
          if (to && by) to->call(operation, *by);
        });
        return true;
      }
    return false;
  }

  Store& store_;
  std::vector<std::string>& problems_;
  // Set only while copying. It silences ids that nobody takes, and lets clicks look for their
  // operation above the original.
  const Node* original_;
  Node* first_ = nullptr;
  // A deque, because placesOf_ points to its entries and they must not move while more are added.
  std::deque<Place> components_;
  std::unordered_map<const Node*, std::vector<Place*>> placesOf_;
  std::vector<Named> ids_, clicks_;
  std::set<const Element*> seenSets_;
  std::vector<std::string> nesting_;
  int scopes_ = 0;
};

/// Nothing stays of an instance in which something raised an error.
template <class F>
Node* built(Store& store, const Node* original, F how) {
  // Gathered during the build and logged afterwards; an exception leaves without logging them.
  std::vector<std::string> problems;
  Node* made = nullptr;
  {
    // Covers building, linking and, after an exception, the removal of the half-built tree. It
    // ends before anything is logged.
    World::Building building(store.world);
    Builder builder(store, problems, original);
    try {
      made = how(builder);
      if (made) builder.link(*made);
    } catch (...) {
      if (builder.root()) builder.root()->destroy();
      throw;
    }
  }
  store.say(problems);
  return made;
}

}  // namespace

Templates::Templates(World& world) : store_(std::make_unique<Store>(Store{world, {}, {}})) {}
Templates::~Templates() = default;

// Returns null when the file cannot be read. Smaller problems are only logged, and the rest of the
// tree is returned.
Node* Templates::make(std::string_view path, Node* parent) {
  return built(*store_, nullptr, [&](Builder& builder) { return builder.file(std::string(path), parent); });
}

// Only asks whether the file is there: for one with broken XML this is true, while make() returns
// null.
bool Templates::has(std::string_view path) {
  std::error_code ignored;
  auto file = store_->fileOf(path);
  return file && std::filesystem::is_regular_file(*file, ignored);
}

// Builds anew from the source instead of duplicating the node, so changes made to the original
// since then are not carried over. The element comes from the tree that the original holds, while
// files it uses are read as they are now.
Node* Templates::copy(const Node& original, Node* parent) {
  if (auto none = std::dynamic_pointer_cast<const NoElement>(original.source()))
    return built(*store_, nullptr, [&](Builder& builder) { return builder.emptyCopy(original, none->type, parent); });
  auto source = std::dynamic_pointer_cast<const ElementSource>(original.source());
  if (!source) {
    log::error("{} was not built from a template and cannot be copied", original.name());
    return nullptr;
  }
  return built(*store_, &original, [&](Builder& builder) {
    // Nested files are numbered from 0, so -1 is taken by none of them.
    return builder.element(source->file, *source->element, source->outside, parent, -1);
  });
}

// Adds up the revisions of the file and of all that it uses, directly or not, so a change in a
// nested file shows too. Each file counts once, which also ends circles: A at 2 that uses B at 3
// twice gives 5.
int Templates::revision(std::string_view path) {
  std::vector<std::string> ignored;
  std::set<std::string> seen;
  auto sum = [&](auto& self, const std::string& one) -> int {
    if (!seen.insert(one).second) return 0;
    // Must come before the revision is looked up, as it notices changes on disk and raises the
    // number.
    auto file = store_->read(one, ignored);
    int total = store_->files[one].revision;
    if (file)
      for (auto& used : file->uses) total += self(self, used);
    return total;
  };
  return sum(sum, std::string(path));
}

// Builds the file without a parent, lets the components check themselves and removes the tree
// again. The problems are returned and not logged, so they come back at every call, unlike those
// of make().
std::vector<std::string> Templates::check(std::string_view path) {
  std::vector<std::string> problems;
  World::Building building(store_->world);
  Builder builder(*store_, problems);
  builder.checking = true;
  if (Node* made = builder.file(std::string(path), nullptr)) {
    builder.link(*made);
    made->destroy();  // before any callback
  }
  return problems;
}

std::vector<std::string> Templates::paths() const {
  std::vector<std::string> found;
  auto folder = store_->world.device().contentFolder();
  std::error_code error;
  // A folder that cannot be opened gives an empty list.
  for (auto& entry : std::filesystem::recursive_directory_iterator(folder, error))
    if (entry.path().extension() == ".xml" && entry.path().stem().extension().empty())  // NAME.kind.xml is other data
      found.push_back(std::filesystem::relative(entry.path(), folder).replace_extension().generic_string());
  std::sort(found.begin(), found.end());
  return found;
}

bool saysAbout(const Node& node, std::string_view attribute) {
  auto source = dynamic_cast<const ElementSource*>(node.source().get());
  if (!source) return false;
  if (source->element->attribute(attribute)) return true;
  // Attributes of a `use` belong to the root of what it uses, which may itself be a `use`.
  bool root = source->element == &source->file->root;
  // Goes outwards only as long as the element is the root of its file. If C is used by the root of
  // B, and B somewhere inside A, the root of C is asked, then the `use` in B, then the one in A,
  // and there it ends.
  for (auto outside = source->outside; root && outside; outside = outside->further) {
    if (outside->use->attribute(attribute)) return true;
    root = outside->use == &outside->file->root;
  }
  return false;
}

// The words point into the element, which the node's source keeps alive. A node that was not built
// from an element has none.
std::vector<std::string_view> idsOf(const Node& node) {
  auto source = dynamic_cast<const ElementSource*>(node.source().get());
  auto ids = source ? source->element->attribute("id") : nullptr;
  return ids ? words(*ids) : std::vector<std::string_view>();
}

std::vector<std::string_view> clicksOf(const Node& node) {
  auto source = dynamic_cast<const ElementSource*>(node.source().get());
  auto click = source ? source->element->attribute("click") : nullptr;
  return click ? words(*click) : std::vector<std::string_view>();
}

}  // namespace engine
