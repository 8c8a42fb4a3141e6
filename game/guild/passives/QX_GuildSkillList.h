/*
 * Declares two pages that answer to the same tab, one for the guild's card and points and one for
 * the passives, with the row that the second repeats. Both draw from the guild in memory through
 * Renew, and only the list asks the store for newer data.
 */
#pragma once
#include "engine/motion/Particles.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/ScrollView.h"
#include "game/guild/GuildScreens.h"
#include "game/guild/join/GuildCard.h"
#include "game/ui/parts/ConfirmBtnControl.h"

namespace Excel {
// A declaration is enough here, as the row takes the passive by reference.
struct GuildPassive;
}

/// Beside what the guild learns: the guild, and the points that it has for it.
class QX_GuildSkillInfo : public GuildPage {
 public:
  TabItemList Tab() const override { return TabItemList::Guild_Passive; }
  void Show() override { Renew(); }
  void Renew() override;

 private:
  LINK(GuildCard, card);
  LINK(Label, PointLabel);
};

class QX_GuildSkillList_tem : public Component {
 public:
  void SetItem(const Excel::GuildPassive& passive);

 private:
  engine::Task<> OnClick_ConfirmButton(int id, int level, BigIntegerExtend price);

  LINK(Label, NameLabel);
  LINK(Label, DescLabel);
  LINK(Label, LevelLable);
  LINK(Label, UpgradeLabel);
  LINK(Label, SkillTypeLabel);
  LINK(Sprite, SkillIcon);
  LINK(ConfirmBtnControl, ConfirmBtn);
  LINK(Particles, UpgradeParticle);
  // Taps on the button before this moment are ignored. It is set after a successful purchase, and
  // 0 holds nothing back.
  double restsUntil = 0;  // real seconds
};

/// What the guild learns for all its members. Its master chooses.
class QX_GuildSkillList : public GuildPage {
 public:
  TabItemList Tab() const override { return TabItemList::Guild_Passive; }
  void Show() override;
  void Renew() override;
  void destroyed() override { rows.Clear(); }

 private:
  engine::Task<> RefreshDBUpdateParameterInfo();

  LINK(Grid, GridObj);
  LINK(ScrollView, scrollView);
  // The pattern handed to rows.Begin, from which the list gets its rows.
  LINK(QX_GuildSkillList_tem, OriginItem);
  GuildRows<QX_GuildSkillList_tem> rows;
};
