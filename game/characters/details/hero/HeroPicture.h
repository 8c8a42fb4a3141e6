#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/characters/details/hero/QX_LeftInfoDetail.h"
#include "game/characters/team/QX_ViewSpineCharacter.h"
#include "game/ui/BasePanel.h"

class Character;

/// Who a page is about: the hero as he is dressed now, before his land, or all his stats in place of it.
/// <use id="Characters" path="UI/Details/HeroPicture"/>
class HeroPicture : public Component {
 public:
  void SetCharacterInfo(int characterKey);  ///< nobody who is not owned
  void ShowStats();                         ///< they have changed
  void OnClickViewDetailInfo();             ///< from one to the other
  CLICK(HeroPicture, OnClickViewDetailInfo);

  void disabled() override { ViewCharacterInfo = false; }

 private:
  void Show(const Character& hero);

  OWNER(BasePanel, parentPanel);
  LINK(QX_LeftInfoDetail, DetailCharacterInfo);
  LINK(Node, figure);
  LINK(Label, CharacterName);
  LINK(Node, LB_Equipped);
  LINK(QX_ViewSpineCharacter, Icon_Characters);
  LINK(Sprite, charBackImage);
  LINK(Sprite, tribeImage);
  LINK(Sprite, Bg_Quality);
  LINK(Sprite, Icon_Quality);
  bool ViewCharacterInfo = false;
  int characterIndex = -1;
};
