#include "game/stage/play/HastyPlayer.h"

#include "engine/device/DrivenDevice.h"
#include "engine/driver/Driver.h"
#include "engine/widgets/pointer/Inspect.h"
#include "game/account/Account.h"
#include "game/battle/BattleQueues.h"
#include "game/battle/MainBattle.h"
#include "game/characters/team/QX_Press_Upgrade.h"
#include "game/core/GameManager.h"
#include "game/core/SleepTimeoutPanel.h"
#include "game/stage/LoopStageNum.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/StageData.h"
#include "game/ui/menu/btnOpenPopup.h"

using engine::Shown;

namespace {

constexpr int glance = 24;          // frames between two presses
constexpr double forgetAfter = 45;  // seconds, until something on the main screen is worth another look

bool Has(std::string_view text, std::string_view part) { return text.find(part) != text.npos; }
bool Calls(const Shown& one, std::string_view operation) { return std::ranges::count(one.clicks, operation); }

std::string ScreenOf(const Shown& one) {
  std::size_t from = one.path.find("QX_");
  if (from == std::string::npos) return one.path.substr(0, one.path.find('/'));
  return one.path.substr(from, one.path.find('/', from) - from);
}

bool IsMainScreen(std::string_view screen) {
  return screen == "QX_AssetPanel" || screen == "QX_BottomPanel" || screen == "QX_TouchPanel" ||
         screen == "QX_BuffText";
}

/// What leads out of the game, or into other modes, is not what he came for.
bool LeadsAway(const Shown& one) {
  for (const char* away : {"Option", "Language", "SignOut", "Logout", "Link", "Withdraw", "Server", "Chat", "Coupon",
                           "AccountInfo", "Ranking", "Input", "DungeonList"})
    if (Has(one.path, away)) return true;
  auto* menu = one.node->findUp<btnOpenPopup>();
  return menu && (Has(menu->GetPanelIDStr(), "Option") || Has(menu->GetPanelIDStr(), "Dungeon") ||
                  Has(menu->GetPanelIDStr(), "Chat") || Has(menu->GetPanelIDStr(), "AccountInfo"));
}

bool HasRedDot(const Shown& one) {
  return std::ranges::any_of(one.node->findAll<Sprite>(false),
                             [](auto& sprite) { return sprite->picture().ends_with("Dot_Notice"); });
}

}  // namespace

double HastyPlayer::Now() const { return driver.world().time().now; }

int HastyPlayer::Stage() const {
  if (!Account::isSetInst()) return 0;
  auto* wave = Excel::SheetList::Inst->dic_StageData->TryGetValue(Account::Inst->loopStageNum->MaxClearStage);
  return wave ? wave->STAGE_ID() : 0;
}

std::vector<std::string> HastyPlayer::Play(int stage, double seconds, double patience) {
  std::vector<std::string> rows = {"stage  minutes  defeats"};
  const double start = Now();
  double came = start;
  int at = Stage(), wave = 0, defeats = 0, tries = 0;
  while (at < stage) {
    Look();
    if (!Account::isSetInst()) continue;
    auto& way = *Account::Inst->loopStageNum;
    if (way.StageTry > tries) defeats += way.StageTry - tries;
    tries = way.StageTry;
    if (std::exchange(wave, way.MaxClearStage) != way.MaxClearStage) came = Now();
    if (int now = Stage(); now != at) {
      rows.push_back(fmt::format("{:5}  {:7.1f}  {:7}", now, (Now() - start) / 60, defeats));
      at = now, defeats = 0;
    }
    bool isLate = Now() - start > seconds, isStuck = Now() - came > patience;
    if (!isLate && !isStuck) continue;
    std::string told = fmt::format("{} in stage {} after {:.0f} minutes; what he did last:", isLate ? "still" : "stuck",
                                   at, (Now() - start) / 60);
    for (auto& row : rows) told += "\n  " + row;
    for (auto& one : last) told += "\n  " + one;
    throw DriverError(told);
  }
  return rows;
}

// --- what he presses -------------------------------------------------------------------------------------------------

float HastyPlayer::Appeal(const Shown& one, bool onMainScreen) const {
  bool closes = Calls(one, "EndPanel");
  float appeal = closes ? 2 : 4;
  if (Has(one.path, "Tutorial") || Has(one.path, "Speech") || Has(one.path, "Cartoon")) appeal = 100;
  if (auto* sprite = one.node->get<Sprite>()) {
    std::string_view picture = sprite->picture();
    if (Has(picture, "_Y") || Has(picture, "Frame_Take")) appeal = 60;
  }
  if (one.node->findUp<QX_Press_Upgrade>()) appeal = 60;
  if (Calls(one, "OnClick_MainButton")) appeal = 70;  // the guide's
  if (!closes && HasRedDot(one)) appeal = std::max(appeal, 50.f);
  if (onMainScreen && appeal < 50) appeal = 1;
  auto before = pressed.find(one.path + one.text);
  int times = before == pressed.end() ? 0 : before->second;
  return appeal / float(1 + times * times);
}

void HastyPlayer::Look() {
  SleepTimeoutPanel::ReSetLastTouchTime();
  std::vector<Shown> offered;
  for (auto& one : allShown(driver.world()))
    if (one.takesPress && one.rect.w > 8 && one.rect.h > 8 && one.type != "input" && !LeadsAway(one) &&
        whatCovers(one).empty())
      offered.push_back(std::move(one));
  auto lies = std::ranges::find_if(offered, [](auto& one) { return !IsMainScreen(ScreenOf(one)); });
  std::string now = lies == offered.end() ? "" : ScreenOf(*lies);
  if (std::exchange(screen, now) != now && !now.empty()) pressed.clear();
  if (now.empty() && Now() - faded > forgetAfter) {
    pressed.clear();
    faded = Now();
  }

  const Shown* best = nullptr;
  float most = 0.9f;  // less is boring
  for (auto& one : offered) {
    if (!now.empty() && IsMainScreen(ScreenOf(one))) continue;
    float appeal = Appeal(one, now.empty()) * random.range(0.7f, 1.3f);
    if (appeal > most) {
      best = &one;
      most = appeal;
    }
  }
  if (best) return Press(*best);
  if (now.empty()) return Fight();
  driver.run("back");  // nothing is left to do here
  driver.device().quitAsked = false;
  driver.frames(glance);
}

void HastyPlayer::Press(const Shown& one) {
  using Kind = engine::InputEvent::Kind;
  pressed[one.path + one.text]++;
  last.push_back(fmt::format("{:.0f} s: {} \"{}\"", Now(), one.path, one.text));
  if (last.size() > 12) last.erase(last.begin());
  bool holds = one.node->findUp<QX_Press_Upgrade>();
  driver.device().events.push_back({Kind::press, one.rect.centre()});
  driver.frames(holds ? 90 : 3);
  driver.device().events.push_back({Kind::release, one.rect.centre()});
  driver.frames(glance);
}

/// Nothing wants him: he taps at the monsters for a while.
void HastyPlayer::Fight() {
  for (int i = 0; i < 4; i++) {
    Vec2 size = driver.device().screenSize();
    driver.run(
        fmt::format("press {:.0f} {:.0f}", size.x * random.range(0.35f, 0.7f), size.y * random.range(0.25f, 0.5f)));
    driver.run("release");
    driver.frames(glance);
  }
}

// --- for scripts -----------------------------------------------------------------------------------------------------

static const DriverCommand hurry("hurry STAGE MINUTES PATIENCE [SEED]", [](Driver& driver, Words words) -> Answer {
  int stage = int(words.number());
  double minutes = words.number(), patience = words.number();
  auto seed = words.empty() ? 1 : std::uint64_t(words.number());
  BattleQueues::SetSeen(false);
  auto rows = HastyPlayer(driver, seed).Play(stage, minutes * 60, patience * 60);
  BattleQueues::SetSeen(true);
  return rows;
});
