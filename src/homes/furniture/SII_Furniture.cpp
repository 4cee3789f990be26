/*
 * Says what happens when the player uses a console, workbench, clothes catalogue or bulletin
 * board, through option lists and panels. Using the console goes through two UseFurniture methods:
 * the base class charges the house's energy, then the override draws an outcome and starts timed
 * work, whose end brings the event and the change of mood. The other pieces charge no energy and
 * just lead to panels.
 */
#include "homes/furniture/SII_Furniture.h"

#include "characters/state/PlayerState.h"
#include "core/CommonOption.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/time/DurationEffectManager.h"
#include "dialog/FateManager.h"
#include "dialog/GameEventManager.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"
#include "homes/HouseState.h"
#include "homes/Uses.h"
#include "minigames/Card.h"
#include "tables/CardConfig.h"
#include "tables/EventConfig.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(SII_Furniture);
REGISTER_COMPONENT(SII_Gamebox);
REGISTER_COMPONENT(SII_WorkDesk);
REGISTER_COMPONENT(SII_ClothCompendium);
REGISTER_COMPONENT(SII_BulletinBoard);

struct Outcome {
  float below;  // the outcome of draws below this
  const char* eventId;
  float mood;  // the change, as a share of the maximum
  int gameSeconds;
  bool offersCards = false;
};
// Rows are tried in order, so `below` must rise. A draw of 0.55 fails 0.5 and passes 0.6, which
// gives gamebox_1. For even draws between 0 and 1 the chances are 50, 10, 20, 10 and 10 percent.
// The 2 catches whatever is left.
constexpr Outcome kOutcomes[] = {{0.5f, "gamebox_0", 0.3f, 1800},
                                 {0.6f, "gamebox_1", 0.3f, 1800, true},
                                 {0.8f, "gamebox_2", 0.3f, 1800},
                                 {0.9f, "gamebox_3", 1, 7200},
                                 {2, "gamebox_4", -0.05f, 7200}};

std::vector<std::shared_ptr<Card>> ThreeCards() {
  std::vector<std::string> ids;
  for (const std::string& id : CardConfig::GetKeys()) ids.push_back(id);
  std::vector<std::shared_ptr<Card>> cards(3);
  // Each card is drawn independently, so the same id can come up twice.
  for (std::shared_ptr<Card>& card : cards) {
    card = std::make_shared<Card>(Random::OneOf(ids));
    card->_hasBeenUnlocked = false;
  }
  return cards;
}

void EndPlaying(const Outcome& outcome, int mood) {
  const EventConfig& row = *EventConfig::GetData(outcome.eventId);
  // The number is shown without its sign, so the row's own wording has to tell a gain from a loss.
  const std::string text = GText::GFormat(row.Desc, {std::abs(mood)});
  const auto cheer = [mood] { Player()->_val_mood.AddVal(static_cast<float>(mood)); };
  // An ordinary outcome passes cheer to the event as its callback; the card panel is given none,
  // so there the mood changes straight away.
  if (!outcome.offersCards)
    return InGameManager::instance->GameEventMgr().AddGameEvent(
        GameEventManager::CreateDelegateEvent(row.Title, text, cheer));
  CommonUIUtils::ShowCardComprehendPanel(text, ThreeCards());
  cheer();
}

}  // namespace

bool SII_Furniture::UseFurniture() {
  // Furniture outside a HouseState is refused, like furniture in a house with too little energy.
  const Ref<HouseState> house = Host().GetAbove<HouseState>();
  if (house && house->SpendEnergy(_use_house_active)) return true;
  CommonUIUtils::AddQuickMsg("当前房屋能源值不足,无法使用该家具");
  return false;
}

void SII_Furniture::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  FIELDS(_use_house_active);
}

void SII_Gamebox::InitFunc() {
  SII_Furniture::InitFunc();
  _sceneInteractOptionList = {Costly(CommonOption(Word("play"), While(this, [this] { UseFurniture(); }))),
                              uses::Nothing(Word("not_play"))};
}

bool SII_Gamebox::UseFurniture() {
  if (!SII_Furniture::UseFurniture()) return false;
  const float draw = Random::Real();
  const Outcome& outcome =
      *std::ranges::find_if(kOutcomes, [draw](const Outcome& one) { return draw < one.below; });
  // Fixed when play begins: with a maximum of 100, 0.3 gives 30 and -0.05 gives -5. The lambda
  // below copies both values, as it has to outlive this call.
  const int mood = Truncate(outcome.mood * Player()->_val_mood.MaxVal());
  InGameManager::instance->DurationEffectMgr().BeginNewWork(outcome.gameSeconds,
                                                            [outcome, mood] { EndPlaying(outcome, mood); });
  return true;
}

void SII_WorkDesk::OnSceneInteractItemSeletetedUpdateOptions(Ref<PawnController>) {
  _sceneInteractOptionList = {{Word("make"), [] { CommonUIUtils::ShowMakeItemPanel(0); }},
                              {"锤炼", [] { UIManager::instance->ShowPanel(UIPanelIndex::HammerPanel); }},
                              {Word("dissolve"), [] { CommonUIUtils::ShowBreakDownItemPanel(0); }},
                              uses::Nothing(Word("exit"))};
}

void SII_ClothCompendium::InitFunc() {
  SceneInteractItem::InitFunc();
  _sceneInteractOptionList = {{"打开图鉴", OpenCompendium}};
  if (_showLeaveOption) _sceneInteractOptionList.push_back(uses::Nothing(Word("cancel")));
}

void SII_ClothCompendium::OpenCompendium() {
  UIManager::instance->ShowPanel(UIPanelIndex::ClothCompendiumPanel);
}

void SII_ClothCompendium::OnSceneInteractItemSelected(Ref<PawnController> pawn,
                                                      bool enableDirectInvokeOption) {
  // A copy, since the pawn's options are added on each click and would pile up in the member.
  std::vector<CommonOption> options = _sceneInteractOptionList;
  for (CommonOption& option : GetSceneItemCommonOptions(pawn)) options.push_back(std::move(option));
  // Skips the dialog if one option is left, which takes _showLeaveOption off and nothing from
  // GetSceneItemCommonOptions.
  if (!_showOptionsIfOnlyOneOption && options.size() == 1 && enableDirectInvokeOption)
    return options.front().optionCallback();
  CommonUIUtils::AddDownDialog(_displayName.empty() ? GetTxtName() : _displayName,
                               "想要翻阅收集到的所有服饰吗？", "", options,
                               "ClothCompendium_Greeting_" + std::to_string(UUID()), /*forceshow=*/true);
}

void SII_ClothCompendium::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  FIELDS(_displayName, _showLeaveOption);
}

void SII_BulletinBoard::OnSceneInteractItemSelected(Ref<PawnController>, bool) {
  FateManager& story = Story();
  // Set before the panel opens, so that the panel can already count on this mark.
  story.AddMark("mainplot_1_finished");  // whether or not somebody has sent the player here
  UIManager::instance->ShowPanel(UIPanelIndex::BulletinBoardPanel);
  story.AddMark("has_click_blackborad");
}

}  // namespace seaside
