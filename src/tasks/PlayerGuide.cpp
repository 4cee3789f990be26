#include "tasks/PlayerGuide.h"

#include "engine/scene/Fields.h"
#include "engine/ui/Groups.h"

#include <utility>

namespace seaside {

namespace {

constexpr float kFadeSeconds = 0.6f;

const ComponentType types[] = {ComponentType::Of<PlayerGuidePanel>("PlayerGuidePanel")};

}  // namespace

void PlayerGuide::OnInvoke() {
  if (std::exchange(_isInPlaying, true)) return;
  Host().Get<AlphaGroup>()->SetAlpha(0);
  Host().SetActive(true);
  FadeTo(1);
}

void PlayerGuide::OnEnd() {
  if (!std::exchange(_isInPlaying, false)) return;
  FadeTo(0);
  _fade.Wait(kFadeSeconds).Call(this, [this] { Host().SetActive(false); });
}

// In place of the last fade, whose end would hide a hint that has come back.
void PlayerGuide::FadeTo(float alpha) {
  const Ref<AlphaGroup> group = Host().Get<AlphaGroup>();
  _fade.Kill();
  _fade = Sequence();
  _fade.Tween(
      group, alpha, kFadeSeconds, [group] { return group->Alpha(); },
      [group](float now) { group->SetAlpha(now); });
}

void PlayerGuide::Describe(Fields& fields) {
  fields("_guideId", _guideId);
  fields.Read("IsInPlaying", [this] { return _isInPlaying; });
}

void PlayerGuidePanel::Init() {
  UIPanel::Init();
  _allPlayerGuideList = Host().AllBelow<PlayerGuide>(Inactive::Include);
}

void PlayerGuidePanel::ShowPanel() {
  UIPanel::ShowPanel();
  for (const Ref<PlayerGuide>& guide : _allPlayerGuideList) guide->Host().SetActive(guide->IsInPlaying());
}

}  // namespace seaside
