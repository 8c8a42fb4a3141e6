/*
 * Tints the linked parts of a dungeon entry together. SetActive remembers whether the entry is
 * active and gives the parts their disabled or hidden colour; SetEnable then chooses between
 * enabled and disabled. An entry that is not active is hidden again instead, so SetActive(true)
 * has to come first.
 */
#include "game/hud/rewards/QX_DungeonEnterItemColor.h"

#include "engine/templates/Templates.h"

REGISTER_COMPONENT(QX_DungeonEnterItemColor);
static engine::detail::Register<QX_DungeonEnterItemColor::Status> status("QX_DungeonEnterItemColor.Status");

engine::Widget& QX_DungeonEnterItemColor::Status::Widget() {
  // Without a linked widget, the one on its own node is looked up at the first use and kept.
  if (!ChangeWidget) ChangeWidget = node().get<engine::Widget>();
  return *ChangeWidget;
}

std::array<Ref<QX_DungeonEnterItemColor::Status>*, 10> QX_DungeonEnterItemColor::Parts() {
  return {&BackColorBlur,           &BackColorSelect, &BackColorLevel, &BackColorBG,     &BackColorBGRound,
          &BackColorBGRoundTexture, &DayLabel,        &EnterDungeon,   &BackColorBGName, &BackColorBGItemList};
}

void QX_DungeonEnterItemColor::SetActive(bool OnOff) {
  isActive = OnOff;
  // A template may link just some of the parts; the others are skipped.
  for (auto* part : Parts())
    if (*part) (*part)->SetActive(OnOff);
}

bool QX_DungeonEnterItemColor::SetEnable(bool OnOff) {
  if (!isActive) {
    SetActive(false);
    return false;
  }
  for (auto* part : Parts())
    if (*part) (*part)->SetEnable(OnOff);
  return OnOff;
}
