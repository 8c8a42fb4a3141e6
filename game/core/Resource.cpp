#include "game/core/Resource.h"

#include <set>
#include <unordered_map>
#include <vector>

#include "engine/templates/Templates.h"
#include "game/battle/units/InGameFont.h"
#include "game/core/Game.h"
#include "game/ui/ParticleLifeCycle.h"

namespace {

// Seen in place of a template that is missing.
constexpr std::string_view standIn = "Effects/Common/eff_dia";

/// Parked instances of all pools wait under one inactive root, which outlives the scenes.
Ref<Node> terminatedParent;
bool firstCall = false;  // the root was made; when it is gone since, the world is ending

struct Item {
  std::string name, postfix;
  std::vector<Ref<Node>> available;  // the one that waits longest is taken first
  std::vector<Ref<Node>> inUse;      // in the order in which they were handed out
  size_t currentCount = 0;           // whose turn it is in a capped pool
  int revision = 0;                  // of the template file
  double lookedAt = -1;              // when the file was last asked for it

  explicit Item(std::string_view path) : name(path), postfix(path.substr(path.rfind('/') + 1)) {}
  Node* Get(Node* BaseParent, ResourceState state, int maxItemCount);
  Node* Reused(int maxItemCount);
  void Free(Node& po, ObjectID& id, bool bTerminated);
  void FlushAllObject();
};

/// So that a pool is found without a copy of its name.
struct Hash : std::hash<std::string_view> {
  using is_transparent = void;
};
using Pools = std::unordered_map<std::string, Item, Hash, std::equal_to<>>;
Pools keptPools, scenePools;
std::set<std::string, std::less<>> missing;  // each path is logged once
FORGET([] {
  keptPools.clear();
  scenePools.clear();
  missing.clear();
  terminatedParent.reset();
  firstCall = false;
});

Item* poolOf(const ObjectID& id) {
  Pools& pools = id.isRemoveSceneLoad ? scenePools : keptPools;
  auto found = pools.find(id.Name);
  return found == pools.end() ? nullptr : &found->second;
}

Node* Item::Reused(int maxItemCount) {
  while (maxItemCount >= 1 && inUse.size() >= size_t(maxItemCount)) {
    if (currentCount >= inUse.size()) currentCount = 0;
    Ref<Node> instance = inUse[currentCount];
    if (instance && instance->active()) {
      currentCount++;
      if (auto* effect = instance->get<ParticleLifeCycle>()) effect->ViewEffect();
      return instance.get();
    }
    inUse.erase(inUse.begin() + std::ptrdiff_t(currentCount));
  }
  return nullptr;
}

Node* Item::Get(Node* BaseParent, ResourceState state, int maxItemCount) {
  if (Node* instance = Reused(maxItemCount)) return instance;

  auto& templates = Game::World().part<Templates>();
  // Monsters, shots and numbers come by the dozen, and a look at the files takes as long as a birth.
  constexpr double seconds = 5;
  double now = Game::World().time().real;
  if (state == ResourceState::Popup || lookedAt < 0 || now - lookedAt >= seconds) {
    revision = templates.revision(name);
    lookedAt = now;
  }
  Ref<Node> instance;
  while (!available.empty() && !instance) {
    instance = std::exchange(available.front(), nullptr);
    available.erase(available.begin());
    if (!instance) continue;
    ObjectID* id = instance->get<ObjectID>();
    id->isParked = false;
    if (id->revision != revision) instance->destroy();
  }
  if (instance) {
    inUse.push_back(instance);
    instance->setParent(BaseParent);
  } else {
    instance = templates.make(name, BaseParent);
    if (!instance) return nullptr;
    instance->setTag(nameOf(state));
    instance->rename(postfix);
    ObjectID& id = instance->add<ObjectID>();
    id.Name = name;
    id.isRemoveSceneLoad = state == ResourceState::LeaveSceneAfterRemove;
    id.revision = revision;
    inUse.push_back(instance);
  }
  instance->setActive(true);
  instance->setPosition({});
  instance->setScale({1, 1, 1});
  return instance.get();
}

void Item::Free(Node& po, ObjectID& id, bool bTerminated) {
  std::erase(inUse, &po);
  if (bTerminated || (firstCall && !terminatedParent)) return po.destroy();
  if (id.isParked) return;
  id.isParked = true;  // first: what the deactivation calls may release it once more
  if (auto* effect = po.get<ParticleLifeCycle>()) effect->ForgetActions();
  po.setActive(false);
  if (!terminatedParent) {
    terminatedParent = Game::World().make("TerminatedParent");
    terminatedParent->setActive(false);
    terminatedParent->keepAcrossScenes();
    firstCall = true;
  }
  po.setParent(terminatedParent.get());
  available.emplace_back(po);
}

void Item::FlushAllObject() {
  for (auto& instance : std::exchange(available, {}))
    if (instance) instance->destroy();
  for (auto& instance : std::exchange(inUse, {}))
    if (instance) instance->destroy();
  currentCount = 0;
}

}  // namespace

const char* nameOf(ResourceState state) {
  static constexpr const char* names[] = {"LeaveSceneAfterRemove", "Popup", "PoolObject", "InGameUnit"};
  return names[int(state)];
}

void ObjectID::destroyed() {
  if (Item* pool = poolOf(*this)) std::erase(pool->inUse, &node());
}

Node* Resource::LoadResource(std::string_view name, ResourceState state, Node* BaseParent, int maxItemCount) {
  Pools& pools = state == ResourceState::LeaveSceneAfterRemove ? scenePools : keptPools;
  auto found = pools.find(name);
  if (found == pools.end()) {
    if (!Game::World().part<Templates>().has(name)) {
      if (missing.emplace(name).second) log::warning("there is no template {}", name);
      return name == standIn ? nullptr : LoadResource(standIn, state, BaseParent);
    }
    found = pools.emplace(name, Item(name)).first;
  }
  return found->second.Get(BaseParent, state, maxItemCount);
}

bool Resource::Release(Node* go, bool bTerminated) {
  ObjectID* id = go && !go->gone() ? go->get<ObjectID>() : nullptr;
  Item* pool = id ? poolOf(*id) : nullptr;
  if (!pool) return false;
  pool->Free(*go, *id, bTerminated);
  return true;
}

void Resource::FlushPrefabsWhenSceneChanged() {
  for (auto& [name, pool] : scenePools) pool.FlushAllObject();
}

void Resource::Clear() {
  InGameFont::AllReleaseFont();  // while its figures still find their pools
  keptPools.clear();
  scenePools.clear();
  if (terminatedParent) terminatedParent->destroy();
  terminatedParent.reset();
  firstCall = false;
}

Resource::Count Resource::Counts(bool sceneScoped) {
  Count count;
  for (auto& [name, pool] : sceneScoped ? scenePools : keptPools) {
    count.pools++;
    count.parked += pool.available.size();
    count.inUse += pool.inUse.size();
  }
  return count;
}
