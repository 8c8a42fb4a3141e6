#pragma once
// The wardrobe: heroes on the left, the chosen look on its stage, all looks of the hero on the right. The three sides
// talk through events only:
//
//   CHARACTER_SELECT_BOTTOM_LIST  hero        somebody is chosen, or something about him has changed
//   COSTUME_SELECT                look, hero  a look is tried on; -1 is the one that he was born with
//   COSTUME_IS_SET                hero        he wears another one now, also on the field
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/core/events/GameEventHandler.h"
#include "game/ui/BasePanel.h"
#include "game/ui/lists/QX_Game_TabList.h"

namespace Excel {
struct Character;
}

/// A hero in the strip.
class QX_CostumeUnit : public GameEventHandler {
 public:
  bool SetCharacterIndex(const Excel::Character& desc);  ///< whether the player owns him
  int Hero() const;
  void OnClick();
  CLICK(QX_CostumeUnit, OnClick);
  void HandleGameEvent(GameEvent& ge) override;
  std::vector<GameEventType> EventList() override { return {GameEventType::CHARACTER_SELECT_BOTTOM_LIST}; }

 private:
  void SetFrame(Color color);

  SETTING(Color, enableColor, (Color{57 / 255.f, 75 / 255.f, 110 / 255.f, 1}));
  SETTING(Color, disableColor, (Color{114 / 255.f, 114 / 255.f, 114 / 255.f, 1}));
  SETTING(Color, selectColor, (Color{241 / 255.f, 248 / 255.f, 64 / 255.f, 1}));
  LINK(Sprite, Select_L);
  LINK(Sprite, Select_R);
  LINK(Sprite, iconSprite);
  LINK(Node, lockBgObj);
  LINK(Label, NumLabel);
  LINK(Sprite, Bg_Quality);
  const Excel::Character* desc = nullptr;
};

/// Opens on the hero that it is given, on whoever has got something new to wear, or on the one of the last time.
class QX_CostumePanel : public BasePanel {
 public:
  QX_CostumePanel() { EventTypeList = {GameEventType::CHARACTER_SELECT_BOTTOM_LIST}; }
  bool ignoreVolumeDown() const override { return true; }
  void InitChild(const PanelData& data) override;
  void ChildHandleGameEvent(GameEvent& ge) override { LastSelectCharacter = ge.ReadInt(); }
  void Reposition();

 private:
  void MakeUnits();
  int WhoHasSomethingNew();  ///< since the last look; -1 for nobody
  Routine RepositionLater();

  LINK(Arrangement, grid);
  LINK(ScrollView, scrollView);
  LINK(QX_Game_TabList, TabList);
  std::vector<Ref<QX_CostumeUnit>> units;
  int LastSelectCharacter = -1, costumesSeen = -1;
  bool FirstCall = false;
};
