/*
 * Runs the box on the field through its states. Start() plays `appear`, Finished() leads on to
 * `idle`, where the box can be tapped or run out of time, Tap() opens the panel under
 * `loading_idle`, and EndBoxAnimation() plays `open`, after which the box is released. The
 * account's record changes alongside: `inst` and IsRemain keep a second box from appearing while
 * one lies there.
 */
#include "game/stage/supplies/SupplyBoxObj.h"

#include <array>

#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/battle/MainBattle.h"
#include "game/core/Game.h"
#include "game/core/MyExtensions.h"
#include "game/core/Resource.h"
#include "game/core/time/TimeControl.h"
#include "game/stage/supplies/QX_SupplyBoxGet.h"
#include "game/stage/supplies/SupplyBoxData.h"
#include "game/tables/Boxes.h"
#include "game/tables/sheets/SheetList.h"
#include "game/ui/UICtrl.h"
#include "game/ui/menu/btnOpenPopup.h"
#include "game/ui/screens/TouchPanel.h"

REGISTER_COMPONENT(SupplyBoxObj);

using Excel::SheetList;

static constexpr int appearSound = 10015, fallSound = 10021;
// Indexed by SupplyAni, so the order must match the enum, and the names those of the puppet's
// clips.
static constexpr std::array<std::string_view, 5> clips{"", "appear", "idle", "loading_idle", "open"};

void SupplyBoxObj::Play(Puppet& puppet, SupplyAni ani) {
  puppet.set(0, clips[std::size_t(ani)], ani == SupplyAni::idle || ani == SupplyAni::loading_idle);
}
bool SupplyBoxObj::IsOf(const PuppetEntry& clip, SupplyAni ani) { return clip.name == clips[std::size_t(ani)]; }

// --- it appears ------------------------------------------------------------------------------------------------------

void SupplyBoxObj::SupplyBoxAppear() {
  if (!Account::isSetInst()) return;
  SupplyBoxData& data = *Account::Inst->fieldSupplyboxData;
  const Excel::Tutorial* step = nullptr;
  if (btnOpenPopupTutorial::FindTutorialNotifi("QX_EventPanel", step, true) == btnOpenPopupTutorial::Locked) return;
  if (!data.isEnableGetBox()) return;
  auto& rows = *SheetList::Inst->dic_FieldSupplyBox;
  // A box whose time is not over comes back without a draw, and keeps its old end.
  if (!data.UpdateRemainTime() && rows.TryGetValue(data.SendLastIndex))
    return SupplyBoxAppear(data.SendLastIndex, data.RemainTime);
  const Excel::FieldSupplyBox* next = nullptr;
  double elapsed = TimeControl::CurTime - double(data.SendLastTime);
  // Takes the first row whose SpendTime has not been passed, or else the last one. With rows of
  // 60, 120 and 300, 90 seconds lead to the row of 120 and 1000 seconds to that of 300. This needs
  // the rows in rising order of SpendTime.
  for (auto& row : rows.Values()) {
    next = &row;
    if (row.SpendTime >= elapsed) break;
  }
  if (next && MyExtensions::Next(Game::World().random().battle, 0, 1) <= next->SupplyBoxAppearRate)
    SupplyBoxAppear(next->ID, 0);
}

void SupplyBoxObj::SupplyBoxAppear(int idx, double RemainTime) {
  auto* row = SheetList::Inst->dic_FieldSupplyBox->TryGetValue(idx);
  if (!Account::isSetInst() || !row || inst || !MainBattle::isOnInst()) return;
  SupplyBoxData& data = *Account::Inst->fieldSupplyboxData;
  if (data.IsRemain) return;
  auto oneOf = [](const std::vector<float>& places) {
    return places.empty() ? 0 : places[std::size_t(Game::World().random().battle.range(0, int(places.size())))];
  };
  float y = oneOf(row->BoxDropPosY), x = oneOf(row->BoxDropPosX);
  Node* made = Resource::LoadResource(row->BoxImage, ResourceState::PoolObject, &MainBattle::Inst->node());
  auto* box = made ? made->get<SupplyBoxObj>() : nullptr;
  // The record is written only below this point, so a box that cannot be loaded leaves it
  // untouched.
  if (!box) return;
  made->setWorldPosition({x, y, y});
  data.SendLastIndex = idx;
  data.SendLastTime = PastMoment::Now();
  // A new box at 1000 with a BoxRemainTime of 60 ends at 1060. Put down again at 1020, it is
  // handed 1060 and has 40 seconds left.
  data.RemainTime = RemainTime > 0 ? RemainTime : TimeControl::CurTime + row->BoxRemainTime;
  data.IsRemain = true;
  FireBaseStorageControl::UpdateFlagSet();
  box->Start();
}

void SupplyBoxObj::Start() {
  inst = this;
  Play(*puppet, aniName = SupplyAni::appear);
  Resource::LoadAudioClip(appearSound, false);
}

void SupplyBoxObj::Forget() {
  inst = nullptr;
  // If this stayed true, SupplyBoxAppear() would refuse to put the box down again. Its row and its
  // end are kept for just that.
  if (Account::Inst) Account::Inst->fieldSupplyboxData->IsRemain = false;
}

// --- it waits --------------------------------------------------------------------------------------------------------

void SupplyBoxObj::created() {
  puppet = node().get<Puppet>();
  if (!puppet) return;
  // Added here and not in Start(), which runs at every use of the pooled object and would add them
  // again.
  puppet->onComplete.add([this](PuppetEntry& clip) { Finished(clip); });
  puppet->onKey.add([](PuppetEntry&, const std::string& key) {
    if (key == "fallsound") Resource::LoadAudioClip(fallSound, false);
  });
}

void SupplyBoxObj::Finished(const PuppetEntry& clip) {
  // The end of a clip that has been replaced meanwhile must not move the present state on.
  if (!IsOf(clip, aniName)) return;
  if (aniName == SupplyAni::appear) Wait();
  if (aniName == SupplyAni::open) ReleaseObj();
}

// Reached when the box has landed, and again when its panel could not be shown. Only from here on
// does it hear touches.
void SupplyBoxObj::Wait() {
  Play(*puppet, aniName = SupplyAni::idle);
  TouchPanel::MouseRelease.set(this, [this](Vec3 at) { Tap(at); });
}

void SupplyBoxObj::update() {
  // Only an idle box runs out of time. Behind the open panel Spend() has set RemainTime to 0,
  // which counts as over, and without this test the box would vanish before it opens.
  if (aniName == SupplyAni::idle && Account::isSetInst() && Account::Inst->fieldSupplyboxData->UpdateRemainTime())
    ReleaseObj();
}

// --- it is taken -----------------------------------------------------------------------------------------------------

void SupplyBoxObj::Tap(Vec3 at) {
  Vec3 middle = node().worldPosition() + Vec3{OffSet.x, OffSet.y, 0};
  // TouchSize reaches to both sides: with 0.5, no OffSet and the box at x = 2, touches from 1.5 to
  // 2.5 count.
  if (std::abs(at.x - middle.x) > TouchSize.x || std::abs(at.y - middle.y) > TouchSize.y) return;
  // Before the panel opens, so that another touch cannot open it twice.
  TouchPanel::MouseRelease.remove(this);
  Play(*puppet, aniName = SupplyAni::loading_idle);
  auto* panel = dynamic_cast<QX_SupplyBoxGet*>(UICtrl::Inst->ShowPanel(UI_PANEL::QX_SupplyBoxGet));
  if (!panel) return Wait();
  panel->SetBaseObj(
      [self = Ref<SupplyBoxObj>(this)] {
        if (self) self->EndBoxAnimation();
      },
      node());
}

void SupplyBoxObj::EndBoxAnimation() {
  // The player may choose after the battle was cleared away. Forget() has then emptied `inst`, and
  // the box is left alone.
  if (inst.get() == this && aniName == SupplyAni::loading_idle) Play(*puppet, aniName = SupplyAni::open);
}

// The end both of an opened box and of one whose time ran out. It counts nothing: an opened box
// was counted when its panel was set up.
void SupplyBoxObj::ReleaseObj() {
  inst = nullptr;
  if (Account::Inst) Account::Inst->fieldSupplyboxData->SendSupplyBoxData();
  Resource::Release(&node());
}

void SupplyBoxObj::disabled() {
  // A box put away by a change of scenes may still be listening.
  TouchPanel::MouseRelease.remove(this);
  aniName = SupplyAni::none;
}
