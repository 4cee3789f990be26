/*
 * Swings tools in the farm game and reads the blood of what stands ahead. One test sweeps the
 * distance for pairs of tool and target, the other puts a crop and a weed on one spot. A round
 * ends by setting the blood of what is left to 0, so that it can't take the next blow.
 */
#include "support/FarmGame.h"

namespace seaside {
namespace {

using ToolsTest = FarmGame;

TEST_F(ToolsTest, ABlowReachesFromTheFeetToAnArmsLengthAhead) {
  constexpr std::pair<const char*, const char*> jobs[] = {{"shi_zi_gao", "rock_tie_kuang_shi"},
                                                          {"da_ban_shou", "rock_tie_kuang_shi"},
                                                          {"fu_tou", "tree_zhuzi"},
                                                          {"chu_tou", "plant_fupenzi"},
                                                          {"lian_dao", "plant_fupenzi"},
                                                          {"tie_qiu", "plant_fupenzi"},
                                                          {"tie_qiu", "seed_tudou"}};
  for (const auto& [tool, id] : jobs) {
    Wield(tool);
    for (const float far : {0.f, 0.3f, 0.6f, 1.f}) {
      const Ref<LandItem> thing = Plant<LandItem>(id, Man().IsLeft() ? -far : far);
      Run(0.2f);
      const float before = thing->IntBlood();
      Press("Action");
      Run(1.2f);
      // A thing that is gone counts as hit: the Ref then tests false, and its blood must not be
      // read.
      EXPECT_TRUE(!thing || thing->IntBlood() < before) << tool << " " << far;
      if (thing) thing->SetIntBlood(0);
    }
  }
}

TEST_F(ToolsTest, AYoungCropLeavesTheBlowToTheWeedBesideIt) {
  const float ahead = Man().IsLeft() ? -0.6f : 0.6f;
  for (const char* tool : {"lian_dao", "chu_tou"}) {
    const Ref<LandItem> crop = Plant<LandItem>("seed_tudou", ahead),
                        weed = Plant<LandItem>("plant_zacao", ahead);
    Wield(tool);
    // Four blows at the most; the crop is judged only after the weed has had them.
    for (int blow = 0; blow < 4 && weed && !weed->IsDead(); ++blow) {
      Press("Action");
      Run(1.2f);
    }
    EXPECT_TRUE(!weed || weed->IsDead()) << tool;
    EXPECT_FALSE(crop->IsDead()) << tool;
    crop->SetIntBlood(0);
  }
}

}  // namespace
}  // namespace seaside
