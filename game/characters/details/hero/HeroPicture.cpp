/*
 * Shows a hero in one of two views, his figure or his full stats, switched by ViewCharacterInfo.
 * SetCharacterInfo decides whether there is anyone to show and which parts are visible, and Show
 * fills them from his sheet. ShowStats refreshes the numbers alone.
 */
#include "game/characters/details/hero/HeroPicture.h"

#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"
#include "game/characters/team/QX_TeamLevelUp.h"
#include "game/combat/stats/AppDataPc.h"
#include "game/core/MyExtensions.h"
#include "game/tables/heroes/Characters.h"
#include "game/tables/sheets/SheetList.h"
#include "game/tables/stages/AttackTypes.h"

REGISTER_COMPONENT(HeroPicture);

void HeroPicture::SetCharacterInfo(int characterKey) {
  characterIndex = characterKey;
  std::vector<int> party = QX_TeamLevelUp::Party();
  // The touch hero counts as equipped even if the party list does not name him.
  LB_Equipped->setActive(characterKey == Excel::CharacterDic::TouchAttackIdx ||
                         std::ranges::count(party, characterKey));
  const Character* hero = Account::Inst->characters->TryGetValue(characterKey);
  // Show reads the sheet through a reference, so an owned hero without a sheet entry must not get
  // there.
  bool isShown = hero && hero->PlayerSheet();
  figure->setActive(isShown && !ViewCharacterInfo);
  DetailCharacterInfo->node().setActive(isShown && ViewCharacterInfo);
  Bg_Quality->node().setActive(isShown);
  if (isShown) return Show(*hero);
  CharacterName->setText("");
  Icon_Characters->HideSkeletonAni();
}

void HeroPicture::Show(const Character& hero) {
  const Excel::Character& row = *hero.PlayerSheet();
  CharacterName->setText(row.Name);
  charBackImage->setPicture(row.CharacterBackgroundImage);
  // Both an empty cell and "0" stand for no picture.
  bool hasFaction = !ViewCharacterInfo && !row.Union_img.empty() && row.Union_img != "0";
  tribeImage->node().setActive(hasFaction);
  if (hasFaction) tribeImage->setPicture(row.Union_img);
  auto* type = Excel::SheetList::Inst->dic_AttackTypeUI->TryGetValue(row.AttackType);
  // Overrides what SetCharacterInfo has just set: without an entry for the attack type the
  // background goes again.
  Bg_Quality->node().setActive(type);
  if (type) {
    MyExtensions::SetNewImg(*Icon_Quality, *type);
    // The sheet holds the colour without "#"; one that cannot be parsed becomes white.
    Bg_Quality->setColor(Color::parse("#" + type->Color).value_or(Color::white()));
  }
  if (!ViewCharacterInfo) Icon_Characters->SetSkeletonAni(*parentPanel, hero);
  ShowStats();
}

void HeroPicture::ShowStats() {
  const Character* hero = Account::Inst->characters->TryGetValue(characterIndex);
  if (hero && hero->Tag && ViewCharacterInfo) DetailCharacterInfo->SetCharacterInfo(*hero->Tag);
}

void HeroPicture::OnClickViewDetailInfo() {
  ViewCharacterInfo = !ViewCharacterInfo;
  // Everything is set anew, because the figure, the faction picture and the stats all depend on
  // the flag.
  SetCharacterInfo(characterIndex);
}
