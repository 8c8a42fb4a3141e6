#include "game/hud/ranking/RankingRow.h"

#include "game/account/cloud/FirebaseManager.h"

bool ShowMedal(Sprite& icon, std::int64_t place) {
  static constexpr const char* medals[] = {"Icon_Medal_Gold", "Icon_Medal_Silver", "Icon_Medal_Bronze"};
  bool hasMedal = place >= 1 && place <= std::ssize(medals);
  icon.node().setActive(hasMedal);
  if (hasMedal) icon.setPicture(medals[place - 1]);
  return hasMedal;
}

void RankingRow::ShowPlace(std::int64_t place, bool isMine) {
  RankingLabel->setText(place > 0 ? std::to_string(place) : "-");
  bool hasMedal = ShowMedal(*iconSprite, place);
  SetFontColor(isMine ? MyFontColor : BaseFontColor);
  BgSprite->setColor(isMine ? MyBGColor : hasMedal ? TopBgColor : BaseBgColor);
  for (auto& cover : CoverSprite) cover->setColor(isMine || place == 1 ? TopColor : hasMedal ? SecondColor : BaseColor);
}

void RankingRow::SetFontColor(Color color) {
  for (auto* label : {&RankingLabel, &TeamAttackLabel, &SecondLabel, &NickNameLabel}) (*label)->setColor(color);
}

bool RankingRow::IsMine(const std::string& account) {
  const FirebaseManager* cloud = FirebaseManager::Inst.get();
  return cloud && cloud->user && cloud->UserUid() == account;
}

void PlaceRow::ShowPlace(std::int64_t place) {
  bool hasMedal = ShowMedal(*iconSprite, place);
  BgSprite->setColor(hasMedal ? TopBgColor : BaseBgColor);
  for (auto& cover : CoverSprite) cover->setColor(place == 1 ? TopColor : hasMedal ? SecondColor : BaseColor);
}

void RewardTierRow::ShowTier(const RaidRewardStatus& tier) {
  ShowPlace(tier.FixedLevel);
  RankingLabel->setText(tier.FixedLevel > 0 ? std::to_string(tier.FixedLevel)
                                            : fmt::format("~{}%", tier.RankingPercent));
}
