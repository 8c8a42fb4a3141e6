#pragma once
// The registry: every table of the game, reached as Excel::SheetList::Inst->dic_Character. Include the header of the
// table that you read; this one only names them.
#include <atomic>
#include <memory>
#include <mutex>
#include <string_view>

class SheetPack;

namespace Excel {

#define SHEET(name) class name##Dic;
#include "game/tables/SheetNames.inc"

class LanguageDic;

class SheetList {
 public:
  /// Builds every table of the pack, in some hundred milliseconds: run it on a worker thread. Throws SheetError.
  /// A sheet that the pack lacks becomes an empty table, but for those without which nothing works.
  explicit SheetList(const SheetPack& pack);
  ~SheetList();

  // One table a sheet. None only while the sheet's table is not written yet.
#define SHEET(name) std::shared_ptr<name##Dic> dic_##name;
#include "game/tables/SheetNames.inc"

  /// The registry of the moment. There is none before the first load and, for seconds, after a restart, while the title
  /// already draws: whoever may run then asks `if (SheetList::Inst)` first.
  /// Rows stay valid until the load after the next one; hold() keeps them longer.
  class Instance {
   public:
    explicit operator bool() const { return now_.load(std::memory_order_acquire) != nullptr; }
    SheetList* operator->() const { return now_.load(std::memory_order_acquire); }
    SheetList& operator*() const { return *now_.load(std::memory_order_acquire); }
    std::shared_ptr<SheetList> Hold() const;
    /// An empty pointer makes it absent.
    void Publish(std::shared_ptr<SheetList> next);

   private:
    std::atomic<SheetList*> now_ = nullptr;
    mutable std::mutex lock_;
    std::shared_ptr<SheetList> held_, retired_;
  };
  static Instance Inst;

  /// The texts of the present language; none before the first language was loaded. Readers hold what they got: the
  /// table is replaced as a whole, from another thread too.
  static std::shared_ptr<const LanguageDic> Localization();

 private:
  void CustomCreate();
};

}  // namespace Excel
