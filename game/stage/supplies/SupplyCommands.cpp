// For scripts: the box on the field.
#include "engine/draw/Camera.h"
#include "engine/driver/Driver.h"
#include "game/account/Account.h"
#include "game/battle/BattleRules.h"
#include "game/core/GameManager.h"
#include "game/stage/supplies/SupplyBoxObj.h"
#include "game/tables/Boxes.h"
#include "game/tables/sheets/SheetList.h"

namespace {

Answer DropBox(Driver& driver, Words words) {
  if (!Account::isSetInst()) throw DriverError("no account is loaded");
  if (!BattleRules::Now().IsMainStage()) throw DriverError("boxes lie in the main stage only");
  // An older box must be gone before the new one is asked for: `inst` is what tells below whether
  // the row gave a box.
  if (SupplyBoxObj::inst) SupplyBoxObj::inst->ReleaseObj();
  auto& rows = *Excel::SheetList::Inst->dic_FieldSupplyBox;
  // Without words it takes the row with the lowest place in the sheet, which therefore must not be
  // empty.
  int row = words.empty() ? rows.begin()->first : int(words.number());
  SupplyBoxObj::SupplyBoxAppear(row, 0);
  if (!SupplyBoxObj::inst) throw DriverError("there is no such row");
  driver.frames(60);  // it falls
  // For `press`.
  Vec3 at = SupplyBoxObj::inst->node().worldPosition();
  // Aims 0.4 above the foot of the node, in the pixels that `press` understands.
  Vec2 pixel = driver.world().part<Cameras>().lens(View::battle).toPixel({at.x, at.y + 0.4f});
  std::string place = fmt::format("{:.0f} {:.0f}", pixel.x, pixel.y);
  // After "fieldbox 3 open" the 3 has gone into `row`, and "open" is the word that is left.
  if (!words.empty() && words.next() == "open") {
    driver.run("press " + place);
    driver.frames(3);
    driver.run("release");
    driver.frames(40);
  }
  // The place was measured before the press, so it is told even if the box has been opened since.
  return "at " + place;
}

const DriverCommand fieldBox("fieldbox [ROW [open]]\na box with supplies on the field; open: a finger opens it",
                             DropBox);

}  // namespace
