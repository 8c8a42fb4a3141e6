#pragma once
// The chat, as part of the account: whom the player has blocked, and the connection to the one channel of his server.
//
//   Account::Inst->Chatting->BlockUserContains(id);
//   for (auto& message : ChattingControl::Shown()) ...        // newest first; ASSETPANEL_CHATTING tells of changes
//
// The messages and the connection belong to the process: while the game loads anew after a lost connection there are
// two accounts, and the newer one's chat has taken over. Only the part that connected last can cut the connection.
#include <deque>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/cloud/Chat.h"
#include "engine/cloud/Subscription.h"
#include "game/account/FireBaseStorageControl.h"

namespace engine::cloud {
struct LiveChange;
}

class ChattingControl : public FireBaseStorageControl {
 public:
  explicit ChattingControl(std::string baseKey) : FireBaseStorageControl(std::move(baseKey)) { FirstInit(); }
  ChattingControl(std::string baseKey, const engine::Map& userData);
  ~ChattingControl() override;

  // --- who is hidden --- saving it is up to the caller
  bool BlockUserContains(std::string_view user) const;
  void BlockUserAddNew(const std::string& user);
  void BlockUserRemove(std::string_view user);
  const std::vector<std::string>& BlockUserEnumerator() const { return BlockUserInfo; }  ///< as they were blocked

  // --- the messages ---
  using Messages = std::deque<engine::cloud::ChatMessage>;  ///< newest first
  static inline Messages messagesWorld;
  static inline Messages messagesLocal;  ///< in the language of this device, and those of operators
  static inline bool IsLocalLanguageFilter = false;
  static const Messages& Shown() { return IsLocalLanguageFilter ? messagesLocal : messagesWorld; }
  static void SetLocalLanguageFilter(bool on);  ///< this device remembers it
  static void RemoveMessagesOfBlocked();

  // --- what the operators say about players ---
  std::map<std::string, std::int64_t> VanUserList;  ///< until when somebody may not write, in seconds since 1970
  std::map<std::string, int> UserTitleList;
  std::optional<std::int64_t> BanEnd(const std::string& user) const;  ///< none for who may write
  /// The title of a player and its text; 0 and no text without one.
  int GetUserTitleIndex(const std::string& uid, std::string& uiText) const;

  // --- the connection ---
  static inline std::optional<engine::cloud::ChatMember> ConnectUserData;  ///< none before the login has succeeded
  static inline std::string ConnectChanelName;                             ///< the id of the joined channel, or nothing
  void ConnedChatting();                                                   ///< from the beginning
  void DisConnectUser();
  static void SetOnConnectMsg();
  static void ConnectChanel();                   ///< looks for the channel of the branch, and joins it
  static void ReconnectChannel();                ///< loads its newest messages; joins it first when need be
  static void SendChattingMsg(std::string msg);  ///< a whole content. Without a channel it is lost
  void SetUserNickName(std::string nick);
  void SetUserPartyIcon(int index);

  static void Forget();  ///< the game ends

  // See ChattingMessage.h
  static constexpr std::string_view ChattingSplit = "$R$", ChattingLocalSplit = "$L$", ChattingPSplit = "P",
                                    ChattingGSplit = "G";
  static constexpr const char* LanguageFilterKey = "ChattingControlLanguageFilter";
  /// The game's project at the chat service.
  static inline std::string ProjectId = "5b0c5c0e-2f63-4f0c-9d0e-7a1f3c1f8a52";

 protected:
  void Fields(StoredFields& stored) override;

 private:
  void FirstInit();
  void DocumentSnapShot_ChattingBlock(const engine::cloud::LiveChange& change);
  void DocumentSnapShot_UserTitle(const engine::cloud::LiveChange& change);
  void UpdateVanList(std::string_view RawJsonValue);
  struct Connection;

  std::vector<std::string> BlockUserInfo;
  engine::cloud::Subscription ChattingBlockUser, ChattingUserTitle;
};
