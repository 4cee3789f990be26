/*
 * Checks the smaller tables through their static functions: rows keyed by numbers or names, texts
 * kept to the last character, titles chosen by value, and fish read from JSON. Each test calls
 * Init for the tables it reads and needs nothing from the others. The fish are the exception, as
 * they live in a local manager that is filled by Read.
 */
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "tables/BuffConfig.h"
#include "tables/DialogConfig.h"
#include "tables/FishConfigManager.h"
#include "tables/IdeaConfig.h"
#include "tables/LevelExpConfig.h"
#include "tables/RecipeConfig.h"
#include "tables/SurpriseBoxConfig.h"
#include "tables/TitleConfig.h"

#include <gtest/gtest.h>

#include <map>

namespace seaside {
namespace {

// A number as the key, and a key that isn't called ID.
TEST(Tables, RowsAreFoundByWhateverTheirKeyIs) {
  DialogConfig::Init();
  LevelExpConfig::Init();
  SurpriseBoxConfig::Init();
  const DialogConfig* line = DialogConfig::GetData(65);
  ASSERT_TRUE(line);
  EXPECT_EQ(line->NeedTags, (std::vector<std::string>{"friend", "outgoing", "long_time_no_see"}));
  // Keys begin at 34, so 33 just below has no row and gives null.
  EXPECT_EQ(*DialogConfig::GetKeys().begin(), 34);
  EXPECT_FALSE(DialogConfig::GetData(33));
  EXPECT_EQ(LevelExpConfig::GetData(198)->TotalExp, 53567300);
  EXPECT_FALSE(LevelExpConfig::GetData(-1));
  EXPECT_EQ(SurpriseBoxConfig::GetData("travel_coin")->ItemNumber, 5);
  EXPECT_FALSE(SurpriseBoxConfig::GetData("leaf_yinxing"));

  // Groups the ids by level. Ids are appended in key order, so back() is the last one of its level
  // in the table.
  std::map<int, std::vector<std::string>> pools;
  for (const std::string& id : SurpriseBoxConfig::GetKeys())
    pools[SurpriseBoxConfig::GetData(id)->level].push_back(id);
  EXPECT_EQ(pools[0].size(), 60u);
  EXPECT_EQ(pools[1].size(), 143u);
  EXPECT_EQ(pools[2].size(), 94u);
  EXPECT_EQ(pools[3].back(), "warm_hug_red");
}

// Blanks and line breaks at the ends belong to the texts.
TEST(Tables, TextsAreKeptToTheLastBlank) {
  BuffConfig::Init();
  RecipeConfig::Init();
  IdeaConfig::Init();
  EXPECT_TRUE(IdeaConfig::GetData("tou_zi")->Desc.ends_with("~3 "));
  EXPECT_TRUE(BuffConfig::GetData("ya_yi")->Desc.ends_with("。\n"));
  // The blank is part of the value, so a comparison with "beef" would fail.
  EXPECT_EQ(RecipeConfig::GetData("tu_dou_dun_niu_rou")->Material_1, "beef ");
}

TEST(Tables, TitlesFollowTheValue) {
  TitleConfig::Init();
  // A threshold belongs to the higher title: 1499 is still money_0 and 1500 is money_1. Values
  // below the first threshold take the first title, and those beyond the last keep the last. The
  // largest sum doesn't fit into 32 bits, hence int64_t.
  const struct {
    const char* family;
    int64_t value;
    const char* title;
  } cases[] = {{"money", 0, "money_0"},
               {"money", 1499, "money_0"},
               {"money", 1500, "money_1"},
               {"money", 300000, "money_6"},
               {"money", 200'000'000'000, "money_6"},
               {"popularty", -5, "popularty_0"},
               {"popularty", 90000, "popularty_6"}};
  for (const auto& each : cases)
    EXPECT_EQ(TitleConfig::For(each.family, each.value)->ID, each.title) << each.value;
  // A family without titles gives null, not some default row.
  EXPECT_FALSE(TitleConfig::For("beauty", 1));
}

TEST(Tables, FishTakeTheRoomThatTheirFirstEntrySays) {
  FishConfigManager fish;
  // The first carp says 3, and the later 5 is ignored. The eel has no capacity, yet the entries
  // after it are still read.
  fish.Read(Json::Parse(R"({"fish_config": [{"item_id": "carp", "capacity": 3}, {"item_id": "eel"},
                            {"item_id": "carp", "capacity": 5}, {"item_id": "cod", "capacity": 2}]})"));
  EXPECT_EQ(fish.GetFishConfig("carp")->capacity, 3);
  EXPECT_EQ(fish.GetFishConfig("cod")->capacity, 2);
  EXPECT_FALSE(fish.GetFishConfig("eel"));  // broken, and left out
  EXPECT_FALSE(fish.GetFishConfig("Carp"));
  // The JSON has no list of tanks, which leaves that list empty and is no error.
  EXPECT_TRUE(fish.Config().fish_tank_config.empty());
}

}  // namespace
}  // namespace seaside
