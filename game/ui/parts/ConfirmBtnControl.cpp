#include "game/ui/parts/ConfirmBtnControl.h"

#include "engine/templates/Templates.h"

REGISTER_COMPONENT(ConfirmBtnControl);

void ConfirmBtnControl::SetIconText(std::string, std::string Cost) { LB_Cost->setText(std::move(Cost)); }
void ConfirmBtnControl::OnClick() {
  if (action) action();
}
