/*
 * Writes today's box counts and their limits into the labels, reading everything anew from the
 * account at each update. Without an account the labels stay as they are.
 */
#include "game/hud/stock/SupplyCounts.h"

#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/core/text/FormatText.h"
#include "game/guild/GuildControl.h"
#include "game/stage/supplies/SupplyBoxData.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(SupplyCounts);

using STATS = App::Enum::STATS;

/// A bonus stands in green behind the limit that everybody has.
static std::string Count(int taken, float limit, float bonus) {
  // `limit` already contains the bonus, so it is taken out again: 60 with a bonus of 10 reads 50
  // (+10). Fractions are cut off in this form.
  std::string most =
      bonus > 0 ? fmt::format("{}[02DE6F](+{})[-]", int(limit - bonus), int(bonus)) : fmt::format("{}", limit);
  return FormatText(LocalizationUI::GetUiText("BoxLimitUIText002"), taken, most);
}

void SupplyCounts::update() {
  if (!Account::isSetInst()) return;
  Account& account = *Account::Inst;
  SupplyBoxData& boxes = *account.fieldSupplyboxData;
  constexpr STATS ofBosses = STATS::AC_BOSS_BOX_DROP_MAXIMUM_INCREASE;
  FieldSupplyBox->setText(Count(boxes.MaxTodayGetCount(), boxes.SupplyBoxCountLimit(),
                                account.AccountState[STATS::AC_SUPLY_BOX_DROP_MAXIMUM_INCREASE].ToFloat()));
  // For boss boxes the bonus has two sources, the account's own stat and the guild's passive
  // skill; both are added to show as one number.
  BossSupplyBox->setText(
      Count(boxes.MaxBossTodayGetCount(), boxes.BossBoxCountLimit(),
            account.AccountState[ofBosses].ToFloat() + account.Guild->PassiveSkillValue(int(ofBosses))));
  GotchaSupplyBox->setText(fmt::format("{}/{}", boxes.maxTodayGotchaCount(), boxes.gotchaTicketCountLimit()));
  monsterKillObj->setActive(boxes.canGetMoreGotchaTicket());
  GotchaMonsterKill->setText(
      fmt::format("{}/{}", boxes.monsterKillCount, Excel::SheetList::Inst->dic_CONST->MonsterKillmarkRewardBase));
}
