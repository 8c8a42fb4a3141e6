#pragma once
#include "game/account/FireBaseStorageControl.h"

namespace Excel {
struct GuideQuest;
}

/// Leads a new player through the game, one step after the other. Some steps look at what he has reached; for the
/// others the rooms of the game report what he does:
///
///   Account::Inst->GuideQuest->SetQuestProgressingAdd(GuideQuestControl::GQ_027, 1, 0);
class GuideQuestControl : public FireBaseStorageControl {
 public:
  /// The steps that are reported.
  enum EIdx : int {
    GQ_007 = 7,   ///< fire the skills of heroes; `value`: whose
    GQ_010 = 10,  ///< equip a weapon
    GQ_011 = 11,  ///< defeat monsters
    GQ_018 = 18,  ///< switch the hourglass off
    GQ_022 = 22,  ///< take play-time rewards
    GQ_026 = 26,  ///< look at the achievements
    GQ_027 = 27,  ///< visit the shop
    GQ_028 = 28,  ///< fight battles of the main stage
    GQ_029 = 29,  ///< look at the costumes
    GQ_033 = 33,  ///< fight in the roulette dungeon
    GQ_034 = 34,  ///< follow the link to the fans
    GQ_035 = 35,  ///< choose a portrait
    GQ_040 = 40,  ///< fight in the capsule kingdom
    GQ_041 = 41,  ///< upgrade a weapon
    GQ_042 = 42,  ///< take a random buff of the stage
    GQ_047 = 47,  ///< fight in the arena
    CQ_MAX_INDEX = 47,
  };

  explicit GuideQuestControl(std::string baseKey) : FireBaseStorageControl(std::move(baseKey)) {}
  GuideQuestControl(std::string baseKey, const engine::Map& userData);

  /// Counts for the step, while it is the present one.
  virtual void SetQuestProgressingAdd(EIdx eidx, int count, int value);
  /// Looks at what the player has reached; answers whether that is news.
  bool CheckQuestProgressing();

  bool IsEnable() const { return GetCurrentTableData(); }  ///< there are steps left
  bool IsCompleted() const;
  const Excel::GuideQuest* GetCurrentTableData() const;  ///< none after the last step
  int CurrentIndex() const { return _currentIndex; }
  bool IsAsking(int step) const { return _currentIndex == step && !IsCompleted(); }
  int ProgressCount() const { return _progressCount; }
  /// Pays the step once it is done, and goes on to the next one. Both are saved at once, in one write.
  bool ReceiveReward();

 protected:
  void Fields(StoredFields& stored) override;

 private:
  void SetDBUpdateNextQuest();
  int _currentIndex = 1, _progressCount = 0;
};
REGISTER_PART(GuideQuestControl);
