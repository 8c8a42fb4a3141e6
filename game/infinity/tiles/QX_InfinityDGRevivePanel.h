#pragma once
#include <array>
#include <vector>

#include "engine/widgets/Label.h"
#include "engine/widgets/controls/Arrangement.h"
#include "game/infinity/screens/QX_InfinityDGTeamSettingBig_tem.h"
#include "game/infinity/tiles/InfinityTilePanel.h"
#include "game/ui/parts/ConfirmBtnControl.h"

/// A shrine: its light runs over the fallen, and brings back whom it stops on. Who may be chosen is remembered on this
/// device until the player goes on, so that nobody draws others by closing it.
class QX_InfinityDGRevivePanel : public InfinityTilePanel {
 public:
  static constexpr std::size_t MostCandidates = 5;

  void InitChild(const PanelData& data) override;
  void update() override;
  static void DeleteSaveList();

 private:
  std::vector<int> Candidates();
  void ShowSelecticon(std::size_t index);
  void OnClick_Ok();
  void SelectSlotUnitRevive(std::size_t index);

  LINK(Arrangement, BigProtGrid);
  LINKS(QX_InfinityDGTeamSettingBig_tem, BigPortraits);
  LINK(Node, SelectIconSprite);
  LINK(Label, InfoLabel);
  LINK(ConfirmBtnControl, ConfirmOkBtn);
  LINK(ConfirmBtnControl, ConfirmClosedBtn);
  SETTING(float, lightHeight, 150);  ///< above the one on whom it falls
  float _tileHealRate = 1;
  std::vector<int> _showDeathUnits;

  // The light as it runs: how long it stays grows in three stages.
  bool _isPlayRandom = false;
  float stepTime = 0, delay = 0, gone = 0;
  std::array<float, 2> slower{};
  std::size_t _selectSlotIndex = 0;
};
