/*
 * Decides how the rows of rankings look: medal, place and colours, with other colours for the
 * player's own row. ShowPlace does the common part and calls the virtual SetFontColor, through
 * which player and guild rows colour their further labels as well.
 */
#include "game/hud/ranking/RankingRow.h"

#include "game/account/cloud/FirebaseManager.h"
#include "game/core/text/FormatText.h"
#include "game/services/chat/QX_ChattingItem.h"

bool ShowMedal(Sprite& icon, std::int64_t place) {
  static constexpr const char* medals[] = {"Icon_Medal_Gold", "Icon_Medal_Silver", "Icon_Medal_Bronze"};
  // The range is checked before the place serves as an index: 3 takes medals[2], while 0 and 4
  // just hide the icon.
  bool hasMedal = place >= 1 && place <= std::ssize(medals);
  icon.node().setActive(hasMedal);
  if (hasMedal) icon.setPicture(medals[place - 1]);
  return hasMedal;
}

Color ColorOf(std::int64_t place, Color first, Color next, Color rest) {
  return place == 1 ? first : place == 2 || place == 3 ? next : rest;
}

std::string PlaceText(std::int64_t place, int share, std::int64_t named) {
  if (place <= named) return QX_ChattingItem::AddOrdinal(std::uint64_t(place));
  return share > 0 ? FormatText("~{0}%", share) : "-";
}

template <class Base>
void PlacedRow<Base>::ShowPlace(std::int64_t place, bool isMine) {
  RankingLabel->setText(place > 0 ? std::to_string(place) : "-");
  ShowMedal(*iconSprite, place);
  SetFontColor(isMine ? MyFontColor : BaseFontColor);
  // The background is the same for all first three places, so TopBgColor is passed twice; the
  // covers tell the first from the two behind him.
  BgSprite->setColor(isMine ? MyBGColor : ColorOf(place, TopBgColor, TopBgColor, BaseBgColor));
  for (auto& cover : CoverSprite) cover->setColor(isMine ? TopColor : ColorOf(place, TopColor, SecondColor, BaseColor));
}

// The template's bodies stand here and the header declares these two as extern, so a row with
// another base needs its own instantiation to link.
template class PlacedRow<Component>;
template class PlacedRow<RWUIContents>;

void RankingRow::SetFontColor(Color color) {
  for (auto* label : {&RankingLabel, &TeamAttackLabel, &SecondLabel, &NickNameLabel}) (*label)->setColor(color);
}

bool RankingRow::IsMine(const std::string& account) {
  // Without a manager or a signed-in user no row counts as his own.
  const FirebaseManager* cloud = FirebaseManager::Inst.get();
  return cloud && cloud->user && cloud->UserUid() == account;
}

void GuildRankingRow::SetFontColor(Color color) {
  for (auto* label : {&RankingLabel, &NameLabel, &TribePointLabel}) (*label)->setColor(color);
}

void RewardTierRow::ShowTier(const RaidRewardStatus& tier) {
  ShowPlace(tier.FixedLevel);
  // Has to follow ShowPlace, which has written "-" for a tier without a fixed place.
  if (tier.FixedLevel <= 0) RankingLabel->setText(FormatText("~{0}%", tier.RankingPercent));
}
