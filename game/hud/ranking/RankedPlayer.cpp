/*
 * Fills in who a ranked player is, either from the account on this device or from a row of the
 * stage ranking. Both ways split the guild's packed flag into three parts, which Flag joins again
 * for rankings that carry one number.
 */
#include "game/hud/ranking/RankedPlayer.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/team/QX_TeamLevelUp_Upgrade.h"
#include "game/core/GameManager.h"
#include "game/core/text/NJson.h"
#include "game/guild/GuildControl.h"
#include "game/guild/GuildMarks.h"
#include "game/raid/season/RaidInfoControl.h"
#include "game/tables/heroes/Characters.h"

using Excel::CharacterDic;

static void SetFlag(RankedPlayer& player, const engine::Value& packed) {
  GuildFlag flag = GuildFlag::Unpack(int(packed.integer()));
  player.flagIcon = flag.icon, player.flagColor = flag.color, player.flagBg = flag.background;
}

int RankedPlayer::Flag() const {
  // A background below 1 counts as no guild, just as an empty name does, so left-over parts of a
  // flag yield 0.
  return tribeName.empty() || flagBg < 1 ? 0 : GuildFlag{flagIcon, flagColor, flagBg}.Pack();
}

void RankedPlayer::TakeIdentity(Account& player) {
  account = FirebaseManager::Inst->UserUid();
  nick = player.accountLV->Nick;
  iconNum = player.accountLV->PartyIcon;
  currentLv = player.accountLV->CurrentLV;
  engine::Map guild;
  // The guild writes into this map under the same keys that TakeRival reads from a row. Name and
  // flag are taken from it right below, so it has to be filled when the call returns.
  player.Guild->SetRankingValyeAsync(guild);
  tribeUid = player.Guild->IsMembershipRegular() ? player.Guild->GuildUID() : "";
  tribeName = guild["tribeName"].text();
  SetFlag(*this, guild["tribeFlag"]);
  TeamAttak = RaidInfoControl::TotalTeamDamage(player);
}

// Leaves tribeUid and TeamAttak alone, so in a fresh object they stay empty and "0".
void RankedPlayer::TakeRival(const engine::Map& row) {
  account = row["account"].text(), nick = row["nick"].text();
  iconNum = int(row["iconNum"].integer()), currentLv = int(row["level"].integer());
  tribeName = row["tribeName"].text();
  SetFlag(*this, row["tribeFlag"]);
}

bool RankedPlayer::IsSignedIn() {
  // The order matters: the manager is tested before its user is read.
  return Account::isSetInst() && FirebaseManager::Inst && FirebaseManager::Inst->user && GameManager::Inst;
}

int RankedPlayer::BestLevel(Account& player) {
  int best = 0;
  for (auto& [id, hero] : *player.characters)
    if (id != CharacterDic::TouchAttackIdx && id != CharacterDic::BarricadeIndex)
      best = std::max(best, int(hero->Level));
  return QX_TeamLevelUp_Upgrade::UnitLevel(best);
}

BigIntegerExtend RankedPlayer::Number(const std::string& text) {
  BigIntegerExtend number;
  // Whether the text could be read is not passed on, so callers cannot tell "0" from text that is
  // no number.
  NJson::FromValue(engine::Value(text), number);
  return number;
}
