/*
 * Plays both ends of a WebSocket connection in one process: the client under test, and a small
 * server written out byte by byte on the loopback address. The test thread is the server and uses
 * blocking reads and writes, while the client's connection has its own thread. A test therefore
 * starts Connect first, then answers the handshake, and calls await whenever the client needs
 * frames to take in what has happened.
 */
#include "game/account/socket/Client.h"

#include <arpa/inet.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <netinet/in.h>
#include <openssl/evp.h>
#include <openssl/sha.h>
#include <sys/socket.h>
#include <unistd.h>

#include <thread>

#include "game/core/TestGame.h"

namespace {

/// The other end of one connection, byte by byte.
class Server {
 public:
  Server() {
    listener_ = ::socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    // The port is still 0 here, so bind picks a free one, and getsockname reads back which.
    socklen_t length = sizeof address;
    ::bind(listener_, reinterpret_cast<sockaddr*>(&address), length);
    ::listen(listener_, 1);
    ::getsockname(listener_, reinterpret_cast<sockaddr*>(&address), &length);
    port = ntohs(address.sin_port);
  }
  ~Server() {
    if (peer_ >= 0) ::close(peer_);
    ::close(listener_);
  }
  void shake() {
    // Blocks until somebody connects, so Connect has to be started before.
    peer_ = ::accept(listener_, nullptr, nullptr);
    std::string asked;
    // Read one byte at a time, so that nothing after the blank line is swallowed; it would belong
    // to the first frame.
    for (char c; !asked.ends_with("\r\n\r\n") && ::read(peer_, &c, 1) == 1;) asked += c;
    const std::string header = "Sec-WebSocket-Key: ";
    size_t at = asked.find(header) + header.size();
    // The WebSocket standard fixes this constant: the server proves itself with the Base64 form of
    // the SHA-1 digest of key and constant.
    std::string key = asked.substr(at, asked.find("\r\n", at) - at) + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11";
    unsigned char digest[SHA_DIGEST_LENGTH], text[64];
    SHA1(reinterpret_cast<const unsigned char*>(key.data()), key.size(), digest);
    // The 20 bytes of the digest become 28 characters and a closing zero, which the conversion to
    // a string below relies on.
    EVP_EncodeBlock(text, digest, sizeof digest);
    send("HTTP/1.1 101 Switching Protocols\r\nUpgrade: websocket\r\nConnection: Upgrade\r\nSec-WebSocket-Accept: " +
         std::string(reinterpret_cast<char*>(text)) + "\r\n\r\n");
  }
  /// Opcode 0 goes on, 1 begins a text, 2 something else, 8 closes.
  void frame(int opcode, bool last, const std::string& text) {
    // The top bit marks the last piece of a message: 0x81 is a whole text, 0x01 only its
    // beginning.
    std::string head{char((last ? 0x80 : 0) | opcode)};
    // Up to 125 the length fits into one byte. Beyond that 126 announces two more, the high one
    // first: 3000 is sent as 126, 0x0b, 0xb8.
    if (text.size() < 126)
      head += char(text.size());
    else
      head += {char(126), char(text.size() >> 8), char(text.size() & 0xff)};
    send(head + text);
  }
  /// The next frame of the client: its opcode, and what it says.
  std::pair<int, std::string> read() {
    unsigned char head[2], mask[4], byte;
    take(head, 2);
    std::string text(head[1] & 0x7f, '\0');  // short ones only
    take(mask, 4);
    // A client has to mask its frames: each byte is combined by XOR with one of four mask bytes in
    // turn, and doing it again restores it.
    for (size_t i = 0; i < text.size(); i++) {
      take(&byte, 1);
      text[i] = char(byte ^ mask[i % 4]);
    }
    return {head[0] & 0x0f, text};
  }
  int port = 0;

 private:
  void send(const std::string& bytes) {
    for (size_t at = 0; at < bytes.size();)
      at += size_t(std::max<ssize_t>(::write(peer_, bytes.data() + at, bytes.size() - at), 1));
  }
  void take(unsigned char* to, size_t count) {
    for (; count > 0; count--)
      if (::read(peer_, to++, 1) != 1) throw std::runtime_error("the client has gone");
  }
  int listener_, peer_ = -1;
};

struct SocketClient : testing::Test, TestGame {
  // Stands before the client, whose address needs the port the server was given.
  Server server;
  Client client{fmt::format("ws://127.0.0.1:{}/room", server.port)};
  /// Frames go on until it is so.
  void await(const std::function<bool()>& condition) {
    for (int i = 0; i < 5000 && !condition(); i++) {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      frames();
    }
    ASSERT_TRUE(condition());
  }
};

TEST_F(SocketClient, ALongMessageInPiecesArrivesOnceAndWhole) {
  std::string text;
  while (text.size() < 5000) text += "Törväle ";
  text.resize(5000, '.');
  engine::Task<> connection = client.Connect();
  server.shake();
  await([&] { return client.IsConnected(); });
  server.frame(2, true, "no text");
  // These two bytes are the T and the first half of the ö, so this piece alone is not valid UTF-8.
  // The other two, 3000 and 1998 bytes, need the longer form of the length.
  server.frame(1, false, text.substr(0, 2));  // within a letter
  server.frame(0, false, text.substr(2, 3000));
  server.frame(0, true, text.substr(3002));
  server.frame(1, true, "next");
  std::vector<std::string> came;
  await([&] {
    while (auto message = client.RecvString()) came.push_back(*message);
    return came.size() >= 2;
  });
  EXPECT_THAT(came, testing::ElementsAre(text, "next"));

  engine::Task<> sent = client.Send("hello");
  // Blocks the main thread, so the message has to leave without another frame of the game.
  EXPECT_EQ(server.read(), std::pair(1, std::string("hello")));
  await([&] { return sent.done(); });

  client.Close();
  EXPECT_EQ(server.read(), std::pair(8, std::string("\x03\xe8")));  // 1000: as it should be
  // Arrives between the client's close and the server's answer, and must not turn up in
  // RecvString.
  server.frame(1, true, "too late");
  server.frame(8, true, "\x03\xe8");
  await([&] { return connection.done(); });
  EXPECT_TRUE(client.IsClosed());
  EXPECT_EQ(client.RecvString(), std::nullopt);
  EXPECT_EQ(client.Error(), "");
}

TEST_F(SocketClient, WhatCannotBeReachedIsAnErrorInWords) {
  EXPECT_THROW(
      {
        try {
          Client wrong("http://127.0.0.1/");
        } catch (const std::invalid_argument& error) {
          EXPECT_STREQ(error.what(), "Unsupported protocol: http");
          // Thrown on, so that EXPECT_THROW can check the type after the words have been checked.
          throw;
        }
      },
      std::invalid_argument);
  Client nobody("ws://127.0.0.1:1/");
  engine::Task<> connection = nobody.Connect();
  await([&] { return connection.done(); });
  EXPECT_NE(nobody.Error(), "");
  EXPECT_FALSE(nobody.IsConnected());
}

}  // namespace
