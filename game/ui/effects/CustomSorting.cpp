/*
 * Gives drawables the layer and order set on a component; the three classes share Sort and differ
 * in whether it reaches the node's Panel, its Drawable, or those that FindRender finds.
 */
#include "game/ui/effects/CustomSorting.h"

#include "engine/templates/Templates.h"
#include "engine/widgets/Panel.h"

REGISTER_COMPONENT(CustomSortingCanvas);
REGISTER_COMPONENT(CustomSortingDrew);
REGISTER_COMPONENT(CustomSortingObject);

void CustomSorting::Sort(Drawable& drawable) const {
  if (!sortingLayerName.empty() && !readSetting(sortingLayerName, drawable.layer))
    log::warning("{} asks for the layer {}, which does not exist", node().name(), sortingLayerName);
  // A negative order leaves the drawable's own untouched.
  if (sortingOrder >= 0) drawable.order = sortingOrder;
}

void CustomSortingCanvas::UpdateOrder() {
  if (auto* canvas = node().get<Panel>()) Sort(*canvas);
}
void CustomSortingDrew::UpdateOrder() {
  if (auto* drawable = node().get<Drawable>()) Sort(*drawable);
}
void CustomSortingObject::UpdateOrder() {
  for (auto& drawable : FindRender<Drawable, CustomSortingObject>(node())) Sort(*drawable);
}
