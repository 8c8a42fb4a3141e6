#pragma once
#include "game/characters/team/QX_ViewSpineCharacter.h"
#include "game/core/text/NameList.h"
#include "game/ui/BasePanel.h"

namespace engine {
struct PuppetEntry;
}

/// A hero on a screen of the tutorial, who plays a list of clips, one after another and again from the first. The next
/// time he shows he goes on where he was:
///
///   <node class="QX_ViewSpineCharacter TutorialSpine" id="SpineCharacter" characterIdx="1001" AnimationList="pose01,
///   run"/>
class TutorialSpine : public Component {
 public:
  void enabled() override;
  void disabled() override;

 private:
  void PlayNext();
  void Completed(engine::PuppetEntry& finished);

  SETTING(NameList, AnimationList, {});
  SETTING(int, AddLayerDepth, 1);
  SETTING(int, characterIdx, 1000);
  OWNER(BasePanel, basePanel);
  LINK(QX_ViewSpineCharacter, SpineCharacter);
  std::size_t AnimationCount = 0;  // the next one
  int listening = 0;
};
