#pragma once
#include "game/ui/BasePanel.h"

/// The main screen over the battle, on the road and in the run mode. It is only the frame: each section and each widget
/// in it listens to the event bus by itself, so whatever is added to its template works without it.
///
///   the road and its boss     QX_AssetPanelTop.h
///   badges and menus          QX_AssetPanelCorners.h, ../guildraid/result/QX_AssetPanelLeftTop.h
///   skills, rising heroes     QX_AssetPanelBottom.h
///   taps                      QX_AssetPanel_TouchAttack.h
///   boosts and turbo          boosts/, ../shop/buffs/QX_AssetBuffList.h, ../stage/QX_AssetPaneTurboMode.h
class QX_AssetPanel : public BasePanel {
 public:
  void InitChild(const PanelData& data) override;
};
