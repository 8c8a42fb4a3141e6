/*
 * Checks the life of pooled nodes: made from a template, handed out, parked on release and handed
 * out again. The tests use the PoolObject scope, whose pools are not flushed on a scene change.
 * They compare node identity to tell a reused instance from a new one, and use up or empty the
 * pool where the next load has to make one.
 */
#include "game/core/Resource.h"

#include <gtest/gtest.h>

#include "game/core/TestGame.h"

namespace {

constexpr ResourceState pooled = ResourceState::PoolObject;

struct ResourceTest : testing::Test, TestGame {
  Node& parent = node("parent");
  ResourceTest() {
    addTemplate("Effects/Common/eff_dia", "<node at='3 4' scale='2'/>");
    addTemplate("UI/Row", "<node at='3 4' scale='2'/>");
  }
};

TEST_F(ResourceTest, HandsOutWhatCameBack) {
  Ref<Node> first = Resource::LoadResource("UI/Row", pooled, &parent);
  Node* second = Resource::LoadResource("UI/Row", pooled, &parent);
  EXPECT_NE(first, second);
  EXPECT_EQ(first->name(), "Row");
  EXPECT_EQ(first->tag(), "PoolObject");

  first->setPosition({7, 7});
  EXPECT_TRUE(Resource::Release(first.get()));
  EXPECT_FALSE(first->active());
  EXPECT_FALSE(first->below(parent));

  Node& other = node("other");
  // Only the first was released, so it is the one that waits; its position of 7, 7 is reset on the
  // way out.
  EXPECT_EQ(first, Resource::LoadResource("UI/Row", pooled, &other));
  EXPECT_TRUE(first->active());
  EXPECT_EQ(first->parent(), &other);
  EXPECT_EQ(first->position(), Vec3());
  EXPECT_EQ(first->scale(), (Vec3{1, 1, 1}));
}

TEST_F(ResourceTest, ReleasedTwiceIsParkedOnce) {
  Node* row = Resource::LoadResource("UI/Row", pooled, &parent);
  EXPECT_TRUE(Resource::Release(row));
  EXPECT_TRUE(Resource::Release(row));
  // Had the second release queued the row again, both loads would return the same node.
  EXPECT_NE(Resource::LoadResource("UI/Row", pooled, &parent), Resource::LoadResource("UI/Row", pooled, &parent));

  Resource::Release(row);
  // Destroys the row even though it is parked; the next load skips the dead entry and makes
  // another.
  EXPECT_TRUE(Resource::Release(row, true));
  EXPECT_TRUE(row->gone());
  EXPECT_NE(row, Resource::LoadResource("UI/Row", pooled, &parent));
}

TEST_F(ResourceTest, ACappedPoolReusesThoseOnTheScreenInTurn) {
  std::vector<Ref<Node>> made;
  for (int i = 0; i < 3; i++) made.emplace_back(Resource::LoadResource("UI/Row", pooled, &parent, 3));
  made[0]->setPosition({5, 5});
  // Hands out 0, 1, 2, 0, 1, 2, 0, which leaves the turn at made[1]. The null parent has no
  // effect, since a reused instance is returned before it would be moved.
  for (int i = 0; i < 7; i++) EXPECT_EQ(made[i % 3], Resource::LoadResource("UI/Row", pooled, nullptr, 3)) << i;
  EXPECT_EQ(made[0]->position(), (Vec3{5, 5}));
  EXPECT_EQ(made[0]->parent(), &parent);

  made[1]->setActive(false);  // its turn; it is no longer counted, and another one comes
  // The hidden one is dropped from those in use, which leaves 2 of 3, so there is room for a new
  // instance.
  Node* fresh = Resource::LoadResource("UI/Row", pooled, &parent, 3);
  EXPECT_TRUE(fresh != made[0].get() && fresh != made[1].get() && fresh != made[2].get());
}

TEST_F(ResourceTest, AMissingTemplateShowsAStandIn) {
  EXPECT_EQ(Resource::LoadResource("UI/Nothing", pooled, &parent)->name(), "eff_dia");
  Resource::Clear();
  std::filesystem::remove(folder / "Effects/Common/eff_dia.xml");
  EXPECT_EQ(Resource::LoadResource("UI/Nothing", pooled, &parent), nullptr);
}

TEST_F(ResourceTest, KnowsWhatIsItsOwn) {
  EXPECT_FALSE(Resource::Release(nullptr));
  EXPECT_FALSE(Resource::Release(&parent));
  EXPECT_TRUE(parent.active());

  Node* row = Resource::LoadResource("UI/Row", pooled, &parent);
  Ref<Node> parked = Resource::LoadResource("UI/Row", pooled, &parent);
  Resource::Release(parked.get());
  Resource::Clear();
  // Its pool is forgotten, so the row is left alone, while the parked one went with the root it
  // waited under.
  EXPECT_FALSE(Resource::Release(row));
  EXPECT_FALSE(row->gone());
  EXPECT_FALSE(parked);
}

TEST_F(ResourceTest, ForgetsInstancesThatWereDestroyed) {
  for (int i = 0; i < 3; i++) Resource::LoadResource("UI/Row", pooled, &parent);
  // The rows go with their parent, and ObjectID::destroyed takes each out of its pool's list
  // without a Release.
  parent.destroy();
  frames();
  EXPECT_EQ(Resource::Counts(false).inUse, 0u);
}

}  // namespace
