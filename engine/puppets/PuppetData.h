#pragma once
// A puppet as its file describes it, shared by all that are on the stage. NAME.puppet.xml:
//
//   <puppet unit="0.01">                                    one pixel of a picture or a place is a hundredth of a unit
//     <bone name="hip" at="0 90"> <bone name="chest" at="0 30" turn="5"/> </bone>
//     <slot name="chest" bone="chest" picture="Atlas/Hero/Chest" at="0 20" pivot="0.5 0.2"/>        back to front
//     <slot name="weapon" bone="hand" part="blade" picture="Atlas/Hero/Sword" pivot="0.5 0.1" turn="90"/>
//     <slot name="hat" bone="head" part="hat"/>              only a skin has this part
//     <slot name="mask" bone="head"/>                        empty until a clip or the game puts something there
//     <skin name="red"> <part slot="chest" color="#FF8080"/> <part slot="mask" name="mask" picture="..."/> </skin>
//     <clip name="hit" length="0.4">                         loops only when it is told to
//       <on bone="chest" turn="0 0, 0.1 -12 out, 0.4 0" move="0 0 0, 0.1 -6 0, 0.4 0 0" scale="0 1 1"/>
//       <on slot="mask" part="0 mask, 0.4 " color="0 #FFFFFF, 0.4 #FFFFFF00"/>
//       <key at="0.1" name="hit"/>
//     </clip>
//     <clip name="damaged" like="hit"/>                       the same under another name, or with more in it
//   </puppet>
//
// A slot shows one part at a time; which picture a part's name stands for is up to the skin, then to the file itself.
// What a skin's part does not say (picture, at, pivot, turn, scale, color) is as in the part that it replaces, also in
// that of a skin which it is laid over ("red,dyed"); a picture comes with its pivot, its own (data-pivot) if it states
// one. One line may stand for several slots: slot="arm hand". A slot's own shade comes on top of any part: the far arm
// is darker. aside="true" keeps outlines and fills off it: the shadow on the ground.
#include <array>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Pictures.h"
#include "engine/motion/Curve.h"
#include "engine/motion/Problem.h"

namespace engine {

/// A flat picture as it hangs on a bone.
struct Part {
  const Picture* picture = nullptr;
  Vec2 at;                 ///< where the pivot lies, in the space of the bone
  Vec2 pivot{0.5f, 0.5f};  ///< of the picture, 0 0 its lower left corner: the grip of a weapon, the joint of an arm
  Vec2 scale{1, 1};
  float turn = 0;
  Color color;
  float unit = 0.01f;  ///< per pixel of the picture

  std::array<Vec2, 4> corners() const;  ///< in the space of the bone, from the lower left one counter-clockwise
  /// The same place with another picture in its own size, held at its own pivot when it states one.
  std::shared_ptr<const Part> with(const Picture& other) const;
};

/// What the parts of the slots look like. Skins are put together by `add`; later ones win in what they say: a colour
/// alone dyes what is worn. They hold pictures of their world, so a cache of them belongs to the world too.
class Skin {
 public:
  /// What a part says itself; the rest of its looks it has from the part that it replaces.
  enum Says : unsigned { picture = 1, place = 2, pivot = 4, turn = 8, scale = 16, color = 32, everything = 63 };

  explicit Skin(std::string name) : name_(std::move(name)) {}
  const std::string& name() const { return name_; }
  void set(size_t slot, std::string part, std::shared_ptr<const Part> looks, unsigned says = everything);
  void add(const Skin& other);
  /// None when it says nothing about the part.
  std::shared_ptr<const Part> find(size_t slot, std::string_view part) const;

  struct Entry {
    size_t slot;
    std::string part;
    std::shared_ptr<const Part> looks;
    unsigned says = everything;
  };
  const std::vector<Entry>& entries() const { return entries_; }

 private:
  std::string name_;
  std::vector<Entry> entries_;
};

struct PuppetData {
  static constexpr const char* kind = "puppet";
  PuppetData(World& world, const Element& root, const Problem& problem);

  struct Bone {
    std::string name;
    int parent = -1;  ///< always an earlier one
    Vec2 at, scale{1, 1};
    float turn = 0;
  };
  struct Slot {
    std::string name;
    size_t bone = 0;
    std::string part;  ///< shown at first; empty: none
    Color shade;
    bool aside = false;  ///< no part of the figure, like its shadow: outline and fill leave it out
  };
  struct BoneMotion {
    size_t bone;
    Keys<Vec2> move, scale;
    Keys<float> turn;
  };
  struct SlotMotion {
    size_t slot;
    Keys<std::string> part;
    Keys<Color> color;
  };
  struct Key {
    std::int64_t time;  ///< nanoseconds
    std::string name;
  };
  struct Clip {
    std::string name;
    std::int64_t length = 0;
    std::vector<BoneMotion> bones;
    std::vector<SlotMotion> slots;
    std::vector<Key> keys;
    float seconds() const { return float(double(length) * 1e-9); }
  };

  float unit = 0.01f;
  std::vector<Bone> bones;
  std::vector<Slot> slots;
  std::vector<Clip> clips;
  std::shared_ptr<const Skin> base;  ///< the parts that stand in the file itself
  std::vector<std::shared_ptr<const Skin>> skins;

  const Clip* clip(std::string_view name) const;
  int bone(std::string_view name) const;  ///< -1: none
  int slot(std::string_view name) const;
  std::shared_ptr<const Skin> skin(std::string_view name) const;
  /// Of the names between commas, those that exist, put together once and then kept; none when none exists.
  std::shared_ptr<const Skin> skinOf(const std::string& names) const;
  /// Whether nobody has asked for this missing clip before: it is logged once.
  bool misses(std::string_view clip) const { return missed_.emplace(clip).second; }

 private:
  struct Reader;
  mutable std::array<std::uint8_t, 32> found_{};  // where a clip was whose name looked like this one
  mutable std::map<std::string, std::shared_ptr<const Skin>> combined_;
  mutable std::set<std::string> missed_;
};

}  // namespace engine
