/*
 * Asks Resource for one sound per operation and keeps no state, so the lift's clips may call them
 * in any order.
 */
#include "game/kingdom/battle/CK_EVAni_Sound.h"

#include "game/core/Resource.h"
#include "game/core/SoundEnum.h"

REGISTER_COMPONENT(CK_EVAni_Sound);

void CK_EVAni_Sound::EV_Sound_Move() { Resource::LoadAudioClip(SoundEnum::CK_EV_MOVE, false); }
void CK_EVAni_Sound::EV_Sound_Stop() { Resource::LoadAudioClip(SoundEnum::CK_EV_STOP, false); }
void CK_EVAni_Sound::EV_Sound_OpenDoor() { Resource::LoadAudioClip(SoundEnum::CK_EV_OPENDOOR, false); }
