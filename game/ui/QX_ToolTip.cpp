/*
 * Shows a text in a bubble at a point and shifts it until it lies inside the usable area. A call
 * opens the panel or takes the open one, fills it and asks for a few layout passes, which
 * afterUpdate works off one at a time. On request a routine closes the panel once the reading time
 * is over.
 */
#include "game/ui/QX_ToolTip.h"

#include "game/ui/UICtrl.h"
#include "game/ui/parts/SmallWidgets.h"

REGISTER_COMPONENT(QX_ToolTip);

namespace {
/// Seconds that it takes to read a text, in any writing.
float ReadingTime(const std::string& text) { return std::clamp(1.5f + float(text.size()) * 0.035f, 3.f, 9.f); }
constexpr int layouts = 3;  // until sizes and anchors have settled
}  // namespace

QX_ToolTip* QX_ToolTip::SetUpdateToolTIpData(std::string text, Vec3 position, bool AutoHide) {
  if (!UICtrl::Inst) return nullptr;
  UICtrl::Inst->ShowAboveAll(UI_PANEL::QX_ToolTip);
  auto* open = UICtrl::Inst->GetComponetPanel<QX_ToolTip>(UI_PANEL::QX_ToolTip);
  if (open) open->UpdateToolTIpData(std::move(text), position, AutoHide);
  return open;
}

void QX_ToolTip::UpdateToolTIpData(std::string text, Vec3 position, bool AutoHide) {
  // A countdown for the earlier text would otherwise close the bubble under the new one.
  autoHideCr.stop();
  Anchor->setWorldPosition(position);
  LBText->setText(std::move(text));
  LimitWidth(*LBText, MostWidth);
  // Layout changes sides only near an edge, so a bubble once turned downwards would stay below its
  // next point without this.
  SetToolTipTopPosition();
  LBText->node().setPosition({0, TopPositionHeight, 0});
  Reposition = layouts;
  if (AutoHide) HideWhenRead();
}

void QX_ToolTip::HideWhenRead() { autoHideCr = start(Hide()); }

Routine QX_ToolTip::Hide() {
  // The time goes by bytes: 100 of them give 1.5 + 3.5 = 5 seconds, while 3 of them are raised to
  // the least, 3 seconds.
  co_await seconds(ReadingTime(LBText->text()));
  EndPanel();
}

void QX_ToolTip::SetToolTipTopPosition() {
  BG_Arrow->setPivot(Place::bottom);
  BG_Arrow->setFlip(Flip::none);
  BG_Arrow->node().setPosition({0, TopPositionArrow, 0});
  LBText->setPivot(Place::bottom);
}

void QX_ToolTip::SetToolTipBottomPosition() {
  BG_Arrow->setPivot(Place::top);
  BG_Arrow->setFlip(Flip::vertical);
  BG_Arrow->node().setPosition({0, BottomPositionArrow, 0});
  LBText->setPivot(Place::top);
}

void QX_ToolTip::afterUpdate() {
  if (Reposition > 0) {
    Reposition--;
    Layout();
  }
}

void QX_ToolTip::Layout() {
  applyAnchors(*Anchor);
  auto near = [this](const Node& corner) { return Anchor->transform().back(corner.worldPosition().flat()); };
  Vec2 lb = near(*LeftBottom), tr = near(*TopRight);
  Vec3 at = LBText->node().position();
  float half = LBText->width() / 2;
  // Measured from the point, which is 0. With half = 100, the left limit at -50 and an end 20
  // wide, x becomes -50 + 20 + 100 = 70, and the text begins at -30.
  at.x = -half <= lb.x ? lb.x + Bg_R->width() + half : half >= tr.x ? tr.x - Bg_L->width() - half : 0;
  if (near(Bg_R->node()).y >= tr.y - LeftRightGapPos) {
    SetToolTipBottomPosition();
    at.y = BottomPositionHeight;
  } else if (near(Bg_L->node()).y <= lb.y + LeftRightGapPos) {
    SetToolTipTopPosition();
    at.y = TopPositionHeight;
  }
  LBText->node().setPosition(at);
  applyAnchors(*Anchor);

  // The arrow stays on the bubble, even when the point lies beside it.
  Vec3 arrow = BG_Arrow->node().position();
  // With half = 100, an end of 20 and an arrow of 30 the reach is 90. A bubble at 70 leaves the
  // arrow at 0; one at 120 pulls it to 30.
  float reach = half + Bg_L->width() - BG_Arrow->width();
  arrow.x = std::clamp(0.f, at.x - reach, at.x + reach);
  BG_Arrow->node().setPosition(arrow);
}
