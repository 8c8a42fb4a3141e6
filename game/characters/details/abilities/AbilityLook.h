/*
 * Declares the widget that shows one ability with its value and grade, and static helpers that
 * give the number and the grade's name without a widget.
 */
#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Widget.h"
#include "game/core/Prelude.h"

namespace Excel {
struct AbilityPassiveList;
}

/// An ability with its grade: <use id="look" path="UI/Details/AbilityLook"/>
class AbilityLook : public Component {
 public:
  /// `isRoundedUp`: 7.1 % shows as 8, else as 7.
  void Show(const Excel::AbilityPassiveList& row, bool isRoundedUp);
  static int Number(const Excel::AbilityPassiveList& row, bool isRoundedUp);
  static std::string GradeName(int grade);

 private:
  LINK(Label, AbilityDesc);
  LINK(Widget, GradeBgSpr);
  LINK(Label, GradeLabel);
  // Grade 1 takes Grade_01, grade 5 takes Grade_05, for the description and the background alike;
  // white is the default.
  SETTING(Color, Grade_01, Color::white());
  SETTING(Color, Grade_02, Color::white());
  SETTING(Color, Grade_03, Color::white());
  SETTING(Color, Grade_04, Color::white());
  SETTING(Color, Grade_05, Color::white());
};
