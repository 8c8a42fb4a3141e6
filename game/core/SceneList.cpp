/*
 * Turns a mode into its identifier as text, by a switch generated from Modes.inc.
 */
#include "game/core/SceneList.h"

const char* nameOf(SceneList mode) {
  switch (mode) {
#define MODE(name, number, word) \
  case SceneList::name:          \
    return #name;
#include "game/core/Modes.inc"
  }
  return "no mode";
}
