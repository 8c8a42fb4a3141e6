#pragma once
// What the rows of all rankings share: the first three places have medals and colours of their own.
#include <cstdint>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/hud/ranking/RaidRewardStatus.h"
#include "game/ui/lists/RWUIWrapContentWraper.h"

/// Shows the medal of a place, which counts from 1, and hides it for all but the first three. Answers whether there is
/// one.
bool ShowMedal(Sprite& icon, std::int64_t place);

/// A player on the ranking of a mode. His own row looks different to him, and the one that is chosen has a frame.
class RankingRow : public RWUIContents {
 protected:
  /// `place` counts from 1; below that he has none.
  void ShowPlace(std::int64_t place, bool isMine);
  virtual void SetFontColor(Color color);
  static bool IsMine(const std::string& account);

  LINK(Sprite, BgSprite);
  LINKS(Sprite, CoverSprite);
  LINK(Sprite, iconSprite);
  LINK(Label, RankingLabel);
  LINK(Label, NickNameLabel);
  LINK(Label, TeamAttackLabel);
  LINK(Label, SecondLabel);  ///< what the ranking is about
  LINK(Node, MineLine);      ///< around whoever is chosen
  SETTING(Color, TopColor, *Color::parse("#FEAB30"));
  SETTING(Color, SecondColor, *Color::parse("#1462D6"));
  SETTING(Color, BaseColor, *Color::parse("#22273A"));
  SETTING(Color, TopBgColor, *Color::parse("#0B2589"));
  SETTING(Color, BaseBgColor, *Color::parse("#253962"));
  SETTING(Color, BaseFontColor, (Color::white()));
  SETTING(Color, MyFontColor, (Color::black()));
  SETTING(Color, MyBGColor, *Color::parse("#F6FD42"));
};

/// A row of anything else that has a place.
class PlaceRow : public Component {
 protected:
  void ShowPlace(std::int64_t place);

  LINK(Sprite, iconSprite);
  LINKS(Sprite, CoverSprite);
  LINK(Sprite, BgSprite);
  SETTING(Color, TopColor, *Color::parse("#FEAB30"));
  SETTING(Color, SecondColor, *Color::parse("#3064C5"));
  SETTING(Color, BaseColor, *Color::parse("#394B6E"));
  SETTING(Color, TopBgColor, *Color::parse("#0B2589"));
  SETTING(Color, BaseBgColor, *Color::parse("#253962"));
};

/// A place, or a share of all, and what it earns.
class RewardTierRow : public PlaceRow {
 protected:
  void ShowTier(const RaidRewardStatus& tier);
  LINK(Label, RankingLabel);
};
