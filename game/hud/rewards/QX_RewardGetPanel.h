#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/core/OrderedMap.h"
#include "game/hud/rewards/opening/QX_RewardItemInfo.h"
#include "game/tables/RewardItem.h"
#include "game/ui/BasePanel.h"

class ConfirmBtnControl;
namespace Excel {
enum class LanguageEnum : int;
}

/// Gives rewards and shows what they are:
///
///   QX_RewardGetPanel::ViewRewardPopup({{int(REWARD_TYPE::GOLD), 0, 500}}, "", "");
class QX_RewardGetPanel : public BasePanel {
 public:
  /// Rewards from several sources, added up: by kind, then by id, in the order in which they came.
  using RewardKeyList = OrderedMap<int, OrderedMap<int, RewardItem>>;

  /// `icon`: the box that they were in ("Icon_GradeFixBox03"), which is then opened card by card; else empty.
  /// `title`: the key of a text, or the text itself; empty for the usual one.
  static void ViewRewardPopup(std::vector<RewardItem> rewards, const std::string& icon, const std::string& title);
  /// Only shows what somebody has given before.
  static void ShowRewardPopup(std::vector<RewardItem> rewards, const std::string& icon, const std::string& title);
  static void AppendRewardList(RewardKeyList& list, const RewardItem& item);
  static void AppendRewardList(RewardKeyList& list, const std::vector<RewardItem>& items);
  /// False for an empty list. `isCustomView`: it is only given, and stays as it is.
  static bool RewardGetComplete(RewardKeyList& list, const std::string& icon, bool isCustomView);

  void ChangeTitleLabel(Excel::LanguageEnum languageEnum);
  void ChangeTitleLabel(const std::string& title);
  void SetRewardList(const std::vector<RewardItem>& rewards);

  void InitChild(const PanelData& data) override;
  void EndPanel() override;
  void ChildClearObj() override;

 private:
  void ShowNewcomer(const std::vector<RewardItem>& rewards);
  void ResetPosition();
  Routine ResetAgain();

  LINK(Label, TitleLabel);
  LINK(ScrollView, scrollView);
  LINK(QX_RewardItemInfo, rewardInfo);
  LINK(ConfirmBtnControl, btn);
  LINK(Widget, newcomer);
  LINK(Sprite, newcomerLand);
  LINK(Sprite, newcomerFigure);
  LINK(Label, newcomerName);
  SETTING(Vec2, ScaleControl, (Vec2{0.8f, 0.8f}));  ///< of the rewards when there are many
  bool isEarnLegend = false;                        // a weapon of the best grades is among them
};
