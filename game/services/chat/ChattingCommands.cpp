// For scripts: what others do in the chat.
#include "engine/cloud/Answered.h"
#include "engine/cloud/Faults.h"
#include "engine/cloud/local/LocalBackend.h"
#include "engine/cloud/local/LocalChat.h"
#include "engine/value/Json.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/account/cloud/RedisServerConnect.h"
#include "game/core/GameManager.h"
#include "game/core/text/NJson.h"
#include "game/hud/ranking/StageRanking.h"
#include "game/services/chat/ChattingControl.h"
#include "game/services/chat/ChattingMessage.h"

namespace {

/// What the ranking knows of a player: whoever is on no list has his id for a name.
StageRanking rowOf(engine::Driver& driver, const std::string& id) {
  // The ranking is only asked for by id here. An answer that is missing counts as an empty text,
  // and when no row can be read from it the id itself serves as nick.
  auto answer =
      cloud::answered(driver, GameManager::Inst->serverConnect->Ask(&RedisServerConnect::ServerConnectData, "SCRGetMy",
                                                                    toJson(Map{{"account", id}})));
  if (auto row = StageRanking::Of(answer.value_or(""))) return *row;
  StageRanking unknown;
  unknown.nick = id;
  return unknown;
}

const DriverCommand chat(
    "chat ID TEXT\nanother player writes in the chat; an operator when the id holds an @",
    [](Driver& driver, Words words) -> Answer {
      std::string id = words.next(), text = words.rest();
      // Both casts must succeed: only a local cloud behind the wrapper for faults lets somebody
      // else write. A miss leaves null, and the command stops before anything is sent.
      auto* faults = dynamic_cast<cloud::Faults*>(&driver.world().part<cloud::Cloud>().chosen());
      auto* local = faults ? dynamic_cast<cloud::local::LocalBackend*>(&faults->inner()) : nullptr;
      if (!local) throw DriverError("nobody else can write in this cloud");
      if (!FirebaseManager::Inst || FirebaseManager::Inst->BRUNCH.empty()) throw DriverError("no server is chosen yet");

      // For op@game the nickname is op. Without the sign find gives npos, so the id stays whole
      // until the ranking replaces it below.
      cloud::ChatMember sender{id, id.substr(0, id.find(ChattingMessage::Operator)), "Icon_Operator"};
      if (!ChattingMessage::IsOperator(id)) {
        StageRanking row = rowOf(driver, id);
        sender.nickname = row.nick, sender.profile = std::to_string(row.iconNum);
        // Packed in this device's language, so that the line lands in messagesLocal too. An
        // operator's text stays plain.
        text =
            ChattingMessage{text, ChattingMessage::DeviceLanguage(), row.ranking, row.iconNum, row.level, row.tribeName}
                .Content();
      }
      auto written =
          dynamic_cast<cloud::local::LocalChat&>(local->chat()).write(FirebaseManager::Inst->BRUNCH, sender, text);
      cloud::answered(driver, std::move(written));
      // The line reaches the lists through the callback of the connection, so some frames pass
      // before they are counted.
      driver.frames(3);
      return fmt::format("{} of {}", ChattingControl::messagesLocal.size(), ChattingControl::messagesWorld.size());
    });

}  // namespace
