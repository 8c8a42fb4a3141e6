#include "game/core/ActiveOnKR.h"

#include "engine/templates/Templates.h"
#include "game/tables/LanguageList.h"
#include "game/tables/SheetList.h"

REGISTER_COMPONENT(ActiveOnKR);

void ActiveOnKR::created() { node().setActive(Excel::SheetList::Language() == Excel::LanguageList::KO); }
