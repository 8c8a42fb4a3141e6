#include "game/account/cloud/SignedReport.h"

#include "engine/value/Json.h"

using engine::Value;

namespace {

/// The fields that say who somebody is, and how he is called.
constexpr std::pair<const char*, const char*> signatures[] = {{"account", "nick"}, {"UserFirebaseID", "UserNickName"}};

/// Answers whether anything has changed. Records travel within others as texts.
bool Sign(Value& value, const std::string& player, const std::string& name) {
  bool changed = false;
  if (value.isList()) {
    for (Value& one : value.toList()) changed |= Sign(one, player, name);
  } else if (value.isMap()) {
    engine::Map& map = value.toMap();
    for (auto [id, called] : signatures) {
      if (map[id].text() != player || !map.contains(called) || map[called].text() == name) continue;
      map.set(called, name);
      changed = true;
    }
    for (auto& [key, member] : engine::Map(map))
      if (Value inner = member; Sign(inner, player, name)) map.set(key, std::move(inner)), changed = true;
  } else if (std::string text = value.text(); text.find_first_of("{[") != text.npos) {  // however it is written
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
