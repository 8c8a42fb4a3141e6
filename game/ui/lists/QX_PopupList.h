/*
 * Declares a drop-down choice of rankings and the rows it is made of. The owner calls CreateList
 * before the first click, since that sets both the choices and the callback. A row knows nothing
 * of its list: it passes itself to btnAction, and the list reads selecType from it.
 */
#pragma once
#include <functional>
#include <vector>

#include "engine/widgets/Label.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/Button.h"
#include "game/core/events/GameEventHandler.h"
#include "game/ui/lists/RankingType.h"

/// A row of the list.
class QX_PopupListItem : public Component {
 public:
  std::function<void(QX_PopupListItem&)> btnAction;
  RankingType selecType = RankingType::PVPRANKING;
  void Show(RankingType type);
  void SetIsEnable(bool OnOff, Color label, Color shadow);
  void OnClickTap() {
    if (auto run = btnAction) run(*this);
  }
  CLICK(QX_PopupListItem, OnClickTap);

 private:
  LINK(Label, SelectLabel);
  LINK(Button, btn);
};

/// A button that opens a list of rankings to choose from.
class QX_PopupList : public GameEventUpdate {
 public:
  void CreateList(std::vector<RankingType> types, RankingType FirstSelectKey, std::function<void(RankingType)> chosen);
  void OnClick();
  CLICK(QX_PopupList, OnClick);

  void UpdateAllInfo() override;
  void UnregisterGameEvent() override;
  // Drops the references without releasing the rows; giving them back is left to
  // UnregisterGameEvent.
  void destroyed() override { BtnList.clear(); }

 private:
  static constexpr const char* OriginItem = "UI/UIContent/Item_RankingTab";
  Routine Toggle();
  void CreateBtn(RankingType type, bool enabled);
  void SelectBtn(QX_PopupListItem& row);
  void Show();

  LINK(Node, Bg);
  LINK(Label, btnLabel);
  LINK(Arrangement, tableOption);
  SETTING(Color, ShadowColor, Color::white());
  SETTING(Color, EnableColor, Color::white());
  SETTING(Color, DisableColor, Color::black());
  std::vector<Ref<QX_PopupListItem>> BtnList;
  std::vector<RankingType> SelectLabelList;
  // The current choice: its text stands on the button, and CreateBtn disables its row.
  RankingType LastSlecType = RankingType::PVPRANKING;
  std::function<void(RankingType)> ToggleChange;
  // The Toggle under way. While it is set, further clicks and row taps are ignored.
  RoutineHandle call;
  bool TableOnOff = false;
};
