#pragma once
// A figure of flat pictures on bones: <puppet file="spine/hero" skin="red" clip="idle"/>. What it consists of and what
// it can play stands in PuppetData.h.
#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Canvas.h"
#include "engine/motion/Actions.h"
#include "engine/motion/Active.h"
#include "engine/motion/Playhead.h"
#include "engine/motion/Tinted.h"
#include "engine/puppets/PuppetData.h"
#include "engine/templates/Templates.h"

namespace engine {

/// One playing of one clip. It stays readable as long as somebody holds it.
struct PuppetEntry {
  std::string name;  ///< of the clip, also when the puppet has none of that name: then it is over at its first advance
  int track = 0;
  bool loop = false;  ///< switched off while it plays, the running pass is the last
  float speed = 1;    ///< on top of the puppet's
  float length() const { return clip->seconds(); }
  float time() const { return float(double(head.time) * 1e-9); }  ///< within the running pass
  bool over() const { return head.over; }

 private:
  friend class Puppet;
  std::shared_ptr<const PuppetData> data;
  const PuppetData::Clip* clip = nullptr;
  Playhead head;
  std::int64_t quietUntil = 0;  // no key and no end lies before this moment of the running pass; 0: not known
  bool ended = false;
};
using PuppetEntryRef = std::shared_ptr<PuppetEntry>;

/// Time goes on once a frame, by frame time x speed x the entry's speed, and only then the puppet tells what happened:
///  - key: everything that lies between the last moment and this one, in time order, a key at 0 in the first advance;
///  - complete: at the end of a clip that does not loop, after its keys, and at the end of each pass of one that does;
///  - end: once for each entry, when it is replaced or cleared, or right after complete when nothing waits behind it.
/// The pose is set before; whatever the first listener does, the others hear of the rest of that advance too.
class Puppet : public Drawable, public Tinted, public Checked {
 public:
  static constexpr Step step = Step::puppets;
  static constexpr int tracks = 2;

  SETTING(std::string, file, "");
  SETTING_AS(std::string, skinNames, "skin", "");  ///< at the start; several are put together, the later one wins
  SETTING_AS(std::string, firstClip, "clip", "");  ///< plays on track 0 whenever the node is activated
  SETTING_AS(bool, firstLoops, "loop", true);
  SETTING(float, speed, 1);  ///< 0 stops it
  SETTING_AS(Color, tint, "color", Color::white());
  PixelEffect effect;  ///< outline (around the whole figure), fill, grey, clip

  // Tracks. The pose is what the file says, changed by track 0, then by track 1.
  // What they answer stands until the track changes: copy it to keep the entry.
  /// Replaces what plays and waits on the track.
  const PuppetEntryRef& set(int track, std::string_view clip, bool loop);
  const PuppetEntryRef& set(int track, const PuppetData::Clip& clip, bool loop);  ///< one that `data` has
  /// Waits behind it; a clip that loops leaves at the end of its running pass.
  const PuppetEntryRef& add(int track, std::string_view clip, bool loop);
  void clear(int track);
  void clear();
  /// Also when it is over and its last pose stays; none before the first and after a clear.
  PuppetEntryRef current(int track = 0) const { return tracks_[size_t(track)].now; }
  std::string_view playing(int track = 0) const;

  // Listeners may come and go at any time.
  Actions<PuppetEntry&, const std::string&> onKey;
  Actions<PuppetEntry&> onComplete, onEnd;

  // Looks.
  const PuppetData& data();
  const std::shared_ptr<const Skin>& skin() const { return skin_; }
  /// Puts the slots back to what the file says, too. None: the file's own parts.
  void setSkin(std::shared_ptr<const Skin> skin);
  bool setSkin(const std::string& names);  ///< false and nothing changed when it has none of them
  /// Until the next skin; clips may still change it. An empty name empties the slot.
  void setPart(std::string_view slot, std::string_view part);
  /// Any picture, in place of what the slot shows: `setPart("weapon", puppet.part("weapon")->with(picture))`.
  void setPart(std::string_view slot, std::shared_ptr<const Part> looks);
  /// What a slot shows now, or would show under that name; none when it is empty.
  std::shared_ptr<const Part> part(std::string_view slot);
  std::shared_ptr<const Part> part(std::string_view slot, std::string_view name);

  // Bones, as they stand now.
  int bone(std::string_view name) { return data().bone(name); }  ///< -1: there is none
  Vec2 bonePlace(int bone);                                      ///< in the puppet

  Color color() const override { return tint; }
  void setColor(Color color) override { tint = color; }
  void shown() override;
  void hidden() override;
  void draw(Canvas& canvas) override;
  void check(std::vector<std::string>& problems) override;
  void advance();

 private:
  struct Track {
    PuppetEntryRef now;
    std::vector<PuppetEntryRef> waiting;
  };
  struct Told {
    enum class Kind { key, complete, end } kind;
    PuppetEntryRef entry;
    const std::string* key;
  };
  struct Bone {
    Vec2 at, scale;
    float turn;
    Transform place;  // in the puppet
  };
  struct Slot {
    std::shared_ptr<const Part> looks;  // without the clips
    const Part* shown = nullptr;        // with them
    Color color;
  };

  PuppetEntryRef entry(int track, std::string_view name, const PuppetData::Clip* clip, bool loop);
  void advance(Track& track, std::int64_t by);
  void next(Track& track);
  void end(const PuppetEntryRef& entry);
  void resetSlots();
  void pose();
  void apply(const PuppetEntry& entry);

  std::shared_ptr<const PuppetData> data_;
  std::shared_ptr<const Skin> skin_;
  std::array<Track, tracks> tracks_;
  std::vector<PuppetEntryRef> entries_;  // all that were ever needed at once, used again when nobody holds them
  std::vector<Told> told_, telling_;
  std::vector<Bone> bones_;
  std::vector<Slot> slots_;
  bool posed_ = false;
  bool changed_ = true;  // a slot looks otherwise than file and skin say
};

}  // namespace engine
