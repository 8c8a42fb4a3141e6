#pragma once
#include <functional>

#include "game/infinity/InfinityTables.h"
#include "game/ui/BasePanel.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// The base of all screens that a tile opens: UICtrl::Inst->ShowPanel(id, {tile's row}). Whatever such a screen gives
/// and costs happens in the frame in which the player confirms it, together with his step. What follows is only to be
/// watched; the back key waits for it, and nothing of it outlives the screen.
class InfinityTilePanel : public BasePanel {
 public:
  bool BackButtonControl() override { return isWatched || BasePanel::BackButtonControl(); }
  bool ignoreVolumeDown() const override { return true; }
  void ChildClearObj() override { StopWatching(); }

 protected:
  /// None, and the panel has closed, when there is no such tile, or it is of another kind.
  const Excel::InfDungeonTile* TileOf(const PanelData& data, int kind);
  /// "Confirm" does what the tile is for, "Cancel" leads back to the map.
  void OfferChoice(ConfirmBtnControl& confirm, ConfirmBtnControl& cancel, std::function<void()> then);
  /// From now on the back key waits.
  void Watch() { isWatched = true; }
  /// `then` runs unless the panel has closed before.
  void After(float wait, std::function<void()> then);
  void StopWatching();
  /// The map goes on to this tile, and saves.
  static void TakeStep();

 private:
  Routine Wait(float wait, std::function<void()> then);
  RoutineHandle later;
  bool isWatched = false;
};
