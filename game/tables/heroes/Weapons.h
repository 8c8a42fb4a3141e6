#pragma once
// The weapons, how they are drawn, and what collecting them brings.
#include "game/core/Icon.h"
#include "game/tables/sheets/CustomDic.h"
#include "game/tables/texts/LocalizeString.h"

namespace engine {
struct Picture;
}

namespace Excel {

/// A weapon. A grade has four steps, which are shown as stars and counted through in RealGrade.
struct Arms {
  COLUMNS((int, ID), (LocalizeString, Name), (int, Type), (int, Grade), (int, RealGrade), (int, Guild),
          (int, Holy_Season), (std::string, Sprite), (std::string, Atlas_Name), (std::vector<std::string>, Arm_Icon),
          (int, AchivGroup), (float, ThumbnailIconScale))
  int Star() const { return (RealGrade - 1) % 4 + 1; }
};
inline Icon IconOf(const Arms& row) { return {row.Atlas_Name, row.Arm_Icon[0], row.ThumbnailIconScale}; }

class ArmsDic : public CustomDic<int, Arms> {
 public:
  using List = std::vector<const Arms*>;

  // The weapons of a grade that the player's heroes can wield; none when there are none.
  List TryGetValueRarity(int grade, int characterID) const;  ///< those of one hero
  List TryGetValueRarity(int grade) const;
  // One of them, drawn evenly; 0 when there are none.
  int TryGetRandomArmsByCharacterID(int grade, int characterID) const;
  int TryGetRandomArms(int grade, int type) const;  ///< of the hero of a weapon type; of any for type 0

  using CustomDic::TryGetValue;
  /// What a hero holds: up to two pictures. Answers whether there is any.
  static bool TryGetValue(const Arms& row, std::array<const engine::Picture*, 2>& sprites);

 protected:
  void GenerateTableParse() override;

 private:
  std::unordered_map<int, List> grades;
};

/// Weapon ids by grade: those on offer, and those of them that are drawn already.
using ArmsOffer = std::map<int, std::vector<int>>;

struct ArmsGradeRatio {
  COLUMNS((int, idx), (int, ArmsGrade), (int, Ratio))
};
class ArmsGradeRatioDic : public CustomDic<int, ArmsGradeRatio> {
 public:
  /// Draws a grade that still has something to offer; -1 when none has.
  int GetRandomArmsGrade(const ArmsOffer& picked, const ArmsOffer& candidates) const;

 protected:
  void GenerateTableParse() override;
};

struct ArmsListRatio {
  COLUMNS((int, Idx), (int, ArmsId), (int, Rarity), (int, Ratio))
};
class ArmsListRatioDic : public CustomDic<int, ArmsListRatio> {
 public:
  /// Draws a weapon of the grade that is not drawn yet; -1 when there is none. The order of the candidates counts.
  int GetArmsId(int grade, const ArmsOffer& candidates, const ArmsOffer& picked) const;

 protected:
  void GenerateTableParse() override;

 private:
  std::map<int, std::unordered_map<int, int>> armsIdForGrade;  // the weight of each weapon, by its grade
};

/// A bonus of a character's weapon collection, from the collection's level OpenLevel on.
struct ArmsCollection {
  COLUMNS((int, ID), (int, armIdx), (int, CollectionType), (int, OpenLevel), (int, Target), (int, Type),
          (float, Base_Value), (float, Upgrade_Value))
};
class ArmsCollectionDic : public CustomDic<int, ArmsCollection> {};
/// What each level of a weapon counts in the collection, and what each level of the collection takes. The levels
/// ascend.
class ArmsCollectionExpDic : public CustomDic<int, int> {};
class ArmsCollectionLvDic : public CustomDic<int, std::uint64_t> {};

/// The titles of a character's collection, by its level from 0 on; the last one stays.
struct ArmsCollectionIcon {
  COLUMNS((int, CharIdx), (std::vector<LocalizeString>, ArmsCollectionName),
          (std::vector<std::string>, ArmsCollectionIcons))
};
class ArmsCollectionIconDic : public CustomDic<int, ArmsCollectionIcon> {};
class ArmsCollectionEffectDic : public CustomDic<int, std::vector<std::string>> {};

}  // namespace Excel
