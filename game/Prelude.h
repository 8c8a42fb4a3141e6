#pragma once
// Precompiled for the game: what most of its files include, and what takes long to read. Files still include what they
// need; nothing here may be left out there.
#include "engine/Prelude.h"
#include "engine/frame/World.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Particles.h"
#include "engine/value/Value.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/core/numbers/BigIntegerExtend.h"
#include "game/tables/sheets/CustomDic.h"
