/*
 * Decodes the operators' notice, keeps the last readable one and picks the text to show from it.
 */
#include "game/account/notices/ServerNotifi.h"

#include "game/account/notices/OperatorsWords.h"
#include "game/core/Game.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/time/TimeControl.h"
#include "game/tables/texts/LocalizationUI.h"

FORGET([] { ServerNotifi::resultData.reset(); });

void ServerNotifi::ServerNotifiCreate(std::string_view RawJsonValue) {
  if (RawJsonValue.empty() || RawJsonValue == "null") return;
  // A record that cannot be decoded leaves the former one in place.
  auto read = NJson::Decode<ServerNotifi>(RawJsonValue);
  if (!read) return engine::log::error("the operators' notice is no record: {}", RawJsonValue);
  // Stored before the event goes out, because the strip reads resultData when it handles it.
  resultData = std::make_shared<ServerNotifi>(std::move(*read));
  GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_NOTIFI_Notice);
}

bool ServerNotifi::IsNow() const {
  std::int64_t now = TimeControl::Secs();
  return NoticeStartTime <= now && now <= NoticeEndTime;
}

std::string ServerNotifi::Text::Shown() const {
  // A key that comes back unchanged has no text in the game, and the operators' own words are
  // used.
  std::string known = LocalizationUI::GetUiText(NoticeLocalize);
  if (known != NoticeLocalize) return known;
  return OperatorsWords(CustomLocalize);
}
