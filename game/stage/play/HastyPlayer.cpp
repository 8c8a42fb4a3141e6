/*
 * Plays the game by pressing what the screen offers. Play repeats Look until a stage is reached,
 * and throws with a log when time or patience runs out. Look scrolls a list, presses the control
 * that scores highest in Appeal, taps at the field through Fight, or goes back; each of these runs
 * frames through the driver. Press counts in pressed what Appeal then values less, and Note fills
 * last, from which Told builds the message. The script commands at the end wrap Play.
 */
#include "game/stage/play/HastyPlayer.h"

#include "engine/device/DrivenDevice.h"
#include "engine/driver/Driver.h"
#include "engine/widgets/pointer/Inspect.h"
#include "game/account/Account.h"
#include "game/battle/BattleQueues.h"
#include "game/battle/BattleRules.h"
#include "game/battle/MainBattle.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/characters/team/QX_Press_Upgrade.h"
#include "game/characters/team/QX_TeamList.h"
#include "game/core/GameManager.h"
#include "game/run/screens/Season2ButtonControl.h"
#include "game/stage/LoopStageNum.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/StageData.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/SleepTimeoutPanel.h"
#include "game/ui/menu/btnOpenPopup.h"

using engine::Shown;

namespace {

constexpr int betweenPresses = 24;  // frames between two presses
constexpr int looksInAVisit = 30;   // of somebody who has other things to do
constexpr float curiosity = 0.15f;  // how often he looks what else stands in a list
constexpr double forgetAfter = 45;  // seconds, until half of what he pressed is worth another look

bool Has(std::string_view text, std::string_view part) { return text.find(part) != text.npos; }
bool Calls(const Shown& one, std::string_view operation) { return std::ranges::count(one.clicks, operation); }

std::string ScreenOf(const Shown& one) {
  // "Main/QX_ShopPanel/Buy" gives "QX_ShopPanel". Without "QX_" the first part of the path stands
  // for the screen, and IsMainScreen counts that as the main one.
  std::size_t from = one.path.find("QX_");
  if (from == std::string::npos) return one.path.substr(0, one.path.find('/'));
  return one.path.substr(from, one.path.find('/', from) - from);
}

bool IsMainScreen(std::string_view screen) {
  return !Has(screen, "QX_") || screen == "QX_AssetPanel" || screen == "QX_BottomPanel" || screen == "QX_TouchPanel" ||
         screen == "QX_BuffText";
}

bool Closes(const Shown& one) { return Calls(one, "EndPanel") || Calls(one, "OnClickClosePanel"); }

bool LeadsTo(const Shown& one, std::string_view panel) {
  auto* menu = one.node->findUp<btnOpenPopup>();
  return menu && Has(menu->GetPanelIDStr(), panel);
}

/// What leads out of the game, or into other modes, is not what he came for: he closes it again.
bool LeadsAway(const Shown& one) {
  if (Has(one.path, "TouchPanel")) return true;  // the field, at which he taps when nothing else wants him
  if (one.text == LocalizationUI::GetUiText(Excel::LanguageEnum::UI_ETC_055)) return true;  // it closes the game
  for (const char* away : {"Option", "Language", "SignOut", "Logout", "Link", "Withdraw", "Server", "Chat", "Coupon",
                           "AccountInfo", "Ranking", "Input", "DungeonList", "SandClock"})
    if (Has(one.path, away)) return true;
  // On the screens of other modes he may still press what closes them, otherwise he could not
  // leave by a button.
  for (const char* mode : {"QX_PvPInfo", "QX_RaidInfo", "QX_CKPanel", "QX_Guild"})
    if (Has(one.path, mode)) return !Closes(one);
  // On the main stage this button would take him away; elsewhere it is his way back, and Appeal
  // gives it 90.
  if (one.node->findUp<Season2ButtonControl>()) return BattleRules::Now().IsMainStage();
  return std::ranges::any_of(
      std::initializer_list<const char*>{"Option", "Dungeon", "Chat", "AccountInfo", "PvP", "Guild"},
      [&](const char* away) { return LeadsTo(one, away); });
}

bool HasRedDot(const Shown& one) {
  return std::ranges::any_of(one.node->findAll<Sprite>(false),
                             [](auto& sprite) { return sprite->picture().ends_with("Dot_Notice"); });
}

}  // namespace

double HastyPlayer::Now() const { return driver.world().time().now; }

int HastyPlayer::Stage() const {
  if (!Account::isSetInst()) return 0;
  // The answer is 0 without an account, and also when the highest cleared wave has no row.
  auto* wave = Excel::SheetList::Inst->dic_StageData->TryGetValue(Account::Inst->loopStageNum->MaxClearStage);
  return wave ? wave->STAGE_ID() : 0;
}

std::vector<std::string> HastyPlayer::Play(int stage, double seconds, double patience) {
  std::vector<std::string> rows = {"stage  minutes  defeats  in its waves"};
  const double start = Now();
  double came = start;
  int at = Stage(), wave = 0, defeats = 0, tries = 0, fought = 0;
  std::vector<int> lost;
  for (int looks = 1; at < stage; looks++) {
    try {
      // Counted in looks and not in time. With away at 0 he stays at the game throughout.
      if (away > 0 && looks % looksInAVisit == 0) BeAway();
      Look();
    } catch (const DriverError& error) {
      // Thrown again with the rows and his last notes, as the bare message does not say how he
      // came there.
      throw DriverError(Told(error.what(), rows));
    }
    if (!Account::isSetInst()) continue;
    auto& way = *Account::Inst->loopStageNum;
    // Only a rise counts: from 2 to 3 adds one defeat, from 3 back to 0 adds none, and tries
    // follows the fall below.
    if (way.StageTry > tries) {
      defeats += way.StageTry - tries;
      // fought still holds the wave of the look before, as it is renewed only further down.
      // CurrentStage may already have moved on after the defeat.
      lost.push_back(Road::Now().PlaceOf(fought));
      hasLost = true;
    }
    tries = way.StageTry;
    fought = way.CurrentStage;
    // Patience begins anew whenever the highest cleared wave changes, not only at a new stage.
    if (std::exchange(wave, way.MaxClearStage) != way.MaxClearStage) came = Now();
    if (int now = Stage(); now != at) {
      // The minutes run from the start of Play, while defeats and lost waves are those since the
      // previous row.
      rows.push_back(fmt::format("{:5}  {:7.1f}  {:7}  {}", now, (Now() - start) / 60, defeats, fmt::join(lost, " ")));
      at = now, defeats = 0;
      lost.clear();
    }
    // Comes after the row is written, so that the message includes a stage that was reached in
    // this very look.
    bool isLate = Now() - start > seconds, isStuck = Now() - came > patience;
    if (isLate || isStuck) throw DriverError(Told(isLate ? "late" : "stuck", rows));
  }
  // Tries to clear the main screen for whatever follows. After ten times he gives up and returns
  // with what is still open.
  for (int left = 10; left > 0 && IsElsewhere(); left--) {
    driver.run("back");
    driver.frames(betweenPresses);
  }
  return rows;
}

/// The game lies beside him, and goes to sleep after a while.
void HastyPlayer::BeAway() {
  Note("does something else");
  // away is in seconds, at 60 frames each: 600 become 36000 frames.
  driver.frames(int(away * 60));
  SleepTimeoutPanel::ResetTimeOutPanelData();
}

/// Whether something lies on the main screen.
bool HastyPlayer::IsElsewhere() const {
  return std::ranges::any_of(allShown(driver.world()), [](auto& one) {
    return one.takesPress && !LeadsAway(one) && !IsMainScreen(ScreenOf(one));
  });
}

std::string HastyPlayer::Told(std::string_view why, const std::vector<std::string>& rows) const {
  std::string told = fmt::format("{} in stage {}; what he did last:", why, Stage());
  for (auto* lines : {&rows, &last})
    for (auto& line : *lines) told += "\n  " + line;
  return told;
}

// --- what he presses -------------------------------------------------------------------------------------------------

/// One weapon a hero each time: the dearest that he has, whose card stands farthest behind.
std::string HastyPlayer::KeyOf(const Shown& one) {
  // Other controls are known by path and text together, so a button whose label has changed counts
  // as a new one.
  if (!Calls(one, "OnClicK_SelectWeapon")) return one.path + one.text;
  std::size_t at = one.path.find("Weapon_");
  // "Weapon_2014" becomes "a weapon of kind 2": cards with the same first digit share one count,
  // so a press on one makes the others less tempting too.
  return "a weapon of kind " + one.path.substr(at == std::string::npos ? 0 : at + 7, 1);
}

float HastyPlayer::Appeal(const Shown& one, bool onMainScreen) const {
  bool closes = Closes(one);
  // A later rule overwrites an earlier one, so their order matters when several fit. The red dot
  // is the exception: it only raises the value.
  float appeal = closes ? 10 : 3;
  if (Has(one.path, "Tutorial") || Has(one.path, "Speech") || Has(one.path, "Cartoon")) appeal = 100;
  if (auto* sprite = one.node->get<Sprite>()) {
    std::string_view picture = sprite->picture();
    if (Has(picture, "_Y") || Has(picture, "Frame_Take")) appeal = 60;
  }
  if (one.node->findUp<QX_Press_Upgrade>()) appeal = 60;
  if (Calls(one, "OnClick_MainButton")) appeal = 70;  // the guide's
  if (Calls(one, "OnClick_EquipWeapon")) appeal = 80;
  if (!closes && HasRedDot(one)) appeal = std::max(appeal, 50.f);
  if (Calls(one, "OnClicK_SelectWeapon")) {
    std::size_t at = one.path.find("Weapon_");
    int id = at == std::string::npos ? 0 : std::atoi(one.path.c_str() + at + 7);
    // Card 2014 gets 40 + 14 * 2 = 68, so the higher number within a kind wins. A weapon that he
    // does not have gets 0.
    appeal = Account::Inst->weaponInven->GetHaveWeaponCount(id) > 0 ? 40 + float(id % 1000) * 2 : 0;
  }
  if (one.node->findUp<QX_TeamSetting_Item>() || Has(one.text, LocalizationUI::GetUiText("UI_TAB_WEAPON"))) appeal = 20;
  // A 1 passes the bar of 0.9 in Look only with luck. After one press it is 0.5, at best 0.65 with
  // the random factor, and he leaves it alone until the count has faded.
  if (onMainScreen && appeal < 50) appeal = 1;
  // Returns before earlier presses are weighed, so the wish stays strong until Press clears
  // hasLost.
  if (hasLost && LeadsTo(one, "TeamLevelUp")) return 65;      // who loses wants to be stronger
  if (one.node->findUp<Season2ButtonControl>()) appeal = 90;  // back to the road that he came for
  // What closes a screen does not wear out, however often it was pressed.
  if (closes) return appeal;
  auto before = pressed.find(KeyOf(one));
  int times = before == pressed.end() ? 0 : before->second;
  // The square lets the value fall fast: 60 becomes 30 after one press, 12 after two, 6 after
  // three. For weapon cards the factor of 20 turns 68 into about 3.2 after the first.
  return appeal / float(1 + times * times * (Calls(one, "OnClicK_SelectWeapon") ? 20 : 1));
}

void HastyPlayer::Look() {
  SleepTimeoutPanel::ReSetLastTouchTime();
  std::vector<Shown> offered;
  // Offers only what takes a press, is larger than 8 both ways and lies under nothing else. The
  // test for an empty avoids is needed, as an empty text is found in each path and nothing would
  // be left to press.
  for (auto& one : allShown(driver.world()))
    if (one.takesPress && one.rect.w > 8 && one.rect.h > 8 && one.type != "input" && !LeadsAway(one) &&
        (avoids.empty() || !Has(one.path, avoids)) && whatCovers(one).empty())
      offered.push_back(std::move(one));
  // The first control that does not belong to the main screen names the screen he is on. An empty
  // name means that only the main screen offers something.
  auto lies = std::ranges::find_if(offered, [](auto& one) { return !IsMainScreen(ScreenOf(one)); });
  std::string now = lies == offered.end() ? "" : ScreenOf(*lies);
  // The exchange remembers the panel, so the name is typed at the first look there and not again
  // at the next.
  if (now == "QX_NickNamePanel" && std::exchange(screen, now) != now) driver.run("type TextLabel Hasty");
  if (Now() - faded > forgetAfter) {
    faded = Now();
    // Halved in whole numbers: 5 becomes 2, then 1, then 0, which is as good as new.
    for (auto& [path, times] : pressed) times /= 2;
  }

  // When no list is found Scroll returns false, and the look goes on to pressing.
  if (!now.empty() && random.range(0.f, 1.f) < curiosity && Scroll()) return;
  const Shown* best = nullptr;
  float most = 0.9f;  // less is boring
  for (auto& one : offered) {
    // While another screen lies on top, the controls of the main screen are not weighed.
    if (!now.empty() && IsMainScreen(ScreenOf(one))) continue;
    // The factor mixes only what scores alike: a 60 lands between 42 and 78, so a 50, which
    // reaches 65, may beat it, while a 10 ends at 13 at most.
    float appeal = Appeal(one, now.empty()) * random.range(0.7f, 1.3f);
    if (appeal > most) {
      best = &one;
      most = appeal;
    }
  }
  if (best) return Press(*best);
  if (now.empty()) return Fight();
  // lies points at a control here, because an empty `now` has already returned above.
  Note(fmt::format("back, from {}", lies->path));
  driver.run("back");  // nothing is left to do here
  driver.frames(betweenPresses);
}

/// Looks what else a list holds.
bool HastyPlayer::Scroll() {
  auto all = allShown(driver.world());
  auto list = std::ranges::find_if(all, [](auto& one) { return one.type == "scroll" && !IsMainScreen(ScreenOf(one)); });
  if (list == all.end()) return false;
  Vec2 from = list->rect.centre(), by{list->rect.w * 0.4f, list->rect.h * 0.4f};
  if (random.range(0, 3) == 0) by = by * -1.f;  // and back
  // The drag runs across the centre, half on either side: in a list 500 high it covers 200, from
  // 100 on one side to 100 on the other. Both axes move, so it need not be known which way the
  // list scrolls.
  driver.run(fmt::format("press {:.0f} {:.0f}", from.x + by.x * 0.5f, from.y - by.y * 0.5f));
  driver.run(fmt::format("move {:.0f} {:.0f}", from.x - by.x * 0.5f, from.y + by.y * 0.5f));
  driver.run("release");
  driver.frames(betweenPresses);
  return true;
}

void HastyPlayer::Note(std::string_view what) {
  constexpr std::size_t most = 20;
  last.push_back(fmt::format("{:.0f} s: {}", Now(), what));
  // The oldest note goes first, so Told shows the latest 20.
  if (last.size() > most) last.erase(last.begin());
}

void HastyPlayer::Press(const Shown& one) {
  using Kind = engine::InputEvent::Kind;
  // Counted under the same key that Appeal looks up; the two must agree, or nothing would ever
  // become boring.
  pressed[KeyOf(one)]++;
  // The way to the level screen answers the last defeat; the next one in Play sets it again.
  if (LeadsTo(one, "TeamLevelUp")) hasLost = false;
  Note(fmt::format("{} \"{}\"", one.path, one.text));
  // Asked before any frame runs, since the press may change what is on the screen. Such a button
  // is held for 90 frames, others for 3.
  bool holds = one.node->findUp<QX_Press_Upgrade>();
  driver.device().events.push_back({Kind::press, one.rect.centre()});
  driver.frames(holds ? 90 : 3);
  driver.device().events.push_back({Kind::release, one.rect.centre()});
  driver.frames(betweenPresses);
}

/// Nothing wants him: he taps at the monsters for a while.
void HastyPlayer::Fight() {
  for (int i = 0; i < 4; i++) {
    Vec2 size = driver.device().screenSize();
    // On a screen of 1000 by 2000 the tap falls between 350 and 700 across and between 500 and
    // 1000 along the other axis, away from the edges.
    driver.run(
        fmt::format("press {:.0f} {:.0f}", size.x * random.range(0.35f, 0.7f), size.y * random.range(0.25f, 0.5f)));
    driver.run("release");
    driver.frames(betweenPresses);
  }
}

// --- for scripts -----------------------------------------------------------------------------------------------------

static Answer LetPlay(Driver& driver, Words words, double away) {
  // The words are taken from left to right, so these lines must keep the order of the usage text.
  // Without a seed it is 1, and whatever is left behind the seed is NOT.
  int stage = int(words.number());
  double minutes = words.number(), patience = words.number();
  auto seed = words.empty() ? 1 : std::uint64_t(words.number());
  HastyPlayer player(driver, seed, words.rest());
  player.away = away;
  BattleQueues::SetSeen(false);
  auto rows = player.Play(stage, minutes * 60, patience * 60);
  BattleQueues::SetSeen(true);
  return rows;
}

// The two commands differ only in the last argument: with 0 he never pauses, with 600 he leaves
// the game alone for ten minutes before every thirtieth look.
static const DriverCommand impatient[] = {
    {"hurry STAGE MINUTES PATIENCE [SEED [NOT]]\nan impatient player, who reads nothing and presses whatever is "
     "offered but NOT; fails when he takes longer, or stands still for PATIENCE minutes",
     [](Driver& driver, Words words) { return LetPlay(driver, std::move(words), 0); }},
    {"glance STAGE MINUTES PATIENCE [SEED [NOT]]\n`hurry` for somebody who does something else, and looks every ten "
     "minutes",
     [](Driver& driver, Words words) { return LetPlay(driver, std::move(words), 600); }},
};
