/*
 * Draws the infinity dungeon's map one floor at a time. The floor component reads its table row,
 * compares the floor with the player's progress, asks InfinityWay for the state of each tile and
 * passes that state on to the tile components, which turn it into picture, opacity and markers.
 * The click callback is handed down the same way and comes back with the tile's number within its
 * floor. SetBossTile must follow SetData, since it reads the state stored there and replaces the
 * picture chosen there.
 */
#include "game/infinity/screens/QX_InfinityDGMapSlot_tem.h"

#include "game/account/Account.h"
#include "game/core/MyExtensions.h"
#include "game/infinity/InfinityDGControl.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_InfinityDGMapSlot_tem);
REGISTER_COMPONENT(QX_InfinityDGMapSlotList_tem);

using Excel::SheetList;
using Text = Excel::LanguageEnum;

// --- a tile ----------------------------------------------------------------------------------------------------------

void QX_InfinityDGMapSlot_tem::SetData(int stageTileNum, TileState tileState, int roundIndex, Click clickCallBack) {
  auto* tile = SheetList::Inst->dic_InfDungeonTile->TryGetValue(roundIndex);
  node().setActive(true);
  _stageTileNum = stageTileNum;
  _tileState = tileState;
  // Without a table row the callback is dropped, so OnClick_NextSlot has nothing to call.
  _nextSlotClickCallback = tile ? std::move(clickCallBack) : Click();
  ArrowSprite->setActive(tile && tileState == TileState::Next);
  MarkSprite->setActive(tile && tileState == TileState::Current);
  IconSprite->node().setActive(tile);
  BgTileButton->setEnabled(tile && tileState == TileState::Next);
  if (!tile) return;
  MyExtensions::SetNewImg(*IconSprite, tile->TileIconAtlas, tile->TileIconName);
  float alpha = tileState == TileState::Disable ? 0.5f : 1;
  BgTileButton->setAlpha(alpha), IconSprite->setAlpha(alpha);
  // Indexed by the value of TileState: the entries must stay in the order of the enum, and a new
  // state needs a picture here.
  const char* pictures[] = {"Icon_Tile_B", "Icon_Gemslot", "Icon_Gemslot", "Icon_Tile_Y", "Icon_Tile_S"};
  BgTileButton->setPicture(pictures[std::size_t(tileState)]);
}

void QX_InfinityDGMapSlot_tem::SetBossTile() {
  if (_tileState == TileState::Next || _tileState == TileState::Wait) BgTileButton->setPicture("Icon_Tile_R");
}

void QX_InfinityDGMapSlot_tem::OnClick_NextSlot() {
  if (_nextSlotClickCallback) _nextSlotClickCallback(_stageTileNum);
}

// --- a floor ---------------------------------------------------------------------------------------------------------

void QX_InfinityDGMapSlotList_tem::SetData(const Excel::InfDungeonBase& tableData,
                                           const QX_InfinityDGMapSlot_tem::Click& clickCallBack) {
  const InfinityDGControl& dungeon = *Account::Inst->InfinityDG;
  // The number of recorded floors is also the Stage the player stands on: with 4 records, floor 4
  // is marked as current and floors 0 to 3 are drawn at half opacity.
  int here = dungeon.StageRecordCount();
  bool isHere = tableData.Stage == here, isBoss = tableData.IsBoss(),
       isEnd = tableData.TileAt(1) == InfinityDGControl::EndTileIndex;
  StageNumLabel->setText(tableData.Stage == 0 ? LocalizationUI::GetUiText(Text::InfDungeon_UTC_027)
                         : isEnd              ? LocalizationUI::GetUiText(Text::InfDungeon_UTC_028)
                                              : std::to_string(tableData.Stage));
  CurentLabel->setText(StageNumLabel->text());
  StageNumLabel->node().setActive(!isHere);
  CurentLabel->node().setActive(isHere);
  CurrentSpr->setActive(isHere);
  BossIcon->node().setActive(isBoss);
  CircleSprite->node().setActive(!isBoss);
  LineSprite->node().setActive(!isEnd);
  for (Widget* part : {static_cast<Widget*>(StageNumLabel.get()), BossIcon.get(), CircleSprite.get(), LineSprite.get()})
    part->setAlpha(tableData.Stage < here ? 0.5f : 1);

  // A floor fills at most three of its slots, so whatever an earlier SetData has shown must be
  // hidden first.
  for (auto& slot : ItemSlots) slot->node().setActive(false);
  InfinityWay way(*SheetList::Inst->dic_InfDungeonBase, dungeon);
  // Index of the first slot for one, two and three tiles. With two tiles, tile 1 goes to slot 3 +
  // 1 - 1 = 3 and tile 2 to slot 4. A count outside 1 to 3 has no entry, so such a floor returns
  // with its slots hidden.
  const std::size_t first[] = {1, 3, 0};
  if (tableData.RoundCount < 1 || tableData.RoundCount > 3) return;
  for (int tile = 1; tile <= tableData.RoundCount; tile++) {
    auto& slot = ItemSlots[first[tableData.RoundCount - 1] + std::size_t(tile) - 1];
    slot->SetData(tile, way.StateOf(tableData, tile), tableData.TileAt(tile), clickCallBack);
    if (isBoss) slot->SetBossTile();
  }
}
