#pragma once
// Buttons of the menus, which open a panel by its id:
//
//   <use path="UI/Parts/MenuButton" class="btnOpenPopupTutorial" openPanelId="QX_ShopPanel"/>
#include <optional>
#include <string>
#include <vector>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/core/Prelude.h"
#include "game/core/events/Hearings.h"
#include "game/ui/PanelData.h"
#include "game/ui/UI_PANEL.h"
#include "game/ui/lists/TabItemList.h"

namespace Excel {
struct Tutorial;
}

class btnOpenPopup : public Component {
 public:
  const std::string& GetPanelIDStr() const { return openPanelId; }
  void OnClickBtn();

  void created() override;
  void enabled() override;

 protected:
  virtual void CallShowPanel(UI_PANEL panel, const PanelData& data);
  SETTING(std::string, openPanelId, "");

 private:
  Routine Open();
  std::optional<UI_PANEL> GetPanelId;
  RoutineHandle opening;
};

/// Says what it is about, instead of opening, as long as the tutorial has not come there.
class btnOpenPopupLock : public btnOpenPopup {
 protected:
  void CallShowPanel(UI_PANEL panel, const PanelData& data) override;

 private:
  SETTING(std::string, openTapId, "");
  SETTING(bool, useParam, false);  ///< hands the tab to the panel
  std::optional<TabItemList> GetTapId;
};

/// The same, and grey until then.
class btnOpenPopupTutorial : public btnOpenPopup {
 public:
  /// What the tutorial says about a panel or a tab, by its name.
  enum Lock {
    OtherMode = -1,  ///< locks count in the main stage only
    None = 0,
    Locked = 1,  ///< until the stage of the step is cleared
    Passed = 2,
  };
  /// `step`: the one that locks it. A step that is passed is also marked as done, so that it never locks again, unless
  /// SendMenuNotifi is false.
  static Lock FindTutorialNotifi(std::string_view TargetName, const Excel::Tutorial*& step, bool SendMenuNotifi);
  /// The first step still to come that locks a target or, with isValue2, is about it.
  static const Excel::Tutorial* FindTutorialData(std::string_view TargetName, bool isValue2);
  /// The steps that the player is owed before a stage: those to be shown now, and those for the end of its wave.
  static bool FindTutorialData(int stageNo, std::vector<const Excel::Tutorial*>& list,
                               std::vector<const Excel::Tutorial*>& WaveEnd);
  static void sendMenuNotifi(const Excel::Tutorial* step);

  void enabled() override;
  void disabled() override;
  void destroyed() override { sprites.clear(), labels.clear(); }

 protected:
  void CallShowPanel(UI_PANEL panel, const PanelData& data) override;

 private:
  void OpenTutorialBtn(GameEvent&) { BtnIconImgControl(); }
  void BtnIconImgControl();
  Hearings untilOpen{{GameEventType::ASSETPANEL_STAGE, {this, &btnOpenPopupTutorial::OpenTutorialBtn}}};
  std::vector<Ref<Sprite>> sprites;  // that are grey
  std::vector<Ref<Label>> labels;    // that only the lock hides
};

/// On a menu button: the shortcut to the daily quest, which decides by itself what it opens.
class DailyQuestShortCut {
 public:
  virtual ~DailyQuestShortCut() = default;
  virtual void OnclickOpenDailyQuest() = 0;
};
