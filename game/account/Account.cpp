#include "game/account/Account.h"

#include "engine/frame/World.h"
#include "game/core/Game.h"

static const Game::Forget forget(Account::AccountInstRelease);

std::string AccountLevel::RandomString(int length, bool) {
  constexpr std::string_view signs = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789";
  std::string text;
  for (int i = 0; i < length; i++) text += signs[size_t(Game::World().random().looks.range(0, int(signs.size())))];
  return text;
}

engine::Task<> Account::AccountSetAsync(engine::Map) { return CreateAccountAsync(true); }
engine::Task<> Account::CreateAccountAsync(bool) { return engine::Task<>::ready(); }
engine::Task<> Account::InitDataAsync() {
  Inst = shared_from_this();
  isSetInst = true;
  return engine::Task<>::ready();
}
