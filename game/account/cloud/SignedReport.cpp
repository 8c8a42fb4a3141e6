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

/// No guild is called longer than this.
bool Cut(std::string& name) {
  constexpr int longest = 12;  // signs
  int signs = 0;
  auto isTooFar = [&](char c) { return (c & 0xC0) != 0x80 && ++signs > longest; };
  auto end = std::ranges::find_if(name, isTooFar);
  if (end == name.end()) return false;
  name.erase(end, name.end());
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

/// Answers whether anything has changed. Records travel within others as texts.
bool Sign(Value& value, const std::string& player, const std::string& name) {
  bool changed = false;
  if (value.isList()) {
    for (Value& one : value.toList()) changed |= Sign(one, player, name);
  } else if (value.isMap()) {
    Map map;
    for (auto& [key, member] : value.map()) {
      CheckText(key);
      const std::string& field = Spelt(key);
      if (map.contains(field)) throw engine::cloud::Error("a report says once whose it is");
      Value inner = member;
      changed |= Sign(inner, player, name) || field != key;
      map.set(field, std::move(inner));
    }
    for (auto [id, called] : signatures) {
      if (map[id].text() != player || !map.contains(called) || map[called] == Value(name)) continue;
      map.set(called, name);
      changed = true;
    }
    if (std::string called = map[guild].text(); Cut(called)) map.set(guild, called), changed = true;
    if (changed) value = std::move(map);
  } else if (std::string text = value.text(); !text.empty()) {
    CheckText(text);
    if (text.find_first_of("{[") == text.npos) return false;  // however it is written
    Value inner;
    try {
      inner = engine::fromJson(text);
    } catch (const engine::JsonError&) {
      return false;  // a text like any other
    }
    if (Sign(inner, player, name)) value = engine::toJson(inner), changed = true;
  }
  return changed;
}

}  // namespace

std::string SignedReport(engine::cloud::local::Records& records, const engine::cloud::local::ServerRequest& request) {
  if (request.player.empty() || request.body.empty()) return request.body;
  auto account = records.get(fmt::format("{}_USER/{}", request.branch(), request.player));
  Value body = engine::fromJson(request.body);
  std::string name = account ? (*account)["accountLV"]["nick"].text() : "";
  return Sign(body, request.player, name) ? engine::toJson(body) : request.body;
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
