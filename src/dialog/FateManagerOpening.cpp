// The story that every game begins with.
#include "dialog/FateManager.h"
#include "dialog/FateTrigger.h"
#include "dialog/MarkInvoker.h"
#include "tables/WordConfig.h"

namespace seaside {

namespace {

constexpr int kFirstThought = 60;  // game seconds after the arrival

void MeetXiaoWan() {}
void LookForHome() {}
void GoToBed() {}

}  // namespace

void FateManager::Init() {
  using Marks = FateTrigger::Marks;
  const std::string& self = WordConfig::GetData("self")->content;
  _allMarkInvokers = {std::make_shared<SecondStampMarkInvoker>("guide_dialog_0", kFirstThought),
                      std::make_shared<SecondStampMarkInvoker>("mark_plot_0_0", kFirstThought)};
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
      std::make_shared<OnOffFateTrigger>("skill_panel_beginner_guide", Marks{"skill_can_level_up"}, 1),
      std::make_shared<OnOffFateTrigger>("card_panel_beginner_guide", Marks{"card_can_level_up"}, 1),
      std::make_shared<OnOffFateTrigger>("random_extract_guide", Marks{}, 1),
      std::make_shared<OnOffFateTrigger>("card_fight_guide", Marks{}, 1)};
}

// All the rest waits for the first thought.
void FateManager::SkipOpening() { std::erase(_fateTriggers, GetFateTrigger("plot_0_0")); }

}  // namespace seaside
