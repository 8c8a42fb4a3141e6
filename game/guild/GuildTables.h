#pragma once
// The sheets of the guilds: their levels, what they learn for all members, and the boxes that these fill together.
#include <map>
#include <string>
#include <vector>

#include "game/tables/sheets/CustomDic.h"
#include "game/tables/texts/LocalizeString.h"

namespace Excel {

struct GuildBase {
  COLUMNS((int, GuildLevel), (float, exp_need), (float, exp_need_stack), (int, GuildMissionCount),
          (std::vector<int>, GuildBoxGroup), (int, GuildBoxAssistCount), (int, GuildMaxMember),
          (int, GuildLvGetSkillPoint))
};
class GuildBaseDic : public CustomDic<int, GuildBase> {
 public:
  /// The level that a guild has reached, and what it has earned within it.
  struct Standing {
    const GuildBase* row = nullptr;  ///< none past the last level, which no guild can pass
    int exp = 0;
    bool isLast = false;  ///< there is no further level
    float Share() const;  ///< of what the level takes: 0 to 1
  };
  Standing At(int guildExp) const;
};

/// What a guild learns, for all its members.
struct GuildPassive {
  COLUMNS((int, ID), (LocalizeString, Name), (LocalizeString, Description), (std::string, TribePassiveAtlas),
          (std::string, TribePassiveIcon), (int, Type), (int, Target), (std::vector<float>, Parameter), (int, contains),
          (int, MaxLevel), (int, Price_Group), (int, StartPrice), (int, StartGrade))

  float ValueAt(int level) const;
};
class GuildPassiveDic : public CustomDic<int, GuildPassive> {};

/// A box that the members of a guild fill together.
struct GuildBoxData {
  COLUMNS((int, Idx), (std::vector<int>, BoxGroup), (int, TribeRewardType), (int, TribeRewardValue),
          (int, TribeRewardCount), (int, RequirePoint), (LocalizeString, RewardGradeTitle),
          (std::string, BottomRightIcon_Atlas), (std::string, BottomRightIcon_Icon), (LocalizeString, BottomRight_Text),
          (std::string, LeftTextIconAtlas), (std::string, LeftTextIcon))
};
class GuildBoxDataDic : public CustomDic<int, GuildBoxData> {
 public:
  std::map<int, std::vector<const GuildBoxData*>> GroupList;  ///< by the first of a box's groups
  /// None for a group without boxes.
  const std::vector<const GuildBoxData*>* TryGetGroupList(int groupId) const;

 protected:
  void GenerateTableParse() override;
};

}  // namespace Excel
