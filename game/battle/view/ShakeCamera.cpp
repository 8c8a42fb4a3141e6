/*
 * Shakes the camera and turns it grey on events, and makes the effects that can set off a shake.
 * ShakeCameraCall only sends an event; the component on the camera hears it, keeps the time left
 * and moves the view in update, which runs only while a shake lasts.
 */
#include "game/battle/view/ShakeCamera.h"

#include <cmath>
#include <numbers>

#include "engine/templates/Templates.h"
#include "game/core/Game.h"
#include "game/core/Resource.h"
#include "game/tables/Looks.h"

REGISTER_COMPONENT(ShakeCamera);

namespace {

constexpr int usualCount = 10;  // of one effect at a time
// Kept outside the component, so that isGrayScale can be asked without a camera.
bool isGrey = false;
FORGET([] { isGrey = false; });

}  // namespace

bool ShakeCamera::isGrayScale() { return isGrey; }

Node* ShakeCamera::CreateNewEffect(const Excel::Effects& desc, Node& parent) {
  ShakeCameraCall(desc);
  return CreateNewEffect(desc.Prefab, parent, usualCount);
}

Node* ShakeCamera::CreateNewEffect(std::string_view path, Node& parent, int maxItemCount) {
  return path.empty() ? nullptr : Resource::LoadResource(path, ResourceState::PoolObject, &parent, maxItemCount);
}

void ShakeCamera::ShakeCameraCall(const Excel::Effects& desc) {
  if (desc.shake_dur > 0 && desc.shake_pow > 0)
    GameEventSubject::SendGameEvent(GameEventType::SHAKE_CAMERA, desc.shake_dur, desc.shake_pow, desc.shake_type);
}

void ShakeCamera::created() {
  camera = node().get<engine::Camera>();
  isGrey = false;  // another battle begins
  hears.Open();
  setUpdating(false);
}

void ShakeCamera::destroyed() { hears.Close(); }

void ShakeCamera::Shake(GameEvent& ge) {
  float duration = ge.ReadFloat(), power = ge.ReadFloat();
  bool prolongs = ge.ReadInt() == 0;
  if (duration <= 0 || power <= 0) return;
  // A shake of type 0 adds to what is left: 0.1 seconds left and 0.2 new make 0.3, while another
  // type starts over with 0.2. The last frame can take the rest below zero, which must not shorten
  // the new shake.
  shakeDuration = (prolongs ? std::max(shakeDuration, 0.f) : 0) + duration;
  // The fade is measured against the new whole, so it begins at full power again.
  OriginDuration = shakeDuration;
  shakeAmount = power;
  setUpdating(true);
}

void ShakeCamera::Grey(GameEvent& ge) {
  isGrey = ge.ReadBool();
  if (camera) camera->grey = isGrey;
}

void ShakeCamera::Rest(GameEvent&) {
  shakeDuration = 0;
  if (camera) camera->shake = {};
  setUpdating(false);
}

/// It fades evenly.
void ShakeCamera::update() {
  if (shakeDuration <= 0 || !camera) {
    GameEvent none;
    return Rest(none);
  }
  Random& random = world().random().looks;
  // The root spreads the points evenly over the disc; without it they would crowd around its
  // centre.
  float turn = random.range(0.f, 2 * std::numbers::pi_v<float>), far = std::sqrt(float(random.unit()));
  far *= shakeAmount * shakeDuration / OriginDuration;
  camera->shake = {std::cos(turn) * far, std::sin(turn) * far};
  shakeDuration -= time().delta;
}
