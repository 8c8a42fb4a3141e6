#pragma once
#include "engine/motion/Animator.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/controls/Arrangement.h"
#include "game/battle/view/BattleDisplay.h"

class MainBattle_DaeSoongSoong;

/// One of the giant's stats. What is nothing does not show, and what changes grows for a moment.
class Item_BossStat : public Component {
 public:
  void SetName(std::string text);
  void ChangeDesc(const std::string& text);

 private:
  LINK(Label, nameLabel);
  LINK(Label, descLabel);
  LINK(Animator, grow);
};

/// Over the battle of the stone dungeon: the damage so far, the time, and how strong the giant is by now. When it opens
/// with a battle, the ticket is spent.
class QX_DaeSoongSoongMainPanel : public BattleDisplay {
 public:
  QX_DaeSoongSoongMainPanel() {
    EventTypeList = {GameEventType::DUNGEON_INFOUPDATE, GameEventType::DUNGEON_CHANGE_LEVEL};
  }
  void InitChild(const PanelData& data) override;
  void ChildHandleGameEvent(GameEvent& ge) override;
  void update() override;

 protected:
  Question LeaveQuestion() const override;
  void Leave() override;

 private:
  static MainBattle_DaeSoongSoong* Manager();
  void ResetUpdateDungeonInfo();
  void ShowTime();

  LINK(Node, DungeonLimitedTime);  ///< as wide as what is left of the time
  LINK(Label, DungeonTimeLabel);
  LINK(Label, DungeonLevel);
  LINK(Label, DungeonName);
  LINK(Label, currentDmg);
  LINK(Animator, animator);
  LINK(Arrangement, statTable);
  LINK(Item_BossStat, atk);
  LINK(Item_BossStat, def);
  LINK(Item_BossStat, dod);
  LINK(Item_BossStat, criDod);
  LINK(Item_BossStat, criDef);
  LINK(Item_BossStat, shield);
};
