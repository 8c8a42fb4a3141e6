#pragma once
#include <functional>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Button.h"
#include "game/core/Prelude.h"
#include "game/infinity/InfinityWay.h"

/// A tile of the map.
class QX_InfinityDGMapSlot_tem : public Component {
 public:
  using Click = std::function<void(int tile)>;

  void SetData(int stageTileNum, TileState tileState, int roundIndex, Click clickCallBack);
  void SetBossTile();  ///< red from afar, until it is behind the player
  bool IsNext() const { return _tileState == TileState::Next; }
  void OnClick_NextSlot();
  CLICK(QX_InfinityDGMapSlot_tem, OnClick_NextSlot);

 private:
  LINK(Button, BgTileButton);
  LINK(Node, ArrowSprite);
  LINK(Sprite, IconSprite);
  LINK(Node, MarkSprite);
  int _stageTileNum = 0;
  TileState _tileState = TileState::Disable;
  Click _nextSlotClickCallback;
};

/// A floor of the map, with all its tiles.
class QX_InfinityDGMapSlotList_tem : public Component {
 public:
  void SetData(const Excel::InfDungeonBase& tableData, const QX_InfinityDGMapSlot_tem::Click& clickCallBack);

 private:
  LINK(Label, CurentLabel);
  LINK(Label, StageNumLabel);
  LINK(Widget, BossIcon);
  LINK(Node, CurrentSpr);
  LINK(Widget, CircleSprite);
  LINK(Widget, LineSprite);
  LINKS(QX_InfinityDGMapSlot_tem,
        ItemSlots);  ///< the first three for three tiles, the second for one, the rest for two
};
