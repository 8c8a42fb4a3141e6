#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/run/screens/RunStageInfo.h"
#include "game/ui/BasePanel.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// A road on the map: in colour while it is open, grey with its days otherwise.
class RunAreaTab : public Component {
 public:
  void Show(int area, bool isChosen);
  std::function<void()> onChosen;
  void OnClick() { onChosen ? onChosen() : void(); }
  CLICK(RunAreaTab, OnClick);

 private:
  LINK(Sprite, TabIcon);
  LINK(Sprite, TabEmblem);
  LINK(Label, TabName);
  LINK(Label, TabState);
  LINK(Node, TabBgSelect);
};

/// The map of the run mode: five areas, what waits in each, and the way in.
class QX_StageMapSeason2 : public BasePanel {
 public:
  void SelectRegionTab(int areaID);
  void OnClick_PlayCartoon();
  CLICK(QX_StageMapSeason2, OnClick_PlayCartoon);

  bool ignoreVolumeDown() const override { return true; }
  void created() override;
  void InitChild(const PanelData& data) override;
  void update() override;
  /// "Time left 50:00:00", or the days on which it opens, with colours. `calendar` says whose days they are.
  static std::string StateOf(int area, std::string_view calendar = {});

 private:
  void OnClick_ConfirmBtn();
  void ShowSkills();

  LINKS(RunAreaTab, tab);
  LINK(Label, RegionName);
  LINK(Label, RemainTimeLabel);
  LINK(Sprite, BossImage);
  LINK(Label, BossTitle);
  LINK(Label, BossDesc);
  LINKS(Sprite, RewardSkill);
  LINK(RunStageInfo, stageInfo);
  LINK(ConfirmBtnControl, ConfirmBtn);

  int selectAreaID = 1;
  std::int64_t shownSecond = 0, shownDay = 0;
};
