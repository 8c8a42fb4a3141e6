/*
 * Brings one fallen hero back on a revive tile. InitChild picks up to MostCandidates of the dead,
 * shows them and stores their ids in the preferences, where Candidates looks first next time.
 * OnClick_Ok revives a single candidate directly; with more, it starts the running light, which
 * update moves until it stops. SelectSlotUnitRevive then changes the account, takes the step and
 * closes the panel.
 */
#include "game/infinity/tiles/QX_InfinityDGRevivePanel.h"

#include <algorithm>
#include <cmath>

#include "engine/device/Preferences.h"
#include "game/account/Account.h"
#include "game/core/Game.h"
#include "game/core/SoundEnum.h"
#include "game/core/UnitID.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/infinity/InfinityDGControl.h"
#include "game/infinity/InfinityLog.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_InfinityDGRevivePanel);

using SpineAni = QX_InfinityDGTeamSettingBig_tem::SpineAni;

namespace {

constexpr float fastStep = 0.07f;  // seconds on each of them
constexpr float untilRevival = 0.5f, untilLeave = 1.5f;

engine::Preferences& Settings() { return Game::World().part<engine::Preferences>(); }
// One key for each place, ending in 0 to 4 with five candidates.
std::string Saved(std::size_t at) { return fmt::format("QX_InfinityDGRevivePanel_{}", at); }

}  // namespace

void QX_InfinityDGRevivePanel::DeleteSaveList() {
  for (std::size_t i = 0; i < MostCandidates; i++)
    if (Settings().has(Saved(i))) Settings().remove(Saved(i));
}

/// Those who were remembered, as far as they are dead in this account; else any of the dead.
std::vector<int> QX_InfinityDGRevivePanel::Candidates() {
  std::vector<int> dead = Account::Inst->InfinityDG->DeadUnits(), left;
  // A remembered id counts only while its hero is dead here, and only once. The zeros stored for
  // unused places drop out in the same way.
  for (std::size_t i = 0; i < MostCandidates; i++)
    if (int id = Settings().integer(Saved(i)); std::ranges::count(dead, id) && !std::ranges::count(left, id))
      left.push_back(id);
  // If even one remembered hero is left, only the remembered ones are offered; the full list of
  // the dead is used when there are none.
  if (left.empty()) left = std::move(dead);
  std::vector<int> chosen;
  // Draws without putting back, so nobody appears twice. Remembered heroes pass through here as
  // well, and their order may change between openings.
  while (!left.empty() && chosen.size() < MostCandidates) {
    auto at = left.begin() + world().random().looks.range(0, int(left.size()));
    chosen.push_back(*at);
    left.erase(at);
  }
  return chosen;
}

void QX_InfinityDGRevivePanel::InitChild(const PanelData& data) {
  auto* tile = TileOf(data, App::Enum::InfDGTileType::Revive);
  if (!tile) return;
  _tileHealRate = tile->Tile_Heal;
  _isPlayRandom = false;
  _showDeathUnits = Candidates();
  SelectIconSprite->setActive(false);
  for (std::size_t i = 0; i < BigPortraits.size(); i++) {
    bool shows = i < _showDeathUnits.size();
    BigPortraits[i]->node().setActive(shows);
    if (!shows) continue;
    BigPortraits[i]->SetPcUnit(*this, _showDeathUnits[i]);
    BigPortraits[i]->SetAnimation(SpineAni::Stun);
  }
  BigProtGrid->arrange();
  // A lone candidate is lit at once. This comes after arrange, because the light takes its place
  // from the portrait's position.
  if (_showDeathUnits.size() == 1) ShowSelecticon(0);
  // Writes all places, with 0 in the unused ones, so that no id from an earlier and longer list
  // survives.
  for (std::size_t i = 0; i < MostCandidates; i++)
    Settings().set(Saved(i), i < _showDeathUnits.size() ? _showDeathUnits[i] : 0);
  // The text stops at 100 percent: a rate of 0.5 is written as 50, and 1.5 as 100.
  InfoLabel->setText(_showDeathUnits.empty() ? LocalizationUI::GetUiText("InfDungeon_Revive_Nobody")
                                             : FormatText(LocalizationUI::GetUiText("InfDungeon_Revive_Text"),
                                                          int(std::lrint(std::min(_tileHealRate, 1.f) * 100))));
  OfferChoice(*ConfirmOkBtn, *ConfirmClosedBtn, [this] { OnClick_Ok(); });
}

void QX_InfinityDGRevivePanel::ShowSelecticon(std::size_t index) {
  if (index >= BigPortraits.size()) return;
  Vec3 at = BigPortraits[index]->node().position();
  SelectIconSprite->setActive(true);
  // Only x and z follow the portrait; the height is fixed, so the light moves sideways along one
  // line.
  SelectIconSprite->setPosition({at.x, lightHeight, at.z});
  for (std::size_t i = 0; i < BigPortraits.size(); i++) BigPortraits[i]->ChangeCharacterRange(i == index ? 1 : 0);
}

void QX_InfinityDGRevivePanel::OnClick_Ok() {
  if (!IsOpen() || !Account::isSetInst()) return;
  // With nobody to revive, OK still takes the step, so the tile can be passed.
  if (_showDeathUnits.empty()) {
    TakeStep();
    return EndPanel();
  }
  ConfirmOkBtn->SetEnable(false);
  ConfirmClosedBtn->SetEnable(false);
  Watch();
  // One candidate needs no draw, so the light does not run.
  if (_showDeathUnits.size() == 1) return SelectSlotUnitRevive(0);
  engine::Random& random = world().random().looks;
  _isPlayRandom = true;
  // A delay of 0 lets the light jump on the first update in which time has passed.
  stepTime = delay = gone = 0;
  _selectSlotIndex = std::size_t(random.range(0, int(_showDeathUnits.size())));
  slower = {random.range(0.2f, 0.4f), random.range(0.5f, 0.7f)};
}

void QX_InfinityDGRevivePanel::update() {
  if (!_isPlayRandom) return;
  stepTime += TimeControl::CurrentDeltaTime;
  gone += delay;
  // The light stays where it is until stepTime has grown past the present delay.
  if (delay >= stepTime) return;
  stepTime = 0;
  ShowSelecticon(_selectSlotIndex);
  PlayEffectSound(SoundEnum::WHEEL_PEG);
  // Stops before the index moves on, so _selectSlotIndex still names the lit hero when the delayed
  // call revives him.
  if (gone >= 6) {
    _isPlayRandom = false;
    return After(untilRevival, [this] { SelectSlotUnitRevive(_selectSlotIndex); });
  }
  // Three paces by gone: 0.07 below 2, slower[0] below 4, then slower[1]. At 3, for example, each
  // stay lasts the 0.2 to 0.4 drawn in OnClick_Ok.
  delay = gone < 2 ? fastStep : gone < 4 ? slower[0] : slower[1];
  // Wraps round: with five candidates, 4 is followed by 0. The light runs only with two or more,
  // so the divisor is not 0.
  _selectSlotIndex = (_selectSlotIndex + 1) % _showDeathUnits.size();
}

void QX_InfinityDGRevivePanel::SelectSlotUnitRevive(std::size_t index) {
  // Asked again because this may run from a delayed call, well after the click was checked.
  if (!Account::isSetInst()) return;
  int id = _showDeathUnits[index];
  for (std::size_t i = 0; i < _showDeathUnits.size(); i++)
    BigPortraits[i]->SetAnimation(i == index ? SpineAni::Idle : SpineAni::Die);
  BigPortraits[index]->PlayHpGaugeMove(0, _tileHealRate);
  BigPortraits[index]->HealEffectOn();
  PlayEffectSound(SoundEnum::UI_LEVELUP);
  // The hero is revived at once; the delay at the end only leaves time for the gauge and the
  // effect to be seen.
  Account::Inst->InfinityDG->SetUnitRevive(id, _tileHealRate);
  InfinityLog::Write({{"RevieID", id}, {"isPriceRevive", false}});
  TakeStep();
  After(untilLeave, [this] { EndPanel(); });
}
