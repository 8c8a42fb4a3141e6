#pragma once
// Precompiled for the game's tests.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/Prelude.h"
