#pragma once
// Stand-in until the panels are built.

class PanelDepth {
 public:
  static void ClearAllPanelDepth() {}
};

class BasePanel : public PanelDepth {
 public:
  static inline int VolumeDownControl = 0;  ///< open panels that lower the sound
};
