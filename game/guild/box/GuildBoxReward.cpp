/*
 * Turns a row of the box sheet into the title, description and icon that the guild's screens show,
 * looking chests up by the reward's value and other rewards by their type.
 */
#include "game/guild/box/GuildBoxReward.h"

#include "game/core/MyExtensions.h"
#include "game/guild/GuildTables.h"
#include "game/shop/tables/ArmsBox.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/sheets/SheetList.h"

GuildBoxReward::GuildBoxReward(const Excel::GuildBoxData& box)
    : item(box.TribeRewardType, box.TribeRewardValue, box.TribeRewardCount) {
  const Excel::SheetList& sheets = *Excel::SheetList::Inst;
  if (item.Type() == REWARD_TYPE::ARMS_BOX) {
    auto* chest = sheets.dic_ArmsBoxDesc->TryGetValue(item.value);
    if (!chest) return;
    title = std::string(chest->Name);
    if (!chest->ItemDesc.empty()) description = std::string(chest->ItemDesc.front());
  } else if (auto* kind = sheets.dic_rewards->TryGetValue(item.type)) {
    title = std::string(kind->name), description = std::string(kind->Description);
  }
}

void GuildBoxReward::ShowIcon(engine::Sprite& icon) const {
  const Excel::SheetList& sheets = *Excel::SheetList::Inst;
  // A chest that is not in its table gives null here and goes on to the icon of its reward type.
  // If that is missing too, the sprite stays as it was.
  if (auto* chest = item.Type() == REWARD_TYPE::ARMS_BOX ? sheets.dic_ArmsBoxDesc->TryGetValue(item.value) : nullptr)
    MyExtensions::SetNewImg(icon, *chest);
  else if (auto* kind = sheets.dic_rewards->TryGetValue(item.type))
    MyExtensions::SetNewImg(icon, *kind);
}
