#pragma once
// One battle, whatever the mode. It creates who fights, runs the frame in one fixed order, and finds out who has won.
// What is a plain value of a mode stands in BattleRules.h; what is more than that a mode's own class replaces here:
//
//   class MainBattle_Pvp : public MainBattle { ... };
//   BATTLE_CONTROLLER(PvP, MainBattle_Pvp);                             // in its .cpp, beside BATTLE_RULES
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/draw/Camera.h"
#include "game/battle/BattleQueues.h"
#include "game/battle/BattleRules.h"
#include "game/battle/CtrlList.h"
#include "game/battle/waves/CharacterSpawn.h"
#include "game/battle/waves/SpawnList.h"
#include "game/core/events/Hearings.h"

class AppUnitPc;
class Character;
class ScrollingField;
namespace engine {
class Tween;
}
namespace Excel {
struct Active;
struct BuffEncounterGroup;
struct StageBuffEncounter;
}  // namespace Excel

enum class STAGE_STATE : int {
  IDLE = 0,  ///< none is fought: before the start and after a restart
  BATTLE = 2,
  END = 3,   ///< won
  FAIL = 4,  ///< lost
  DELAY_WAVE_END = 5,
  DELAY_BATTLE_END = 6,
  DELAY_BATTLE_FAIL = 7,
};

class MainBattle : public TimeActionControl, public BattleQueues {
 public:
  static constexpr Rank updateRank = Rank::battle;

  static inline Ref<MainBattle> Inst;  ///< the one that lives; none between two scenes
  static bool isOnInst() { return bool(Inst); }
  static void isClearInst();  ///< ends it: everything on its field, its work and its waves

  // --- State -----------------------------------------------------------------------------------------------------

  STAGE_STATE State = STAGE_STATE::IDLE;  ///< changed by SetBattleStatus only
  virtual void SetBattleStatus(STAGE_STATE state);
  /// Won or lost. A battle ends once: after that nothing happens until the state is BATTLE again.
  void EndBattle(bool pcWin);
  bool isBattlePlay() const { return State == STAGE_STATE::IDLE || State == STAGE_STATE::BATTLE; }
  bool isNpcWin = false;           ///< the heroes were out when it was last tested
  bool hasDamagedSomeOne = false;  ///< a blow has landed since the start: automatic skills wait for it

  // --- Who fights --------------------------------------------------------------------------------------------------

  CtrlList ctrlList;
  void addDelUnit(BaseUnit& unit) { delList.emplace_back(unit); }  ///< cleared away in the next frame
  void DeleteAllUnit();
  void DelUnit(BaseUnit& unit) { ctrlList.DelUnit(unit); }  ///< now
  void RemoveAll();
  void RemoveAllNonTouchUnit();  ///< the touch hero stays
  void RemoveProjecTile();
  std::size_t UnitCount() const { return ctrlList.Count(); }
  /// The barricade or the touch hero (Car), if there is one, even falling.
  GameUnit* HeroOfType(UNIT_TYPE type) const;
  /// The touch hero is on his way to his place: waves and the end of the battle wait for him.
  bool TouchHeroDrivesIn() const;

  /// The characters of the party by their place; an id that the player does not own leaves its place empty.
  virtual std::vector<int> CreateUnitList() const { return createUnitList; }
  void SetCreateUnitList(std::vector<int> ids) { createUnitList = std::move(ids); }
  /// The first steps of a mode's battle: these fight, all of them awake and with fresh skills; boosts, light and speed
  /// are as they should be.
  void TakeParty(SceneList mode, std::vector<int> party);
  /// How many of a side stand: neither decoys nor whoever falls.
  int Standing(UNIT_GENERIC side) const;
  /// Brings the party onto the field. Who stands there already stays, and with `isReadyUpdatePc` he is healed.
  virtual void InitPC(bool isReadyUpdatePc);
  virtual AppUnitPc* CreatePC(int idx) = 0;  ///< the mode's hero for a character: one line with party/PartyOf.h
  /// His stat record. `place`: in the list above, from 1.
  virtual std::shared_ptr<Status_Unit> CreateRecord(Character& character, int place);
  virtual GameUnit* CreatePcDummy(int idx);   ///< a hero's decoy
  virtual GameUnit* CreateNpcDummy(int idx);  ///< an opponent's
  virtual AppUnitNPC* CreateNPC(int idx);     ///< the mode's monster
  /// Whose weapons may lend the touch hero their hit.
  virtual std::vector<int> HitLenders() const;
  void SetHideUnit_ToCar();                            ///< the battle is over: who still stands walks to the car
  virtual void EnterTheRaid() {}                       ///< the player goes through the raid gate
  virtual void HitStop(bool isCrit) { (void)isCrit; }  ///< a heavy blow may stop time for a moment

  // --- Points and waves --------------------------------------------------------------------------------------------

  std::unique_ptr<SpawnAllList> spawnLists;                  ///< none in a mode without waves
  virtual void CallSpawObj();                                ///< starts the clock of the next wave
  virtual void CallSpawnList();                              ///< calls it now
  virtual void CallSapwnList(bool isBoss) { (void)isBoss; }  ///< one has come
  virtual void ClearSpawnList();                             ///< stops the clocks

  using SpawnPoints = std::map<int, CharacterSpawn>;
  std::map<CharacterSpawn::State, SpawnPoints> CharacterSpawns;
  virtual void SetCharacterSpawns();
  const SpawnPoints* GetSpawn(CharacterSpawn::State Type) const;
  const CharacterSpawn* GetSpawn(CharacterSpawn::State spawnState, int pos) const;  ///< none when there is none
  const CharacterSpawn* GetSpawnPC(int pos) const { return GetSpawn(CharacterSpawn::State::Pc, pos); }
  const CharacterSpawn* GetSpawnNPC(int pos) const { return GetSpawn(CharacterSpawn::State::Npc, pos); }
  const CharacterSpawn* GetSpawnPvpOpponent(int pos) const { return GetSpawn(CharacterSpawn::State::Opponent, pos); }
  const CharacterSpawn* GetSpawnRaid(int pos) const { return GetSpawn(CharacterSpawn::State::Raid, pos); }

  // The lines of the battle. They move with the camera in modes that scroll: ask each time, keep no copy.
  float BarricadePosition = 0, FlagPosition = 0, BombingPosition = 0;
  virtual void GetBarricadePosition();
  virtual void SetGuildFlag();

  // --- Speed -------------------------------------------------------------------------------------------------------

  /// 0 while somebody holds the battle.
  float TimeScale() const final { return OnPauseTime() ? 0 : speed; }
  /// A speed of its own, as for the fall of a boss; none gives it back. It counts as soon as nobody holds the battle.
  void SetTimeScale(std::optional<float> timeScale = {});
  /// The same around a skill, for SkillMoments. What SetTimeScale asks for goes before it, and leaves it in force.
  void SetSkillSpeed(std::optional<float> timeScale);
  /// What the player's turbo multiplies by, for a kind of boost (ShopBuff::Status); 1 while it is off.
  static float Turbo(int kind);
  /// Whoever pauses the battle holds it until he lets go, or is destroyed. It goes on when nobody does.
  void StopTimeScale(Counted& owner);
  void ResetTimeScale(Counted& owner);
  bool OnPauseTime() const { return !holds.empty() && IsHeld(); }

  // --- Camera, background ------------------------------------------------------------------------------------------

  Ref<engine::Camera> MainCamera;
  Vec3 cameraPosition;               ///< as it was when the frame began
  float cameraWidth = 0;             ///< half the width of the view
  bool isCustomCameraScale = false;  ///< the screen is wider than 2 to 1
  virtual void AdjustCameraScale(engine::Camera& camera);
  void SetCameraWidth(engine::Camera& camera, float visibleWidth);  ///< for modes with a view of fixed width
  /// The screen has another shape than when the field was laid out. That follows as soon as the window rests.
  bool HasNewShape() const;
  void BackGroundSet(int mapID);
  /// What something of a size must be scaled by to cover the view.
  float GetBgScale(Vec2 size, float yScale) const;
  Ref<Node> BackGroundObj;
  ScrollingField* scrollingField = nullptr;  ///< of a mode that has one; it enters itself here
  Ref<engine::Tween> DarkBg;

  // --- What a mode answers about blows -------------------------------------------------------------------------------

  /// Where strikes from above land; `beside`: as the row of the strike says.
  virtual Vec2 StrikePlace(Vec2 beside) const { return {BombingPosition + beside.x, beside.y}; }
  /// How far to the left of it they come from.
  virtual float StrikeSlant() const { return 2; }
  /// Whether a hero may not use his skill now; whether one has fallen for good, however long his revival takes.
  virtual bool IsSilenced(const GameUnit& hero) const;
  virtual bool StaysFallen(int hero) const { return (void)hero, false; }
  virtual Vec3 PuppetPlace(UNIT_GENERIC side) const;  ///< where a skill puts its decoy
  /// Whether a shot is drawn the other way round.
  virtual bool IsShotMirrored(const GameUnit& sender, const Excel::Active& skill, const GameUnit* target) const;

  // --- What a stage has in store
  // ---------------------------------------------------------------------------------------

  const Excel::StageBuffEncounter* CurrentEncountBuff = nullptr;
  const std::vector<const Excel::BuffEncounterGroup*>* BuffGroupList = nullptr;  ///< of the buff in force
  void SetForceGameBuff(int buffIndex);          ///< in place of the one in force; 0: none
  void GetGameBuff();                            ///< by chance
  virtual int GetWaveInfo() const { return 0; }  ///< the wave or stage, for tables that ask

  // The gauge of all monsters' HP: of those that have come, and of those that will.
  void ClearMaxHp();
  void UpdateMaxHp(const BigIntegerExtend& addHp);      ///< of a record that was made
  void UpdateCurrentHP(const BigIntegerExtend& addHp);  ///< of a monster that has come
  void CallTotalNpcHp(const BigIntegerExtend& nowHP);   ///< tells the screens

  void created() override;
  void update() override;
  void destroyed() override;

 protected:
  virtual int BgmSoundId() const = 0;
  virtual void AddHandleGameEvent();
  virtual void RemoveHandleGameEvent();

  // What each state does in a frame.
  virtual void BattleState_BATTLE() {}
  virtual void BattleState_END() {}
  virtual void BattleState_FAIL() {}
  virtual void BattleState_DELAY_WAVE_END() {}
  virtual void BattleState_DELAY_BATTLE_END();
  virtual void BattleState_DELAY_BATTLE_FAIL();

  /// Who has won? True while it goes on. Runs in every frame, in every state.
  virtual bool CheckClear();
  /// How many of a side count. 0: that side is out.
  int CheckClearGroup(UNIT_GENERIC side) const;
  virtual int LiveHeroes() const;                         ///< by the rules; a mode with a test of its own replaces it
  virtual bool isNextSpawnFind(bool pcWin, bool npcWin);  ///< called the next wave
  /// The end has come: what it means for the mode. Call EndBattle to bring it about.
  virtual void OnBattleEnd(bool pcWin);
  /// True puts the end off, for a tutorial, say; whoever does so calls EndBattle once more.
  virtual bool EndWaits(bool pcWin) { return (void)pcWin, false; }
  virtual void UpdateNPCUNIT_HP();  ///< a moment after monsters' HP have changed
  float EndDelayTime = 0.5f;

  /// A row of the sheet of points, as this battle uses it.
  struct PointPlan {
    CharacterSpawn::State group;
    int number;    ///< the first row of a group and number counts
    bool monster;  ///< its kind (PosType) may make it a fixed point or one to jump to
    float from;    ///< the x at which somebody comes in
  };
  virtual std::optional<PointPlan> PlanPoint(const Excel::Spwan& row) const;  ///< none: the mode has no use for it
  /// How far to the left the places of a side move. `leftmost`: the smallest x among those that may move.
  virtual float PointShift(bool monsters, float leftmost) const;

 private:
  void Refresh();  // the speed may have changed
  bool IsHeld() const;
  void FollowScreen();
  void FitNewShape();
  void FitBackGround();
  float UsualSpeed() const;
  void PC_UNIT_USE_SKILL_DARK_APPEAR(GameEvent& ge);
  void UNIT_UPDATE_HP(GameEvent& ge);
  void ASSETPANEL_SET_SHOPBUFF(GameEvent& ge);
  void ASSETPANEL_UPDATE_SHOPBUFF(GameEvent& ge);
  void CHARACTER_CAR_REBATCH_POSITION(GameEvent& ge);
  void DecreaseCharacterCooltime(GameEvent& ge);
  Hearings hears{{GameEventType::PC_UNIT_USE_SKILL_DARK_APPEAR, {this, &MainBattle::PC_UNIT_USE_SKILL_DARK_APPEAR}},
                 {GameEventType::UNIT_UPDATE_HP, {this, &MainBattle::UNIT_UPDATE_HP}},
                 {GameEventType::ASSETPANEL_SET_SHOPBUFF, {this, &MainBattle::ASSETPANEL_SET_SHOPBUFF}},
                 {GameEventType::ASSETPANEL_UPDATE_SHOPBUFF, {this, &MainBattle::ASSETPANEL_UPDATE_SHOPBUFF}},
                 {GameEventType::CHARACTER_CAR_REBATCH_POSITION, {this, &MainBattle::CHARACTER_CAR_REBATCH_POSITION}},
                 {GameEventType::CHARACTER_COOLTIME_DECREASE, {this, &MainBattle::DecreaseCharacterCooltime}}};
  Routine LightAgain(int idx);

  mutable Ref<GameUnit> knownBarricade, knownCar;  // as last found: they are asked for several times a frame
  std::vector<int> createUnitList;
  std::vector<Ref<BaseUnit>> delList;
  std::vector<Ref<Counted>> holds;
  std::optional<float> LastCallScale, skillSpeed;
  float speed = 1, toldSpeed = 1;
  bool isEnded = false;
  std::string LastLoadBg;
  Ref<Node> guildFlag;
  float fieldShape = 0;                 // of the screen, width by height, when the field was laid out
  float seenShape = 0, shapeRests = 0;  // of the last frame, and for how many seconds
  BigIntegerExtend TotalMaxHp, CurrentMaxHp;
  bool isClearMaxHp = false, isClearCurrentMaxHp = false;
  float untilTotalHp = -1;  // seconds; below 0: nobody has asked
};

/// What the battle scene makes for a mode. A mode without a controller leads back to the main stage.
struct BattleControllers {
  using Add = MainBattle& (*)(Node& node);
  static bool Register(SceneList mode, Add add);
  static Add Of(SceneList mode);  ///< none when there is none
  static void Next(Add add);      ///< once, in place of the mode's own
};
#define BATTLE_CONTROLLER(MODE, Class)                                                 \
  [[maybe_unused]] static const bool controllerOf##MODE = BattleControllers::Register( \
      SceneList::MODE, [](engine::Node& node) -> MainBattle& { return node.add<Class>(); })
