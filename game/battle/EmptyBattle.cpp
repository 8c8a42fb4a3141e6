// Stand-in until the main stage is built: nobody fights; but the account is ticked, or nothing would ever be saved, the
// strip of news is open, or nobody would hear the operators, and what the player owns stands at the top.
#include "game/battle/MainBattle.h"
#include "game/ui/UICtrl.h"

class EmptyBattle : public MainBattle {
 public:
  void firstUpdate() override {
    UICtrl::Inst->CreateResource("UI/StartMain/EmptyBattle");
    UICtrl::Inst->StartStackPanel({UI_PANEL::QX_AssetPanel, UI_PANEL::QX_SeverNotifi});
  }
  AppUnitPc* CreatePC(int) override { return nullptr; }

 protected:
  int BgmSoundId() const override { return 10003; }
};
BATTLE_CONTROLLER(Scenario_Loop, EmptyBattle);
