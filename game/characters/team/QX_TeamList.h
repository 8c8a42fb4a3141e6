#pragma once
// The base of all screens on which heroes are picked from a strip of portraits. A tap on one comes to OnClick:
//
//   void InitChild(const PanelData& data) override { ...; Show(SetTeamItemList(party)); }
//   void OnClick(int CharacterKey) override { change the party in place, then send CHARACTER_TEAM_LIST_INTERFACE_UPDATE
//   }
//
// The party is shared: the portraits look at the very list that the screen changes.
#include <memory>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/core/events/GameEventHandler.h"
#include "game/ui/BasePanel.h"
#include "game/ui/lists/TabItemList.h"

class QX_ToolTip;

using PartyList = std::shared_ptr<std::vector<int>>;  ///< a hero for each place, -1 in an empty one

/// What a party is for.
enum class BattleType : int { Scenario = 0, CK = 1, PVP = 2, InfiDG = 3 };

/// A portrait: who can come, who fights already, and who is locked.
class QX_TeamSetting_Item : public GameEventHandler {
 public:
  /// It shows with the next UpdateAllInfo. Without `isClick` it only shows who comes.
  void UpdateCharacterPosition(PartyList party, int characterKey, bool isForce, BattleType type, bool isClick = true);
  void SetBlock(bool set) { isBlock = set; }  ///< he fights elsewhere, until the next UpdateCharacterPosition
  bool isHave() const { return canBePicked; }
  int Shown() const { return CharacterKey; }
  void OnClick();
  CLICK(QX_TeamSetting_Item, OnClick);
  /// For the heroes' own page: who is locked can be asked about, and who could hold a better weapon has a mark.
  void OnInfoBtn();
  void OnClickInfoBtn();
  CLICK(QX_TeamSetting_Item, OnClickInfoBtn);

  std::vector<GameEventType> EventList() override;
  void HandleGameEvent(GameEvent& ge) override;
  void ChildUpdateAllInfo() override;

 private:
  int Place() const;  // -1: none
  void UpdateBtnStatus();
  void UpdateGameObjectName(int flag);
  struct Tag {
    const char *picture, *text;
    Color outline;
  };
  static const Tag banned, forced, chosen;
  void ShowTag(const Tag* tag);
  void LookForNews();

  LINK(Sprite, iconSprite);
  LINK(Widget, Bg_Quality);
  LINK(Label, NumLabel);
  LINK(Sprite, Icon_Select);
  LINK(Node, lockBgObj);
  LINK(Widget, Select_Frame);
  LINK(Button, button);
  LINK(Sprite, NecessarySprite);
  LINK(Label, NecessaryLabel);
  LINK(Node, infoBtn);
  LINK(Node, BlockIcon);
  LINK(Node, news);
  PartyList party;
  int CharacterKey = 0, grade = 0;
  bool isForce = false, isBlock = false, canBePicked = false, isClick = true, tellsNews = false;
  TabItemList page = TabItemList::NONE;  // whose news it tells
  BattleType battleType = BattleType::Scenario;
};

/// What a mode adds to the screen of its party, beside the mode's code:
///
///   static const TeamForm form(BattleType::InfiDG, {.portraits = Portraits, .option = "InfReviveText_001", ...});
struct TeamForm {
  /// Portraits of its own in place of the usual ones; from the pool, subscribed, and named so that they stand in order.
  /// A tap on one sends CHARACTER_SELECT_BOTTOM_LIST.
  std::vector<GameEventHandler*> (*portraits)(Node& parent, const PartyList& party) = nullptr;
  const char* option = "";          ///< the text of another button,
  bool (*offers)() = nullptr;       ///< while this says so,
  void (*takesOption)() = nullptr;  ///< and what it does

  TeamForm() = default;
  TeamForm(BattleType type, const TeamForm& form);
  static const TeamForm& Of(BattleType type);
};

class QX_TeamList : public BasePanel {
 public:
  QX_TeamList() { EventTypeList = {GameEventType::CHARACTER_SELECT_BOTTOM_LIST}; }
  virtual void OnClick(int CharacterKey) = 0;
  void ChildHandleGameEvent(GameEvent& ge) override;
  void ChildClearObj() override;
  void OnDestroyed() override { updateList.clear(), ownList.clear(); }

  /// Those that other screens publish: who must fight, who may not.
  static std::vector<int> ForcedHeroes();
  static std::vector<int> BannedHeroes();
  /// A portrait from the pool; none without its template.
  static QX_TeamSetting_Item* CreatepartiItem(Node& parent);

 protected:
  /// Makes the portraits; who is selected, -1 for nobody. `blocked` fight elsewhere.
  int SetTeamItemList(const PartyList& party, const std::vector<int>& forced = ForcedHeroes(),
                      const std::vector<int>& blocked = {});
  void Select(int id);
  void SayFull();  ///< beside the finger: nobody else has room
  BattleType battleType = BattleType::Scenario;
  int LastSelectItem = -1;
  int TouchAttackExcludeIndex = -1;  ///< who was selected before the touch hero; -1 for nobody
  std::vector<Ref<QX_TeamSetting_Item>> updateList;
  std::vector<Ref<GameEventHandler>> ownList;  // of a mode that makes its own
  LINK(Arrangement, stripGrid);
  LINK(ScrollView, stripView);
  Ref<QX_ToolTip> whyNot;  ///< the bubble that answers a tap; it goes with the next one

 private:
  void CloseWhyNot();
};
