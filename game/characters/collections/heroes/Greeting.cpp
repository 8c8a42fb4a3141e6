#include "game/characters/collections/heroes/Greeting.h"

#include "game/core/Game.h"
#include "game/tables/heroes/Characters.h"
#include "game/ui/BasePanel.h"
#include "game/ui/UICtrl.h"

namespace {

std::deque<PanelData> waiting;
Ref<BasePanel> followed;  // the panel whose end lets the next one speak
FORGET([] { waiting.clear(), followed.reset(); });

void SpeakNext() {
  BasePanel* speaks = UICtrl::Inst->GetComponetPanel(UI_PANEL::QX_SpeechPanel);
  if (!speaks) {
    if (waiting.empty()) return;
    speaks = UICtrl::Inst->ShowPanel(UI_PANEL::QX_SpeechPanel, waiting.front());
    waiting.pop_front();
  }
  if (!speaks || followed == speaks) return;
  followed = speaks;
  speaks->onFinshed = [before = std::move(speaks->onFinshed)] {
    followed.reset();
    if (before) before();
    SpeakNext();
  };
}

}  // namespace

void SayHello(const Excel::Character& hero) {
  std::string line = hero.Char_InitTalk;
  if (line.empty() || !UICtrl::Inst) return;
  // A change of scenes closes the panel without a word. Those who waited then have missed their moment.
  if (followed.held() && !UICtrl::Inst->IsActivePanel(UI_PANEL::QX_SpeechPanel)) {
    waiting.clear();
    followed.reset();
  }
  waiting.push_back({line, std::string(hero.Name), hero.DungeonCharImagePath, hero.ID});
  SpeakNext();
}
