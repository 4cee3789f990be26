/*
 * Checks the records that pawns are generated from: reloading the game must give the same lists
 * again, and a pawn made from an altered record must get the matching cards and landmarks.
 */
#include "ai/AIController.h"
#include "characters/PawnGenData.h"
#include "characters/PawnGenerator.h"
#include "minigames/Card.h"
#include "support/TownTest.h"
#include "world/AILandMark.h"
#include "world/BaseSceneManager.h"

namespace seaside {
namespace {

using PawnGeneratorTest = TownTest;

TEST_F(PawnGeneratorTest, RecordsAreMadeAnewForEachGame) {
  const auto record = [] { return PawnGenerator::instance->GetPawnGenData("fu_meng"); };
  const auto first = record();
  const size_t liked = first->_loveItemList.size();
  // A copy, so the later comparison cannot be between a record and itself.
  const std::vector<std::string> breakfast = first->_giveBreakfastList;
  EXPECT_GT(liked, 0);
  Scenes::instance().Switch("start_scene");
  while (InGameManager::instance) RunFrame();
  // Only after the old manager is gone, or the next loop would find it and end at once.
  Scenes::instance().Switch("mainscene");
  while (!InGameManager::instance) RunFrame();
  EXPECT_EQ(record()->_loveItemList.size(), liked);
  EXPECT_EQ(record()->_giveBreakfastList, breakfast);
}

TEST_F(PawnGeneratorTest, AnUnknownLandmarkIsLeftOut) {
  const auto landmarksOf = [](std::vector<std::string> names) {
    const auto data = PawnGenData::Load("lin_ke");
    data->_loveLandMarks = std::move(names);
    data->_allCards = {"shui_fu:2"};
    PawnGenerator::instance->GenPawnByGenData(data);
    const auto all = PawnManager::instance->Host().AllBelow<AIController>();
    // The number after the colon becomes the star level. The new pawn is expected last in the
    // list.
    EXPECT_EQ(all.back()->Player()->AllPlayeCard().at(0)->_starLevel, 2);
    const auto landmarks = all.back()->LoveLandMarks();
    all.back()->Host().DestroyNow();
    return landmarks.size();
  };
  Heard heard(LogLevel::Error);
  EXPECT_EQ(landmarksOf({"the_moon", "pin_shui_jie"}), 1);
  EXPECT_EQ(heard.lines, std::vector<std::string>{"can't find landmark : the_moon"});
  // An empty list stands for every landmark, not for none.
  EXPECT_EQ(landmarksOf({}), BaseSceneManager::instance->AllAILandMarks().size());
}

}  // namespace
}  // namespace seaside
