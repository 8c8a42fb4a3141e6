#pragma once
#include "game/core/Prelude.h"

/// Shows its node only to those who play in Korean.
class ActiveOnKR : public Component {
 public:
  void created() override;
};
