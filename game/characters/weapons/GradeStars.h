#pragma once
#include "engine/templates/Templates.h"
#include "engine/widgets/controls/Arrangement.h"
#include "game/core/Prelude.h"

/// A row of stars: <grid class="GradeStars" id="stars starGrid"><sprite id="IconGrade" picture="Icon_Star"/></grid>
class GradeStars : public Component {
 public:
  void Show(int count) {
    if (stars.empty()) stars.emplace_back(IconGrade);
    while (int(stars.size()) < count) stars.emplace_back(world().part<Templates>().copy(*IconGrade, &starGrid->node()));
    for (std::size_t i = 0; i < stars.size(); i++) stars[i]->setActive(int(i) < count);
    starGrid->reposition();
  }
  void destroyed() override { stars.clear(); }

 private:
  LINK(Arrangement, starGrid);
  LINK(Node, IconGrade);  ///< the first star, and the template of the others
  std::vector<Ref<Node>> stars;
};
