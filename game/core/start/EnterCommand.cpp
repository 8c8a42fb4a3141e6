// The way into the game that every script needs: what a player presses from the logo to the battle scene, as soon as it
// can be pressed.
#include "engine/driver/Driver.h"
#include "engine/frame/World.h"
#include "engine/widgets/pointer/Inspect.h"
#include "game/account/Account.h"
#include "game/battle/MainBattle.h"
#include "game/core/GameManager.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/UICtrl.h"

namespace {

constexpr int mostFrames = 60 * 120;
constexpr const char* buttons[] = {"OnclickBtn", "OnClick_TabToStart", "OnClick_GuestLogin", "OnClickGameStart"};

bool Press(Driver& driver, const char* button) {
  auto found = findShown(driver.world(), button);
  if (found.empty() || !found[0].takesPress || !whatCovers(found[0]).empty()) return false;
  driver.run(std::string("click ") + button);
  return true;
}

const DriverCommand enter(
    "enter [new] [closing]\nfrom the logo into the battle, as a guest; a new player sees the story and the tutorial; "
    "closes the messages on the way",
    [](Driver& driver, Words words) -> Answer {
      bool isNew = false;    // who is new gets the story and the tutorial; scripts about other things do not want them
      bool closing = false;  // messages that come on the way, as a player would
      while (!words.empty()) (words.next() == "new" ? isNew : closing) = true;
      std::string said;
      for (int frame = 0; frame < mostFrames; frame++) {
        if (!isNew && Account::isSetInst()) {
          driver.run("skip-tutorial");
          driver.run("attend");
          isNew = true;
        }
        if (MainBattle::isOnInst() && GameManager::Mode != SceneList::Logo) {
          driver.frames(1);
          return fmt::format("in {} after {:.1f} seconds", nameOf(GameManager::Mode), driver.world().time().real) +
                 said;
        }
        if (UICtrl::Inst && UICtrl::Inst->IsActivePanel(UI_PANEL::QX_POPUP_PANEL)) {
          std::string message = driver.run("text LB_Text01");
          if (!closing) throw DriverError("a message is in the way: " + message);
          said += "\n" + message;
          driver.frames(30);
          driver.run("click QX_NoticePanel/EndPanel");
          continue;
        }
        bool pressed = false;
        for (const char* button : buttons) pressed = pressed || Press(driver, button);
        if (!pressed) driver.frames(1);
      }
      throw DriverError("the game did not come to the battle within a minute");
    });

}  // namespace
