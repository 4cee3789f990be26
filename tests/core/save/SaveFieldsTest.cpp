/*
 * Saves and loads a small record through ArchiveInterface to fix what damaged input does. A bad
 * optional value costs just its own field, which keeps what it held before the load, while the
 * field named with Need makes the whole load throw when it is missing or of the wrong kind.
 */
#include "characters/state/ManProperty.h"
#include "core/save/ArchiveInterface.h"

#include <gtest/gtest.h>

namespace seaside {
namespace {

struct Boat : ArchiveInterface {
  int number = 1, seats = 2;
  bool isAfloat = true;
  float speed = 0.5f;
  std::string name = "a";
  std::vector<std::string> crew{"b"};
  ManProperty fuel{0, 100, 60};

  // One description serves ArchiveSave and ArchiveLoad alike. The 0 and 9 bound the seats, so a
  // loaded 1e99 ends as 9.
  void DescribeSave(SaveFields fields) override {
    fields.Need("number", number);
    fields("seats", seats, 0, 9);
    fields("afloat", isAfloat);
    fields("speed", speed);
    fields("name", name);
    fields("crew", crew);
    fields("fuel", fuel);
  }
};

TEST(SaveFields, ADamagedFieldKeepsItsValueAndTheOthersAreLoaded) {
  Boat boat;
  // 7 differs from the initial 60, which tells a kept value from a reset one.
  boat.fuel.SetThisVal(7);
  const Json saved = boat.ArchiveSave();
  boat.ArchiveLoad(Json::Parse(R"({"number": 5, "seats": 1e99, "afloat": false, "speed": 2, "name": "c",
                                   "crew": ["d", 3], "fuel": {"this_val": 8}})"));
  EXPECT_EQ(boat.number, 5);
  EXPECT_EQ(boat.seats, 9);
  EXPECT_FALSE(boat.isAfloat);
  EXPECT_EQ(boat.speed, 2);
  EXPECT_EQ(boat.name, "c");
  EXPECT_EQ(boat.crew, std::vector<std::string>{"d"});
  EXPECT_EQ(boat.fuel.ThisVal(), 7) << "its record is damaged";

  boat.ArchiveLoad(saved);
  EXPECT_EQ(boat.ArchiveSave(), saved);
  // The number equals the saved one and the other values have the wrong kind, so nothing may
  // change.
  boat.ArchiveLoad(Json::Parse(R"({"number": 1, "seats": "9", "afloat": 0, "speed": "", "name": 4, "crew": {},
                                   "fuel": []})"));
  EXPECT_EQ(boat.ArchiveSave(), saved);
  for (const char* useless : {"{}", "3", R"({"number": "5"})"})
    EXPECT_THROW(boat.ArchiveLoad(Json::Parse(useless)), std::runtime_error) << useless;
}

}  // namespace
}  // namespace seaside
