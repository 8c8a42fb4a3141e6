#pragma once
#include <memory>
#include <vector>

#include "game/account/FireBaseStorageControl.h"
#include "game/kingdom/CKStatus.h"

/// How far a ladder of the capsule kingdom has been climbed. The player may choose any floor up to the first that he
/// has not cleared yet.
struct Kingdom {
  using GAME_MODE = CKStatus::GAME_MODE;

  int lastClearLv = 0;  ///< the highest floor that was cleared
  int curLv = 1;        ///< the one that is chosen
  /// Who goes there, a hero for each place and -1 in an empty one. Lobby, strip, placement and battle hold this list.
  std::shared_ptr<std::vector<int>> joins = std::make_shared<std::vector<int>>();
  std::vector<int> sentHome{};  ///< whom the chosen floor does not let in, each at his place

  /// The party as the player has chosen it: whoever was sent home is back, unless somebody has taken his place.
  std::vector<int> Chosen() const;
  /// Makes that the party, without those who may not come now.
  void LetIn(const std::vector<int>& banned);

  bool IsFirstCall() const { return curLv == lastClearLv + 1; }  ///< the chosen floor has never been cleared
  bool CanElevateLv(GAME_MODE ladder) const;                     ///< there is a floor above that may be chosen
  /// The chosen floor has been won. False when that changes nothing.
  bool TryLvUp(GAME_MODE ladder);
  /// When the sheets have the chosen floor no more, the highest that there is takes its place.
  void ChooseExisting(GAME_MODE ladder);
};

/// What the player has reached in the capsule kingdom.
class KingdomManager : public FireBaseStorageControl {
 public:
  using GAME_MODE = Kingdom::GAME_MODE;
  explicit KingdomManager(std::string key) : FireBaseStorageControl(std::move(key)) {}
  KingdomManager(std::string key, const engine::Map& userData);

  // The live records: whoever changes one calls UpdateFlagSet.
  Kingdom kingdom, basement;
  Kingdom& Of(GAME_MODE ladder) { return ladder == GAME_MODE::Basement ? basement : kingdom; }

  /// Books the victory on the floor that is fought (CKStatus), once: its prizes, the ticket and the next floor are in
  /// one save. A defeat costs nothing.
  void BookVictory();
  /// Books so many victories at once on the floor that is chosen, which was won before.
  void BookSkips(int count);

  /// Everybody begins this ladder once, whatever he had reached before it stood.
  void InitMonthFirstDay();

 protected:
  void Fields(StoredFields& stored) override;

 private:
  int initMonth = 0;
};
REGISTER_PART(KingdomManager);
