/*
 * Builds the registry of tables that account tests start from. The tables made by name come first;
 * the sheet list then fills the gaps from the registered readers, and a sheet without a reader
 * stays unset.
 */
#include "game/account/TestAccount.h"

std::shared_ptr<Excel::SheetList> TestSheets::Tables() {
  auto tables = std::make_shared<Excel::SheetList>();
  tables->dic_AccountLv = std::make_shared<Excel::AccountLvDic>();
  // Recover_Time is in seconds, so 3600 is the hour of the first two tickets; -1 marks those that
  // come back at midnight.
  tables->dic_ContentPrice = TestTable<Excel::ContentPriceDic>(
      {"Index=8 Max=5 Recover_Time=3600", "Index=9 Max=5 Recover_Time=3600", "Index=38 Max=5 Recover_Time=-1",
       "Index=41 Max=5 Recover_Time=-1", "Index=77 Max=5 Recover_Time=-1"});
  tables->dic_ShopBuff = std::make_shared<Excel::ShopBuffDic>();
  tables->dic_Character = std::make_shared<Excel::CharacterDic>();
  tables->dic_Active = std::make_shared<Excel::ActiveDic>();
  tables->dic_Passive = std::make_shared<Excel::PassiveDic>();
  tables->dic_Costume = std::make_shared<Excel::CostumeDic>();
  tables->dic_Arms = std::make_shared<Excel::ArmsDic>();
  tables->dic_ArmsPassive = std::make_shared<Excel::ArmsPassiveDic>();
  tables->dic_ArmsGradeRatio = std::make_shared<Excel::ArmsGradeRatioDic>();
  tables->dic_ArmsListRatio = std::make_shared<Excel::ArmsListRatioDic>();
  tables->dic_CONST = std::make_shared<Excel::CONSTDic>();
  tables->dic_CONST_STRING = std::make_shared<Excel::CONST_STRINGDic>();
  tables->dic_LocalPush = std::make_shared<Excel::LocalPushDic>();
  tables->dic_StageData = std::make_shared<Excel::StageDataDic>();
// Skips a table that is already set, so the ticket rows above survive. The cast is unchecked: the
// reader registered under a name has to make the Dic of that same name.
#define SHEET(name)                                                                  \
  if (auto* reader = Excel::TableReader::Find(#name); reader && !tables->dic_##name) \
    tables->dic_##name = std::static_pointer_cast<Excel::name##Dic>(reader->read(#name, ""));
#include "game/tables/sheets/SheetNames.inc"
  return tables;
}
