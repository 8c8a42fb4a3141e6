/*
 * Finds what an entry of the options screen shows in a constant table.
 */
#include "game/services/options/OptionToggle.h"

const OptionbtnAttribute* AttributeOf(OptionToggle entry) {
  using Text = Excel::LanguageEnum;
  // The rows stand in the order of OptionToggle, so a new entry needs its row at the same place.
  // Static storage keeps the returned pointers valid.
  static constexpr OptionbtnAttribute all[] = {
      {Text::UI_Option_Btn_01, Text::none, ""},     {Text::UI_Option_Btn_02, Text::none, ""},
      {Text::UI_Option_Btn_03, Text::none, ""},     {Text::UI_Option_Btn_05, Text::UI_Option_AddText_01, ""},
      {Text::OptionText_SleepMode, Text::none, ""}, {Text::UI_Option_Btn_06, Text::UI_Option_AddText_02, ""},
      {Text::UI_Option_Btn_07, Text::none, ""},     {Text::none, Text::UI_Option_AddText_05, ""},
      {Text::none, Text::UI_Option_Btn_12, ""},     {Text::none, Text::UI_ETC_191, "Icon_Basic_Answer"},
      {Text::none, Text::UI_ETC_204, "icon_Cafe"},  {Text::none, Text::UI_Option_AddText_03, "Icon_Basic_Facebook"},
      {Text::none, Text::UI_Option_AddText_03, ""}, {Text::UI_ETC_424, Text::none, ""},
      {Text::none, Text::UI_ETC_384, ""},
  };
  // Entries count from 1 and the table from 0: Bgm (1) is at place 0, Save (15) at place 14. The
  // blank entry gives -1 and so a null pointer, as does a number above 15.
  int place = int(entry) - 1;
  return place >= 0 && place < int(std::size(all)) ? &all[place] : nullptr;
}
