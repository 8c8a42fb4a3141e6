/*
 * Unfolds a list of rankings under a button and reports the one picked. CreateList stores the
 * choices and the callback; a click starts Toggle, which flips TableOnOff a frame later and makes
 * the rows if there are none. A row's tap comes back through btnAction to SelectBtn, which
 * recolours the rows, closes the list and then runs ToggleChange. UnregisterGameEvent gives the
 * rows back.
 */
#include "game/ui/lists/QX_PopupList.h"

#include "engine/templates/Templates.h"
#include "game/core/Resource.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_PopupListItem);
REGISTER_COMPONENT(QX_PopupList);

const char* nameOf(RankingType type) {
  switch (type) {
    case RankingType::PVPRANKING:
      return "PVPRANKING";
    case RankingType::StageRanking:
      return "StageRanking";
    case RankingType::KingdomRanking:
      return "KingdomRanking";
    case RankingType::KingdomRankingWeekly:
      return "KingdomRankingWeekly";
  }
  return "";
}

void QX_PopupListItem::Show(RankingType type) {
  selecType = type;
  SelectLabel->setText(TextAttribute::GetDescription(type));
}

void QX_PopupListItem::SetIsEnable(bool OnOff, Color label, Color shadow) {
  btn->setEnabled(OnOff);
  SelectLabel->setColor(label);
  SelectLabel->setShadow(OnOff ? Color::clear() : shadow);
}

void QX_PopupList::UpdateAllInfo() {
  TableOnOff = false;
  call = {};
  Show();
}

void QX_PopupList::Show() {
  tableOption->node().setActive(TableOnOff);
  Bg->setActive(TableOnOff);
}

void QX_PopupList::CreateList(std::vector<RankingType> types, RankingType FirstSelectKey,
                              std::function<void(RankingType)> chosen) {
  SelectLabelList = std::move(types);
  LastSlecType = FirstSelectKey;
  ToggleChange = std::move(chosen);
  btnLabel->setText(TextAttribute::GetDescription(LastSlecType));
}

void QX_PopupList::OnClick() {
  if (!call) call = start(Toggle());
}

Routine QX_PopupList::Toggle() {
  co_await nextFrame();
  TableOnOff = !TableOnOff;
  // Rows made at one opening serve the next ones too. The current choice is made disabled, so it
  // shows but cannot be picked.
  if (TableOnOff && BtnList.empty())
    for (RankingType type : SelectLabelList) CreateBtn(type, type != LastSlecType);
  Show();
  tableOption->arrange();
}

void QX_PopupList::CreateBtn(RankingType type, bool enabled) {
  Node* made = Resource::LoadResource(OriginItem, ResourceState::PoolObject, &tableOption->node());
  auto* row = made ? made->get<QX_PopupListItem>() : nullptr;
  if (!row) return;
  // The row already hangs under the table and is counted, so the first one becomes
  // "001_PVPRANKING".
  made->rename(fmt::format("{:03}_{}", tableOption->node().children().size(), nameOf(type)));
  BtnList.emplace_back(row);
  row->Show(type);
  row->btnAction = [this](QX_PopupListItem& chosen) { SelectBtn(chosen); };
  row->SetIsEnable(enabled, enabled ? EnableColor : DisableColor, ShadowColor);
}

void QX_PopupList::SelectBtn(QX_PopupListItem& chosen) {
  if (call) return;
  for (auto& row : BtnList) {
    bool enabled = row != &chosen;
    row->SetIsEnable(enabled, enabled ? EnableColor : DisableColor, ShadowColor);
  }
  LastSlecType = chosen.selecType;
  btnLabel->setText(TextAttribute::GetDescription(LastSlecType));
  TableOnOff = false;
  Show();
  // Runs a copy: the callback may call CreateList, which replaces ToggleChange while it is still
  // running.
  if (auto run = ToggleChange) run(LastSlecType);
}

void QX_PopupList::UnregisterGameEvent() {
  call = {};
  // BtnList is emptied before the first release, so the next opening makes its rows anew.
  for (auto& row : std::exchange(BtnList, {}))
    if (row) Resource::Release(&row->node());
}
