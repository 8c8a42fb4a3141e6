#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/motion/Animator.h"
#include "game/ui/BasePanel.h"

/// The story cut-scenes: some cuts each, one for a tap. Each is shown once an account. Destroyed when it closes.
class QX_Cartoon : public BasePanel {
 public:
  /// The names are the keys under which the account remembers what was seen.
  enum class CartoonList : int {
    IntroCartton = 0,
    DungeonCartton = 1,
    PvPCartton = 2,
    CKCartton = 3,
    RaidCartton = 4,
    GuildCartton = 5,
    StoneDungeonCartton = 6,
    Season2Cartton = 7,
  };

  static constexpr const char* Names[] = {"IntroCartton", "DungeonCartton", "PvPCartton",          "CKCartton",
                                          "RaidCartton",  "GuildCartton",   "StoneDungeonCartton", "Season2Cartton"};

  /// True when it was seen before: then nothing opens, and EndNext does not run.
  static bool ViewCartoon(CartoonList select, std::function<void()> EndNext = {});
  /// Shows it again.
  static void ForceViewCartoon(CartoonList select);

  void OnClickNext();
  CLICK(QX_Cartoon, OnClickNext);

  bool isTerminated() const override { return true; }
  bool ignoreVolumeDown() const override { return true; }
  void InitChild(const PanelData& data) override;
  bool BackButtonControl() override;
  void EndPanel() override;
  void OnDestroyed() override { EndNext = nullptr; }

 private:
  Animator& AnimatorOf(CartoonList cartoon) const;
  void CutAniEnd();
  void HideOldAniCut();
  /// Whoever has no name yet is asked for one, and what was to come next comes after that.
  void AskForNickName();

  LINK(Animator, Cartton01);
  LINK(Animator, Cartton03);
  LINK(Animator, Cartton04);
  LINK(Animator, Cartton05);
  LINK(Animator, Cartton06);
  LINK(Animator, Cartton07);
  LINK(Animator, Cartton08);
  LINK(Animator, Cartton09);
  LINK(Animator, NextAni);  ///< the arrow that asks for a tap

  Ref<Animator> CurrentAni;
  CartoonList select = CartoonList::IntroCartton;
  std::function<void()> EndNext;
  std::vector<std::string> StateNameList;  // the cuts
  std::size_t currentIndex = 0;            // of them started
  bool isPlaing = false;
};
