#pragma once
// The player's guild. Stored with the account is only which one it is, and when he left the last one; the guild itself
// stands in documents that its members share. What is known of it here is as old as the last look:
//
//   int outcome = co_await Account::Inst->Guild->DBGetDataGuildMyGuildInfo(false);
//
// Whoever changes the guild does it in one transaction that looks for itself: records/GuildRecords.h.
#include <cstdint>
#include <functional>
#include <limits>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/frame/Task.h"
#include "game/account/FireBaseStorageControl.h"
#include "game/guild/GuildMarks.h"
#include "game/guild/box/GuildBox.h"
#include "game/tables/RewardItem.h"

class GuildMoves;
class GuildControl;
class GuildRaidControl;
class GuildRecords;
struct GuildActor;
namespace engine::cloud {
class Transaction;
}

std::shared_ptr<GuildRaidControl> MakeGuildRaid(GuildControl& guild);

class GuildControl : public FireBaseStorageControl {
 public:
  enum Membership : int { EMember = 0, EWaiting = 1 };  ///< who waits has applied
  static constexpr int NoRanking = std::numeric_limits<int>::max();
  static constexpr const char* Key = "Guild";

  struct GuildInfo {
    struct MemberInfo {
      std::string UID, Nickname;
      int Membership = EWaiting;
      int Ranking = 0;  ///< in the stage ranking; NoRanking for who has none
      int ClearStage = 0;
      std::int64_t ConnectTime = 0;
      std::int64_t Since = 0;  ///< when he was let in, in milliseconds, where the server of a group notes it
    };
    std::string GuildUID, GuildName, GuildNotice, MasterUID, MasterName;
    int MasterIcon = 0, GuildExp = 0, GuildSkillPoint = 0;
    std::int64_t CreateTime = 0;
    int JoinStage = 0;  ///< the stage that who joins has reached
    int JoinType = 0;   ///< the Membership that he gets
    int FlagBg = 18, FlagIcon = 1, FlagColor = 1;
    int MemberCount = 0;  ///< without applicants
    std::int64_t TPInitTime = 0;
    std::vector<MemberInfo> MemberList;  ///< with applicants

    GuildFlag Flag() const { return {FlagIcon, FlagColor, FlagBg}; }
  };
  /// What the members did for a mission.
  struct MissionReward {
    int Index = 0, Parameter = 0;
    std::vector<std::string> RewardMembers;  ///< who has taken the reward
  };
  struct PassiveSkill {
    int Index = 0, Level = 0;
  };
  struct RankingInfo {
    std::string ServerBrunch, GuildUID, GuildName, MasterName;
    int GuildExp = 0, FlagBg = 18, FlagIcon = 1, FlagColor = 1, TribePoint = 0;
  };
  /// Something that happened in the guild.
  struct ActiveStory {
    std::int64_t time = 0;
    int type = 0;
    std::string nick, data;
    static ActiveStory Parse(std::int64_t time, std::string_view stored);
  };
  static constexpr int ActiveStoryType_Wepon = 1, ActiveStoryType_Message = 2, ActiveStoryType_NewJoin = 3,
                       ActiveStoryType_Leave = 4, ActiveStoryType_LevelUp = 5, ActiveStoryType_PassiveUp = 6,
                       ActiveStoryType_Support = 7;

  GuildControl(std::string key, Account& account) : FireBaseStorageControl(std::move(key)), account(account) {}
  GuildControl(std::string key, const engine::Map& userData, bool isConverteJson, Account& account);
  engine::Map GetAllData() override;

  // --- the link --- it belongs to the transactions that change it: a save leaves it as it is stored
  const std::string& GuildUID() const { return guildUid; }  ///< empty: no guild
  void SetGuildUID(const std::string& guild_uid);
  bool IsMembershipGuild() const { return !guildUid.empty(); }  ///< a member, or somebody who would be one
  /// The part of the player's document that holds the link, for whoever writes all of it; empty without one.
  static engine::Map LinkIn(const std::optional<engine::Map>& userDocument);

  /// Why he has lost it without leaving, until a screen has told him, however often the game ends before:
  /// DBResult_ErrorGuildNotMember or DBResult_ErrorGuildNotExists; 0 when there is nothing to tell.
  int Loss() const { return loss; }
  int TakeLoss();  ///< for whoever tells him now

  // --- as of the last look ---
  std::optional<GuildInfo> MyGuildInfo;
  std::vector<MissionReward> MissionRewards;
  std::vector<ActiveStory> ActiveStorys;
  std::vector<PassiveSkill> Passives;
  std::optional<std::vector<GuildInfo>> TotalGuildList;  ///< to choose from
  std::optional<std::vector<RankingInfo>> TotalGuildRankings;
  std::int64_t TPUpdateLastTime = 0;

  bool isGuildMaster(std::string_view userUid = "") const;        ///< "": the player, here and below
  int GetMembership(std::string_view userUid = "") const;         ///< EWaiting for strangers, too
  bool IsMembershipRegular(std::string_view userUid = "") const;  ///< a member, no applicant
  const GuildInfo::MemberInfo* GetMemberInfo(std::string_view userUid = "") const;
  std::string GetMyGuildName() const;  ///< empty for an applicant
  int GetTribeFlagZip() const;         ///< 0 for an applicant
  void SetRankingValyeAsync(engine::Map& jNewData) const;
  bool isSameFlagIcon(GuildFlag flag) const;

  // Each does nothing without a guild.
  void SetGuildFlagInfo(GuildFlag flag);
  void SetGuildSkillPoint(int newGuildSkillPoint);

  static GuildInfo CreateGuildInfoParsing(const engine::Map& guild);  ///< without its id and its members
  static GuildInfo::MemberInfo ParseMemberInfo(const engine::Map& member);

  // --- levels and bonuses ---
  static int GetLevelFromExp(int exp);
  static int GetMaxMemberFromExp(int exp);
  int GuildLevel() const;  ///< of the player's guild, which some goods of its shop ask for; 1 without one
  float PassiveSkillValue(int stat) const;  ///< what the guild's skills add to a stat

  // --- what the player does once a day ---
  std::int64_t lastSupportTime = 0, lastCostSupportTime = 0, lastNewsItemReceivedTime = 0;
  bool CanReceiveNewsItem() const;  ///< a gift of today waits in the news
  void GetNewsItem(std::vector<RewardItem> rewards);

  // --- what is done in the cloud --- (GuildOperations.cpp) Each answers an outcome of FirebaseManager::DBResult; an
  // error of the cloud is raised. After those that change something, all that is known here is as they have left it.
  engine::Task<int> DBGetDataGuildMyGuildInfo(bool checkMasterUnconnect);
  engine::Task<int> DBGetDataGuildTotalList();
  engine::Task<int> DBGetDataGuildByName(std::string name);  ///< replaces the list, unless there is none: 201
  engine::Task<int> DBUpdateDataGuildMake(std::string guild_uid, std::string name, std::string notice, int stage,
                                          int joinType, GuildFlag flag);
  engine::Task<int> DBUpdateDataGuildManager(std::string notice, int stage, int joinType, GuildFlag flag);
  engine::Task<bool> DBDBUpdateDataGuildFlagInfo(GuildFlag flag);
  engine::Task<int> DBUpdateDataGuildMemberJoin(std::string guild_uid);
  engine::Task<int> DBUpdateDataGuildMemberLeave();
  engine::Task<int> DBUpdateDataGuildMemberWithdraw();  ///< an application; who is in stays in
  engine::Task<int> DBUpdateDataGuildMemberApprove(std::string user_uid);
  engine::Task<int> DBUpdateDataGuildMemberRefuse(std::string user_uid);
  engine::Task<int> DBUpdateDataGuildMemberKick(std::string user_uid);
  engine::Task<int> DBGetDataGuildActiveStory();
  engine::Task<int> DBUpdateDataGuildActiveStory(int type, std::string data);
  double ExitCooltimeLeft() const;  ///< seconds until a guild may take the player again

  /// For other operations of this kind: who the player is, as the store's thread has to know it.
  GuildActor Me() const;
  /// Does one of his moves, and takes over what it has changed.
  engine::Task<int> Do(std::function<int(GuildMoves&)> move);

  // --- what the members do together --- each in a folder of its own
  /// Tells the guild what the player has done since the last time, and reads how all missions stand.
  engine::Task<int> DBUpdateDataGuildMissionParameter();
  /// Gives the player the reward of a mission that is done. It is stored together with the note that he has it: whoever
  /// calls this shows the reward, and asks for a save.
  engine::Task<int> DBUpdateDataGuildMissionGetReward(int missionIndex);
  engine::Task<int> DBGetDataGuildPassiveSkill();
  void TakeSkills(const engine::Map& learned);  ///< what its document holds
  static constexpr const char* SkillsBelow = "/PASSIVE/EnableSkill";
  engine::Task<int> DBUpdateDataGuildPassiveSkill(int passiveIdx, int level, BigIntegerExtend price);
  GuildBox Box;  ///< that they fill
  engine::Task<int> LookAtBox();
  /// A point from the player: one a day, and one for diamonds. DBResult_ErrorGuildRewardGet: he has given today's.
  engine::Task<int> SupportBox(bool isCost);
  engine::Task<int> ChooseNextBox(int idx);
  /// Counts the guild's points for the ranking. `timeGapCheck`: at most every ten minutes.
  engine::Task<> DBUpdateDataGuildTPoint(bool timeGapCheck);
  engine::Task<int> DBGetDataGuildRankTotalList();

  const std::shared_ptr<GuildRaidControl> raid = MakeGuildRaid(*this);  ///< its season: game/guildraid

  // Names of the fields in the documents.
  static constexpr const char *FIELD_UID = "uid", *FIELD_LEAVETIME = "leave", *FIELD_LOSS = "loss",
                              *FIELD_NAME = "name", *FIELD_NOTICE = "notice", *FIELD_EXP = "exp",
                              *FIELD_SKILLPOINT = "skpt", *FIELD_MASTER_UID = "mstuid", *FIELD_MASTER_NAME = "mstname",
                              *FIELD_MASTER_PARTYICON = "msticon", *FIELD_CREATE = "create",
                              *FIELD_JOINSTAGE = "jistage", *FIELD_JOINTYPE = "jitype", *FIELD_FLAGBG = "flbg",
                              *FIELD_FLAGICON = "flicon", *FIELD_FLAGCOLOR = "flcolor", *FIELD_TPINITTIME = "tpinitt",
                              *FIELD_MEMBER = "member", *FIELD_MEMBERCNT = "memcnt", *FIELD_MEMBERSHIP = "mbship",
                              *FIELD_MEMBER_NAME = "name", *FIELD_MEMBER_RANK = "rank", *FIELD_MEMBER_TIME = "time",
                              *FIELD_MEMBER_CLEARSTAGE = "clestage", *FIELD_MEMBER_SINCE = "since",
                              *FIELD_MISSION_PARAME = "mspar", *FIELD_MISSION_INITTIME = "msinitt",
                              *FIELD_LAST_SUPPORT_TIME = "last_support",
                              *FIELD_LAST_COST_SUPPORT_TIME = "last_cost_support",
                              *FIELD_LAST_NEWS_ITEM_RECEIVED_TIME = "lastNewsItemReceivedTime",
                              *FIELD_CLAIMS = "claims", *FIELD_GUILDRANK_NAME = "name", *FIELD_GUILDRANK_EXP = "exp",
                              *FIELD_GUILDRANK_TPOINT = "tp";

 private:
  engine::Task<engine::Map> Transact(std::function<engine::Map(GuildMoves&)> work);
  using Visit = std::function<engine::Map(engine::cloud::Transaction&, GuildRecords&)>;
  /// Does `work` within a transaction, if the player is a member. "outcome" in the answer says why he is none; then his
  /// link to the guild is gone, too.
  engine::Task<engine::Map> AsMember(Visit work);
  engine::Task<> LookAfter(int outcome);

  Account& account;  // that it belongs to, which is not live while it is loaded
  std::string guildUid;
  std::int64_t leaveTime = 0;
  int loss = 0;
  /// By mission: when the day ends in which its reward was taken. The guild's own note of it may be on its way, or
  /// refused.
  std::map<int, std::int64_t> claims;
};
REGISTER_PART(GuildControl);

GuildControl& MyGuild();  ///< of the player who is signed in
