#pragma once
// The first tab of the stone dungeon: the day, its three slots, who fights, and the way in. The day itself stands in
// the account (StoneDay.h); this shows it, and asks it for another draw.
#include "engine/motion/Animator.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "game/core/time/DateTime.h"
#include "game/ui/BasePanel.h"
#include "game/ui/parts/ConfirmBtnControl.h"

class RouletteDungeon;

/// A hero in the strip: at his place, or at home.
class StoneHero : public Component {
 public:
  void Show(int hero, int place);  ///< place 0: he stays at home

 private:
  LINK(Sprite, icon);
  LINK(Label, placeLabel);
  LINK(Node, banned);
};

/// Who stays at home, and who fights.
class StoneDungeonTeamList : public Component {
 public:
  void CreateTeamList(const std::vector<int>& spawnList, const std::vector<int>& banList);
  void destroyed() override { updateList.clear(); }

 private:
  StoneHero& Row(std::size_t index);

  LINK(Arrangement, grid);
  std::vector<Ref<StoneHero>> updateList;
};

/// A day of the week: its land, its stones, and the heroes who use them. Sunday is a secret until it comes.
class Item_DailyStoneReward : public Component {
 public:
  void SetDailyReward(int day, int area, bool isToday);

 private:
  LINK(Sprite, background);
  LINK(Sprite, RegionSprite);
  LINK(Label, dayLabel);
  LINK(Node, NoneObj);
  LINK(Node, chosen);
  LINKS(Sprite, stones);
  SETTING(Color, TodayBGColor, Color::white());
  SETTING(Color, DefaltBGColor, Color::white());
};

class DaeSoongSoongDetail : public Component {
 public:
  void SetParent(BasePanel& panel) { parent = panel; }
  void Init();  ///< each time the tab is chosen

  // The steps of the slots, from 0; their clips call them.
  void StartRouletteAnimation(int slot);
  void ShowRouletteResult(int slot);
  void ShowFinalRouletteResult();

  void ConfirmViewADBtn();
  void ConfirmPriceBtn();
  void ConrirmBattleBtn();
  void OnClickInfoBtn();
  void OnClickHurry();  ///< a tap while the slots turn
  CLICK(DaeSoongSoongDetail, OnClickHurry);
  CLICK(DaeSoongSoongDetail, OnClickInfoBtn);

  void created() override;
  void disabled() override;
  void update() override;

 private:
  static RouletteDungeon& Day();
  void Turn();
  void Rest();
  void ShowSlots();
  void ShowWeek();
  void ShowTeam();
  void ShowGauge();
  void UpdateAdRewardBtn();
  void UpdatePriceBtn();
  void BuyDraw();
  void UpdateBattleBtn();
  void ShowMyRank();
  void AskForMyRank();
  bool lacksBattle = false;  ///< what the place shows: the server has not heard of the last one
  void PlaySound(int sound);

  LINK(Animator, slotMachine);
  LINK(Node, TouchClose);
  LINK(Node, fxJackpot);
  LINK(Node, InfoObj);
  LINK(ConfirmBtnControl, ADViewBtn);
  LINK(ConfirmBtnControl, PriceResetBtn);
  LINK(ConfirmBtnControl, BattleBtn);
  LINKS(Sprite, rewardStoneType);
  LINKS(Label, rewardStoneGrade);
  LINKS(Node, rewardJackpotSprite);
  LINKS(Node, DoubleGauge);
  LINK(Label, doubleLabel);
  LINK(Sprite, regionSprite);
  LINK(Label, regionLabel);
  LINKS(Label, rewardPercent);
  LINKS(Item_DailyStoneReward, DailyStoneRewards);
  LINK(StoneDungeonTeamList, teamList);
  LINK(Label, LB_MyRank);
  LINK(Label, LB_MyDamage);
  LINK(Sprite, icon_MySprite);

  Ref<BasePanel> parent;
  DateTime shownDay;
  bool slotMachineStarted = false, adCountsDown = false, isEntering = false;
};
