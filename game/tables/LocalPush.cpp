/*
 * Applies TABLE to the sheet of the device's reminders.
 */
#include "game/tables/LocalPush.h"

TABLE(LocalPush)
