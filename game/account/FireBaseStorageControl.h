#pragma once
// A part of what the player owns: one map in the player's document, under its key. To add one, write its class
//
//   class TurboMode : public FireBaseStorageControl {
//    public:
//     // For a new account, and as it was stored.
//     explicit TurboMode(std::string key) : FireBaseStorageControl(std::move(key)) {}
//     TurboMode(std::string key, const engine::Map& userData) : TurboMode(std::move(key)) { Load(userData); }
//
//     void SetLevel(int value) { level = value, UpdateFlagSet(); }  // after every change that must be saved
//
//    protected:
//     void Fields(StoredFields& stored) override {  // once, for writing and for reading, in the order of the document
//       stored("_l", level);
//       stored.AsText("_e", end);
//     }
//
//    private:
//     int level = 1;
//     std::int64_t end = 0;
//   };
//
// and in the .cpp beside it the line
//
//   REGISTER_PART(TurboMode);
//
// and its line in AccountParts.inc: its key, and its place in the document. From here on every account has one,
// Account::Inst->turboMode; it is made new where the document lacks it, and saved with the others.
//
// While parts are made the new account is not live; after a lost connection the old one still is. So they must not look
// for it: a part that needs the account in the making takes it as the last argument of its constructors, new and
// stored: TurboMode(std::string key, Account& inst).
#include <concepts>
#include <memory>
#include <string>
#include <string_view>

#include "engine/value/Value.h"
#include "game/account/StoredFields.h"

class Account;

class FireBaseStorageControl {
 public:
  FireBaseStorageControl() = default;
  explicit FireBaseStorageControl(std::string baseKey) : BaseKey(std::move(baseKey)) {}
  FireBaseStorageControl(const FireBaseStorageControl&) = delete;
  virtual ~FireBaseStorageControl() = default;

  std::string BaseKey;  ///< empty: the part is not stored

  /// The part as it is stored. Override it only where naming the fields does not do.
  virtual engine::Map GetAllData() { return StoredFields::Write(*this); }
  /// The live account has changed, and the next save writes all of it.
  static void UpdateFlagSet();

 protected:
  virtual void Fields(StoredFields&) {}
  /// For the constructor of a stored part. `isConverteJson`: the lists and maps inside are JSON texts.
  void Load(const engine::Map& userData, bool isConverteJson = false) {
    isConverteJson ? StoredFields::Read(StoredFields::Opened(userData), *this) : StoredFields::Read(userData, *this);
  }

 private:
  friend class StoredFields;
};

/// How the account makes the parts of one class.
struct AccountPartClass {
  using Made = std::unique_ptr<FireBaseStorageControl>;
  Made (*create)(const std::string& key, Account& account) = nullptr;
  /// `isConverteJson`: the values inside are JSON texts, as the ranking server keeps them.
  Made (*load)(const std::string& key, const engine::Map& userData, bool isConverteJson, Account& account) = nullptr;

  static const AccountPartClass* Find(std::string_view name);  ///< none when nobody registered it
  static bool Register(std::string_view name, AccountPartClass made);

  template <class T>
  static AccountPartClass Of() {
    AccountPartClass made;
    made.create = [](const std::string& key, Account& account) -> Made {
      if constexpr (std::constructible_from<T, const std::string&, Account&>)
        return std::make_unique<T>(key, account);
      else if constexpr (std::constructible_from<T, const std::string&>)
        return std::make_unique<T>(key);
      else if constexpr (std::constructible_from<T, const std::string&, const engine::Map&>)
        return std::make_unique<T>(key, engine::Map());
      else if constexpr (std::constructible_from<T, const std::string&, const engine::Map&, bool>)
        return std::make_unique<T>(key, engine::Map(), false);
      else
        return std::make_unique<T>();
    };
    constexpr bool isStored = std::constructible_from<T, const std::string&, const engine::Map&>,
                   isShared = std::constructible_from<T, const std::string&, const engine::Map&, bool>,
                   needsAccount = std::constructible_from<T, const std::string&, const engine::Map&, bool, Account&>;
    if constexpr (isStored || isShared || needsAccount)
      made.load = [](const std::string& key, const engine::Map& userData, bool isConverteJson,
                     Account& account) -> Made {
        if constexpr (needsAccount)
          return std::make_unique<T>(key, userData, isConverteJson, account);
        else if constexpr (isShared)
          return std::make_unique<T>(key, userData, isConverteJson);
        else
          return std::make_unique<T>(key, userData);
      };
    return made;
  }
};

#define REGISTER_PART(Class) \
  inline const bool registeredPart_##Class = ::AccountPartClass::Register(#Class, ::AccountPartClass::Of<Class>())
