// In the chat of a group everybody speaks under the name and with the face of his account, whatever his program sends,
// and whom the operators have silenced does not speak.
#include "engine/cloud/local/LocalChat.h"
#include "engine/cloud/local/Records.h"
#include "game/core/GameManager.h"
#include "game/core/text/NJson.h"
#include "game/services/chat/ChattingMessage.h"

namespace {

bool IsSilenced(engine::cloud::local::Records& records, const std::string& branch,
                const engine::cloud::ChatMessage& line) {
  auto ends = NJson::Decode<engine::Map>(records.live(branch + "/ChattingBlock").value_or("{}"));
  return ends && double(GameManager::GetParse_Long((*ends)[line.sender.id])) > ChattingMessage::Seconds(line.createdAt);
}

void Introduce(engine::cloud::local::Records& records, const std::string& branch, engine::cloud::ChatMessage& line) {
  auto account = records.get(fmt::format("{}_USER/{}", branch, line.sender.id));
  if (!account) throw engine::cloud::Error("who speaks here also plays here");
  if (IsSilenced(records, branch, line)) throw engine::cloud::Error("the operators have silenced who speaks here");
  engine::Value profile = (*account)["accountLV"];
  int face = int(profile["iconNum"].integer());
  line.sender.nickname = profile["nick"].text();
  line.sender.profile = std::to_string(face);
  if (auto told = ChattingMessage::Read(line.text)) {
    told->icon = face;
    line.text = told->Content();
  }
}

const bool isKnown = (engine::cloud::local::LocalChat::introduce = Introduce, true);

}  // namespace
