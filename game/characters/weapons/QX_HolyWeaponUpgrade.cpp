#include "game/characters/weapons/QX_HolyWeaponUpgrade.h"

#include "game/account/Account.h"
#include "game/characters/collections/weapons/StoneInven.h"
#include "game/characters/collections/weapons/WeaponInven.h"
#include "game/characters/weapons/QX_Game_InfoWeapon.h"
#include "game/core/MyExtensions.h"
#include "game/core/SoundEnum.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_HolyWeaponUpgrade);

using App::Enum::WEAPON_GRADE;
using Excel::LanguageEnum;

void QX_HolyWeaponUpgrade::InitChild(const PanelData& data) {
  if (!Account::isSetInst()) return;
  holyWeaponID = data.Get<int>(0);
  UpgradeEffect->clear();
  RefreshUIView();
}

void QX_HolyWeaponUpgrade::RefreshUIView() {
  auto* row = Excel::SheetList::Inst->dic_Arms->TryGetValue(holyWeaponID);
  WeaponItem* weapon = row ? Account::Inst->weaponInven->TryGetValue(holyWeaponID) : nullptr;
  if (!weapon) return;
  tableArmsLvUpGod = QX_Game_InfoWeapon::GetHolyArmsLvUpTable(holyWeaponID, weapon->Level);
  MyExtensions::SetNewImg(*Icon, *row);
  MyExtensions::SetNewImg(*IconShadow, *row);
  Name->setText(row->Name);
  MyExtensions::SetTextInRow(
      *LevelBefor, fmt::format("{}{}", LocalizationUI::GetUiText(LanguageEnum::UI_Character_004), weapon->Level));
  MyExtensions::SetTextInRow(
      *LevelAfter, tableArmsLvUpGod ? fmt::format("{}{}", LocalizationUI::GetUiText(LanguageEnum::UI_Character_004),
                                                  weapon->Level + 1)
                                    : LocalizationUI::GetUiText(LanguageEnum::LevelUpButtonText_MAX));
  if (auto color = QX_Game_InfoWeapon::SetGradeTextColor(WEAPON_GRADE(row->Grade))) GradeWidget->setColor(*color);
  if (auto color = QX_Game_InfoWeapon::SetGradeBGColor(WEAPON_GRADE(row->Grade))) GradeBGWidget->setColor(*color);

  int held = 0, needed = 0;
  QX_Game_InfoWeapon::GetHolyWeaponExp(holyWeaponID, held, needed);
  MyExtensions::SetTextInRow(*HaveCntLabel, std::to_string(held));
  MyExtensions::SetTextInRow(*NeedCntLabel, fmt::format("/{}", needed));
  UpGuageBar->setAmount(needed > 0 ? float(held) / float(needed) : 1);
  UpGuageBar->setColor(held < needed ? Color{0, 0.63529414f, 0.37254903f, 1} : Color{0, 1, 0.4862745f, 1});
  IconUpgrade->setActive(held >= needed);

  QX_WeaponSkillText::Release(createObjList);
  constexpr int lineWidth = 400;
  createObjList =
      QX_WeaponSkillText::CreateWeaponSkillListLevel(*weapon, StatusGrid->node(), lineWidth, tableArmsLvUpGod);
  StatusGrid->reposition();
  ShowButton(held >= needed);
}

void QX_HolyWeaponUpgrade::ShowButton(bool hasExperience) {
  ConfirmBtn->SetEventDelegate([this] { OnClick_Confirm(); });
  ConfirmBtn->SetTopLabel("");
  if (!tableArmsLvUpGod) {
    ConfirmBtn->SetText(LanguageEnum::UI_ETC_352);
    ConfirmBtn->setToolTipDesc(std::string());
    return ConfirmBtn->SetEnable(false);
  }
  int stone = tableArmsLvUpGod->NeedValue, have = Account::Inst->stoneInven->GetHaveCount(stone);
  ConfirmBtn->SetIconText_ConverStone(stone, fmt::format("{}/{}", have, tableArmsLvUpGod->NeedCount));
  ConfirmBtn->EnableUnless(
      !hasExperience ? Say("UI_WEAPON_HOLY_INFO")
      : have < tableArmsLvUpGod->NeedCount
          ? FormatText(Say("UI_LACKS_ONLY"), QX_RewardItemView::GetItemName(REWARD_TYPE::CONVER_STONE, stone))
          : "");
}

void QX_HolyWeaponUpgrade::OnClick_Confirm() {
  WeaponItem* weapon = Account::Inst->weaponInven->TryGetValue(holyWeaponID);
  auto* step = weapon ? QX_Game_InfoWeapon::GetHolyArmsLvUpTable(holyWeaponID, weapon->Level) : nullptr;
  if (!step) return;
  StoneInven& stones = *Account::Inst->stoneInven;
  int held = 0, needed = 0;
  QX_Game_InfoWeapon::GetHolyWeaponExp(holyWeaponID, held, needed);
  if (held < needed || stones.GetHaveCount(step->NeedValue) < step->NeedCount) return;
  stones.AddStoneInven(step->NeedValue, -step->NeedCount, true);
  weapon->SetUpLevel(nullptr, 0);
  weapon->Init();
  GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_UPGRADE_WEAPON, holyWeaponID);
  GameEventSubject::SendGameEvent(GameEventType::GAMEINFO_UPDATE_WEAPONUI_DETAIL);
  Account::Inst->ModifyStats();
  ConfirmBtn->ViewEffect();
  UpgradeEffect->play();
  PlayEffectSound(SoundEnum::UI_UPGRADE);
  RefreshUIView();
}
