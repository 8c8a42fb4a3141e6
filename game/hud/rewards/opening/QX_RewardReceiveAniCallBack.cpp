/*
 * Leads the opening of a box from one status to the next, moved by presses of the player and by
 * marks in the animation. OnClickNext opens the box, hurries it or asks for the next card; when no
 * card is left, EndRewardList plays the closing animation, and ShowTotalList puts up the whole
 * list. InitAni has to come before each box, as it sets the handlers, the flags and the status
 * that the rest relies on.
 */
#include "game/hud/rewards/opening/QX_RewardReceiveAniCallBack.h"

#include "game/core/Game.h"
#include "game/core/SoundEnum.h"
#include "game/hud/rewards/opening/QX_RewardReceivePanel.h"
#include "game/tables/heroes/WeaponGrade.h"

REGISTER_COMPONENT(QX_RewardReceiveAniCallBack);

static int boxes = 0;  // that were shown
FORGET([] { boxes = 0; });

void QX_RewardReceiveAniCallBack::InitAni() {
  for (auto& mark : GachaAni->marks()) {
    // The marks outlive a single box, so the old handler is dropped before a new one is set.
    mark.entered = nullptr;
    if (mark.name == "item_Stay")
      mark.entered = [this](const std::string&) {
        EndHurry();
        // Relies on the order of the status values: a mark that comes late must not lead back from
        // the end to the cards.
        if (CurrentStatus < status::View_RewawrdEnd) CurrentStatus = status::View_Reward;  // else it was skipped
      };
    if (mark.name == "ItemTotalList") mark.entered = [this](const std::string&) { ShowTotalList(); };
  }
  GachaAni->setFlag("boxOpen", false);
  GachaAni->setFlag("Close", false);
  // A trigger that was set but not yet used would otherwise act on the new box.
  GachaAni->resetTrigger("BackToOpen");
  GachaAni->resetTrigger("SetItem");
  EndHurry();
  GachaAni->play("ani.box_idle", true);
  boxes++;
  CurrentStatus = status::idle;
}

bool QX_RewardReceiveAniCallBack::OnClickNext() {
  switch (CurrentStatus) {
    case status::idle:
      GachaAni->play("ani.box_open");
      GachaAni->setFlag("boxOpen", true);
      receivePanel->PlayEffectSound(SoundEnum::GACHA_OPEN_BOX);
      CurrentStatus = status::box_Open_Ani;
      break;
    case status::box_Open_Ani:
      Hurry();
      break;
    case status::View_Reward:
      // While the curtain is up, a press only speeds things up and takes no card.
      if (curtain->active()) {
        Hurry();
        break;
      }
      GachaAni->setTrigger("BackToOpen");
      Call_NextRewardItem();
      break;
    case status::View_RewawrdEnd:
      // A press here comes before the animation has reached its ItemTotalList mark, which would do
      // the same.
      ShowTotalList();
      break;
    case status::View_TotalList:
      // Tells the caller that the press was not used, as the whole list is already there.
      return false;
  }
  return true;
}

void QX_RewardReceiveAniCallBack::Hurry() {
  // InitAni counts the box before it can be pressed, so with boxesInFull at 2 the third box is the
  // first that can be hurried.
  if (boxes > boxesInFull) GachaAni->speed = hurrySpeed;
}

void QX_RewardReceiveAniCallBack::Call_NextRewardItem() {
  // TakeNextCard both moves on and tells whether there was a card, so it must be called just once
  // for each step.
  if (!receivePanel->TakeNextCard()) return EndRewardList();
  CurrentStatus = status::View_Reward;
  GachaAni->play("ani.item_Stay", true);
  GachaAni->setTrigger("SetItem");
}

void QX_RewardReceiveAniCallBack::EndRewardList() {
  if (CurrentStatus == status::View_TotalList) return;
  CurrentStatus = status::View_RewawrdEnd;
  GachaAni->setFlag("Close", true);
  GachaAni->play("ani.ItemTotalList");
}

/// Once: the marks of new weapons are gone the second time.
void QX_RewardReceiveAniCallBack::ShowTotalList() {
  // Both a press and the mark in the animation lead here, and whichever comes second finds the
  // status set and does nothing.
  if (CurrentStatus == status::View_TotalList) return;
  CurrentStatus = status::View_TotalList;
  receivePanel->SetScrollItem();
}

void QX_RewardReceiveAniCallBack::SetGrade(int next) {
  grade = next;
  // The animation gets its own copy of the grade, while the member is kept for the sound in
  // ChangeRewardItem.
  GachaAni->setInteger("Grade", next);
}

void QX_RewardReceiveAniCallBack::ChangeRewardItem() {
  using App::Enum::WEAPON_GRADE;
  // Uses the grade from the last SetGrade, which has to come before the card is changed. Grades
  // above Legend sound like Legend, and those below Hero share the plain sound.
  receivePanel->PlayEffectSound(grade >= int(WEAPON_GRADE::Legend) ? SoundEnum::GACHA_OPEN_ITEM_LEGEND
                                : grade == int(WEAPON_GRADE::Hero) ? SoundEnum::GACHA_OPEN_ITEM_HERO
                                                                   : SoundEnum::GACHA_OPEN_ITEM);
  receivePanel->ShowCard();
}
