/*
 * Checks the sums behind charm, skills, inspiration tags and the reels, by driving the managers
 * and reading their totals. The managers keep their state, so tests load an archive to start from
 * known numbers: SetLevel does it for tags, an empty object for skills. Gaining a level opens a
 * panel, and the choice made there changes the list of tags; a series of rolls answers once,
 * through its callback.
 */
#include "engine/base/Random.h"
#include "items/bags/TBeg.h"
#include "player/growth/InspirationReels.h"
#include "player/growth/PeopleSkillDataManager.h"
#include "player/growth/PlayInspirationManager.h"
#include "player/growth/SuitDataManager.h"
#include "player/panels/GetInspirationTagPanel.h"
#include "player/panels/InspirationMachinePanel.h"
#include "support/TownTest.h"
#include "tables/ItemConfig.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/cells/InspirationCell.h"

namespace seaside {

namespace {

using enum InspirationScene;

class GrowthTest : public TownTest {
 protected:
  static PeopleSkillDataManager& Skills() { return *PeopleSkillDataManager::instance; }
  static InspirationTagManager& Tags() { return InGameManager::instance->InspirationTagMgr(); }
  static void SetLevel(int level, int process) {
    Tags().ArchiveLoad(Json::MakeObject({{"this_level", level}, {"this_process", process}}));
  }
};

TEST_F(GrowthTest, SuitsGiveCharmByThePiecesWorn) {
  SuitDataManager& suits = InGameManager::instance->TSuitDataManager();
  for (const auto& suit : suits.AllSuits())
    for (const std::string& id : suit->_res_id_list) EXPECT_TRUE(ItemConfig::GetData(id)) << id;

  const int bare = Player()->_thisMeili;
  std::vector<std::shared_ptr<BegItem>> worn;
  // The number is the bonus once that piece is on, not the piece's own: one piece gives 0, two
  // give 1, three give 3. With one taken off again two are left, so 1.
  for (const auto& [id, charm] :
       {std::pair{"suit_blackcat_erhuan", 0}, {"suit_blackcat_shangyi", 1}, {"suit_blackcat_duanqun", 3}}) {
    Player()->EquipThing(worn.emplace_back(std::make_shared<BegItem>(id)));
    EXPECT_EQ(Player()->_thisMeili, bare + charm) << id;
  }
  Player()->UnEquipThing(worn[0]);
  EXPECT_EQ(Player()->_thisMeili, bare + 1);
}

TEST_F(GrowthTest, ExperienceBecomesPointsWhichBuySkillsInTheirOrder) {
  Skills().ArchiveLoad(Json::MakeObject());
  // The results fit 100 to a point: with true all 250 count, 2 points and 50 over; with false
  // half, 125, which is 1 point and 25.
  Skills().AddRedExp(250, false);
  Skills().AddGreenExp(250, true);
  EXPECT_EQ(std::pair(Skills().ThisRedCount(), Skills().ThisRedExp()), std::pair(1, 25.f));
  EXPECT_EQ(std::pair(Skills().ThisGreenCount(), Skills().ThisGreenExp()), std::pair(2, 50.f));

  const float energy = Player()->_val_energy.MaxVal();
  EXPECT_FALSE(Skills().UnlockSkill("zhan_dou_0")) << "too dear";
  EXPECT_TRUE(Skills().UnlockSkill("qiang_jian_0"));
  EXPECT_EQ(Skills().ThisRedCount(), 0);
  EXPECT_FLOAT_EQ(Player()->_val_energy.MaxVal(), energy * 1.1f);
  Skills().SetThisRedCount(9);
  // With 9 points in hand these are still refused: the first is owned already, and the second
  // comes after qiang_jian_1, which is unlocked only below.
  for (const char* id : {"qiang_jian_0", "qiang_jian_2", "flying"})
    EXPECT_FALSE(Skills().UnlockSkill(id)) << id;
  EXPECT_TRUE(Skills().UnlockSkill("qiang_jian_1"));

  const Json saved = Skills().ArchiveSave();
  const size_t cards = Player()->AllPlayeCard().size();
  // Emptied first, so that what is there afterwards comes from saved, the 25 left over included.
  Skills().ArchiveLoad(Json::MakeObject());
  Skills().ArchiveLoad(saved);
  Skills().AddRedExp(100, false);
  EXPECT_FLOAT_EQ(Skills().ThisRedExp(), 25 + 60);
  EXPECT_EQ(Player()->AllPlayeCard().size(), cards) << "effects don't run again";

  const Heard heard;
  Skills().SetThisRedCount(999);
  Skills().SetThisGreenCount(999);
  // One pass has to be enough, so a skill listed before the one it needs would stay locked and the
  // count would miss 32.
  for (const auto& skill : Skills().GetAllSkillData()) Skills().UnlockSkill(skill->skill_id);
  EXPECT_EQ(Skills().ArchiveSave()["unlocked_skills"].Size(), 32u);
  EXPECT_EQ(heard.lines, std::vector<std::string>());
  // Back to a plain 1, so the 1.3 below can come only from loading, which must add the skills'
  // share again.
  Tags()._val_addRatio = ManProperty(0, 1, 1);
  Skills().ArchiveLoad(Skills().ArchiveSave());
  EXPECT_FLOAT_EQ(Tags()._val_addRatio.MaxVal(), 1.3f);
  Tags()._val_addRatio = ManProperty(0, 1, 1);
}

TEST_F(GrowthTest, BoardsAreScoredInTwoPasses) {
  // A place counts up a reel of four and then on to the next, so 4 lies beside 0, while 3 and 4
  // don't touch. The totals of the two passes over the board are first and second.
  const struct {
    std::map<size_t, const char*> tags;
    InspirationScene scene;
    int first, second;
  } cases[] = {
      {{{0, "yue_liang"}, {1, "yue_liang"}, {4, "pi_jiu"}}, SLEEP_, 7, 3},
      {{{3, "yue_liang"}, {4, "yue_liang"}}, BATH_, 4, 0},  // the top of one reel, the foot of the next
      {{{5, "tai_ji"}}, RUN_, 3, 8},
      {{{0, "tai_ji"}, {1, "bao_xiang"}, {4, "bao_xiang"}}, RUN_, 13, 4},
      {{{0, "jiao_ji_hua"}, {1, "shou_ji"}, {4, "meng_yan"}}, IDEA_, 5, 0},
      {{{0, "xing_zuo"}, {6, "xing_xing"}, {15, "xing_xing"}}, LEARN_, 3, 2},
      {{{8, "bi_ji_ben"}, {12, "gang_bi"}, {2, "shou_ji"}}, LEARN_, 4, 1}};
  for (const auto& one : cases) {
    InspirationTagManager::Board board(16);
    for (const auto& [place, id] : one.tags) board[place] = id;
    int first = 0, second = 0;
    for (int i = 0; i < 16; ++i) {
      first += Tags().GetAddVal(board, i, one.scene, true);
      second += Tags().GetAddVal(board, i, one.scene, false);
    }
    EXPECT_EQ(std::pair(first, second), std::pair(one.first, one.second)) << one.tags.begin()->second;
  }
}

TEST_F(GrowthTest, TheInspirationLevelMovesOneStepAtATime) {
  SetLevel(0, 3);
  // 3 - 5 would be -2, but there is no level below 0 and process stops at 0.
  Tags().AddProcess(-5);
  EXPECT_EQ(std::pair(Tags().ThisLevel(), Tags().ThisProcess()), std::pair(0, 0));
  // Level 0 takes 10 and the other 990 are kept, but one call climbs one level at most.
  Tags().AddProcess(1000);
  EXPECT_EQ(std::pair(Tags().ThisLevel(), Tags().ThisProcess()), std::pair(1, 990));
  EXPECT_EQ(UIManager::instance->GetPanelStatus(UIPanelIndex::GetInspirationTagPanel), UIPanelStatus::OPEN);
  SetLevel(2, 3);
  // Falling a level doesn't carry the missing 2 over: process starts at half of what the lower
  // level needs.
  Tags().AddProcess(-5);
  EXPECT_EQ(std::pair(Tags().ThisLevel(), Tags().ThisProcess()),
            std::pair(1, Tags().ThisLevelNeedProcess() / 2));
  SetLevel(100000, 0);
  Tags().AddProcess(std::numeric_limits<int>::max());
  EXPECT_GT(Tags().ThisLevelNeedProcess(), 0) << "the level stays within the table";
  for (const auto& [level, need] : {std::pair{0, 2}, {24, 11}, {54, 26}}) {
    SetLevel(level, 0);
    EXPECT_EQ(Tags().ThisLevelVal(), need);
  }
}

TEST_F(GrowthTest, TheChosenIdeaIsGainedOrGivenUp) {
  const auto choose = [] {
    GetInspirationTagPanel& panel = *UIManager::instance->GetPanel<GetInspirationTagPanel>();
    // Needs at least two cells, hidden ones counted, since at throws otherwise.
    const Ref<InspirationShowCell> cell = panel.Host().AllBelow<InspirationShowCell>(Inactive::Include).at(1);
    cell->event_onSelect();
    panel.Host().FindBelow("btn_confirm")->Get<GButton>()->onClick();
    EXPECT_NE(UIManager::instance->GetPanelStatus(UIPanelIndex::GetInspirationTagPanel), UIPanelStatus::OPEN);
    return cell->InspirationTagID();
  };
  const auto owned = [] { return Tags().GetAllInspirationList(); };
  SetLevel(0, 0);
  const std::vector<std::string> before = owned();
  Tags().AddProcess(1000);
  const std::string gained = choose();
  std::vector<std::string> after = owned();
  // Counted, not just looked for, as the same tag can be owned more than once.
  EXPECT_EQ(std::ranges::count(after, gained), std::ranges::count(before, gained) + 1);

  Tags().ShowLoseRandomTag();
  const std::string lost = choose();
  EXPECT_EQ(std::ranges::count(owned(), lost), std::ranges::count(after, lost) - 1);
  EXPECT_EQ(owned().size(), before.size());
}

TEST_F(GrowthTest, ASeriesHasAtMostThreeRollsAndTheFirstCounts) {
  std::vector<float> results;
  PlayInspirationManager::instance->BeginPlayInspiration(
      BATH_, 2, 4, true, [&](float result) { results.push_back(result); }, nullptr);
  auto& machine = *UIManager::instance->GetPanel<InspirationMachinePanel>();
  for (const int points : {5, 9, 9}) {
    EXPECT_TRUE(results.empty());
    machine.Close();
    // The function is taken out before it is called, so if the call sets the next one, that isn't
    // wiped.
    std::exchange(machine._onFinishedRollFunc, nullptr)(InspirationMachinePanel::kFull, points);
    for (int frame = 0; frame < 7; ++frame) RunFrame(0.1f);
  }
  EXPECT_EQ(results, std::vector{1.25f});
}

TEST(InspirationReels, TheMiddleIsFilledFirstAndTwentyFiveTagsFit) {
  // Of 30 tags 16 go in the middle and 9 around it; the other 5 find no place.
  for (const auto& [owned, inMiddle, all] : {std::tuple{6, 6, 6}, {30, 16, 25}}) {
    const auto places =
        InspirationReels::initTagList(std::vector<std::string>(static_cast<size_t>(owned), "yu"));
    int middle = 0;
    // Places 4 to 7 of every twelve are the middle.
    for (size_t i = 0; i < places.size(); ++i) middle += !places[i].empty() && i % 12 >= 4 && i % 12 < 8;
    EXPECT_EQ(middle, inMiddle);
    EXPECT_EQ(std::ranges::count(places, "yu"), all);
  }
}

}  // namespace

}  // namespace seaside
