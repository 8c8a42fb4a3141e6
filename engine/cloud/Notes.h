#pragma once
// Reminders that this device shows by itself at their time.
#include <cstdint>
#include <string>

namespace engine::cloud {

class Notes {
 public:
  enum class Importance { low = 2, high = 4 };
  struct Channel {
    std::string id, name, description;
    Importance importance = Importance::high;
  };
  struct Note {
    std::string channel, title, text, smallIcon, largeIcon;
    std::int64_t at = 0;  ///< seconds since 1970 in UTC
  };

  virtual ~Notes() = default;
  virtual void channel(Channel channel) = 0;
  virtual void schedule(Note note) = 0;
  virtual void cancelAll() = 0;
};

}  // namespace engine::cloud
