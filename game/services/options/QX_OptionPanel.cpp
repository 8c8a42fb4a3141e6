/*
 * Fills the options screen when it is set up: the id, the version line, the tab and the entries.
 * The panel keeps no option values, as each entry reads its own in SetToggle(); the clicks on the
 * id and on log-out are passed straight on.
 */
#include "game/services/options/QX_OptionPanel.h"

#include "engine/device/Device.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/quests/guide/GuideMove.h"
#include "game/services/account/UserId.h"
#include "game/services/options/QX_OptionBtnBasic.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_OptionPanel);

void QX_OptionPanel::InitChild(const PanelData&) {
  LB_PlayerID->setText(UserId::Shown());
  // Only the first letter of the branch is shown: "main" gives "m".
  LB_Version->setText(fmt::format("{} {} {}", LocalizationUI::GetUiText(Excel::LanguageEnum::UI_ETC_040),
                                  world().device().version(), FirebaseManager::Branch().substr(0, 1)));
  for (auto& entry : node().findAll<QX_OptionBtnBasic>()) entry->SetToggle();
  TabList->SetTabNameData(TabItemList::OptionPanel);
  // Both nodes may be absent from the template.
  if (LogOutBtn) LogOutBtn->setActive(false);
  if (CouponObject) CouponObject->setActive(true);
  UserIdControl->arrange();
  TellGuide(GuideMove::Option);
}

void QX_OptionPanel::OnClickIdCopy() { UserId::Copy(*BtnTF); }
void QX_OptionPanel::OnClickLogOutBtn() { UICtrl::Inst->ShowPanel(UI_PANEL::QX_LogOutControl); }
