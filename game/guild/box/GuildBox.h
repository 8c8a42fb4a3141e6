#pragma once
// The box that the members of the player's guild fill together, as the game last heard of it. From the first look on it
// hears of every change, until the player's guild is another one.
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/cloud/Documents.h"

class GuildBox {
 public:
  /// A line of the log, as players read it. Names stand in it as they are.
  struct Line {
    std::string text;
    std::int64_t time = 0;
  };

  bool IsKnown() const { return idx != 0; }
  int Idx() const { return idx; }  ///< a row of GuildBoxData; 0 before the first news
  int Points() const { return points; }
  int Next() const { return next; }
  const std::vector<Line>& Log() const { return log; }  ///< newest first
  int Version() const { return version; }               ///< another one after each piece of news
  int LogVersion() const { return logVersion; }

  void Watch(std::string_view guildPath);
  void Forget();

 private:
  void Hear(const std::vector<engine::cloud::Document>& box);
  void HearLog(const std::vector<engine::cloud::Document>& lines);

  int idx = 0, points = 0, next = 0, version = 0, logVersion = 0;
  std::vector<Line> log;
  engine::cloud::Subscription ofBox, ofLog;
};
