/*
 * Draws the state of a running roulette battle. Events set the gauge or refresh the title, while
 * update() reads the clock, the hero's place and his debuffs. The progress f is kept between
 * updates, so the marker stays where it was while the battle is not in its BATTLE state, and a
 * refresh of the dungeon info sends it back to the start.
 */
#include "game/dungeons/roulette/QX_DungeonMainPanel.h"

#include <algorithm>
#include <cmath>

#include "game/account/Account.h"
#include "game/battle/party/TouchAttack.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/text/FormatText.h"
#include "game/dungeons/roulette/MainBattle_RouletteDungeon.h"
#include "game/tables/Buffs.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

REGISTER_COMPONENT(QX_DungeonMainPanel);

using Text = Excel::LanguageEnum;

// Null if there is no battle or it is of another kind, so callers have to test it.
static MainBattle_RouletteDungeon* Battle() {
  return dynamic_cast<MainBattle_RouletteDungeon*>(MainBattle::Inst.get());
}

void QX_DungeonMainPanel::InitChild(const PanelData& data) {
  BattleDisplay::InitChild(data);
  ResetUpdateDungeonInfo();
}

void QX_DungeonMainPanel::ResetUpdateDungeonInfo() {
  guageEffect->ClearMaxGuagePosition();
  DungeonName->setText(LocalizationUI::GetUiText(Text::UI_Dungeon_000));
  if (auto* battle = Battle())
    DungeonLevel->setText(FormatText(LocalizationUI::GetUiText(Text::DungeonIngameTitle), battle->Level()));
  f = 0;
}

// The values must be read in the order in which they were sent: a bool, the share, then a text. If
// the bool is false, the gauge's mark is cleared and the rest is not read. The info event is
// handled first because none of these values are read for it.
void QX_DungeonMainPanel::ChildHandleGameEvent(GameEvent& ge) {
  if (ge == GameEventType::DUNGEON_INFOUPDATE) return ResetUpdateDungeonInfo();
  if (!ge.ReadBool()) return guageEffect->ClearMaxGuagePosition();
  float share = ge.ReadFloat();
  guageEffect->SetGuagePosition(share, ge.ReadString());
}

void QX_DungeonMainPanel::update() {
  BattleDisplay::update();
  auto* battle = Battle();
  if (!battle) return;
  const BattleClock& clock = battle->Clock();
  DungeonLimitedTime->setScale({clock.Part(), 1, 1});
  timeLimitLabel->setText(clock.Text());
  constexpr float soon = 15;
  timeLimitLabel->setColor(clock.RemainTime() <= soon ? Color{1, 0.48f, 0.35f, 1} : Color::white());
  // With the gate at x = 40 and the target at 10, f is 0.25. The lower bound of 1 prevents a
  // division by zero, and the clamp keeps the marker between both ends.
  if (battle->State == STAGE_STATE::BATTLE && TouchAttack::Ins)
    f = std::clamp(TouchAttack::Ins->TargetPosition.x / std::max(battle->GatePosition().x, 1.f), 0.f, 1.f);
  Vec3 at = runingObjTf->position(), from = leftTf->position(), to = rightTf->position();
  runingObjTf->setPosition({from.x + (to.x - from.x) * f, at.y, at.z});
  ShowWeakness();
}

/// The monsters of the cave take some of his attack, of the pace of his blows, and of his steps.
void QX_DungeonMainPanel::ShowWeakness() {
  auto show = [](Label& label, std::uint64_t kind) {
    // Stays 0 without a matching buff; if several match, the last one counts, not their sum.
    float taken = 0;
    if (TouchAttack::Ins && TouchAttack::Ins->unit)
      for (auto& buff : TouchAttack::Ins->Data().Buffs)
        if (buff.Buff->Index == kind) taken = buff.Buff->GetOverlapValue(buff.additionalValue);
    // The minus stands in the format, so the value's own sign is dropped: -0.2 and 0.2 both show
    // as minus 20 percent.
    label.setText(FormatText("-{0:P0}", std::abs(taken)));
    label.setColor(taken == 0 ? Color{1, 1, 1, 0.6f} : Color{1, 0.48f, 0.35f, 1});
  };
  // These are compared with Buff->Index, so they have to agree with the buff table or the labels
  // stay at zero.
  constexpr std::uint64_t attack = 900013, blows = 900014, steps = 900015;
  show(*atkLabel, attack), show(*attLabel, blows), show(*spdLabel, steps);
}

QX_DungeonMainPanel::Question QX_DungeonMainPanel::LeaveQuestion() const {
  return {Text::UI_Dungeon_053, Text::NoticeTitle};
}

void QX_DungeonMainPanel::Leave() {
  if (Account::isSetInst()) Account::Inst->characters->ResetCoolTimeBase(SceneList::Dungeon, 0);
  BattleDisplay::Leave();
}
