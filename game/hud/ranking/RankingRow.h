#pragma once
// What the rows of all rankings share: the first three places have medals and colours of their own.
#include <cstdint>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/hud/ranking/RaidRewardStatus.h"
#include "game/ui/lists/RWUIWrapContentWraper.h"

/// Shows the medal of a place, and hides it for all but the first three. Answers whether there is one.
bool ShowMedal(Sprite& icon, std::int64_t place);
/// What a place has: the first, the two behind him, or all others.
Color ColorOf(std::int64_t place, Color first, Color next, Color rest);
/// What the player's own row says about his place: "2nd" for the first ones, and then to which share of all it belongs,
/// "~30%"; "-" when that earns nothing (0).
std::string PlaceText(std::int64_t place, int share, std::int64_t named = 3);

/// A row with a place. The player's own, or that of his guild, looks different to him.
template <class Base>
class PlacedRow : public Base {
 protected:
  /// `place`: 0 for who has none.
  void ShowPlace(std::int64_t place, bool isMine = false);
  virtual void SetFontColor(Color color) { RankingLabel->setColor(color); }

  LINK(Sprite, BgSprite);
  LINKS(Sprite, CoverSprite);
  LINK(Sprite, iconSprite);
  LINK(Label, RankingLabel);
  SETTING(Color, TopColor, *Color::parse("#FEAB30"));
  SETTING(Color, SecondColor, *Color::parse("#3064C5"));
  SETTING(Color, BaseColor, *Color::parse("#394B6E"));
  SETTING(Color, TopBgColor, *Color::parse("#0B2589"));
  SETTING(Color, BaseBgColor, *Color::parse("#253962"));
  SETTING(Color, BaseFontColor, (Color::white()));
  SETTING(Color, MyFontColor, (Color::black()));
  SETTING(Color, MyBGColor, *Color::parse("#F6FD42"));
};
extern template class PlacedRow<Component>;
extern template class PlacedRow<RWUIContents>;

/// A player on the ranking of a mode. The one that is chosen has a frame.
class RankingRow : public PlacedRow<RWUIContents> {
 public:
  std::vector<GameEventType> EventList() override { return {}; }
  void HandleGameEvent(GameEvent&) override {}

 protected:
  void SetFontColor(Color color) override;
  static bool IsMine(const std::string& account);

  LINK(Label, NickNameLabel);
  LINK(Label, TeamAttackLabel);
  LINK(Label, SecondLabel);  ///< what the ranking is about
  LINK(Node, MineLine);      ///< around whoever is chosen
};

/// A guild on a ranking.
class GuildRankingRow : public PlacedRow<Component> {
 protected:
  void SetFontColor(Color color) override;

  LINK(Label, NameLabel);
  LINK(Label, TribePointLabel);
};

/// A place, or a share of all, and what it earns.
class RewardTierRow : public PlacedRow<Component> {
 protected:
  void ShowTier(const RaidRewardStatus& tier);
};
