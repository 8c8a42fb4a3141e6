/*
 * Fills one row for each hero of a party who has stats, in the order of the party. SetTeamList and
 * SetActive both lead to UpdateScrollItem, which works only when the list is visible and the party
 * has changed. Rows are made when first needed and used again, so a smaller party hides the
 * surplus.
 */
#include "game/characters/team/QX_TeamSettingUserInfo.h"

#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/AppDataPc.h"
#include "game/core/MyExtensions.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_COMPONENT(QX_TeamSettingUserInfo_item);
REGISTER_COMPONENT(QX_TeamSettingUserInfo);

using STATS = App::Enum::STATS;

namespace {

Character* WithStats(int id) {
  Character* hero = Account::Inst ? Account::Inst->characters->TryGetValue(id) : nullptr;
  return hero && hero->Tag ? hero : nullptr;
}

}  // namespace

void QX_TeamSettingUserInfo_item::SetUnitData(const Character& hero, bool isPvpData) {
  const AppDataPc& record = *hero.Tag;
  MyExtensions::SetNewImg(*iconSprite, "Atlas/Portrait01/Face01", record.PlayerSheet->CharacterIcon_m);
  BigIntegerExtend defence = record.Final_Def(), hp = record.Final_MaxHp();
  // For the barricade only the constant ratios count here; the touch hero's bonus and the flat HP
  // are not part of a row. The attack stays blank until UpdateScrollItem fills it for one hero.
  if (!isPvpData) {
    defence = defence * BigIntegerExtend(Constants().BarricadeDefRatio);
    hp = hp * BigIntegerExtend(Constants().BarricadeHPRatio);
  }
  DefLabel->setText(defence.ToDisplay());
  HPLabel->setText(hp.ToDisplay());
  ATKLabel->setText(isPvpData ? record.Final_ATK().ToDisplay() : "");
}

void QX_TeamSettingUserInfo::SetActive(bool on) {
  node().setActive(on);
  UpdateScrollItem();
}

void QX_TeamSettingUserInfo::SetTeamList(std::vector<int> teamList, bool pvp) {
  team = std::move(teamList);
  isPvpData = pvp;
  isUpdateItem = true;
  UpdateScrollItem();
}

// The index may be at most the number of rows; that number itself makes a new one. The result is
// null when the template gave no row.
QX_TeamSettingUserInfo_item* QX_TeamSettingUserInfo::Row(std::size_t index) {
  if (index == CreateItemlist.size()) {
    Node* made = world().part<Templates>().make("UI/UIContent/Item_TeamShare", &GridView->node());
    CreateItemlist.emplace_back(made ? made->get<QX_TeamSettingUserInfo_item>() : nullptr);
  }
  return CreateItemlist[index].get();
}

void QX_TeamSettingUserInfo::UpdateScrollItem() {
  // The order of the tests matters: while the node is hidden the flag is not taken back, so the
  // change is still known when SetActive shows the list.
  if (!node().activeSelf() || !std::exchange(isUpdateItem, false)) return;
  std::size_t next = 0;
  QX_TeamSettingUserInfo_item* strongest = nullptr;
  BigIntegerExtend best;
  for (int id : team) {
    Character* hero = WithStats(id);
    QX_TeamSettingUserInfo_item* row = hero ? Row(next) : nullptr;
    if (!row) continue;
    next++;
    row->node().setActive(true);
    row->SetUnitData(*hero, isPvpData);
    // With equal attacks the earlier hero stays the strongest.
    if (BigIntegerExtend attack = hero->Tag->Final_ATK(); attack > best) {
      best = attack;
      strongest = row;
    }
  }
  // The touch hero strikes like the strongest of them.
  Character* leader = WithStats(Excel::CharacterDic::TouchAttackIdx);
  // Must follow SetUnitData, which blanks this label. A best attack of 200, a ratio of 0.5 and an
  // increase of 0.25 show 150.
  if (strongest && leader && !isPvpData) {
    BigIntegerExtend more = leader->Tag->GetStats()[STATS::TouchAttack_IncreaseAtk];
    strongest->SetAtkLabel((best * (BigIntegerExtend(Constants().MainCharAtkRatio) + more)).ToDisplay());
  }
  for (; next < CreateItemlist.size(); next++)
    if (CreateItemlist[next]) CreateItemlist[next]->node().setActive(false);
  GridView->arrange();
}
