#pragma once
#include <optional>

#include "game/quests/guide/GuideMove.h"
#include "game/ui/UI_PANEL.h"
#include "game/ui/lists/TabItemList.h"

class Account;
struct RewardItem;

/// Where a step of the guide is done, and how the arrow points there.
struct GuideWay {
  UI_PANEL panel = UI_PANEL::NONE;
  TabItemList tab = TabItemList::NONE;
  GuideMove move = GuideMove::Inven;
  bool isTurned = false;  ///< the arrow stands above its target and points down
};

/// What a step of the guide is about, and where it is done. Its words, its target and its reward stand in the sheet
/// GuideQuest.
struct GuideStep {
  struct Look {
    Account& account;
    int about;  ///< the step's
    int now, target;
  };
  int number;
  int (*reads)(const Look& its);               ///< the new progress, by what the player has reached
  int about = 0;                               ///< a hero, a level, whatever it reads
  std::optional<GuideWay> (*way)() = nullptr;  ///< none for what happens in the battle

  static const GuideStep& Of(int step);  ///< one that asks for nothing when the guide has no such step
  std::optional<GuideWay> Way() const { return way ? way() : std::nullopt; }
  int Reached(Account& account, int now, int target) const { return reads({account, about, now, target}); }
  /// Whose level or grade it is about, and whose weapon; 0 for nobody.
  int RaisedHero() const;
  int ArmedHero() const;
  bool IsDoneWith(const RewardItem& reward) const;  ///< the hero, or the weapon, that it wants to be won
};
