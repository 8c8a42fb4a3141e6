#pragma once
#include <string_view>

#include "engine/draw/Camera.h"
#include "game/core/Prelude.h"
#include "game/core/events/Hearings.h"

namespace Excel {
struct Effects;
}

/// On the camera of the battle: heavy blows shake the view, and a lost battle turns grey. Where the camera stands does
/// not change with it.
class ShakeCamera : public Component {
 public:
  static bool isGrayScale();

  /// An effect of the tables, with its shake; one of a path. None when there is none.
  static Node* CreateNewEffect(const Excel::Effects& desc, Node& parent);
  static Node* CreateNewEffect(std::string_view path, Node& parent, int maxItemCount);
  static void ShakeCameraCall(const Excel::Effects& desc);

  void created() override;
  void update() override;
  void destroyed() override;

 private:
  void Shake(GameEvent& ge);
  void Grey(GameEvent& ge);
  void Rest(GameEvent& ge);
  Hearings hears{{GameEventType::SHAKE_CAMERA, {this, &ShakeCamera::Shake}},
                 {GameEventType::GRAYSCALE_CAMERA, {this, &ShakeCamera::Grey}},
                 {GameEventType::CAMERA_SET_ORIGIN, {this, &ShakeCamera::Rest}}};

  Ref<engine::Camera> camera;
  float shakeDuration = 0, OriginDuration = 0, shakeAmount = 0;  // seconds left, seconds in all, units
};
