// The field of a battle: its points, its lines, the camera over it, and what lies behind it.
#include <cfloat>

#include "engine/device/Device.h"
#include "engine/motion/Tween.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Panel.h"
#include "game/battle/MainBattle.h"
#include "game/battle/march/ScrollingField.h"
#include "game/battle/party/AppUnitPc.h"
#include "game/battle/party/SkillMoments.h"
#include "game/core/Resource.h"
#include "game/core/events/GameEventSubject.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/Battlefields.h"

using Group = CharacterSpawn::State;

namespace {

constexpr float aside = 4;                                  // so far beyond the edge of the view somebody comes in
constexpr float atTheEdge = 1.5f;                           // between the edge and the first in a line
constexpr float leastWidth = 21.333334f, leastHeight = 12;  // what a screen shows at least
constexpr float middleOfRoad = -2.6f;
const char* const emptyField = "Background/Bg_Test";

}  // namespace

// --- Points ----------------------------------------------------------------------------------------------------------

std::optional<MainBattle::PointPlan> MainBattle::PlanPoint(const Excel::Spwan& row) const {
  // Heroes and all other groups but Npc start 4 units beyond the left edge, as cameraWidth is half
  // of the visible width. Monsters of type 2 or 3 start as far beyond the right edge, the others
  // at the place in their row.
  PointPlan plan{Group(row.Group), row.Pos, Group(row.Group) == Group::Npc, -aside - cameraWidth};
  if (plan.monster) plan.from = row.PosType == 2 || row.PosType == 3 ? aside + cameraWidth : row.posX;
  return plan;
}

/// The heroes' line begins inside of the view, that of the monsters beyond its other edge.
float MainBattle::PointShift(bool monsters, float leftmost) const {
  // With a half width of 10 and the leftmost hero at -5 the shift is 3.5; taken off -5 it gives
  // -8.5, which is 1.5 inside the left edge. For a leftmost monster at 8 it is -3.5, giving 11.5,
  // which is 1.5 beyond the right edge. Monsters that already begin outside are not shifted.
  if (!monsters) return cameraWidth + leftmost - atTheEdge;
  return leftmost < cameraWidth ? -(cameraWidth - leftmost + atTheEdge) : 0;
}

void MainBattle::SetCharacterSpawns() {
  CharacterSpawns.clear();
  std::map<Group, bool> isOfMonsters;
  constexpr float farAway = 9999;
  // If no monster counts for the line, its value stays this large and PointShift returns 0.
  float leftmostHero = farAway, leftmostMonster = farAway;
  for (const Excel::Spwan& row : Excel::SheetList::Inst->dic_Spwan->Values()) {
    auto plan = PlanPoint(row);
    if (!plan) continue;
    isOfMonsters[plan->group] = plan->monster;
    // The first row for a group and number wins. A later one is skipped before it can influence
    // the leftmost place.
    auto [place, isNew] = CharacterSpawns[plan->group].try_emplace(plan->number, plan->from, row);
    if (!isNew) continue;
    CharacterSpawn& point = place->second;
    if (plan->monster) {
      point.isJumpPos = row.PosType == 2;
      point.ignoreRespawn = row.PosType == 3;
      // Points of type 2 and 3 do not count for the line, though they get the same shift as the
      // rest of their group.
      if (!point.isJumpPos && !point.ignoreRespawn) leftmostMonster = std::min(leftmostMonster, row.posX);
    } else if (plan->group == Group::Pc) {
      leftmostHero = std::min(leftmostHero, row.posX);
    }
  }
  // Needs a second pass, because the shift depends on the leftmost point of all rows. Each group
  // gets a single shift; those that are not monsters, the barricade included, take that of the
  // heroes.
  for (auto& [group, points] : CharacterSpawns) {
    bool monsters = isOfMonsters[group];
    float shift = PointShift(monsters, monsters ? leftmostMonster : leftmostHero);
    for (auto& [number, point] : points) point.ReSpawnMovePos(shift);
  }
  // Reads the points just built and sets FlagPosition, which SetGuildFlag needs next.
  GetBarricadePosition();
  SetGuildFlag();
}

const MainBattle::SpawnPoints* MainBattle::GetSpawn(Group Type) const {
  auto found = CharacterSpawns.find(Type);
  return found == CharacterSpawns.end() ? nullptr : &found->second;
}

const CharacterSpawn* MainBattle::GetSpawn(Group spawnState, int pos) const {
  const SpawnPoints* points = GetSpawn(spawnState);
  if (!points) return nullptr;
  auto found = points->find(pos);
  return found == points->end() ? nullptr : &found->second;
}

void MainBattle::GetBarricadePosition() {
  const SpawnPoints* points = GetSpawn(Group::Barricade);
  // Without a barricade in the table the three positions keep their values.
  if (!points || points->empty()) return;
  FlagPosition = points->begin()->second.SpawnMove.x;
  BarricadePosition = FlagPosition + Excel::SheetList::Inst->dic_CONST->Mainchar_MoveXPosLimit;
  BombingPosition = BarricadePosition * 0.8f;
}

void MainBattle::SetGuildFlag() {
  if (!guildFlag)
    guildFlag = Resource::LoadResource("Texture/GuildFlag", ResourceState::LeaveSceneAfterRemove, &node());
  if (!guildFlag) return;
  guildFlag->setPosition({FlagPosition, 0, 0});
  GameEventSubject::SendGameEvent(GameEventType::Refresh_GuildFlag);
}

// --- Camera ----------------------------------------------------------------------------------------------------------

/// Every screen sees the same width, and more height when it is taller; one that is very wide sees more to the sides.
void MainBattle::AdjustCameraScale(engine::Camera& camera) {
  Vec2 screen = world().device().screenSize();
  float shape = screen.x / std::max(screen.y, 1.f);
  // Up to a shape of 2 the width is fixed: 21.33 units, so 12 high at 16:9 and 16 high at 4:3.
  // Beyond that the height is fixed at 12, and a shape of 2.5 shows a width of 30.
  isCustomCameraScale = shape > 2;
  SetCameraWidth(camera, isCustomCameraScale ? leastHeight * shape : leastWidth);
  // Comes after the width, since PlanPoint and PointShift measure from the edge of the view.
  SetCharacterSpawns();
}

void MainBattle::SetCameraWidth(engine::Camera& camera, float visibleWidth) {
  MainCamera = camera;
  // Has to be set before FollowScreen runs: HasNewShape is then false, and FollowScreen does not
  // come back here through FitNewShape.
  fieldShape = camera.lens().aspect();
  cameraWidth = visibleWidth / 2;
  cameraPosition = camera.node().worldPosition();
  FollowScreen();
}

bool MainBattle::HasNewShape() const { return MainCamera && MainCamera->lens().aspect() != fieldShape; }

/// All who stand on the field stay as far from its edge as they were.
void MainBattle::FitNewShape() {
  auto line = [this] {
    const SpawnPoints* points = GetSpawn(Group::Pc);
    return points && !points->empty() ? points->begin()->second.SpawnMove.x : 0.f;
  };
  float before = line();
  AdjustCameraScale(*MainCamera);
  // How far the first point of the heroes has moved; everybody is moved by the same distance.
  Vec3 way{line() - before, 0, 0};
  if (way.x == 0 || BattleRules::Now().scrolls) return;
  for (BaseUnit* one : ctrlList.All()) {
    one->node().setPosition(one->node().position() + way);
    // Place and target move together, else a unit would walk back to where its target was. A hero
    // keeps places of his own, which have to follow as well.
    one->TargetPosition = one->TargetPosition + way;
    if (auto* hero = dynamic_cast<AppUnitPc*>(one))
      hero->spawn = hero->spawn + way, hero->SpawnMove = hero->SpawnMove + way;
  }
}

void MainBattle::FollowScreen() {
  float shape = MainCamera->lens().aspect();
  // Adds up time while the shape stays the same and starts again at 0 when it changes. The field
  // is rebuilt only after more than 0.3 seconds of rest, so dragging a window's edge does not move
  // the units in every frame.
  shapeRests = std::exchange(seenShape, shape) == shape ? shapeRests + world().time().delta : 0;
  constexpr float rest = 0.3f;
  if (HasNewShape() && shapeRests > rest) return FitNewShape();
  if (DarkBg) DarkBg->node().setPosition({cameraPosition.x, cameraPosition.y, 0});
  // Half of the visible height: a half width of 10.67 at 16:9 gives 6. This follows the screen at
  // once, without waiting for the rest.
  float size = cameraWidth / MainCamera->lens().aspect();
  if (MainCamera->size == size) return;
  MainCamera->size = size;
  FitBackGround();
}

// --- Background ------------------------------------------------------------------------------------------------------

void MainBattle::BackGroundSet(int mapID) {
  auto show = [this](const std::string& path) {
    Node* made = world().part<Templates>().has(path) ? world().part<Templates>().make(path, &node()) : nullptr;
    // The old background is destroyed only once the new one exists, so an unknown path leaves the
    // old one standing.
    if (!made) return;
    if (BackGroundObj) BackGroundObj->destroy();
    BackGroundObj = made;
    LastLoadBg = path;
  };
  if (const Excel::StageBG* map = Excel::SheetList::Inst->dic_StageBG->TryGetValue(mapID)) {
    if (map->MapPrefab == LastLoadBg) return;
    show(map->MapPrefab);
  }
  // The empty field is a last resort, for when nothing at all is shown.
  if (!BackGroundObj && LastLoadBg != emptyField) show(emptyField);
  FitBackGround();
}

/// Where the landscape has to be larger, it moves up, so that its road stays beneath the feet. In a tall window it then
/// no longer reaches the lower edge: there the camera looks higher, too.
void MainBattle::FitBackGround() {
  if (!BackGroundObj) return;
  auto* picture = BackGroundObj->get<engine::Panel>();
  float scale = picture ? GetBgScale({picture->width(), picture->height()}, 1) : 1;
  if (scale > 1) scale *= 1.002f;  // else a line shows at the edge while the camera moves
  // Scaling moves the road away from the middle, and this takes it back: at a scale of 1.2 the
  // road goes from -2.6 to -3.12, and 0.52 upwards returns it to -2.6.
  float up = middleOfRoad * (1 - scale);
  BackGroundObj->setPosition({0, up, 0});
  BackGroundObj->setScale({scale, scale, 1});
  if (MainCamera) {
    // How far the picture reaches below 0. One that is 12 high in a view 16 high gets the scale
    // 1.336, moves up by 0.87 and ends at -7.14; half the view is 8, so the camera goes to 0.86.
    float below = picture ? picture->height() * scale / 2 - up : MainCamera->size;
    cameraPosition.y = std::max(MainCamera->size - below, 0.f);
    MainCamera->node().setWorldPosition(cameraPosition);
    if (DarkBg) DarkBg->node().setPosition({cameraPosition.x, cameraPosition.y, 0});
  }
  if (scrollingField) scrollingField->Settle();
}

float MainBattle::GetBgScale(Vec2 size, float yScale) const {
  if (!MainCamera || size.x <= 0 || size.y <= 0) return 1;
  Vec2 view{2 * cameraWidth, 2 * MainCamera->size};
  // The side that lacks more units decides. A picture of 20 by 10 in a view of 24 by 12 lacks 4
  // and 2, so the width gives 24 / 20 = 1.2. The result is never below 1: a picture that is large
  // enough is not shrunk.
  float height = size.y * yScale, missingX = view.x - size.x, missingY = view.y - height;
  if (missingX > 0 && missingX >= missingY) return view.x / size.x;
  return missingY > 0 ? view.y / height : 1;
}

// --- Darkness around a skill -----------------------------------------------------------------------------------------

void MainBattle::PC_UNIT_USE_SKILL_DARK_APPEAR(GameEvent& ge) {
  if (!DarkBg) {
    Node* dark = world().part<Templates>().make("Background/DarkBG", &node());
    DarkBg = dark ? dark->get<engine::Tween>() : nullptr;
    if (!DarkBg) return;
    DarkBg->node().setPosition({cameraPosition.x, cameraPosition.y, 0});
  }
  // The event is read in order: first whether it gets dark, and only for the way back the number
  // that LightAgain passes on.
  if (ge.ReadBool()) return DarkBg->playFromStart();
  // Somebody else may still be in the middle of his skill.
  if (!SkillMoments::Of(*this).Darken()) DarkBg->playReverse();
  startRoutine(LightAgain(ge.ReadInt()));
}

// Tells that the darkness is over once the tween stands still. DarkBg is tested in every round,
// since other code runs between two frames.
Routine MainBattle::LightAgain(int idx) {
  while (DarkBg && DarkBg->running()) co_await nextFrame();
  GameEventSubject::SendGameEvent(GameEventType::PC_UNIT_END_SKILL_DARK_DISAPPEAR, idx);
}

// --- Where blows go --------------------------------------------------------------------------------------------------

Vec3 MainBattle::PuppetPlace(UNIT_GENERIC side) const {
  // The two sides mirror each other around 0: with a BombingPosition of 2 the places are -6 and,
  // for the NPC side, 6.
  float x = BombingPosition - 8;
  return {side == UNIT_GENERIC::NPC_UNIT ? -x : x, -1.8f, 0};
}

bool MainBattle::IsShotMirrored(const GameUnit&, const Excel::Active&, const GameUnit*) const { return false; }
