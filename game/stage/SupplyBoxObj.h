#pragma once

/// Stand-in until the supply boxes are built: none lies on the field.
class SupplyBoxObj {
 public:
  static inline SupplyBoxObj* inst = nullptr;
  void ReleaseObj() { inst = nullptr; }
};
