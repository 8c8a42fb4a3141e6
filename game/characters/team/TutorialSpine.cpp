/*
 * Puts a hero's figure on the panel while the component is enabled and drives his clips. With
 * several clips the puppet's completion handler calls PlayNext, so each finished clip starts the
 * following one; a single clip is set once and needs no handler. AnimationCount outlives
 * disabling, which lets the list resume.
 */
#include "game/characters/team/TutorialSpine.h"

#include "engine/puppets/Puppet.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_COMPONENT(TutorialSpine);

using engine::Puppet;

void TutorialSpine::enabled() {
  auto* row = Excel::SheetList::Inst ? Excel::SheetList::Inst->dic_Character->TryGetValue(characterIdx) : nullptr;
  if (!row) return;
  SpineCharacter->SetSkeletonAni(*basePanel, *row, row->Skin, 0);
  auto* puppet = SpineCharacter->node().find<Puppet>();
  if (!puppet) return;
  if (AnimationList.size() > 1) {
    // Kept from the last showing, the index could lie past the end if the list is shorter now.
    if (AnimationCount >= AnimationList.size()) AnimationCount = 0;
    listening = puppet->onComplete.add([this](engine::PuppetEntry& finished) { Completed(finished); });
    PlayNext();
  } else if (!AnimationList.empty()) {
    puppet->set(0, AnimationList[0], true);
  }
  puppet->order = basePanel->currentDepth() + AddLayerDepth;
}

void TutorialSpine::disabled() {
  // The handler captures this, so it goes before the figure is hidden.
  if (auto* puppet = SpineCharacter ? SpineCharacter->node().find<Puppet>() : nullptr; puppet && listening)
    puppet->onComplete.remove(listening);
  listening = 0;
  if (SpineCharacter) SpineCharacter->HideSkeletonAni();
}

void TutorialSpine::PlayNext() {
  auto* puppet = SpineCharacter->node().find<Puppet>();
  if (!puppet) return;
  puppet->set(0, AnimationList[AnimationCount], false);
  // Moves on as soon as a clip starts: with three clips the index runs 0, 1, 2, 0.
  AnimationCount = (AnimationCount + 1) % AnimationList.size();
}

void TutorialSpine::Completed(engine::PuppetEntry& finished) {
  auto* puppet = SpineCharacter->node().find<Puppet>();
  // An entry other than the clip now playing is ignored, or it would cut that one short.
  if (puppet && finished.name == puppet->playing()) PlayNext();
}
