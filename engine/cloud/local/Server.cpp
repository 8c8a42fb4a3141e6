#include "engine/cloud/local/Server.h"

#include <charconv>

#include "engine/cloud/Errors.h"
#include "engine/cloud/HttpClient.h"
#include "engine/cloud/local/Store.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/frame/Log.h"
#include "engine/frame/World.h"

namespace engine::cloud::local {
namespace {

constexpr std::string_view localScheme = "local://";

std::map<std::pair<int, std::string>, ServerCommand::Answer>& commands() {
  static std::map<std::pair<int, std::string>, ServerCommand::Answer> all;  // filled while other statics are made
  return all;
}

/// "local://ranking:3000/LIVE/SCR"
ServerRequest requestOf(World& world, std::string_view url, std::string body) {
  std::string_view rest = url.substr(localScheme.size());
  // In "ranking:3000/LIVE/SCR" the slash is at 12 and the colon at 7, which leaves "3000" as the
  // port and "LIVE/SCR" as the path. The colon is looked for before the slash, so one in the path
  // does no harm.
  size_t slash = rest.find('/'), colon = rest.substr(0, slash).rfind(':');
  ServerRequest request;
  static_cast<ServerMoment&>(request) = ServerMoment(world);
  if (slash == rest.npos || colon == rest.npos) throw Error(fmt::format("no address of the local server: {}", url));
  std::string_view port = rest.substr(colon + 1, slash - colon - 1);
  auto [end, fault] = std::from_chars(port.begin(), port.end(), request.port);
  // Digits alone will do: "30x0" stops at the x and is refused, as is an empty port.
  if (fault != std::errc() || end != port.end()) throw Error(fmt::format("no address of the local server: {}", url));
  request.path = rest.substr(slash + 1);
  request.body = std::move(body);
  return request;
}

Task<> ask(World& world, std::shared_ptr<Store> store, ServerRequest request, Http::Done done) {
  bool success = true;
  std::string text;
  try {
    if (store->isJoined())
      text = co_await store->ask(world.queue(), request.port, request.path, request.body);
    else
      text = co_await store->call(
          world, [request = std::move(request)](Records& records) { return answerRequest(records, request); });
  } catch (const std::exception& error) {
    success = false;
    text = error.what();
  }
  if (!done) co_return;
  // The caller was promised another thread. Waiting for it keeps two driven runs alike: the outcome is there in this
  // frame, whoever looks first.
  std::thread([&] { tell(done, success, std::move(text)); }).join();
}

}  // namespace

std::string answerRequest(Records& records, const ServerRequest& request) {
  // The port and the last piece of the path choose the command: "LIVE/SCR" on 3000 looks up "SCR"
  // there. The rest is left to the command, as branch().
  auto found = commands().find({request.port, std::string(request.command())});
  if (found == commands().end()) throw Error(fmt::format("nobody answers {} on port {}", request.path, request.port));
  return found->second(records, request);
}

ServerMoment::ServerMoment(World& world) : time(world.device().clockMilliseconds() / 1000) {
  // Without a data folder `storage` stays empty, which also keeps ServerWorks::catchUp from doing
  // anything.
  if (!world.device().dataFolder().empty()) storage = world.device().dataFolder() / "storage";
}

std::string ServerMoment::sheet(std::string_view name) const {
  auto text = readFile(storage / "LIVE" / name);
  if (!text) throw StorageError(fmt::format("there is no sheet {}", name));
  return std::move(*text);
}

std::string_view ServerRequest::branch() const {
  size_t slash = path.rfind('/');
  // The view is made before substr, which on the string itself would return a temporary and leave
  // the result dangling. It points into `path` and lasts as long as that.
  return slash == path.npos ? std::string_view() : std::string_view(path).substr(0, slash);
}

std::string_view ServerRequest::command() const {
  size_t slash = path.rfind('/');
  return slash == path.npos ? std::string_view(path) : std::string_view(path).substr(slash + 1);
}

ServerCommand::ServerCommand(const std::vector<int>& ports, const char* name, Answer answer) {
  // A second command with the same port and name replaces the first.
  for (int port : ports) commands()[{port, name}] = answer;
}

void LocalHttp::post(std::string url, std::string body, Done done) {
  if (!url.starts_with(localScheme)) return web_.post(std::move(url), std::move(body), std::move(done));
  // A malformed address throws here, out of post(); what goes wrong later reaches `done`.
  ask(world_, store_, requestOf(world_, url, std::move(body)), std::move(done)).forget();
}

}  // namespace engine::cloud::local
