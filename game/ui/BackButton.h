#pragma once

/// Whoever wants to hear of the back key. Every open panel does.
class BackButton {
 public:
  virtual ~BackButton() = default;
  virtual bool BackButtonControl() = 0;  ///< true: taken, ask no further
  virtual int BackButtonOrder() = 0;     ///< the highest is asked first
};
