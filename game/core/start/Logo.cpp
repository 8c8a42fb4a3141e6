/*
 * Clears the event handlers and resources of the previous run, then waits in a routine until the
 * managers and sheets are there, and loads the title scene. GameManager has to exist first, since
 * the later steps go through it.
 */
#include "game/core/start/Logo.h"

#include "engine/device/Device.h"
#include "engine/templates/Templates.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/GameManager.h"
#include "game/core/Resource.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/ReadLocalJsonData.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_COMPONENT(Logo);

void Logo::created() {
  world().device().keepAwake(false);
  GameEventSubject::Destroy();
  Resource::Clear();
}

Routine Logo::StartUp() {
  double begin = time().real;
  co_await nextFrame();
  if (!GameManager::Inst) co_await until([] { return bool(GameManager::Inst); });
  if (FirebaseManager::Inst) FirebaseManager::Inst->LeaveIfForgotten();
  // The application lives on through a restart; where its start has failed, this is the next try.
  if (!FirebaseManager::Inst)
    if (auto* manager = GameManager::Inst->node().get<FirebaseManager>()) manager->Prepare().forget();
  GameManager::Inst->EndConnectUrl(true);
  co_await nextFrame();
  co_await ReadLocalJsonData::CreateSheetListBeside();
  // The time counts from the start of the routine, so loading is part of it: with 3 seconds set,
  // sheets ready after 2 leave 1 to wait, and after 5 none.
  co_await until([this, begin] {
    return Excel::SheetList::Localization && FirebaseManager::Inst && time().real - begin >= LogShowTime;
  });
  GameManager::Inst->LoadScene(SceneList::AppMain, false);
}
