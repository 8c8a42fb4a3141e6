/*
 * Collects what happens in a battle and carries it out later in one pass. The filling methods
 * append to one vector for each kind of work, and UpdateThreadObject goes through these in a fixed
 * order, from effects to stolen life. Most queues are emptied whole, while numbers and sounds give
 * out one item a call and lose those that have waited too long. A unit may be gone before its turn
 * comes, so it is tested again then. There is no lock, hence the assertions about the main thread.
 */
#include "game/battle/BattleQueues.h"

#include <cassert>

#include "game/battle/MainBattle.h"
#include "game/battle/arena/BattleTrace.h"
#include "game/battle/units/GameUnit.h"
#include "game/battle/units/HpBar.h"
#include "game/battle/units/InGameFont.h"
#include "game/battle/units/LifeStealEffectManager.h"
#include "game/battle/view/ShakeCamera.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/Resource.h"
#include "game/core/SleepTimeoutPanel.h"
#include "game/core/events/GameEventSubject.h"
#include "game/stage/coins/DropGoldUnit.h"
#include "game/tables/Looks.h"
#include "game/tables/sheets/SheetList.h"

namespace {

// One switch for all battles, as IsSeen and SetSeen are static.
bool isSeen = true;
FORGET([] { isSeen = true; });

/// Numbers and sounds leave one a frame. When more come than that, the old ones are no news any more.
constexpr double newsSeconds = 1;

double Now() { return Game::World().time().now; }

/// Works through everything, also what is added meanwhile. An error costs the one item that raised it.
template <class T, class F>
void drain(std::vector<T>& queue, F&& handle) {
  // The size is read anew in each round, because a handler may append to this very queue.
  for (std::size_t i = 0; i < queue.size(); i++) {
    // Moved out first: an append by the handler can reallocate the vector, and a reference into it
    // would dangle.
    T item = std::move(queue[i]);
    guarded("battle queue", [&] { handle(item); });
  }
  queue.clear();
}

template <class T, class F>
void oneOf(std::vector<T>& queue, F&& handle) {
  // Items are appended in the order of time, so the stale ones are all in front. With waits of
  // 1.4, 1.2 and 0.3 seconds the first two are dropped, the third is handled, and all three are
  // erased.
  std::size_t first = 0;
  while (first < queue.size() && Now() - queue[first].since > newsSeconds) first++;
  if (first < queue.size()) {
    T item = std::move(queue[first++]);
    guarded("battle queue", [&] { handle(item); });
  }
  queue.erase(queue.begin(), queue.begin() + std::ptrdiff_t(first));
}

}  // namespace

bool BattleQueues::IsSeen() { return isSeen && !SleepTimeoutPanel::isSleepTimeOutOnOff; }
void BattleQueues::SetSeen(bool seen) { isSeen = seen; }

// --- Filling them ----------------------------------------------------------------------------------------------------

void BattleQueues::CreateEffectControl(const Excel::Effects& desc, Vec3 position, Vec3 scale) {
  assert(log::onMainThread());
  // Only the address of the row is kept, so the row has to live until the queue is worked through.
  if (IsSeen()) effects.push_back({position, scale, {}, 0, &desc});
}

void BattleQueues::CreateEffectControl(int desckey, Vec3 position) {
  if (desckey == 0 || !IsSeen()) return;
  if (const Excel::Effects* desc = Excel::SheetList::Inst->dic_Effects->TryGetValue(desckey))
    CreateEffectControl(*desc, position);
}

void BattleQueues::CreateEffectControl(std::string_view EffectPath, Vec3 position, int maxItemCount) {
  assert(log::onMainThread());
  if (IsSeen()) effects.push_back({position, {}, std::string(EffectPath), maxItemCount, nullptr});
}

void BattleQueues::FontDisplayObj(std::string value, std::string_view color, Vec3 pos, bool bCritical,
                                  float fontScale) {
  assert(log::onMainThread());
  // Comes before the question whether anybody looks: an unseen fight goes on as well.
  OnBattle();
  if (IsSeen()) numbers.push_back({std::move(value), std::string(color), pos, bCritical, fontScale, Now()});
}

void BattleQueues::PlaySoundEffect(std::string_view SoundName) {
  assert(log::onMainThread());
  if (IsSeen()) sounds.push_back({std::string(SoundName), Now()});
}

void BattleQueues::HpBarUpdateSet(GameUnit& unit, float UpdateHp) {
  assert(log::onMainThread());
  OnBattle();
  if (IsSeen()) bars.push_back({unit, UpdateHp});
}

void BattleQueues::AddQueAction(std::function<void()> action) {
  assert(log::onMainThread());
  // An action holds either a function or a unit with its operation; the unused half stays empty.
  // Unlike effects and sounds it is queued whether the battle is seen or not.
  actions.push_back({nullptr, nullptr, std::move(action)});
}

void BattleQueues::AddQueAction(GameUnit& unit, void (GameUnit::*operation)()) {
  assert(log::onMainThread());
  actions.push_back({unit, operation, {}});
}

void BattleQueues::GameEventTypeAddQue(GameEventType que) {
  assert(log::onMainThread());
  eventKinds.push_back(que);
}

void BattleQueues::GameEventTypeAddQue(GameEvent que) {
  assert(log::onMainThread());
  events.push_back(std::move(que));
}

void BattleQueues::DropGoldControlCall(std::string path, Vec3 position, BigIntegerExtend gold,
                                       BigIntegerExtend isChange, bool isBig) {
  assert(log::onMainThread());
  coins.push_back({std::move(path), position, std::move(gold), std::move(isChange), isBig});
}

void BattleQueues::AddLookAtUpdate(GameUnit& unit, Vec3 scale) {
  assert(log::onMainThread());
  turns.push_back({unit, scale});
}

void BattleQueues::SetAniQUeAction(GameUnit& Sender, int SkillSeqNo, GameUnit* target) {
  assert(log::onMainThread());
  clips.push_back({Sender, target, SkillSeqNo});
}

void BattleQueues::AddLifeStealQueue(GameUnit& to, GameUnit& from, BigIntegerExtend value) {
  assert(log::onMainThread());
  stolenLives.push_back({to, from, std::move(value)});
}

// --- Emptying them ---------------------------------------------------------------------------------------------------

void BattleQueues::UpdateThreadObject(Node& parent) {
  // The order of the queues decides what still happens in this call: an action that queues a coin
  // sees it fall at once, while an effect it queues waits for the next call.
  drain(effects, [&](Createffect& effect) {
    Node* made = effect.desc ? ShakeCamera::CreateNewEffect(*effect.desc, parent)
                             : ShakeCamera::CreateNewEffect(effect.EffectPath, parent, effect.maxItemCount);
    if (!made) return;
    made->setPosition(effect.position);
    if (effect.scale != Vec3{}) made->setScale(effect.scale);
  });
  oneOf(numbers, [](Number& number) {
    if (BattleTrace::on) BattleTrace::Tell(nullptr, "number " + number.value);
    InGameFont::CreateFloatingValue(number.value, number.color, number.pos, number.bCritical, number.fontScale);
  });
  drain(actions, [](Action& action) {
    // If the unit has been cleared away, neither branch applies and the action is dropped.
    if (action.call)
      action.call();
    else if (action.unit)
      ((*action.unit).*action.operation)();
  });
  oneOf(sounds, [](Sound& sound) {
    if (GameManager::Inst) GameManager::PlayEffectSound(Resource::LoadAudioClip(sound.path), false);
  });
  // Plain kinds all go out before the events with contents, in whatever order the two were queued.
  drain(eventKinds, [](GameEventType kind) { GameEventSubject::SendGameEvent(kind); });
  drain(events, [](GameEvent& event) { GameEventSubject::SendGameEvent(event); });
  DropCoinsNow();
  drain(bars, [](HpBarUpdate& update) {
    if (!update.unitUpdate || update.unitUpdate->isDieUnit) return;
    if (HpBar* bar = update.unitUpdate->GetHpBar()) bar->MoveBar(update.UpdateHp);
  });
  drain(turns, [](LookAtUpdate& turn) {
    if (turn.unitUpdate) turn.unitUpdate->MainTF().setScale(turn.localScale);
  });
  drain(clips, [](CallAniQue& clip) {
    // Only the sender has to be alive. The target may be gone, and the clip then gets a null
    // pointer.
    if (clip.Sender && !clip.Sender->isDieUnit)
      clip.Sender->SetAni(UNIT_ANI::SKILL, clip.SkillSeqNo, clip.target.get());
  });
  drain(stolenLives, [&](LifeStealUpdate& life) {
    // The giver is not asked whether it is dead, since the blow that stole the life may have
    // killed it. The receiver has to be alive.
    if (!life.to || life.to->isDieUnit || !life.from.held()) return;
    LifeStealEffectManager::Fly(parent, *life.to, *life.from, std::move(life.value));
  });
}

/// The money counts, whether it is seen or not.
void BattleQueues::DropCoinsNow() {
  // This cast is not checked, so the object must be a MainBattle; no other class may use these
  // queues as its base.
  MainBattle& battle = static_cast<MainBattle&>(*this);
  drain(coins, [&](DropGoldControl& coin) {
    Node* made = IsSeen() ? Resource::LoadResource(coin.path, ResourceState::PoolObject, &battle.node()) : nullptr;
    if (made) {
      made->setPosition(coin.position);
      float size = coin.isBig ? 2 : 1;
      // Size and shine are set for small coins too, because an object from the pool may still look
      // as it did at its last use.
      for (std::size_t part : {0, 1})
        if (Node* grows = made->child(part)) grows->setScale({size, size, size});
      if (Node* shine = made->child(std::size_t(2))) shine->setActive(coin.isBig);
    }
    // Only one of the two amounts counts: with 5 in isChange and 100 in gold, 5 karma drop and the
    // gold is ignored. The node is null for an unseen coin, and the drop is made all the same.
    bool karma = coin.isChange > 0;
    DropGoldUnit::setDropGold(battle, coin.position, karma ? REWARD_TYPE::KARMA : REWARD_TYPE::GOLD,
                              karma ? coin.isChange : coin.gold, made);
  });
}

// Discards the waiting work without doing it, coins included. Whoever wants their money to count
// has to call DropCoinsNow before.
void BattleQueues::AllCelarQue() {
  effects.clear();
  numbers.clear();
  actions.clear();
  sounds.clear();
  eventKinds.clear();
  events.clear();
  coins.clear();
  bars.clear();
  turns.clear();
  clips.clear();
  stolenLives.clear();
}
