/*
 * Keeps logins in the store's own records, for a cloud without a real login service. One record
 * maps each login to a user id, another names who is signed in on this device. Signing in, linking
 * and leaving each change these in a single call to the store, and then pass the outcome to
 * State::change, which sets the current user and tells the listeners. The state is shared, so a
 * running task keeps it alive even after LocalAuth is gone.
 */
#include "engine/cloud/local/LocalAuth.h"

#include "engine/cloud/Errors.h"
#include "engine/cloud/local/Store.h"
#include "engine/device/Preferences.h"
#include "engine/frame/World.h"

namespace engine::cloud {

bool User::has(const std::string& name) const {
  return std::find(providers.begin(), providers.end(), name) != providers.end();
}

namespace local {
namespace {

constexpr const char* loginsName = "logins";  // provider to user id
constexpr const char* knownName = "PlayerKnown";

User userOf(Records& records, const std::string& id) {
  User user{id, {}};
  Value logins = records.kept(loginsName).value_or(Map());
  // Guest logins may carry a player's name at the end, so they are recognised by their beginning
  // and reported as plain guest.
  for (auto& [name, owner] : logins.map())
    if (owner.text() == id) user.providers.push_back(name.starts_with(provider::guest) ? provider::guest : name);
  return user;
}

void checkCredential(const Credential& credential) {
  if (credential.provider == provider::email) throw Refused("this cloud keeps no passwords");
}

std::string newId(Random& random) {
  constexpr std::string_view signs = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789";
  std::string id;
  while (id.size() < 28) id += signs[size_t(random.range(0, int(signs.size())))];
  return id;
}

}  // namespace

struct LocalAuth::State {
  World& world;
  std::shared_ptr<Store> store;
  std::string signedIn;  // the name under which the store keeps who is signed in on this device
  std::string guest;     // and the one of this player's guest
  std::optional<User> user;
  std::map<int, std::function<void()>> listeners;
  int lastListener = 0;

  std::string loginOf(const Credential& credential) const {
    return credential.provider == provider::guest ? guest : credential.provider;
  }

  void change(std::optional<User> next) {
    user = std::move(next);
    // Nothing here takes this mark back, so isKnown stays true after signing out.
    if (user) world.part<Preferences>().set(knownName, 1);
    // Goes through a copy, since a listener may add or remove listeners; the check skips those
    // removed by an earlier one in the same round.
    for (auto& [id, listener] : std::map(listeners))
      if (listeners.contains(id)) guarded("change of the user", listener);
  }

  // Static, so that the state outlives the call.
  static Task<std::string> prepare(std::shared_ptr<State> self) {
    std::string status = co_await self->store->status(self->world.queue());
    // Without an available store the user is left as it was and no listener is called.
    if (status != Store::available) co_return status;
    auto found = co_await self->store->call(self->world.queue(), [name = self->signedIn](Records& records) {
      auto id = records.kept(name);
      return id && id->isText() ? std::optional(userOf(records, id->text())) : std::nullopt;
    });
    self->change(std::move(found));
    co_return status;
  }

  static Task<User> enter(std::shared_ptr<State> self, Credential credential) {
    // The work holds copies of what it needs instead of the state. The fresh id is drawn
    // beforehand and used only when the login has no owner and the store names no player.
    auto work = [credential, login = self->loginOf(credential), name = self->signedIn,
                 fresh = newId(self->world.random().looks)](Records& records) {
      checkCredential(credential);
      Value logins = records.kept(loginsName).value_or(Map());
      std::string id = logins[login].text();
      // A login that already has an id skips both cases below, so signing in again gives the same
      // user.
      if (id.empty() && !records.player().empty()) {
        // The server of a group has made one player for this device, and knows no other service that could vouch.
        if (credential.provider != provider::guest)
          throw Refused("this login is not linked to the player of this device");
        logins.toMap().set(login, id = records.player());
        records.keep(loginsName, logins);
      }
      if (id.empty()) {
        logins.toMap().set(login, id = fresh);
        records.keep(loginsName, logins);
      }
      records.keep(name, id);
      return userOf(records, id);
    };
    User user = co_await self->store->call(self->world.queue(), std::move(work));
    self->change(user);
    co_return user;
  }

  static Task<User> link(std::shared_ptr<State> self, Credential credential) {
    auto work = [credential, login = self->loginOf(credential), name = self->signedIn](Records& records) {
      checkCredential(credential);
      std::string id = records.kept(name).value_or(Value()).text();
      if (id.empty()) throw Refused("nobody is signed in");
      Value logins = records.kept(loginsName).value_or(Map());
      // A login nobody owns falls back to the id itself and passes the check; one owned by someone
      // else is never moved.
      std::string owner = logins[login].text(id);
      if (owner != id) throw Refused("this login belongs to another player");
      logins.toMap().set(login, id);
      records.keep(loginsName, logins);
      return userOf(records, id);
    };
    User user = co_await self->store->call(self->world.queue(), std::move(work));
    self->change(user);
    co_return user;
  }

  static Task<> leave(std::shared_ptr<State> self) {
    // Clears just who is signed in. The logins stay, so the same guest comes back to the same id.
    co_await self->store->call(self->world.queue(),
                               [name = self->signedIn](Records& records) { records.keep(name, {}); });
    self->change({});
  }
};

// The values follow the order of State's fields. With player "ann" the guest login ends in " of
// ann", so players sharing a store get separate guests.
LocalAuth::LocalAuth(World& world, std::shared_ptr<Store> store, std::string device, const std::string& player)
    : state_(new State{world,
                       std::move(store),
                       "user of " + device,
                       player.empty() ? provider::guest : provider::guest + (" of " + player),
                       {},
                       {},
                       0}) {}

bool LocalAuth::isKnown(World& world) { return world.part<Preferences>().integer(knownName) != 0; }

Task<std::string> LocalAuth::prepare() { return State::prepare(state_); }
std::optional<User> LocalAuth::user() const { return state_->user; }
Task<User> LocalAuth::signIn(Credential credential) { return State::enter(state_, std::move(credential)); }
Task<User> LocalAuth::link(Credential credential) { return State::link(state_, std::move(credential)); }
// Nobody waits for this: user() still gives the old user until the store has answered.
void LocalAuth::signOut() { State::leave(state_).forget(); }

Subscription LocalAuth::onChange(std::function<void()> listener) {
  int id = ++state_->lastListener;
  state_->listeners.emplace(id, std::move(listener));
  // The weak pointer lets a subscription outlive LocalAuth, when stopping it does nothing, and
  // keeps it from holding the state alive.
  return Subscription([weak = std::weak_ptr(state_), id] {
    if (auto state = weak.lock()) state->listeners.erase(id);
  });
}

// There is nobody to ask, so the credential is made up on the spot; signing in and linking here
// look at its provider alone.
Task<Credential> LocalAuth::login(std::string provider, std::string) {
  return state_->store->run(state_->world.queue(), [provider] {
    Credential credential;
    credential.provider = provider;
    credential.token = "local";
    return credential;
  });
}

}  // namespace local
}  // namespace engine::cloud
