/*
 * Checks the life of a buff in its list: waiting, running, ended, removed, saved and loaded. Two
 * calls drive it, and the tests make both by hand: TickAddAndRemoveBuffs() takes waiting buffs in
 * and throws finished ones out, while Step() moves the clock and lets TickBuffRunning() count the
 * time. Buffs from Make() write into one shared log, so a string such as "bt63" shows which
 * callbacks ran, in which order and with how many seconds.
 */
#include "characters/buffs/Buffs.h"
#include "characters/buffs/PawnBuffManager.h"
#include "support/TownTest.h"

namespace seaside {
namespace {

using Buff = PawnBuffManager::Buff;

// A list of buffs whose clock steps are made by the test.
class PawnBuffManagerTest : public TownTest {
 protected:
  PawnBuffManagerTest() : buffs(World::instance().Create("somebody")->Add<PawnBuffManager>()) {
    buffs->ArchiveLoad(Json::MakeObject({{"buff_list", Json::MakeArray()}}));  // from now on
  }
  ~PawnBuffManagerTest() override { buffs->Host().DestroyNow(); }

  // Writes down what happens to it: "b" begins, "t60" ticks, "e" ends, "d" a new day.
  Buff Make(int seconds, const std::string& tag, std::vector<std::string> rejects = {}) {
    const auto note = [this](const char* what) {
      return [this, what](PawnBuff&, int passed) { log += what + (passed ? std::to_string(passed) : ""); };
    };
    const Buff buff = PawnBuff::CreateBuff(nullptr, seconds, note("b"), note("t"), note("e"), note("d"));
    buff->SetBuffTagList({tag});
    buff->SetRejectTagList(std::move(rejects));
    return buff;
  }
  void Step(int seconds) {
    Clock().SetSecondTimeStamp(Clock().SecondTimeStamp() + seconds);
    buffs->TickBuffRunning();
  }
  // Empties the log as it is read, so a check sees only what happened since the last one.
  std::string Log() { return std::exchange(log, ""); }

  Ref<PawnBuffManager> buffs;
  std::string log;
};

TEST_F(PawnBuffManagerTest, ABuffBeginsAfterTheNextFrameAndEndsInItsTime) {
  const Buff buff = Make(130, "a");
  buffs->AddBuff(buff);
  Step(1);
  EXPECT_TRUE(buffs->GetHasBuffHasTags("a"));
  EXPECT_EQ(Log(), "");
  buffs->TickAddAndRemoveBuffs();
  // A tick comes once 60 seconds are together and hands over all that has gathered: eight steps
  // make 56, the ninth makes 63.
  for (int i = 0; i < 9; ++i) Step(7);
  EXPECT_EQ(Log(), "bt63");
  // The step back counts as nothing, so 63 + 0 + 6 * 10 = 123 seconds are done and 7 more reach
  // 130. The buff ends there and is no longer found by its tag, but it stays in the list until the
  // next add-and-remove pass.
  Step(-17000);                          // the clock was set back
  for (int i = 0; i < 6; ++i) Step(25);  // counts as 10
  EXPECT_EQ(Log(), "t60");
  EXPECT_EQ(buff->FinishedSeconds(), 123);
  Step(7);
  EXPECT_EQ(Log(), "e");
  EXPECT_FALSE(buffs->GetHasBuffHasTags("a"));
  Step(1);
  EXPECT_EQ(buffs->GetBuffCount(), 1);
  buffs->TickAddAndRemoveBuffs();
  EXPECT_EQ(buffs->GetBuffCount(), 0);
}

TEST_F(PawnBuffManagerTest, ABuffThatEndsStillTicks) {
  const Buff buff = Make(60, "a");
  buffs->AddBuff(buff);
  buffs->TickAddAndRemoveBuffs();
  // The sixth step reaches the end and a full minute together. The end is called first, and the
  // tick still follows with its 60 seconds.
  for (int i = 0; i < 6; ++i) Step(10);
  EXPECT_EQ(Log(), "bet60");
}

TEST_F(PawnBuffManagerTest, WhenItIsRemovedDecidesWhatItDoes) {
  // A buff driven out before its first step leaves no trace, whether it was still waiting or
  // already taken in. Only one that has begun gets its end call.
  const struct {
    int frames, steps;
    const char* log;
  } cases[] = {{0, 0, ""}, {1, 0, ""}, {1, 1, "be"}};
  for (const auto& test : cases) {
    const Buff buff = Make(PawnBuff::kForever, "a");
    buffs->AddBuff(buff);
    for (int i = 0; i < test.frames; ++i) buffs->TickAddAndRemoveBuffs();
    for (int i = 0; i < test.steps; ++i) Step(5);
    buffs->AddBuff(Make(PawnBuff::kForever, "b", {"a"}));  // drives it out
    EXPECT_FALSE(buffs->GetHasBuffHasTags("a"));
    buffs->TickAddAndRemoveBuffs();
    EXPECT_EQ(Log(), test.log);
    EXPECT_EQ(buffs->GetBuffCount(), 1);
    const Heard heard;
    buffs->AddBuff(buff);
    EXPECT_EQ(heard.lines, std::vector<std::string>{"Buff已经被添加过"});
    buffs->RemoveBuffHasTags({"b"});
    buffs->TickAddAndRemoveBuffs();
    Log();
  }
}

TEST_F(PawnBuffManagerTest, CallbacksMayChangeTheList) {
  const Buff second = Make(PawnBuff::kForever, "second"), first = Make(PawnBuff::kForever, "first");
  // This runs in the middle of the pass over the list. One entry is removed, the running one
  // removes itself, and fifty come in, enough to move the storage of a vector. The second buff
  // must not begin any more and the new ones wait their turn.
  first->func_begin = [&](PawnBuff& self, int) {
    buffs->RemoveBuff(second);
    buffs->RemoveBuffHasTags(self.TagList());
    for (int i = 0; i < 50; ++i) buffs->AddBuff(Make(PawnBuff::kForever, "new"));
  };
  buffs->AddBuff(first);
  buffs->AddBuff(second);
  buffs->TickAddAndRemoveBuffs();
  Step(1);
  buffs->TickAddAndRemoveBuffs();
  EXPECT_EQ(Log(), "e");  // the first one's
  EXPECT_EQ(buffs->GetBuffCount(), 50);
}

TEST_F(PawnBuffManagerTest, SavedBuffsGoOnWhereTheyWere) {
  const Ref<PlayerState> owner = Player();
  const Buff running = Buffs::CreateBuffById("bao_fu_wan", owner);
  buffs->AddBuff(running);
  buffs->AddBuff(Make(PawnBuff::kForever, "not saved"));
  buffs->TickAddAndRemoveBuffs();
  Step(10);
  buffs->AddBuff(Buffs::CreateBuffById("ji_mo", owner));
  Json saved = buffs->ArchiveSave();
  const Json good = saved["buff_list"].Items().at(0);
  // Each fault spoils one field of a good entry with an unknown id, a state out of range or a
  // wrong type. Such an entry is dropped with one message, and the good ones still load.
  const std::pair<const char*, Json> faults[] = {{"buff_id", "no_such_buff"}, {"buff_state", 5},
                                                 {"buff_state", -1},          {"during_seconds", "long"},
                                                 {"buff_tag_list", nullptr},  {"buff_id", 7}};
  for (const auto& [key, value] : faults) {
    saved["buff_list"].Push(good);
    saved["buff_list"].Items().back()[key] = value;
  }
  const Ref<PawnBuffManager> other = World::instance().Create("other")->Add<PawnBuffManager>();
  other->AddBuff(Buffs::CreateBuffById("ji_mo", owner));  // the saved one replaces it
  const Heard heard;
  other->ArchiveLoad(Json::Parse(saved.Write()));
  EXPECT_EQ(heard.lines.size(), std::size(faults));
  ASSERT_EQ(other->GetBuffCount(), 2);
  EXPECT_EQ(other->GetBuff(0)->FinishedSeconds(), 10);
  EXPECT_EQ(other->GetBuff(0)->TBuffState(), BuffState::RUNNING);
  EXPECT_EQ(other->GetBuff(1)->TBuffState(), BuffState::NOT_BEGIN);
  EXPECT_EQ(other->ArchiveSave(), buffs->ArchiveSave());
  other->Host().DestroyNow();
}

TEST_F(PawnBuffManagerTest, AMealGoesOnAfterALoad) {
  OrderedMap<std::string, float> berry;
  berry.Set("baoshi", 30);
  Player()->_val_full.SetThisVal(20);
  buffs->AddBuff(Buffs::CreateEatBuff(Player(), 120, berry));
  buffs->TickAddAndRemoveBuffs();
  // 70 seconds bring one tick of 60, half of the 30, so 20 becomes 35.
  for (int i = 0; i < 7; ++i) Step(10);
  EXPECT_FLOAT_EQ(Player()->_val_full.ThisVal(), 35);
  const Json saved = buffs->ArchiveSave();
  buffs->RemoveBuff(buffs->GetBuff(0));
  buffs->TickAddAndRemoveBuffs();
  buffs->ArchiveLoad(saved);
  buffs->TickAddAndRemoveBuffs();
  buffs->GetBuff(0)->SetOwningPawn(Player());
  // 130 seconds are more than the 50 still to go, so this also shows that the meal stops at 30 in
  // all.
  for (int i = 0; i < 13; ++i) Step(10);
  EXPECT_FLOAT_EQ(Player()->_val_full.ThisVal(), 50);
}

TEST_F(PawnBuffManagerTest, AllKindsThatSavesKnowCanBeMade) {
  EXPECT_EQ(Buffs::_creatBuffFuncDict.Size(), 51u);
  for (const auto& [id, create] : Buffs::_creatBuffFuncDict) {
    const Buff buff = create(Player());
    EXPECT_EQ(buff->GetUniqueId(), id);
    EXPECT_TRUE(buff->IsArchive() && buff->BuffShow()._isShow && buff->BuffShow()._showBuffId == id) << id;
  }
}

}  // namespace
}  // namespace seaside
