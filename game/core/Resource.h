#pragma once
// Everything visible that comes and goes is taken from a pool and given back to it, one pool for each resource path.
//
//   Node* effect = Resource::LoadResource(path, ResourceState::PoolObject, parent);   // may be none
//   ...
//   Resource::Release(effect);
#include <cstdint>
#include <string>
#include <string_view>

#include "game/core/Prelude.h"

namespace engine {
struct Clip;
using ClipPtr = std::shared_ptr<const Clip>;
}  // namespace engine

/// The scope of a pooled object. The member names are also the tags by which the scene switch finds the objects.
enum class ResourceState : int {
  LeaveSceneAfterRemove = 0,  ///< goes with the scene, and so does what waits in its pool
  Popup = 1,                  ///< a panel; the scene switch closes it
  PoolObject = 2,             ///< returns to its pool when the scene changes
  InGameUnit = 3,             ///< an object of the battle; clears itself when the scene changes
};
const char* nameOf(ResourceState state);

/// On every pooled instance: the pool that it belongs to.
class ObjectID : public Component {
 public:
  std::string Name;
  bool isRemoveSceneLoad = false;  ///< of a pool that goes with the scene
  bool isParked = false;           ///< waits in its pool
  int revision = 0;                ///< of the template file that it was made from
  void destroyed() override;
};

class Resource {
 public:
  /// An instance of the template at the path, active, at the parent's origin in its own size. A pool with a cap hands
  /// out those in use again, in turn and unchanged, instead of making more. Without such a template there comes a
  /// visible stand-in, and without that nothing.
  static Node* LoadResource(std::string_view name, ResourceState state, Node* BaseParent, int maxItemCount = 0);
  /// Gives an instance back, or destroys it. False when it belongs to no pool; one that waits there already stays.
  static bool Release(Node* go, bool bTerminated = false);

  // Sounds, by their id in the sound table or by their resource path. None while the player has them switched off.
  static ClipPtr LoadAudioClip(int idx);
  static ClipPtr LoadAudioClip(std::string_view name);
  /// Plays one as an effect. `ignoreVolumeDown`: in full, even while all sound is lowered.
  static void LoadAudioClip(int idx, bool ignoreVolumeDown);
  static void LoadAudioClip(int idx, float volume, bool ignoreVolumeDown);

  static void FlushPrefabsWhenSceneChanged();  ///< destroys the instances that go with the scene
  static void Clear();                         ///< forgets every pool

  struct Count {
    size_t pools = 0, parked = 0, inUse = 0;
  };
  static Count Counts(bool sceneScoped);
};
