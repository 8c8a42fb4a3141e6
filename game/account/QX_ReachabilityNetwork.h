#pragma once

/// Stand-in until the network-lost screen is built: the connection is never lost.
class QX_ReachabilityNetwork {
 public:
  static void ReachabilityNetworkControl() {}
};
