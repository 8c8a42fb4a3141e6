#pragma once
// The cloud manager: the one way from the game into the cloud. It signs the player in, picks the server branch that
// every cloud path begins with, loads the account at login, watches for a second device, and makes the backups.
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/cloud/Auth.h"
#include "engine/cloud/Cloud.h"
#include "engine/cloud/Documents.h"
#include "game/core/Prelude.h"

class Account;
namespace engine::cloud {
struct LiveChange;
}
namespace Excel {
struct Active;
struct Arms;
}  // namespace Excel

class FirebaseManager : public Component {
 public:
  /// None until the cloud has proved usable. A second copy, which a restart at the logo brings, stays inert.
  static inline Ref<FirebaseManager> Inst;

  // --- the server and its branch ---
  static constexpr int ServerNumDev = 0, ServerNumLive = 1, ServerNumLiveESA = 2, ServerNumReview = 9;

  std::string BRUNCH;               ///< empty until the gate has chosen one; nothing may build a cloud path before
  std::string AppVersionUpdateURL;  ///< the store page
  /// The version gate: sets the branch for a server, or shows the update popup. Answers whether it set a branch; a
  /// version record that cannot be read is raised.
  Task<bool> UpdateFetchRemoteConfig(int serverNum);
  void UpdateNewVersionCallPopup(std::string message);
  void UpdateNewVersionCallPopup();
  void UpdateVersionCallPopup() { UpdateNewVersionCallPopup(); }
  /// For addresses that come from the cloud or from texts. Whatever is no web page is refused with false.
  static bool OpenWebPage(const std::string& address);
  static bool HasStorePage();  ///< whoever runs the game may sell it nowhere
  static std::string_view Branch() { return Inst ? std::string_view(Inst->BRUNCH) : std::string_view(); }
  /// The branch under which both live servers keep what they share.
  static std::string_view SharedBranch();
  /// The application's version and a dotted one, as numbers that compare: only as many parts count as both have.
  static std::pair<std::uint64_t, std::uint64_t> VersionNumbers(std::string_view application, std::string_view other);

  // --- signing in --- exactly one of the two actions runs, once
  using NextAction = std::function<void()>;
  using ErrorAction = std::function<void(std::string)>;
  enum class LoginType { Store = 0, Facebook = 1 };

  std::optional<cloud::User> user;  ///< the signed-in one
  const std::string& UserUid() const { return user.value().id; }
  void isGuestLogin(NextAction nextAction, ErrorAction errorAction);
  void isGuestLogin(std::string email, std::string pwd, NextAction nextAction, ErrorAction errorAction);
  void isGuestSign(std::string email, std::string pwd, NextAction nextAction, ErrorAction errorAction);
  void isGooglePlayGameLogin(NextAction nextAction, ErrorAction errorAction);
  void isFacebookLogin(std::string accessToken, NextAction nextAction, ErrorAction errorAction);
  void isGameCenterLogin(NextAction nextAction, ErrorAction errorAction);
  void isGameCenterLogin(cloud::Credential credential, NextAction nextAction, ErrorAction errorAction);

  void LinkWith(cloud::Credential credential, NextAction nextAction, ErrorAction errorAction);
  void LinkGooglePlayGameLogin(NextAction nextAction, ErrorAction errorAction);
  void LinkFacebookLogin(std::string accessToken, NextAction nextAction, ErrorAction errorAction);
  void LinkGameCenterLogin(NextAction nextAction, ErrorAction errorAction);
  bool CanLinkWith(LoginType loginType) const;
  void UserLogOut();

  static std::string GenerateRandomString(int length);
  static std::string GenerateSHA256NonceFromRawNonce(std::string_view rawNonce);

  // --- paths --- those of documents and collections; they need a branch, and a signed-in user where they hold its id
  std::string UserData() const;             ///< all players of the branch
  std::string Origin() const;               ///< the player's own document
  std::optional<std::string> User() const;  ///< the same, but only during a login session
  std::string LastConnectTimeDoc() const;
  std::string LogData() const;  ///< reports of stalled battles
  static std::string GetDocument_User(std::string_view uid);
  static std::string GetDocument_Guild(std::string_view uid);
  static std::string GuildRaidRankCollection();
  static std::string GetDocument_GuildRank(std::string_view uid);
  static std::string GuildRaidCollection();
  static std::string GetDocument_GuildRaidAreaAll();
  static std::string GetDocument_GuildRaidArea(std::string_view guild_uid);
  static std::string GetDocument_GuildRaidMember(std::string_view guild_uid);

  // --- the login session ---
  static constexpr const char *sConnectTime = "ConnectTime", *sLastConnectTime = "LastConnectTime",
                              *sChangeManagent = "ChangeManageMent", *sUserVAN = "UserVan",
                              *sUserLoginRandomKey = "UserLoginRandomKey";

  std::optional<std::int64_t> LastConnectTime;  ///< when this device signed in; a value exactly during a session
  std::string UserLoginRandomKey;               ///< this device's key, new at each login. Never logged

  /// Loads or creates the account and makes it live. Ends quietly when the session is reset meanwhile.
  Task<> GetUserDB();
  /// Whether the session that has this login key still goes on. Whoever waits for the cloud on behalf of an account
  /// remembers the key and asks again afterwards: an old account must never be written over the new one.
  bool IsSession(const std::string& loginKey) const { return LastConnectTime && UserLoginRandomKey == loginKey; }
  /// Ends the session: from here on this device writes nothing more for the account.
  void ResetData();
  /// The same with a message, whose closing starts the game anew.
  void EndSession(std::string message);
  /// Whoever begins anew after the cloud has forgotten him begins as nobody.
  void LeaveIfForgotten();
  /// Answers once that the cloud has forgotten who played here before, and that somebody new begins.
  bool TakeForgotten() { return !std::exchange(forgotten, {}).empty(); }
  /// Whether this device may go on writing, by the content of the document "LastConnectTime". When another device
  /// signed in since, the player is told and the session ends.
  bool isMultiConnectDataChack(const Map& obj);
  void ConnectControlSnapShot_Listen(const std::vector<cloud::Document>& snapshots);
  /// Once an hour of the game's calendar, for each process.
  Task<> TryBackup(std::shared_ptr<Account> backupAccount);
  Task<bool> IsDuplicateNickName(std::string name);

  // --- files ---
  /// Hands over the text of a data file. After a failure errorLog runs, then DownloadUrl with the empty text.
  void GetDoloadUrl(std::string FileName, std::function<void(std::string)> DownloadUrl, ErrorAction errorLog);
  Task<std::string> GetDoloadFileAsync(std::string FileName, ErrorAction errorLog);

  // --- statistics ---
  void SendLog(std::string name);
  void SendStageResultLog(std::string data);
  void StageClearLog(int level);  ///< a wave of the main stage was passed
  void GetCharacterLog(int charCount);
  void GetCostumeLog();
  void ClearDungeonLog(int level);
  void ClearEventDungeonLog(int level);
  void ClearNineSnakeLog(int level);

  // --- what the operators and other players announce ---
  static inline bool IsConnected = true;  ///< as the game sees it: always, before an account is live
  void FireStoreInit();                   ///< listens to the records of the present branch, and to no other's
  Task<> GetFirstKillInfoAsync();         ///< as the last step of a login; from then on its changes are heard
  void AddFirstKillInfoListen();
  void RemovFirstKillInfoListen() { FirstKillGetData.stop(); }
  void GetNewMaintenanceData();  ///< reads the record again, once there has been one
  // Tell the whole world that this player got one of the highest grade; others are nobody's business.
  void SendWeaponNoticeGetArms(const Excel::Arms& weaponsheet);
  void SendWeaponNoticeGetSkill(const Excel::Active& skillActive);

  // Outcomes of the operations on shared documents.
  static constexpr int DBResult_Success = 0, DBResult_ErrorUnknown = 100, DBResult_ErrorNotField = 101,
                       DBResult_ErrorNameOverlap = 102, DBResult_ErrorGuildNotExists = 201,
                       DBResult_ErrorGuildAlreadyExist = 202, DBResult_ErrorGuildNotMember = 203,
                       DBResult_ErrorGuildNotMaster = 204, DBResult_ErrorGuildOverMember = 205,
                       DBResult_ErrorGuildNotJoin = 206, DBResult_ErrorGuildJoinUser = 207,
                       DBResult_ErrorGuildRewardGet = 208, DBResult_ErrorGuildNotTotalList = 209,
                       DBResult_ErrorGuildMemberRemove = 210, DBResult_ErrorGuildLeaveCooltime = 211,
                       DBResult_ErrorGuildJoinNotConditionStage = 212, DBResult_ErrorGuildLackValue = 213,
                       DBResult_ErrorGuildRaid_Overheat = 301;

  cloud::Backend& Cloud() const { return world().part<cloud::Cloud>().backend(); }
  static void StopBattle();  ///< pauses the one that runs, if any: a message that ends the session stands before it

  /// Makes the cloud usable, and this manager the live one. After a failure a restart tries again.
  Task<> Prepare();

  void firstUpdate() override;
  void destroyed() override;

 private:
  Routine TellWhenThereAreTexts(std::function<void()> tell);
  void AuthCreate();
  void AuthStateChanged();
  void Leave();
  void HandleForgotten(const cloud::LiveChange& change);
  void SetBrunch(std::string brunchName);
  void AppleLoginControl(NextAction nextAction, ErrorAction errorAction,
                         std::function<void(cloud::Credential, NextAction, ErrorAction)> CallNext);
  void RemoveListeners();
  cloud::Subscription Listen(std::string_view record, void (FirebaseManager::*handler)(const cloud::LiveChange&));
  bool IsFailure(const cloud::LiveChange& change);
  void DocumentSnapShot_NoticeManagement(const cloud::LiveChange& change);
  void DocumentSnapShot_NoticeNoticeMaintenace(const cloud::LiveChange& change);
  void DocumentSnapShot_NoticeGetArms(const cloud::LiveChange& change);
  void DocumentSnapShot_NoticeGetSkill(const cloud::LiveChange& change);
  void DocumentSnapShot_NoticeGuildNews(const cloud::LiveChange& change);
  void DocumentSnapShot_FirstKillInfo(const cloud::LiveChange& change);
  void ListenToConnection();
  Routine ListenAgain();
  void HandleConnectedChanged(const cloud::LiveChange& change);
  Task<std::string> DataFolder();

  bool isPreparing = false;
  cloud::Auth* auth = nullptr;
  cloud::Subscription authState, forgottenState, ConnectListen;
  cloud::Subscription NoticeManagement, NoticeMaintenace, NoticeGetArms, NoticeGetSkill, NoticeGuildNews,
      FirstKillGetData, connectedState;
  std::string forgotten;         // the id of a player whom the cloud no longer knows
  int hour = -1;                 // of the last backup
  std::string dataStoreagCheck;  // the folder of the data files
};
