/*
 * Heals heroes on a healing tile. InitChild settles who is healed, by the tile's heal type, and
 * shows them with their present health; OnClick_Ok then heals that same list, plays the gauges,
 * takes the step and closes the panel after a delay. The list _healCharIDs and the rate _healRate
 * link the two.
 */
#include "game/infinity/tiles/QX_InfinityDGRecoveryPanel.h"

#include <algorithm>
#include <cmath>

#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/SoundEnum.h"
#include "game/core/UnitID.h"
#include "game/core/text/FormatText.h"
#include "game/infinity/InfinityDGControl.h"
#include "game/infinity/InfinityLog.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_InfinityDGRecoveryPanel);

using SpineAni = QX_InfinityDGTeamSettingBig_tem::SpineAni;

namespace {
constexpr float weak = 0.7f;  // who has less left cannot stand straight
}

void QX_InfinityDGRecoveryPanel::InitChild(const PanelData& data) {
  auto* tile = TileOf(data, App::Enum::InfDGTileType::Heal);
  if (!tile) return;
  const InfinityDGControl& dungeon = *Account::Inst->InfinityDG;
  _healRate = tile->Tile_Heal;
  _healCharIDs.clear();
  std::vector<int> known;
  for (auto& [id, rate] : dungeon.CharacterHpRate) known.push_back(id);
  const char* text = "InfDungeon_Heal_All";
  switch (tile->Tile_Heal_Type) {
    case Random:
      text = "InfDungeon_Heal_Random";
      // With no health on record there is nobody to pick, and the list stays empty.
      if (!known.empty())
        _healCharIDs.push_back(known[std::size_t(world().random().looks.range(0, int(known.size())))]);
      break;
    case Teamset:
      text = "InfDungeon_Heal_Team";
      _healCharIDs = dungeon.TeamSetUnits;
      break;
    // Also takes in AllUnits and any value the enum does not name: all with a health entry are
    // healed.
    default:
      _healCharIDs = known;
  }
  std::size_t shown = 0;
  for (int id : _healCharIDs) {
    // The portraits limit only what is shown. Heroes beyond them stay in the list and are healed
    // too.
    if (id <= 0 || shown == BigPortraits.size()) continue;
    auto& portrait = BigPortraits[shown++];
    portrait->node().setActive(true);
    portrait->SetPcUnit(*this, id);
    // Someone at 0.65 is shown stunned, someone at 0.8 idle.
    portrait->SetAnimation(portrait->GetHpGaugeScaleX() < weak ? SpineAni::Stun : SpineAni::Idle);
  }
  for (std::size_t i = shown; i < BigPortraits.size(); i++) BigPortraits[i]->node().setActive(false);
  BigProtGrid->arrange();
  // The rate is a fraction and the text takes percent: 0.3 is written as 30.
  InfoLabel->setText(shown == 0 ? LocalizationUI::GetUiText("InfDungeon_Heal_Nobody")
                                : FormatText(LocalizationUI::GetUiText(text), int(std::lrint(_healRate * 100))));
  OfferChoice(*ConfirmOkBtn, *ConfirmClosedBtn, [this] { OnClick_Ok(); });
}

void QX_InfinityDGRecoveryPanel::OnClick_Ok() {
  if (!IsOpen() || !Account::isSetInst()) return;
  InfinityDGControl& dungeon = *Account::Inst->InfinityDG;
  // Both buttons go off first, since the panel stays open while the gauges move and a second click
  // would heal again.
  ConfirmOkBtn->SetEnable(false);
  ConfirmClosedBtn->SetEnable(false);
  Watch();
  float lowest = 1;
  std::size_t shown = 0;
  for (int id : _healCharIDs) {
    if (!Account::Inst->characters->ContainsKey(id)) continue;
    // Has to be read before HealUnit changes it, as the gauge starts from here: 0.4 with a rate of
    // 0.3 moves to 0.7.
    float before = dungeon.HpRate(id);
    dungeon.HealUnit(id, _healRate);
    lowest = std::min(lowest, before);
    if (shown == BigPortraits.size()) continue;
    auto& portrait = BigPortraits[shown++];
    portrait->PlayHpGaugeMove(before, before + _healRate);
    portrait->SetAnimation(SpineAni::Idle);
    portrait->HealEffectOn();
  }
  if (shown > 0) PlayEffectSound(SoundEnum::UI_UPGRADE);
  InfinityLog::Write({{"healUnit", engine::List(_healCharIDs.begin(), _healCharIDs.end())}});
  // The step is taken even if nobody was healed, so the tile cannot hold the player up.
  TakeStep();
  // If the weakest stood at 0.25, the wait is 1.75 seconds; with nobody healed, lowest stays 1 and
  // it is 1 second.
  After(2 - lowest, [this] { EndPanel(); });  // the longest gauge is full by then
}
