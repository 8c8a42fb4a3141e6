#pragma once
#include "engine/device/Device.h"

namespace engine {

/// A machine that tests and the driver hold in their hands. Nothing happens on it by itself.
class DrivenDevice : public Device {
 public:
  DrivenDevice() = default;
  ~DrivenDevice() override;

  // What a test sets.
  std::vector<InputEvent> events;
  std::int64_t clock = 1'767'225'600'000;  ///< 2026-01-01 00:00 UTC; moves with the steps
  int zone = 0;
  bool hasInternet = true;
  float batteryLevel = 1;
  Language systemLanguage = Language::english;
  Vec2 size{1280, 720};
  Rect safe{0, 0, 0, 0};  ///< empty: the whole screen
  std::string applicationVersion = "1.0.0";
  /// Left empty, the player's folder is a new one that goes with the device.
  std::filesystem::path player, content = "content", data;
  std::vector<std::string> opened;  ///< addresses that the game opened
  std::string copied;
  bool quitAsked = false;

  /// Lets real time and the clock pass. `frames` counts steps of 1/60 second, so that sixty make exactly one.
  void pass(std::int64_t nanoseconds);
  void passFrames(int frames = 1);

  std::int64_t nanoseconds() const override { return now_; }
  std::int64_t clockMilliseconds() const override { return clock + (now_ - 0) / 1'000'000; }
  int zoneMinutes() const override { return zone; }
  std::vector<InputEvent> takeEvents() override { return std::exchange(events, {}); }
  void setTyping(bool, Rect) override {}
  std::string clipboard() const override { return copied; }
  void setClipboard(std::string_view text) override { copied = text; }
  bool internet() const override { return hasInternet; }
  float battery() const override { return batteryLevel; }
  Language language() const override { return systemLanguage; }
  std::string model() const override { return "driven"; }
  std::string kind() const override { return "Handheld"; }
  std::string version() const override { return applicationVersion; }
  Vec2 screenSize() const override { return size; }
  Rect safeArea() const override { return safe.empty() ? Rect{0, 0, size.x, size.y} : safe; }
  void setFrameRate(int perSecond) override { frameRate = perSecond; }
  void setVerticalSync(bool on) override { verticalSync = on; }
  void keepAwake(bool on) override { awake = on; }
  void keepPicture() override { kept++; }
  void quit() override { quitAsked = true; }
  const std::filesystem::path& playerFolder() const override;
  const std::filesystem::path& contentFolder() const override { return content; }
  const std::filesystem::path& dataFolder() const override { return data; }

  int frameRate = 60;
  bool verticalSync = true, awake = false;
  int kept = 0;  ///< frames that were not shown

 protected:
  bool openChecked(const std::string& address) override {
    opened.push_back(address);
    return true;
  }

 private:
  std::int64_t now_ = 0;
  int sixtieths_ = 0;  ///< of the present second that have passed
  mutable std::filesystem::path ownFolder_;
};

}  // namespace engine
