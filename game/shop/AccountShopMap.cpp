/*
 * Keeps the owned boosts by id and derives from them the groups of running ones by kind, which the
 * queries read. Loading first converts old entries, then groups. Groups are rebuilt only as a
 * whole: whoever adds or extends a boost calls ResetShopBuff afterwards, and UpdateTime calls it
 * when a chosen boost runs out.
 */
#include "game/shop/AccountShopMap.h"

#include "game/account/Account.h"
#include "game/battle/MainBattle.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/shop/tables/ShopBuffs.h"
#include "game/stage/tutorial/QX_TutorialObject.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_PART(AccountShopMap);

namespace {

constexpr int automaticTouches = 50;  // the boost that every player has for ever
// Levels that rise by themselves became skills that work by themselves.
constexpr int oldLevelUps = 40, automaticSkills = 30;

}  // namespace

AccountShopMap::AccountShopMap(std::string baseKey, const engine::Map& userData) : AccountShopMap(std::move(baseKey)) {
  Load(userData);

  if (auto old = OnOffControl.find(ShopBuff::AUTO_LEVEL_UP);
      old != OnOffControl.end() && !OnOffControl.contains(ShopBuff::AUTO_SKILL)) {
    OnOffControl[ShopBuff::AUTO_SKILL] = old->second;
    OnOffControl.erase(ShopBuff::AUTO_LEVEL_UP);
  }
  if (auto old = buffList.find(oldLevelUps); old != buffList.end() && !buffList.contains(automaticSkills)) {
    // Copied before the erase, which destroys the entry that `old` points to. The time carries
    // over, only the id changes.
    ShopBuff skills = old->second;
    skills.Index = automaticSkills;
    buffList.erase(old);
    buffList.emplace(automaticSkills, skills);
  }
  ShopBuff& touches = buffList[automaticTouches];
  // An entry that is unlimited already keeps its switch, so a player who turned it off (-1) finds
  // it off after loading.
  if (!touches.UnLimited) {
    touches.Index = automaticTouches, touches.TTL = TimeControl::Secs(), touches.UnLimited = true;
    OnOffControl[ShopBuff::AUTO_TOUCH] = 0;
  }
  ResetShopBuff();
}

void AccountShopMap::Fields(StoredFields& stored) {
  std::map<std::string, int> switches;
  for (auto& [status, position] : OnOffControl) switches[ShopBuff::NameOf(status)] = position;
  stored("OnOff", switches);
  stored("buffList", buffList);
  if (!stored.IsReading()) return;
  // Names that StatusOf does not know are dropped, and so vanish with the next save.
  for (auto& [name, position] : switches)
    if (auto status = ShopBuff::StatusOf(name)) OnOffControl[*status] = position;
  // The id is stored only as the key, so each boost gets it back here.
  for (auto& [index, buff] : buffList) buff.Index = index;
}

ShopBuff* AccountShopMap::TryGetValue(int index) {
  auto found = buffList.find(index);
  return found == buffList.end() ? nullptr : &found->second;
}

void AccountShopMap::Add(int index, const BigIntegerExtend& seconds) { buffList.try_emplace(index, index, seconds); }

int AccountShopMap::GetBuffOnOff(ShopBuff::Status status) {
  // A kind without a switch starts at 0, its first boost. Asking can thus mark the live account
  // for saving.
  if (!OnOffControl.contains(status)) SetBuffOnOff(status, 0);
  return OnOffControl[status];
}

void AccountShopMap::SetBuffOnOff(ShopBuff::Status status, int position) {
  OnOffControl[status] = position;
  if (IsLive()) UpdateFlagSet();
}

/// While an account is loaded, the live one is still another.
bool AccountShopMap::IsLive() const { return Account::isSetInst() && Account::Inst->shops.get() == this; }

void AccountShopMap::ResetShopBuff() {
  auto raisesStats = [this] {
    return buffGroup.contains(ShopBuff::GOLD_GET_FIVE_TIMES_INCREASE) ||
           buffGroup.contains(ShopBuff::SOUL_GET_FIVE_TIMES_INCREASE);
  };
  // Asked before the groups are cleared: the stats change when such a boost ends as well as when
  // it starts.
  bool raisedStats = raisesStats();
  buffGroup.clear();
  for (auto& [index, buff] : buffList) {
    // A boost that has ended, or has no row in the table, stays owned but joins no group.
    auto* row = buff.IsRunning() ? Excel::SheetList::Inst->dic_ShopBuff->TryGetValue(index) : nullptr;
    if (!row) continue;
    auto kind = ShopBuff::Status(row->BuffType);
    buffGroup.try_emplace(kind, *this, kind).first->second.Add(buff);
  }
  for (auto& [kind, group] : buffGroup) group.SortList();
  if ((raisedStats || raisesStats()) && IsLive()) Account::Inst->ModifyStats();
  if (MainBattle::isOnInst()) GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_UPDATE_SHOPBUFF);
}

void AccountShopMap::UpdateTime() {
  if (QX_TutorialObject::isStopSaveData) return;
  // The loop must be left with the reset, which clears the very map it walks. One reset regroups
  // all kinds, so no other ended boost is missed.
  for (auto& [kind, group] : buffGroup)
    if (group.BuffOnOff() && !group.Current().IsRunning()) return ResetShopBuff();
}

const Excel::ShopBuff* AccountShopMap::BuffGroupControl::UpdateShopBuffControl(ShopBuff::Status status) const {
  auto group = find(status);
  if (group == end() || !group->second.BuffOnOff()) return nullptr;
  auto* row = group->second.TryGetValue();
  return row && row->BuffType == status ? row : nullptr;
}
