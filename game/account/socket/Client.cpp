/*
 * Speaks WebSocket through libwebsockets, with a thread for each connection. Connect() starts
 * Socket::Run and finishes only when the connection has ended. Whole text messages are posted from
 * that thread to the main one, where OnReceived runs and may store them for RecvString(). Send()
 * puts its text in a locked queue and wakes the thread, which does the writing. Client and thread
 * share the Socket, so either may be gone first.
 */
#include "game/account/socket/Client.h"

#include <libwebsockets.h>

#include <atomic>
#include <mutex>
#include <stdexcept>
#include <thread>

#include "engine/frame/World.h"
#include "game/core/Game.h"

using engine::Task;
using engine::TaskSource;

namespace {

// Bytes taken in at a time. A message of 3000 reaches Receive in at least three pieces.
constexpr int bufferSize = 1024;
constexpr int patience = 20;  // seconds, for the connection to be made

std::string SchemeOf(const std::string& uri) { return uri.substr(0, uri.find(':')); }

}  // namespace

/// One connection. Its thread holds it until the end.
struct Client::Socket {
  enum class State { connecting, open, closed };
  struct Outgoing {
    std::string text;  // behind the room that the library needs
    TaskSource<> sent;
  };

  explicit Socket(engine::MainQueue main) : queue(main), ended(main) {}

  engine::MainQueue queue;
  TaskSource<std::string> ended;  // with an error, or empty
  // Atomic, since the connection's thread writes it while the main one asks IsConnected().
  std::atomic<State> state = State::connecting;
  std::function<void(std::string)> received;  // on the main thread

  // Guards context, outgoing and closing, which both threads touch.
  std::mutex lock;
  lws_context* context = nullptr;  // while the thread runs
  std::deque<Outgoing> outgoing;
  bool closing = false;

  // The thread's own.
  lws* wsi = nullptr;
  std::string message, error;

  /// From any thread: lets the connection's own look at what is to be done.
  void Wake() {
    // Run clears context under this lock before it destroys it, so the context cannot vanish
    // between the test and the call.
    std::lock_guard hold(lock);
    if (context) lws_cancel_service(context);
  }

  static void Run(std::shared_ptr<Socket> socket, std::string uri);
  static int Call(lws* wsi, lws_callback_reasons reason, void* user, void* in, size_t length);
  void Receive(lws* from, const char* bytes, size_t length);
  int Write();
};

int Client::Socket::Call(lws* wsi, lws_callback_reasons reason, void*, void* in, size_t length) {
  auto* self = static_cast<Socket*>(lws_context_user(lws_get_context(wsi)));
  if (!self) return 0;
  switch (reason) {
    case LWS_CALLBACK_CLIENT_ESTABLISHED:
      self->state = State::open;
      // Close() may have been called while the connection was still being made; Write finds that
      // out now.
      lws_callback_on_writable(wsi);
      break;
    case LWS_CALLBACK_CLIENT_RECEIVE:
      self->Receive(wsi, static_cast<const char*>(in), length);
      break;
    // The answer to Wake(), now on the connection's own thread, where the library allows asking
    // for a turn to write.
    case LWS_CALLBACK_EVENT_WAIT_CANCELLED:
      if (self->wsi) lws_callback_on_writable(self->wsi);
      break;
    case LWS_CALLBACK_CLIENT_WRITEABLE:
      return self->Write();
    case LWS_CALLBACK_CLIENT_CONNECTION_ERROR:
      self->error = in ? std::string(static_cast<const char*>(in), length) : "the connection cannot be made";
      self->state = State::closed;
      break;
    case LWS_CALLBACK_CLIENT_CLOSED:
      self->state = State::closed;
      break;
    default:
      break;
  }
  return 0;
}

/// Messages come in pieces, and only whole ones are handed on; those that are no text are dropped.
void Client::Socket::Receive(lws* from, const char* bytes, size_t length) {
  if (lws_is_first_fragment(from)) message.clear();
  message.append(bytes, length);
  // Both must hold: the last frame of the message has begun, and none of its bytes are still to
  // come.
  if (!lws_is_final_fragment(from) || lws_remaining_packet_payload(from)) return;
  // The post takes copies, because message is cleared right after and the main thread runs this
  // later.
  if (!lws_frame_is_binary(from)) queue.post([call = received, text = message] { call(text); });
  message.clear();
}

int Client::Socket::Write() {
  std::unique_lock hold(lock);
  if (outgoing.empty()) {
    // Closing counts only when the queue is empty, so messages sent before Close() still go out.
    if (!closing) return 0;
    lws_close_reason(wsi, LWS_CLOSE_STATUS_NORMAL, nullptr, 0);
    return -1;  // the library ends the connection with that reason
  }
  Outgoing next = std::move(outgoing.front());
  outgoing.pop_front();
  // Released before the writing, so that Send() on the main thread need not wait for the network.
  hold.unlock();
  // The library writes its header into the LWS_PRE bytes before the pointer. For a text of 5 bytes
  // the string holds LWS_PRE + 5, and length is 5.
  auto* text = reinterpret_cast<unsigned char*>(next.text.data()) + LWS_PRE;
  size_t length = next.text.size() - LWS_PRE;
  if (lws_write(wsi, text, length, LWS_WRITE_TEXT) < int(length)) {
    next.sent.fail(std::runtime_error("the message cannot be sent"));
    return -1;
  }
  next.sent.finish();
  // One message goes out per turn. Asking again brings the next one, or the closing when none is
  // left.
  lws_callback_on_writable(wsi);
  return 0;
}

void Client::Socket::Run(std::shared_ptr<Socket> socket, std::string uri) {
  Socket& self = *socket;
  // The context keeps pointing to this array, so it has to live until the context is destroyed
  // below.
  const lws_protocols protocols[] = {{"", Call, 0, bufferSize, 0, nullptr, 0}, {nullptr, nullptr, 0, 0, 0, nullptr, 0}};
  lws_context_creation_info settings{};
  settings.port = CONTEXT_PORT_NO_LISTEN;
  settings.protocols = protocols;
  settings.options = LWS_SERVER_OPTION_DO_SSL_GLOBAL_INIT;
  settings.timeout_secs = patience;
  settings.user = &self;
  lws_set_log_level(0, nullptr);
  lws_context* context = lws_create_context(&settings);
  if (!context) {
    self.error = "there is no way to connect";
    self.state = State::closed;
  } else {
    {
      // Until here Wake() does nothing.
      std::lock_guard hold(self.lock);
      self.context = context;
    }
    const char *scheme = "", *host = "", *path = "";
    int port = 0;
    // Parsing cuts the text in place, and scheme, host and path point into it; uri is this
    // thread's own copy. The path comes without its leading slash, so "chat" is made "/chat"
    // below.
    if (lws_parse_uri(uri.data(), &scheme, &host, &port, &path)) self.error = "no address: " + uri;
    const std::string whole = std::string("/") + path, name = fmt::format("{}:{}", host, port);
    lws_client_connect_info to{};
    to.context = context;
    to.address = host;
    to.port = port;
    to.path = whole.c_str();
    to.host = to.origin = name.c_str();
    to.ssl_connection = std::string_view(scheme) == "wss" ? LCCSCF_USE_SSL : 0;
    // Filled before the connecting call returns, since callbacks can already come during it.
    to.pwsi = &self.wsi;
    if (!self.error.empty() || !lws_client_connect_via_info(&to)) {
      // A callback may have left a more exact reason, which is kept.
      if (self.error.empty()) self.error = "the connection cannot be made";
      self.state = State::closed;
    }
    // The callbacks run inside lws_service and end this loop by setting the state to closed.
    while (self.state != State::closed && lws_service(context, 0) >= 0) {
    }
    std::lock_guard hold(self.lock);
    self.context = nullptr;
  }
  if (context) lws_context_destroy(context);
  self.state = State::closed;
  std::unique_lock hold(self.lock);
  // Senders of messages still in the queue would wait forever if their tasks were not failed here.
  auto unsent = std::exchange(self.outgoing, {});
  hold.unlock();
  for (auto& one : unsent) one.sent.fail(std::runtime_error("the connection has ended"));
  // Resumes Connect(); an empty error means an end without a failure.
  self.ended.finish(self.error);
}

// ---------------------------------------------------------------------------------------------------------------------

Client::Client(std::string uri) : mUri(std::move(uri)), self(std::make_shared<Client*>(this)) {
  std::string scheme = SchemeOf(mUri);
  if (scheme != "ws" && scheme != "wss") throw std::invalid_argument("Unsupported protocol: " + scheme);
  StartQueueing();
}

// Posted messages and the rest of Connect() share the pointer self and find null there instead of
// a dead client. The thread is not waited for.
Client::~Client() {
  *self = nullptr;
  Close();
}

Task<> Client::Connect() {
  StartQueueing();
  auto alive = self;
  auto socket = mSocket = std::make_shared<Socket>(Game::World().queue());
  socket->received = [alive](std::string text) {
    if (*alive) (*alive)->OnReceived.run("a message", text);
  };
  // Taken before the thread starts, because the thread finishes it.
  Task<std::string> ended = socket->ended.task();
  std::thread(Socket::Run, socket, mUri).detach();
  std::string error = co_await std::move(ended);
  // The client may have been destroyed during the wait, so its members are out of bounds until
  // this is checked.
  if (!*alive) co_return;
  if (!error.empty()) mError = std::move(error);
  StopQueueing();
}

// Finishes when the library has taken the message, which does not mean that the other side has it.
// Throws without an open connection, and also when the connection ends first.
Task<> Client::Send(std::string m) {
  if (!IsConnected()) throw std::runtime_error("there is no connection");
  auto socket = mSocket;
  TaskSource<> sent(Game::World().queue());
  Task<> task = sent.task();
  {
    std::lock_guard hold(socket->lock);
    socket->outgoing.push_back({std::string(LWS_PRE, '\0') + m, std::move(sent)});
  }
  socket->Wake();
  co_await std::move(task);
}

void Client::StartQueueing() {
  // The test keeps a second handler from being added, which would store each message twice.
  if (!queueing) queueing = OnReceived.add([this](const std::string& message) { mMessages.push_back(message); });
}
// Messages already stored stay for RecvString().
void Client::StopQueueing() { OnReceived.remove(std::exchange(queueing, 0)); }

void Client::Close() {
  StopQueueing();
  if (!mSocket) return;
  {
    std::lock_guard hold(mSocket->lock);
    mSocket->closing = true;
  }
  mSocket->Wake();
}

// Oldest first. No value means that none is waiting, which differs from an empty message.
std::optional<std::string> Client::RecvString() {
  if (mMessages.empty()) return std::nullopt;
  std::string oldest = std::move(mMessages.front());
  mMessages.pop_front();
  return oldest;
}

// Before Connect() and while connecting, both this and IsClosed() are false.
bool Client::IsConnected() const { return mSocket && mSocket->state == Socket::State::open; }
bool Client::IsClosed() const { return mSocket && mSocket->state == Socket::State::closed; }
