#pragma once
#include <functional>
#include <string>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/core/events/GameEventHandler.h"
#include "game/hud/modes/ModeCard.h"
#include "game/ui/parts/ConfirmBtnControl.h"

class TicketBase;

/// A mode in the menu: what it is, how many tickets there are, what opens it. It draws the mode's ModeCard.
class QX_DungeonList_tem : public GameEventHandler {
 public:
  /// `callBack` runs when the player has entered. `stated` is one of ModeCard::All.
  void SetData(const ModeCard& stated, std::function<void()> callBack);

  void OnConfirmButton();
  void OnClickCartoonBtn();
  CLICK(QX_DungeonList_tem, OnConfirmButton);
  CLICK(QX_DungeonList_tem, OnClickCartoonBtn);

  std::vector<GameEventType> EventList() override { return {GameEventType::ASSETPANEL_STAGE}; }
  void HandleGameEvent(GameEvent&) override;
  void OnDestroyed() override { onConfirmCallback = nullptr; }
  void update() override;

 private:
  void ShowLock();
  void ShowTicket(TicketBase& ticket);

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
  SETTING(std::string, ableTitleBgName, "");
  SETTING(std::string, disableTitleBgName, "");

  const ModeCard* asStated = nullptr;
  ModeCard card;  // with what depends on the player
  std::function<void()> onConfirmCallback;
  bool isUnlocked = false;
};
