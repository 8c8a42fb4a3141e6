#include "game/core/ActiveOnKR.h"

#include "engine/templates/Templates.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageList.h"

REGISTER_COMPONENT(ActiveOnKR);

void ActiveOnKR::created() { node().setActive(Excel::SheetList::Language() == Excel::LanguageList::KO); }
