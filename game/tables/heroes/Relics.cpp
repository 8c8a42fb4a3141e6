/*
 * Gives each relic its place, price and effects, and orders the IDs by Order, then ID. The price
 * and effect tables must be filled first.
 */
#include "game/tables/heroes/Relics.h"

#include "game/tables/sheets/SheetList.h"

TABLE(Relic)
TABLE(RelicData)
TABLE(RelicLvUp)

namespace Excel {

void Relic::SetPassiveData(const SheetList& inst, int step) {
  // Looked up before anything is set, so a relic that throws stays unchanged. An effect that is
  // missing is merely skipped.
  const RelicLvUp* price = inst.dic_RelicLvUp->TryGetValue(RelicPriceGroupID);
  if (!price)
    throw SheetError("Relic", std::size_t(step + 1), "RelicPriceGroupID",
                     fmt::format("렐릭 레벨업 정보가 존재하지 않습니다: {} - {}", ID, RelicPriceGroupID));
  Step = step;
  relicLvUp = price;
  for (int id : DataIdx)
    if (auto* data = inst.dic_RelicData->TryGetValue(id)) relicDatas.push_back(data);
}

void RelicDic::DataParsing(const SheetList& inst) {
  AllKeyList.assign(Keys().begin(), Keys().end());
  std::ranges::sort(AllKeyList, {}, [this](int id) { return std::pair((*this)[id].Order, id); });
  int step = 0;
  for (Relic& row : Rows()) row.SetPassiveData(inst, step++);
}

}  // namespace Excel
