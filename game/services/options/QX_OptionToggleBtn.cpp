/*
 * Shows one option as an on/off switch and flips it on a click. A click changes the value in the
 * account's GameOption, applies side effects such as music or notifications, reads the state back
 * through IsOn() to repaint, and then saves. IsOn() and OnClickToggle() each have a case per
 * toggle, so a new switch needs one in both.
 */
#include "game/services/options/QX_OptionToggleBtn.h"

#include "game/account/Account.h"
#include "game/account/NotifiCation.h"
#include "game/core/GameManager.h"
#include "game/services/options/GameOption.h"

REGISTER_COMPONENT(QX_OptionToggleBtn);

// Anything but 1 counts as off and becomes 1.
static int Flipped(int value) { return value == 1 ? 0 : 1; }

bool QX_OptionToggleBtn::IsOn() const {
  switch (Toggle) {
    case OptionToggle::Bgm:
      return GameOption::Bgm();
    case OptionToggle::EffectSount:
      return GameOption::EffectSound();
    case OptionToggle::Push:
      return GameOption::Push();
    case OptionToggle::VSync:
      return GameOption::VSync() == 1;
    case OptionToggle::SleepTimeOutOnOff:
      return GameOption::SleepTimeOut();
    case OptionToggle::ShowEffect:
      return GameOption::ShowEffect();
    default:
      return false;
  }
}

void QX_OptionToggleBtn::SetToggle(const OptionbtnAttribute&) {
  ShowInfo();
  OnOffControl(IsOn());
}

void QX_OptionToggleBtn::OnOffControl(bool on) {
  // Exactly one of the two backgrounds is active at a time.
  Bg_On->setActive(on);
  Bg_Off->setActive(!on);
  auto show = [&](Label& label, bool isActive) {
    label.setColor(isActive ? EnableColor : DisableColor);
    label.setShadow(isActive ? EffectColor : Color::clear());
  };
  show(*LB_On, on);
  show(*LB_Off, !on);
}

void QX_OptionToggleBtn::OnClickToggle() {
  // The options belong to the account, so without one a click changes nothing.
  if (!Account::isSetInst()) return;
  GameOption& option = *Account::Inst->option;
  switch (Toggle) {
    case OptionToggle::Bgm:
      option.SetBackMusic(Flipped(option._b));
      // Leaves only the switch statement: the new value is still shown and saved when there is no
      // GameManager to play music.
      if (!GameManager::Inst) break;
      option._b == 1 ? GameManager::Inst->StartBGM() : GameManager::Inst->StopBGM();
      break;
    case OptionToggle::EffectSount:
      option.SetEffectMusic(Flipped(option._e));
      break;
    case OptionToggle::Push:
      // Set first, because GameOption::Push() is read again below and must give the new value.
      option.SetPush(Flipped(option._p));
      Account::Inst->Notifi->RegisterAllNoti();
      Account::Inst->Notifi->NotifiCationDataSetting(GameOption::Push());
      break;
    case OptionToggle::VSync:
      // Here anything but 0 is switched off, so 2 becomes 0, where Flipped() would make it 1.
      GameOption::VSync(GameOption::VSync() == 0 ? 1 : 0);
      break;
    case OptionToggle::SleepTimeOutOnOff:
      option.SetSleepTimeOut(Flipped(option.SleepTimeOutOnOff));
      break;
    case OptionToggle::ShowEffect:
      option.SetShowEffect(Flipped(option._effect));
      break;
    default:
      break;
  }
  OnOffControl(IsOn());
  option.SaveGameOptionData();
}
