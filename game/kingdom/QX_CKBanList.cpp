#include "game/kingdom/QX_CKBanList.h"

#include "game/account/Account.h"
#include "game/characters/collections/heroes/StringMapCharacter.h"

REGISTER_COMPONENT(QX_CKBanList);

void QX_CKBanList::Publish() {
  UnregisterAllObjectType();
  RegisterGameEvent(GameObjectType::CHARACTER_SPAWN_BAN_POSITION, BanList, 0);
}

void QX_CKBanList::ClearBanList() {
  BanList.clear();
  Publish();
}

void QX_CKBanList::CreateBanList(int characterIdx) {
  if (!Account::Inst->characters->ContainsKey(characterIdx)) return;
  BanList.push_back(characterIdx);
  Publish();
}
