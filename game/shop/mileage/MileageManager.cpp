#include "game/shop/mileage/MileageManager.h"

#include "game/core/events/GameEventSubject.h"
#include "game/shop/tables/Mileage.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_PART(MileageManager);

void Mileage::Fields(StoredFields& stored) {
  stored("mi", mileageIdx), stored("l", level), stored("cp", consumedPoint), stored("ep", earnedPoint);
}

MileageManager::MileageManager(std::string key) : FireBaseStorageControl(std::move(key)) {
  for (int id : Excel::SheetList::Inst->dic_Mileage->Keys()) GetMileage(id);
}

MileageManager::MileageManager(std::string key, const engine::Map& userData) : FireBaseStorageControl(std::move(key)) {
  for (auto& [name, stored] : userData) {
    if (!stored.isMap()) throw StoredFields::Error(name + " is no track");
    Mileage track;
    StoredFields::Read(stored.map(), track);
    if (!data.try_emplace(track.mileageIdx, track).second)
      throw StoredFields::Error(fmt::format("the track {} is stored twice", track.mileageIdx));
  }
}

engine::Map MileageManager::GetAllData() {
  engine::Map all;
  for (auto& [id, track] : data) all.set(std::to_string(id), StoredFields::Write(track));
  return all;
}

Mileage& MileageManager::GetMileage(int keyIdx) { return data.try_emplace(keyIdx, keyIdx).first->second; }

void MileageManager::AddPoint(int keyIdx, const BigIntegerExtend& points) {
  if (!Excel::SheetList::Inst->dic_Mileage->ContainsKey(keyIdx)) return;
  GetMileage(keyIdx).earnedPoint += points;
  UpdateFlagSet();
  if (keyIdx == BoxLevel || keyIdx == SkillBoxLevel) TryLevelUp(keyIdx);
  GameEventSubject::SendGameEvent(GameEventType::RefreshMileageTap);
}

bool MileageManager::TryLevelUp(int keyIdx) {
  auto* row = Excel::SheetList::Inst->dic_Mileage->TryGetValue(keyIdx);
  if (!row) return false;
  Mileage& track = GetMileage(keyIdx);
  if (track.level < 0 || std::size_t(track.level) >= row->Ach_Level.size()) return false;
  BigIntegerExtend needed = row->Ach_Level[std::size_t(track.level)];
  if (track.GetDisLevelPoint() < needed) return false;
  track.consumedPoint += needed;
  track.level++;
  UpdateFlagSet();
  GameEventSubject::SendGameEvent(GameEventType::RefreshMileageTap);
  return true;
}
