// Stand-in until the battle is built: the controller of the battle scene for every mode. Nobody fights; but the account
// is ticked, or nothing would ever be saved, and the strip of news is open, or nobody would hear the operators.
#include "engine/device/Device.h"
#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/battle/MainBattle.h"
#include "game/core/GameManager.h"
#include "game/core/Prelude.h"
#include "game/ui/UICtrl.h"

class EmptyBattle : public Component {
 public:
  static constexpr Rank updateRank = Rank::battle;

  void firstUpdate() override {
    if (GameManager::Mode == SceneList::GrayScreen) return GameManager::Inst->LoadMainScene();
    MainBattle::Inst = &battle;
    world().device().keepAwake(true);
    GameManager::Inst->PlayBGM(stageMusic);
    UICtrl::Inst->CreateResource("UI/StartMain/EmptyBattle");
    UICtrl::Inst->StartStackPanel({UI_PANEL::QX_SeverNotifi});
  }
  void update() override {
    if (Account::isSetInst()) Account::Inst->TimeUpdate();
  }
  void destroyed() override {
    if (MainBattle::Inst == &battle) MainBattle::isClearInst();
  }

 private:
  static constexpr int stageMusic = 10003;
  MainBattle battle;
};
REGISTER_COMPONENT(EmptyBattle);
