// How many players one server carries: build/release/SharedCloud_bench ADDRESS [PLAYERS] [SECONDS] [PARTS [saves]]
// ADDRESS is the operators' (host=FOLDER port=5470 user=torvale dbname=torvale). Each player does in a minute what a
// game does: a save of his account with its guard, a row for the ranking, a line of chat, a point for his guild of ten.
// The minute is pressed together by PARTS, so that a thousand players weigh as much as PARTS thousand. `saves`: nothing
// else is done.
#include <cstdio>
#include <random>

#include "engine/cloud/local/Records.h"
#include "engine/cloud/shared/SharedDatabase.h"
#include "engine/value/Json.h"

using namespace engine;
using namespace engine::cloud;
using local::Records;
using Clock = std::chrono::steady_clock;

namespace {

bool onlySaves = false;

struct Measured {
  std::string name;
  std::vector<double> milliseconds;
};

/// What games ask the operators' program to do, it does one after the other.
struct Program {
  std::mutex turn;
  std::unique_ptr<shared::SharedDatabase> database;
};

/// One connection in the place of many games: what they do comes one after the other there.
void play(const std::string& address, Program& program, int first, int last, Clock::time_point end, double minute,
          std::vector<Measured>& all) {
  auto database = shared::operate(address);
  std::minstd_rand chance{unsigned(first + 1)};
  auto measure = [&](std::size_t which, const std::function<void(Records&)>& work, const std::string& about) {
    auto start = Clock::now();
    Records::transaction(*database, work, about);
    all[which].milliseconds.push_back(std::chrono::duration<double, std::milli>(Clock::now() - start).count());
  };
  Map account;
  for (int part = 0; part < 40; part++) account.set(fmt::format("part{}", part), std::string(500, 'x'));
  std::vector<std::pair<Clock::time_point, int>> due;
  auto length = std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(minute));
  for (int player = first; player < last; player++)
    due.emplace_back(Clock::now() + length * int(chance() % 1000) / 1000, player);
  std::ranges::sort(due);
  for (std::size_t next = 0; Clock::now() < end; next = (next + 1) % due.size()) {
    auto& [at, player] = due[next];
    std::this_thread::sleep_until(at);
    at += length;
    std::string id = fmt::format("bench{}", player), user = "BENCH_USER/" + id;
    std::string guild = fmt::format("BENCH_GUILD/{}", player / 10);
    measure(
        0,
        [&](Records& records) {
          records.get(user + "/ConnectTime/LastConnectTime");
          records.set(user + "/Save/LastSave", {{"number", std::int64_t(chance())}});
          records.get(user);
          account.set("number", std::int64_t(chance()));
          records.set(user, account);
        },
        user);
    if (onlySaves) continue;
    auto ask = [&](std::size_t which, const std::function<void(Records&)>& work) {
      auto start = Clock::now();
      std::lock_guard hold(program.turn);
      Records::transaction(*program.database, work);
      all[which].milliseconds.push_back(std::chrono::duration<double, std::milli>(Clock::now() - start).count());
    };
    ask(1, [&](Records& records) { records.set("BENCH_RANKING/" + id, {{"NowMax", std::int64_t(chance())}}); });
    ask(2, [&](Records& records) {
      Value lines = fromJson(records.live("CHAT/bench").value_or("[]"));
      lines.toList().push_back(std::string(100, 'y'));
      if (lines.list().size() > 100) lines.toList().erase(lines.toList().begin());
      records.setLive("CHAT/bench", toJson(lines));
    });
    measure(3, [&](Records& records) { records.merge(guild, {{"exp", increment(1)}}); }, guild);
  }
}

}  // namespace

int main(int count, char** words) {
  if (count < 2) return std::puts("usage: SharedCloud_bench ADDRESS [PLAYERS] [SECONDS] [PARTS [saves]]"), 2;
  int players = count > 2 ? std::atoi(words[2]) : 1000, seconds = count > 3 ? std::atoi(words[3]) : 20;
  double minute = 60. / (count > 4 ? std::atof(words[4]) : 1);
  onlySaves = count > 5;
  constexpr int connections = 100;
  Program program{{}, shared::operate(words[1])};
  auto end = Clock::now() + std::chrono::seconds(seconds);
  std::vector<std::vector<Measured>> measured(connections,
                                              {{"save", {}}, {"ranking", {}}, {"chat", {}}, {"guild", {}}});
  std::vector<std::thread> threads;
  for (int i = 0; i < connections; i++)
    threads.emplace_back([&, i] {
      play(words[1], program, players * i / connections, players * (i + 1) / connections, end, minute,
           measured[std::size_t(i)]);
    });
  for (auto& thread : threads) thread.join();
  for (std::size_t kind = 0; kind < 4; kind++) {
    std::vector<double> all;
    for (auto& one : measured) all.insert(all.end(), one[kind].milliseconds.begin(), one[kind].milliseconds.end());
    if (all.empty()) continue;
    std::ranges::sort(all);
    std::printf("%-8s %7.1f a second, median %6.1f ms, slowest hundredth %6.1f ms, longest %6.1f ms\n",
                measured[0][kind].name.c_str(), double(all.size()) / seconds, all[all.size() / 2],
                all[all.size() * 99 / 100], all.back());
  }
}
