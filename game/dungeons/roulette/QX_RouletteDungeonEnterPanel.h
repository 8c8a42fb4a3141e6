#pragma once
#include "engine/motion/Animator.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Button.h"
#include "game/core/events/GameEventHandler.h"
#include "game/ui/parts/ConfirmBtnControl.h"

class RouletteLadder;

/// The way into a level: its three windows, and the heroes whose weapons they pay; the guest; five levels of the
/// ladder. Windows turn as soon as a level shows that has none, and again for an ad or after a skip.
class QX_RouletteDungeonEnterPanel : public GameEventHandler {
 public:
  void Init();  ///< its tab was chosen
  virtual bool IsEvent() const { return false; }
  bool IsEntering() const { return isEntering; }

  /// Draws windows and guest of a level anew, and lets them turn if somebody is looking.
  static void RestartRoulette(bool isEvent, int level);

  void Turn();                                       ///< up to what is drawn already
  void StopStars() { fxJackpot->setActive(false); }  ///< those of three of a kind, which fall over any text

  // The clips tell.
  void StartRouletteAnimation(int slot);
  void ShowRouletteResult(int slot);
  void ShowFinalRouletteResult();

  void OnClickLevelButton(Node& by);
  void OnClickPrevDungeon();
  void OnClickNextDungeon();
  void OnClickHurry();  ///< a tap while the windows turn
  void OnSkipBtn() { Skip(1); }
  void OnSkip10TimeBtn() { Skip(10); }
  CLICK(QX_RouletteDungeonEnterPanel, OnClickLevelButton);
  CLICK(QX_RouletteDungeonEnterPanel, OnClickPrevDungeon);
  CLICK(QX_RouletteDungeonEnterPanel, OnClickNextDungeon);
  CLICK(QX_RouletteDungeonEnterPanel, OnClickHurry);
  CLICK(QX_RouletteDungeonEnterPanel, OnSkipBtn);
  CLICK(QX_RouletteDungeonEnterPanel, OnSkip10TimeBtn);

  void created() override;
  void update() override;
  std::vector<GameEventType> EventList() override { return {GameEventType::ASSETPANEL_UPDATEASSET}; }
  void HandleGameEvent(GameEvent&) override { ShowSkips(); }

 private:
  static constexpr int perPage = 5;
  RouletteLadder& Ladder() const;
  int FirstOfPage() const;
  void Choose(int level);
  void UpdateData();
  static bool Roll(bool isEvent, int level);
  void Rest();
  void ShowPage();
  void ShowSlots();
  void ShowHelper();
  void ShowSkips();
  void UpdateAdRewardBtn();
  bool CanSkipBtn(int count) const;
  void Skip(int count);
  void OnViewAd();
  void DungeonIn();
  Routine Enter();
  void PlaySound(int sound);

  LINK(Animator, animator);
  LINK(Node, fxJackpot);
  LINKS(Label, lb_rouletteSlot);  ///< the grades
  LINKS(Node, lb_rouletteJackpot);
  LINKS(Sprite, weaponSprite);  ///< a weapon of that grade
  LINKS(Sprite, lb_rewardTargetPortrait);
  LINKS(Node, lb_rewardBlockIcon);  ///< the hero is not the player's
  LINKS(Label, lb_rewardCount);
  LINKS(Label, lb_rouletteRate);
  LINKS(Sprite, lb_firstClearRewardBG);
  LINKS(Sprite, lb_firstClearRewardTypeImage);
  LINKS(Label, lb_firstClearRewardCount);
  LINKS(Node, lb_firstClearRewardLock);
  LINKS(Node, lb_firstClearRewardComplete);
  LINKS(Node, lb_firstClearRewardButton);
  LINKS(Label, lb_dungeonStageText);
  LINK(Node, lb_selectedIdentifier);
  LINK(Button, previousBtn);
  LINK(Button, nextBtn);
  LINK(Label, CurrentDungeon);
  LINK(Sprite, helperPortrait);
  LINK(Node, bubbleHelperUI);
  LINK(Label, helperBubbleText);
  LINK(ConfirmBtnControl, confirmEnterDungeon);
  LINK(ConfirmBtnControl, confirmAdReward);
  LINK(Button, skipBtn);
  LINK(Button, skip10TimeBtn);
  LINK(Node, TouchClose);
  SETTING(Color, colorSelectedLevel, Color::white());
  SETTING(Color, colorDefaultLevel, Color::white());

  bool slotMachineStarted = false, isEntering = false, adCountsDown = false;
};

class QX_EventRouletteDungeonEnterPanel : public QX_RouletteDungeonEnterPanel {
 public:
  bool IsEvent() const override { return true; }
};
