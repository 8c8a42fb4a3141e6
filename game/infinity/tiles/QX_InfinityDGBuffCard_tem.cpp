/*
 * Runs one card in two roles, a blessing to buy or a reward to uncover, and keeps the role in
 * _cardType so that later calls know which rules apply. A SetData method fills the card and starts
 * its animation; the event at the end of the opening then reveals the price or the selection mark.
 * A click on a blessing flips its own choice and sends a game event, while a click on a reward
 * goes to the stored callback. The panel with the cards answers by refreshing or opening them.
 */
#include "game/infinity/tiles/QX_InfinityDGBuffCard_tem.h"

#include <cmath>

#include "game/core/MyExtensions.h"
#include "game/core/events/GameEventSubject.h"
#include "game/core/text/FormatText.h"
#include "game/hud/rewards/opening/QX_RewardItemView.h"
#include "game/infinity/InfinityTables.h"
#include "game/tables/sheets/Display.h"
#include "game/tables/sheets/SheetList.h"

REGISTER_COMPONENT(QX_InfinityDGBuffCard_tem);

using Excel::InfDungeonBuff;
using Excel::SheetList;

// The number and order of the values passed for a type must fit the placeholders in its BuffDesc.
// A type that is not listed gives an empty text.
std::string QX_InfinityDGBuffCard_tem::Description(const InfDungeonBuff& buff) {
  std::string text = buff.BuffDesc;
  auto whole = [](float number) { return int(std::lrint(number)); };  // halves to the even neighbour
  float first = buff.Parameter(0), second = buff.Parameter(1);
  switch (buff.BuffType) {
    case InfDungeonBuff::HealAtStart:
    case InfDungeonBuff::MonsterPace:
    case InfDungeonBuff::MonsterHp:
    case InfDungeonBuff::MonsterAttack:
      // A fraction shown as whole percent: 0.25 is written as 25.
      return FormatText(text, whole(first * 100));
    case InfDungeonBuff::ShotOnHeroes:
      // Only the second parameter goes into this text.
      return FormatText(text, whole(second));
    case InfDungeonBuff::LifeSteal:
      return FormatText(text, whole(first * 100), whole(second * 100));
    case InfDungeonBuff::Cooltime:
      // The second value may keep decimals: 1.5 stays 1.5, where whole() would make it 2.
      return FormatText(text, whole(first), FormatNumber(second, "0.##"));
    case InfDungeonBuff::Barrier:
    case InfDungeonBuff::MonsterLevel:
      return FormatText(text, whole(first));
    case InfDungeonBuff::MoreShots:
      // One decimal is kept: 0.125 gives 12.5, which whole() would turn into 12.
      return FormatText(text, FormatNumber(first * 100, "F1"));
    case InfDungeonBuff::ResetCooltimes:
      return text;
    default:
      return "";
  }
}

void QX_InfinityDGBuffCard_tem::Play(const char* state) {
  // OnAniEvent_CardAnimationEnd switches updating off, so it has to be on again before another
  // state can run.
  CardAnimator->setUpdating(true);
  CardAnimator->play(state, true);
}

// --- a blessing ------------------------------------------------------------------------------------------------------

void QX_InfinityDGBuffCard_tem::SetData_Buff(int index, int remainStar) {
  _cardType = CardType::Buff;
  _cardIndex = index;
  _cardSelect = false;
  _buffTable = SheetList::Inst->dic_InfDungeonBuff->TryGetValue(index);
  // An index without a row hides the card, and the null row keeps its button disabled in
  // SetRemainStarPoint.
  node().setActive(_buffTable);
  if (!_buffTable) return;
  Play("inf_card_open");
  MyExtensions::SetNewImg(*SkillIconSprite, _buffTable->BuffIconAtlas, _buffTable->BuffIconName);
  SkillIconSprite->node().setActive(true);
  NameLable->setText(_buffTable->BuffName);
  InfoLable->setText(Description(*_buffTable));
  ItemIconSprite->node().setActive(false);
  // The price stays hidden while the card turns; OnAniEvent_CardOpenEnd brings it back.
  Price->setActive(false);
  ItemCountLabel->setText("");
  SelectImage->setActive(false);
  MissIconTex->setActive(false);
  SetRemainStarPoint(remainStar);
}

void QX_InfinityDGBuffCard_tem::SetRemainStarPoint(int remainStar) {
  // A chosen card stays enabled whatever is left, or the choice could not be undone. With 5 stars
  // and two cards at 3 each, choosing one leaves 2: the other is disabled, the chosen one is not.
  if (_cardType == CardType::Buff) SetButtonEnable(_buffTable && (_cardSelect || remainStar >= _buffTable->BuffPrice));
}

// --- a reward --------------------------------------------------------------------------------------------------------

void QX_InfinityDGBuffCard_tem::SetData_ItemClosed(int cardIdx, std::function<void(int)> callBack) {
  _cardType = CardType::Item;
  _cardIndex = cardIdx;
  _cardSelect = false;
  _buffTable = nullptr;
  // OnClick_Card calls this with _cardIndex, so one function can serve several cards.
  _clickCallBack = std::move(callBack);
  node().setActive(true);
  Play("inf_card_idle");
  SelectImage->setActive(false);
  Price->setActive(false);
  SetButtonEnable(true);
}

void QX_InfinityDGBuffCard_tem::SetData_ItemOpen(int type, int value, int count, bool select) {
  // Only stored here: the mark itself appears in OnAniEvent_CardOpenEnd, once the card lies open.
  _cardSelect = select;
  _cardType = CardType::Item;
  SetButtonEnable(false);
  auto* row = type == 0 ? nullptr : SheetList::Inst->dic_rewards->TryGetValue(type);
  // Type 0 is a blank and goes on without a row. Another type that has no row stops here, with the
  // button already off and the card not turned.
  if (type != 0 && !row) return;
  Play("inf_card_open");
  SkillIconSprite->node().setActive(false);
  Price->setActive(false);
  InfoLable->setText("");
  ItemIconSprite->node().setActive(row);
  MissIconTex->setActive(!row);
  NameLable->setText(row ? QX_RewardItemView::NameOf(REWARD_TYPE(type), value) : "(T_T)");
  ItemCountLabel->setText(row ? fmt::format("x{}", count) : "");
  // SetIconSprite steps in only when GetItemIcon reports that it set none.
  if (row && !QX_RewardItemView::GetItemIcon(REWARD_TYPE(type), value, *ItemIconSprite))
    QX_RewardItemView::SetIconSprite(count, *row, false, *ItemIconSprite);
}

// --- what happens to it ----------------------------------------------------------------------------------------------

void QX_InfinityDGBuffCard_tem::OnClick_Card() {
  if (_cardType == CardType::Item) {
    if (_clickCallBack) _clickCallBack(_cardIndex);
  } else if (_cardType == CardType::Buff) {
    // The card flips its flag and the panel flips its own list on the event. Each click must do
    // both once, or the mark and the price drift apart.
    _cardSelect = !_cardSelect;
    SelectImage->setActive(_cardSelect);
    GameEventSubject::SendGameEvent(GameEventType::INFINITYDG_BUFF_CARD_CHANGE_SELECT, _cardIndex);
  }
}

void QX_InfinityDGBuffCard_tem::OnAniEvent_CardOpenEnd() {
  if (_cardType == CardType::Item) SelectImage->setActive(_cardSelect);
  if (_cardType != CardType::Buff || !_buffTable) return;
  Price->setActive(true);
  StatPointLabel->setText(std::to_string(_buffTable->BuffPrice));
}
