/*
 * Lists the blessings in the dungeon's ActiveBuffs, one row for each id, and beside them sums up
 * what they do together. InitChild() fills the rows, making new ones only when those from an
 * earlier opening run out, and then writes the texts of Effects() to the labels by position. Both
 * read the same map of ids and counts, but Effects() needs no panel, so others can call it.
 */
#include "game/infinity/screens/QX_InfinituDGBuffListPanel.h"

#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/core/MyExtensions.h"
#include "game/core/text/FormatText.h"
#include "game/infinity/InfinityDGControl.h"
#include "game/infinity/InfinityTables.h"
#include "game/infinity/tiles/QX_InfinityDGBuffCard_tem.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_InfinityDGSkillSlot_tem);
REGISTER_COMPONENT(QX_InfinituDGBuffListPanel);

using Excel::InfDungeonBuff;
using Excel::SheetList;
using Text = Excel::LanguageEnum;

void QX_InfinityDGSkillSlot_tem::SetData(int buffIdx, int count) {
  auto* buff = SheetList::Inst->dic_InfDungeonBuff->TryGetValue(buffIdx);
  // An id without a row in the table hides the slot instead of leaving the former blessing's texts
  // in it.
  node().setActive(buff);
  if (!buff) return;
  MyExtensions::SetNewImg(*IconSprite, buff->BuffIconAtlas, buff->BuffIconName);
  CountLabel->setText(fmt::format("x{}", count));
  NameLabel->setText(buff->BuffName);
  DescLabel->setText(QX_InfinityDGBuffCard_tem::Description(*buff));
}

std::vector<std::string> QX_InfinituDGBuffListPanel::Effects() {
  constexpr std::size_t kinds = 12;
  std::vector<float> sums(kinds);
  auto share = [](float sum) { return FormatText("{0:0.##}%", sum * 100); };
  auto format = [](Text text, float sum) {
    return FormatText(LocalizationUI::GetUiText(text), FormatNumber(sum, "0.##"));
  };
  for (auto& [id, count] : Account::Inst->InfinityDG->ActiveBuffs) {
    auto* buff = SheetList::Inst->dic_InfDungeonBuff->TryGetValue(id);
    // A type outside this range has no place in sums and would write beyond it.
    if (!buff || buff->BuffType < 1 || buff->BuffType > InfDungeonBuff::ResetCooltimes) continue;
    // Those for the second skill have a place of their own, and move the rest.
    bool isSecond = buff->BuffType == InfDungeonBuff::Cooltime && int(buff->Parameter(0)) == 2;
    // Types before Cooltime go down by one, so type 1 lands at 0. Cooltime itself takes two
    // places: Cooltime - 1 for the first skill and Cooltime for the second. Later types keep their
    // number. A new type needs a larger kinds, since the index is not checked.
    auto place = std::size_t(buff->BuffType) - (buff->BuffType > InfDungeonBuff::Cooltime || isSecond ? 0 : 1);
    // For these types the amount is the second parameter; with Cooltime the first one tells which
    // skill is meant. The other types have their amount in the first.
    bool isSecondParameter =
        buff->BuffType >= InfDungeonBuff::ShotOnHeroes && buff->BuffType <= InfDungeonBuff::Cooltime;
    // ResetCooltimes has no amount, only the number of blessings counts. Otherwise a parameter of
    // 0.1 held twice adds 0.2, which share() shows as 20%.
    sums[place] += buff->BuffType == InfDungeonBuff::ResetCooltimes
                       ? float(count)
                       : buff->Parameter(isSecondParameter ? 1 : 0) * float(count);
  }
  std::vector<std::string> texts(kinds);
  for (std::size_t i = 0; i < kinds; i++) {
    if (sums[i] == 0) continue;
    switch (i) {
      case 1:
      case 3:
      case 4:
        texts[i] = format(Text::InfDungeon_UTC_030, sums[i]);
        break;
      case 5:
        texts[i] = format(Text::InfDungeon_UTC_031, sums[i]);
        break;
      case 10:
        texts[i] = FormatText("{0:0.##}{1}", sums[i], LocalizationUI::GetUiText(Text::UI_StatName_063));
        break;
      case 11:
        texts[i] = FormatText("x{0:0.##}", sums[i]);
        break;
      default:
        texts[i] = share(sums[i]);
    }
  }
  return texts;
}

void QX_InfinituDGBuffListPanel::InitChild(const PanelData&) {
  if (!Account::isSetInst()) return;
  std::size_t at = 0;
  for (auto& [id, count] : Account::Inst->InfinityDG->ActiveBuffs) {
    if (at == uiScrollList.size()) {
      Node* made =
          world().part<Templates>().make("UI/InfinityDungeon/SubModule/Item_InfinityDGBlessing", &ScrollGrid->node());
      // A template that could not be made still takes its place as an empty reference, so that at
      // and the list's size stay in step.
      uiScrollList.emplace_back(made ? made->get<QX_InfinityDGSkillSlot_tem>() : nullptr);
    }
    if (auto& row = uiScrollList[at++]) row->SetData(id, count);
  }
  NothingLabel->setActive(at == 0);
  // Rows left from an opening with more blessings are hidden and kept for later.
  for (; at < uiScrollList.size(); at++)
    if (uiScrollList[at]) uiScrollList[at]->node().setActive(false);
  ScrollGrid->arrange();
  ScrollView->invalidateBounds();
  ScrollView->resetPosition();
  auto effects = Effects();
  // Labels without an effect, or beyond the last kind, show a dash.
  for (std::size_t i = 0; i < EffectLabel.size(); i++)
    EffectLabel[i]->setText(i < effects.size() && !effects[i].empty() ? effects[i] : "-");
}
