/*
 * Fills the display over a fight in the infinity dungeon and keeps it current. InitChild finds the
 * running battle and writes once what does not change: name, flag, cards and debuffs. After that
 * the clock is read on each update, while health, barrier and the debuff banner follow events.
 * Without a battle of this kind Manager stays null, and the methods that run later check for that
 * before they use it.
 */
#include "game/infinity/battle/QX_InfinityAssetPanel.h"

#include <algorithm>
#include <cmath>

#include "engine/templates/Templates.h"
#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/AppDataPc.h"
#include "game/core/MyExtensions.h"
#include "game/core/text/FormatText.h"
#include "game/infinity/InfinityDGControl.h"
#include "game/infinity/InfinityTables.h"
#include "game/infinity/battle/MainBattle_Infinity.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/UICtrl.h"

REGISTER_COMPONENT(QX_InfinityAssetPanel);

using Excel::InfDungeonDebuff;
using Excel::InfDungeonTile;
using Excel::SheetList;
using Text = Excel::LanguageEnum;

void QX_InfinityAssetPanel::InitChild(const PanelData& data) {
  BattleDisplay::InitChild(data);
  // Stands like this until UNIT_UPDATE_TOTAL_HP brings a real part.
  guageEffect->ClearMaxGuagePosition();
  Manager = dynamic_cast<MainBattle_Infinity*>(MainBattle::Inst.get());
  if (!Manager) return;
  const InfinityDGControl& dungeon = *Account::Inst->InfinityDG;
  const InfDungeonTile& tile = Manager->Tile();
  // The one being fought, counted from those already beaten: with four on record it says 5.
  CKLevel->setText(
      fmt::format("{}{}", LocalizationUI::GetUiText(Text::UI_Character_004), dungeon.StageRecordCount() + 1));
  CKName->setText(LocalizationUI::GetUiText(tile.Monster_Name));
  flagSprite->setPicture(tile.Monster_Flag);
  ActiveBuffObj->setActive(dungeon.ActiveBuffs.size() > 0);
  ActiveBuffLabel->setText(std::to_string(dungeon.ActiveBuffs.size()));
  // Goes by the size of the barrier and not by what is left, so one broken in an earlier attempt
  // still shows, as broken.
  barrier->setActive(Manager->MaxCountShieldValue > 0);
  ShowBarrier(Manager->RemainCountShieldValue);
  ShowDebuffs();
  // Puts the time in place before the first frame is seen.
  update();
}

/// In the corner, and once as a banner over the heroes, while the monsters pose.
void QX_InfinityAssetPanel::ShowDebuffs() {
  const InfDungeonTile& tile = Manager->Tile();
  std::string all;
  std::size_t shown = 0;
  // Types and parameters are two lists read in step; what one has beyond the other is ignored.
  for (std::size_t i = 0; i < std::min(tile.Debuff_Type.size(), tile.DebuffParameter.size()); i++) {
    int type = tile.Debuff_Type[i];
    auto* row = SheetList::Inst->dic_InfDungeonDebuff->TryGetValue(type);
    // An unknown type takes no line, and as shown does not move on, it leaves no gap either.
    if (!row) continue;
    float by = tile.DebuffParameter[i];
    // For a share, 0.1 becomes "-10%", but for lightning 0.2 becomes "20%" without the minus.
    // Other values are written as whole numbers with a unit from the texts.
    std::string value = InfDungeonDebuff::IsShare(type)
                            ? FormatText("{0}{1}%", type == InfDungeonDebuff::Thunder ? "" : "-", std::lrint(by * 100))
                            : fmt::format("{:.0f}{}", by, LocalizationUI::GetUiText("UI_Character_024"));
    std::string name = row->DebuffStatName;
    all += fmt::format("{}[FF5500]{} [F1F840]{}", all.empty() ? "" : "\n", name, value);
    // A line is made only when there are too few, and one that exists is filled again.
    if (shown == debuffs.size()) {
      Node* made = world().part<Templates>().make("UI/UIContent/Item_InfinityDebuff", &debuffTable->node());
      // A template that fails still adds an empty entry. Without it, shown would run ahead of the
      // list and the index below would leave it.
      debuffs.emplace_back(made ? made->get<IconText>() : nullptr);
    }
    if (auto& line = debuffs[shown++])
      line->SetIconAndLabel(row->DebuffIconAtlas, row->DebuffIconName, fmt::format("{} [F1F840]{}", name, value));
  }
  debuffTable->arrange();
  if (all.empty()) return;
  buffLbCenter->setText(std::move(all));
  buffLbBubble->setText(tile.BuffEncounterMainText);
  buffCharacterSprite->setPicture(tile.BuffEncounterImgPath);
  ShowWhomItHits();
}

void QX_InfinityAssetPanel::ShowWhomItHits() {
  // Both the count and the next free face, so the faces fill from the front without gaps.
  std::size_t shown = 0;
  for (int id : Account::Inst->InfinityDG->TeamSetUnits) {
    Character* hero = Account::Inst->characters->TryGetValue(id);
    // Empty places of the team find no hero and are passed over, as are heroes beyond the last
    // face.
    if (!hero || !hero->Tag || shown == hitFaces.size()) continue;
    int type = InfDungeonDebuff::SecondCooltime + int(hero->GetTribe());  // the lands' own, in the order of the lands
    if (std::ranges::count(Manager->Tile().Debuff_Type, type) == 0) continue;
    MyExtensions::SetNewImg(*hitFaces[shown], "Atlas/Portrait01/Face01", hero->Tag->PlayerSheet->CharacterIcon_m);
    hitFaces[shown++]->node().setActive(true);
  }
  // The faces that were not needed are hidden, or they would keep an earlier picture.
  for (; shown < hitFaces.size(); shown++) hitFaces[shown]->node().setActive(false);
}

void QX_InfinityAssetPanel::update() {
  BattleDisplay::update();
  if (!Manager) return;
  const BattleClock& clock = Manager->Clock();
  limitTimeSlide->setAmount(clock.Part());
  LB_Time->setText(clock.Text());
}

void QX_InfinityAssetPanel::ChildHandleGameEvent(GameEvent& ge) {
  if (ge == GameEventType::UNIT_UPDATE_COUNT_BARRIER) {
    if (Manager) ShowBarrier(Manager->RemainCountShieldValue);  // other units have barriers of their own
    return;
  }
  if (ge == GameEventType::INFINITY_ENTER_PRODUCTION) {
    // With no debuff lines the banner has nothing to say and is not started.
    if (!debuffs.empty() && ge.ReadInt() == int(MainBattle_Infinity::Entry::monstersPose))
      buffAnim->setTrigger("AppearBuff");
    return;
  }
  // What is left is the total health. False means that no part follows, and the gauge goes back to
  // its starting state.
  if (!ge.ReadBool()) return guageEffect->ClearMaxGuagePosition();
  // Read into a variable first: the values must be taken in the order they were sent, and C++ does
  // not fix the order in which arguments are evaluated.
  float part = ge.ReadFloat();
  guageEffect->SetGuagePosition(part, ge.ReadString());
}

/// A red one throws blows back.
void QX_InfinityAssetPanel::ShowBarrier(int blows) {
  // Picked by two yes-or-no answers: the row says whether blows are thrown back, the column
  // whether any are left to take. A plain barrier at 0 gets [0][0], the broken icon.
  constexpr const char* shields[][2] = {{"Icon_shield_Broken", "Icon_Shield"},
                                        {"Icon_shield_Broken_R", "Icon_Shield_R"}};
  shieldIconSprite->setPicture(shields[Manager->Tile().Monster_Buff_Reflect != 0][blows > 0]);
  countBarrierGuageEffect->SetActive(blows > 0);
  // With 3 of 10 left the gauge stands at 0.3 and reads "x3". At 0 it is switched off and nothing
  // is divided, which matters on a tile whose maximum is 0 too.
  if (blows > 0)
    countBarrierGuageEffect->SetGuagePosition(float(blows) / float(Manager->MaxCountShieldValue),
                                              fmt::format("x{}", blows));
}

void QX_InfinityAssetPanel::OnClick_ActiveBuffList() { UICtrl::Inst->ShowPanel(UI_PANEL::QX_InfinituDGBuffListPanel); }

BattleDisplay::Question QX_InfinityAssetPanel::LeaveQuestion() const {
  return {Text::InfDungeon_UTC_014, Text::NoticeTitle};
}

/// Only the monsters' wounds stay.
void QX_InfinityAssetPanel::Leave() {
  // Goes through all heroes of the account, not just the team, and before the base class leaves
  // the battle.
  for (auto& [id, hero] : *Account::Inst->characters) hero->ResetSkillDate(SceneList::GrayScreen);
  FireBaseStorageControl::UpdateFlagSet();
  BattleDisplay::Leave();
}
