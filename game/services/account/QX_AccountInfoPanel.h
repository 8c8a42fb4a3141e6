#pragma once
#include <vector>

#include "engine/widgets/Label.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/ui/BasePanel.h"

namespace Excel {
struct AccountData;
}

/// A line about the account: a stat, or something that it has reached.
class QX_AccountText : public Component {
 public:
  void RefrshInfo(const Excel::AccountData& row);  ///< shows this one from now on
  void RefrshInfo();

 private:
  std::string SetStatus(const Excel::AccountData& row) const;
  LINK(Label, Title);
  LINK(Label, LB_Present);
  int accountData = 0;  // its row
};

/// Lines under a title.
class QX_AccountCategory : public Component {
 public:
  using Rows = std::vector<const Excel::AccountData*>;
  void CreateData(std::vector<Ref<QX_AccountText>>& lines, const QX_AccountText& origin, const Rows& rows);

 private:
  LINK(Arrangement, StatusTable);
  LINK(Label, CategoryName);
};

/// What the account has reached, and what it gives the player.
class QX_AccountInfoPanel : public BasePanel {
 public:
  void InitChild(const PanelData& data) override;
  void OnClickIdCopy();
  CLICK(QX_AccountInfoPanel, OnClickIdCopy);
  void OnDestroyed() override { AccountTextList.clear(); }

 private:
  void ShowBonus(float rate, float most, int level, Label& now, Label& next, Node& arrow);
  void CreateLines();
  void Reposition();
  Routine RepositionAgain();

  LINK(Label, LB_PlayerID);
  LINK(Node, BtnTF);  ///< where it says that the id was copied
  LINK(QX_AccountText, Origin);
  LINK(QX_AccountCategory, CategorOrigin);
  LINK(engine::ScrollView, ScrollView);
  LINK(Arrangement, ScrollGrid);
  LINK(Label, AccountLvGoldPrev);
  LINK(Label, AccountLvGoldNext);
  LINK(Node, AccountLvGoldArrow);
  LINK(Node, accountLvKarmaObj);
  LINK(Label, accountLvKarmaPrev);
  LINK(Label, accountLvKarmaNext);
  LINK(Node, accountlvKarmaArrow);
  std::vector<Ref<QX_AccountText>> AccountTextList;
};
