/*
 * Drives a World and its Physics step by step and checks where bodies end up, which touches are
 * told and what queries find. Each test builds its scene with the Make helpers and moves time on
 * with Run or Take, in steps of 0.02 seconds, so 50 steps are one second. Ears add what they are
 * told to one shared string, which Take hands out and empties. The last test compares the events
 * with the queries over many random changes.
 */
#include "engine/base/Random.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Fields.h"
#include "engine/scene/World.h"

#include <gtest/gtest.h>

#include <set>

namespace seaside {
namespace {

std::string heardTouches;  // what the ears below were told, in order

// Turns touch events into text. The ear's own object is named first; if the collider belongs to
// another object, that name follows: an ear on "car" writes "car's horn meets sign, ", one on
// "horn" writes "horn meets sign, ".
struct Ear : Component {
  std::function<void(Collider& other)> onEnter;
  Vec2 point;

  void Note(const char* what, const Collider& mine, const Collider& other) {
    heardTouches += Host().Name() + (&mine.Host() == &Host() ? " " : "'s " + mine.Host().Name() + " ") +
                    what + " " + other.Host().Name() + ", ";
  }
  void OnCollisionEnter(const Contact& contact) override {
    Note("hits", contact.mine, contact.other);
    point = contact.point;
  }
  void OnCollisionExit(Collider& mine, Collider& other) override { Note("leaves", mine, other); }
  void OnTriggerEnter(Collider& mine, Collider& other) override {
    Note("meets", mine, other);
    if (onEnter) onEnter(other);
  }
  void OnTriggerExit(Collider& mine, Collider& other) override { Note("loses", mine, other); }
};

// The string outlives each test, so the constructor empties it. physics is declared after world
// and so is destroyed before it.
struct PhysicsTest : testing::Test {
  PhysicsTest() {
    heardTouches.clear();
    Layers::Load();
  }

  Ref<Object> Make(std::string name, Vec2 at, Ref<Object> parent = nullptr) {
    const Ref<Object> object = world.Create(std::move(name), parent);
    object->SetLocalPosition(Vec3(at));
    return object;
  }
  Ref<BoxCollider> MakeBox(std::string name, Vec2 at, Vec2 size, bool isTrigger = false,
                           Ref<Object> parent = nullptr) {
    return Make(std::move(name), at, parent)->Add<BoxCollider>([&](BoxCollider& box) {
      box.SetSize(size);
      box.SetTrigger(isTrigger);
    });
  }
  void MakeEdge(std::vector<Vec2> points) {
    Make("edge", {})->Add<EdgeCollider>([&](EdgeCollider& edge) { edge.SetPoints(points); });
  }
  // Stands with the feet at that place.
  Ref<Body> MakePerson(Vec2 feet) {
    const Ref<Object> person = Make("person", feet);
    // The box is 1.6 tall and its centre is lifted by half of that, which puts the object's
    // position at the feet. The half width of 0.25 comes back in expectations below.
    person->Add<BoxCollider>([](BoxCollider& box) {
      box.SetSize({0.5f, 1.6f});
      box.SetOffset({0, 0.8f});
    });
    return person->Add<Body>([](Body& body) {
      body.SetMass(1000);
      body.SetGravityScale(2);
      body.Freeze(false, true);
    });
  }
  void Run(int steps) {
    for (int i = 0; i < steps; ++i) physics.RunStep();
  }
  // Runs the steps first and empties the string after, so events of earlier Run calls that were
  // not taken come out as well.
  std::string Take(int steps = 1) {
    Run(steps);
    return std::exchange(heardTouches, {});
  }

  World world;
  Physics physics;
};

TEST_F(PhysicsTest, FallsAndJumpsGoAsFarAsTheyShould) {
  MakeEdge({{40, -500}, {60, -500}});
  const Ref<Body> falling = MakePerson({50, 0});
  Run(300);
  const float before = falling->Host().Position().y;
  // At this speed one step covers more than 110 * 0.02 = 2.2 units, while the box is 1.6 tall, so
  // it could be above the line at one step and wholly below it at the next.
  Run(1);
  EXPECT_GT((before - falling->Host().Position().y) / 0.02f, 110);
  Run(100);
  EXPECT_NEAR(falling->Host().Position().y, -500, 0.02);  // not even a line is passed unnoticed

  MakeBox("ground", {0, -0.5f}, {10, 1});
  const Ref<Body> person = MakePerson({0, 0});
  Run(50);
  const float ground = person->Host().Position().y;
  person->Hit({0, 10000});
  float top = 0;
  for (int i = 0; i < 100; ++i, Run(1)) top = std::max(top, person->Host().Position().y - ground);
  EXPECT_NEAR(top, 2.48, 0.04);
  EXPECT_NEAR(person->Host().Position().y, ground, 0.001);
}

TEST_F(PhysicsTest, APlatformHoldsOnlyWhatIsAboveIt) {
  MakeEdge({{-5, -3}, {0, -2}, {10, 0}, {20, 0}});  // a slope that comes up at its end
  Make("deck", {})->Add<EdgeCollider>([](EdgeCollider& deck) {
    deck.SetPoints({{-5, 0}, {10, 0}});
    FromJson(deck, Json::MakeObject({{"isPlatform", true}}), nullptr, "deck");
  });
  // The walker and the jumper start on the slope below the deck: at x = 1 the line is at -2 + 0.2
  // = -1.8, at x = -3 it is at -3 + 0.4 = -2.6.
  const Ref<Body> walker = MakePerson({1, -1.8f}), above = MakePerson({0, 1}),
                  jumper = MakePerson({-3, -2.6f});
  Run(20);
  jumper->Hit({0, 15000});
  // 250 steps of 0.04 take the walker 10 units, from 1 to 11. The deck ends at 10, where the slope
  // reaches the same height, so the walker has to come up through the deck; the jumper has to pass
  // it from below and then land on it.
  for (int i = 0; i < 250; ++i, Run(1))
    walker->Host().SetPosition(walker->Host().Position() + Vec3(0.04f, 0));
  EXPECT_GT(walker->Host().Position().x, 10.3f);
  EXPECT_NEAR(walker->Host().Position().y, 0, 0.02f);
  EXPECT_NEAR(above->Host().Position().y, 0, 0.02f);
  EXPECT_NEAR(jumper->Host().Position().y, 0, 0.02f);
}

// People are moved by writing x; the body supplies y.
TEST_F(PhysicsTest, PeopleWalkWithoutStumbling) {
  for (int i = 0; i < 10; ++i) MakeBox("tile", {i + 0.5f, -0.5f}, {1, 1});
  MakeEdge({{20, 0}, {23, 0}, {26, 0}});
  MakeEdge({{26, 0}, {30, 0}});
  MakeEdge({{40, 0}, {45, 0}, {55, 3}});
  const struct {
    const char* ground;
    float from, speed, seconds, rise, least;
  } walks[] = {
      {"tiles", 1, 1, 8, 0, 8},
      {"joined lines", 21, 1, 8, 0, 8},
      {"joined lines, back", 29, -2.5f, 3, 0, -7.5f},
      {"up a hill", 44, 1, 8, 0.3f, 7},
      {"down a hill", 53, -1, 6, 0.3f, -6},
      {"running down", 54, -2.5f, 3, 0.3f, -7.5f},
  };
  for (const auto& walk : walks) {
    SCOPED_TRACE(walk.ground);
    // On the hill the right corner of the box, 0.25 from the centre, rests on the ground: for x =
    // 47 the feet are at 0.3 * 2.25 = 0.675. On flat ground rise is 0 and so is the height.
    const auto height = [&](float x) { return walk.rise * std::max(0.f, x + 0.25f - 45); };
    const Ref<Body> person = MakePerson({walk.from, height(walk.from) + 0.05f});
    Object& host = person->Host();
    Run(50);
    host.Add<Ear>();
    heardTouches.clear();
    for (int i = 0; i < walk.seconds * 50; ++i) {
      host.SetPosition(Vec2{host.Position().x + walk.speed * 0.02f, host.Position().y});
      Run(1);
      ASSERT_NEAR(host.Position().y - height(host.Position().x), 0.02, 0.03) << host.Position().x;
    }
    // Dividing by least makes the sign drop out: -7.5 / -7.5 is 1 just as 8 / 8 is, so one check
    // serves both directions.
    EXPECT_GE((host.Position().x - walk.from) / walk.least, 0.99);
    if (walk.rise > 0) {  // all on one piece of ground
      EXPECT_EQ(heardTouches, "");
    }
    host.DestroyNow();
  }
}

TEST_F(PhysicsTest, WallsStopPeopleWithoutHoldingThem) {
  MakeBox("ground", {0, -0.5f}, {20, 1});
  MakeBox("wall", {3, 2}, {1, 10});
  MakeEdge({{-3, 0}, {-3, 10}});
  // The wall's near side is at 3 - 0.5 = 2.5 and the line is at -3; less the half width of 0.25,
  // that leaves 2.25 and 2.75.
  for (const float side : {1.f, -1.f}) {
    const Ref<Body> person = MakePerson({0, 0.02f});
    Object& host = person->Host();
    float top = 0;
    for (int i = 0; i < 250; ++i) {
      host.SetPosition(Vec2{host.Position().x + side * 0.05f, host.Position().y});
      // By now the person is pressed against the wall, as 150 * 0.05 = 7.5 is more than the way
      // there. The jump must still reach the 2.48 it has in the open, so the wall may not hold it
      // by friction.
      if (i == 150) person->Hit({0, 10000});
      Run(1);
      top = std::max(top, host.Position().y);
    }
    EXPECT_NEAR(std::abs(host.Position().x), side > 0 ? 2.25f : 2.75f, 0.1);
    EXPECT_NEAR(top, 2.48, 0.05);
    host.DestroyNow();
  }
}

TEST_F(PhysicsTest, ASleeperPushedOffALedgeFalls) {
  const Ref<BoxCollider> ledge = MakeBox("ledge", {0, -0.5f}, {4, 1});
  const Ref<Body> person = MakePerson({0, 0}), other = MakePerson({-1, 0});
  Run(100);
  person->Host().SetPosition(Vec2{3, person->Host().Position().y});
  Run(25);
  EXPECT_LT(person->Host().Position().y, -1);
  ledge->SetEnabled(false);  // and so does one whose ground is taken away
  Run(25);
  EXPECT_LT(other->Host().Position().y, -1);
}

TEST_F(PhysicsTest, DroppingThroughAPlatformLandsOnTheNext) {
  MakeBox("upper", {0, 2.9f}, {10, 0.2f});
  MakeBox("lower", {0, -0.1f}, {10, 0.2f});
  MakeBox("thick", {20, -2}, {10, 4});
  const Ref<Body> person = MakePerson({0, 3});
  person->Host().Add<Ear>();
  const Ref<BoxCollider> box = person->Host().Get<BoxCollider>();
  EXPECT_EQ(Take(50), "person hits upper, ");
  EXPECT_NEAR(person->Host().Get<Ear>()->point.y, 3, 0.02);
  box->SetTrigger(true);
  EXPECT_EQ(Take(), "person leaves upper, person meets upper, ");
  // Standing at 3, the person has its head at 4.6, and the underside of the platform is at 2.8. It
  // must fall at least 1.8 to be clear of it, and less than 3 to be above the lower one when the
  // box turns solid.
  Run(22);
  box->SetTrigger(false);
  EXPECT_EQ(Take(100), "person loses upper, person hits lower, ");
  EXPECT_NEAR(person->Host().Position().y, 0, 0.02);

  // Too short a drop ends inside: it is solid again, and pushed out without a leap.
  person->Host().SetPosition(Vec2{20, 0.02f});
  Take(50);
  box->SetTrigger(true);
  EXPECT_EQ(Take(12), "person leaves thick, person meets thick, ");
  box->SetTrigger(false);
  float top = 0;
  for (int i = 0; i < 50; ++i, Run(1)) top = std::max(top, person->Host().Position().y);
  // Read directly, since the loop has run the steps already and Take would add one more.
  EXPECT_EQ(heardTouches, "person loses thick, person hits thick, ");
  EXPECT_LT(top, 0.05);
  EXPECT_NEAR(person->Host().Position().y, 0, 0.02);
}

// Nothing here has a body or moves by itself.
TEST_F(PhysicsTest, TriggersNoticeEveryChange) {
  const Ref<BoxCollider> wall = MakeBox("wall", {0, 0}, {1, 1}), pond = MakeBox("pond", {5, 0}, {1, 1}, true);
  const Ref<Object> hand = Make("hand", {0, 0});
  const Ref<BoxCollider> tool = MakeBox("tool", {0, 0}, {1, 1}, true, hand);
  tool->Host().Add<Ear>();
  EXPECT_EQ(Take(), "tool meets wall, ");
  const int people = Layers::Index("People");
  // Each row starts from the state that the rows before it left, so their order matters. The first
  // step after a change must tell exactly the expected events, and the three steps after that must
  // tell nothing.
  const struct {
    const char* change;
    std::function<void()> apply;
    const char* expected;
  } changes[] = {
      {"switched off", [&] { tool->SetEnabled(false); }, "tool loses wall, "},
      {"switched on", [&] { tool->SetEnabled(true); }, "tool meets wall, "},
      {"off and on between two steps",
       [&] {
         // At the next step the overlap is the same as before, yet both events are told, so
         // comparing overlaps alone would not do.
         tool->SetEnabled(false);
         tool->SetEnabled(true);
       },
       "tool loses wall, tool meets wall, "},
      {"made solid", [&] { tool->SetTrigger(false); }, "tool loses wall, "},
      {"the other one made a trigger", [&] { wall->SetTrigger(true); }, "tool meets wall, "},
      {"made a trigger too", [&] { tool->SetTrigger(true); }, ""},
      {"a layer that it does not meet", [&] { tool->Host().SetLayer(people), wall->Host().SetLayer(people); },
       "tool loses wall, "},
      {"and back", [&] { wall->Host().SetLayer(0); }, "tool meets wall, "},
      {"moved with its parent",
       [&] {
         hand->SetLocalPosition({5, 0});
       },
       "tool loses wall, tool meets pond, "},
      {"parent off", [&] { hand->SetActive(false); }, "tool loses pond, "},
      {"parent on elsewhere",
       [&] {
         hand->SetActive(true), hand->SetLocalPosition({0, 0});
       },
       "tool meets wall, "},
      {"shrunk away",
       [&] {
         tool->SetOffset({2, 0});
       },
       "tool loses wall, "},
      {"grown back",
       [&] {
         // Five wide around 2, the box spans -0.5 to 4.5: it lies over the wall again, but only
         // reaches the pond's edge at 4.5, which is no meeting.
         tool->SetSize({5, 1});
       },
       "tool meets wall, "},
      {"something new inside",
       [&] {
         MakeBox("coin", {1, 0}, {0.1f, 0.1f}, true);
       },
       "tool meets coin, "},
      {"that is gone", [&] { world.Find("coin")->Destroy(), world.EndFrame(); }, "tool loses coin, "},
      {"put into another parent", [&] { tool->Host().SetParent(pond->Host(), Keep::Local); },
       "tool loses wall, tool meets pond, "},
      {"parked far out",
       [&] {
         tool->Host().SetPosition(Vec2{100000, -100000});
       },
       "tool loses pond, "},
  };
  for (const auto& change : changes) {
    SCOPED_TRACE(change.change);
    change.apply();
    EXPECT_EQ(Take(), change.expected);
    EXPECT_EQ(Take(3), "");
  }
}

TEST_F(PhysicsTest, EventsNameTheColliderAndReachItsBody) {
  // The car's body takes the colliders of the objects below it. A touch is told to the collider's
  // own object first and then to the object with the body, so the horn speaks before the car.
  const Ref<Body> car = Make("car", {0, 0})->Add<Body>([](Body& body) { body.SetKinematic(true); });
  car->Host().Add<Ear>();
  MakeBox("hull", {0, 0}, {2, 1}, false, car->Host());  // of the same body: not noticed
  const Ref<BoxCollider> horn = MakeBox("horn", {0, 0}, {1, 1}, true, car->Host());
  horn->Host().Add<Ear>();
  const Ref<Object> sign = MakeBox("sign", {10, 0}, {1, 1})->Host();
  car->SetVelocity({25, 0});
  EXPECT_EQ(Take(20), "horn meets sign, car's horn meets sign, ");
  car->Destroy();  // the colliders stand still now, apart from each other
  world.EndFrame();
  EXPECT_EQ(Take(), "horn meets hull, ");
  // The car has no body any more, but it was told when the horn met the sign and so is told of the
  // end too. Horn and hull met while there was no body, so only the horn hears that end when a new
  // body joins them.
  sign->Destroy();
  world.EndFrame();
  EXPECT_EQ(Take(), "horn loses sign, car's horn loses sign, ");
  world.Find("car")->Add<Body>([](Body& body) { body.SetKinematic(true); });
  EXPECT_EQ(Take(), "horn loses hull, ");
}

TEST_F(PhysicsTest, ListenersMayDestroyWhatTheyHearOf) {
  const Ref<Object> player = MakeBox("player", {0, 0}, {4, 4}, true)->Host();
  for (const char* name : {"a", "b", "c", "d"}) MakeBox(name, {1, 0}, {1, 1}, true)->Host().Add<Ear>();
  player->Add<Ear>()->onEnter = [&](Collider& other) {
    if (other.Host().Name() == "a") other.Host().Destroy();
    if (other.Host().Name() == "b") other.Host().DestroyNow();
    if (other.Host().Name() == "c") player->DestroyNow();
  };
  Run(1);
  // The check below asks only how the text begins, because the four boxes lie over one another too
  // and have meetings of their own.
  world.EndFrame();
  // "b" is gone before it hears of the player, and after "c" there is no player.
  EXPECT_EQ(Take().find("player meets a, a meets player, player meets b, player loses b, "), 0u);
  EXPECT_FALSE(player);
  EXPECT_TRUE(world.Find("d"));
  EXPECT_EQ(Take(3), "");
}

TEST_F(PhysicsTest, ShapesFollowMirroredScaledAndTurnedParents) {
  // The box's centre is 1 + 1 = 2 from the parent, so unscaled it is at 12 and spans 11 to 13. A
  // mirrored x puts it at 8, a scale of 2 at 14 with a half width of 2, a quarter turn at {10, 2}.
  // The mirror comes before the turn: -2 along x becomes -2 along y. A scale of 0 in x leaves an
  // empty box at the parent's place.
  const struct {
    Vec2 scale;
    float degrees;
    Box expected;
  } cases[] = {
      {{1, 1}, 0, {{11, -1}, {13, 1}}},          {{-1, 1}, 0, {{7, -1}, {9, 1}}},
      {{2, 0.5f}, 0, {{12, -0.5f}, {16, 0.5f}}}, {{1, 1}, 90, {{9, 1}, {11, 3}}},
      {{-1, 1}, 90, {{9, -3}, {11, -1}}},        {{0, 1}, 0, {{10, 0}, {10, 0}}},
  };
  const Ref<Object> parent = Make("parent", {10, 0});
  const Ref<BoxCollider> box = MakeBox("box", {1, 0}, {2, 2}, false, parent);
  box->SetOffset({1, 0});
  for (const bool hasBody : {false, true}) {
    if (hasBody) parent->Add<Body>([](Body& body) { body.SetKinematic(true); });
    for (const auto& [scale, degrees, expected] : cases) {
      SCOPED_TRACE(testing::Message() << scale.x << " " << scale.y << " " << degrees);
      parent->SetLocalScale(scale);
      parent->SetLocalRotation(degrees);
      const Box bounds = box->Bounds();
      EXPECT_NEAR(bounds.min.x, expected.min.x, 1e-4);
      EXPECT_NEAR(bounds.min.y, expected.min.y, 1e-4);
      EXPECT_NEAR(bounds.max.x, expected.max.x, 1e-4);
      EXPECT_NEAR(bounds.max.y, expected.max.y, 1e-4);
      if (expected.min.x == expected.max.x) continue;
      const Ref<Body> ball = Make("ball", expected.Center() + Vec2{0, 3})->Add<Body>();
      ball->Host().Add<CircleCollider>([](CircleCollider& circle) { circle.SetRadius(0.25f); });
      Run(100);  // and what falls on it stays on top
      EXPECT_NEAR(ball->Host().Position().y, expected.max.y + 0.25f, 0.02);
      ball->Host().DestroyNow();
    }
  }
}

TEST_F(PhysicsTest, QueriesFindWhatIsThereInOrderOfAge) {
  const Ref<Object> box = MakeBox("box", {0, 0}, {2, 2})->Host();
  const Ref<CircleCollider> circle = Make("circle", {2, 0})->Add<CircleCollider>([](CircleCollider& circle) {
    circle.SetRadius(1);
    circle.SetTrigger(true);
  });
  Make("bay", {10, 0})
      ->Add<PolygonCollider>([](PolygonCollider& bay) {  // open at the top, more than 8 corners
        bay.SetPoints({{-3, 2},
                       {-3, 0},
                       {-2, -1},
                       {2, -1},
                       {3, 0},
                       {3, 2},
                       {2, 2},
                       {2, 1},
                       {1, 0},
                       {-1, 0},
                       {-2, 1},
                       {-2, 2}});
      });
  MakeEdge({{0, -5}, {4, -5}, {8, -1}});
  const auto names = [](const std::vector<Ref<Collider>>& found) {
    std::string text;
    for (const Ref<Collider>& collider : found) text += collider->Host().Name() + " ";
    return text;
  };
  EXPECT_EQ(names(physics.At({0, 0})), "box ");
  // x = 1 is the edge of both shapes, and a point on an edge counts.
  EXPECT_EQ(names(physics.At({1, 0})), "box circle ");
  EXPECT_EQ(names(physics.At({1, 0}, Layers::Mask({"Ground"}))), "");
  // This point lies in the hollow of the bay, which a hull around all its corners would cover; the
  // next two lie in its right arm and its floor.
  EXPECT_EQ(names(physics.At({10, 0.5f})), "");
  EXPECT_EQ(names(physics.At({12.5f, 1.5f})), "bay ");
  EXPECT_EQ(names(physics.At({10, -0.5f})), "bay ");
  // Upright, this box begins at y = 2 - 0.95 = 1.05 and misses the circle, whose top is at 1.
  // Turned by 45 degrees, its lowest corner comes down to about 2 - 1.34 = 0.66, which is inside.
  EXPECT_EQ(names(physics.InBox({2, 2}, {1.9f, 1.9f})), "");
  EXPECT_EQ(names(physics.InBox({2, 2}, {1.9f, 1.9f}, 45)), "circle ");
  EXPECT_EQ(names(physics.InBox({2, 0}, {2, 2})), "circle ");  // side by side is not inside
  EXPECT_EQ(names(physics.InBox({4, -3}, {20, 10})), "box circle bay edge ");
  EXPECT_EQ(names(physics.InCircle({6, -2}, 1)), "edge ");
  EXPECT_EQ(names(physics.Touching(*circle)), "box ");
  EXPECT_EQ(circle->ClosestPoint({2, 5}), Vec2(2, 1));
  EXPECT_EQ(circle->ClosestPoint({2.5f, 0}), Vec2(2.5f, 0));
  box->SetPosition(Vec2{100, 0});  // seen before any step
  EXPECT_EQ(names(physics.At({1, 0})), "circle ");
  EXPECT_EQ(names(physics.At({100, 0})), "box ");
  // Thirty boxes lie over the circle, but without a second argument Touching returns 24. The
  // random test at the end has up to 40 boxes and passes 100.
  for (int i = 0; i < 30; ++i) MakeBox("many", {2, 0}, {1, 1}, true);
  EXPECT_EQ(physics.Touching(*circle).size(), 24u);
}

TEST_F(PhysicsTest, ShapesWithoutAnAreaTouchNothing) {
  MakeBox("sensor", {0, 0}, {10, 10}, true)->Host().Add<Ear>();
  const Ref<Object> object = Make("odd", {0, 0});
  object->Add<Body>();
  const std::vector<std::vector<Vec2>> outlines = {{},
                                                   {{0, 0}},
                                                   {{0, 0}, {0, 0}},
                                                   {{0, 0}, {NAN, 1}},
                                                   {{0, 0}, {1, 1}, {2, 2}},
                                                   {{0, 0}, {1, 0}, {1, 0}, {0, 0}}};
  for (const bool isTrigger : {false, true}) {
    for (const auto& outline : outlines) {
      object->Add<PolygonCollider>(
          [&](PolygonCollider& shape) { shape.SetPoints(outline), shape.SetTrigger(isTrigger); });
      // Lines are tried just with fewer than three points, because the longer outlines have no
      // area but do have a length, and the sensor would meet them as lines.
      if (outline.size() < 3)
        object->Add<EdgeCollider>(
            [&](EdgeCollider& shape) { shape.SetPoints(outline), shape.SetTrigger(isTrigger); });
    }
    for (const float size : {0.f, NAN, INFINITY}) {
      object->Add<BoxCollider>([&](BoxCollider& shape) {
        shape.SetSize({1, size}), shape.SetTrigger(isTrigger);
      });
      object->Add<CircleCollider>(
          [&](CircleCollider& shape) { shape.SetRadius(size), shape.SetTrigger(isTrigger); });
    }
  }
  EXPECT_EQ(Take(3), "");
  object->SetPosition(Vec2{NAN, 0});
  Run(3);
  // A line that crosses itself is filled somehow.
  Make("knot", {0, 0})->Add<PolygonCollider>([](PolygonCollider& knot) {
    knot.SetPoints({{0, 0}, {2, 2}, {2, 0}, {0, 2}, {1, 3}, {1, -1}});
  });
  EXPECT_EQ(Take(), "sensor meets knot, ");
}

TEST_F(PhysicsTest, BodiesChangeAtRunTime) {
  MakeBox("ground", {0, -0.5f}, {100, 1});
  const Ref<Object> seat = Make("seat", {0, 5});
  const Ref<Body> rider = MakePerson({3, 0});
  Object& host = rider->Host();
  host.Add<Ear>();
  Take(50);
  host.SetParent(seat, Keep::Local);
  host.SetLocalPosition({0, 0});
  rider->Freeze(true, true);
  seat->SetPosition(Vec2{7, 6});
  Run(50);
  EXPECT_EQ(host.Position(), Vec3(7, 6));
  host.SetParent(nullptr);
  rider->Freeze(false, true);
  // The ground was left during the 50 steps above, whose events were not taken, so both events
  // come out here.
  EXPECT_EQ(Take(100), "person leaves ground, person hits ground, ");

  host.SetLocalScale({-1, 1});  // turning round is no new landing
  rider->SetMass(900);
  rider->Host().Get<BoxCollider>()->SetSize({0.6f, 1.6f});
  EXPECT_EQ(Take(3), "");
  // The expected speed rests on this mass: 50000 / 1000 * 0.02 = 1 unit a second after one step.
  rider->SetMass(1000);

  rider->Push({50000, 0});  // for one step: half of it goes into each half
  rider->SetGravityScale(0);
  Run(1);
  EXPECT_NEAR(rider->Velocity().x, 1, 0.02);

  // Without its body the host stays as a solid collider. Its top is at 3 + 1.6 = 4.6, and the ball
  // rests on it with its centre 0.5 higher, at 5.1.
  rider->Destroy();
  world.EndFrame();
  host.SetPosition(Vec2{0, 3});
  const Ref<Body> ball = Make("ball", {0, 7})->Add<Body>();
  ball->Host().Add<CircleCollider>();
  Run(150);
  EXPECT_EQ(host.Position(), Vec3(0, 3));  // a statue now
  EXPECT_NEAR(ball->Host().Position().y, 5.1, 0.03);
  host.Add<Body>()->Destroy();
  host.Add<Body>()->SetVelocity({0, 1});  // the newest one counts, even before the old one is gone
  world.EndFrame();
  EXPECT_EQ(host.Get<Body>()->Velocity(), Vec2(0, 1));
  Run(100);
  EXPECT_NEAR(host.Position().y, 0, 0.03);
}

// Whatever is done to colliders, those that were told of each other are those that lie over each other.
TEST_F(PhysicsTest, AfterAnyChangesEveryoneKnowsWhoIsThere) {
  struct Detector : Component {
    std::multiset<std::string> inside;
    void OnTriggerEnter(Collider& mine, Collider& other) override {
      // An object with a body also hears for colliders of the objects below it, as the car does
      // above; those are not counted here.
      if (&mine.Host() == &Host()) inside.insert(other.Host().Name());
    }
    void OnTriggerExit(Collider& mine, Collider& other) override {
      if (&mine.Host() != &Host()) return;
      const auto found = inside.find(other.Host().Name());
      ASSERT_NE(found, inside.end());
      inside.erase(found);
    }
  };
  Random::Seed(7);
  const auto chance = [](int sides) { return Random::Int(0, sides); };
  // Sizes and places are such that nothing ever just touches.
  const auto place = [&] { return Vec2{chance(12) * 0.5f, chance(4) * 0.5f}; };
  // Places lie on a grid of 0.5, while boxes of 0.8 and 1.3 would just touch at a distance of 0.8,
  // 1.05 or 1.3, none of them a multiple of 0.5.
  const auto size = [&] { return Vec2{chance(2) ? 0.8f : 1.3f, chance(2) ? 0.8f : 1.3f}; };
  std::vector<Ref<BoxCollider>> boxes(40);
  for (int round = 0; round < 2000; ++round) {
    Ref<BoxCollider>& box = boxes[chance(40)];
    if (!box) {
      box = MakeBox(std::to_string(round), place(), size(), chance(2));
      box->Host().Add<Detector>();
      continue;
    }
    Object& host = box->Host();
    const Ref<BoxCollider> other = boxes[chance(40)];
    switch (chance(12)) {
      case 0:
        box->SetEnabled(!box->IsEnabled());
        break;
      case 1:
        host.SetActive(!host.IsActiveSelf());
        break;
      case 2:
        box->SetTrigger(!box->IsTrigger());
        break;
      case 3:
        box->SetSize(size());
        break;
      case 4:
        host.SetLayer(chance(5));
        break;
      case 5:
        host.Destroy();
        break;
      case 6:
        host.DestroyNow();
        break;
      case 7:
        if (const Ref<Body> body = host.Get<Body>())
          body->Destroy();
        else
          host.Add<Body>([](Body& body) { body.SetKinematic(true); });
        break;
      case 8:
        if (other && !other->Host().IsBelow(host)) host.SetParent(other->Host());
        break;
      case 9:
        host.SetParent(nullptr);
        break;
      default:
        host.SetPosition(place());
    }
    // Frames end and steps run only in some rounds, so several changes and pending ends can pile
    // up and be seen by one step.
    if (chance(3) == 0) world.EndFrame();
    if (chance(2) == 0) continue;
    Run(1);
    for (const Ref<BoxCollider>& mine : boxes) {
      if (!mine) continue;
      // The expected names come from a query on the present shapes, not from events. The query
      // also returns pairs that tell no trigger events, so a pair counts only if one side is a
      // trigger and the layers meet. An inactive box must know of none.
      std::multiset<std::string> expected;
      if (mine->IsActive())
        for (const Ref<Collider>& found : physics.Touching(*mine, 100))
          if ((mine->IsTrigger() || found->IsTrigger()) &&
              Layers::Meet(mine->Host().Layer(), found->Host().Layer()))
            expected.insert(found->Host().Name());
      ASSERT_EQ(mine->Host().Get<Detector>()->inside, expected)
          << mine->Host().Name() << " in round " << round;
    }
  }
}

}  // namespace
}  // namespace seaside
