/*
 * Plays clips on several tracks and draws the bones and pictures that result. Each frame moves the
 * playheads and gathers what they passed, and the actions hear of it only when all tracks have
 * moved. Whatever changes the look merely marks the pose as outdated; it is worked out when a bone
 * is asked for or the puppet is drawn. The data file is loaded on first use, which also sizes the
 * bones and slots, so methods that need them go through data() first.
 */
#include "engine/puppets/Puppet.h"

#include "engine/motion/Clipping.h"
#include "engine/motion/DataFiles.h"

namespace engine {

REGISTER_ELEMENT(Puppet, "puppet");

const PuppetData& Puppet::data() {
  if (!data_) {
    // Has to be set before the skin is put on, because setSkin() calls data() again and must find
    // it loaded.
    data_ = world().part<DataFiles<PuppetData>>().get(file);
    bones_.resize(data_->bones.size());
    slots_.resize(data_->slots.size());
    resetSlots();
    if (!skinNames.empty() && !setSkin(skinNames)) log::warning("the puppet {} has no skin {}", file, skinNames);
  }
  return *data_;
}

void Puppet::shown() {
  Drawable::shown();
  data();
  if (!firstClip.empty()) set(0, firstClip, firstLoops);
  world().part<Active<Puppet>>().join(*this);
}
void Puppet::hidden() {
  Drawable::hidden();
  world().part<Active<Puppet>>().leave(*this);
}

void Puppet::check(std::vector<std::string>& problems) {
  auto& files = world().part<DataFiles<PuppetData>>();
  for (auto& problem : files.problems(file)) problems.push_back(problem);
  auto found = files.get(file);
  if (!skinNames.empty() && !found->skinOf(skinNames))
    problems.push_back(fmt::format("{} has no skin {}", file, skinNames));
  if (!firstClip.empty() && !found->clip(firstClip))
    problems.push_back(fmt::format("{} has no clip {}", file, firstClip));
}

// --- tracks ----------------------------------------------------------------------------------------------------------

PuppetEntryRef Puppet::entry(int track, std::string_view name, const PuppetData::Clip* clip, bool loop) {
  // Stands in for a clip that was not found, so that the code which follows an entry's clip needs
  // no check for null.
  static const PuppetData::Clip nothing;
  if (!clip && data_->misses(name)) log::warning("the puppet {} has no clip {}", file, name);
  // A count of one means that only this list holds the entry. One that is on a track, still to be
  // told about or kept by a caller is not used again.
  auto free = std::find_if(entries_.begin(), entries_.end(), [](auto& one) { return one.use_count() == 1; });
  PuppetEntryRef made = free != entries_.end() ? *free : entries_.emplace_back(std::make_shared<PuppetEntry>());
  if (made->name != name) made->name = name;
  made->track = track;
  made->loop = loop && clip;
  made->speed = 1;
  if (made->data != data_) made->data = data_;
  made->clip = clip ? clip : &nothing;
  made->head = {};
  made->quietUntil = 0;
  made->ended = false;
  return made;
}

// The answer refers to the place in the track, which holds another entry once the next clip
// begins. Copy it to keep hold of this one.
const PuppetEntryRef& Puppet::set(int track, std::string_view name, bool loop) {
  auto clip = data().clip(name);
  clear(track);  // first: what played until now is used again while the processor still has it at hand
  return tracks_[size_t(track)].now = entry(track, name, clip, loop);
}

const PuppetEntryRef& Puppet::set(int track, const PuppetData::Clip& clip, bool loop) {
  clear(track);
  return tracks_[size_t(track)].now = entry(track, clip.name, &clip, loop);
}

// Queues behind what plays, or begins at once on an idle track. A loop in front of it ends with
// its running pass.
const PuppetEntryRef& Puppet::add(int track, std::string_view name, bool loop) {
  auto made = entry(track, name, data().clip(name), loop);
  auto& on = tracks_[size_t(track)];
  posed_ = false;
  return on.now ? on.waiting.emplace_back(std::move(made)) : on.now = std::move(made);
}

// Those that were still waiting get their end as well. The actions do not run from here but in the
// next advance that has time to pass.
void Puppet::clear(int track) {
  auto& on = tracks_[size_t(track)];
  if (on.now) end(on.now);
  for (auto& entry : on.waiting) end(entry);
  on.now = nullptr;
  on.waiting.clear();
  posed_ = false;
}
void Puppet::clear() {
  for (int track = 0; track < tracks; track++) clear(track);
}

std::string_view Puppet::playing(int track) const {
  auto& now = tracks_[size_t(track)].now;
  return now ? std::string_view(now->name) : std::string_view();
}

void Puppet::end(const PuppetEntryRef& entry) {
  // The flag lets each entry end only once, though both its arrival and a later clear() come
  // through here. It is set even when nobody listens.
  if (!std::exchange(entry->ended, true) && !onEnd.empty()) told_.push_back({Told::Kind::end, entry, nullptr});
}

void Puppet::next(Track& track) {
  end(track.now);
  track.now = std::move(track.waiting.front());
  track.waiting.erase(track.waiting.begin());
}

/// Most clips run at their usual speed, and rounding takes longer than all the rest of a quiet frame.
static std::int64_t scaled(std::int64_t by, float speed) { return speed == 1 ? by : std::llround(double(by) * speed); }

// Carries time left over from one clip into the next, so that a sequence does not lose part of a
// frame at each change. With 16 ms, a speed of 2 and 12 ms left in the clip, 20 of the 32 remain,
// which are 10 ms for the next entry at its own speed.
void Puppet::advance(Track& track, std::int64_t by) {
  while (track.now && by > 0) {
    PuppetEntryRef& entry = track.now;
    // A clip that is over stays on its track and holds its last pose until something waits behind
    // it.
    if (entry->head.over) {
      if (track.waiting.empty()) return;
      next(track);
      continue;
    }
    if (entry->speed <= 0) return;
    // The head moves here without regard to the quiet stretch found earlier, so that has to be
    // looked for anew.
    entry->quietUntil = 0;
    bool last = !entry->loop || !track.waiting.empty();
    std::int64_t left = entry->head.move(
        scaled(by, entry->speed), entry->clip->length, last, entry->clip->keys,
        [&](auto& key) { told_.push_back({Told::Kind::key, entry, &key.name}); },
        [&] {
          // A looping clip without length would otherwise report its completion in every frame.
          if (!entry->loop || entry->clip->length > 0) told_.push_back({Told::Kind::complete, entry, nullptr});
        });
    if (!entry->head.over) return;
    if (track.waiting.empty()) return end(entry);
    by = std::llround(double(left) / entry->speed);
    next(track);
  }
}

void Puppet::advance() {
  std::int64_t by = scaled(time().deltaNanoseconds, speed);
  if (by <= 0) return;
  // In most frames a clip passes no key and does not end.
  auto glides = [by](const Track& track) {
    PuppetEntry& entry = *track.now;
    Playhead& head = entry.head;
    std::int64_t to = head.time + scaled(by, entry.speed);
    // The short way: no key and no end lies before quietUntil, so only the time has to move.
    if (to < entry.quietUntil && entry.speed > 0) [[likely]] {
      head.time = to;
      return true;
    }
    if (head.over) return track.waiting.empty();
    // A fresh pass may have a key at its very start, which only the full move reports.
    if (head.fresh || entry.speed <= 0) return false;
    if (entry.clip->length == 0 && entry.loop && track.waiting.empty()) return true;  // it stands, as a wall does
    // Finds the next moment at which something happens. At 100 ms, with keys at 80 and 250 and a
    // length of 400, it is 250; frames that stay below it take the short way, and the one that
    // reaches it makes the full move.
    std::int64_t next = entry.clip->length;
    for (auto& key : entry.clip->keys)
      if (key.time > head.time) next = std::min(next, key.time);
    if (to >= next) return false;
    entry.quietUntil = next;
    head.time = to;
    return true;
  };
  for (auto& track : tracks_)
    if (track.now && !glides(track)) advance(track, by);
  posed_ = false;
  if (told_.empty()) return;
  // Actions may set or clear clips, which adds to told_. The swap keeps the list being read
  // unchanged, and what is added now is told in a later frame.
  std::swap(told_, telling_);
  Ref<Puppet> self(*this);
  for (size_t i = 0; i < telling_.size() && self; i++) {
    PuppetEntry& entry = *telling_[i].entry;
    switch (telling_[i].kind) {
      case Told::Kind::key:
        onKey.run("a key of a puppet", entry, *telling_[i].key);
        break;
      case Told::Kind::complete:
        onComplete.run("the end of a clip", entry);
        break;
      case Told::Kind::end:
        onEnd.run("the end of an entry", entry);
        break;
    }
  }
  telling_.clear();
}

// --- looks -----------------------------------------------------------------------------------------------------------

/// That of the skin, or else the one that stands in the file itself.
static std::shared_ptr<const Part> partOf(const Skin* skin, const Skin& base, size_t slot, std::string_view name) {
  // A slot without a name shows nothing.
  if (name.empty()) return nullptr;
  auto found = skin ? skin->find(slot, name) : nullptr;
  return found ? found : base.find(slot, name);
}

// Puts every slot back to the part its file names, as the current skin has it. Parts set one by
// one are lost.
void Puppet::resetSlots() {
  changed_ = false;
  for (size_t i = 0; i < slots_.size(); i++)
    slots_[i].looks = partOf(skin_.get(), *data_->base, i, data_->slots[i].part);
  posed_ = false;
}

void Puppet::setSkin(std::shared_ptr<const Skin> skin) {
  // Comes first because loading puts on the skin from the settings, which would otherwise replace
  // the one given here.
  data();
  if (skin == skin_ && !changed_) return;  // one that comes from a pool wears it still
  skin_ = std::move(skin);
  resetSlots();
}

// Answers false for a skin that is not found and leaves the look as it was.
bool Puppet::setSkin(const std::string& names) {
  auto found = data().skinOf(names);
  if (found) setSkin(found);
  return found != nullptr;
}

std::shared_ptr<const Part> Puppet::part(std::string_view slot, std::string_view name) {
  int at = data().slot(slot);
  return at < 0 ? nullptr : partOf(skin_.get(), *data_->base, size_t(at), name);
}
std::shared_ptr<const Part> Puppet::part(std::string_view slot) {
  int at = data().slot(slot);
  return at < 0 ? nullptr : slots_[size_t(at)].looks;
}

// A name that neither the skin nor the file has leaves the slot empty.
void Puppet::setPart(std::string_view slot, std::string_view name) { setPart(slot, part(slot, name)); }
void Puppet::setPart(std::string_view slot, std::shared_ptr<const Part> looks) {
  int at = data().slot(slot);
  if (at < 0) return;
  // This is the look at rest: a clip with part keys for the slot covers it for as long as it is on
  // a track.
  slots_[size_t(at)].looks = std::move(looks);
  posed_ = false;
  changed_ = true;
}

// --- the pose --------------------------------------------------------------------------------------------------------

Vec2 Puppet::bonePlace(int bone) {
  pose();
  // Within the puppet: the transform of the node is not in it.
  return bones_[size_t(bone)].place.position().flat();
}

// Writes over what is there instead of blending, and only where the clip has keys. Moves and turns
// are added to the setup and scales multiply it: a turn of 15 on a bone set up at 30 gives 45, a
// scale of 0.5 on 2 gives 1.
void Puppet::apply(const PuppetEntry& entry) {
  float time = entry.time();
  for (auto& motion : entry.clip->bones) {
    Bone& bone = bones_[motion.bone];
    const PuppetData::Bone& setup = data_->bones[motion.bone];
    if (!motion.move.empty()) bone.at = setup.at + motion.move.at(time);
    if (!motion.turn.empty()) bone.turn = setup.turn + motion.turn.at(time);
    if (!motion.scale.empty()) {
      Vec2 by = motion.scale.at(time);
      bone.scale = {setup.scale.x * by.x, setup.scale.y * by.y};
    }
  }
  for (auto& motion : entry.clip->slots) {
    Slot& slot = slots_[motion.slot];
    if (!motion.color.empty()) slot.color = motion.color.at(time) * data_->slots[motion.slot].shade;
    if (motion.part.empty()) continue;
    // The last key at or before the time wins, and before the first key its name holds already.
    // With a at 0.1, b at 0.2 and c at 0.5, a time of 0.3 shows b and 0.05 shows a. The keys must
    // be in time order.
    const std::string* name = &motion.part.keys.front().value;
    for (auto& key : motion.part.keys)
      if (key.time <= time) name = &key.value;
    auto found = skin_ ? skin_->find(motion.slot, *name) : nullptr;
    if (!found) found = data_->base->find(motion.slot, *name);
    slot.shown = found.get();  // the skin keeps it
  }
}

/// Only when somebody looks: a run without a window asks for few bones and few frames.
void Puppet::pose() {
  data();
  if (posed_) return;
  posed_ = true;
  // Everything starts from the setup again, since a clip touches only what it has keys for; values
  // of a clip that is gone would otherwise stay.
  for (size_t i = 0; i < bones_.size(); i++) {
    auto& setup = data_->bones[i];
    bones_[i].at = setup.at;
    bones_[i].scale = setup.scale;
    bones_[i].turn = setup.turn;
  }
  for (size_t i = 0; i < slots_.size(); i++) {
    slots_[i].shown = slots_[i].looks.get();
    slots_[i].color = data_->slots[i].shade;
  }
  // In track order, so a higher track wins where two move the same thing.
  for (auto& track : tracks_)
    if (track.now) apply(*track.now);
  // One pass is enough only if each parent stands before its children in the file's list, since
  // its place must be finished when theirs is multiplied by it.
  for (size_t i = 0; i < bones_.size(); i++) {
    Bone& bone = bones_[i];
    bone.place = Transform::of({bone.at.x, bone.at.y, 0}, bone.turn, {bone.scale.x, bone.scale.y, 1});
    if (int parent = data_->bones[i].parent; parent >= 0) bone.place = bones_[size_t(parent)].place * bone.place;
  }
}

void Puppet::draw(Canvas& canvas) {
  static constexpr std::uint16_t corners[] = {0, 1, 2, 0, 2, 3};
  static constexpr Vec2 picture[] = {{0, 0}, {1, 0}, {1, 1}, {0, 1}};
  pose();
  PixelEffect looks = effect;
  // A clip region set on the effect itself goes first; otherwise puppets in the UI layers take
  // that of the nearest window above.
  if (layer >= Layer::UIBottom && !looks.clip)
    if (auto window = node().findUp<Clipping>()) looks.clip = window->shownRegion();
  const Transform& place = node().transform();
  // Differs from what any slot states, so the first one drawn sets the effect. After that it is
  // set only where neighbours differ, and slots that are skipped do not count.
  int aside = -1;
  for (size_t i = 0; i < slots_.size(); i++) {
    const PuppetData::Slot& slot = data_->slots[i];
    const Part* part = slots_[i].shown;
    Color color = slots_[i].color * tint;
    if (!part || color.a <= 0) continue;
    if (std::exchange(aside, slot.aside) != slot.aside) {
      // Slots set aside keep only the grey and the clipping of the puppet's effect.
      PixelEffect plain;
      plain.grey = looks.grey;
      plain.clip = looks.clip;
      canvas.effect(slot.aside ? plain : looks);
    }
    color = color * part->color;
    const Transform& bone = bones_[slot.bone].place;
    std::array<Vec2, 4> at = part->corners();
    Vertex vertices[4];
    // Corners are placed within the puppet by their bone; the node's transform goes to the canvas
    // separately.
    for (size_t corner = 0; corner < 4; corner++) vertices[corner] = {bone * at[corner], picture[corner], color};
    canvas.triangles(part->picture, place, vertices, corners);
  }
}

}  // namespace engine
