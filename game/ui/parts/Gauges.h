#pragma once
// Bars: UI/Parts/Gauge has a GuageEffectOn, UI/Parts/BlockGauge a GuageSlice.
#include <functional>
#include <string>
#include <vector>

#include "engine/widgets/Label.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/ProgressBar.h"
#include "game/core/Prelude.h"

/// A bar with a label on it.
class GuageEffectOn : public Component {
 public:
  void SetGuagePosition(int GuageLevel, int maxGugage);  ///< "3/10"
  void SetGuagePosition(float xGuage, std::string headAddString);
  void ClearMaxGuagePosition() { SetGuagePosition(1.f, std::string()); }
  void SetActive(bool value) { Gauge->node().setActive(value); }

 private:
  LINK_OPTIONAL(Label, LB_Upgrade);
  LINK(ProgressBar, Gauge);
};

/// A bar of blocks.
class GuageSlice : public Component {
 public:
  /// Block `waveid` is the current one.
  void SetGuagePosition(int waveid, int MaxWave);
  /// Filled up to the part `guage`. AddOrDelete: in the colour of what is complete, else in that of the current one.
  void SetGuagePosition(float guage, int MaxBlock, bool AddOrDelete);
  void destroyed() override { guageList.clear(); }

 private:
  void Show(int count, const std::function<Color(int block)>& rule);

  SETTING(Color, guage_Default, (Color{0, 11 / 255.f, 15 / 255.f, 1}));
  SETTING(Color, guage_Current, (Color{241 / 255.f, 248 / 255.f, 64 / 255.f, 1}));
  SETTING(Color, guage_Complete, (Color{253 / 255.f, 77 / 255.f, 31 / 255.f, 1}));
  LINK(Sprite, originalSprite);  ///< the first block, and the template of the others
  LINK(Arrangement, guageSprite);
  std::vector<Ref<Sprite>> guageList;
};

/// A shine that sweeps along a gauge, over and over.
class GuageEffectMove : public Component {
 public:
  void created() override { startPosition = node().position(); }
  void update() override;

 private:
  SETTING(bool, ReverseMove, false);
  SETTING(float, MoveTime, 1.5f);
  SETTING_AS(float, dealyTime, "delayTime", 0.2f);  ///< between two sweeps
  LINK(Widget, viewSprite);
  LINK(Widget, GuageSprite);
  Vec3 startPosition;
  float currentDelayTime = 0, CurrentTime = 0;
};
