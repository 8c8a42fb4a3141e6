/*
 * Sends statements to a PostgreSQL server and turns its refusals and silences into the cloud's own
 * exceptions. `run` sends a whole batch in pipeline mode and fetches the results through `next`,
 * which polls the socket until its patience is over; `start` and `isDone` do it for one statement
 * without waiting for the answer. A lost line leaves through `lose`, a refused statement through
 * `fail`, the latter only when the pipeline is read to its end. One batch has to be finished
 * before the next begins, since libpq enters pipeline mode only on an idle connection.
 */
#include "engine/cloud/shared/Connection.h"

#include <poll.h>
#include <postgresql/libpq-fe.h>

#include <chrono>

#include "engine/cloud/shared/SharedDatabase.h"

namespace engine::cloud::shared {
namespace {

/// What the server refused, in the words of the cloud. Its message never holds values.
[[noreturn]] void fail(const PGresult* result) {
  auto part = [&](int which) {
    const char* found = PQresultErrorField(result, which);
    return std::string(found ? found : "");
  };
  std::string state = part(PG_DIAG_SQLSTATE), why = "the cloud: " + part(PG_DIAG_MESSAGE_PRIMARY);
  // 40001 is a failed serialization and 40P01 a deadlock: the same transaction may succeed when it
  // is begun again.
  if (state == "40001" || state == "40P01") throw local::LostRace(why);
  if (state == "42501") throw local::Forbidden(why);
  // It cannot be done with these values, however often somebody tries.
  if (state.starts_with("22") || state.starts_with("54")) throw Unreadable(why);
  // Class 53 is a lack of resources such as disk space, but 53300 means too many connections and
  // falls through to `Unavailable`.
  if (state.starts_with("53") && state != "53300") throw Unwritable(why);
  if (state.starts_with("57P") || state.starts_with("08")) throw Disconnected(why);
  throw Unavailable(why);
}

}  // namespace

Result::~Result() { PQclear(result_); }
int Result::rows() const { return PQntuples(result_); }
bool Result::isNull(int row, int column) const { return PQgetisnull(result_, row, column); }
std::string_view Result::text(int row, int column) const {
  return {PQgetvalue(result_, row, column), size_t(PQgetlength(result_, row, column))};
}
// A COMMIT of a failed transaction brings no error: the server answers with the tag ROLLBACK
// instead, and this tells the two apart.
bool Result::isUndone() const { return std::string_view(PQcmdStatus(result_)) == "ROLLBACK"; }
std::int64_t Result::integer(int row, int column) const {
  return std::strtoll(PQgetvalue(result_, row, column), nullptr, 10);
}

Connection::Connection(const Settings& settings) {
  std::vector<const char*> names, values;
  auto add = [&](const char* name, const char* value) { names.push_back(name), values.push_back(value); };
  // A cable that was pulled is noticed after ten seconds, also while nothing is asked.
  for (auto [name, value] : {std::pair("connect_timeout", "4"),
                             {"keepalives_idle", "4"},
                             {"keepalives_interval", "2"},
                             {"keepalives_count", "3"},
                             {"tcp_user_timeout", "9000"},
                             {"gssencmode", "disable"},
                             {"client_encoding", "UTF8"},
                             {"application_name", "torvale"}})
    add(name, value);
  // The caller's settings come last because libpq takes the last value of a repeated name.
  for (auto& [name, value] : settings) add(name.c_str(), value.c_str());
  add(nullptr, nullptr);
  connection_ = PQconnectdbParams(names.data(), values.data(), 1);
  if (!connection_ || PQstatus(connection_) != CONNECTION_OK) {
    std::string why = connection_ ? PQerrorMessage(connection_) : "out of memory";
    // Encryption already in use proves that a server answered, so this is a refusal and no lost
    // line. It is read before PQfinish frees the connection.
    bool isThere = connection_ && PQsslInUse(connection_);
    PQfinish(connection_);
    if (isThere) throw Refused("the cloud lets nobody in: " + why);
    throw Disconnected("the cloud cannot be reached: " + why);
  }
  PQsetnonblocking(connection_, 1);
  PQsetNoticeProcessor(connection_, [](void*, const char*) {}, nullptr);
}

Connection::~Connection() { PQfinish(connection_); }

void Connection::lose(const std::string& why) { throw Disconnected("the cloud is lost: " + why); }

// A failed transaction counts too, as it stays open until it is rolled back.
bool Connection::inTransaction() const {
  auto state = PQtransactionStatus(connection_);
  return state == PQTRANS_INTRANS || state == PQTRANS_INERROR;
}

Result Connection::next() {
  using Clock = std::chrono::steady_clock;
  auto until = Clock::now() + std::chrono::seconds(patience);
  for (;;) {
    int unsent = PQflush(connection_);
    if (unsent < 0) lose(PQerrorMessage(connection_));
    if (!unsent && !PQisBusy(connection_)) break;
    auto left = std::chrono::duration_cast<std::chrono::milliseconds>(until - Clock::now()).count();
    // Also listens while there is something left to send: a server whose results nobody reads may
    // stop reading itself, and both would wait.
    pollfd one{PQsocket(connection_), short(POLLIN | (unsent ? POLLOUT : 0)), 0};
    if (left <= 0 || poll(&one, 1, int(left)) == 0) lose("no answer");
    if ((one.revents & (POLLIN | POLLHUP | POLLERR)) && !PQconsumeInput(connection_)) lose(PQerrorMessage(connection_));
  }
  return Result(PQgetResult(connection_));
}

std::vector<Result> Connection::run(const std::vector<Statement>& statements, bool apart) {
  // One sync ends each part. Three statements apart bring three syncs, and a failure stops none of
  // the others; together they bring one, and what follows a failure comes back as aborted.
  std::size_t parts = apart ? statements.size() : 1;
  if (!PQenterPipelineMode(connection_)) lose(PQerrorMessage(connection_));
  for (auto& one : statements) {
    std::vector<const char*> values;
    for (auto& value : one.values) values.push_back(value.c_str());
    if (!PQsendQueryParams(connection_, one.text, int(values.size()), nullptr, values.data(), nullptr, nullptr, 0))
      lose(PQerrorMessage(connection_));
    if (apart && !PQpipelineSync(connection_)) lose(PQerrorMessage(connection_));
  }
  if (!apart && !PQpipelineSync(connection_)) lose(PQerrorMessage(connection_));
  std::vector<Result> brought;
  Result error;
  for (;;) {
    Result one = next();
    if (!one.get()) {  // the end of a statement's results
      if (PQstatus(connection_) != CONNECTION_OK) lose(PQerrorMessage(connection_));
      continue;
    }
    switch (PQresultStatus(one.get())) {
      case PGRES_PIPELINE_SYNC:
        if (--parts > 0) break;
        PQexitPipelineMode(connection_);
        if (error.get()) fail(error.get());
        return brought;
      case PGRES_PIPELINE_ABORTED:
        break;
      case PGRES_COMMAND_OK:
      case PGRES_TUPLES_OK:
        brought.push_back(std::move(one));
        break;
      default:
        if (PQstatus(connection_) != CONNECTION_OK) lose(PQerrorMessage(connection_));
        if (!error.get()) {
          // Only the first failure is kept: if two results came before it, the statement at index
          // 2 has failed.
          failed_ = brought.size();
          error = std::move(one);
        }
    }
  }
}

void Connection::start(const char* statement) {
  if (!PQsendQuery(connection_, statement) || PQflush(connection_) < 0) lose(PQerrorMessage(connection_));
}

bool Connection::isDone() {
  // A null result ends the statement; the results before it are dropped.
  while (PQconsumeInput(connection_) && !PQisBusy(connection_))
    if (!Result(PQgetResult(connection_)).get()) return true;
  return PQstatus(connection_) != CONNECTION_OK;
}

std::vector<std::string> Connection::heard(std::chrono::milliseconds longest) {
  std::vector<std::string> channels;
  auto take = [&] {
    if (!PQconsumeInput(connection_)) lose(PQerrorMessage(connection_));
    while (PGnotify* one = PQnotifies(connection_)) {
      // Leaves out what this connection itself has notified.
      if (one->be_pid != PQbackendPID(connection_)) channels.push_back(one->relname);
      PQfreemem(one);
    }
  };
  take();
  pollfd one{PQsocket(connection_), POLLIN, 0};
  // Waits once at most, so the list can come back empty before `longest` is over.
  if (channels.empty() && longest.count() > 0 && poll(&one, 1, int(longest.count())) > 0) take();
  return channels;
}

}  // namespace engine::cloud::shared
