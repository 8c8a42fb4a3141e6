// Rewards that would give nothing: what they name does not exist, or nobody ever gets that far.
#include "tools/sheetpack/Rewards.h"

#include "game/core/text/NJson.h"
#include "game/shop/tables/ArmsBox.h"
#include "game/shop/tables/ShopBuffs.h"
#include "game/stage/tutorial/DefeatAdvice.h"
#include "game/stage/tutorial/Tutorial.h"
#include "game/tables/Boxes.h"
#include "game/tables/Currencies.h"
#include "game/tables/REWARD_TYPE.h"
#include "game/tables/heroes/Accessories.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/Costumes.h"
#include "game/tables/heroes/Passives.h"
#include "game/tables/heroes/Weapons.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/stages/AttackTypes.h"
#include "game/tables/stages/StageRewards.h"
#include "game/ui/UI_PANEL.h"

using Excel::SheetList;
using sheetpack::CheckReward;
using sheetpack::RewardCell;

// The kind decides where the value is looked up. A problem with the value is blamed on its column,
// an impossible kind on the column of the kind; callers without a real column for one of them pass
// a substitute name.
void sheetpack::CheckReward(const SheetList& sheets, const Refuse& refuse, std::string_view sheet, int id,
                            RewardCell kind, RewardCell value) {
  // Works for sheets whose key is the value itself. Boxes are asked through ContainsBox instead.
  auto exists = [&](const char* what, const auto& table) {
    if (!table->ContainsKey(value.number))
      refuse(sheet, id, value.column, fmt::format("there is no {} {}", what, value.number));
  };
  switch (REWARD_TYPE(kind.number)) {
    using enum REWARD_TYPE;
    case ARMS:
    case WEAPON:
      return exists("weapon", sheets.dic_Arms);
    case CHARACTER:
      return exists("character", sheets.dic_Character);
    case COSTUME:
      return exists("costume", sheets.dic_Costume);
    case CONVER_STONE_PACK:
    case CONVER_STONE:
      return exists("stone", sheets.dic_Stone);
    case PartyPassive_Piece:
      return exists("passive of the party", sheets.dic_PartyPassive);
    case ACCESSORY_COST:
      return exists("material", sheets.dic_AccessoryCost);
    case S2_SKILL_CARD:
      return exists("action", sheets.dic_Active);
    case SHOP_BUFF:
    case TurboMode_Update:
      return exists("boost", sheets.dic_ShopBuff);
    case ARMS_BOX:
      if (!sheets.dic_ArmsBox->ContainsBox(value.number))
        refuse(sheet, id, value.column, fmt::format("there is no box {}", value.number));
      return;
    default:
      // Kinds not named in this switch must be currencies. The tickets and points below enter at
      // their own labels and so skip this question.
      if (!IsCurrency(REWARD_TYPE(kind.number)))
        return refuse(sheet, id, kind.column, fmt::format("nobody can be given the kind {}", kind.number));
      // Currencies then need a row in rewards like the tickets do. It is found by the kind, and
      // the value is not looked at.
      [[fallthrough]];
    case DUNGEON_TICKET:
    case PVP_TICKET:
    case CK_Ticket:
    case Raid_Ticket:
    case DaeSoongSoong_Ticket:
    case INFINITY_STAR_POINT:
      if (!sheets.dic_rewards->ContainsKey(kind.number))
        refuse(sheet, id, kind.column, fmt::format("rewards has no kind {}", kind.number));
  }
}

// NONE passes, so a thing may have no price. Materials are let through by name because they are
// tested apart from the currencies.
void sheetpack::CheckPrice(const Refuse& refuse, std::string_view sheet, int id, RewardCell kind) {
  auto type = REWARD_TYPE(kind.number);
  if (type != REWARD_TYPE::NONE && type != REWARD_TYPE::ACCESSORY_COST && !IsCurrency(type))
    refuse(sheet, id, kind.column, fmt::format("nobody can pay with the kind {}", kind.number));
}

CHECK(stagesGiveWhatTheyPromise) {
  int last = int(sheets.dic_CONST->Stage_Max);
  // The last wave itself is out of reach for rewards that are tested with their own stage. With a
  // Stage_Max of 1000, StageReward may go up to 999, while StageReward3, tested with one less, may
  // name 1000.
  auto reached = [&](const char* sheet, int id, int wave) {
    if (wave >= last) refuse(sheet, id, "Stage", fmt::format("nobody gets beyond the last wave, {}", last));
  };
  for (auto& [id, row] : *sheets.dic_StageReward3) {
    reached("StageReward3", id, row.Stage - 1);  // the account knows when the last wave has been won, too
    CheckReward(sheets, refuse, "StageReward3", id, {"EventType", row.EventType}, {"Class_Type", row.Class_Type});
    if (row.RewardCount < 1) refuse("StageReward3", id, "RewardCount", "must be 1 or more");
  }
  // The column can stay empty: for boxes CheckReward blames only the column of the value.
  constexpr RewardCell box{"", int(REWARD_TYPE::ARMS_BOX)};
  for (auto& [id, row] : *sheets.dic_StageReward) {
    reached("StageReward", id, row.Stage);
    CheckReward(sheets, refuse, "StageReward", id, box, {"BoxID", row.BoxID});
  }
  for (auto& [id, row] : *sheets.dic_BossRandomBoxGroup)
    CheckReward(sheets, refuse, "BossRandomBoxGroup", id, box, {"BoxID", row.BoxID});
  for (auto& [id, row] : *sheets.dic_FieldSupplyBox)
    CheckReward(sheets, refuse, "FieldSupplyBox", id, box, {"BoxID", row.BoxID});

  auto& constants = *sheets.dic_CONST;
  int mark = int(constants.MonsterKillmarkRewardType), which = int(constants.MonsterKillmarkRewardValue);
  // CheckReward would report a row 0 of CONST, which tells nobody where to look. This wrapper
  // drops its sheet, row and column and names the constant instead, keeping only the text of the
  // problem.
  sheetpack::Refuse refuseMark([&](auto, auto, auto, std::string_view problem) {
    refuse("CONST", "MonsterKillmarkRewardType", "value", problem);
  });
  // A box is looked up by its key in ArmsBoxDesc here, not among the contents that CheckReward
  // asks.
  if (mark != int(REWARD_TYPE::ARMS_BOX))
    CheckReward(sheets, refuseMark, "CONST", 0, {"", mark}, {"", which});
  else if (!sheets.dic_ArmsBoxDesc->ContainsKey(which))
    refuse("CONST", "MonsterKillmarkRewardValue", "value", fmt::format("there is no box {}", which));
}

namespace {
// One entry of the list in Value2, such as type 6, value 1001, count 1.
struct Gift {
  int type = 0, value = 0, count = 0;
  JSON_MEMBERS(type, value, count)
};
}  // namespace

/// A new account owns nobody who fights by himself: the tutorial brings the first hero, and he enters the field when
/// his greeting ends.
CHECK(theTutorialBringsTheFirstHero) {
  // Stays false until a step gives a character whose CharType is 1, and is never reset afterwards.
  bool hero = false;
  for (auto& [id, row] : *sheets.dic_Tutorial) {
    if (row.Type != std::uint32_t(Excel::TutorialDic::Status::Receive_Reward)) continue;
    auto refused = [&](std::string_view problem) { refuse("Tutorial", id, "Value2", problem); };
    std::string json = row.Value2;
    // The sheet writes backslashes for the quotes of JSON, so {\type\:6} must become {"type":6}
    // before it can be decoded. This is done on a copy.
    std::ranges::replace(json, '\\', '"');
    auto gifts = NJson::Decode<std::vector<Gift>>(json);
    if (!gifts || gifts->empty()) {
      refused("is no list of gifts: write [{\\type\\:6,\\value\\:1001,\\count\\:1}]");
      continue;
    }
    for (auto& gift : *gifts) {
      CheckReward(sheets, refuse, "Tutorial", id, {"Value2", gift.type}, {"Value2", gift.value});
      if (gift.count < 1) refused("a count must be 1 or more");
      // Only characters up to the first hero are looked at. One of another CharType before him is
      // refused, the same one after him is not. An unknown character is left to CheckReward.
      auto* given = gift.type == int(REWARD_TYPE::CHARACTER) ? sheets.dic_Character->TryGetValue(gift.value) : nullptr;
      if (!given || hero) continue;
      hero = given->CharType == 1;
      if (!hero) refused(fmt::format("{} is no hero", gift.value));
      // His entry hangs on the end of the greeting, so a text shorter than 2 is treated as none.
      if (given->Char_InitTalk.Text.size() < 2)
        refuse("Character", gift.value, "Char_InitTalk", "without a greeting the first hero never enters the field");
    }
  }
  if (!hero) refuse("Tutorial", "", "Value2", "no step brings the first hero");
}

/// A step that opens nothing or never shows leaves the player with a speech that makes no sense.
CHECK(tutorialStepsCanBeTaken) {
  using Status = Excel::TutorialDic::Status;
  for (auto& [id, row] : *sheets.dic_Tutorial) {
    // Several names may stand in a cell, split by commas, but only the first is looked up: "A,B"
    // asks for A. Without a comma the whole text is the name.
    auto panel = [&](const char* column, std::string_view names) {
      std::string_view name = names.substr(0, names.find(','));
      if (!PanelOf(name)) refuse("Tutorial", id, column, fmt::format("there is no panel {}", name));
    };
    switch (Status(row.Type)) {
      case Status::UILock:
        panel("Target", row.Target);
        break;
      case Status::PCLose_Touch:
        // Here value may be empty, begin with a digit, or be a word that DefeatAdvice knows. The
        // cast is needed because isdigit is undefined for a negative char.
        if (!row.value.empty() && !std::isdigit(static_cast<unsigned char>(row.value[0])) &&
            !DefeatAdvice::IsKnown(row.value))
          refuse("Tutorial", id, "value", "nobody knows when this helps");
        if (row.Value2.empty()) break;  // it only speaks, and points
        // With a Value2 the step has to name a panel, just like those that open or close one.
        [[fallthrough]];
      case Status::Popup_Open:
      case Status::Popup_Close:
        panel("Value2", row.Value2);
        break;
      case Status::Boss_Appear:  // it may only speak
        if (!row.Value2.empty()) panel("Value2", row.Value2);
        break;
      // These kinds need no panel. They are listed so that the default refuses only numbers that
      // are no kind at all.
      case Status::Touch:
      case Status::Stay:
      case Status::PCLose_Stay:
      case Status::Receive_Reward:
      case Status::Call_Event:
        break;
      default:
        refuse("Tutorial", id, "Type", "there is no such kind of step");
    }
  }
}
