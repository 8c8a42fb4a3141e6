#pragma once
// libpq, as far as the cloud needs it: statements with their values, several at once in one trip to the server.
#include <chrono>
#include <string>
#include <string_view>
#include <vector>

struct pg_conn;
struct pg_result;

namespace engine::cloud::shared {

/// What a statement brought: rows of texts.
class Result {
 public:
  explicit Result(pg_result* result = nullptr) : result_(result) {}
  Result(Result&& other) noexcept : result_(std::exchange(other.result_, nullptr)) {}
  Result& operator=(Result&& other) noexcept {
    std::swap(result_, other.result_);
    return *this;
  }
  ~Result();
  int rows() const;
  bool isNull(int row, int column) const;
  std::string_view text(int row, int column) const;
  std::int64_t integer(int row, int column) const;
  bool isUndone() const;  ///< of a COMMIT
  pg_result* get() const { return result_; }

 private:
  pg_result* result_;
};

struct Statement {
  const char* text;  ///< with $1, $2 for the values, which are never pasted into it
  std::vector<std::string> values = {};
  int part = 0;  ///< of a transaction; for whoever wants to know what has failed
};

class Connection {
 public:
  using Settings = std::vector<std::pair<std::string, std::string>>;
  static constexpr int patience = 10;  ///< seconds until a server without an answer counts as lost

  /// Raises Disconnected, or Refused.
  explicit Connection(const Settings& settings);
  ~Connection();
  Connection(const Connection&) = delete;

  /// Does them in their order, and answers what each one brought. Raises the error of the first one that fails; those
  /// behind it are not done. `apart`: each is a transaction of its own, if none has begun.
  std::vector<Result> run(const std::vector<Statement>& statements, bool apart = false);
  /// The place among them of the last one that has failed.
  std::size_t failed() const { return failed_; }
  bool inTransaction() const;
  /// Begins something that may take longer than anybody waits. Nothing else may be asked here before it is done.
  void start(const char* statement);
  bool isDone();
  /// Names of channels on which others said something. Waits for that, but not for ever.
  std::vector<std::string> heard(std::chrono::milliseconds longest);

 private:
  [[noreturn]] void lose(const std::string& why);
  Result next();
  pg_conn* connection_;
  std::size_t failed_ = 0;
};

}  // namespace engine::cloud::shared
