#pragma once
// Where widgets publish an object under a kind and a key, for other code to fetch: the place of a currency icon to
// which coins fly, the characters that a team may not take.
#include <any>

enum class GameObjectType : int {
  GOLDICON_GET_POSITION = 0,
  KARMAICON_GET_POSITION = 1,
  CHARACTER_SPAWN_BAN_POSITION = 2,
  CHARACTER_SPAWN_FORCE_POSITION = 3,
  ARMSBOX_GET_FLY_POSITION = 4,
};

class GameObjectSubject {
 public:
  static void RegisterValue(GameObjectType objectType, std::any object, int key);
  static void UnregisterHandler(GameObjectType objectType, int key);
  /// The object, or none when nothing is published there or it is of another type:
  /// `if (auto* icon = GameObjectSubject::GetObjectSubject<Ref<Node>>(GameObjectType::GOLDICON_GET_POSITION, 0))`
  template <class T>
  static T* GetObjectSubject(GameObjectType objectType, int key) {
    return std::any_cast<T>(Find(objectType, key));
  }

 private:
  static std::any* Find(GameObjectType objectType, int key);
};
