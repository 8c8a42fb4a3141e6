#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/core/Prelude.h"

/// A hero in the party of somebody else.
class QX_TopRankTeamItem : public Component {
 public:
  void ClearInfo(int posNum);  ///< nobody stands at this place
  /// With grade 0 neither number nor ring show.
  void SetCharacterInfo(int CharacterIdx, int CostumeIdx, int CharacterGrade);

 private:
  LINK(Label, NumLabel);
  LINK(Sprite, Bg_Quality);
  LINK(Sprite, CharacterIcon);
  LINK(Label, PositionName);
};
