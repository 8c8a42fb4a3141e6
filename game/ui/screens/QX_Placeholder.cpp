/*
 * Fills two labels from the panel's id: its name and the content path of its template.
 */
#include "game/ui/screens/QX_Placeholder.h"

REGISTER_COMPONENT(QX_Placeholder);

void QX_Placeholder::InitChild(const PanelData&) {
  const PanelControl* control = PanelControl::GetDescription(PanelId());
  Title->setText(std::string(nameOf(PanelId())));
  Missing->setText(fmt::format("content/{}.xml", control->path));
}
