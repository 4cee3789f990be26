/*
 * Runs one roll of the inspiration reels and reports how it went. The caller sets the scene, the
 * two counts and the callback, then ShowPanel resets the reels with them. When the reels have
 * scored, finishTotalRoll grades the count, shows an effect, and after a wait closes the panel,
 * adds progress and calls back.
 */
#include "player/panels/InspirationMachinePanel.h"

#include "characters/buffs/PawnBuffManager.h"
#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "engine/assets/Templates.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "player/PlayerController.h"
#include "player/growth/InspirationReels.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(InspirationMachinePanel);

// By scene.
constexpr std::array kTitles = {"有梦之夜", "读书思索", "灵机一动", "Eureka!", "身体律动", "白日梦"};
// Indexed by FinishTag, so the order must stay kNone, kEnough, kFull.
constexpr const char* kResults[] = {"Effect_NoneInspiration", "Effect_NeedInspiration",
                                    "Effect_MaxInspiration"};

}  // namespace

void InspirationMachinePanel::Init() {
  PhoneAppPanel::Init();
  _reels->Init();
  _reels->onScored.Add(this, [this] { finishTotalRoll(); });
}

void InspirationMachinePanel::ShowPanel() {
  PhoneAppPanel::ShowPanel();
  const bool isHappy = Player()->BuffMgr()->GetHasBuffHasTags("kai_xin");
  // At least 1, because the bar's fill is divided by it.
  const auto max = static_cast<float>(std::max(_maxInspirationCount, 1));
  guide_happy->SetActive(isHappy);
  // The happy buff passes a tenth of the maximum, but at least 1: 40 gives 4, and 5 gives 1
  // instead of 0.
  _reels->Reset(static_cast<InspirationScene>(_scene), _maxInspirationCount,
                isHappy ? std::max(Truncate(max * 0.1f), 1) : 0);
  fill_Need->SetFillAmount(static_cast<float>(_needInspirationCount) / max);
  txt_need->SetText(GText::GFormat("停住转动的符号，凑够{0}点即有所得", {_needInspirationCount}));
  txt_title->SetText(kTitles.at(static_cast<size_t>(_scene)));
}

void InspirationMachinePanel::finishTotalRoll() {
  const int count = _reels->ThisCount();
  const FinishTag tag = count >= _maxInspirationCount    ? kFull
                        : count >= _needInspirationCount ? kEnough
                                                         : kNone;
  const Ref<Object> effect = Templates::instance().Create(kResults[tag], node_effect);
  PlaySound(tag == kNone ? "failed_0" : "success_0", 0.9f);
  Sequence().Wait(2).Call(this, [this, effect, tag, count] {
    effect->Destroy();
    Close();
    // Only the points beyond the need count, and the difference can be negative: 7 with a need of
    // 10 passes -3.
    InGameManager::instance->InspirationTagMgr().AddProcess(count - _needInspirationCount);
    // The member is emptied before the call, so each callback runs once and may itself set a new
    // one.
    if (const OnFinisheRollFunc finish = std::exchange(_onFinishedRollFunc, nullptr)) finish(tag, count);
  });
}

void InspirationMachinePanel::Describe(Fields& fields) {
  PhoneAppPanel::Describe(fields);
  FIELDS(_reels, txt_title, txt_need, fill_Need, guide_happy, node_effect);
}

}  // namespace seaside
