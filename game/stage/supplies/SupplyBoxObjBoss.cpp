/*
 * Handles the boxes that bosses drop and the rewards for kills. A boss's box lies on the field
 * until BATTLE_END: a win opens it and puts it into the stock, a defeat releases it. Credit()
 * changes the account, while Fly() only shows an icon, so what is won never waits for an
 * animation. Kills need no object on the field: CountKill() counts them and pays directly.
 */
#include "game/stage/supplies/SupplyBoxObjBoss.h"

#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/battle/MainBattle.h"
#include "game/characters/collections/weapons/BoxInvenList.h"
#include "game/core/GameManager.h"
#include "game/core/Resource.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/events/GameObjectSubject.h"
#include "game/hud/rewards/RewardAddControl.h"
#include "game/shop/tables/ArmsBox.h"
#include "game/stage/coins/DropGoldSendIcon.h"
#include "game/stage/coins/DropGoldUnit.h"
#include "game/stage/supplies/SupplyBoxData.h"
#include "game/tables/Boxes.h"
#include "game/tables/RewardItem.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_COMPONENT(SupplyBoxObjBoss);

using Excel::SheetList;

// --- the box of a boss -----------------------------------------------------------------------------------------------

void SupplyBoxObjBoss::SupplyBoxAppear(MainBattle& parent, Vec3 position) {
  if (!Account::isSetInst() || !Account::Inst->fieldSupplyboxData->isBossEnableGetBox()) return;
  auto* box = SheetList::Inst->dic_BossRandomBox->TryGetValue(GameManager::Mode, parent.GetWaveInfo());
  auto* row = box ? SheetList::Inst->dic_BossRandomBoxGroup->FindTryGetBox(box->BoxGroupID) : nullptr;
  if (!row) return;
  // The battle is already decided, so no BATTLE_END would come for a box put down now. It is
  // credited at once unless the battle was lost.
  if (!parent.isBattlePlay()) {
    if (!parent.isNpcWin) SendSupplyBox(row->BoxID, position);
    return;
  }
  Node* made = Resource::LoadResource(box->BoxImgPath, ResourceState::PoolObject, &parent.node());
  auto* dropped = made ? made->get<SupplyBoxObjBoss>() : nullptr;
  if (!dropped) return;
  made->setWorldPosition(position);
  dropped->Start(*row);
}

void SupplyBoxObjBoss::created() {
  puppet = node().get<Puppet>();
  if (!puppet) return;
  // A box that has landed either opens, if the win came while it was falling, or goes on to wait
  // for the end of the battle.
  puppet->onComplete.add([this](PuppetEntry& clip) {
    if (!SupplyBoxObj::IsOf(clip, aniName)) return;
    if (aniName == SupplyAni::open)
      Resource::Release(&node());
    else if (aniName == SupplyAni::appear && DirectOpenBox)
      CreateBox();
    else if (aniName == SupplyAni::appear)
      SupplyBoxObj::Play(*puppet, aniName = SupplyAni::loading_idle);
  });
}

void SupplyBoxObjBoss::enabled() { hears.Open(); }

void SupplyBoxObjBoss::disabled() {
  // The next scene may come before a box that was won has landed.
  if (std::exchange(DirectOpenBox, false) && RandomGroup && Account::isSetInst())
    if (auto* row = SheetList::Inst->dic_ArmsBoxDesc->TryGetValue(RandomGroup->BoxID)) SupplyBoxDropObj::Credit(*row);
  hears.Close();
  aniName = SupplyAni::none;
  RandomGroup = nullptr;
}

void SupplyBoxObjBoss::Start(const Excel::BossRandomBoxGroup& row) {
  RandomGroup = &row;
  // The object comes from a pool, so nothing of its last use may remain.
  DirectOpenBox = false;
  SupplyBoxObj::Play(*puppet, aniName = SupplyAni::appear);
}

// A defeat releases the box unpaid. A win opens one that waits in `loading_idle`; one still
// falling only notes it in DirectOpenBox and opens when its `appear` clip ends.
void SupplyBoxObjBoss::BattleEnd(GameEvent& ge) {
  if (aniName == SupplyAni::open) return;  // it is the player's already
  if (!ge.ReadBool())
    Resource::Release(&node());
  else if (aniName == SupplyAni::loading_idle)
    CreateBox();
  else
    DirectOpenBox = true;
}

void SupplyBoxObjBoss::CreateBox() {
  // Cleared before the credit below, as disabled() would otherwise pay the same box once more.
  DirectOpenBox = false;
  SupplyBoxObj::Play(*puppet, aniName = SupplyAni::open);
  if (RandomGroup) SendSupplyBox(RandomGroup->BoxID, node().worldPosition());
}

// A box that the sheets do not know is neither credited nor counted.
void SupplyBoxObjBoss::SendSupplyBox(int boxId, Vec3 position) {
  if (auto* row = SheetList::Inst->dic_ArmsBoxDesc->TryGetValue(boxId)) {
    SupplyBoxDropObj::Credit(*row);
    SupplyBoxDropObj::Fly(position, *row);
  }
}

// --- into the stock --------------------------------------------------------------------------------------------------

void SupplyBoxDropObj::Credit(const Excel::ArmsBoxDesc& row) {
  // Counted here and not when the box drops, so a box lost with its battle does not use up the
  // day's limit.
  Account::Inst->fieldSupplyboxData->AddNewBossSupplyBox();
  Account::Inst->boxInven->AddBoxInven(row.idx, 1);
}

// ASSETPANEL_DROPBOSSBOX is sent when the icon arrives, or at once if there is none, as when
// nobody watches the battle.
void SupplyBoxDropObj::Fly(Vec3 position, const Excel::ArmsBoxDesc& row) {
  auto arrived = [] { GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_DROPBOSSBOX); };
  auto* icon = BattleQueues::IsSeen()
                   ? DropGoldSendIcon::PlayForward("UI/Common/SupplyBoxReward_BossAdd", DropGoldUnit::GetPos(position),
                                                   GameObjectType::ARMSBOX_GET_FLY_POSITION, arrived)
                   : nullptr;
  if (icon)
    icon->setSprite(row);
  else
    arrived();
}

// --- kills -----------------------------------------------------------------------------------------------------------

// It runs at every death, hundreds of times a second when nobody watches.
void SupplyBoxObjGotcha::CountKill(Vec3 position) {
  SupplyBoxData& data = *Account::Inst->fieldSupplyboxData;
  // Asked before counting: once the day's rewards are used up, kills no longer add up. The call
  // also notices a new day.
  if (!data.canGetMoreGotchaTicket()) return;
  data.AddKillCount();
  if (!data.isGotchaEnableGetBox()) return;
  SupplyBoxAppear(position);
  // Sets the kills back to 0 too, so the next reward needs the full number again.
  data.AddGotchaTicketSupplyBox();
}

void SupplyBoxObjGotcha::SupplyBoxAppear(Vec3 position) {
  const Excel::CONSTDic& constants = *SheetList::Inst->dic_CONST;
  int type = int(constants.MonsterKillmarkRewardType), value = int(constants.MonsterKillmarkRewardValue);
  if (REWARD_TYPE(type) != REWARD_TYPE::ARMS_BOX) {
    // Other rewards go straight to the account, without an icon.
    RewardAddControl::ApplyRewardItem({type, value, BigIntegerExtend(constants.MonsterKillmarkRewardCount)});
    return;
  }
  auto* row = SheetList::Inst->dic_ArmsBoxDesc->TryGetValue(value);
  if (!row) return;
  // Does not go through Credit(), which would count the box against the daily limit of the bosses.
  // One icon flies, whatever the number of boxes.
  Account::Inst->boxInven->AddBoxInven(row->idx, int(constants.MonsterKillmarkRewardCount));
  SupplyBoxDropObj::Fly(position, *row);
}
