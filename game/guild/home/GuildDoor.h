#pragma once
#include <string>
#include <vector>

#include "engine/cloud/Documents.h"
#include "game/core/Prelude.h"
#include "game/core/events/Hearings.h"

/// On the way to the guild, while the main screen shows: it hears who applies and who is let in. A dot tells the master
/// that somebody waits; an applicant hears what has become of him. What the guild learns meanwhile helps every member
/// at once.
class GuildDoor : public Component {
 public:
  void enabled() override;
  void disabled() override;

 private:
  void OnGuild(GameEvent&) { Listen(); }
  void Listen();
  void Hear(const std::vector<engine::cloud::Document>& entries);
  void ListenToSkills();
  engine::Task<> LookAgain();

  Hearings hears{{GameEventType::Refresh_GuildFlag, {this, &GuildDoor::OnGuild}}};
  LINK(Node, applicants);
  std::string path;  // of the entries that it listens to
  engine::cloud::Subscription listening;
  std::string skillsPath;  // of what its members learn
  engine::cloud::Subscription learning;
  std::string waiting;  // the ids of all who wait, as it has heard last
};
