#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "engine/widgets/controls/Button.h"
#include "game/core/events/GameEventHandler.h"
#include "game/raid/season/RaidDetailViews.h"
#include "game/ui/BasePanel.h"
#include "game/ui/parts/ConfirmBtnControl.h"

struct RankedPlace;

/// The raid's lobby: the bosses that the player has come to, his raid team, and the way in. The present boss is fought;
/// those before him are swept for the reward of the player's place, once for each free ticket.
class RaidDetail : public GameEventHandler {
 public:
  /// The touch hero first. The screen that changes the team gets this very list.
  using Team = std::shared_ptr<std::vector<RaidPartyUnit>>;

  void EnableUI();  ///< shows it, as it is now
  void OnClick_PrevBtn();
  void OnClick_NextBtn();
  CLICK(RaidDetail, OnClick_PrevBtn);
  CLICK(RaidDetail, OnClick_NextBtn);

  std::vector<GameEventType> EventList() override { return {GameEventType::CHARACTER_REPOSITION_DATA}; }
  void HandleGameEvent(GameEvent&) override {
    if (team) UnitList->UpdatePartyList(*team);
  }
  void created() override;
  void update() override;

  // The raid team.
  static std::vector<int> Candidates();          ///< the touch hero, the road's party, the others from the strongest on
  static std::vector<RaidPartyUnit> MakeTeam();  ///< the first of them
  /// Shows everybody as he is now, puts the touch hero first, lets nobody come twice, and fills up with others.
  static void Repair(std::vector<RaidPartyUnit>& team);

  /// Seconds until the next attempt; none when there may be one now.
  static std::optional<std::int64_t> GetTicketCoolTime();

 private:
  void BossViewSetting();
  void TimeDataResetting();
  void OnClick_SetParty();
  void EnterRaid();
  static bool CanLeaveTheStage();  // the gate can be placed
  static Routine GetRaidCurrentInfo(Ref<RaidDetail> lobby);
  void Sweep(const RankedPlace& place);
  void EnterRaidGoScene();
  void EndRaidPopup(const std::string& Text);

  OWNER(BasePanel, ParentPanel);
  LINK(RaidDetail_Unit, UnitList);
  LINK(RaidDetail_Title, RewardTitle);
  LINK(RaidDetail_Boss, RaidBoss);
  LINK(RaidDetail_Skill, SkillData);
  LINK(ConfirmBtnControl, EnterRaidBtn);
  LINK(ConfirmBtnControl, teamSettingBtn);
  LINK(Button, LeftArrow);
  LINK(Button, RightArrow);
  LINK_OPTIONAL(Label, costLabel);  ///< what the next tap costs and brings

  static constexpr int present = 99999;  // beyond the last boss, who is the present one
  Team team;
  bool ThisBossIsClear = false;
  int LastViewBossUI = present, shownTickets = 0;
  bool isCoolingDown = false, isShown = false;
};
