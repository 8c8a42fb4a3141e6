#pragma once
#include "engine/widgets/Label.h"
#include "game/core/Prelude.h"

class Character;

/// One value of a hero, now and with the next grade, if there is one.
class QX_UnitStatus : public Component {
 public:
  enum Status : int { Grade = 0, Atk = 1, def = 2, HP = 3 };

  void SetUnitGradeStatus(const Character& hero);
  void BlankAllText();

 private:
  void Show(std::string title, std::string present, std::string upgrade, std::string added);

  LINK(Label, LB_Title);
  LINK(Label, LB_Present);
  LINK(Label, LB_Upgrade);
  LINK(Label, LB_New);
  LINK(Node, Arrow);  ///< from the one to the other
  SETTING(int, type, Grade);
};
