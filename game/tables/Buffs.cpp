/*
 * Keeps a buff's value within its limits; a limit of 0 means none.
 */
#include "game/tables/Buffs.h"

TABLE(Buff)

float Excel::Buff::Bounded(float value) const {
  if (Apply_Value_Max != 0 && value > Apply_Value_Max) value = Apply_Value_Max;
  if (Apply_Value_Min != 0 && value < Apply_Value_Min) value = Apply_Value_Min;
  return value;
}
