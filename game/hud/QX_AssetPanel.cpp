// Stand-in until the main screen is built: only what the player owns stands at its top.
#include "game/shop/assetbar/QX_PriceAssetList.h"
#include "game/ui/BasePanel.h"

class QX_AssetPanel : public BasePanel {
 public:
  void InitChild(const PanelData&) override {
    bar->AddReward({REWARD_TYPE::DIAMOND, REWARD_TYPE::STONE, REWARD_TYPE::FirstApple, REWARD_TYPE::DUNGEON_TICKET,
                    REWARD_TYPE::PVP_TICKET});
  }

 private:
  LINK(QX_PriceAssetList, bar);
};
REGISTER_COMPONENT(QX_AssetPanel);
