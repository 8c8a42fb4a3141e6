#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/cloud/Chat.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/controls/Arrangement.h"
#include "engine/widgets/controls/Button.h"
#include "game/ui/lists/RWUIWrapContentWraper.h"

/// The colours of ranks 4 to 100, to 1000 and to 10000: "#66E07C #EEC876 #32BFB9".
struct RankColors {
  std::vector<Color> all;
  const Color* Of(std::uint64_t ranking) const;  ///< none when there is no colour for it
};
bool readSetting(std::string_view text, RankColors& colors);

/// A message in the list of the chat: who wrote it, how far he has come, and how long ago. Whoever may not write at
/// present shows for how long. Rows are used again for other messages.
class QX_ChattingItem : public RWUISimpleContents {
 public:
  void SetChatting(const cloud::ChatMessage& ack, Node& panel);
  void OnclickBtn();  ///< asks whether its writer shall be hidden
  CLICK(QX_ChattingItem, OnclickBtn);

  static std::string AddOrdinal(std::uint64_t num);  ///< "1st", in the player's language; nothing for 0
  /// The colour of a rank, as the first row that there was has it. Before that, and for other ranks, it stays as it is.
  static void SetRankColor(Label& label, std::uint64_t ranking);

  void created() override;
  void update() override;

 private:
  void SetUser(std::uint64_t ranking, int icon, const std::string& guild);
  void SetLook(bool isMine);
  std::string Wrapped(std::string_view text);

  SETTING(Color, BaseIDColor, Color::white());
  SETTING(Color, BaseFontColor, Color::white());
  SETTING(Color, BaseBgColor, (Color{48 / 255.f, 100 / 255.f, 197 / 255.f, 1}));
  SETTING(Color, MeIDColor, (Color{57 / 255.f, 75 / 255.f, 110 / 255.f, 1}));
  SETTING(Color, MeFontColor, (Color{57 / 255.f, 75 / 255.f, 110 / 255.f, 1}));
  SETTING(Color, MeBgColor, (Color{241 / 255.f, 246 / 255.f, 246 / 255.f, 1}));
  SETTING(Color, BaseColor, (Color{188 / 255.f, 188 / 255.f, 188 / 255.f, 1}));  ///< of all other ranks
  SETTING(Color, FirstColor, (Color{255 / 255.f, 139 / 255.f, 49 / 255.f, 1}));
  SETTING(Color, SecondColor, (Color{255 / 255.f, 95 / 255.f, 246 / 255.f, 1}));
  SETTING(Color, ThirdColor, (Color{112 / 255.f, 227 / 255.f, 255 / 255.f, 1}));
  SETTING(RankColors, ColorList,
          (RankColors{{{102 / 255.f, 224 / 255.f, 124 / 255.f, 1},
                       {238 / 255.f, 200 / 255.f, 118 / 255.f, 1},
                       {50 / 255.f, 191 / 255.f, 185 / 255.f, 1}}}));
  SETTING(Vec2, PixelOffset, (Vec2{-6, 52}));  ///< of the bubble's arrow, from its lower left corner
  SETTING(bool, isFull, false);                ///< the label breaks the lines by itself

  LINK(Button, UserInfoBtn);
  LINK(Widget, BgSprite);
  LINK(Widget, Bg_Arrow);
  LINK_OPTIONAL(Pin, Bg_ArrowAnchor);
  LINK(Label, Chatting);
  LINK(Label, LB_Time);
  LINK_OPTIONAL(Label, RankingLabel);
  LINK(Sprite, RankingTopIcon);
  LINK(Label, LB_Lv);  ///< the rank
  LINK(Label, LB_ID);
  LINK(Sprite, Image);
  LINK(Node, NormalUser);
  LINK_OPTIONAL(Table, NameLine);  ///< holds rank, name and guild one behind the other
  LINK(Node, GmUser);
  LINK(Label, GMNickName);
  LINK(Sprite, GmImage);
  LINK(Node, NottyWarning);
  LINK(Label, guildNameLabel);

  cloud::ChatMessage chattingInfo;
  Ref<Node> ScrollPanel;
  double TimeResult = 0;  // when it was written, or until when its writer may not write
  bool isGM = false, isChattingBlock = false;
  int LanguageIdx = -1;
};
