#pragma once

/// Stand-in until the touch pad is built.
class QX_AssetPanel_TouchAttack {
 public:
  static inline bool addChargeFlag = false;  ///< the touch hero's next normal blow tells whom it hits
};
