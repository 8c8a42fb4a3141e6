#pragma once

/// Stand-in until the ads are built.
class ADManager {
 public:
  static void InitAdmobManager() {}  ///< starts the ads service; again changes nothing
};
