/*
 * Runs HttpClient against a real web server on this machine, listening on a thread of the fixture.
 * Each test sets its handlers first, then calls listen, then sends and blocks or runs frames until
 * the answer is there. Covered are the thread and text of an answer, failures by status and by a
 * dead server, a callback that raises, refused addresses and the date.
 */
#include "engine/cloud/HttpClient.h"

#include <gtest/gtest.h>
#include <httplib.h>

#include <future>

#include "engine/cloud/Errors.h"
#include "engine/cloud/TestCloud.h"

using namespace engine;
using namespace engine::cloud;

namespace {

struct HttpClientTest : testing::Test {
  httplib::Server server;
  int port = 0;
  std::thread listening;
  HttpClient client;
  std::thread::id caller = std::this_thread::get_id();

  struct Outcome {
    bool success;
    std::string text;
    bool sameThread;
  };

  void listen() {
    server.set_tcp_nodelay(true);
    server.set_keep_alive_max_count(1);  // else stop() waits for the connection to grow old
    // The system picks a free port. Binding comes before the thread starts, so url() knows the
    // port as soon as listen returns.
    port = server.bind_to_any_port("127.0.0.1");
    listening = std::thread([this] { server.listen_after_bind(); });
    while (!server.is_running()) std::this_thread::yield();
  }
  ~HttpClientTest() override {
    server.stop();
    // A thread that is still joinable when destroyed ends the program. The first test has already
    // joined its own, hence the question.
    if (listening.joinable()) listening.join();
  }
  std::string url(const std::string& path) const { return fmt::format("http://127.0.0.1:{}/{}", port, path); }
  // Waits for the answer, which is why the function may hold the promise by reference.
  Outcome post(const std::string& path, std::string body) {
    std::promise<Outcome> promise;
    client.post(url(path), std::move(body), [&](bool success, std::string text) {
      promise.set_value({success, std::move(text), std::this_thread::get_id() == caller});
    });
    return promise.get_future().get();
  }
};

TEST_F(HttpClientTest, AnswersOnAThreadOfItsOwnAndAnErrorStatusIsAFailure) {
  server.Post("/LIVE/SCR", [](const httplib::Request& request, httplib::Response& response) {
    response.set_content(fmt::format("{}|{}|{}", request.get_header_value("Content-Type"),
                                     request.get_header_value("Content-Length"), request.body),
                         "text/plain");
  });
  server.Post("/LIVE/Broken", [](const httplib::Request&, httplib::Response& response) {
    response.status = 500;
    response.set_content("out of order", "text/plain");
  });
  listen();

  Outcome good = post("LIVE/SCR", R"({"nick":"레나"})");
  EXPECT_TRUE(good.success);
  // The length is in bytes: the two Korean letters take three each in UTF-8, which makes 17 for 13
  // characters.
  EXPECT_EQ(good.text, R"(application/json|17|{"nick":"레나"})");
  EXPECT_FALSE(good.sameThread);
  EXPECT_EQ(post("LIVE/SCR", "").text, "application/json|0|");

  Outcome broken = post("LIVE/Broken", "{}");
  EXPECT_FALSE(broken.success);
  EXPECT_NE(broken.text.find("500"), std::string::npos) << broken.text;
  EXPECT_FALSE(broken.sameThread);

  // With nobody listening the failure comes from the connection, not from a status.
  server.stop();
  listening.join();
  EXPECT_FALSE(post("LIVE/SCR", "{}").success);
}

TEST_F(HttpClientTest, AnAnswerThatRaisesAnErrorIsToldOnceMore) {
  server.Post("/x",
              [](const httplib::Request&, httplib::Response& response) { response.set_content("{", "text/plain"); });
  listen();
  std::promise<std::string> second;
  client.post(url("x"), "", [&](bool success, std::string text) {
    // The first call leaves the promise alone, so only the second one, with the raised error's
    // text, can fulfil it.
    if (success) throw std::runtime_error("cannot parse " + text);
    second.set_value(text);
  });
  EXPECT_EQ(second.get_future().get(), "cannot parse {");
}

// No server is needed: the address is checked before the request is queued, and the error reaches
// the caller directly. The first two have a scheme that is not allowed, the last two have none.
TEST_F(HttpClientTest, RefusesWhatIsNoWebAddressAtOnce) {
  for (const char* address : {"file:///etc/passwd", "ftp://127.0.0.1/x", "", "//x"})
    EXPECT_THROW(client.post(address, "", {}), Error) << address;
}

TEST_F(HttpClientTest, TellsTheDateOfTheServer) {
  server.Get("/", [](const httplib::Request&, httplib::Response& response) {
    response.set_header("Date", "Thu, 01 Jan 2026 14:59:58 GMT");
  });
  listen();
  TestWorld test;
  WebTime time(test.world.queue(), client, url(""));
  Task<std::string> date = time.date();
  // The task needs frames to complete, because the answer arrives on the client's thread and comes
  // over through the world's queue. Blocking here would wait for ever.
  while (!date.done()) {
    test.frames();
    std::this_thread::yield();
  }
  EXPECT_EQ(date.take(), "Thu, 01 Jan 2026 14:59:58 GMT");
}

}  // namespace
