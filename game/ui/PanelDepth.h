#pragma once
// Which panel covers which. All open panels share one sequence of depths; a panel's layer only lifts its own.
#include <vector>

#include "engine/draw/Canvas.h"
#include "game/core/Prelude.h"
#include "game/ui/UI_PANEL.h"

namespace engine {
class Panel;
class Particles;
class Puppet;
}  // namespace engine

class PanelDepth : public Component {
 public:
  static constexpr int addPanelDepthSize = 50;  ///< from the depth given last to the next panel's first

  /// Of what an open panel draws; also its place among the receivers of the back key.
  int currentDepth() const { return panelCurrentDepth + int(isPanelType); }
  Layer LayerName() const;

  // For parts of a screen that are made while it is open.
  void setChildAddPanelDepthControl(Node& object);  ///< its panels lie just above the screen's own
  /// Its particles and puppets are seen above the screen, below the next one.
  void setChildAddParticleDepthControl(Node& object);
  void RemoveChildParticle(Node* object = nullptr);  ///< that goes away; without one, those that are gone already
  std::vector<Ref<engine::Panel>> FindUiPanelList(Node& object);
  std::vector<Ref<Particles>> FindChildParticleSystem(Node& object);

  /// When the scene changes: depths begin at the bottom again, with those of the panels that stay open.
  static void ClearAllPanelDepth();

  PanelType isPanelType = PanelType::Normal;
  /// An open panel comes to the top of a layer.
  void Raise(PanelType layer) { isPanelType = layer, UpdatePanel(); }

 protected:
  void UpdatePanel();
  void RemovePanelDepth();
  void Forget() { panelAllList.clear(), particleList.clear(); }

 private:
  void Place(engine::Panel& panel, int depth);
  void Place(Drawable& particles);
  void PlacePuppets(Node& object);

  int panelCurrentDepth = -1;  // -1 while closed
  int addDepth = 1;
  std::vector<Ref<engine::Panel>> panelAllList;
  std::vector<Ref<Particles>> particleList;
};
