#pragma once
#include <vector>

#include "engine/widgets/Label.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/core/Prelude.h"
#include "game/tables/heroes/Stats.h"

class AppDataPc;

/// One stat: his own value, what comes on top, and both together.
class QX_LeftInfoDetailItem : public Component {
 public:
  void SetCharacterInfo(App::Enum::STATS stat, const AppDataPc& record);

 private:
  LINK(Label, StatName);
  LINK(Label, Present);
  LINK(Label, Upgrade);
  LINK(Label, Total);
};

/// All that a hero is worth, stat by stat: <use id="DetailCharacterInfo" path="UI/Details/StatList"/>
class QX_LeftInfoDetail : public Component {
 public:
  void SetCharacterInfo(const AppDataPc& record);
  void destroyed() override { rows.clear(); }

 private:
  LINK(ScrollView, statScroll);
  LINK(Arrangement, GridView);
  std::vector<Ref<QX_LeftInfoDetailItem>> rows;
};
