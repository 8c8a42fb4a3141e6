/*
 * Keeps the chat connected: it logs in at the service, finds the channel named like the branch,
 * loads recent messages and then subscribes, so that later lines arrive by callback. The steps are
 * coroutines; login, search and loading each carry a number that is compared after the wait, so an
 * outdated answer changes nothing. When one of them fails it is tried again after a second, unless
 * it was refused. Messages, channel and user data are shared by the process, while blocked ids,
 * bans and titles belong to the part of one account.
 */
#include "game/services/chat/ChattingControl.h"

#include <algorithm>

#include "engine/cloud/Cloud.h"
#include "engine/cloud/Live.h"
#include "engine/device/Preferences.h"
#include "game/account/Account.h"
#include "game/account/cloud/FirebaseManager.h"
#include "game/core/Game.h"
#include "game/core/GameManager.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/NJson.h"
#include "game/core/time/TimeControl.h"
#include "game/services/chat/ChattingMessage.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_PART(ChattingControl);

// --- the connection of the process -----------------------------------------------------------------------------------

struct ChattingControl::Connection {
  static inline ChattingControl* part = nullptr;  // the one that connected last
  // Answers of the service that belong to an earlier number came too late, and so do attempts to try again.
  static inline int login = 0, lookup = 0, load = 0;

  // Raising the three numbers stops the coroutines that carry one: when they wake, their number no
  // longer fits, and they leave alone what was cleared here.
  static void Forget() {
    part = nullptr, login++, lookup++, load++;
    ConnectUserData.reset();
    ConnectChanelName.clear();
    messagesWorld.clear(), messagesLocal.clear();
    IsLocalLanguageFilter = false;
  }

  static bool IsPossible() { return FirebaseManager::Inst && FirebaseManager::Inst->user; }
  static cloud::Chat& Service() { return FirebaseManager::Inst->Cloud().chat(); }
  static const std::string& Uid() { return FirebaseManager::Inst->UserUid(); }
  /// The chat of the live account.
  static ChattingControl* Live() { return Account::isSetInst() ? Account::Inst->Chatting.get() : nullptr; }

  template <class T>
  struct Result {
    // There are three outcomes: a value, a refusal, or neither, which login, search and loading
    // take as a reason to try again.
    std::optional<T> value;
    bool isRefused = false;
  };
  template <class T>
  static Task<Result<T>> Answer(Task<T> task) {
    Result<T> result;
    // The coroutines that call this are started with forget(), so nobody is left further up to
    // catch an exception.
    try {
      result.value = co_await std::move(task);
    } catch (const cloud::ChatError& error) {
      result.isRefused = error.code == cloud::ChatError::refused;
    } catch (const std::exception&) {  // it is tried again, or does not matter
    }
    co_return result;
  }

  static Task<> LogIn(int number) {
    auto answer = co_await Answer(Service().connect(Uid()));
    // Another ConnedChatting may have begun during the wait: if login went from 4 to 5, the answer
    // to 4 ends here and the newer attempt decides.
    if (number != login) co_return;
    // An empty answer is stored too. Without user data ConnectChanel does nothing, so no channel
    // is looked for before a login succeeds.
    ConnectUserData = answer.value;
    if (ConnectUserData)
      GameManager::Inst->start(UpdateUserProfile(number));
    else if (!answer.isRefused)
      GameManager::Inst->start(ReConnectChatting(number));
  }
  static Routine ReConnectChatting(int number) {
    co_await realSeconds(1);
    if (number == login && part) part->ConnedChatting();
  }

  /// What can only be done once the account is live. The cloud may have answered long before.
  static Routine UpdateUserProfile(int number) {
    while (number == login && (!part || Live() != part)) co_await nextFrame();
    // The loop also ends when a newer login has overtaken this one. Past this check part is the
    // chat of the live account, so Account::Inst can be used.
    if (number != login || !ConnectUserData) co_return;
    const AccountLevel& player = *Account::Inst->accountLV;
    if (ConnectUserData->nickname != player.Nick) part->SetUserNickName(player.Nick);
    if (ConnectUserData->profile != std::to_string(player.PartyIcon)) part->SetUserPartyIcon(player.PartyIcon);
    ReconnectChannel();
  }
  static Task<> Change(Task<cloud::ChatMember> task) {
    auto answer = co_await Answer(std::move(task));
    // Counts only for the member who is still logged in; a late answer would otherwise bring back
    // the one before.
    if (answer.value && ConnectUserData && answer.value->id == ConnectUserData->id) ConnectUserData = answer.value;
  }

  static Task<> FindChannel(int number) {
    auto answer = co_await Answer(Service().channels(0, 100));
    if (number != lookup) co_return;
    if (!answer.value) {
      if (!answer.isRefused) GameManager::Inst->start(ReConnectChanelList(number));
      co_return;
    }
    auto found = std::ranges::find(*answer.value, FirebaseManager::Inst->BRUNCH, &cloud::ChatChannel::name);
    // A list without this name is an answer like any other and is not asked for again, so the
    // channel stays empty until the next ConnectChanel.
    if (found == answer.value->end()) co_return;
    ConnectChanelName = found->id;
    if (Live()) UpdateChattingBlockList().forget();
    ReconnectChannel();
  }
  static Routine ReConnectChanelList(int number) {
    co_await realSeconds(1);
    if (number == lookup) ConnectChanel();
  }
  static Task<> UpdateChattingBlockList() {
    auto answer = co_await Answer(FirebaseManager::Inst->Cloud().live().get(Path("ChattingBlock")));
    // Live() is asked after the wait, as the account may have gone meanwhile. A path without a
    // value gives an empty text, which empties the list of bans.
    if (answer.value && Live()) Live()->UpdateVanList(answer.value->value_or(""));
  }
  static std::string Path(std::string_view list) { return fmt::format("{}/{}", FirebaseManager::Inst->BRUNCH, list); }

  static Task<> GetMessage(int number) {
    auto answer = co_await Answer(Service().messages(ConnectChanelName, 0, 10));
    if (number != load) co_return;
    // Only what follows opens the channel: left alone, one lost answer would silence the chat.
    if (!answer.value && !answer.isRefused) GameManager::Inst->start(ReloadMessages(number));
    ChattingControl* chat = Live();
    // Without a live account nothing is subscribed yet. UpdateUserProfile leads back here through
    // ReconnectChannel once there is one.
    if (!answer.value || !chat) co_return;
    for (auto& message : *answer.value) {
      if (chat->BlockUserContains(message.sender.id)) continue;
      // A reload brings lines that are already listed. Searching messagesWorld is enough, as it
      // holds the local ones too.
      if (std::ranges::count(messagesWorld, message.id, &cloud::ChatMessage::id)) continue;
      // Limit comes first because it may drop the part that tells the language. The copy for
      // messagesLocal must be made before the message is moved away.
      ChattingMessage::Limit(message);
      if (IsForLocal(message)) messagesLocal.push_back(message);
      messagesWorld.push_back(std::move(message));
    }
    // Loaded lines were appended at the end, so both lists are put in order again. A time that
    // cannot be read counts as 0 and sinks to the bottom.
    for (Messages* list : {&messagesWorld, &messagesLocal})
      std::ranges::stable_sort(*list, std::greater(),
                               [](const cloud::ChatMessage& one) { return ChattingMessage::Seconds(one.createdAt); });
    // Subscribing last lets later lines go to the front of a sorted list. The name can be empty by
    // now, since a lost connection clears it without raising load.
    if (!ConnectChanelName.empty()) Service().subscribe(ConnectChanelName);
    GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_CHATTING);
  }
  static Routine ReloadMessages(int number) {
    co_await realSeconds(1);
    if (number == load && !ConnectChanelName.empty()) ReconnectChannel();
  }
  static bool IsForLocal(const cloud::ChatMessage& message) {
    return ChattingMessage::IsOperator(message.sender.id) || ChattingMessage::isMessageLocal(message);
  }

  static void onConnectedCallback(std::string) { ConnectChanel(); }
  static void onDisconnectedCallback(std::string) {
    // Unsubscribing needs the name, so it is cleared afterwards. The messages stay on show, and
    // the next connect looks for the channel again.
    if (!ConnectChanelName.empty()) Service().unsubscribe(ConnectChanelName);
    ConnectChanelName.clear();
  }
  static void onErrorReceivedCallback(std::string, std::string) {}
  static void onMessageReceivedCallback(cloud::ChatMessage message) {
    ChattingControl* chat = Live();
    if (chat && chat->BlockUserContains(message.sender.id)) return;
    ChattingMessage::Limit(message);
    if (IsForLocal(message)) messagesLocal.push_front(message);
    messagesWorld.push_front(std::move(message));
    GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_CHATTING);
  }
};

FORGET([] { ChattingControl::Forget(); });

void ChattingControl::Forget() { Connection::Forget(); }

ChattingControl::ChattingControl(std::string baseKey, const engine::Map& userData)
    : FireBaseStorageControl(std::move(baseKey)) {
  // The stored data has to be in place before FirstInit connects, as incoming messages are checked
  // against the blocked ids.
  Load(userData);
  FirstInit();
}

ChattingControl::~ChattingControl() {
  if (Connection::part != this) return;
  DisConnectUser();
  // Cleared last: DisConnectUser leaves the shared connection alone unless it still finds itself
  // in part.
  Connection::part = nullptr;
}

void ChattingControl::FirstInit() {
  messagesWorld.clear(), messagesLocal.clear();
  IsLocalLanguageFilter = Game::World().part<Preferences>().integer(LanguageFilterKey) != 0;
  ConnedChatting();
}

void ChattingControl::SetOnConnectMsg() {
  if (!FirebaseManager::Inst) return;  // the cloud is not there yet; whoever connects calls again
  Connection::Service().listen({Connection::onConnectedCallback, Connection::onDisconnectedCallback,
                                Connection::onErrorReceivedCallback, Connection::onMessageReceivedCallback});
}

void ChattingControl::ConnedChatting() {
  if (!Connection::IsPossible()) return;
  if (!Connection::Service().initialised()) Connection::Service().initialise(ProjectId);
  SetOnConnectMsg();
  // Taking over comes before DisConnectUser, which ends the shared connection only for this part.
  // That makes the pending answers of the previous login stale, and LogIn below gets the number
  // just raised.
  Connection::part = this;
  DisConnectUser();
  cloud::Live& live = FirebaseManager::Inst->Cloud().live();
  ChattingBlockUser = live.watch(Connection::Path("ChattingBlock"),
                                 [this](cloud::LiveChange change) { DocumentSnapShot_ChattingBlock(change); });
  ChattingUserTitle = live.watch(Connection::Path("UserTitle"),
                                 [this](cloud::LiveChange change) { DocumentSnapShot_UserTitle(change); });
  Connection::LogIn(Connection::login).forget();
}

void ChattingControl::DisConnectUser() {
  // The watches belong to this object and stop in any case; everything below is shared and left to
  // the part that connected last.
  ChattingBlockUser.stop(), ChattingUserTitle.stop();
  if (Connection::part != this) return;
  Connection::login++, Connection::lookup++, Connection::load++;
  if (FirebaseManager::Inst) {
    if (!ConnectChanelName.empty()) Connection::Service().unsubscribe(ConnectChanelName);
    Connection::Service().disconnect();
  }
  ConnectChanelName.clear();
  messagesWorld.clear(), messagesLocal.clear();
}

void ChattingControl::ConnectChanel() {
  if (!ConnectUserData || !Connection::IsPossible()) return;
  // With the name cleared nothing is sent until the search is done. Login and the connect callback
  // may both ask for a search; the raised number lets only the latest one count.
  ConnectChanelName.clear();
  Connection::FindChannel(++Connection::lookup).forget();
}

void ChattingControl::ReconnectChannel() {
  if (ConnectChanelName.empty()) return ConnectChanel();
  if (Connection::IsPossible()) Connection::GetMessage(++Connection::load).forget();
}

// Adds nothing to the lists: the player's own line shows once the service delivers it through the
// subscription.
void ChattingControl::SendChattingMsg(std::string msg) {
  if (!ConnectChanelName.empty() && FirebaseManager::Inst)
    Connection::Service().send(ConnectChanelName, std::move(msg));
}

void ChattingControl::SetUserNickName(std::string nick) {
  if (Connection::IsPossible())
    Connection::Change(Connection::Service().setNickname(Connection::Uid(), std::move(nick))).forget();
}

void ChattingControl::SetUserPartyIcon(int index) {
  if (Connection::IsPossible())
    Connection::Change(Connection::Service().setProfile(Connection::Uid(), std::to_string(index))).forget();
}

// --- who is hidden ---------------------------------------------------------------------------------------------------

void ChattingControl::Fields(StoredFields& stored) { stored("BlockUserInfo", BlockUserInfo); }

bool ChattingControl::BlockUserContains(std::string_view user) const {
  return std::ranges::count(BlockUserInfo, user) > 0;
}

void ChattingControl::BlockUserAddNew(const std::string& user) {
  // Blocking somebody twice must not raise the flag, as there would be nothing new to save.
  if (BlockUserContains(user)) return;
  BlockUserInfo.push_back(user);
  UpdateFlagSet();
}

void ChattingControl::BlockUserRemove(std::string_view user) {
  if (std::erase(BlockUserInfo, user)) UpdateFlagSet();
}

// Letting somebody back does not restore what goes here. ReconnectChannel fetches it again, as far
// as it is among the messages it loads.
void ChattingControl::RemoveMessagesOfBlocked() {
  ChattingControl* chat = Connection::Live();
  if (!chat) return;
  for (Messages* list : {&messagesWorld, &messagesLocal})
    std::erase_if(*list, [&](auto& message) { return chat->BlockUserContains(message.sender.id); });
  GameEventSubject::SendGameEvent(GameEventType::ASSETPANEL_CHATTING);
}

void ChattingControl::SetLocalLanguageFilter(bool on) {
  IsLocalLanguageFilter = on;
  Game::World().part<Preferences>().set(LanguageFilterKey, on ? 1 : 0);
}

// --- what the operators say about players ----------------------------------------------------------------------------

/// A map of ids to numbers, or none for what is no such thing. Nothing at all is an empty one.
template <class T>
static std::optional<std::map<std::string, T>> ReadList(std::string_view json) {
  if (json.empty() || json == "null") return std::map<std::string, T>();
  return NJson::Decode<std::map<std::string, T>>(json);
}

void ChattingControl::UpdateVanList(std::string_view RawJsonValue) {
  // What cannot be read keeps the former bans, whereas an empty text or null lifts them all.
  if (auto list = ReadList<std::int64_t>(RawJsonValue)) VanUserList = std::move(*list);
}

void ChattingControl::DocumentSnapShot_ChattingBlock(const cloud::LiveChange& change) {
  if (!change.error) UpdateVanList(change.json);
}

void ChattingControl::DocumentSnapShot_UserTitle(const cloud::LiveChange& change) {
  if (change.error) return;
  if (auto list = ReadList<int>(change.json)) UserTitleList = std::move(*list);
}

std::optional<std::int64_t> ChattingControl::BanEnd(const std::string& user) const {
  auto found = VanUserList.find(user);
  // The last second no longer counts: a ban until 500 is over when the clock shows 500.
  if (found == VanUserList.end() || found->second <= TimeControl::Secs()) return std::nullopt;
  return found->second;
}

int ChattingControl::GetUserTitleIndex(const std::string& uid, std::string& uiText) const {
  // Emptied first, so that each early return leaves no text beside its 0.
  uiText.clear();
  auto found = UserTitleList.find(uid);
  if (found == UserTitleList.end() || !Excel::SheetList::Inst) return 0;
  // The operators' list may name a number that the table lacks; that counts as no title.
  auto* title = Excel::SheetList::Inst->dic_UserTitle->TryGetValue(found->second);
  if (!title) return 0;
  uiText = title->ToString();
  return found->second;
}
