/*
 * Carries an object between the place of the world's first LeafDector and a spot far from it, and
 * checks what changes: a leaf's Body, IsSeen of a SeeShowItem or IsShow of a townsperson. Frames
 * run after a move and before the check, so that the new overlap can be noticed.
 */
#include "ai/AIController.h"
#include "engine/assets/Templates.h"
#include "engine/physics/Body.h"
#include "player/LeafDector.h"
#include "support/TownTest.h"
#include "world/objects/SeeShowItem.h"

namespace seaside {
namespace {

class LeafDectorTest : public TownTest {
 protected:
  static Vec3 InSight() { return World::instance().All<LeafDector>().front()->Host().Position(); }
  static void Move(Object& object, Vec3 to) {
    object.SetPosition(to);
    for (int i = 0; i < 5; ++i) RunFrame(1 / 50.f);
  }
  static inline const Vec3 kAway{400, 400, 0};
};

TEST_F(LeafDectorTest, LeavesFallOnlyWhereTheyAreSeen) {
  const Ref<Object> leaf = Templates::instance().Build(
      Json::Parse(R"({"name": "leaf", "layer": "leaf", "CircleCollider": {"isTrigger": true}})"), nullptr,
      "test");
  Move(*leaf, kAway);
  EXPECT_FALSE(leaf->Get<Body>());
  Move(*leaf, InSight());
  EXPECT_TRUE(leaf->Get<Body>());
  Move(*leaf, kAway);
  EXPECT_FALSE(leaf->Get<Body>());
  leaf->DestroyNow();
}

TEST_F(LeafDectorTest, WhatIsPartOfAThingShowsTheWholeThing) {
  // The collider is on the child and SeeShowItem goes on the root, so sight of a part has to reach
  // the component above it.
  const Ref<Object> tree = Templates::instance().Build(
      Json::Parse(R"({"name": "tree", "children": [{"CircleCollider": {"isTrigger": true}}]})"), nullptr,
      "test");
  const Ref<SeeShowItem> item = tree->Add<SeeShowItem>();
  Move(*tree, InSight());
  EXPECT_TRUE(item->IsSeen());
  Move(*tree, kAway);
  EXPECT_FALSE(item->IsSeen());
  tree->DestroyNow();
}

TEST_F(LeafDectorTest, TownspeopleHaveABodyWhileTheyAreSeen) {
  AIController& person =
      *PawnManager::instance->GetPlayerByPeopleNameId("tao_lin")->Host().Get<AIController>();
  EXPECT_FALSE(person.IsShow());
  Move(person.Host(), InSight());
  EXPECT_TRUE(person.IsShow());
  Move(person.Host(), kAway);
  EXPECT_FALSE(person.IsShow());
  // No frame runs before the next check, so this has to show the person at once, still at kAway.
  person.SetIsInFlowing(true);  // who follows the player is never lost
  EXPECT_TRUE(person.IsShow());
  person.SetIsInFlowing(false);
}

}  // namespace
}  // namespace seaside
