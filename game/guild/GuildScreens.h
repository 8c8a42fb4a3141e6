#pragma once
// What the guild's screens have in common.
#include <optional>
#include <string>
#include <vector>

#include "engine/frame/Task.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Sprite.h"
#include "game/core/Prelude.h"
#include "game/guild/GuildMarks.h"
#include "game/ui/lists/TabItemList.h"

class GameEvent;
namespace Excel {
enum class LanguageEnum : int;
}

namespace GuildScreens {

/// Waits under the spinner. None when the cloud has not answered, or when it turns out that the player has lost his
/// guild: then he has been told so.
engine::Task<std::optional<int>> Ask(engine::Task<int> operation);
/// Who does not belong to his guild any more reads so, once, and sees the guilds to choose from. Answers whether he
/// did.
bool TellLoss();
/// For an outcome that a screen has no words for.
void TellFault(int outcome);
/// Other players want to know with whom they have to do: who has no name is asked for one, and false is the answer.
bool HasName();
/// What Confirm_Guild_Flag tells; none when it only says that the guild has changed.
std::optional<GuildFlag> ChosenFlag(GameEvent& ge);
/// "09 : 05 : 00" until the guild's next day.
std::string UntilTomorrow();

}  // namespace GuildScreens

/// A page of the guild's screen. It stands in the panel's file, and with it its tab appears:
///
///   <node class="QX_GuildRanking" active="false"> ... </node>
class GuildPage : public Component {
 public:
  virtual TabItemList Tab() const = 0;
  virtual void Show() = 0;  ///< its tab was chosen
  virtual void Renew() {}   ///< the guild was changed while it shows

  /// For pages that read something of their own: once for each opening of the screen, until it was read.
  bool IsDue() const { return read != Openings; }
  static inline int Openings = 0;

 protected:
  /// Waits under the spinner, and notes that it was read. False without an answer, and when the page is gone by then.
  engine::Task<bool> Read(engine::Task<int> operation);

 private:
  int read = -1;
};

/// UI/UIContent/GuildFlag. LINK(GuildFlagView, flag); flag->Show(guild.Flag());
class GuildFlagView : public Component {
 public:
  void Show(GuildFlag flag) { flag.Show(*flagSprite, *lineSprite, *iconSprite); }

 private:
  LINK(Sprite, flagSprite);
  LINK(Sprite, lineSprite);
  LINK(Sprite, iconSprite);
};

/// Rows that are copied from a template row when they are needed, and kept for later:
///
///   rows.Begin(*OriginItem, GridObj->node());
///   for (auto& member : members) rows.Next().SetItem(member);
///   rows.End();                                                // hides those that are left over
template <class Row>
class GuildRows {
 public:
  void Begin(Row& originItem, Node& parentNode) {
    origin = &originItem, parent = &parentNode, used = 0;
    originItem.node().setActive(false);
  }
  Row& Next() {
    if (used == rows.size())
      rows.emplace_back(
          origin->world().template part<engine::Templates>().copy(origin->node(), parent)->template get<Row>());
    Row& row = *rows[used++];
    row.node().setActive(true);
    return row;
  }
  void End() {
    for (std::size_t i = used; i < rows.size(); i++) rows[i]->node().setActive(false);
  }
  const std::vector<Ref<Row>>& All() const { return rows; }
  std::size_t Count() const { return used; }
  void Clear() { rows.clear(), used = 0; }  ///< in destroyed()

 private:
  std::vector<Ref<Row>> rows;
  std::size_t used = 0;
  Row* origin = nullptr;  // of the filling that goes on
  Node* parent = nullptr;
};
