/*
 * Turns the XML of a puppet into plain lists of bones, slots, skins and clips that refer to each
 * other by index, and answers lookups by name afterwards. The constructor reads the bones first
 * and then walks slots, skins and clips in file order through one Reader, which reports what is
 * wrong and goes on. Parts are resolved while reading, each on top of the file's own part, so a
 * Skin holds complete looks together with a mask of what it stated itself. That mask lets several
 * skins be laid over each other later. Lookups fill small caches even on const data.
 */
#include "engine/puppets/PuppetData.h"

#include <algorithm>

#include <fmt/format.h>

#include "engine/motion/DataFiles.h"
#include "engine/motion/Playhead.h"

namespace engine {
namespace {

// Linear search that compares the first letter before the whole string, as most names differ
// there. Of several equal names the first one wins.
template <class List>
int placeOf(const List& list, std::string_view name) {
  char first = name.empty() ? '\0' : name.front();  // which a string without a letter begins with, too
  for (size_t i = 0; i < list.size(); i++)
    if (list[i].name[0] == first && list[i].name == name) return int(i);
  return -1;
}

}  // namespace

// The pivot is the origin that the part is scaled and turned about. With 100 x 50 pixels, unit
// 0.01 and pivot 0.5 0.2 the rectangle runs from -0.5, -0.1 to 0.5, 0.4 before it is placed on the
// bone.
std::array<Vec2, 4> Part::corners() const {
  Transform place = Transform::of({at.x, at.y, 0}, turn, {scale.x, scale.y, 1});
  Vec2 size = picture->size * unit, from{-pivot.x * size.x, -pivot.y * size.y}, to = from + size;
  return {place * from, place * Vec2{to.x, from.y}, place * to, place * Vec2{from.x, to.y}};
}

// Works on a copy, since the part may be shared. The picture is kept by address only, so it has to
// outlive the part.
std::shared_ptr<const Part> Part::with(const Picture& other) const {
  auto made = std::make_shared<Part>(*this);
  made->picture = &other;
  if (other.pivot) made->pivot = *other.pivot;
  return made;
}

// Keeps one entry for each pair of slot and part. A second call for the same pair replaces the
// looks and the mask and merges nothing, unlike add.
void Skin::set(size_t slot, std::string part, std::shared_ptr<const Part> looks, unsigned says) {
  for (auto& entry : entries_)
    if (entry.slot == slot && entry.part == part) {
      entry.looks = std::move(looks);
      entry.says = says;
      return;
    }
  entries_.push_back({slot, std::move(part), std::move(looks), says});
}

void Skin::add(const Skin& other) {
  for (auto& entry : other.entries_) {
    auto worn = std::find_if(entries_.begin(), entries_.end(),
                             [&](auto& one) { return one.slot == entry.slot && one.part == entry.part; });
    // Nothing is worn here yet, so the entry is taken whole, including what it inherited from the
    // file's part.
    if (worn == entries_.end()) {
      entries_.push_back(entry);
      continue;
    }
    // Entries share their looks with the skins they came from, so the change goes into a copy.
    // Writing in place would dye the source skin too.
    auto made = std::make_shared<Part>(*worn->looks);
    const Part& over = *entry.looks;
    if (entry.says & picture) made->picture = over.picture;
    if (entry.says & place) made->at = over.at;
    if (entry.says & pivot) made->pivot = over.pivot;
    if (entry.says & turn) made->turn = over.turn;
    if (entry.says & scale) made->scale = over.scale;
    if (entry.says & color) made->color = over.color;
    worn->looks = std::move(made);
    // The mask grows with each layer, so that a skin put together this way hands on all that its
    // layers stated when it is itself added to another.
    worn->says |= entry.says;
  }
}

std::shared_ptr<const Part> Skin::find(size_t slot, std::string_view part) const {
  for (auto& entry : entries_)
    if (entry.slot == slot && entry.part == part) return entry.looks;
  return nullptr;
}

// Tries a remembered place before searching. For "hit" the sum is 3 + 4 * 104 + 5 * 116 = 999, and
// modulo 32 that is entry 7. An empty name has to leave first, as it has no front or back.
const PuppetData::Clip* PuppetData::clip(std::string_view name) const {
  if (name.empty()) return nullptr;
  auto& known = found_[(name.size() + 4 * size_t(name.front()) + 5 * size_t(name.back())) % found_.size()];
  // The remembered place is only a hint: different names can share an entry, and unused entries
  // hold 0. Hence the checks of the range and of the full name.
  if (known < clips.size() && clips[known].name == name) return &clips[known];
  int place = placeOf(clips, name);
  if (place < 0) return nullptr;
  // A place above 255 does not fit and is cut. The name check then normally turns the hint down
  // and the search runs again.
  known = std::uint8_t(place);
  return &clips[size_t(place)];
}
int PuppetData::bone(std::string_view name) const { return placeOf(bones, name); }
int PuppetData::slot(std::string_view name) const { return placeOf(slots, name); }

std::shared_ptr<const Skin> PuppetData::skin(std::string_view name) const {
  for (auto& skin : skins)
    if (skin->name() == name) return skin;
  return nullptr;
}

// A single existing skin is returned as it is, without a copy. Anything else goes through the
// cache under the exact text, so "red,dyed" and "dyed,red" are two entries, and rightly so,
// because the later name wins.
std::shared_ptr<const Skin> PuppetData::skinOf(const std::string& names) const {
  if (auto one = skin(names)) return one;
  // The entry starts out as null and stays so when no name is known, so a failed lookup is
  // remembered as well.
  auto [known, fresh] = combined_.try_emplace(names);
  if (!fresh) return known->second;
  std::shared_ptr<Skin> made;
  for (size_t at = 0; at < names.size();) {
    // Without a further comma the piece reaches to the end. "red,dyed" is cut at 3 and at 8; the
    // next start is 9, which ends the loop.
    size_t comma = std::min(names.find(',', at), names.size());
    if (auto found = skin(std::string_view(names).substr(at, comma - at))) {
      if (!made) made = std::make_shared<Skin>(names);
      made->add(*found);
    }
    at = comma + 1;
  }
  return known->second = made;
}

// ---------------------------------------------------------------------------------------------------------------------

struct PuppetData::Reader {
  PuppetData& to;
  Pictures& pictures;
  const Problem& problem;
  // Collects the parts given in slots and in skins without a name. Later skins inherit from what
  // it holds at that point of the file.
  std::shared_ptr<Skin> base = std::make_shared<Skin>("");

  // Adds a bone before its children, which is what guarantees that a parent has the lower index. A
  // second bone of the same name is reported but still added, and lookups by name find the first.
  void bone(const Element& from, int parent) {
    checkAttributes(from, {"name", "at", "turn", "scale"}, problem);
    Bone made;
    made.parent = parent;
    if (!readAttribute(from, "name", made.name, problem))
      problem(from, "a name is missing");
    else if (to.bone(made.name) >= 0)
      problem(from, fmt::format("a second bone {}", made.name));
    readAttribute(from, "at", made.at, problem);
    made.at = made.at * to.unit;
    readAttribute(from, "turn", made.turn, problem);
    readAttribute(from, "scale", made.scale, problem);
    to.bones.push_back(std::move(made));
    // Kept as an index because the recursion below grows the vector, which can move the bones.
    int self = int(to.bones.size()) - 1;
    for (auto& child : from.children) {
      if (child.tag == "bone")
        bone(child, self);
      else
        problem(child, fmt::format("a bone has no <{}>", child.tag));
    }
  }

  /// A part on top of the one that it replaces, if any.
  std::shared_ptr<const Part> part(const Element& from, const std::shared_ptr<const Part>& replaced) {
    auto made = replaced ? std::make_shared<Part>(*replaced) : std::make_shared<Part>();
    made->unit = to.unit;
    if (auto path = from.attribute("picture")) {
      if (!pictures.has(*path)) problem(from, fmt::format("there is no picture {}", *path));
      made->picture = &pictures.get(*path);
      // The picture's own pivot replaces an inherited one and has to come before the attribute is
      // read, so that a pivot stated in the file still wins.
      if (made->picture->pivot) made->pivot = *made->picture->pivot;
    }
    // Only a value read just now is in pixels. An inherited one is already in units: 20 became
    // 0.2, and scaling it again would give 0.002.
    if (readAttribute(from, "at", made->at, problem)) made->at = made->at * to.unit;
    readAttribute(from, "pivot", made->pivot, problem);
    readAttribute(from, "turn", made->turn, problem);
    readAttribute(from, "scale", made->scale, problem);
    readAttribute(from, "color", made->color, problem);
    if (made->picture) return made;
    problem(from, "a picture is missing");
    return nullptr;
  }

  void slot(const Element& from) {
    checkAttributes(
        from, {"name", "bone", "part", "shade", "aside", "picture", "at", "pivot", "turn", "scale", "color"}, problem);
    Slot made;
    if (!readAttribute(from, "name", made.name, problem)) problem(from, "a name is missing");
    std::string bone = made.name;
    readAttribute(from, "bone", bone, problem);
    int found = to.bone(bone);
    // The slot is left out altogether, so skins and clips that name it are reported too.
    if (found < 0) return problem(from, fmt::format("there is no bone {}", bone));
    made.bone = size_t(found);
    readAttribute(from, "shade", made.shade, problem);
    readAttribute(from, "aside", made.aside, problem);
    readAttribute(from, "part", made.part, problem);
    if (from.attribute("picture")) {
      // Only a slot with a picture gets a part named after itself. One without stays empty at
      // first.
      if (made.part.empty()) made.part = made.name;
      // The slot is not in the list yet; the present size is the index it gets below.
      if (auto looks = part(from, nullptr)) base->set(to.slots.size(), made.part, looks);
    }
    to.slots.push_back(std::move(made));
  }

  // Builds the mask for Skin::add. A colour alone gives 32; a picture alone gives 1 + 4 = 5, since
  // a picture brings its pivot along and must not be held at the pivot of the one it replaces.
  static unsigned said(const Element& by) {
    unsigned all = 0;
    for (auto [name, one] : {std::pair{"at", Skin::place},
                             {"pivot", Skin::pivot},
                             {"turn", Skin::turn},
                             {"scale", Skin::scale},
                             {"color", Skin::color}})
      if (by.attribute(name)) all |= one;
    return by.attribute("picture") ? all | Skin::picture | Skin::pivot : all;
  }

  void skin(const Element& from) {
    checkAttributes(from, {"name"}, problem);
    std::string name;
    readAttribute(from, "name", name, problem);
    auto made = name.empty() ? base : std::make_shared<Skin>(name);  // without a name: further parts of the file itself
    for (auto& child : from.children) {
      checkAttributes(child, {"slot", "name", "picture", "at", "pivot", "turn", "scale", "color"}, problem);
      auto named = child.attribute("slot");
      if (!named || child.tag != "part") problem(child, "a skin has parts for slots");
      for (auto slot : words(named ? std::string_view(*named) : std::string_view())) {
        int found = to.slot(slot);
        if (found < 0) {
          problem(child, fmt::format("there is no slot {} before it", slot));
          continue;
        }
        // The name of the part is the one stated here, else the one the slot shows at first, else
        // the slot's own name.
        std::string part = to.slots[size_t(found)].part;
        readAttribute(child, "name", part, problem);
        if (part.empty()) part = slot;
        // Inherits from the file's own part, never from an earlier line of the same skin. A second
        // line for the same part therefore replaces the first.
        if (auto looks = this->part(child, base->find(size_t(found), part)))
          made->set(size_t(found), part, looks, said(child));
      }
    }
    if (made != base) to.skins.push_back(made);
  }

  // Reads one clip, which may start as a copy of an earlier one. Motions and keys given here are
  // appended to the copied ones, and the length grows to the last key unless the file states it.
  void clip(const Element& from) {
    checkAttributes(from, {"name", "length", "like"}, problem);
    Clip made;
    if (auto like = from.attribute("like")) {
      auto known = to.clip(*like);
      if (!known) return problem(from, fmt::format("there is no clip {} before it", *like));
      made = *known;
    }
    if (!readAttribute(from, "name", made.name, problem)) problem(from, "a name is missing");
    float length = made.seconds();
    auto keys = [&](const Element& of, std::string_view name, auto& into, Curve usual) {
      auto text = of.attribute(name);
      if (!text) return;
      if (!readKeys(*text, into, usual)) problem(of, fmt::format("{} cannot be \"{}\"", name, *text));
      length = std::max(length, into.length());
    };
    for (auto& child : from.children) {
      if (child.tag == "key") {
        checkAttributes(child, {"at", "name"}, problem);
        float at = 0;
        Key key{0, {}};
        readAttribute(child, "at", at, problem);
        if (!readAttribute(child, "name", key.name, problem)) problem(child, "a name is missing");
        key.time = nanoseconds(std::max(at, 0.f));
        length = std::max(length, at);
        made.keys.push_back(std::move(key));
      } else if (auto name = child.attribute("bone"); child.tag == "on" && name) {
        checkAttributes(child, {"bone", "move", "scale", "turn"}, problem);
        int found = to.bone(*name);
        if (found < 0) problem(child, fmt::format("there is no bone {}", *name));
        // An unknown bone still gets a motion, with index 0 as a stand-by, so that mistakes in its
        // keys are reported too. It is dropped below.
        BoneMotion motion{size_t(std::max(found, 0)), {}, {}, {}};
        keys(child, "move", motion.move, Curve::smooth);
        // Moves are written in pixels like places, so they are scaled here. Scale and turn have no
        // such unit.
        for (auto& key : motion.move.keys) key.value = key.value * to.unit;
        keys(child, "scale", motion.scale, Curve::smooth);
        keys(child, "turn", motion.turn, Curve::smooth);
        if (found >= 0) made.bones.push_back(std::move(motion));
      } else if (name = child.attribute("slot"); child.tag == "on" && name) {
        checkAttributes(child, {"slot", "part", "color"}, problem);
        int found = to.slot(*name);
        if (found < 0) problem(child, fmt::format("there is no slot {}", *name));
        SlotMotion motion{size_t(std::max(found, 0)), {}, {}};
        // Names of parts have nothing in between, so they switch at their key.
        keys(child, "part", motion.part, Curve::step);
        keys(child, "color", motion.color, Curve::linear);
        if (found >= 0) made.slots.push_back(std::move(motion));
      } else {
        problem(child, "a clip has <on bone>, <on slot> and <key>");
      }
    }
    // Stable, so keys at the same moment keep the order of the file, those of a copied clip first.
    std::stable_sort(made.keys.begin(), made.keys.end(), [](auto& a, auto& b) { return a.time < b.time; });
    float longest = length;
    // A stated length wins even when it is shorter than the keys; that is reported but kept.
    if (readAttribute(from, "length", length, problem) && length < longest) problem(from, "the length cuts keys off");
    made.length = nanoseconds(std::max(length, 0.f));
    to.clips.push_back(std::move(made));
  }
};

PuppetData::PuppetData(World& world, const Element& root, const Problem& problem) {
  Reader reader{*this, world.part<Pictures>(), problem};
  checkAttributes(root, {"unit"}, problem);
  readAttribute(root, "unit", unit, problem);
  // Bones come first in a pass of their own, so a slot may stand before its bone. Everything else
  // has to follow what it refers to: a skin its slots, a clip the slots it moves and the clip it
  // is like.
  for (auto& child : root.children)
    if (child.tag == "bone") reader.bone(child, -1);
  for (auto& child : root.children) {
    if (child.tag == "slot")
      reader.slot(child);
    else if (child.tag == "skin")
      reader.skin(child);
    else if (child.tag == "clip")
      reader.clip(child);
    else if (child.tag != "bone")
      problem(child, fmt::format("a puppet has no <{}>", child.tag));
  }
  base = reader.base;
}

}  // namespace engine
