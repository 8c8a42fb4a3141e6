/*
 * Draws progress as a bar, as a row of blocks and as a shine that sweeps. The two block setters
 * only choose a colour rule; Show makes, hides and paints the blocks. The shine runs by itself
 * from update, on TimeControl's delta.
 */
#include "game/ui/parts/Gauges.h"

#include <cmath>

#include "engine/templates/Templates.h"
#include "game/core/time/TimeControl.h"

REGISTER_COMPONENT(GuageEffectOn);
REGISTER_COMPONENT(GuageSlice);
REGISTER_COMPONENT(GuageEffectMove);

void GuageEffectOn::SetGuagePosition(int GuageLevel, int maxGugage) {
  // Anything below 1 on either side counts as empty, so 5/0 divides nothing and -1/-1 is not full.
  float part = GuageLevel >= 1 && maxGugage >= 1 ? float(GuageLevel) / float(maxGugage) : 0;
  SetGuagePosition(part, fmt::format("{}/{}", GuageLevel, maxGugage));
}

void GuageEffectOn::SetGuagePosition(float xGuage, std::string headAddString) {
  if (LB_Upgrade) LB_Upgrade->setText(std::move(headAddString));
  Gauge->setValue(xGuage);
}

void GuageSlice::SetGuagePosition(int waveid, int MaxWave) {
  Show(MaxWave, [&](int block) {
    // Blocks count from 0: waveid 2 of 5 gives two complete, one current and two default.
    return block < waveid ? guage_Complete : block == waveid ? guage_Current : guage_Default;
  });
}

void GuageSlice::SetGuagePosition(float guage, int MaxBlock, bool AddOrDelete) {
  // In floats: in doubles a tenth of ten blocks would be a little more than one, and fill two.
  float filled = std::ceil(float(MaxBlock) * guage);
  Show(MaxBlock, [&](int block) {
    return float(block) >= filled ? guage_Default : AddOrDelete ? guage_Complete : guage_Current;
  });
}

void GuageSlice::Show(int count, const std::function<Color(int block)>& rule) {
  if (guageList.empty()) {
    originalSprite->node().rename("00");
    guageList.push_back(originalSprite);
  }
  // Blocks are made on demand and surplus ones only hidden, for later use: going from 5 to 3 hides
  // two.
  while (int(guageList.size()) < count) {
    Node* made = world().part<Templates>().copy(originalSprite->node(), &guageSprite->node());
    made->rename(fmt::format("{:02}", guageList.size()));
    guageList.emplace_back(made->get<Sprite>());
  }
  for (int i = 0; i < int(guageList.size()); i++) {
    guageList[size_t(i)]->node().setActive(i < count);
    if (i < count) guageList[size_t(i)]->setColor(rule(i));
  }
  guageSprite->reposition();
}

void GuageEffectMove::update() {
  float delta = TimeControl::CurrentDeltaTime;
  currentDelayTime -= delta;
  bool moves = currentDelayTime < 0;
  if (moves) CurrentTime += delta;
  float way = CurrentTime / MoveTime;
  if (moves && way >= 1) {
    // The overrun comes off the wait: a sweep of 1.5 that ends at 1.51 waits 0.19 instead of 0.2.
    currentDelayTime = dealyTime + MoveTime - CurrentTime;
    CurrentTime = way = 0;
    moves = false;
  }
  viewSprite->node().setActive(moves);
  node().setPosition(startPosition + Vec3{way * GuageSprite->width() * (ReverseMove ? -1.f : 1.f), 0, 0});
}
