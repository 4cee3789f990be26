// The story that every game begins with.
#include "characters/PawnController.h"
#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "dialog/FateManager.h"
#include "dialog/FateTrigger.h"
#include "dialog/MarkInvoker.h"
#include "dialog/ShowSystem.h"
#include "dialog/Talk.h"
#include "homes/furniture/SII_Bed.h"
#include "social/SocialManager.h"
#include "tasks/PlayerGuideManager.h"
#include "world/BaseSceneManager.h"

namespace seaside {

namespace {

// Given to both invokers in Init, so the guide and the first thought become due at the same
// moment.
constexpr int kFirstThought = 60;  // game seconds after the arrival
constexpr int kOldFriends = 300;

// Runs once mark_show_0 is set, which happens when the second thought is closed. The friendliness
// is raised without a message before the show begins, so the scene already finds the two as old
// friends.
void MeetXiaoWan() {
  Social().AddFriendly(Player()->PlayerNameId(), "xiao_wan", kOldFriends, /*showMsg=*/false);
  ShowSystem::instance->BeginShow("mainplot_reunit");
}

void LookForHome() {
  talk::AddTask("main_plot_0");
  InGameManager::instance->PlayerGuideMgr().BeginGuide("guide_move");
}

// A player without a house is not moved and goes to sleep on the spot. Otherwise the walking
// target is set to the same place as the position, which replaces any target left over from before
// the move.
void GoToBed() {
  const talk::Person player = Player();
  if (player->GetHouseNum() > 0) {
    const ScenePosPair home = player->FirstHousePos();
    BaseSceneManager::instance->DirectSetPawnSceneAndPos(player->Controller(), home.pos, home.scene_id);
    player->Controller()->SetTargetPos(home.pos);
  }
  SII_Bed::BeginSleep();
}

}  // namespace

// The steps are joined only by the text of their marks. The mark mark_plot_0_0 starts the first
// thought, closing it sets plot_0_0_finished, that starts the second thought, and closing that one
// sets mark_show_0. A changed mark must be changed at both ends, or the chain stops there.
void FateManager::Init() {
  using Marks = FateTrigger::Marks;
  const std::string self = Word("self");
  _allMarkInvokers = {std::make_shared<SecondStampMarkInvoker>("guide_dialog_0", kFirstThought),
                      std::make_shared<SecondStampMarkInvoker>("mark_plot_0_0", kFirstThought)};
  // Assigning the whole list drops the triggers of an earlier game. The on-off triggers are given
  // 1 but hold 2 uses. Those with empty Marks need nothing to have happened and can turn on at the
  // first check.
  _fateTriggers = {
      std::make_shared<DialogFateTrigger>("plot_0_0", Marks{"mark_plot_0_0"}, "plot_0_0", self,
                                          "plot_0_0_finished", 1),
      std::make_shared<DialogFateTrigger>("plot_0_1", Marks{"plot_0_0_finished"}, "plot_0_1", self,
                                          "mark_show_0", 1),
      std::make_shared<DelegateFateTrigger>("show_0", Marks{"mark_show_0"}, MeetXiaoWan, 1),
      std::make_shared<DelegateFateTrigger>("main_plot_gethouse", Marks{"mainplot_reunit_finished"},
                                            LookForHome, 1),
      std::make_shared<DelegateFateTrigger>("show_1_finished", Marks{"mainplot_tobeach_finished"}, GoToBed,
                                            1),
      std::make_shared<OnOffFateTrigger>("skill_panel_beginner_guide", Marks{"skill_can_level_up"},  // sic
                                         1),
      std::make_shared<OnOffFateTrigger>("card_panel_beginner_guide", Marks{"card_can_level_up"}, 1),
      std::make_shared<OnOffFateTrigger>("random_extract_guide", Marks{}, 1),
      std::make_shared<OnOffFateTrigger>("card_fight_guide", Marks{}, 1)};
}

// Removes the first thought, which starts everything else.
void FateManager::SkipOpening() { std::erase(_fateTriggers, GetFateTrigger("plot_0_0")); }

}  // namespace seaside
