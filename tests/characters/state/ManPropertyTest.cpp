/*
 * Checks a bounded value whose gains, losses and upper limit are scaled by named ratios. One test
 * applies a single change under two ratios and takes them off again; the other sends value and
 * ratios through JSON and back.
 */
#include "characters/state/ManProperty.h"

#include <gtest/gtest.h>

namespace seaside {
namespace {

TEST(ManProperty, RatiosScaleWhatIsGainedLostAndHeld) {
  using Change = ManProperty::RatioChange;
  // The ratios of a kind add up to one factor: 0.5 and 0.5 turn +10 into 10 * 2 = 20, while -0.6
  // twice stops at a factor of 0 instead of turning the gain into a loss. In the last row the
  // limit drops to 50, yet 95 is cut only by the next AddVal, even one of 0.
  const struct {
    Change first, second;
    float start, change, after;
  } cases[] = {{{}, {}, 50, 10, 60},
               {{}, {}, 95, 10, 100},
               {{}, {}, 5, -10, 0},
               {{0.5f, 0, 0}, {0.5f, 9, 0}, 50, 10, 70},
               {{0, 0.5f, 0}, {9, -0.25f, 0}, 50, -10, 37.5f},
               {{-0.6f, 0, 0}, {-0.6f, 0, 0}, 50, 10, 50},
               {{0, -1, 0}, {0, -1, 0}, 50, -10, 50},
               {{0, 0, 0.2f}, {0, 0, 0.1f}, 95, 100, 130},
               {{0, 0, -0.5f}, {}, 95, 0, 50}};
  for (const auto& test : cases) {
    ManProperty value(0, 100, test.start);
    int heard = 0;
    value._valChangeFunc = [&heard](int change) { heard += change; };
    value.AddRatioChange("a", test.first);
    value.AddRatioChange("b", test.second);
    value.AddRatioChange("a", {7, 7, 7});  // the first one holds
    EXPECT_EQ(value.ThisVal(), test.start);
    value.AddVal(test.change);
    EXPECT_FLOAT_EQ(value.ThisVal(), test.after);
    EXPECT_EQ(heard, value.ThisValInt() - static_cast<int>(test.start));
    value.RemoveRatioChange("a");
    value.RemoveRatioChange("b");
    EXPECT_EQ(value.MaxVal(), 100);
  }
}

TEST(ManProperty, ASavedValueIsBoundByItsSavedRatios) {
  ManProperty value(0, 100, 0), loaded(0, 100, 3);
  // The limit becomes 100 * 1.3 = 130. Loading has to swap "old" for these ratios before it
  // applies the limit, or the 130 would be cut.
  value.AddRatioChange("pearl", {0.1f, 0.2f, 0.3f});
  value.AddVal(1000);
  loaded.AddRatioChange("old", {0, 0, -1});
  loaded.FromJson(Json::Parse(value.ToJson().Write()));
  EXPECT_EQ(loaded.ToJson(), value.ToJson());
  EXPECT_FLOAT_EQ(loaded.ThisVal(), 130);

  Json broken = value.ToJson();
  broken["change_ratio_dict"].Push("x");
  EXPECT_THROW(loaded.FromJson(broken), std::runtime_error);
  broken = value.ToJson();
  // This is beyond the range of a float. A load that throws leaves value and ratios as they were.
  broken["this_val"] = 1e300;
  EXPECT_THROW(loaded.FromJson(broken), std::runtime_error);
  EXPECT_EQ(loaded.ToJson(), value.ToJson());
}

}  // namespace
}  // namespace seaside
