/*
 * Plays a firework display as a list of steps, where a step names one or more child objects by
 * index, joined with underscores. PlayRandom makes up such a list and StartPlayFirework starts it,
 * showing the first step at once. OnFrame then moves on after random waits, and ShowStep ends the
 * display when the list runs out. SetIsInPlaying resets the progress and reports the start and end
 * as a town activity.
 */
#include "world/effects/FireWorkGenerator.h"

#include "core/Game.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "tasks/events/TownActivityManager.h"
#include "world/BaseScene.h"
#include "world/objects/SceneItemID.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(FireWorkGenerator);

constexpr int kFinaleUnit = 3;
constexpr float kShortestWait = 4, kLongestWait = 6;  // seconds
constexpr int kOver = 3 * 3600;                       // game seconds; longer than any display

}  // namespace

void FireWorkGenerator::PlayRandom(int number) {
  const int units = static_cast<int>(Host().Children().size());
  if (units == 0) return;
  std::vector<std::string> steps;
  for (int i = 0, before = -1; i < number; ++i) {
    const int drawn = Random::Int(0, units);
    // A repeated draw moves on to the next unit, so with two or more units no unit comes twice in
    // a row. With 4 units, drawing 3 after 3 gives 0.
    before = drawn == before ? (before + 1) % units : drawn;
    steps.push_back(std::to_string(before));
  }
  // The last two steps become one, joined by the finale unit: 1, 4, 2 turns into 1 and 4_2_3. A
  // display of one step stays as it is.
  if (steps.size() >= 2) {
    const std::string last = steps.back();
    steps.pop_back();
    steps.back() = Format("{0}_{1}_{2}", {steps.back(), last, kFinaleUnit});
  }
  StartPlayFirework(std::move(steps));
}

void FireWorkGenerator::StartPlayFirework(std::vector<std::string> steps) {
  // Ends the running display first, so that its town activity is removed before the new one is
  // added.
  if (_isInPlaying) SetIsInPlaying(false);
  _thisPlayFireworkUnitIdxList = std::move(steps);
  SetIsInPlaying(true);
  ShowStep();
}

void FireWorkGenerator::SetIsInPlaying(bool plays) {
  _isInPlaying = plays;
  _start = GameSeconds();
  _thisPlayUnitIdx = 0;
  _thisAccTime = 0;
  const Ref<TownActivityManager> activities = TownActivityManager::instance;
  const Ref<SceneItemID> spot = Host().Get<SceneItemID>();
  // Without the manager or an id the display still plays, just without a town activity.
  if (!activities || !spot) return;
  if (plays)
    activities->AddTownActivity(spot->ID(), spot->ID());
  else
    activities->RemoveTownActivity(spot->ID());
}

void FireWorkGenerator::OnFrame() {
  if (!_isInPlaying) return;
  if (GameSeconds() - _start > kOver) return SetIsInPlaying(false);  // the player has slept meanwhile
  _thisAccTime += Time::instance().Frame();
  // The limit is drawn in each frame, so no wait is shorter than 4 seconds, and most end well
  // before 6.
  if (_thisAccTime < Random::Real(kShortestWait, kLongestWait)) return;
  _thisAccTime = 0;
  ++_thisPlayUnitIdx;
  ShowStep();
}

void FireWorkGenerator::ShowStep() {
  // The display ends one wait after its last step, and an empty list ends at once.
  if (_thisPlayUnitIdx >= _thisPlayFireworkUnitIdxList.size()) return SetIsInPlaying(false);
  if (const Ref<BaseScene> place = Host().GetAbove<BaseScene>(); place && place->IsShow())
    PlaySound("firework_burst", 0.6f);
  const std::vector<Object*>& units = Host().Children();
  for (const std::string_view part : Split(_thisPlayFireworkUnitIdxList[_thisPlayUnitIdx], '_')) {
    int index = 0;
    ParseInt(part, index);
    // An index without a child is skipped, so a place with fewer than four units simply has no
    // finale unit.
    if (index < 0 || index >= std::ssize(units)) continue;
    Object& unit = *units[static_cast<size_t>(index)];
    unit.SetActive(false);  // particles begin anew when they become active
    unit.SetActive(true);
  }
}

void FireWorkGenerator::hideAllFirework() {
  for (Object* unit : Host().Children()) unit->SetActive(false);
}

void FireWorkGenerator::Describe(Fields& fields) {
  fields.Read("IsInPlaying", [this] { return _isInPlaying; });
  fields.Call("PlayRandom", [this](const Json& number) { PlayRandom(number.AsInt()); });
}

}  // namespace seaside
