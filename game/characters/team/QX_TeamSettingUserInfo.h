#pragma once
// What each hero of a party gives: his share of the barricade, or his own attack, defence and HP.
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "game/core/Prelude.h"

class Character;

class QX_TeamSettingUserInfo_item : public Component {
 public:
  void SetUnitData(const Character& hero, bool isPvpData);
  void SetAtkLabel(std::string text) { ATKLabel->setText(std::move(text)); }

 private:
  LINK(Sprite, iconSprite);
  LINK(Label, DefLabel);
  LINK(Label, HPLabel);
  LINK(Label, ATKLabel);
};

class QX_TeamSettingUserInfo : public Component {
 public:
  void SetActive(bool on);
  void SetTeamList(std::vector<int> teamList, bool isPvpData);
  void destroyed() override { CreateItemlist.clear(); }

 private:
  void UpdateScrollItem();
  QX_TeamSettingUserInfo_item* Row(std::size_t index);

  LINK(Arrangement, GridView);
  std::vector<int> team;
  bool isPvpData = false, isUpdateItem = false;  // the party has changed since the rows were filled
  std::vector<Ref<QX_TeamSettingUserInfo_item>> CreateItemlist;
};
