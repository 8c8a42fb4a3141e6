#pragma once
#include <map>
#include <vector>

#include "game/tables/sheets/CustomDic.h"
#include "game/tables/texts/LocalizeString.h"

class MenuNotifi;

namespace Excel {

/// A step of the tutorial, or a menu entry that stays locked until a stage is cleared.
struct Tutorial {
  COLUMNS((int, ID), (std::uint32_t, Type), (int, stageId), (int, viewStageStartOrEnd), (std::string, Target),
          (LocalizeString, Text), (float, TouchDelay), (std::string, value), (std::string, TextObj),
          (std::string, TextObjImg), (std::string, Value2), (std::string, LayerDepth))
};

class TutorialDic : public CustomDic<int, Tutorial> {
 public:
  enum class Status : std::uint32_t {
    Touch = 0,
    Stay = 1,
    UILock = 2,  ///< never shown
    PCLose_Touch = 4,
    PCLose_Stay = 5,
    Receive_Reward = 6,
    Popup_Open = 9,
    Call_Event = 10,
    Popup_Close = 11,
    Boss_Appear = 12,
  };
  static bool Is(const Tutorial& step, Status kind) { return step.Type == std::uint32_t(kind); }

  /// The steps that the player has not done yet, in the order of the sheet.
  static inline std::vector<const Tutorial*> TutorialSheet;
  void InitTutorialList(const MenuNotifi& done) const;
};

}  // namespace Excel
