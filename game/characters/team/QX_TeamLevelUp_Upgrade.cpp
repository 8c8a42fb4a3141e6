#include "game/characters/team/QX_TeamLevelUp_Upgrade.h"

#include "game/account/Account.h"
#include "game/battle/MainBattle.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/details/Lack.h"
#include "game/characters/team/QX_TeamLevelUp.h"
#include "game/combat/stats/AppDataPc.h"
#include "game/core/Game.h"
#include "game/core/ManySounds.h"
#include "game/core/MyExtensions.h"
#include "game/core/Resource.h"
#include "game/core/SoundEnum.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/core/time/TimeControl.h"
#include "game/shop/PriceAssetList.h"
#include "game/tables/heroes/Actives.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/heroes/LevelLimits.h"
#include "game/tables/sheets/ConstDic.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/AttackTypes.h"
#include "game/tables/texts/LocalizationUI.h"
#include "game/ui/QX_NoticePanel.h"
#include "game/ui/QX_ToolTip.h"
#include "game/ui/UICtrl.h"
#include "game/ui/lists/TabItemList.h"

REGISTER_COMPONENT(QX_TeamLevelUp_AutoLevelUp);
REGISTER_COMPONENT(QX_TeamLevelUp_Upgrade);

using Excel::CharacterDic;
using Excel::SheetList;
using Steps = LevelUpPrice::Steps;
using End = LevelUpPrice::End;
using STATS = App::Enum::STATS;
using enum GameEventType;

namespace {

constexpr std::int64_t restOfMax = 2;  // seconds between two looks at all that the gold covers
constexpr float besideWait = 14;       // where the switch's word stands while it also says for whom it waits
constexpr Color dark{28 / 255.f, 34 / 255.f, 56 / 255.f, 1};

struct {
  double large = 0, small = 0;  // when they last rang, in real seconds
  std::size_t step = 0;
} rung;
FORGET([] { rung = {}; });

std::string LevelText(int level) {
  int step = QX_TeamLevelUp_Upgrade::SubLevel(level);
  return FormatText(Say(step ? "UI_LEVEL_AND_STEP" : "UI_LEVEL_ONLY"), QX_TeamLevelUp_Upgrade::UnitLevel(level), step);
}

bool TicketsAreAllowed(int level) {
  return Constants().LvupTicketLimit > float(QX_TeamLevelUp_Upgrade::UnitLevel(level + 1));
}

std::string BonusText(const AppDataPc& record) {
  const StatusDetail& stats = record.GetStats();
  BigIntegerExtend bonus = stats[STATS::LEVEL_UP];
  if (bonus == 0) return {};
  bonus = (bonus + stats[STATS::TRANSCENDENCE_LV_UP]) / BigIntegerExtend(Constants().LevelCountValue);
  return " [00FF7C](+" + bonus.ToDisplay() + ")[-]";
}

}  // namespace

// --- the switch ------------------------------------------------------------------------------------------------------

void QX_TeamLevelUp_AutoLevelUp::SetInit(Character& hero) {
  character = hero.ID;
  SetToggle(hero.isAutoLevelUp);
  const Character* behind = WhoHoldsUpTheSwitchOf(hero);
  waitsFor->node().setActive(behind);
  toggleLabel->node().setPosition({0, behind ? besideWait : 3, 0});
  if (behind) waitsFor->setText(FormatText(Say("UI_SWITCH_WAITS"), behind->PlayerSheet()->Name.ToString()));
}

void QX_TeamLevelUp_AutoLevelUp::SetToggle(bool on) {
  toggleBtn->setPicture(on ? "But_Big_Y" : "But_Big_F");
  toggleLabel->setText(Say(on ? "OptionText_SleepMode_Dropdown001" : "OptionText_SleepMode_Dropdown002"));
  toggleLabel->setColor(on ? dark : Color::white());
}

void QX_TeamLevelUp_AutoLevelUp::ClickBtn() {
  Character* hero = Account::Inst ? Account::Inst->characters->TryGetValue(character) : nullptr;
  if (!hero) return;
  hero->SetAutoLevelUp(!hero->isAutoLevelUp);
  SetInit(*hero);
  GameEventSubject::SendGameEvent(REFRESH_AUTO_LEVEL_UP);
}

// --- whom the row shows ----------------------------------------------------------------------------------------------

int QX_TeamLevelUp_Upgrade::UnitLevel(int Level) {
  if (Level < 1) return 1;
  return (Level - 1) / Constants().nCharacter_LevelGaugeValue + 1;
}
int QX_TeamLevelUp_Upgrade::SubLevel(int Level) {
  return std::max(Level - 1, 0) % Constants().nCharacter_LevelGaugeValue;
}

void QX_TeamLevelUp_Upgrade::created() {
  pressBtn->SetEventDelegate([this] { OnClick_Update(); },
                             [] {
                               if (Account::Inst) Account::Inst->ModifyStats();  // once, however many levels it was
                             });
  pressBtn->SetTopLabel(Say("UI_ETC_359"));
  ticketBtn->SetTopLabel(Say("LvUpTicketText_TopLabel"));
  ticketBtn->SetEventDelegate([this] { OnClickTicketLevelUp(); });
}

void QX_TeamLevelUp_Upgrade::UpdateCharacterPosition(UNIT_TYPE charType, int index, int charIdx) {
  unitType = charType;
  CurrentIndex = index, CharIdx = charIdx;
  Bg->setColor(charType == UNIT_TYPE::Car ? touchHeroColor : normalColor);
}

int QX_TeamLevelUp_Upgrade::Whom() const {
  if (unitType == UNIT_TYPE::Car) return CharacterDic::TouchAttackIdx;
  std::vector<int> party = QX_TeamLevelUp::Party();
  if (CurrentIndex >= 0) return std::size_t(CurrentIndex) < party.size() ? party[std::size_t(CurrentIndex)] : -1;
  return std::ranges::count(party, CharIdx) ? -1 : CharIdx;
}

Character* QX_TeamLevelUp_Upgrade::Hero() const {
  return findObj && Account::Inst ? Account::Inst->characters->TryGetValue(shown) : nullptr;
}

void QX_TeamLevelUp_Upgrade::ChildUpdateAllInfo() {
  levelUpEffect->stop();
  shown = Whom();
  lastRefreshTime = 0;
  Character* hero = Account::Inst ? Account::Inst->characters->TryGetValue(shown) : nullptr;
  findObj = hero && hero->Tag;
  node().setActive(findObj || CurrentIndex >= 0 || unitType == UNIT_TYPE::Car);
  heroView->setActive(findObj);
  emptyView->setActive(!findObj);
  if (findObj)
    ShowHero(*hero);
  else
    ShowEmpty();
}

void QX_TeamLevelUp_Upgrade::ShowEmpty() {
  SlotNumber->setText(std::to_string(CurrentIndex + 1));
  for (Component* control : std::initializer_list<Component*>{pressBtn.get(), ticketBtn.get(), autoLevelUp.get()})
    control->node().setActive(false);
}

void QX_TeamLevelUp_Upgrade::ShowHero(Character& hero) {
  const SheetList& sheets = *SheetList::Inst;
  const Excel::Character& row = *hero.Tag->PlayerSheet;
  MyExtensions::SetNewImg(*Portrait, "Atlas/Portrait01/Portrait01", row.CharacterIcon);
  auto* type = sheets.dic_AttackTypeUI->TryGetValue(row.AttackType);
  AttackTypeIcon->node().setActive(type);
  if (type) MyExtensions::SetNewImg(*AttackTypeIcon, *type);
  MyExtensions::AttackTypeToRingColor(*QualityRing, row.AttackType);
  auto* skill = sheets.dic_Active->TryGetValue(hero.activeSkillID);
  SkillIcon->node().setActive(skill);
  if (skill) {
    MyExtensions::SetNewImg(*SkillIcon, "Atlas/skill", skill->SkillIcon);
    if (skillToolTip) skillToolTip->setDescription(skill->Description);
  }
  UpdateCharacterLevelUpBtn(false);
  UpdateGuage(hero);
  autoLevelUp->SetInit(hero);
}

void QX_TeamLevelUp_Upgrade::UpdateGuage(const Character& hero) {
  const AppDataPc& record = *hero.Tag;
  NameLabel->setText(record.PlayerSheet->Name);
  AtkLabel->setText(record.Final_ATK().ToDisplay());
  DefLabel->setText(record.Final_Def().ToDisplay());
  HpLabel->setText(record.Final_MaxHp().ToDisplay());
  GradeLabel->setText(std::to_string(hero.Grade()));
  LevelLabel->setText(Say("UI_Character_004") + std::to_string(UnitLevel(hero.Level)) + BonusText(record));
  if (LevelUpPrice::Of(hero.Level, Steps::Basic, 0).end == End::max)
    levelGauge->ClearMaxGuagePosition();
  else
    levelGauge->SetGuagePosition(SubLevel(hero.Level), Constants().nCharacter_LevelGaugeValue - 1);
}

// --- what the next levels cost ---------------------------------------------------------------------------------------

/// Every coin that is picked up comes through here, for each row.
void QX_TeamLevelUp_Upgrade::UpdateCharacterLevelUpBtn(bool forced) {
  Character* hero = Hero();
  if (!hero) return;
  ticketBtn->SetPrice(REWARD_TYPE::LevelUp_Ticket,
                      Say(TicketsAreAllowed(hero->Level) ? "LvUpTicketText_Button" : "LevelUpButtonText_MAX"));
  std::int64_t now = TimeControl::Secs();
  bool isMax = levelUpType == Steps::Max;
  if (isMax && !forced && lastRefreshTime && now <= lastRefreshTime + restOfMax) return UpdateUpgradeIsEnable();
  lastRefreshTime = isMax ? now : 0;
  price = LevelUpPrice::Of(hero->Level, levelUpType, Purse(REWARD_TYPE::GOLD).Value());
  if (price.end == End::price)
    pressBtn->SetPrice(REWARD_TYPE::GOLD, price.cost.ToDisplay());
  else  // words need the room of the coin
    pressBtn->Btn().SetText(Say(price.end == End::lock ? "LevelUpButtonText_LOCK" : "LevelUpButtonText_MAX"));
  waitsForOthers->setActive(price.end == End::lock);
  UpdateUpgradeIsEnable();
}

void QX_TeamLevelUp_Upgrade::UpdateUpgradeIsEnable() {
  Character* hero = Hero();
  if (!hero) return;
  bool isForTickets = TicketsAreAllowed(hero->Level), isForGold = price.end == End::price;
  ticketBtn->setToolTipDesc(isForTickets ? TextOfLack(REWARD_TYPE::LevelUp_Ticket, false)
                                         : FormatText(Say("UI_TICKETS_UP_TO"), int(Constants().LvupTicketLimit)));
  ticketBtn->SetEnable(isForTickets && Purse(REWARD_TYPE::LevelUp_Ticket).CheckCost(1));
  pressBtn->SetWhyNot(isForGold ? TextOfLack(REWARD_TYPE::GOLD) : "");
  pressBtn->SetEnable(isForGold && Purse(REWARD_TYPE::GOLD).CheckCost(price.cost));
}

void QX_TeamLevelUp_Upgrade::OnClickWaits() {
  Character* hero = Hero();
  const Character* behind = hero ? WhoIsBehindInLevel(hero->Level) : nullptr;
  auto* panel = node().findUp<QX_TeamLevelUp>();
  if (behind && panel) panel->ShowWhoIsBehind(*behind);
}

QX_ToolTip* QX_TeamLevelUp_Upgrade::ExplainHold() {
  Character* hero = Hero();
  if (!hero) return nullptr;
  bool isSwitch = autoLevelUp->node().activeSelf();
  if (isSwitch && hero->isAutoLevelUp) return nullptr;
  std::string text = FormatText(Say(isSwitch ? "UI_SWITCH_HIM_ON" : "LevelUpButtonText_LOCK_WHY"),
                                hero->Tag->PlayerSheet->Name.ToString());
  return QX_ToolTip::SetUpdateToolTIpData(std::move(text), pressBtn->node().worldPosition(), true);
}

// --- buying ----------------------------------------------------------------------------------------------------------

/// Looks anew each time: the gold, the limit or the level may have changed since the price was shown.
void QX_TeamLevelUp_Upgrade::OnClick_Update() {
  Character* hero = Hero();
  if (!hero) return;
  UpdateCharacterLevelUpBtn(true);
  if (price.end == End::price && price.levels > 0 && Purse(REWARD_TYPE::GOLD).CheckCost(price.cost)) {
    levelUpEffect->play();
    pressBtn->ViewEffect();
    if (levelUpType == Steps::Max)
      AskForMax(*hero);
    else
      Raise(*hero, price);
  }
  UpdateCharacterLevelUpBtn(false);
}

void QX_TeamLevelUp_Upgrade::AskForMax(Character& hero) {
  pressBtn->Stop();
  const int to = hero.Level + price.levels;
  constexpr float nearlyAll = 0.9f;
  bool isWholePurse = price.cost >= Purse(REWARD_TYPE::GOLD).Value() * BigIntegerExtend(nearlyAll);
  std::string question =
      FormatText(Say("UI_ETC_420"), price.cost.ToDisplay(), LevelText(hero.Level), LevelText(to)) + "\n" +
      FormatText(Say(isWholePurse ? "UI_LEVEL_WHOLE_PURSE" : "UI_LEVEL_COST"), price.cost.ToDisplay());
  auto buy = [row = Ref<QX_TeamLevelUp_Upgrade>(this), id = hero.ID, to, most = price.cost] {
    Character* raised = Account::Inst ? Account::Inst->characters->TryGetValue(id) : nullptr;
    if (!raised || !row) return;
    // He may have risen by himself meanwhile.
    LevelUpPrice now = LevelUpPrice::UpTo(raised->Level, to, most);
    if (now.end != End::price || now.levels <= 0 || !Purse(REWARD_TYPE::GOLD).CheckCost(now.cost)) {
      if (raised->Level < to) QX_NoticePanel::ViewPopupPanel(Say("UI_ETC_421"));
      return;
    }
    row->Raise(*raised, now);
    Account::Inst->ModifyStats();
    row->lastRefreshTime = 0;
    row->UpdateCharacterLevelUpBtn(false);
  };
  QX_NoticePanel::ViewPopupPanelBtn(std::move(question), Say("UI_ETC_011"), std::move(buy), "", {}, Say("UI_ETC_140"));
}

/// A button that is held buys up to twenty times a second: small bells that run up and down a scale, and now and then
/// the large ones, which take their time.
static void Ring(bool isLevel) {
  constexpr double largeApart = 1.2, smallApart = 0.09, untilFirst = 0.5;  // seconds
  constexpr int scale[] = {0, 2, 4, 7, 9, 12, 9, 7, 4, 2};                 // half tones
  const double now = Game::World().time().real;
  if (isLevel && now - rung.large >= largeApart) {
    rung.large = rung.small = now;
    return Resource::LoadAudioClip(SoundEnum::UI_LEVELUP, true);
  }
  if (now - rung.small < smallApart) return;
  rung.step = now - rung.small < untilFirst ? (rung.step + 1) % std::size(scale) : 0;
  rung.small = now;
  const float halfTones = float(scale[rung.step]);
  ManySounds::Play(Resource::LoadAudioClip(SoundEnum::UI_LEVELUP_SMALL), std::exp2(halfTones / 12), 0);
}

void QX_TeamLevelUp_Upgrade::Raise(Character& hero, const LevelUpPrice& bought) {
  Purse(REWARD_TYPE::GOLD).Calculator(bought.cost);
  hero.UpdateChracterlevel(bought.levels);
  hero.Tag->CalcFinalStatus(0, 0);  // what he gives the others comes with the account's stats, at the end of the press
  GameEventSubject::SendGameEvent(CHARACTER_UPDATE_LEVELUP, hero.ID);
  bool isLevel =
      levelUpType == Steps::Basic ? SubLevel(hero.Level) == 0 : float(bought.levels) > Constants().LevelCountValue;
  Ring(isLevel);
}

void QX_TeamLevelUp_Upgrade::OnClickTicketLevelUp() {
  if (findObj) UICtrl::Inst->ShowPanel(UI_PANEL::QX_LevelUp, {shown});
}

// --- events ----------------------------------------------------------------------------------------------------------

std::vector<GameEventType> QX_TeamLevelUp_Upgrade::EventList() {
  return {ASSETPANEL_UPDATEASSET_GOLD, CHARACTER_REPOSITION_SET,      CHARACTER_UPDATE_LEVELUP,
          CHARACTER_TOGGLE_LEVELUP,    CHARACTER_CHANGE_LEVELUP_TYPE, GAMEINFO_TAP,
          REFRESH_AUTO_LEVEL_UP,       CHARACTER_STATUS_UPDATE};
}

void QX_TeamLevelUp_Upgrade::HandleGameEvent(GameEvent& ge) {
  if (ge == CHARACTER_REPOSITION_SET) return ChildUpdateAllInfo();
  Character* hero = Hero();
  if (!hero) return;
  switch (ge.Type()) {
    case ASSETPANEL_UPDATEASSET_GOLD:
      return UpdateCharacterLevelUpBtn(false);
    case CHARACTER_TOGGLE_LEVELUP: {
      bool isGold = ge.ReadBool();
      pressBtn->node().setActive(isGold);
      ticketBtn->node().setActive(!isGold);
      autoLevelUp->node().setActive(false);
      return UpdateCharacterLevelUpBtn(false);
    }
    case CHARACTER_CHANGE_LEVELUP_TYPE:
      levelUpType = Steps(ge.ReadInt());
      lastRefreshTime = 0;
      return UpdateCharacterLevelUpBtn(false);
    case CHARACTER_UPDATE_LEVELUP:
      if (ge.ReadInt() == shown) UpdateGuage(*hero);
      return autoLevelUp->SetInit(*hero);
    case CHARACTER_STATUS_UPDATE:  // one may lend another his strength
      return UpdateGuage(*hero);
    case REFRESH_AUTO_LEVEL_UP:
      return autoLevelUp->SetInit(*hero);
    case GAMEINFO_TAP: {
      bool isAuto = TabItemList(ge.ReadInt()) == TabItemList::TeamLevelUp_Auto;
      if (isAuto) {
        pressBtn->node().setActive(false);
        ticketBtn->node().setActive(false);
      }
      autoLevelUp->node().setActive(isAuto);
      return;
    }
    default:
      return;
  }
}
