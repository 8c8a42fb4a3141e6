#pragma once
#include "game/ui/BasePanel.h"

namespace Excel {
struct ShopInfo;
}

/// What a turbo purchase has changed. Stand-in until the boost shop is built: it never opens.
class QX_TurboBuyResult : public BasePanel {
 public:
  void SetTurboBuyResultData(const Excel::ShopInfo&) {}
};
