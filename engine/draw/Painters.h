#pragma once
#include <atomic>
#include <condition_variable>
#include <cstdint>
#include <deque>
#include <filesystem>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

namespace engine {

/// Pixels in memory, four bytes each, the upper row first. Colours are multiplied by their alpha.
struct Pixels {
  int width = 0, height = 0;
  std::vector<std::uint8_t> bytes;
  bool opaque = false;  ///< nothing shows through, except maybe at the very edge
};

/// Threads that turn picture files into pixels, so that no frame waits for that. A large picture they share, each some
/// rows of it: one landscape would else keep a screen waiting for longer than all its other pictures together.
class Painters {
 public:
  /// One picture at one size. Who no longer holds it gives it up, which spares the work if it has not begun.
  class Work {
   public:
    bool done() const { return done_.load(std::memory_order_acquire); }
    bool rim() const { return rim_; }
    // After done(). The rim is included.
    size_t bytes() const { return pixels_.bytes.size(); }
    Pixels take() { return std::move(pixels_); }

   private:
    friend class Painters;
    std::string path_;
    int width_, height_;
    bool missing_, rim_;
    std::vector<Pixels> strips_;  // from the top
    size_t begun_ = 0;
    std::atomic<size_t> unfinished_ = 0;
    Pixels pixels_;
    std::atomic<bool> done_ = false;
  };

  explicit Painters(std::filesystem::path content);
  ~Painters();

  /// "Atlas/Common/But_B_B", or a visible stand-in for what is `missing`. `rim`: with a copy of its outermost pixels
  /// all around.
  std::shared_ptr<Work> paint(std::string path, bool missing, int width, int height, bool rim);
  void wait(const Work& work);
  /// Until all work is done, but not longer. True when it is.
  bool waitForAll(std::chrono::milliseconds longest);

 private:
  void run();
  void paint(Work& work, size_t strip) const;

  std::filesystem::path content_;
  std::mutex lock_;
  std::condition_variable more_, finished_;
  std::deque<std::shared_ptr<Work>> waiting_;
  int underWay_ = 0;
  bool closed_ = false;
  std::vector<std::thread> threads_;
};

/// With a copy of the outermost pixels all around, or nothing there, so that neighbours in a texture do not shine
/// through.
Pixels rimmed(const Pixels& pixels, bool edges);

}  // namespace engine
