#pragma once
#include <string>
#include <vector>

#include "engine/cloud/Documents.h"
#include "game/core/Prelude.h"
#include "game/core/events/Hearings.h"

/// On the way to the guild, while the main screen shows: it hears who applies and who is let in. A dot tells the master
/// that somebody waits; an applicant hears what has become of him. Ordinary members need not listen.
class GuildDoor : public Component {
 public:
  void enabled() override;
  void disabled() override;

 private:
  void OnGuild(GameEvent&) { Listen(); }
  void Listen();
  void Hear(const std::vector<engine::cloud::Document>& entries);
  engine::Task<> LookAgain();

  Hearings hears{{GameEventType::Refresh_GuildFlag, {this, &GuildDoor::OnGuild}}};
  LINK(Node, applicants);
  std::string path;  // of the entries that it listens to
  engine::cloud::Subscription listening;
  std::string waiting;  // the ids of all who wait, as it has heard last
};
