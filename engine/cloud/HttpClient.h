#pragma once
// The real web client. Certificates are checked, only http and https are spoken, redirects are not followed.
#include <chrono>
#include <memory>

#include "engine/cloud/Http.h"
#include "engine/cloud/ServerTime.h"

namespace engine::cloud {

class HttpClient : public Http {
 public:
  HttpClient();
  /// Lets requests under way come to their end, but no longer than three seconds.
  ~HttpClient() override;

  void post(std::string url, std::string body, Done done) override;
  /// Answers the "date" header of an uncached response.
  void date(std::string url, Done done);

  static constexpr std::chrono::seconds postTime{20}, dateTime{10}, leavingTime{3};

 private:
  struct Request;
  struct Shared;
  void send(std::unique_ptr<Request> request);
  static void loop(std::shared_ptr<Shared> shared);
  static void finish(Request& request, int code);
  std::shared_ptr<Shared> shared_;
};

/// Tells an outcome, and a success once more as a failure when the call itself raised an error.
void tell(const Http::Done& done, bool success, std::string text);

/// Asks a public web site.
class WebTime : public ServerTime {
 public:
  WebTime(MainQueue queue, HttpClient& client, std::string url)
      : queue_(std::move(queue)), client_(client), url_(std::move(url)) {}
  Task<std::string> date() override;

 private:
  MainQueue queue_;
  HttpClient& client_;
  std::string url_;
};

}  // namespace engine::cloud
