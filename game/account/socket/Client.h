#pragma once
// A connection for text messages, by WebSocket:
//
//   Client client("wss://chat.example/room");
//   client.Connect().forget();                          // ends with the connection
//   while (auto message = client.RecvString()) ...      // once a frame
//
// Everything here runs on the main thread; the connection itself has a thread of its own.
#include <deque>
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/frame/Task.h"
#include "engine/motion/Actions.h"

class Client {
 public:
  /// Raises std::invalid_argument for an address that does not begin with ws: or wss:.
  explicit Client(std::string uri);
  ~Client();
  Client(const Client&) = delete;

  /// Connects and receives until the connection ends. It raises nothing: Error says what went wrong.
  engine::Task<> Connect();
  /// As one whole message. Raises an error without an open connection.
  engine::Task<> Send(std::string m);
  /// A normal end. What still comes is not kept.
  void Close();

  std::optional<std::string> RecvString();  ///< the oldest message, taken out; none when there is none
  engine::Actions<const std::string&> OnReceived;

  bool IsConnected() const;
  bool IsClosed() const;
  const std::string& Error() const { return mError; }  ///< of the last Connect that failed

 private:
  struct Socket;
  void StartQueueing();
  void StopQueueing();

  std::string mUri;
  std::deque<std::string> mMessages;
  std::string mError;
  int queueing = 0;
  std::shared_ptr<Socket> mSocket;
  std::shared_ptr<Client*> self;  // for what is on its way from the connection's thread: none once this is gone
};
