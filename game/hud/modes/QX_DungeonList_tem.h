#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/core/events/GameEventHandler.h"
#include "game/ui/UI_PANEL.h"
#include "game/ui/parts/ConfirmBtnControl.h"
#include "game/ui/screens/QX_Cartoon.h"

class RaidInfoControl;
class TicketBase;

/// Names of pictures, in a template with blanks between them.
struct PictureNames : std::vector<std::string> {
  using vector::vector;
};
bool readSetting(std::string_view text, PictureNames& names);

/// One of the five modes in their menu: what it is, how many tickets there are, what opens it.
///
/// A mode whose screen is not built yet stays locked.
class QX_DungeonList_tem : public GameEventHandler {
 public:
  /// `callBack` runs when the player has entered.
  void SetData(UI_PANEL uiDungeonPanel, std::function<void()> callBack);

  void OnConfirmButton();
  void OnClickCartoonBtn();
  CLICK(QX_DungeonList_tem, OnConfirmButton);
  CLICK(QX_DungeonList_tem, OnClickCartoonBtn);

  std::vector<GameEventType> EventList() override { return {GameEventType::ASSETPANEL_STAGE}; }
  void HandleGameEvent(GameEvent&) override { SetData(uiDungeonPanel, onConfirmCallback); }
  void OnDestroyed() override { onConfirmCallback = nullptr; }
  void update() override;

 private:
  struct Look;
  // What the player sees of his way through each mode.
  void Show(const Look& look);
  void ShowKingdom();
  void ShowRaid();
  void ShowStone();
  void ShowInfinity();
  void ShowLock();

  void UpdateTicket(TicketBase& ticket);
  void UpdateRaid();
  void UpdateStone();
  void UpdateInfinity();
  std::optional<std::int64_t> RaidCooldown() const;
  int RaidBossesBeaten() const;
  /// `explains`: a press on the grey button says why it is grey.
  void SetOpen(bool open, bool explains = false);
  void ShowTime(double seconds);

  /// Opens the mode's screen, or says why not.
  bool TryEnter();
  bool ExplainsTutorialLock(UI_PANEL panel);
  void Explain(std::string text);

  LINK(Sprite, bigIconTexture);
  LINK(Label, bossNameLabel);
  LINK(Label, TitleLable);
  LINK(Sprite, titleBgSprite);
  LINK(Label, subTitleLabel);
  LINK(Label, assetLabel);
  LINK(Label, priceAssetLabel);
  LINK(Label, timeLabel);
  LINK(ConfirmBtnControl, ConfirmButton);
  LINK(Button, whyBtn);  ///< over the enter button, which takes no presses while it is grey
  LINK(Sprite, smallIconSprite);
  LINK(Node, cartoonBtn);
  LINK(Sprite, unionTexture);
  LINK(Sprite, unionShadowTexture);
  LINK(Widget, container);
  LINK(Node, activeObj);
  LINK(Node, lockObj);  ///< lies over the whole entry and takes its touches
  LINK(Label, lockObjLabel);
  SETTING(PictureNames, iconTextures, {});
  SETTING(PictureNames, iconSpriteName, {});
  SETTING(PictureNames, unionResources, {});
  SETTING(std::string, ableTitleBgName, "");
  SETTING(std::string, disableTitleBgName, "");

  QX_Cartoon::CartoonList selected = QX_Cartoon::CartoonList::IntroCartton;
  UI_PANEL uiDungeonPanel = UI_PANEL::NONE;
  std::function<void()> onConfirmCallback;
  RaidInfoControl* raidInfo = nullptr;
  int EnableClearStage = 9920;  // the wave that must be behind the player
  bool isUnlocked = false;
};
