/*
 * Sends web requests with libcurl's multi interface on one background thread. post and date fill a
 * Request on the caller's thread, and send checks its address and puts it into the fresh list
 * under the lock. The loop takes it from there, drives the transfer and gives the outcome to
 * finish, which tells it through the caller's function. The client and the thread both own the
 * Shared state, so the detached thread can outlive the client. WebTime turns the same kind of
 * answer into a Task.
 */
#include "engine/cloud/HttpClient.h"

#include <curl/curl.h>

#include <condition_variable>
#include <mutex>
#include <thread>

#include "engine/cloud/Errors.h"
#include "engine/frame/Log.h"

namespace engine::cloud {

// One transfer with everything libcurl points into: the body, the error text, the header list and
// the answer. It lives on the heap and only its owner changes, so those addresses hold until the
// transfer is over.
struct HttpClient::Request {
  CURL* curl = curl_easy_init();
  curl_slist* headers = nullptr;
  char error[CURL_ERROR_SIZE] = "";
  std::string url, body, answer;
  bool wantsDate = false;
  Done done;

  Request() {
    if (!curl) throw Error("no memory for a web request");
  }
  ~Request() {
    // The handle goes first, because it still refers to the header list.
    curl_easy_cleanup(curl);
    curl_slist_free_all(headers);
  }
};

// The lock guards fresh and the flags. Whichever owner lets go last, the client or the thread,
// runs the destructor, which takes the handles out of multi before they are freed.
struct HttpClient::Shared {
  CURLM* multi = curl_multi_init();
  std::mutex lock;
  std::condition_variable ended;
  std::vector<std::unique_ptr<Request>> fresh;
  std::map<CURL*, std::unique_ptr<Request>> underWay;  // the client's own thread only
  std::chrono::steady_clock::time_point leaveBy = std::chrono::steady_clock::time_point::max();
  bool started = false, closing = false, gone = false;

  ~Shared() {
    for (auto& [curl, request] : underWay) curl_multi_remove_handle(multi, curl);
    underWay.clear();
    curl_multi_cleanup(multi);
  }
};

HttpClient::HttpClient() {
  // A static, so libcurl is set up once for the whole process, however many clients there are.
  static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
  if (ready != CURLE_OK) throw Error("the web client cannot start");
  shared_ = std::make_shared<Shared>();
}

HttpClient::~HttpClient() {
  std::unique_lock hold(shared_->lock);
  // Without a request there was never a thread, and nobody would set gone.
  if (!shared_->started) return;
  shared_->closing = true;
  shared_->leaveBy = std::chrono::steady_clock::now() + leavingTime;
  curl_multi_wakeup(shared_->multi);
  // The wait frees the lock, which the loop needs to see closing. Twice the leaving time, 6 s,
  // leaves room for a callback that is still running at the end of the 3 s.
  shared_->ended.wait_for(hold, leavingTime * 2, [&] { return shared_->gone; });
}

void HttpClient::post(std::string url, std::string body, Done done) {
  auto request = std::make_unique<Request>();
  request->url = std::move(url);
  request->body = std::move(body);
  request->done = std::move(done);
  request->headers = curl_slist_append(nullptr, "Content-Type: application/json");
  // A header without a value takes it out: libcurl would otherwise announce larger bodies with
  // "Expect: 100-continue" and wait for the server's consent.
  request->headers = curl_slist_append(request->headers, "Expect:");
  CURL* curl = request->curl;
  curl_easy_setopt(curl, CURLOPT_POST, 1L);
  // libcurl does not copy this body, hence the copy in the Request. The size is given apart, so
  // zero bytes and an empty body go out as they are.
  curl_easy_setopt(curl, CURLOPT_POSTFIELDS, request->body.data());
  curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request->body.size()));
  curl_easy_setopt(curl, CURLOPT_TIMEOUT_MS, long(std::chrono::milliseconds(postTime).count()));
  send(std::move(request));
}

void HttpClient::date(std::string url, Done done) {
  auto request = std::make_unique<Request>();
  request->url = std::move(url);
  request->wantsDate = true;
  request->done = std::move(done);
  request->headers = curl_slist_append(nullptr, "Cache-Control: no-cache, no-store");
  request->headers = curl_slist_append(request->headers, "Pragma: no-cache");
  CURL* curl = request->curl;
  curl_easy_setopt(curl, CURLOPT_TIMEOUT_MS, long(std::chrono::milliseconds(dateTime).count()));
  send(std::move(request));
}

// Raises Error on the caller's thread when the address is not http or https; the request is freed
// then and its done is not called.
void HttpClient::send(std::unique_ptr<Request> request) {
  CURL* curl = request->curl;
  char* scheme = nullptr;
  CURLU* parts = curl_url();
  bool known = parts && curl_url_set(parts, CURLUPART_URL, request->url.c_str(), 0) == CURLUE_OK &&
               curl_url_get(parts, CURLUPART_SCHEME, &scheme, 0) == CURLUE_OK &&
               (std::string_view(scheme) == "http" || std::string_view(scheme) == "https");
  curl_free(scheme);
  curl_url_cleanup(parts);
  if (!known) throw Error("no web address: " + request->url);

  curl_easy_setopt(curl, CURLOPT_URL, request->url.c_str());
  curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(curl, CURLOPT_SSL_VERIFYPEER, 1L);
  curl_easy_setopt(curl, CURLOPT_SSL_VERIFYHOST, 2L);
  // Keeps libcurl from using signals for its timeouts, which does not go together with threads.
  curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(curl, CURLOPT_ERRORBUFFER, request->error);
  curl_easy_setopt(curl, CURLOPT_HTTPHEADER, request->headers);
  // Null when nobody will read the body: the write function then drops the text but still reports
  // it as taken, as any other number would abort the transfer.
  curl_easy_setopt(curl, CURLOPT_WRITEDATA, request->done && !request->wantsDate ? &request->answer : nullptr);
  curl_easy_setopt(
      curl, CURLOPT_WRITEFUNCTION, +[](char* text, size_t one, size_t count, void* answer) -> size_t {
        if (answer) static_cast<std::string*>(answer)->append(text, one * count);
        return one * count;
      });

  std::lock_guard hold(shared_->lock);
  shared_->fresh.push_back(std::move(request));
  // Only the first request starts the thread. It then waits for the lock held here, so it finds
  // the request in the list.
  if (!std::exchange(shared_->started, true)) std::thread(loop, shared_).detach();
  // A wakeup that comes while the thread is not polling ends its next poll at once, so a request
  // never waits out the idle minute.
  curl_multi_wakeup(shared_->multi);
}

void HttpClient::loop(std::shared_ptr<Shared> shared) {
  for (;;) {
    bool closing;
    {
      std::lock_guard hold(shared->lock);
      for (auto& request : shared->fresh) {
        CURL* curl = request->curl;
        curl_multi_add_handle(shared->multi, curl);
        shared->underWay.emplace(curl, std::move(request));
      }
      shared->fresh.clear();
      // Once closing, the loop goes on until nothing is under way or the time to leave has come.
      closing = shared->closing && (shared->underWay.empty() || std::chrono::steady_clock::now() >= shared->leaveBy);
    }
    if (closing) break;
    int running = 0, left = 0;
    curl_multi_perform(shared->multi, &running);
    while (CURLMsg* message = curl_multi_info_read(shared->multi, &left)) {
      if (message->msg != CURLMSG_DONE) continue;
      CURL* curl = message->easy_handle;
      // Read before the handle is removed, because the message is no longer valid after that.
      int code = message->data.result;
      curl_multi_remove_handle(shared->multi, curl);
      auto request = std::move(shared->underWay.extract(curl).mapped());
      // Called without the lock, so a callback may post again; send would otherwise block on its
      // own thread's lock.
      finish(*request, code);
    }
    // With transfers under way the loop looks again after 200 ms at the latest, and so notices the
    // time to leave. Idle, it sleeps for up to a minute unless woken.
    curl_multi_poll(shared->multi, nullptr, 0, running || !shared->underWay.empty() ? 200 : 60'000, nullptr);
  }
  std::lock_guard hold(shared->lock);
  shared->gone = true;
  shared->ended.notify_all();
}

void HttpClient::finish(Request& request, int code) {
  if (!request.done) return;
  long status = 0;
  const std::string& url = request.url;
  curl_easy_getinfo(request.curl, CURLINFO_RESPONSE_CODE, &status);
  if (code != CURLE_OK) {
    const char* why = request.error[0] ? request.error : curl_easy_strerror(CURLcode(code));
    tell(request.done, false, fmt::format("the request to {} failed: {}", url, why));
  } else if (request.wantsDate) {
    curl_header* date = nullptr;
    if (curl_easy_header(request.curl, "Date", 0, CURLH_HEADER, -1, &date) == CURLHE_OK)
      tell(request.done, true, date->value);
    else
      tell(request.done, false, fmt::format("{} answered without a date", url));
  } else if (status < 200 || status >= 300) {
    tell(request.done, false, fmt::format("{} answered with status {}: {}", url, status, request.answer));
  } else {
    tell(request.done, true, std::move(request.answer));
  }
}

// The text of the caught error becomes the text of the second call. An error raised about a
// failure is only logged, so there are at most two calls.
void tell(const Http::Done& done, bool success, std::string text) {
  if (!done) return;
  try {
    return done(success, std::move(text));
  } catch (const std::exception& error) {
    text = error.what();
  } catch (...) {
    text = "an error of an unknown kind";
  }
  if (success)
    guarded("answer of a web request", [&] { done(false, std::move(text)); });
  else
    log::error("the answer of a web request raised an error: {}", text);
}

// The function runs on the client's thread after this one has returned, so it holds its own copy
// of the source. An address that send refuses raises here instead of failing the task.
Task<std::string> WebTime::date() {
  TaskSource<std::string> source(queue_);
  Task<std::string> task = source.task();
  client_.date(url_, [source](bool success, std::string text) {
    if (success)
      source.finish(std::move(text));
    else
      source.fail(Unavailable(text));
  });
  return task;
}

}  // namespace engine::cloud
