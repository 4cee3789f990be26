/*
 * Runs a series of rolls one after the other and reports the share that the first one filled.
 * BeginPlayInspiration stores the terms and opens the panel, whose result comes back to OnRolled,
 * which starts another roll or ends the series. `onFinished` also marks a series as under way, so
 * it must not be empty at the start.
 */
#include "player/growth/PlayInspirationManager.h"

#include "core/Game.h"
#include "dialog/FeatureDialogManager.h"
#include "engine/base/Log.h"
#include "engine/scene/Fields.h"
#include "player/PlayerController.h"
#include "player/panels/InspirationMachinePanel.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"

#include <algorithm>

namespace seaside {

namespace {
REGISTER_COMPONENT(PlayInspirationManager);
constexpr int kMostRolls = 3;
}  // namespace

void PlayInspirationManager::BeginPlayInspiration(InspirationScene scene, int needCount, int maxCount,
                                                  bool canAgain, PlayInspirationFunc onFinish,
                                                  std::shared_ptr<FeatureDialog> onAgain) {
  if (onFinished) return Log::Warning("a roll for inspiration is under way");
  thisScene = scene;
  need_count = needCount;
  // At least 1, because EndPlayInspiration divides by it.
  max_count = std::max(maxCount, 1);
  can_again = canAgain;
  onFinished = std::move(onFinish);
  onAgainDialog = std::move(onAgain);
  thisAccCount = accTime = 0;
  Roll();
}

void PlayInspirationManager::Roll() {
  CommonUIUtils::ShowInspirationMachinePanel(
      max_count, need_count, static_cast<int>(thisScene),
      [self = Ref(this)](int tag, int count) { self->OnRolled(tag, count); });
}

void PlayInspirationManager::OnRolled(int finishTag, int finishCount) {
  // A new level has opened the choice of a symbol, and what follows would lie below it.
  if (UIManager::instance->GetPanelStatus(UIPanelIndex::GetInspirationTagPanel) == UIPanelStatus::OPEN)
    return void(Sequence().Wait(0.1f).Call(this, [=, this] { OnRolled(finishTag, finishCount); }));
  // The wait above returns before this line, so a postponed result still counts as one roll. Later
  // rolls leave thisAccCount alone, and a full third roll fails 3 < 3 and ends the series.
  if (++accTime == 1) thisAccCount = finishCount;
  if (finishTag == InspirationMachinePanel::kFull && can_again && accTime < kMostRolls)
    WaitAndPlayAgain(0.5f);
  else
    EndPlayInspiration();
}

// With a dialogue page, waitTime is unused and the next roll starts when the page reports back,
// whatever its answer.
void PlayInspirationManager::WaitAndPlayAgain(float waitTime) {
  if (!onAgainDialog) return void(Sequence().Wait(waitTime).Call(this, [this] { Roll(); }));
  Dialogs().InvokeDownDialog(onAgainDialog, "自己", Player(), nullptr,
                             [self = Ref(this)](bool) { self->Roll(); });
}

void PlayInspirationManager::EndPlayInspiration() {
  // Emptied before the call, so that `finish` can begin a new series and a second end does
  // nothing. A first roll of 30 out of 40 gives 0.75.
  if (const PlayInspirationFunc finish = std::exchange(onFinished, nullptr))
    finish(static_cast<float>(thisAccCount) / static_cast<float>(max_count));
}

void PlayInspirationManager::Describe(Fields& fields) { FIELDS(can_again); }

}  // namespace seaside
