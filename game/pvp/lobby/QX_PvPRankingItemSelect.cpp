/*
 * Shows the details of whoever was selected in the lobby. On the event it empties the panel, asks
 * the tab in LastSelectTap for the account and time, and gets back a player, a fight or neither;
 * with neither, the details stay hidden.
 */
#include "game/pvp/lobby/QX_PvPRankingItemSelect.h"

#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/MyExtensions.h"
#include "game/core/text/FormatText.h"
#include "game/hud/ranking/RankingRow.h"
#include "game/pvp/lobby/QX_PvPInfoBase.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_PvPRankingItemSelect);

void QX_PvPRankingItemSelect::RankingInfoClear() {
  DetailInfo->setActive(false);
  for (std::size_t i = 0; i < teamItem.size(); i++) teamItem[i]->ClearInfo(int(i + 1));
}

void QX_PvPRankingItemSelect::HandleGameEvent(GameEvent& ge) {
  RankingInfoClear();
  std::string account = ge.ReadString();
  auto [player, fight] =
      LastSelectTap ? LastSelectTap->FindRankingSelect(account, ge.ReadLong()) : QX_PvPInfoBase::Chosen{};
  // A fight takes precedence. Both types share RankingSummary, so name, icon and guild can come
  // from either.
  const RankingSummary* chosen = fight ? static_cast<const RankingSummary*>(fight.get()) : player.get();
  if (!chosen) return;

  ShowMedal(*iconSprite, std::int64_t(fight ? fight->BattleRanking_ThisUse : chosen->ranking));
  NickNameLabel->setText(chosen->nick);
  MyExtensions::GetAccountIcon(*CharacterProfile, chosen->iconNum);
  SecondLabel->setText(
      player ? FormatText(LocalizationUI::GetUiText("UI_RANKING_MY_PVP_02"), player->win, player->tie, player->lose)
             : "");
  ThirdLabel->setText(player ? FormatText(LocalizationUI::GetUiText("UI_RANKING_MY_PVP_01"), player->pvpPoint) : "");
  guild->Show(chosen->tribeName, chosen->tribeFlag);
  DetailInfo->setActive(true);

  const std::vector<int>& team = fight ? fight->team : *player->team;
  Account* opponent = player ? player->GetAcount().get() : nullptr;
  auto of = [](const std::map<int, int>& all, int id) { return all.contains(id) ? all.at(id) : 0; };
  for (std::size_t i = 0; i < teamItem.size() && i < team.size(); i++) {
    // A negative id leaves the slot as RankingInfoClear made it, and the later heroes keep their
    // positions.
    if (team[i] < 0) continue;
    // Costume and grade come from the player's account if it has the hero, else from what the
    // fight recorded, else they are 0.
    const Character* hero = opponent ? opponent->characters->TryGetValue(team[i]) : nullptr;
    int costume = hero ? hero->costume : fight ? of(fight->CharacterCostume, team[i]) : 0;
    int grade = hero ? hero->Grade() : fight ? of(fight->CharacterGrade, team[i]) : 0;
    teamItem[i]->SetCharacterInfo(team[i], costume, grade);
  }
}
