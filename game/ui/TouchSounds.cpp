/*
 * Takes the count of begun sounds before a click and compares it afterwards: an equal count means
 * that the click's own action started none, so the tap plays.
 */
#include "game/ui/TouchSounds.h"

#include "engine/frame/World.h"
#include "engine/sound/Sound.h"
#include "engine/widgets/pointer/Pointer.h"
#include "game/core/Resource.h"
#include "game/core/SoundEnum.h"

void TouchSounds::created() {
  auto& pointer = world().part<Pointer>();
  pointer.beforeClick.add(this, [this] { before = world().part<Sounds>().begun(); });
  pointer.afterClick.add(this, [this](bool isDisabled) {
    if (isDisabled)
      Resource::LoadAudioClip(SoundEnum::UI_REFUSED, true);
    else if (world().part<Sounds>().begun() == before)
      Resource::LoadAudioClip(SoundEnum::UI_TOUCH, true);
  });
}
