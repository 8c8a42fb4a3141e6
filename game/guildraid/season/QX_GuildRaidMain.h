#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/guild/join/GuildCard.h"
#include "game/guildraid/GuildBattle.h"
#include "game/guildraid/season/QX_GuildRaidMain_AreaInfo.h"
#include "game/guildraid/season/QX_GuildRaidMain_RankList.h"
#include "game/ui/BasePanel.h"
#include "game/ui/lists/QX_Game_TabList.h"

/// A land on the map.
class QX_GuildRaidMain_Land : public Component {
 public:
  SETTING(int, area, 0);
  void Show(bool isOpen, bool isChosen);
  void OnClick();
  CLICK(QX_GuildRaidMain_Land, OnClick);

 private:
  OWNER(class QX_GuildRaidMain, panel);
  LINK(Sprite, AreaTex);
  LINK(Label, AreaName);
  LINK(Label, Score);
  LINK(Node, GObjSelect);
  LINK(Node, GObjOverheat);
  LINK(GuildFlagView, flag);  ///< the player's guild fights here
};

/// The guild raid's first screen: who leads where, what is to be done now, and how the last season ended.
class QX_GuildRaidMain : public BasePanel {
 public:
  QX_GuildRaidMain() { EventTypeList = {GameEventType::GAMEINFO_TAP}; }
  bool ignoreVolumeDown() const override { return true; }
  void InitChild(const PanelData& data) override;
  void ChildHandleGameEvent(GameEvent& ge) override;
  void update() override;

  void SelectArea(int area);
  void RefreshUIMenuAll();        ///< everything, as the guild control knows it
  engine::Task<> MoveToBattle();  ///< for members whose guild fights somewhere
  void OnClick_ClosePanel();      ///< back to the guild
  void OnClick_Rewards();         ///< what each place earns
  void OnClick_Help();            ///< what happens here
  CLICK(QX_GuildRaidMain, OnClick_ClosePanel);
  CLICK(QX_GuildRaidMain, OnClick_Rewards);
  CLICK(QX_GuildRaidMain, OnClick_Help);

 private:
  engine::Task<> Load();
  void ShowTab();

  LINK(QX_Game_TabList, TabList);
  LINK(GuildCard, RaidMainMyGuild);
  LINKS(QX_GuildRaidMain_Land, lands);
  LINK(QX_GuildRaidMain_AreaInfo, RaidMainAreaInfo);
  LINK(QX_GuildRaidMain_RankList, RaidMainRankList);
  LINK(Label, SelectAreaName);
  LINK(Label, SelectAreaState);
  LINK(Label, SelectOverheat);
  LINK(Label, SelectAreaRate);
  LINK(Sprite, SelectAreaTex);
  LINK(Label, RemainTitle);
  LINK(Label, RemainTime);
  TabItemList TabItem = TabItemList::Guild_RaidMain_AreaInfo;
  int selected = 0;
  GuildRaidPhase shownPhase = GuildRaidPhase::None;
  int shownSeason = 0;
  std::int64_t shownSecond = 0;
};
