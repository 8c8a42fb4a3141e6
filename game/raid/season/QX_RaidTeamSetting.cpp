#include "game/raid/season/QX_RaidTeamSetting.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/team/QX_TeamSetting.h"
#include "game/core/events/GameEventSubject.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_RaidTeamSetting);

using Excel::CharacterDic;
using enum GameEventType;

static constexpr int nobody = -1;

void QX_RaidTeamSetting::created() {
  ConFrimBtn->SetText(Excel::LanguageEnum::UI_ETC_340);
  ConFrimBtn->SetEventDelegate([this] { OnClickConfirm(); });
}

void QX_RaidTeamSetting::InitChild(const PanelData& data) {
  OldList = data.Get<::RaidDetail::Team>(0);
  if (!OldList) OldList = std::make_shared<::RaidDetail::Team::element_type>();
  if (!Account::Inst) return;
  SpawnList->clear();
  std::vector<int> banned = BannedHeroes();
  for (const RaidPartyUnit& member : *OldList)
    if (member.CharacterIdx != CharacterDic::TouchAttackIdx && !std::ranges::count(banned, member.CharacterIdx))
      SpawnList->push_back(member.CharacterIdx);
  // The touch hero has a place of his own, and the barricade stays on the road.
  std::ptrdiff_t atHome =
      2 + std::ranges::count_if(banned, [](int id) { return Account::Inst->characters->ContainsKey(id); });
  std::size_t others = std::size_t(std::max<std::ptrdiff_t>(std::ssize(Account::Inst->characters->Data) - atHome, 0));
  SpawnList->resize(std::max(SpawnList->size(), std::min(others, CurrentUserRaidData::MostHeroes - 1)), nobody);
  SetTeamItemList(SpawnList, {});
  ShowTeam();
  ConFrimBtn->setToolTipDesc(std::string());
  ConFrimBtn->SetEnable(true);
}

void QX_RaidTeamSetting::ShowTeam() { leftUnit->SetLeftUnitInfo(*SpawnList, *this, PartyLook::raid); }

void QX_RaidTeamSetting::OnClick(int CharacterKey) {
  if (!Account::Inst->characters->ContainsKey(CharacterKey) || std::ranges::count(BannedHeroes(), CharacterKey)) return;
  bool changed = QX_TeamSetting::Toggle(*SpawnList, {}, CharacterKey);
  bool hasGap = std::ranges::count(*SpawnList, nobody) > 0;
  ConFrimBtn->setToolTipDesc(hasGap ? LocalizationUI::GetUiText("Raid_TeamGap") : std::string());
  ConFrimBtn->SetEnable(!hasGap);
  changed ? ShowTeam() : SayFull();
  GameEventSubject::SendGameEvent(CHARACTER_TEAM_LIST_INTERFACE_UPDATE, CharacterKey);
}

void QX_RaidTeamSetting::OnClickConfirm() {
  const StringMapCharacter& heroes = *Account::Inst->characters;
  std::vector<int> order{CharacterDic::TouchAttackIdx};
  order.insert(order.end(), SpawnList->begin(), SpawnList->end());
  OldList->clear();
  for (int id : order)
    if (const Character* hero = heroes.TryGetValue(id)) OldList->emplace_back(*hero);
  GameEventSubject::SendGameEvent(CHARACTER_REPOSITION_DATA);
  ConFrimBtn->SetEnable(false);
  EndPanel();
}
