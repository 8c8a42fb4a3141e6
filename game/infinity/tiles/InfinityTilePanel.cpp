/*
 * Gives the screens behind map tiles their common flow: check the tile, offer confirm and cancel,
 * then let something be watched before closing. At most one delayed action is pending at a time,
 * and StopWatching cancels it and frees the back key.
 */
#include "game/infinity/tiles/InfinityTilePanel.h"

#include "game/account/Account.h"
#include "game/core/events/GameEventSubject.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

const Excel::InfDungeonTile* InfinityTilePanel::TileOf(const PanelData& data, int kind) {
  // Clears what an earlier showing left behind, before the tile is even looked up.
  StopWatching();
  auto* tile =
      Account::isSetInst() ? Excel::SheetList::Inst->dic_InfDungeonTile->TryGetValue(data.Get<int>(0)) : nullptr;
  if (tile && tile->TileType == kind) return tile;
  EndPanel();
  return nullptr;
}

void InfinityTilePanel::OfferChoice(ConfirmBtnControl& confirm, ConfirmBtnControl& cancel, std::function<void()> then) {
  confirm.SetText(Excel::LanguageEnum::UI_ETC_011);
  confirm.SetEventDelegate(std::move(then));
  confirm.SetEnable(true);
  cancel.SetText(LocalizationUI::GetUiText("Text_Cancel"));
  cancel.SetEventDelegate([this] { EndPanel(); });
  cancel.SetEnable(true);
}

void InfinityTilePanel::After(float wait, std::function<void()> then) {
  // A new delay replaces the one still waiting, whose action then never runs.
  later.stop();
  later = start(Wait(wait, std::move(then)));
}

Routine InfinityTilePanel::Wait(float wait, std::function<void()> then) {
  co_await seconds(wait);
  then();
}

void InfinityTilePanel::StopWatching() {
  later.stop();
  isWatched = false;
}

void InfinityTilePanel::TakeStep() { GameEventSubject::SendGameEvent(GameEventType::INFINITYDG_MAP_NEXT_TILE_MOVE); }
