/*
 * Runs particle systems and a trail frame by frame in a test world and checks what can be told
 * from outside: how many particles exist, whether a system is alive, which callbacks ran and which
 * vertices reached the canvas. The fixture builds systems that wait for play(), so each test
 * chooses its own starting moment. Drawing goes to a canvas that only records what it is given.
 */
#include "engine/motion/Particles.h"

#include <gtest/gtest.h>

#include "engine/frame/TestWorld.h"
#include "engine/motion/Clipping.h"

namespace engine::particles_test {

struct Sheet : Canvas {
  int batches = 0;
  size_t corners = 0;
  std::vector<Vertex> last;
  void triangles(const Picture*, const Transform&, std::span<const Vertex> vertices,
                 std::span<const std::uint16_t> order) override {
    batches++;
    corners = order.size();
    last.assign(vertices.begin(), vertices.end());
  }
  void text(const TextLayout&, const Transform&, Color) override {}
  void clip(const Transform&, Rect) override {}
  void unclip() override {}
  void effect(const PixelEffect& now) override { clipped = now.clip; }
  std::optional<Rect> clipped;
};

struct ParticlesTest : testing::Test, TestWorld {
  Particles& particles(Node* parent = nullptr) {
    World::Building building(world);
    auto& made = node("particles", parent).add<Particles>();
    made.playsWhenShown = false;
    return made;
  }
};

TEST_F(ParticlesTest, LiveFromPlayUntilTheLastOneIsGoneChildrenIncluded) {
  auto& outer = particles();
  auto& inner = particles(&outer.node());
  outer.burst = 5;
  outer.length = 0;
  outer.life = 0.2f;
  inner.rate = 10;
  inner.length = 0.5f;
  inner.delay = 0.5f;
  inner.life = 0.08f;
  int stopped = 0;
  outer.onStopped.add([&] { stopped++; });
  frames(3);
  EXPECT_FALSE(outer.alive());
  for (int showing = 1; showing <= 2; showing++) {
    outer.play();
    EXPECT_TRUE(outer.alive()) << "before the first one exists";
    frames();
    EXPECT_EQ(outer.count(), 5u);
    size_t seen = 0;
    int lived = 1;
    // The limit of 200 frames ends the loop even if the system stays alive for ever; the check of
    // the frame count then reports it.
    for (size_t before = 0; outer.alive() && lived < 200; lived++) {
      frames();
      // Counts the frames in which the number rises. A rate of 10 over 0.5 seconds makes 5, and a
      // life of 0.08 is shorter than the 0.1 between two of them, so each appears alone.
      seen += inner.count() > before;
      before = inner.count();
    }
    EXPECT_EQ(seen, 5u);
    // Delay and length of the inner system make 1 second, or 60 frames; its last particle lives
    // about 5 more, and one frame was run before the loop.
    EXPECT_NEAR(lived, 60 + 5 + 1, 2);
    frames(2);
    EXPECT_EQ(stopped, showing);
  }
}

TEST_F(ParticlesTest, ALoopEndsWithItsRunningLengthWhenItIsSwitchedOff) {
  auto& glow = particles();
  glow.loop = true;
  glow.length = 0.5f;
  glow.burst = 1;
  glow.life = 0.1f;
  glow.play();
  frames(600);
  EXPECT_TRUE(glow.alive());
  glow.loop = false;
  // At most one whole length is left, 30 frames, and then the 6 frames that the last particle
  // lives; each part gets one frame to spare.
  frames(31 + 7);
  EXPECT_FALSE(glow.alive());
}

TEST_F(ParticlesTest, CoinsLandOnALineAndTellItOnce) {
  auto& coins = particles();
  coins.burst = 8;
  coins.length = 0;
  coins.life = 5;
  coins.angle = {80, 100};
  coins.speed = {100, 140};
  coins.gravity = {0, -400};
  ASSERT_TRUE(readSetting("-30", coins.floor));
  int landed = 0;
  coins.onLanded.add([&] { landed++; });
  coins.play();
  // From 100 to 140 upwards against a pull of 400, the way up and down to -30 takes roughly 0.7 to
  // 0.87 seconds, that is 42 to 53 frames. So none has landed after 30, and all have after 90.
  frames(30);
  EXPECT_EQ(landed, 0);
  frames(60);
  EXPECT_EQ(landed, 8);
  Sheet sheet;
  coins.draw(sheet);
  EXPECT_EQ(sheet.batches, 1);
  EXPECT_EQ(sheet.corners, 8u * 6);
  // Each particle has four vertices, and the first and third are opposite corners, so their mean
  // is its centre, whatever its size or turn.
  for (size_t i = 0; i < sheet.last.size(); i += 4)
    EXPECT_NEAR((sheet.last[i].at.y + sheet.last[i + 2].at.y) / 2, -30, 0.001);
  coins.bounce = 0.5f;
  coins.clear();
  coins.play();
  frames(200);
  // The count still holds the 8 of the first round, so this asks for more than two landings per
  // coin on average.
  EXPECT_GT(landed, 8 * 3) << "each bounce is heard";
  int before = landed;
  frames(60);
  EXPECT_EQ(landed, before) << "until they lie still";
}

TEST_F(ParticlesTest, AreCutByThePanelAroundThemWhenAskedTo) {
  struct List : Component, Clipping {
    std::optional<Rect> shownRegion() const override { return Rect{0, 0, 100, 50}; }
  };
  Node& list = node("list");
  list.add<List>();
  auto& card = particles(&list);
  card.burst = 1;
  card.play();
  frames();
  Sheet sheet;
  card.draw(sheet);
  EXPECT_FALSE(sheet.clipped);
  card.clipped = true;
  card.draw(sheet);
  EXPECT_EQ(sheet.clipped, (Rect{0, 0, 100, 50}));
}

TEST_F(ParticlesTest, ATrailFollowsAndIsForgotten) {
  auto& trail = node().add<Trail>();
  trail.length = 0.5f;
  for (int i = 0; i < 60; i++) {
    trail.node().setPosition({float(i), 0, 0});
    frames();
  }
  Sheet sheet;
  trail.draw(sheet);
  // The ribbon begins with its oldest point: 0.5 seconds are 30 frames, and the node moved by 1 in
  // each, so the tail is near 29.
  EXPECT_NEAR(sheet.last.front().at.x, 59 - 30, 1.1);
  EXPECT_EQ(sheet.last.back().at.x, 59);
  trail.clear();
  trail.node().setPosition({500, 0, 0});
  frames();
  trail.draw(sheet);
  // The one batch is from the first draw. After clear() a single point is left, which makes no
  // ribbon.
  EXPECT_EQ(sheet.batches, 1) << "no line across the screen";
}

}  // namespace engine::particles_test
