#pragma once
// The machine under the game: one interface, with a real device behind it (the window, the system) and a driven one
// (tests and the driver, where a night offline takes milliseconds).
#include <cstdint>
#include <filesystem>
#include <functional>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/device/Input.h"
#include "engine/frame/Geometry.h"

namespace engine {

enum class Language {
  english,
  korean,
  german,
  russian,
  vietnamese,
  spanish,
  chineseSimplified,
  chineseTraditional,
  thai,
  portuguese,
  french,
  japanese,
  other
};
/// Of "de", "pt-BR" or "zh_TW". Chinese without a country tells nothing about its script and is `other`.
Language languageOf(std::string_view locale);

class Device {
 public:
  virtual ~Device() = default;

  // Time.
  virtual std::int64_t nanoseconds() const = 0;  ///< real time that only grows
  virtual std::int64_t clockMilliseconds()
      const = 0;                        ///< the device's clock, since 1970 in UTC; a person can change it
  virtual int zoneMinutes() const = 0;  ///< local time minus UTC

  // Input. Only the first finger counts.
  virtual std::vector<InputEvent> takeEvents() = 0;  ///< since the last call
  virtual void setTyping(bool on, Rect where) = 0;   ///< opens and closes the keyboard of a phone
  virtual std::string clipboard() const = 0;
  virtual void setClipboard(std::string_view text) = 0;

  // Surroundings.
  virtual bool internet() const = 0;
  virtual float battery() const = 0;  ///< 0 to 1; 1 without a battery
  virtual Language language() const = 0;
  virtual std::string model() const = 0;    ///< "Pavilion 14"; the system's name where the machine has none
  virtual std::string kind() const = 0;     ///< "Handheld" (phones, tablets) or "Desktop"
  virtual std::string version() const = 0;  ///< of the application: "1.0.0"

  // Screen.
  virtual Vec2 screenSize() const = 0;  ///< in pixels
  virtual Rect safeArea() const = 0;    ///< in pixels: free of notches and bars
  virtual void setFrameRate(int perSecond) = 0;
  virtual void setVerticalSync(bool on) = 0;
  virtual void keepAwake(bool on) = 0;
  /// The frame under way has nothing to show yet: the window goes on showing the last one.
  virtual void keepPicture() {}
  virtual void setTitle(const std::string& /*title*/) {}  ///< of the window
  virtual int player() const { return 1; }  ///< 2 for a game that was started beside another one, and so on

  // Sound.
  /// From now on asks for stereo samples on a thread of its own. False without a sound device: then nobody asks.
  virtual bool startSound(int /*samplesPerSecond*/, std::function<void(std::span<float> stereo)> /*fill*/) {
    return false;
  }
  virtual void stopSound() {}

  /// Opens a web or mail address outside the game. Anything but http, https and mailto is refused with false.
  bool open(std::string_view address);
  virtual void quit() = 0;

  // Folders.
  virtual const std::filesystem::path& playerFolder() const = 0;   ///< what the game writes
  virtual const std::filesystem::path& contentFolder() const = 0;  ///< what the game was shipped with
  virtual const std::filesystem::path& dataFolder() const = 0;     ///< what the build made of it (packed sheets)

 protected:
  virtual bool openChecked(const std::string& address) = 0;
};

}  // namespace engine
