#pragma once
#include "engine/cloud/Chat.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "game/hud/ranking/StageRanking.h"
#include "game/ui/BasePanel.h"

/// Asks at a message whether its writer shall be hidden for good. The next release of a finger closes it, wherever that
/// is.
class QX_ChattingBlock : public BasePanel {
 public:
  void SetChattingBlock(const cloud::ChatMessage& chattingInfo, Vec3 position, Node& scrollPanel, const Label& LB_Lv);
  void Onclick_Block();
  CLICK(QX_ChattingBlock, Onclick_Block);
  static void RemoveBlockUserChatting();

  void InitChild(const PanelData& data) override;
  void update() override;

 private:
  LINK(Node, AnchorTF);  ///< at the face of the row
  LINK(Widget, BlockWidget);
  LINK(Label, LB_Lv);
  LINK(Label, LB_ID);
  LINK(Sprite, Image);
  std::string AddNewChattingUid;
  StageRanking shown;          // what his message tells of him
  std::uint64_t openedAt = 0;  // the frame: its own release is not the one that closes it
};

/// Ties all four sides of a widget to another rectangle.
void AnchorTo(Widget& widget, Node& target);
