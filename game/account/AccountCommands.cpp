// For scripts: what other screens of the game will do to the account.
#include "engine/driver/Driver.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/shop/PriceAssetList.h"
#include "game/stage/LoopStageNum.h"
#include "game/tables/REWARD_TYPE.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/SheetList.h"

namespace {

// Gives the account that is live, or ends the command with an error. Commands call it first, even
// those that ignore its result, because what they do next needs a loaded account.
Account& TheAccount() {
  if (!Account::isSetInst()) throw engine::DriverError("no account is loaded");
  return *Account::Inst;
}

const engine::DriverCommand accountCommands[] = {
    {"nickname NAME\ngives the player this name",
     [](engine::Driver&, engine::Words words) -> engine::Answer {
       TheAccount().accountLV->UpdateNick(words.rest());
       // UpdateNick stores the name and tells the chat, but sends no game event, so the event for
       // the name display is sent here.
       GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_USERNAME);
       return "called " + TheAccount().accountLV->Nick;
     }},
    // Who he is, and what he would miss most: pairs of a name and a number.
    {"profile\nhow far the account is",
     [](engine::Driver&, engine::Words) -> engine::Answer {
       Account& account = TheAccount();
       auto owned = [&](REWARD_TYPE type) { return account.assets->Assets(type).Value().ToOriginString(true); };
       // The wave and the rewards are those of the main stage, even while the run mode is played;
       // Account::GetMaxClearStage would switch to the run mode's track.
       return fmt::format("{} experience {} gold {} karma {} wave {} rewards {} heroes {}", account.UID(),
                          account.accountLV->exp.ToOriginString(true), owned(REWARD_TYPE::GOLD),
                          owned(REWARD_TYPE::KARMA), account.loopStageNum->MaxClearStage,
                          account.loopStageNum->TakedStageMaxRewardStep, account.characters->Data.size());
     }},
    {"earn EXPERIENCE\nexperience for the account",
     [](engine::Driver&, engine::Words words) -> engine::Answer {
       // The number is added to the total and does not replace it. The answer is the new total;
       // the level itself follows at the next LevelInit, for instance when a save collects the
       // data.
       TheAccount().accountLV->setPartyLv(BigIntegerExtend(words.number()));
       return TheAccount().accountLV->exp.ToOriginString(true);
     }},
    {"sign-out\nas the options do",
     [](engine::Driver& driver, engine::Words) -> engine::Answer {
       TheAccount();
       // The save has to end before the log-out, so frames are run until it is done. LastSave
       // limits its own time, which is why this loop needs no count of its own.
       auto saved = Account::LastSave();
       while (!saved.done()) driver.frames(1);
       FirebaseManager::Inst->UserLogOut();
       GameManager::Inst->RestartLogoScene();
       driver.frames(1);
       return "signed out";
     }},
    {"find-weapon ID\nthe weapon is in his book of weapons",
     [](engine::Driver& driver, engine::Words words) -> engine::Answer {
       TheAccount();
       auto* weapon = Excel::SheetList::Inst->dic_Arms->TryGetValue(int(words.number()));
       if (!weapon) throw engine::DriverError("there is no such weapon");
       FirebaseManager::Inst->SendWeaponNoticeGetArms(*weapon);
       driver.frames(3);
       return fmt::format("found {} of grade {}", std::string(weapon->Name), weapon->Grade);
     }},
    {"save [maybe]\nstores the account; with maybe it may fail",
     [](engine::Driver& driver, engine::Words words) -> engine::Answer {
       // Waits 600 frames at most. A save that is still under way after that counts as not saved.
       auto saved = TheAccount().UpdateDataForceAsync();
       for (int i = 0; i < 600 && !saved.done(); i++) driver.frames(1);
       bool isSaved = false;
       try {
         // The result is asked for only once the task is done. It raises the error of a failed
         // save, which is passed on unless a word such as "maybe" was given; then the answer is
         // "not saved".
         isSaved = saved.done() && saved.result();
       } catch (const std::exception&) {
         if (words.empty()) throw;
       }
       if (!isSaved && words.empty()) throw engine::DriverError("the account was not saved");
       return isSaved ? "saved" : "not saved";
     }},
};

}  // namespace
