#pragma once
#include "game/core/Prelude.h"

/// Where routines run that must outlive the widget or record that asks for them:
/// `CoroutineHelper::Inst->start(collect(coin));`
class CoroutineHelper : public Component {
 public:
  static inline Ref<CoroutineHelper> Inst;
  void created() override;
};
