#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace engine {
class Driver;
}

/// What the guided player of `play` does beside the road: each mode lets him spend its tickets. It says how in a .cpp
/// of its own room:
///
///   OUTING(Elevator, GoUp);        // std::string GoUp(engine::Driver& driver)
///
/// He thinks of it every few minutes. Whoever goes plays to the end, through the screens of the mode, and is back on
/// the road when he answers what came of it: "floor 3 won". An empty answer: he stayed.
struct Outing {
  using Go = std::string (*)(engine::Driver& driver);
  std::string mode;
  Go go;

  static std::vector<Outing>& All();
  static const Outing* To(std::string_view mode);  ///< in small letters; none when there is none
  static bool Register(std::string_view mode, Go go);
};
#define OUTING(MODE, Go) [[maybe_unused]] static const bool outingOf##MODE = Outing::Register(#MODE, Go)
