#include "game/raid/battle/RaidTopView.h"

#include <algorithm>
#include <cmath>

#include "engine/templates/Templates.h"
#include "game/battle/party/TouchAttack.h"
#include "game/core/MyExtensions.h"
#include "game/raid/battle/MainBattle_Raid.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_COMPONENT(RaidTopView);

using Excel::SheetList;
using enum GameEventType;

MainBattle_Raid* RaidTopView::Manager() { return dynamic_cast<MainBattle_Raid*>(MainBattle::Inst.get()); }

std::string RaidTopView::TimeText(float seconds) {
  auto hundredths = std::int64_t(std::llround(double(std::max(seconds, 0.f)) * 1000)) / 10;
  return fmt::format("{:02}:{:02}:{:02}", hundredths / 6000 % 60, hundredths / 100 % 60, hundredths % 100);
}

std::vector<GameEventType> RaidTopView::EventList() { return {UNIT_UPDATE_TOTAL_HP, RAID_MIDDLE_BOSS_KILL}; }

void RaidTopView::ChildUpdateAllInfo() {
  guageEffect->ClearMaxGuagePosition();
  vanished->setActive(false);
  if (const MainBattle_Raid* raid = Manager()) {
    PlaceMarks(*raid);
    ShowTime(*raid);
  }
}

void RaidTopView::HandleGameEvent(GameEvent& ge) {
  if (ge == RAID_MIDDLE_BOSS_KILL) {
    auto first = std::ranges::find_if(middlePosContainer, [](auto& mark) { return mark && mark->activeSelf(); });
    if (first != middlePosContainer.end()) (*first)->setActive(false);
  } else if (ge.ReadBool()) {
    float share = ge.ReadFloat();
    guageEffect->SetGuagePosition(share, ge.ReadString());
  } else {
    guageEffect->ClearMaxGuagePosition();
  }
}

// --- The way ---------------------------------------------------------------------------------------------------------

float RaidTopView::On(float x) const {
  const MainBattle_Raid* raid = Manager();
  float end = raid ? raid->BossPos().x : 0, part = end > 0 ? std::clamp(x / end, 0.f, 1.f) : 0;
  return std::lerp(leftTf->position().x, rightTf->position().x, part);
}

static void PutOnTrack(Node& mark, float x) {
  Vec3 at = mark.position();
  mark.setPosition({x, at.y, at.z});
}

void RaidTopView::PlaceMarks(const MainBattle_Raid& raid) {
  if (!middleBossPosIcon) return;
  if (middlePosContainer.empty()) middlePosContainer.emplace_back(middleBossPosIcon);
  const std::vector<float>& places = raid.Waves().semiBoss;
  while (middlePosContainer.size() < places.size())
    middlePosContainer.emplace_back(world().part<Templates>().copy(*middleBossPosIcon, middleBossPosIcon->parent()));
  for (std::size_t i = 0; i < middlePosContainer.size(); i++) {
    middlePosContainer[i]->setActive(i < places.size());
    if (i < places.size()) PutOnTrack(*middlePosContainer[i], On(places[i]));
  }
}

// --- The frame -------------------------------------------------------------------------------------------------------

void RaidTopView::update() {
  const MainBattle_Raid* raid = Manager();
  if (!raid) return;
  ShowTime(*raid);
  ShowVanished(*raid);
  if (raid->isBattlePlay() && TouchAttack::Ins) PutOnTrack(*runingObjTf, On(TouchAttack::Ins->TargetPosition.x));
}

/// In the last seconds it beats.
void RaidTopView::ShowTime(const MainBattle_Raid& raid) {
  constexpr float soon = 10, beat = 0.16f;
  constexpr Color calm = Color::white(), urgent{1, 0.48f, 0.35f, 1};
  float left = raid.RemainTime();
  RaidLimitedTime->setScale({raid.Clock().Part(), 1, 1});
  if (!raid.isBattlePlay() && left > 0) return;
  timeLimitLabel->setText(TimeText(left));
  bool hurries = left > 0 && left <= soon;
  timeLimitLabel->setColor(left <= soon ? urgent : calm);
  float size = hurries ? 1 + beat * std::pow(left - std::floor(left), 3.f) : 1;
  timeLimitLabel->node().setScale({size, size, 1});
}

void RaidTopView::ShowVanished(const MainBattle_Raid& raid) {
  const RaidVanish& vanish = raid.Vanish();
  vanished->setActive(vanish.IsInForce() && raid.isBattlePlay());
  if (!vanished->activeSelf()) return;
  float left = vanish.SecondsLeft();
  vanishSeconds->setText(fmt::format("{}", int(std::ceil(left))));
  vanishRing->setAmount(left / std::max(SheetList::Inst->dic_CONST->RaidBoss_VanishTime, 1.f));
  std::vector<int> heroes = vanish.WhoStands();
  for (std::size_t i = 0; i < whoStands.size(); i++) {
    auto* row = i < heroes.size() ? SheetList::Inst->dic_Character->TryGetValue(heroes[i]) : nullptr;
    whoStands[i]->node().setActive(row);
    if (row) MyExtensions::SetNewImg(*whoStands[i], "Atlas/Portrait01/Face01", row->CharacterIcon_m);
  }
}
