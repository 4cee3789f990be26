// The chains of the story, the jobs and the clubs. Their words are the pages "KEY_0", "KEY_1"... of
// pages.tsv.
#include "characters/PawnController.h"
#include "characters/PawnManager.h"
#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "dialog/FateManager.h"
#include "dialog/FeatureDialogGroup.h"
#include "dialog/ShowSystem.h"
#include "dialog/Talk.h"
#include "engine/time/Sequence.h"
#include "items/Giving.h"
#include "player/PlayerController.h"
#include "tables/ItemConfig.h"
#include "tasks/quests/HouseTasks.h"
#include "ui/CommonUIUtils.h"
#include "world/sky/WeatherManager.h"

#include <map>

namespace seaside {

namespace {

using namespace talk;
using PageList = std::vector<Page>;

// Named with its price to somebody who wants to join the riders without a vehicle.
constexpr const char* kCheapestVehicle = "dian_dong_che";
// std::less<> lets GetFeatureDialogFunc search with a string_view without making a string.
std::map<std::string, Page, std::less<>> _featureDialogDict;  // the first page of each chain

// ---- What happens on a page

struct Hook {
  size_t page;
  // Points to the member of the page that gets the actions, _on_show or _on_hide.
  FeatureDialog::OnDowndialogFunc FeatureDialog::*when;
  std::vector<Action> actions;
};
// The actions run in the order in which they are passed.
template <class... Actions>
Hook OnShow(size_t page, Actions... actions) {
  return {page, &FeatureDialog::_on_show, {actions...}};
}
template <class... Actions>
Hook OnHide(size_t page, Actions... actions) {
  return {page, &FeatureDialog::_on_hide, {actions...}};
}

// Only the pointer is kept until the page is shown or hidden, so pass a string literal. The same
// holds for Task, Gift, Bonus and Cheer.
Action Mark(const char* mark) {
  return [mark] { Story().AddMark(mark); };
}
Action Task(const char* taskId) {
  return [taskId] { AddTask(taskId); };
}
Action Gift(const char* itemId, int number = 1) {
  return [=] { Give(itemId, number); };
}
Action Bonus(float money, const char* message) {
  return [=] {
    Player()->ChangeMoney(money, /*has_tax=*/true);
    NotifyOfBonus(message);
  };
}

// Both raise their arms.
Action Cheer(const char* person, SecondPawnState arms) {
  // Looks up both people when the page is reached, not when the chain is built, and skips whoever
  // isn't there.
  return [=] {
    for (const Ref<PlayerState>& who : {Player(), PawnManager::instance->GetPlayerByPeopleNameId(person)})
      if (who) who->Controller()->SetSecondPState(arms);
  };
}

// ---- Building

PageList Build(std::string_view key, int count, const std::vector<Hook>& hooks) {
  // Makes the pages KEY_0 to KEY_(count - 1), connects them, then attaches the hooks. Hook pages
  // count from 0 too. Stored throws if a page is absent, and so does at() if a hook names a page
  // beyond the count.
  PageList pages;
  for (int i = 0; i < count; ++i) pages.push_back(Stored(Format("{0}_{1}", {key, i})));
  Linked(pages);
  for (const Hook& hook : hooks)
    (*pages.at(hook.page)).*hook.when = [actions = hook.actions](bool) {
      for (const Action& action : actions) action();
    };
  return pages;
}

// Only the first page is stored, as the links lead to the others. The returned pages are the same
// objects, so changing them afterwards changes the registered chain.
PageList Register(const std::string& id, int count, const std::vector<Hook>& hooks) {
  const PageList pages = Build(id, count, hooks);
  _featureDialogDict[id] = pages.front();
  return pages;
}

void RegisterWithoutReplies(const std::string& id, int count, const std::vector<Hook>& hooks) {
  for (const Page& page : Register(id, count, hooks)) page->selection_list.clear();
}

// Registers a talk that asks whether the player joins. "KEY_0" is the whole talk, and "KEY_1" begins at the
// question. The next page answers a no. The one after it is passed to `join`, which continues with it.
void RegisterJoining(const std::string& key, const PageList& pages, size_t question, const char* no,
                     void (*join)(Person, Page)) {
  // With the question on page 7, page 8 is the refusal and page 9 the welcome.
  const Page refused = pages.at(question + 1), welcome = pages.at(question + 2);
  // Cuts the chain in two places. Otherwise the question would lead into the refusal without an
  // answer, and the refusal into the welcome with its rewards.
  pages[question]->_next_dialog = refused->_next_dialog = nullptr;
  pages[question]->selection_list = {
      FeatureSelection::CreateDelegateSelection("确定加入",
                                                [=](Person leader, Person) { join(leader, welcome); }),
      FeatureSelection::CreateDelegateSelection(no, [=](Person leader, Person) { Say(leader, refused); })};
  // The refusal has to stay last in the list for back() to find it.
  pages[question]->selection_list.back()->isWayOut = true;
  _featureDialogDict[key + "_0"] = pages.front();
  _featureDialogDict[key + "_1"] = pages[question];
}

// ---- The chains

// The code that shows this page stores the std::shared_ptr<HouseHireTask> in its `_addParams`.
void BuildCancelHire() {
  // One page is made here and kept in the dictionary, so the contract has to be set on it before
  // the player can confirm.
  const Page page = Stored("hire_cancel");
  // The page owns its answers, and they own this action. A shared pointer back to the page would
  // close a circle and keep it alive for good.
  const auto cancel = [self = std::weak_ptr(page)] {
    // The any_cast throws unless `_addParams` holds exactly this type of pointer.
    std::any_cast<std::shared_ptr<HouseHireTask>>(self.lock()->_addParams)->InterruptHire();
    CommonUIUtils::AddQuickMsg(Word("cancel_hire_finished"));
  };
  page->selection_list = {Costly(Option(Word("confirm_cancel"), cancel)), Option(Word("think_one_more_0"))};
  _featureDialogDict["cancel_hire"] = page;
}

// Whoever presses on meanwhile would begin the same talk again.
void GoToTheBeach() {
  // The lock lasts for the 0.3 seconds until the call below removes it; each lock needs its
  // removal.
  Hero().AddLockPlayerInput();
  Sequence().Wait(0.3f).Call(ShowSystem::instance, [] {
    Hero().RemoveLockPlayerInput();
    InGameManager::instance->WeatherMgr().SetTWeather(WeatherType::SUN_);  // else there is no sunset to see
    ShowSystem::instance->BeginShow("mainplot_tobeach");
    Story().AddMark("main_plot_0_finished");
  });
}

// Page numbers start at 0, so the hooks on pages 1 and 11 belong to the last pages of their
// chains.
void BuildFirstDays() {
  Register("main_plot_1", 2, {OnHide(1, GoToTheBeach)});
  Register("main_plot_2", 12,
           {OnShow(0, Mark("mainplot_01_finished")), OnShow(2, Gift("bin_shuang_ning_ning")),
            OnHide(11, Task("main_plot_1"))});
}

void BuildRiders() {
  // The question is page 7, so its mark is set as soon as it is shown, whatever the answer. The
  // job, the bonus and the task hang on pages 9 to 11, which only the welcome leads to.
  const PageList joining = Build(
      "knight_0", 12,
      {OnShow(7, Mark("has_knight_isjoin")), OnShow(9, Task("delivery_work")),
       OnShow(10, Bonus(100, "<color=yellow>获得后海骑士团入团奖励</color>")), OnHide(11, Task("knight_0"))});
  RegisterJoining("knight_0", joining, 7, "我再想想", [](Person captain, Page welcome) {
    // Without a vehicle the welcome isn't shown, so nothing on its pages happens and the mark
    // below isn't set.
    if (Player()->VechileCount() < 1)
      return Say(captain,
                 Stored("knight_0_failed", {ItemName(kCheapestVehicle),
                                            ItemConfig::GetData(kCheapestVehicle)->Reference_Price}));
    Say(captain, welcome);
    Story().AddMark("knight_00_finished");
  });
  // From here on a chain marks the step before it as finished, not itself: knight_1 sets the mark
  // of knight_0.
  Register("knight_1", 7, {OnShow(0, Mark("knight_0_finished"))});
  Register("knight_3", 10, {OnShow(0, Mark("knight_2_finished")), OnShow(1, Gift("an_quan_mao"))});
  RegisterWithoutReplies("knight_5", 8,
                         {OnShow(0, Mark("knight_4_finished")), OnShow(2, Gift("wai_mai_yuan_da_yi"))});
  RegisterWithoutReplies("knight_6", 5, {OnShow(0, Mark("knight_5_finished"))});
}

void BuildSales() {
  // The question is page 3, the refusal page 4 and the welcome page 5, so the bonus is paid as
  // soon as the welcome appears.
  const PageList joining = Build("gold_0", 8,
                                 {OnShow(3, Mark("has_mlr_isjoin")),
                                  OnShow(5, Bonus(150, "<color=yellow>得到了M.L.R的销售激励</color>")),
                                  OnHide(7, Task("gold_0"), Task("mlr_promotion"))});
  RegisterJoining("gold_0", joining, 3, "再想想", [](Person manager, Page welcome) {
    Say(manager, welcome);
    Story().AddMark("gold_00_finished");
  });
  Register("gold_1", 4, {OnShow(0, Mark("gold_0_finished"))});
  Register("gold_2", 5, {OnShow(3, Mark("gold_1_finished"))});
  // A mark on hiding the last page is set only when the talk has been read to its end, while the
  // gift comes at the start.
  Register("gold_3", 6, {OnShow(0, Gift("tan_pan_primary")), OnHide(5, Mark("gold_2_finished"))});
  Register("gold_4", 11, {OnHide(10, Mark("gold_3_finished"))});
  Register("gold_5", 9, {OnShow(3, Gift("xi_fu")), OnHide(8, Mark("gold_4_finished"))});
  Register("gold_6", 5, {OnHide(4, Mark("gold_5_finished"))});
  Register("gold_7", 15, {OnShow(13, Mark("gold_6_finished"))});
}

void BuildFarm() {
  Register("nature_0", 6,
           {OnShow(0, Mark("nature_00_finished")), OnShow(5, Gift("lian_dao")), OnHide(5, Task("nature_0"))});
  Register("nature_1", 6, {OnShow(5, Gift("fu_tou")), OnHide(5, Mark("nature_0_finished"))});
  Register("nature_2", 8, {OnShow(7, Gift("yu_gan")), OnHide(7, Mark("nature_1_finished"))});
  Register("nature_3", 12, {OnHide(11, Mark("nature_2_finished"))});
  // Both gifts of seeds are three pieces; the tree is one, the default number.
  Register("nature_4", 7,
           {OnShow(2, Gift("seed_tudou", 3), Gift("seed_lajiao", 3), Gift("tree_pinguo")),
            OnShow(6, Mark("nature_3_finished"))});
  Register("nature_5", 10, {OnShow(3, Gift("dq_tao_lin_zhu_lin")), OnShow(9, Mark("nature_4_finished"))});
}

void BuildDiving() {
  Register("wave_0", 9, {OnHide(8, Task("wave_0"))});
  Register("wave_1", 7,
           {OnShow(1, Gift("pu_tong_yang_qi_guan"), Gift("san_cha_ji")), OnHide(6, Mark("wave_finished_0"))});
  Register("wave_2", 20, {OnHide(19, Mark("wave_finished_1"))});
  // The arms go up when page 2 appears and have to be lowered when it closes, or both people would
  // keep the pose.
  Register("wave_3", 5,
           {OnShow(0, Mark("wave_finished_2")), OnShow(2, Cheer("hai_ge", SecondPawnState::Yahoo)),
            OnHide(2, Cheer("hai_ge", SecondPawnState::None)), OnShow(3, Task("wave_club"))});
}

void BuildBreeding() {
  Register("breed_1", 3, {OnHide(2, Mark("breed_finished_1"))});
  Register("breed_2", 12, {OnShow(9, Gift("nong_yong_jiao_ban_ji")), OnHide(11, Mark("breed_finished_2"))});
}

}  // namespace

// Builds all chains anew, so calling it again replaces pages whose hooks or answers were changed.
// The builders use different keys and can run in any order.
void FeatureDialogGroup::Init() {
  _featureDialogDict.clear();
  BuildCancelHire();
  BuildFirstDays();
  BuildRiders();
  BuildSales();
  BuildFarm();
  BuildDiving();
  BuildBreeding();
}

// Gives a null function for an unknown id, so test it before calling. The function holds the page
// itself and stays usable after Init has cleared the dictionary, but returns the same page object
// on each call.
FeatureDialogGroup::FeatureDialogFunc FeatureDialogGroup::GetFeatureDialogFunc(std::string_view id) {
  const auto found = _featureDialogDict.find(id);
  if (found == _featureDialogDict.end()) return nullptr;
  return [page = found->second] { return page; };
}

}  // namespace seaside
