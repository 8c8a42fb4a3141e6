#pragma once
#include <array>

#include "engine/widgets/Widget.h"
#include "game/core/Prelude.h"

/// The colours of an entry in the menu of dungeons: each of its parts looks enabled, disabled or hidden.
///
///   <node class="QX_DungeonEnterItemColor">
///     <sprite id="BackColorBG" class="QX_DungeonEnterItemColor.Status" EnableColor="#4FB3E8" DisableColor="#9A92A8"/>
class QX_DungeonEnterItemColor : public Component {
 public:
  /// On the widget that it tints. The background of a reward uses it by itself.
  class Status : public Component {
   public:
    void SetEnable(bool OnOff) { Widget().setColor(OnOff ? EnableColor : DisableColor); }
    void SetActive(bool OnOff) { Widget().setColor(OnOff ? DisableColor : HideColor); }
    engine::Widget& Widget();

   private:
    LINK_OPTIONAL(engine::Widget, ChangeWidget);  ///< another one than its own node's
    SETTING(Color, EnableColor, Color::white());
    SETTING(Color, DisableColor, Color::white());
    SETTING(Color, HideColor, Color::white());
  };

  void SetActive(bool OnOff);
  /// Answers whether the entry looks enabled; one that is not active stays hidden.
  bool SetEnable(bool OnOff);

 private:
  std::array<Ref<Status>*, 10> Parts();

  LINK_OPTIONAL(Status, BackColorBlur);
  LINK_OPTIONAL(Status, BackColorSelect);
  LINK_OPTIONAL(Status, BackColorLevel);
  LINK_OPTIONAL(Status, BackColorBG);
  LINK_OPTIONAL(Status, BackColorBGRound);
  LINK_OPTIONAL(Status, BackColorBGRoundTexture);
  LINK_OPTIONAL(Status, DayLabel);
  LINK_OPTIONAL(Status, EnterDungeon);
  LINK_OPTIONAL(Status, BackColorBGName);
  LINK_OPTIONAL(Status, BackColorBGItemList);
  bool isActive = false;
};
