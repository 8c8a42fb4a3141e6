#pragma once

/// Ids of the sound table that code asks for: `Resource::LoadAudioClip(SoundEnum::BOSS_DEAD, false)`.
namespace SoundEnum {
enum : int {
#define SOUND(name, id) name = id,
#include "game/core/SoundNames.inc"
};
}  // namespace SoundEnum
