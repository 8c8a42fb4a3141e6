#pragma once
#include "engine/widgets/Label.h"
#include "game/ui/BasePanel.h"
#include "game/ui/lists/QX_Game_TabList.h"

/// The infinity dungeon's frame: its tabs, and what is left of the week. Way and ranking are panels of their own, which
/// it opens and closes.
class QX_InfinityDGLobbyPanel : public BasePanel {
 public:
  QX_InfinityDGLobbyPanel() { EventTypeList = {GameEventType::GAMEINFO_TAP}; }
  void InitChild(const PanelData& data) override;
  void ChildHandleGameEvent(GameEvent& ge) override;
  void update() override;
  void EndPanel() override;
  bool ignoreVolumeDown() const override { return true; }
  void OnClickCloseBtn();  ///< back to the menu of modes
  CLICK(QX_InfinityDGLobbyPanel, OnClickCloseBtn);

  /// For what lies on it: the back key leaves the whole dungeon. False when it is not open.
  static bool Leave();

 private:
  void RefreshUIMenuAll();

  LINK(QX_Game_TabList, TabList);
  LINK(Label, RemainTimeLable);
  std::int64_t _remainTimeCnt = 0;  // the second that shows
  bool explainsItself = false;      // as soon as the way shows
};
