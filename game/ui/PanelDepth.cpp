/*
 * Gives every open panel its drawing order through one shared list, penelDepthList, whose last
 * entry is the topmost panel. UpdatePanel takes the panel's own entry out, continues above the
 * last one left, places panels, particles and puppets below its node, and enters itself again at
 * the end. Parts made later are placed relative to currentDepth, so UpdatePanel has to run before
 * them.
 */
#include "game/ui/PanelDepth.h"

#include "engine/motion/Particles.h"
#include "engine/puppets/Puppet.h"
#include "engine/widgets/Panel.h"
#include "game/core/Game.h"

namespace {

/// The depth that each open panel was given last, in the order of their openings.
struct Taken {
  // Not owned: a panel must take its entry out before it is destroyed, or ClearAllPanelDepth calls
  // a dead one.
  PanelDepth* panel;
  int depth;
};
std::vector<Taken> penelDepthList;
FORGET([] { penelDepthList.clear(); });

/// Rows and effects from a pool may have gone to another panel since.
template <class T>
void keepOwn(std::vector<Ref<T>>& list, const Node& panel) {
  std::erase_if(list, [&](auto& one) { return !one || !one->node().below(panel); });
}

template <class T>
void addOnce(std::vector<Ref<T>>& list, const std::vector<Ref<T>>& more) {
  for (auto& one : more)
    if (std::find(list.begin(), list.end(), one) == list.end()) list.push_back(one);
}

}  // namespace

void PanelDepth::ClearAllPanelDepth() {
  // The list is emptied first because UpdatePanel appends to it while this loop runs over the old
  // entries.
  for (Taken& taken : std::exchange(penelDepthList, {})) taken.panel->UpdatePanel();
}

Layer PanelDepth::LayerName() const {
  switch (isPanelType) {
    case PanelType::Bottom:
      return Layer::UIBottom;
    case PanelType::TopView:
      return Layer::UiTop;
    default:
      return Layer::UI;
  }
}

void PanelDepth::Place(engine::Panel& panel, int depth) {
  panel.layer = LayerName();
  panel.order = depth;
}

void PanelDepth::Place(Drawable& particles) {
  particles.layer = LayerName();
  particles.order = currentDepth() + 1;
}

void PanelDepth::PlacePuppets(Node& object) {
  for (auto& puppet : object.findAll<Puppet>()) Place(*puppet);
}

void PanelDepth::UpdatePanel() {
  RemovePanelDepth();
  if (panelAllList.empty()) panelAllList = FindUiPanelList(node());
  keepOwn(panelAllList, node());
  // With an empty list three panels get 1, 2 and 3, each plus the panel type; 3 is kept, and the
  // next panel to open starts at 53.
  int next = penelDepthList.empty() ? 1 : penelDepthList.back().depth + addPanelDepthSize;
  for (auto& panel : panelAllList) Place(*panel, next++ + int(isPanelType));
  panelCurrentDepth = panelAllList.empty() ? next : next - 1;

  if (particleList.empty()) particleList = node().findAll<Particles>();
  keepOwn(particleList, node());
  for (auto& particles : particleList) Place(*particles);
  PlacePuppets(node());
  penelDepthList.push_back({this, panelCurrentDepth});
}

void PanelDepth::RemovePanelDepth() {
  std::erase_if(penelDepthList, [this](auto& taken) { return taken.panel == this; });
  panelCurrentDepth = -1;
  addDepth = 1;
}

std::vector<Ref<engine::Panel>> PanelDepth::FindUiPanelList(Node& object) {
  auto found = object.findAll<engine::Panel>();
  // Stable, so panels of equal depth keep the order in which they were found.
  std::stable_sort(found.begin(), found.end(), [](auto& a, auto& b) { return a->depth() < b->depth(); });
  return found;
}

std::vector<Ref<Particles>> PanelDepth::FindChildParticleSystem(Node& object) {
  auto found = object.findAll<Particles>();
  addOnce(particleList, found);
  return found;
}

void PanelDepth::setChildAddPanelDepthControl(Node& object) {
  auto found = FindUiPanelList(object);
  // addDepth runs on over several calls until UpdatePanel or RemovePanelDepth sets it back to 1.
  for (auto& panel : found) Place(*panel, currentDepth() + addDepth++);
  addOnce(panelAllList, found);
}

void PanelDepth::setChildAddParticleDepthControl(Node& object) {
  for (auto& particles : FindChildParticleSystem(object)) Place(*particles);
  PlacePuppets(object);
}

void PanelDepth::RemoveChildParticle(Node* object) {
  std::erase_if(particleList,
                [&](auto& particles) { return !particles || (object && particles->node().below(*object)); });
}
