#pragma once
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/hud/ranking/StageRanking.h"
#include "game/ui/lists/RWUIWrapContentWraper.h"

/// Somebody on a ranking: place, name, and how far. The first three places have medals and colours of their own.
class QX_RankingItemInfo : public RWUIContents {
 public:
  virtual void SetUserInfo(const RankingSummary* summary);  ///< none: nobody
  virtual void RankingInfoClear();
  virtual void SetRankingItem(const StageRanking* summary);

  void HandleGameEvent(GameEvent&) override {}
  std::vector<GameEventType> EventList() override { return {}; }

 protected:
  LINK_OPTIONAL(Label, RankingLabel);
  LINK_OPTIONAL(Label, UserName);
  LINK_OPTIONAL(Label, rankingInfo1);
  LINK_OPTIONAL(Label, rankingInfo2);
  LINK(Sprite, iconSprite);
  LINKS(Sprite, CoverSprite);
  SETTING(Color, TopColor, *Color::parse("#FEAB30"));
  SETTING(Color, SecondColor, *Color::parse("#3064C5"));
  SETTING(Color, BaseColor, *Color::parse("#394B6E"));
};
