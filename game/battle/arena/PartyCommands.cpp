// For scripts: what a player's finger does in a battle.
#include "engine/driver/Driver.h"
#include "game/account/Account.h"
#include "game/battle/MainBattle.h"
#include "game/battle/party/TouchAttack.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/combat/stats/Status_Unit.h"
#include "game/core/events/Hearings.h"
#include "game/tables/texts/LanguageEnum.h"
#include "game/tables/texts/LocalizationUI.h"

namespace {

TouchAttack& touchHero() {
  if (!TouchAttack::Ins) throw DriverError("there is no touch hero");
  return *TouchAttack::Ins;
}

/// What becomes of a skill: the first answer counts.
std::string answer;
// The number of whoever is meant is read first in both events; only a refusal is read further, for
// the number of its text. The reads must keep this order. Later events change nothing until the
// answer is taken.
void hear(GameEvent& ge) {
  int who = ge.ReadInt();
  if (!answer.empty()) return;
  answer = std::to_string(who);
  if (ge.Type() == GameEventType::PC_UNIT_USE_SKILL_SUCESS)
    answer += " is fired";
  else
    answer += " is refused: " + LocalizationUI::GetUiText(Excel::LanguageEnum(ge.ReadInt()));
}

template <class F>
std::string answerTo(Driver& driver, F&& request) {
  Hearings hears{{GameEventType::PC_UNIT_USE_SKILL_SUCESS, &hear}, {GameEventType::PC_UNIT_USE_SKILL_FAIL, &hear}};
  // The text is shared by all requests, so a leftover must go before anybody listens, or it would
  // count as the first answer.
  answer.clear();
  hears.Open();
  request();
  // An answer may come while the request is still running; only when it has not does one frame
  // pass to wait for it.
  if (answer.empty()) driver.frames(1);
  hears.Close();
  return answer.empty() ? "nobody answers" : std::exchange(answer, {});
}

const DriverCommand partyCommands[] = {
    {"tap X Y",
     [](Driver&, Words words) -> Answer {
       TouchAttack& hero = touchHero();
       // Declared one after the other, X is surely read before Y; as two arguments of one call
       // their order would be open.
       float x = float(words.number()), y = float(words.number());
       if (hero.ActiveAutoSkillAction) return "his skill runs";
       // Only after a call that succeeds is TouchAttackTarget read below.
       if (!hero.TouchAttackCall({x, y, 0}, false, false, true)) return "in vain";
       std::string who = std::to_string(hero.TouchAttackTarget->Data().Idx());
       return hero.CheckNormalAttack() && hero.NormalAttackCall(false) ? "strikes " + who : "goes to " + who;
     }},
    {"skill HERO",
     [](Driver& driver, Words words) -> Answer {
       int id = int(words.number());
       Character* hero = Account::Inst->characters->TryGetValue(id);
       // A skill that still cools down is answered here and no event is sent. A number without a
       // character goes on to the event.
       if (hero && hero->isSkillCoolTime()) return fmt::format("{} needs {:.1f} s more", id, hero->CoolTimeLeft());
       return answerTo(driver, [&] { GameEventSubject::SendGameEvent(GameEventType::PC_UNIT_USE_SKILL, id, true); });
     }},
    {"charge [SKILL]",
     [](Driver& driver, Words words) -> Answer {
       int id = words.empty() ? touchHero().Data().ActiveSkillIdx() : int(words.number());
       return answerTo(driver, [&] { touchHero().StartChargingAttack(id); });
     }},
};

}  // namespace
