#include "game/shop/mileage/QX_ShopMileage.h"

#include <algorithm>

#include "game/account/Account.h"
#include "game/core/text/FormatText.h"
#include "game/hud/rewards/QX_RewardGetPanel.h"
#include "game/shop/mileage/MileageManager.h"
#include "game/shop/tables/Mileage.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_ShopMileage);

using Excel::LanguageEnum;

namespace {

bool IsBoxTrack(int id) { return id == MileageManager::BoxLevel || id == MileageManager::SkillBoxLevel; }

/// 0: the tab has none.
int TrackOf(TabItemList tab, ShopLeftTap category) {
  switch (tab) {
    case TabItemList::Shop_Package:
      return category == ShopLeftTap::Upgrade ? MileageManager::SkillBoxLevel : MileageManager::BoxLevel;
    case TabItemList::Shop_Gem:
      return 101;
    case TabItemList::Shop_Raid:
      return 103;
    default:
      return 0;
  }
}

/// The entry of a level; the last one when the list is shorter.
int At(const std::vector<int>& list, int level) {
  return list.empty() ? 0 : list[std::min(std::size_t(std::max(level, 0)), list.size() - 1)];
}

}  // namespace

void QX_ShopMileage::created() {
  confirmBtn->SetEventDelegate([this] { OnClickConfirmBtn(); });
}

void QX_ShopMileage::HandleGameEvent(GameEvent& ge) {
  if (!Account::isSetInst()) return;
  if (ge == GameEventType::RefreshMileageTap) return RefreshMileage();
  SetShopBanner(lastSelectedTap, ShopLeftTap(ge.ReadInt()));
}

void QX_ShopMileage::ShowTrack(bool isShown) {
  view->setActive(isShown);
  bannerObj->setActive(!isShown);
}

void QX_ShopMileage::SetShopBanner(TabItemList currentTap, ShopLeftTap category) {
  lastSelectedTap = currentTap, currentCategory = category;
  int track = TrackOf(currentTap, category);
  if (!track && currentTap != TabItemList::Shop_Pvp) return RefreshMileage();
  auto* row = Excel::SheetList::Inst->dic_Mileage->TryGetValue(track);
  ShowTrack(row);
  if (!row) return;
  sheet = row;
  RefreshMileage();
}

bool QX_ShopMileage::CanLevelUp() const {
  if (!sheet) return false;
  Mileage& mileage = Account::Inst->mileage->GetMileage(sheet->ID);
  return std::size_t(mileage.level) < sheet->Ach_Level.size() &&
         mileage.GetDisLevelPoint() >= sheet->Ach_Level[std::size_t(mileage.level)];
}

/// A tab without a track shows that of the tab before.
bool QX_ShopMileage::IsFilledHere() const { return TrackOf(lastSelectedTap, currentCategory) == sheet->ID; }

void QX_ShopMileage::RefreshMileage() {
  if (!sheet) return;
  Mileage& mileage = Account::Inst->mileage->GetMileage(sheet->ID);
  if (std::size_t(mileage.level) >= sheet->Ach_Level.size()) return ShowTrack(false);
  bool isBoxTrack = IsBoxTrack(sheet->ID);
  std::string name = sheet->Name;
  std::string title = isBoxTrack ? FormatText(name, mileage.level + 1) : LocalizationUI::GetUiText(name);
  titleLb->setText(IsFilledHere() ? title : FormatText(LocalizationUI::GetUiText("Shop_Track_Elsewhere"), title));
  rewardItem = RewardItem(At(sheet->Reward_Type, mileage.level), At(sheet->Reward_Value, mileage.level),
                          At(sheet->Reward_Count, mileage.level));
  if (!isBoxTrack) icon->SetReward(rewardItem, false, false, false);
  countLabel->setActive(!isBoxTrack);
  if (isBoxTrack) {
    bool ofSkills = sheet->ID == MileageManager::SkillBoxLevel;
    for (auto* sprite : {&rewardSprite, &rewardSpriteBG})
      (*sprite)->setPicture(ofSkills ? "Atlas/Common" : "Atlas/ShopGradeBox",
                            ofSkills ? "Icon_SkillBox" : "Icon_GradeFixBox03");
  }
  spriteBgIcon->setPicture(spriteIcon->atlas(), spriteIcon->picture());
  mileageLevelLb->setText(std::to_string(mileage.level + 1));
  if (!sheet->Banner_image.empty())
    for (auto* sprite : {&shopMaster, &shopMasterShadow}) (*sprite)->setPicture("Atlas/Common", sheet->Banner_image);
  ShowGauge();
  ShowButton();
}

void QX_ShopMileage::ShowGauge() {
  Mileage& mileage = Account::Inst->mileage->GetMileage(sheet->ID);
  int level = mileage.level;
  while (level > 0 && At(sheet->Ach_Level, level) == 0) level--;
  int need = At(sheet->Ach_Level, level);
  BigIntegerExtend points = mileage.GetDisLevelPoint();
  guageTf->setScale({need > 0 ? std::clamp(points.ToFloat() / float(need), 0.f, 1.f) : 1.f, 1, 1});
  guageLb->setText(fmt::format("{}/{}", points.ToOriginString(true), need));
}

void QX_ShopMileage::ShowButton() {
  bool canLevelUp = CanLevelUp(), isBoxTrack = IsBoxTrack(sheet->ID);
  confirmBtn->SetText(sheet->ID == MileageManager::BoxLevel        ? LanguageEnum::UI_ETC_454
                      : sheet->ID == MileageManager::SkillBoxLevel ? LanguageEnum::UI_ETC_490
                                                                   : LanguageEnum::UI_ETC_350);
  confirmBtn->SetTopLabel("");
  confirmBtn->SetEnable(canLevelUp || isBoxTrack);
  confirmBtn->node().setActive(canLevelUp || isBoxTrack);
  workingObj->setActive(!canLevelUp && !isBoxTrack && IsFilledHere());
}

/// The level is counted first: whatever the reward sets off, it is paid once.
void QX_ShopMileage::OnClickConfirmBtn() {
  if (!sheet) return;
  MileageManager& tracks = *Account::Inst->mileage;
  if (IsBoxTrack(sheet->ID)) {
    bool ofSkills = sheet->ID == MileageManager::SkillBoxLevel;
    UICtrl::Inst->ShowPanel(ofSkills ? UI_PANEL::QX_ShopRatioSkill : UI_PANEL::QX_ShopRatio,
                            {tracks.GetMileage(sheet->ID).level + 1});
    return;
  }
  RewardItem reward = rewardItem;  // the view goes on to the next level's
  if (!CanLevelUp() || !tracks.TryLevelUp(sheet->ID)) return;
  QX_RewardGetPanel::ViewRewardPopup({reward}, "", "");
  GameEventSubject::SendGameEvent(GameEventType::FirebaseData_ForceUpdate_ShowBoxOpenResult);
}
