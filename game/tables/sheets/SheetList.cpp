#include "game/tables/sheets/SheetList.h"

#include "engine/frame/Log.h"
#include "engine/frame/World.h"
#include "engine/value/Value.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/Game.h"
#include "game/core/text/Base64Zip.h"
#include "game/guildraid/GuildRaidTables.h"
#include "game/raid/season/RaidTables.h"
#include "game/shop/tables/ShopInfo.h"
#include "game/tables/heroes/Passives.h"
#include "game/tables/heroes/Relics.h"
#include "game/tables/sheets/TableReader.h"
#include "game/tables/stages/StageBuffs.h"

namespace Excel {
namespace {

FORGET([] {
  SheetList::Publish(nullptr);
  SheetList::Publish(nullptr);
});

std::shared_ptr<void> Build(const engine::Map& pack, const char* sheet, bool needed) {
  const engine::Value* packed = pack.find(sheet);
  if (!packed && needed) throw SheetError(sheet, 0, {}, "the sheet is missing");
  const TableReader* reader = TableReader::Find(sheet);
  if (!reader) return nullptr;
  if (!packed) engine::log::warning("the sheet {} is missing: its table is empty", sheet);
  return reader->read(sheet, packed ? Base64Zip::UnZip(packed->text()) : "");
}

}  // namespace

SheetList::SheetList(const engine::Map& pack) {
#define SHEET(name) dic_##name = std::static_pointer_cast<name##Dic>(Build(pack, #name, false));
#define NEEDED_SHEET(name) dic_##name = std::static_pointer_cast<name##Dic>(Build(pack, #name, true));
#include "game/tables/sheets/SheetNames.inc"
  CustomCreate();
}

SheetList::SheetList() = default;
SheetList::~SheetList() = default;

void SheetList::Publish(std::shared_ptr<SheetList> next) {
  if (Inst || !next) retired = std::move(Inst);
  Inst = std::move(next);
  Status_Unit::ClearGradePow();
}

/// What is derived from several tables, in an order that counts: the index of the shops' products, then party passives,
/// relics, passives, the summed HP of raid bosses, the multipliers of grades, and the buffs of battles. A room that
/// builds one of them adds its call in its place here.
void SheetList::CustomCreate() {
  dic_ShopProduct->ShopInfo = std::make_shared<ShopInfoList>(*this);
  dic_PartyPassive->DataParsing(*this);
  dic_Relic->DataParsing(*this);
  dic_Passive->DataParsing(*this);
  dic_BossRaidGroup->CalcBossAllHp(*this);
  dic_GuildBattleMonsterData->CalcBossAllHp(*this);
  SerRandomBuffList();
}

void SheetList::SerRandomBuffList() {
  for (const StageBuffEncounter& row : dic_StageBuffEncounter->Values()) {
    BuffList& list = EncountBuffList[::SceneList(row.Type)];
    list.rows.push_back(&row);
    list.ToTalRatio += row.BuffEncounterRatio;
  }
  for (const BuffEncounterGroup& row : dic_BuffEncounterGroup->Values()) EncountBuffGroup[row.GroupId].push_back(&row);
}

const StageBuffEncounter* SheetList::TryGetBuffList(::SceneList mode, int findIndex) const {
  auto list = EncountBuffList.find(mode);
  if (list == EncountBuffList.end()) return nullptr;
  engine::Random& random = Game::World().random().battle;
  if (list->second.ToTalRatio < random.range(0, 10001)) return nullptr;  // so even a ratio of 0 is met at times
  std::vector<const StageBuffEncounter*> open;
  for (auto* row : list->second.rows)
    if (row->CountMin <= findIndex && findIndex <= row->CountMax) open.push_back(row);
  return open.empty() ? nullptr : open[std::size_t(random.range(0, int(open.size())))];
}

const std::vector<const BuffEncounterGroup*>* SheetList::TryGetBuffGroup(int index) const {
  auto group = EncountBuffGroup.find(index);
  return group == EncountBuffGroup.end() ? nullptr : &group->second;
}

}  // namespace Excel
