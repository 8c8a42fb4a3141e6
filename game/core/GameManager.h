#pragma once
// The application object: one that lives from the first logo scene to the end of the process. It advances the clock,
// watches over the battle work, switches scenes and modes, and plays music and effects.
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/value/Value.h"
#include "game/core/Prelude.h"
#include "game/core/SceneList.h"
#include "game/core/SleepTimeoutCameraEvent.h"
#include "game/core/events/GameEvent.h"

namespace engine {
struct Clip;
class SoundSource;
using ClipPtr = std::shared_ptr<const Clip>;
}  // namespace engine
class RedisServerConnect;

class GameManager : public Component {
 public:
  static constexpr Rank updateRank = Rank::application;

  static inline Ref<GameManager> Inst;
  static inline SceneList Mode = SceneList::Logo;  ///< written by the scene switch only; never Scenario_Auto

  /// Whether the player plays the run variant of the main stage. Writing needs a loaded account.
  static bool IsRun();
  static void SetIsRun(bool run);

  // Scenes and modes.
  /// Switches to a mode: at once, or behind a black cover; then nothing changes before the screen is black.
  void LoadScene(SceneList name, bool callFadeInOut);
  /// The cover closes: what is fought behind it counts no more.
  static inline bool isSwitching = false;
  void RestartLogoScene();                         ///< starts the game anew; what fatal messages do when they close
  void LoadMainScene(bool callFadeInOut = false);  ///< home: back to the road that the player is on

  /// Asks the server for the time, over and over until it answers. Without force a running request goes on.
  void EndConnectUrl(bool forceCall);

  // Music, by the ids of the sound table.
  static inline float VolumeControl = 1;  ///< factor on music and effects
  void PlayBGM(int idx);  ///< nothing when this id is set already, even if it was stopped: StartBGM plays it again
  void StopBGM();
  void StartBGM();
  bool IsPlayBGM() const;
  static void SoundVolumeSizeDown();  ///< all sound to a tenth
  static void SoundVolumeSizeReset();

  // Effects: once, with the usual volume and pitch where none is given. `ignoreVolumeDown`: in full, even while all
  // sound is lowered.
  static void PlayEffectSound(const ClipPtr& clip, bool ignoreVolumeDown);
  static void PlayEffectSound(const ClipPtr& clip, float volume, bool ignoreVolumeDown);
  static void PlayEffectSound(const ClipPtr& clip, float volume, float pitch, bool ignoreVolumeDown);

  // Small services.
  // Numbers of cloud documents, which may stand there as texts. What is no such number is 0.
  static std::int64_t GetParse_Long(const Value& objData);
  static int GetParse_Int(const Value& objData);
  static float GetParse_Float(const Value& objData);
  /// How often a skill (a row of Excel::Active, or none) may be used in one battle of a mode.
  template <class Active>
  int GetSkillAvailableCount(SceneList currentScene, const Active* skill) const {
    return SkillUseLimit(currentScene, skill && skill->IsSkill == 1 ? skill->SkillNumber : 0);
  }
  /// The name of the present run area in the player's language; empty outside run mode.
  static std::string RunStageRegionName();
  /// The colour of an item grade; grades without one take the given "#RRGGBB".
  static Color ActiveGradeColor(int grade, std::string_view orgHexaDecimal);

  LINK_OPTIONAL(SleepTimeoutCameraEvent, sleepTimeoutCamera);

  GameManager();
  ~GameManager() override;
  void created() override;
  void enabled() override;
  void update() override;
  void focusLost() override;
  void focusRegained() override;
  void destroyed() override;

  std::unique_ptr<RedisServerConnect> serverConnect;  ///< the one client of the ranking server
  std::uint64_t battleWorkDone = 0;                   ///< how many frames had their battle work

 private:
  void StartBattleWork();
  Routine BattleWork();
  Routine GetTimeControl();
  void SwitchBehindCover(SceneList mode);
  void FadeInOut_BlckScreen(GameEvent& ge);
  void SwitchTo(SceneList mode);
  static int SkillUseLimit(SceneList mode, int skillNumber);
  void OnLog(const log::Entry& entry);
  static void SetVolumeControl(float factor);
  void NowPlayEffectSound(const ClipPtr& clip, float volume, float pitch);

  bool isEnableObj = false;  // the live instance, not the copy that a restart brings
  RoutineHandle battleWork, CallGetTime;
  int logHook = 0;
  Ref<SoundSource> bgPlay;
  int bgmNow = 0;          // the music set last
  int NotPlayBgmIdx = -1;  // the music asked for last, also while music is off
  std::vector<Ref<SoundSource>> effectSound;
  // In real time, since the game clock jumps when the server's time comes.
  std::int64_t lastUpdatTime = 0;     // of the last battle work, in nanoseconds
  std::int64_t delayTime = 0;         // when the back key last acted, in nanoseconds
  std::int64_t lastErrorLogTime = 0;  // of the last upload, in whole seconds
};
