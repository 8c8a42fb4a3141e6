/*
 * Carries the battle from one load to the next. Load clears what the last wave left, lets the
 * derived class fill the spawn lists in LoadWave, places the party and ends with WaveIsThere.
 * During the fight CheckClear books a fallen boss early and runs the clock that ends a wave which
 * takes too long. After it the banner or the fade leads to FieldIsClear, which loads again. Beside
 * all this Watch counts the seconds without a blow and in the end changes the scene. Load and
 * StartFighting set the shared counters and flags back, so that nothing of them reaches the next
 * wave.
 */
#include "game/stage/battle/StageBattle.h"

#include <cmath>

#include "engine/cloud/Documents.h"
#include "engine/device/Device.h"
#include "engine/motion/Tween.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/account/notices/QX_ReachabilityNetwork.h"
#include "game/battle/march/ScrollingField.h"
#include "game/battle/party/BarricadeUnit.h"
#include "game/battle/party/TouchAttack.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/ThreadControl.h"
#include "game/combat/stats/AppDataPc.h"
#include "game/core/GameManager.h"
#include "game/core/Resource.h"
#include "game/core/SaveNow.h"
#include "game/core/SoundEnum.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/guild/GuildControl.h"
#include "game/hud/result/FightPrizes.h"
#include "game/quests/AchievementManager.h"
#include "game/raid/season/firstkill/QX_RaidRoulettePanel.h"
#include "game/stage/LoopStageNum.h"
#include "game/stage/buffs/StageBuff.h"
#include "game/stage/coins/DropGoldUnit.h"
#include "game/stage/tutorial/QX_TutorialObject.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/Monsters.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_StageFadeOut.h"
#include "game/ui/SleepTimeoutPanel.h"
#include "game/ui/SmallConnectPanel.h"
#include "game/ui/UICtrl.h"
#include "game/ui/screens/QX_SpeechPanel.h"

using Excel::CharacterDic;
using Excel::SheetList;
using STATS = App::Enum::STATS;
using enum GameEventType;

namespace {

// Seconds without a blow until a standstill is announced, counted down, and ended.
constexpr double announcedAfter = 21, countedAfter = 26, endedAfter = 31;
// The numbers follow one second apart and each shows for 1.2, so that no gap opens between them.
constexpr float countdown = 5, numberShows = 1.2f;

// Seconds of battle after which a wave gets a clock: of a party that harms nobody, say when only flyers are left and
// none of its heroes reaches them; and of any. Together with the clock no wave takes longer than three minutes.
constexpr float harmlessFor = 30, foughtFor = 150, lastChance = 30;

}  // namespace

// --- life ------------------------------------------------------------------------------------------------------------

void StageBattle::firstUpdate() {
  SleepTimeoutPanel::ReSetLastTouchTime();
  UICtrl::Inst->StartStackPanel({UI_PANEL::QX_BottomPanel, UI_PANEL::QX_TouchPanel, UI_PANEL::QX_AssetPanel,
                                 UI_PANEL::QX_SeverNotifi, UI_PANEL::QX_AssetRandomBuffText});
  QX_RaidRoulettePanel::ViewRoulettePanel();
  Load();
}

void StageBattle::AddHandleGameEvent() {
  MainBattle::AddHandleGameEvent();
  hearsOnRoad.Open();
}

void StageBattle::RemoveHandleGameEvent() {
  MainBattle::RemoveHandleGameEvent();
  hearsOnRoad.Close();
}

void StageBattle::update() {
  MainBattle::update();
  if (!Account::isSetInst()) return;
  if (!isBossBooked) Account::Inst->prizes->ShowLeft();  // else the end of this battle shows them
  Watch();
}

void StageBattle::CameBack() { Account::Inst->loopStageNum->UpdateOfflineReward(); }

// StartFighting comes last, for the time without focus is not a standstill.
void StageBattle::focusRegained() {
  if (!Account::isSetInst()) return;
  Account::Inst->ResetLastUpdateTime();
  CameBack();
  StartFighting();
}

/// The line that no monster passes, on screens that show more than the field.
void StageBattle::SetCharacterSpawns() {
  MainBattle::SetCharacterSpawns();
  // The old line goes before a new one is made, or two would stand on the field after a second
  // call.
  if (stopSign) Resource::Release(stopSign.get());
  stopSign.reset();
  if (!isCustomCameraScale) return;
  stopSign = Resource::LoadResource("Texture/StopLine", ResourceState::LeaveSceneAfterRemove, &node());
  if (!stopSign) return;
  Vec2 screen = world().device().screenSize();
  // The taller the screen, the lower the line: 1000 by 2000 gives 1 - 2 = -1. The width is held to
  // at least 1, so that a screen without a size does not divide by zero.
  stopSign->setPosition({BarricadePosition, 1 - screen.y / std::max(screen.x, 1.f), 0});
}

// --- a wave ----------------------------------------------------------------------------------------------------------

void StageBattle::Load() {
  GameEventSubject::SendGameEvent(CAMERA_SET_ORIGIN);
  QX_TutorialObject::ResetIsStopSaveData();
  if (DarkBg) DarkBg->stop(), DarkBg->reset();  // while it grew light, it would turn round and stay dark
  SetBattleStatus(STAGE_STATE::IDLE);
  GameEventSubject::SendGameEvent(GRAYSCALE_CAMERA, false);
  RemainTime = TotalRemainTime = 0;
  isBossAttacked = isViewBossAlert = isBossBooked = hasLastChance = false;
  fought = unharmed = 0;
  // -1 means no boss. It is set before LoadWave, where AddWaves enters the boss of the new wave.
  isBossView = -1;
  ClearMaxHp();
  // The lists are emptied before LoadWave fills them; the other way round the new monsters would
  // be thrown away.
  AllSpawnObjStop();
  LoadWave();
  // The party stays where it stands if this battle has loaded a wave before, the stage goes on,
  // and touch hero and barricade are in place. Otherwise the field is emptied and they come in
  // anew. Asked after LoadWave, because IsFirstOfStage may go by the row loaded there.
  isNotWaveStartStage = firstCall && !IsFirstOfStage() && IsPartyInPlace();
  if (!isNotWaveStartStage) {
    RemoveAll();  // who is still here comes in with the others
    PutCameraBack();
    if (HasNewShape()) AdjustCameraScale(*MainCamera);
  }
  if (!firstCall) Account::Inst->stage_buff->Resume();
  // Set after the two questions above, which must still see whether this is the first load.
  firstCall = true;
  ShowLandscape(Background());
  GameEventSubject::SendGameEvent(ASSETPANEL_VIEW_BOSSICON, -1);
  Resource::LoadAudioClip(SoundEnum::SCENARIO_WAVE_START, false);
  InitPC(true);
  // Else they wait for the touch hero to arrive.
  if (isNotWaveStartStage) CallSpawObj();
  SetTimeScale();
  GameEventSubject::SendGameEvent(ASSETPANEL_STAGE, CurStage());
  GameEventSubject::SendGameEvent(UNIT_STAT_CHANGE);
  GameEventSubject::SendGameEvent(UNIT_UPDATE_TOTAL_HP, false);
  GameEventSubject::SendGameEvent(ASSETPANEL_USERLEVEL);
  // Has to be the last step: a derived class may stop the time here for a story, and SetTimeScale
  // after it could set the battle going again.
  WaveIsThere();
}

void StageBattle::WaveIsThere() {
  StartFighting();
  CameBack();
}

void StageBattle::ShowLandscape(int map) {
  if (scrollingField)
    scrollingField->BackGroundSet(map);
  else
    BackGroundSet(map);
}

void StageBattle::AllSpawnObjStop() {
  // The lists are made by the first AddWaves, so at the first load there are none yet.
  if (spawnLists) spawnLists->Clear();
}

float StageBattle::LevelOf(int wave, int waveInStage, const CustomDic<int, float>& levels) const {
  // Waves of a stage share a level in groups: 1 to 6 go by the first, 7 to 9 by the seventh, and
  // later ones by themselves. Wave 128, the eighth of its stage, gives 128 + 7 - 8 = 127.
  int stands = waveInStage < 7 ? wave + 1 - waveInStage : waveInStage < 10 ? wave + 7 - waveInStage : wave;
  // A row for the wave itself goes before that of its group. If both are missing, the nearest
  // lower row is taken, and without any the level is 1.
  const float* level = levels.TryGetValue(wave);
  if (!level) level = levels.TryGetValue(stands);
  if (!level) {
    log::error("{} // {} does not has stagelevel", stands, waveInStage);
    // The largest key below the group's wave is kept, so the order in which the map is walked does
    // not matter.
    int nearest = 0;
    for (auto& [key, value] : levels)
      if (key < stands && key > nearest) nearest = key, level = &value;
  }
  constexpr STATS lower = STATS::LEVEL_DOWN;
  float reduced = (level ? *level : 1) - Account::Inst->AccountState[lower].ToFloat() -
                  Account::Inst->Guild->PassiveSkillValue(int(lower));
  // Bonuses never push the level to 0 or below: 5 with 7 taken off gives 1. A result between 0 and
  // 1 is kept as it is.
  return reduced > 0 ? reduced : 1;
}

void StageBattle::AddWaves(const std::vector<int>& designs, const BigIntegerExtend& gold, float karmaRatio,
                           const std::function<std::shared_ptr<Status_Unit>(int monster)>& record,
                           const MonsterKind& kind) {
  // Made at the first call and then kept for the whole battle, together with the `kind` of that
  // call.
  if (!spawnLists) spawnLists = std::make_unique<SpawnAllList>(*this, kind);
  const Excel::CONSTDic& constants = *SheetList::Inst->dic_CONST;
  // The gold of the wave is split evenly: of four designs each drops a quarter. The share of a
  // design without a row is not given to the others.
  BigIntegerExtend share(1.f / float(designs.size()));
  for (std::size_t i = 0; i < designs.size(); i++) {
    auto* design = SheetList::Inst->dic_LevelDesign->TryGetValue(designs[i]);
    if (!design) continue;
    // The first design of the list comes without delay, the later ones with LevelSpawnTime.
    SpawnList wave(*design, record, i == 0 ? 0 : constants.LevelSpawnTime);
    wave.SetDrops(gold * share, constants.DropExp, gold * BigIntegerExtend(karmaRatio) * share);
    // If several designs have a boss, the last of them is the one shown.
    if (wave.isBoss >= 0) isBossView = wave.isBoss;
    spawnLists->Add(std::move(wave));
  }
}

// --- who fights ------------------------------------------------------------------------------------------------------

std::vector<int> StageBattle::Everybody() const {
  std::vector<int> ids = CreateUnitList();
  ids.push_back(CharacterDic::TouchAttackIdx);
  if (BattleRules::Now().HasBarricade()) ids.push_back(CharacterDic::BarricadeIndex);
  return ids;
}

/// The touch hero has arrived, and the barricade has risen.
bool StageBattle::IsPartyInPlace() const {
  if (!HeroOfType(UNIT_TYPE::Car) || TouchHeroDrivesIn()) return false;
  return !BattleRules::Now().HasBarricade() ||
         (BarricadeUnit::inst && BarricadeUnit::inst->State() != UNIT_STATE::SPAWN_MOVE);
}

// Brings the field in line with the list of those who should be there. With true, as in Load, the
// living are reset and healed and the fallen come back. With false, after a change of party, the
// living are left as they are and newcomers are added, but neither touch hero nor barricade.
void StageBattle::InitPC(bool isReadyUpdatePc) {
  if (!Account::isSetInst()) return;
  for (int id : Everybody()) {
    Character* character = Account::Inst->characters->TryGetValue(id);
    if (!character || !character->Tag) continue;
    character->ResetDieDate(Scene());
    if (auto* standing = dynamic_cast<AppUnitPc*>(ctrlList.GetPC(id))) {
      if (standing->isDieUnit) {
        // No continue here: the fallen unit is taken away, and the code below may place a fresh
        // one for the same id.
        DelUnit(*standing);
      } else {
        if (isReadyUpdatePc) {
          standing->ResetPC();
          standing->RecoverHp();
        }
        continue;
      }
    }
    if (!isBattlePlay()) continue;
    UNIT_TYPE type = character->Tag->charType;
    // A party that stays for the next wave has its barricade standing already, as IsPartyInPlace
    // has made sure.
    if (type == UNIT_TYPE::Barricade && (!isReadyUpdatePc || isNotWaveStartStage)) continue;
    if (type == UNIT_TYPE::Car && !isReadyUpdatePc) continue;
    Place(id, !isReadyUpdatePc || isNotWaveStartStage);
  }
  SetBattleStatus(STAGE_STATE::BATTLE);
  GameEventSubject::SendGameEvent(UNIT_STAT_CHANGE);
}

/// `walksIn`: the others are there already.
AppUnitPc* StageBattle::Place(int id, bool walksIn) {
  // The id must belong to a character with a Tag; the callers check this beforehand.
  Character* character = Account::Inst->characters->TryGetValue(id);
  AppUnitPc* made = CreatePC(id);
  if (!made) return nullptr;
  std::vector<int> party = CreateUnitList();
  // The record gets the place in the party, counted from 1. An id that is not in the list, such as
  // the barricade's, gets the one behind the last: 6 in a party of five.
  made->Init(CreateRecord(*character, int(std::ranges::find(party, id) - party.begin()) + 1), *this, false);
  if (character->Tag->charType == UNIT_TYPE::Normal) made->EquipWeapon(character->weapon);
  made->SetAni(UNIT_ANI::IDLE);
  if (walksIn) made->ReviveSpawn();
  return made;
}

/// The party has changed. Between two battles the next load sees to it.
void StageBattle::CHARACTER_REPOSITION_SET(GameEvent&) {
  // Changes that come while the routine is waiting start no second one, so several in one frame
  // lead to a single InitPC.
  if (!initPcRoutine) initPcRoutine = start(RepositionSoon());
}

Routine StageBattle::RepositionSoon() {
  co_await nextFrame();
  if (State != STAGE_STATE::BATTLE) co_return;
  InitPC(false);
  // InitPC(false) passes the barricade by, so it has to be told of the new party separately.
  if (BarricadeUnit::inst) BarricadeUnit::inst->FollowParty();
}

void StageBattle::HealParty() {
  for (int id : Everybody()) {
    Character* character = Account::Inst->characters->TryGetValue(id);
    if (!character) continue;
    character->ResetDieDate(Scene());
    auto* standing = dynamic_cast<AppUnitPc*>(ctrlList.GetPC(id));
    if (!standing) continue;
    // The fallen are removed but not replaced here; InitPC brings them back with the next load.
    if (standing->isDieUnit)
      DelUnit(*standing);
    else {
      standing->ResetPC();
      standing->RecoverHp();
    }
  }
}

// --- the boss --------------------------------------------------------------------------------------------------------

float StageBattle::BossTime() const {
  // Only the last wave of a stage has a limit, and 0 means none. A TimeLimit of 0 switches the
  // clock off whatever the bonuses are.
  float limit = IsLastOfStage() ? SheetList::Inst->dic_CONST->TimeLimit : 0;
  if (limit <= 0) return 0;
  constexpr STATS more = STATS::AC_STAGE_BOSS_LIMITE_TIME_UP;
  // Bonuses are added first and then cut to whole seconds: 1.6 and 1.6 give 3, not 2.
  return limit +
         std::trunc(Account::Inst->AccountState[more].ToFloat() + Account::Inst->Guild->PassiveSkillValue(int(more)));
}

void StageBattle::CallSapwnList(bool isBoss) {
  GameEventSubject::SendGameEvent(ASSETPANEL_VIEW_BOSSICON, isBossView);
  // Alert and clock come once in a wave, however often the boss is called; Load clears the flag.
  if (!isBoss || isViewBossAlert) return;
  isViewBossAlert = true;
  // The clock is set but does not run yet. RunClock takes time off it once the boss has been
  // attacked, or when the wave goes nowhere.
  RemainTime = TotalRemainTime = BossTime();
  UICtrl::Inst->ShowPanel(UI_PANEL::QX_BossPanel);
  GameEventSubject::SendGameEvent(ASSETPANEL_VIEW_BOSSAPPEAR);
}

// Books and saves the victory over a boss as soon as the last monster is down, before the battle
// has formally ended. OnBattleEnd sees isBossBooked and then neither books it again nor turns it
// into a defeat.
void StageBattle::BookBoss() {
  if (isBossBooked || isBossView < 0 || State != STAGE_STATE::BATTLE || OnPauseTime() || GameManager::isSwitching)
    return;
  // An empty list is not enough: its monsters must also have been called, and none may be
  // standing.
  bool isOver = spawnLists && spawnLists->Empty() && spawnLists->HasCalled() && Standing(UNIT_GENERIC::NPC_UNIT) == 0;
  if (!isOver || LiveHeroes() == 0 || !MayBookEarly()) return;
  isBossBooked = true;
  Book(true);
  SaveNowAndRank();
}

// The boss is booked before the base class looks, since that may end the battle. The clock runs
// only if the battle goes on, so a wave already decided cannot run out of time in the same step.
bool StageBattle::CheckClear() {
  BookBoss();
  bool goesOn = MainBattle::CheckClear();
  if (goesOn) RunClock();
  return goesOn;
}

/// The barricade may hold for hours against those whom nobody harms. A boss with a clock has it to the end.
bool StageBattle::GoesNowhere(float seconds) {
  fought += seconds;
  unharmed += seconds;
  bool goesNowhere = unharmed > harmlessFor || fought > foughtFor;
  // A last chance already given counts as a clock. Otherwise the 30 seconds would be set anew at
  // each step and never run down.
  bool hasClock = hasLastChance || (isBossAttacked && TotalRemainTime > 0);
  if (goesNowhere && !hasClock) RemainTime = TotalRemainTime = lastChance;
  // If the party does harm again before `fought` has passed 150, the last chance lapses and
  // RunClock stops taking time off it. As long as no boss has been attacked, the next standstill
  // starts again with the full 30.
  hasLastChance = goesNowhere && (hasLastChance || !hasClock);
  return goesNowhere;
}

void StageBattle::RunClock() {
  // While somebody speaks the clock stands, and so do the counters in GoesNowhere.
  if (QX_SpeechPanel::SpeechPanelView) return;
  // Time of the battle, not of the player: at double speed the clock runs twice as fast.
  float seconds = TimeControl::CurrentDeltaTime * TimeScale();
  // GoesNowhere must stand on the left, because it also counts the seconds. On the right it would
  // be skipped as soon as the boss had been attacked.
  bool runs = GoesNowhere(seconds) || isBossAttacked;
  // No clock has been set for this wave.
  if (TotalRemainTime <= 0) return;
  if (runs) RemainTime -= seconds;
  if (RemainTime > 0 || !TouchAttack::Ins) return;
  TouchAttack::Ins->ForceDie();
  if (BarricadeUnit::inst) BarricadeUnit::inst->ForceDie();
  // Shots still in flight go before the end is declared, so that none of them strikes after the
  // wave is decided.
  RemoveProjecTile();
  EndBattle(false);
}

// --- between two waves -----------------------------------------------------------------------------------------------

void StageBattle::SetBattleStatus(STAGE_STATE state) {
  MainBattle::SetBattleStatus(state);
  if (!isBattlePlay()) DropGoldUnit::UpdateAllGoldObj();
}

void StageBattle::RunAwayPcAniCall(std::string shown) {
  DropGoldUnit::UpdateAllGoldObj();
  // Without a text there is no banner to wait for, and the party leaves at once.
  if (shown.empty()) return SetHideUnit_ToCar();
  Resource::LoadAudioClip(SoundEnum::SCENARIO_STAGE_CLEAR, false);
  // Called when the banner finishes, by which time this battle may be gone.
  auto leave = [self = Ref<StageBattle>(this)] {
    if (self) self->SetHideUnit_ToCar();
  };
  UICtrl::Inst->EndPanel(UI_PANEL::QX_ClearPanel);  // a boss's special power may still be told there
  // If the panel does not open nobody would ever call onFinshed, and the party would stand still;
  // so it leaves now.
  if (BasePanel* banner = UICtrl::Inst->ShowPanel(UI_PANEL::QX_ClearPanel, {std::move(shown)}))
    banner->onFinshed = leave;
  else
    leave();
}

/// Whoever has not come by now stays away.
void StageBattle::OnBattleEnd(bool pcWin) {
  AllSpawnObjStop();
  MainBattle::OnBattleEnd(pcWin);
}

// The fade leads on to the next battle. The touch hero calls it on his way out, but he may have fallen with the last
// monster; and it is refused while the one before is still to be seen.
void StageBattle::BattleState_END() {
  auto shows = [](UI_PANEL panel) { return UICtrl::Inst->IsActivePanel(panel); };
  // May be called again and again: once a banner or a fade is showing, no other is started. 1
  // covers a won battle, -1 in BattleState_FAIL a lost one.
  if (!SomebodyLeadsOut() && !shows(UI_PANEL::QX_ClearPanel) && !shows(UI_PANEL::QX_StageFadeOut))
    QX_StageFadeOut::CoverBattle(1);
}

bool StageBattle::SomebodyLeadsOut() const { return HeroOfType(UNIT_TYPE::Car); }

void StageBattle::BattleState_FAIL() {
  // A derived class may have opened the fade already, as MainBattle_Loop does in Lost. A second
  // one could load the wave twice.
  if (UICtrl::Inst->IsActivePanel(UI_PANEL::QX_StageFadeOut)) return;
  Resource::LoadAudioClip(SoundEnum::GAME_STATE_FAIL, false);
  QX_StageFadeOut::CoverBattle(-1);
}

void StageBattle::FadeInOut_BlckScreen(GameEvent&) {
  // Camera and landscape change while the screen is black, so that the player does not see them
  // jump.
  PutCameraBack();
  if (int next = NextBackground()) ShowLandscape(next);
}

void StageBattle::FadeInOut_HideScreen(GameEvent&) { FieldIsClear(); }

void StageBattle::FieldIsClear() {
  SetBattleStatus(STAGE_STATE::IDLE);
  Load();
}

// --- a standstill ----------------------------------------------------------------------------------------------------

void StageBattle::StartFighting() { quiet = 0, gamePauseRemainTime = -1; }

// A battle that moves again also breaks off a countdown: -1 means that none is running.
void StageBattle::OnBattle() { StartFighting(); }

void StageBattle::Watch() {
  // As long as the network control is on, the loss is merely noted. The first update afterwards
  // starts the scene anew, and just once, since the exchange clears the note.
  if (QX_ReachabilityNetwork::isEnableNetWorkControl) {
    isDisconnectMoveLobby = true;
    return;
  }
  if (std::exchange(isDisconnectMoveLobby, false)) return ResetCurrentStageInitialized();
  // Seconds spent in a pause or a held tutorial are not counted, but those from before are kept.
  if (QX_TutorialObject::isStopSaveData || !MayStall() || OnPauseTime()) return;
  // Not multiplied by the speed of the battle, so that one whose time scale has stuck at 0 is
  // noticed too.
  float seconds = TimeControl::CurrentDeltaTime;
  quiet += seconds;
  // Sent again in each update for the length of one frame, so the text vanishes by itself when the
  // battle moves on.
  if (gamePauseRemainTime <= 0 && quiet >= announcedAfter)
    GameEventSubject::SendGameEvent(ASSETPANEL_RESET_BATTLE, seconds,
                                    LocalizationUI::GetUiText(Excel::LanguageEnum::GrayScreenErrorText));
  // Begins at 26 seconds with 5 on the clock, so the numbers fill the time until the end at 31.
  if (gamePauseRemainTime <= 0 && quiet >= countedAfter) {
    gamePauseRemainTime = countdown;
    lastTime = 0;
  }
  if (gamePauseRemainTime > 0) {
    int number = int(std::ceil(gamePauseRemainTime));
    // Rounded up, 4.9 and 4.1 both show as 5. The exchange lets a number out when it changes and
    // not in each frame, and lastTime starts at 0 so that the first one counts as new.
    if (std::exchange(lastTime, number) != number)
      GameEventSubject::SendGameEvent(ASSETPANEL_RESET_BATTLE, numberShows, std::to_string(number));
    gamePauseRemainTime -= seconds;
  }
  if (quiet < endedAfter) return;
  // Reported before the reset, while the party and the stage can still be read.
  ReportStandstill();
  ResetCurrentStageInitialized();
}

void StageBattle::ReportStandstill() {
  FirebaseManager& manager = *FirebaseManager::Inst;
  // There may be no user; the report then goes out with an empty id.
  std::string user = manager.user ? manager.user->id : "";
  List team;
  for (int id : CreateUnitList()) team.push_back(id);
  // The name is made of the second and the user's id, so that later reports of the same user do
  // not replace earlier ones.
  manager.Cloud()
      .documents()
      .set(fmt::format("{}/{}_{}", manager.LogData(), TimeControl::Secs(), user),
           {{"Time", TimeControl::Secs()},
            {"Stage", CurStage()},
            {"Version", world().device().version() + manager.BRUNCH.substr(0, 1)},
            {"Device", world().device().model()},
            {"UID", user},
            {"TEAM", std::move(team)}})
      .forget();
}

void StageBattle::ResetCurrentStageInitialized() {
  // Coins still on the road are credited first, or they would be lost with the scene.
  DropGoldUnit::CreditAll();
  // Units are marked in this loop and deleted after it, so that the list does not change while it
  // is walked.
  for (BaseUnit* unit : ctrlList.All()) addDelUnit(*unit);
  DeleteAllUnit();
  // Listeners hear of a battle that was not won, but Book is not called, so the wave and its count
  // of defeats stay as they are.
  GameEventSubject::SendGameEvent(BATTLE_END, false);
  Account::Inst->achievement->UpdateQuestData(AchievementManager::CharacterKilled, 1, -1, true);
  Resource::FlushPrefabsWhenSceneChanged();
  ThreadControl::ClearPool();
  // Set to IDLE before the scene changes, so that a party change in the meantime places nobody.
  SetBattleStatus(STAGE_STATE::IDLE);
  StartFighting();
  GameManager::Inst->LoadScene(SceneList::GrayScreen, true);
}

// --- into the raid ---------------------------------------------------------------------------------------------------

/// The whole roster marches through a gate, and the gate leads them into the raid.
void StageBattle::EnterTheRaid() {
  GameEventSubject::SendGameEvent(BATTLE_END, true);
  DropGoldUnit::UpdateAllGoldObj();
  SmallConnectPanel::ShowSmallConnectingPanel(false);
  SetBattleStatus(STAGE_STATE::IDLE);
  RemoveProjecTile();
  SetTimeScale();
  for (BaseUnit* unit : ctrlList.All())
    if (unit->GENERIC() == UNIT_GENERIC::NPC_UNIT) DelUnit(*unit);
  std::vector<int> party = CreateUnitList();
  // The heroes of the party are on the field already, so only the rest of the roster is added,
  // standing and not walking in. Touch hero and barricade are of other types and are passed by.
  for (auto& [id, character] : *Account::Inst->characters)
    if (character->Tag && character->Tag->charType == UNIT_TYPE::Normal && std::ranges::find(party, id) == party.end())
      Place(id, false);
  if (stopSign) Resource::Release(stopSign.get());
  GameEventSubject::SendGameEvent(ASSETPANEL_STAGE, CurStage());
  GameEventSubject::SendGameEvent(RAID_ENTER_STAGING, 0);
  Node* gate = Resource::LoadResource("spine/raid_gate", ResourceState::InGameUnit, &node());
  // Without the gate there is nothing to stand out, and the field stays light.
  if (!gate) return;
  gate->setWorldPosition({cameraPosition.x + cameraWidth * 0.6f, -3, 0});
  gate->setScale({2, 2, 2});
  constexpr int everybody = -1;  // they and the gate stand out, and all around lies in the dark
  GameEventSubject::SendGameEvent(GameEventType::PC_UNIT_USE_SKILL_DARK_APPEAR, true, everybody);
}
