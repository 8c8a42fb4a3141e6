/*
 * Shows one of two pages and leaves only the button to the other enabled.
 */
#include "game/infinity/screens/QX_InfinityDGGuidPanel.h"

REGISTER_COMPONENT(QX_InfinityDGGuidPanel);

void QX_InfinityDGGuidPanel::ShowPage(bool isLeft) {
  GuideLefButton->setEnabled(!isLeft);
  GuideRigButton->setEnabled(isLeft);
  InfoObjLeft->setActive(isLeft);
  InfoObjRight->setActive(!isLeft);
}
