#pragma once
#include <memory>

#include "engine/device/Device.h"

namespace engine {

class World;

/// The real machine: a window, its input, the sound card and the system's own answers. One at a time, main thread only.
/// An OpenGL ES 3.0 context of the window is current as long as it stands.
class WindowDevice : public Device {
 public:
  struct Settings {
    std::string name;     ///< of the window and of the player's folder
    std::string version;  ///< of the application
    std::filesystem::path content, data;
    int width = 0, height = 0;        ///< 0: as the player left it; at first two thirds of the screen
    std::filesystem::path icon = {};  ///< a picture
  };
  /// Throws std::runtime_error, with the system's reason, when there is no screen to open a window on.
  explicit WindowDevice(Settings settings);
  ~WindowDevice() override;

  /// Runs frames until the window is closed or the game quits, then `leave`. While the window is minimised or hidden
  /// there are none. When the screen itself goes away, as at a log-out, the program ends after `leave`.
  void run(World& world, const std::function<void()>& leave = {});

  std::int64_t nanoseconds() const override;
  std::int64_t clockMilliseconds() const override;
  int zoneMinutes() const override;
  std::vector<InputEvent> takeEvents() override;
  void setTyping(bool on, Rect where) override;
  std::string clipboard() const override;
  void setClipboard(std::string_view text) override;
  /// Always: the cloud that the game talks to stands on this machine, so it can be played anywhere.
  bool internet() const override { return true; }
  float battery() const override;
  Language language() const override;
  std::string model() const override;
  std::string kind() const override;
  std::string version() const override;
  Vec2 screenSize() const override;
  Rect safeArea() const override;
  void setFrameRate(int perSecond) override;
  void setVerticalSync(bool on) override;
  void keepAwake(bool on) override;
  void keepPicture() override;
  void setTitle(const std::string& title) override;
  int player() const override;
  void quit() override;
  bool startSound(int samplesPerSecond, std::function<void(std::span<float> stereo)> fill) override;
  void stopSound() override;
  const std::filesystem::path& playerFolder() const override;
  const std::filesystem::path& contentFolder() const override;
  const std::filesystem::path& dataFolder() const override;

 protected:
  bool openChecked(const std::string& address) override;

 private:
  struct Machine;
  std::unique_ptr<Machine> machine_;
};

}  // namespace engine
