/*
 * Moves the battle's camera and lays the landscape so that it fills the view wherever the camera
 * looks. BackGroundSet sorts the landscape's children into layers and copies those that must
 * repeat; MoveCamera and Follow shift the camera. Both ways lead to Settle, which works out each
 * place from the present view alone, so jumps in either direction need no history.
 */
#include "game/battle/march/ScrollingField.h"

#include <algorithm>
#include <cmath>

#include "engine/templates/Templates.h"
#include "engine/widgets/Widget.h"
#include "game/battle/MainBattle.h"

namespace {

constexpr std::size_t nearPieces = 3, pieces = 5;
constexpr float strikesLandAt = 0.8f;  // of half the view
constexpr float height = -10;          // of the camera over the field

}  // namespace

ScrollingField::ScrollingField(MainBattle& of) : battle(of) { of.scrollingField = this; }

void ScrollingField::Clear() {
  for (Layer& layer : layers) layer.strips.clear();
  others.clear();
  landscape.reset();
}

// --- The camera ------------------------------------------------------------------------------------------------------

float ScrollingField::CameraX() const {
  return battle.MainCamera ? battle.MainCamera->node().worldPosition().x : battle.cameraPosition.x;
}

void ScrollingField::MoveCamera(float x) {
  // cameraWidth is half the view. At a camera position of 50 and a cameraWidth of 15 the lines lie
  // at 65 and 62.
  battle.BarricadePosition = battle.cameraPosition.x + battle.cameraWidth;
  battle.BombingPosition = battle.cameraPosition.x + battle.cameraWidth * strikesLandAt;
  if (battle.MainCamera) battle.MainCamera->node().setPosition({x, battle.cameraPosition.y, height});
  if (landscape && View() != settledFor) Settle();
}

void ScrollingField::Follow(float x, float part) {
  float from = CameraX();
  // The clamp keeps a high time scale from overshooting: a part of 0.1 at double speed covers 0.2
  // of the way, and no more than the whole.
  MoveCamera(from + (x - from) * std::clamp(part * battle.TimeScale(), 0.f, 1.f));
}

// --- The landscape ---------------------------------------------------------------------------------------------------

void ScrollingField::BackGroundSet(int mapID) {
  battle.BackGroundSet(mapID);
  Node* now = battle.BackGroundObj.get();
  // The same landscape is only settled again; laying it twice would copy its pieces twice.
  if (now == landscape.get()) return Settle();
  Clear();
  if (!now) return;
  landscape = now;
  // This list is taken before Lay adds copies under the same parent, so no copy is laid as a piece
  // of its own.
  std::vector<Ref<Node>> parts = now->children();
  auto* widest = parts.size() < pieces ? nullptr : parts[nearPieces - 1]->get<engine::Widget>();
  // Without five pieces or a width to repeat by, everything rides along with the camera.
  if (!widest) {
    log::error("the landscape {} has no five pieces to scroll", now->name());
    others = std::move(parts);
    return Settle();
  }
  width = widest->width();
  // Pieces 0 to 2 go to layer 0, piece 3 to layer 1, piece 4 to layer 2; the rest join the others.
  for (std::size_t i = 0; i < parts.size(); i++)
    if (i < pieces)
      Lay(*parts[i], layers[i < nearPieces ? 0 : i + 1 - nearPieces]);
    else
      others.push_back(parts[i]);
  Settle();
}

/// As many as the widest view needs at any place.
void ScrollingField::Lay(Node& piece, Layer& layer) {
  auto& strip = layer.strips.emplace_back();
  strip.push_back(&piece);
  // A layer that goes all the way with the camera needs no copy. Otherwise a cameraWidth of 15 and
  // a width of 10 give 3 + 2 = 5 pieces.
  int count = layer.goesAlong == 1 ? 1 : int(2 * battle.cameraWidth / width) + 2;
  for (int i = 1; i < count; i++)
    if (Node* copy = battle.world().part<Templates>().copy(piece, piece.parent())) strip.push_back(copy);
}

// The floor of 0.01 keeps Settle from dividing by a scale of 0.
Vec3 ScrollingField::View() const { return {CameraX(), std::max(landscape->scale().x, 0.01f), battle.cameraWidth}; }

void ScrollingField::Settle() {
  if (!landscape) return;
  constexpr float overlap = 0.02f;  // no line shows between two pieces
  settledFor = View();
  float x = settledFor.x, scale = settledFor.y, wide = width * scale - overlap;
  auto put = [&](Node& node, float at) {
    // Positions are local to the scaled landscape, hence the division.
    Vec3 old = node.position(), now{at / scale, old.y, old.z};
    if (old.x != now.x) node.setPosition(now);
  };
  for (auto& node : others)
    if (node) put(*node, x);
  for (Layer& layer : layers) {
    float origin = layer.goesAlong * x;
    for (auto& strip : layer.strips) {
      // Piece i takes each place whose number leaves the rest i, so that it moves only when the view has passed it.
      int count = int(strip.size());
      if (count == 1) {
        if (strip[0]) put(*strip[0], origin);
        continue;
      }
      // With x 40, cameraWidth 15, origin 0 and wide 10 the first place is 3, centred on 30.
      int first = int(std::floor((x - battle.cameraWidth - origin) / wide + 0.5f));
      // The added count lifts a negative remainder. For first 3 and count 5 this gives 2: piece 0
      // takes place 5, pieces 1 and 2 follow at 6 and 7, and pieces 3 and 4 wrap round to places 3
      // and 4.
      int after = (-first % count + count) % count;  // how many places behind the first one piece 0 lies
      for (auto& piece : strip) {
        if (piece) put(*piece, origin + float(first + after) * wide);
        if (++after == count) after = 0;
      }
    }
  }
}
