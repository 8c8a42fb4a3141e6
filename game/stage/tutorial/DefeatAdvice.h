#pragma once
// What the heroes say to somebody who has lost. The steps are rows of the sheet Tutorial, of the kinds PCLose_*:
//
//   value                name of what must hold, as DefeatAdvice.cpp lists them; or the seconds that a speech stays
//   viewStageStartOrEnd  0: said once, when the barricade falls; above: after so many defeats in one stage, each time;
//                        -1: when something else asks for it; -2: said once, before a lap of the run mode
//
// Another room adds conditions of its own:
//   static const DefeatAdvice::Condition aBossWaits("ABossWaits", [] { return ...; });
#include <string>
#include <string_view>
#include <vector>

namespace Excel {
struct Tutorial;
}

class DefeatAdvice {
 public:
  using Steps = std::vector<const Excel::Tutorial*>;

  /// Those that nobody has heard yet and that help now.
  static Steps WhenTheBarricadeFalls();
  /// The first that helps somebody who has lost a stage so often; most times none.
  static Steps After(int defeats);
  /// Of those that nobody has heard yet, the first that helps somebody who runs.
  static Steps InTheRun();
  /// What a step says.
  static std::string TextOf(const Excel::Tutorial& step);
  /// Whether the condition of a step holds, also of one that speaks of no defeat. Without one it does.
  static bool Helps(const Excel::Tutorial& step);
  static bool IsKnown(std::string_view condition);  ///< as `value` names it

  /// The panel of the step is open: it shows what was spoken of.
  static void Opened(const Excel::Tutorial& step);

  struct Condition {
    bool (*holds)();
    std::string (*text)(const std::string& said) = nullptr;  ///< what was said, with the names of the moment in it
    void (*opened)() = nullptr;

    Condition(std::string_view name, bool (*holds)(), std::string (*text)(const std::string& said) = nullptr,
              void (*opened)() = nullptr);
  };
};
