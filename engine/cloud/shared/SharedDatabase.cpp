/*
 * Carries out the database interface on a PostgreSQL connection and saves trips. Inside a
 * transaction, BEGIN and the writes wait in a queue until something must be answered; trip() then
 * sends the queue and the question together. Reads are answered from what the transaction has
 * already seen where that is possible. The connection is opened when it is needed and dropped when
 * it is lost, and watched paths are taken up again on the new one. Two factories differ in how
 * they connect: as a player with a membership, or as an operator with an address.
 */
#include "engine/cloud/shared/SharedDatabase.h"

#include "engine/cloud/shared/Membership.h"
#include "engine/cloud/shared/SeenDocuments.h"

namespace engine::cloud::shared {
namespace {

using Clock = std::chrono::steady_clock;

/// With 40 ms to the server, trips count: what writes travels with the next read, or with the commit.
class PostgresDatabase : public SharedDatabase {
 public:
  using Connect = std::function<std::unique_ptr<Connection>()>;
  PostgresDatabase(Connect connect, std::shared_ptr<Membership> member)
      : connect_(std::move(connect)), member_(std::move(member)) {}

  void begin(std::string_view about) override {
    begun_ = true;
    part_ = 0;
    failedPart_.reset();
    seen_.begin(about);
    kept_.clear();
    // Only queued: a transaction that asks nothing never reaches the server.
    waiting_.push_back({mindsOthers_ ? "BEGIN ISOLATION LEVEL SERIALIZABLE" : "BEGIN ISOLATION LEVEL REPEATABLE READ"});
  }
  void commit() override {
    // A single waiting statement is the BEGIN itself. With writes behind it, or a transaction open
    // on the server, COMMIT has to travel.
    if (waiting_.size() == 1 && !inServersTransaction()) {  // nothing was asked
      waiting_.clear();
    } else {
      // A statement that failed before turns a commit into its opposite, whoever has caught the error.
      if (ask({"COMMIT"}).isUndone()) throw Unavailable("the cloud has undone a transaction in which something failed");
    }
    begun_ = false;
    seen_.end(true);
  }
  void rollback() override {
    // The queue goes first, or the ask() below would send the dropped writes along with the
    // ROLLBACK. On a lost connection there is nothing to roll back, and nothing is sent.
    waiting_.clear();
    begun_ = false;
    seen_.end(false);
    if (inServersTransaction()) ask({"ROLLBACK"});
  }
  bool inTransaction() const override { return begun_; }
  void enter(int part) override { part_ = part; }
  std::optional<int> failedPart() const override { return failedPart_; }

  std::optional<std::string> document(std::string_view path) override {
    if (auto fresh = takeFresh(path)) return first(*fresh);
    if (!begun_) return first(ask(reading(path)));
    // Noted before fetch(), because toFetch() counts this path among the siblings already read.
    seen_.read(path);
    auto known = seen_.document(path);
    if (!known) fetch(path);
    // After fetch() the path is known in any case, by itself or through its collection, if only as
    // nothing.
    return known ? *known : *seen_.document(path);
  }
  void documents(std::string_view collection, std::optional<Wanted> wanted, const Receiver& receive) override {
    if (begun_ && !wanted) {
      seen_.read(collection);
      if (!seen_.collection(collection)) fetch(collection);
    }
    // A collection known in full is handed out whole, without a trip, also when `wanted` is given.
    // What a query with `wanted` brings is not remembered, as it may be only a part.
    if (auto* known = begun_ ? seen_.collection(collection) : nullptr) {
      for (auto& [path, json] : *known)
        if (!receive(path, json)) return;
      return;
    }
    auto fresh = wanted ? std::nullopt : takeFresh(collection);
    Result rows = fresh ? std::move(*fresh) : ask(reading(collection, wanted));
    for (int row = 0; row < rows.rows() && receive(rows.text(row, 0), rows.text(row, 1)); row++) {
    }
  }
  void write(std::string_view path, std::string_view json) override {
    // Later reads in this transaction find the new text here, while the write itself may still be
    // waiting.
    if (begun_) seen_.write(path, std::string(json));
    send({"SELECT cloud.write($1, $2)", {std::string(path), std::string(json)}}, 1);
  }
  void remove(std::string_view path) override {
    if (begun_) seen_.write(path, {});
    send({"SELECT cloud.remove($1)", {std::string(path)}}, 1);
  }
  int clear(std::string_view below, int most) override {
    // The range takes what lies below the path and not its neighbours: for "USER/ann" it covers
    // "USER/ann/Save", but not "USER/anna". At most `most` documents go at once, and the answer
    // says how many did.
    Result gone =
        ask({"DELETE FROM cloud.documents WHERE path IN (SELECT path FROM cloud.documents "
             "WHERE path > $1 || '/' AND path < $1 || '0' ORDER BY path LIMIT $2::int) RETURNING path",
             {std::string(below), std::to_string(most)}});  // 0 follows the slash
    if (begun_)
      for (int row = 0; row < gone.rows(); row++) seen_.write(gone.text(row, 0), {});
    return gone.rows();
  }

  std::optional<std::string> live(std::string_view path) override {
    // The colon marks a live text, so that reading() and takeFresh() can tell it from a document
    // by the path alone. Live texts are not remembered in a transaction: each call asks.
    if (auto fresh = takeFresh(":" + std::string(path))) return first(*fresh);
    return first(ask(reading(":" + std::string(path))));
  }
  void setLive(std::string_view path, std::string_view json) override {
    send({"SELECT cloud.set_live($1, $2)", {std::string(path), std::string(json)}}, 1);
  }

  std::optional<std::string> kept(std::string_view name) override {
    if (auto known = kept_.find(name); begun_ && known != kept_.end()) return known->second;
    auto found = first(ask({"SELECT cloud.get_kept($1)", {std::string(name)}}));
    // Only what was found is remembered; a missing name is asked for again.
    if (begun_ && found) kept_.insert_or_assign(std::string(name), *found);
    return found;
  }
  void keep(std::string_view name, std::string_view json) override {
    if (begun_) kept_.insert_or_assign(std::string(name), std::string(json));
    send({"SELECT cloud.keep($1, $2)", {std::string(name), std::string(json)}});
  }

  void log(std::int64_t at, std::string_view event, std::string_view parameter) override {
    send({"SELECT cloud.log_event($1, $2, $3)", {std::to_string(at), std::string(event), std::string(parameter)}});
  }
  std::vector<std::string> events() override {
    Result rows = ask({"SELECT name || ' ' || parameter FROM cloud.events ORDER BY id"});
    std::vector<std::string> all;
    for (int row = 0; row < rows.rows(); row++) all.emplace_back(rows.text(row, 0));
    return all;
  }

  // Moves when somebody else writes. At 120 with 20 own writes it answers 100; one more of one's
  // own makes 121 - 21, still 100, and a foreign one then 122 - 21 = 101. Own writes that still
  // wait are counted already, but they travel with this question.
  std::int64_t version() override { return ask({"SELECT last_value FROM cloud.writes"}).integer(0, 0) - own_; }

  // --- what only a shared cloud has ---

  void mindOthers(bool does) override { mindsOthers_ = does; }

  const std::string& player() const override { return member_->id; }
  // A player who is out counts as connected, although there is no connection.
  bool connected() const override { return connected_ || member_->isOut(); }
  std::string forgotten() const override { return member_->forgotten; }
  void arrive() override {
    // Must come before begin(), which ends isOut(). Otherwise line() would refuse him for the rest
    // of the second with the old reason.
    if (member_->isOut()) lost_ = {};  // he was refused a moment ago, and now is not
    member_->begin();
    attend();
  }

  void attend() override {
    // In a transaction the connection is left to trip(), which knows whether the BEGIN has already
    // been sent.
    if (!begun_) line();
  }

  void watch(const std::string& path) override {
    try {
      // Its present content comes in the same trip, but is read after it: no change falls between the two.
      line();
      // Both go as transactions of their own, so listening is in force before the content is read.
      auto brought = guardedLine([&] { return connection_->run({listening(path), reading(path)}, true); });
      channels_[std::string(brought[0].text(0, 0))] = path;
      // Kept for the very next call only; see takeFresh().
      fresh_.emplace(path, std::move(brought[1]));
    } catch (const Disconnected&) {
      // A lost connection still leaves the wish behind, and line() takes it up later. After
      // another error, such as a forbidden path, nothing is kept.
      watched_.insert(path);
      throw;
    }
    watched_.insert(path);
  }
  void unwatch(const std::string& path) override {
    watched_.erase(path);
    // The server is not told. Messages that still come on the channel find no entry here, and
    // hear() passes over them.
    std::erase_if(channels_, [&](auto& one) { return one.second == path; });
  }
  std::set<std::string> changed() override {
    // Looks without waiting, and does not open a connection for it.
    if (connection_) hear({});
    return std::exchange(missed_, {});
  }

  std::string ask(int port, std::string_view path, std::string_view body) override {
    // After one question has run out of time, the next ones fail at once for five seconds instead
    // of waiting eight seconds each.
    if (Clock::now() - silent_ < std::chrono::seconds(5)) throw Unavailable("the program of the cloud does not answer");
    std::string number = std::to_string(
        ask({"SELECT cloud.ask($1, $2, $3)", {std::to_string(port), std::string(path), std::string(body)}})
            .integer(0, 0));
    for (auto until = Clock::now() + std::chrono::seconds(8); Clock::now() < until;) {
      // A message ends the wait early, but the answer is looked for after each round anyway, so a
      // message that was missed costs half a second at most.
      hear(std::chrono::milliseconds(500));
      Result row = ask({"SELECT done, answer FROM cloud.take_answer($1)", {number}});
      if (!row.rows()) continue;
      // The first column says whether the request succeeded; if not, the text is the reason and is
      // raised.
      if (row.text(0, 0) != "t") throw Error(std::string(row.text(0, 1)));
      return std::string(row.text(0, 1));
    }
    silent_ = Clock::now();
    throw Unavailable("the program of the cloud does not answer");
  }
  std::int64_t clock() override { return ask({"SELECT cloud.clock()"}).integer(0, 0); }

  std::optional<Request> request() override {
    // The oldest one without a result. It stays the next in line until finish() sets `done`.
    Result row = ask({"SELECT id, player, path, body, port FROM cloud.request WHERE done IS NULL ORDER BY id LIMIT 1"});
    if (!row.rows()) return {};
    return Request{row.integer(0, 0), std::string(row.text(0, 1)), std::string(row.text(0, 2)),
                   std::string(row.text(0, 3)), int(row.integer(0, 4))};
  }
  void finish(const Request& request, bool success, std::string_view text) override {
    send({"UPDATE cloud.request SET done = $2::boolean, answer = $3, body = '' WHERE id = $1",
          {std::to_string(request.id), success ? "true" : "false", std::string(text)}});
    // Wakes the player who waits in ask(). In a transaction both statements wait together, and
    // PostgreSQL delivers the message only with the commit.
    send({"SELECT pg_notify('answers of ' || $1, '')", {request.player}});
  }
  void waitForRequest(std::chrono::milliseconds longest) override {
    if (!listens_) ask({"LISTEN requests"});
    // Set after the question, not before: the question may open a new connection, and line()
    // resets this then.
    listens_ = true;
    hear(longest);
  }
  void tidy() override {
    // No text means that all went well.
    if (auto problem = first(ask({"SELECT cloud.tidy()"}))) log::warning("the cloud is not tidy: {}", *problem);
    sweep();
    // Newcomers are looked through once a minute at most, however often tidy() is called.
    if (Clock::now() - forgot_ < std::chrono::minutes(1)) return;
    forgot_ = Clock::now();
    ask({"SELECT cloud.forget_newcomers()"});
  }
  void noteRoom(bool hasRoom) override {
    // The condition leaves the row untouched when nothing has changed, so repeated calls write
    // nothing.
    ask({"UPDATE cloud.disk SET has_room = $1::boolean WHERE has_room <> $1::boolean", {hasRoom ? "true" : "false"}});
  }

 private:
  /// What `tidy` has undone still fills the disk. To clear it away can take long: others are answered meanwhile.
  void sweep() {
    // One sweep at a time. It has a connection of its own, because nothing else may be asked on it
    // before it is done; the next tidy() after that closes it.
    if (sweeper_ && !sweeper_->isDone()) return;
    sweeper_ = nullptr;
    // Selects no columns: only whether there are rows matters.
    Result litter =
        ask({"SELECT FROM pg_class WHERE oid IN ('pg_db_role_setting'::regclass, 'pg_authid'::regclass) "
             "AND (pg_stat_get_dead_tuples(reltoastrelid) > 1000 OR pg_relation_size(reltoastrelid) > 100000000)"});
    if (!litter.rows()) return;
    sweeper_ = connect_();
    sweeper_->start("VACUUM (SKIP_LOCKED) pg_db_role_setting, pg_authid");
  }
  void hear(std::chrono::milliseconds longest) {
    guardedLine([&] {
      // Channels are translated back into the paths that were watched. Being a set, `missed_`
      // holds a path once, however often it changed.
      for (auto& channel : connection_->heard(longest))
        if (auto found = channels_.find(channel); found != channels_.end()) missed_.insert(found->second);
    });
  }
  // No row and a null both mean that there is nothing.
  static std::optional<std::string> first(const Result& result) {
    if (!result.rows() || result.isNull(0, 0)) return {};
    return std::string(result.text(0, 0));
  }

  Statement reading(std::string_view path, std::optional<Wanted> wanted = {}) const {
    if (path.starts_with(':')) return {"SELECT cloud.get_live($1)", {std::string(path.substr(1))}};
    if (!SeenDocuments::isCollection(path)) return {"SELECT cloud.get($1)", {std::string(path)}};
    // Only without a player is the table read directly. The inner query takes the end of the list,
    // the outer one restores the order: the last two of a, b, c, d come as d, c and leave as c, d.
    if (wanted && wanted->last > 0 && player().empty())
      return {
          "SELECT * FROM (SELECT path, json FROM cloud.documents WHERE parent = $1 ORDER BY path DESC LIMIT $2::int) "
          "AS of_the_end ORDER BY path",
          {std::string(path), std::to_string(wanted->last)}};
    return {"SELECT path, json FROM cloud.list($1, $2, $3)",
            {std::string(path), std::string(wanted ? wanted->field : ""), std::string(wanted ? wanted->text : "")}};
  }

  /// Takes along what this transaction will probably want to read, too.
  void fetch(std::string_view path) {
    auto paths = seen_.toFetch(path);
    std::vector<Statement> statements;
    for (auto& one : paths) statements.push_back(reading(one));
    std::vector<Result> brought;
    try {
      brought = trip(std::move(statements));
    } catch (const Disconnected&) {
      throw;
    } catch (const std::exception&) {
      // One of the other paths may be to blame. The habit is dropped, so that another attempt asks
      // for this path without them. Where there was no habit, the error itself goes on.
      if (paths.size() > 1 && seen_.forget()) throw local::LostRace("what was fetched ahead cannot be read any more");
      throw;
    }
    // The results of what had been waiting stand in front. With BEGIN, one write and three paths
    // there are five, and those of the paths begin at 2. As the writes ran first, what is read
    // contains them already.
    std::size_t before = brought.size() - paths.size();
    for (std::size_t i = 0; i < paths.size(); i++) {
      Result& result = brought[before + i];
      if (!SeenDocuments::isCollection(paths[i])) {
        seen_.know(paths[i], first(result));
        continue;
      }
      SeenDocuments::List all;
      for (int row = 0; row < result.rows(); row++) all.emplace(result.text(row, 0), result.text(row, 1));
      seen_.know(paths[i], std::move(all));
    }
  }

  bool inServersTransaction() const { return connection_ && connection_->inTransaction(); }

  /// `writes`: how many changes it makes that version() counts.
  void send(Statement statement, int writes = 0) {
    own_ += writes;
    // The part is noted now: when the statement fails in a later trip, the transaction may long be
    // in another one.
    statement.part = part_;
    if (begun_)
      waiting_.push_back(std::move(statement));
    else
      ask(std::move(statement));
  }
  /// Sends what waits and this, and answers what this brought.
  Result ask(Statement statement) { return std::move(trip({std::move(statement)}).back()); }
  std::vector<Result> trip(std::vector<Statement> statements) {
    // Whatever is sent now may make the content from the watch out of date.
    fresh_.reset();
    for (Statement& one : statements) one.part = part_;
    // Emptied before anything is sent, so statements of a failed trip are not sent a second time.
    auto all = std::exchange(waiting_, {});
    all.insert(all.end(), std::make_move_iterator(statements.begin()), std::make_move_iterator(statements.end()));
    // A transaction that has begun on a lost connection must not go on with its second half on a new one.
    if (begun_ && !connection_ && std::string_view(all.front().text).substr(0, 5) != "BEGIN")
      throw Disconnected("the cloud was lost meanwhile");
    // Without a connection this is reached only outside a transaction or with its BEGIN in `all`,
    // so a new connection gets the whole of it.
    line();
    return guardedLine([&] {
      try {
        return connection_->run(all);
      } catch (const Disconnected&) {
        throw;
      } catch (...) {
        // The failed statement may have waited since an earlier part; its own mark names the right
        // one. A lost connection is nobody's fault and sets no part.
        failedPart_ = all[connection_->failed()].part;
        throw;
      }
    });
  }

  // Everything done on `connection_` goes through here. Only Disconnected drops it; after other
  // errors it stays in use.
  template <class F>
  std::invoke_result_t<F> guardedLine(F work) {
    try {
      return work();
    } catch (const Disconnected& error) {
      why_ = error.what();
      connection_ = nullptr;
      connected_ = false;
      lost_ = Clock::now();
      throw;
    }
  }

  /// Whoever asks again within a second is refused at once: many wait in a row.
  void line() {
    if (connection_) return;
    // At the start `connected_` is true, so the first call tries without delay.
    if (!connected_ && Clock::now() - lost_ < std::chrono::seconds(1)) throw Disconnected(why_);
    try {
      connection_ = connect_();
      connected_ = true;
      listens_ = false;
      channels_.clear();
      // Nobody knows what changed while the connection was away, so all that is watched counts as
      // changed.
      missed_ = watched_;
      // Channels belong to a connection and are asked for anew. A path that is forbidden now is
      // dropped; other errors give up the new connection.
      std::erase_if(watched_, [this](const std::string& path) {
        try {
          hearOf(path);
          return false;
        } catch (const local::Forbidden&) {  // since another version of the server
          return true;
        }
      });
    } catch (const std::exception& error) {
      // A refused login is noted like a loss, too: calls within the next second raise Disconnected
      // with its text.
      why_ = error.what();
      connection_ = nullptr;
      connected_ = false;
      lost_ = Clock::now();
      throw;
    }
  }
  void hearOf(const std::string& path) {
    auto channel = guardedLine([&] { return connection_->run({listening(path)}); });
    channels_[std::string(channel.back().text(0, 0))] = path;
  }
  static Statement listening(const std::string& path) { return {"SELECT cloud.watch($1)", {path}}; }

  /// What came together with the beginning of a watch is good for the call that follows.
  std::optional<Result> takeFresh(std::string_view path) {
    // Taken away even if it does not fit, so it serves one call at most. In a transaction it is
    // not used, because what is read there must come from the transaction itself.
    auto fresh = std::exchange(fresh_, std::nullopt);
    if (begun_ || !fresh || fresh->first != path) return {};
    return std::move(fresh->second);
  }

  Connect connect_;
  std::shared_ptr<Membership> member_;  // nobody in particular for the operators
  std::unique_ptr<Connection> connection_, sweeper_;
  bool connected_ = true;  // before the first try nobody has lost anything
  std::string why_;        // it was lost
  Clock::time_point lost_{}, silent_{}, forgot_{};
  bool listens_ = false;  // to requests
  bool begun_ = false, mindsOthers_ = true;
  int part_ = 0;  // of the transaction
  std::optional<int> failedPart_;
  SeenDocuments seen_;
  std::map<std::string, std::string, std::less<>> kept_;  // as this transaction knows it
  // In a transaction that has not reached the server yet, its BEGIN stands first.
  std::vector<Statement> waiting_;
  std::int64_t own_ = 0;
  // What is watched outlives a connection; what was missed is handed out once by changed().
  std::set<std::string> watched_, missed_;
  std::optional<std::pair<std::string, Result>> fresh_;
  std::map<std::string, std::string> channels_;  // to what is watched
};

}  // namespace

std::unique_ptr<SharedDatabase> join(Membership membership) {
  // Shared by the connecting function and the database, so that an id given while signing up is at
  // once what player() answers.
  auto kept = std::make_shared<Membership>(std::move(membership));
  return std::make_unique<PostgresDatabase>([kept] { return kept->connect(); }, kept);
}

// The empty membership never enters, so isOut() stays false, and its empty id makes player()
// empty, which reading() takes for an operator.
std::unique_ptr<SharedDatabase> operate(const std::string& address) {
  return std::make_unique<PostgresDatabase>(
      [address] { return std::make_unique<Connection>(Connection::Settings{{"dbname", address}}); },
      std::make_shared<Membership>());
}

}  // namespace engine::cloud::shared
