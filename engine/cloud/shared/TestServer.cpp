// With CLOUD_SERVER in the environment the tests of the local cloud run on that server: each folder stands for a
// database there. tools/serve/temporary starts one.
#include <gtest/gtest.h>
#include <postgresql/libpq-fe.h>

#include "engine/cloud/local/Store.h"
#include "engine/cloud/shared/SharedDatabase.h"

namespace engine::cloud::shared {
namespace {

/// The database that stands for a folder; each world without one gets its own.
std::string databaseOf(const std::string& server, const std::filesystem::path& folder) {
  static std::atomic<int> count = 0;
  std::string name = folder.empty() ? fmt::format("test_{}_{}", getpid(), ++count)
                                    : fmt::format("test_{:x}", std::hash<std::string>()(folder.string()));
  PGconn* connection = PQconnectdb((server + " dbname=postgres").c_str());
  PGresult* done = PQexec(connection, fmt::format("CREATE DATABASE {} TEMPLATE torvale", name).c_str());
  const char* state = PQresultErrorField(done, PG_DIAG_SQLSTATE);
  std::string problem = !state || std::string_view(state) == "42P04" ? "" : PQerrorMessage(connection);  // it is there
  PQclear(done);
  PQfinish(connection);
  if (!problem.empty()) throw Unavailable(problem);
  return server + " dbname=" + name;
}

struct OnServer : testing::Environment {
  void SetUp() override {
    const char* server = std::getenv("CLOUD_SERVER");
    if (!server) return;
    local::Store::onServer = [server = std::string(server)](const std::filesystem::path& folder) {
      static std::mutex one;  // CREATE DATABASE wants its template for itself
      std::lock_guard hold(one);
      return operate(databaseOf(server, folder));
    };
  }
};

const auto* const environment = testing::AddGlobalTestEnvironment(new OnServer);

}  // namespace
}  // namespace engine::cloud::shared
