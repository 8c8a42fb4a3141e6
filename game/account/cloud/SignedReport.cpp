#include "game/account/cloud/SignedReport.h"

#include <strings.h>

#include "engine/cloud/Errors.h"
#include "engine/value/Json.h"

using engine::Map;
using engine::Value;

namespace {

/// The fields that say who somebody is, and how he is called.
constexpr std::pair<const char*, const char*> signatures[] = {{"account", "nick"}, {"UserFirebaseID", "UserNickName"}};

constexpr const char* guild = "tribeName";

constexpr int longestGuild = 12, longestText = 1000, longestLine = 4000;  // signs; a line of chat

/// Answers whether it was longer.
bool Cut(std::string& text, int longest) {
  int signs = 0;
  auto isTooFar = [&](char c) { return (c & 0xC0) != 0x80 && ++signs > longest; };
  auto end = std::ranges::find_if(text, isTooFar);
  if (end == text.end()) return false;
  text.erase(end, text.end());
  return true;
}

/// Some readers take a field in any letter case, others only as it is spelt here.
const std::string& Spelt(const std::string& field) {
  static const std::vector<std::string> known = [] {
    std::vector<std::string> all{guild};
    for (auto [id, called] : signatures) all.insert(all.end(), {id, called});
    return all;
  }();
  auto same = std::ranges::find_if(known, [&](auto& one) { return strcasecmp(one.c_str(), field.c_str()) == 0; });
  return same == known.end() ? field : *same;
}

/// The database cannot look into a document that holds such a text.
void CheckText(const std::string& text) {
  if (text.find('\0') != text.npos) throw engine::cloud::Error("a report holds a text that ends too early");
}

/// The record that a text holds, however it is written; none for a text like any other.
std::optional<Value> Opened(const std::string& text) {
  if (text.find_first_of("{[") == text.npos) return std::nullopt;
  try {
    return engine::fromJson(text);
  } catch (const engine::JsonError&) {
    return std::nullopt;
  }
}

struct Sender {
  std::string player, name;
  int longest;  ///< text that his game sends
};

/// Answers whether anything has changed. Records travel within others as texts.
bool Sign(Value& value, const Sender& sender) {
  bool changed = false;
  if (value.isList()) {
    for (Value& one : value.toList()) changed |= Sign(one, sender);
  } else if (value.isMap()) {
    Map map;
    for (auto& [key, member] : value.map()) {
      CheckText(key);
      const std::string& field = Spelt(key);
      if (map.contains(field)) throw engine::cloud::Error("a report says once whose it is");
      Value inner = member;
      changed |= Sign(inner, sender) || field != key;
      map.set(field, std::move(inner));
    }
    for (auto [id, called] : signatures) {
      if (map[id].text() != sender.player || !map.contains(called) || map[called] == Value(sender.name)) continue;
      map.set(called, sender.name);
      changed = true;
    }
    if (std::string called = map[guild].text(); Cut(called, longestGuild)) map.set(guild, called), changed = true;
    if (changed) value = std::move(map);
  } else if (std::string text = value.text(); !text.empty()) {
    CheckText(text);
    if (auto inner = Opened(text)) {
      if (Sign(*inner, sender)) value = engine::toJson(*inner), changed = true;
    } else if (Cut(text, sender.longest)) {
      value = text, changed = true;
    }
  }
  return changed;
}

}  // namespace

std::string SignedReport(engine::cloud::local::Records& records, const engine::cloud::local::ServerRequest& request) {
  if (request.player.empty() || request.body.empty()) return request.body;
  auto account = records.get(fmt::format("{}_USER/{}", request.branch(), request.player));
  Value body = engine::fromJson(request.body);
  Sender sender{request.player, account ? (*account)["accountLV"]["nick"].text() : "",
                request.branch() == "CHAT" ? longestLine : longestText};
  return Sign(body, sender) ? engine::toJson(body) : request.body;
}

std::string AnswerSigned(engine::cloud::local::Records& records, engine::cloud::local::ServerRequest request) {
  request.body = SignedReport(records, request);
  std::string answer = engine::cloud::local::answerRequest(records, request);
  if (request.body.empty() || records.changed().empty()) return answer;
  const Value body = engine::fromJson(request.body);
  const Value* account = body.map().find("account");
  if (account && *account != Value(request.player)) throw engine::cloud::Error("nobody may act for another player");
  return answer;
}
