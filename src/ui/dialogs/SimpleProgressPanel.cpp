/*
 * Fills a bar from elapsed time or from a callback, and keeps it above an object in the world. A
 * Show call stores the source and the object, opens the panel and places the bar; each fixed step
 * then refills and moves it. The timed mode closes the panel once the bar is full, the callback
 * mode doesn't.
 */
#include "ui/dialogs/SimpleProgressPanel.h"

#include "core/time/ClockManager.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "engine/ui/Image.h"
#include "engine/ui/Ui.h"
#include "player/NCamera.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"

namespace seaside {

namespace {
REGISTER_COMPONENT(SimpleProgressPanel);
constexpr float kAbove = 2.05f;  // in units; above the head of a character
}  // namespace

void SimpleProgressPanel::ShowNormalProgress(Ref<Object> pos_obj, float set_time) {
  _progress._totalTime = set_time;
  _progress._thisTime = 0;
  _progress.wpos_obj = pos_obj;
  _progressType = TIME_;
  _progress.img_full->SetFillAmount(0);
  UIManager::instance->ShowPanel(UIPanelIndex::SimpleProgressPanel);
  // Without this the bar would stand at its old place until the next unpaused fixed step.
  updatePos();
}

void SimpleProgressPanel::ShowFuncProgress(Ref<Object> pos_obj, GetProgressValFunc func) {
  _progress.wpos_obj = pos_obj;
  // Called again in each unpaused step, so whatever it captures must live as long as the bar is
  // shown.
  _progressValFunc = std::move(func);
  _progressType = DELEGATE_;
  UIManager::instance->ShowPanel(UIPanelIndex::SimpleProgressPanel);
  updatePos();
}

// Goes from the world to a screen pixel, then to the panel's own coordinates. Without an object
// the bar stays where it is.
void SimpleProgressPanel::updatePos() {
  if (!_progress.wpos_obj) return;
  const Vec2 above = Vec2(_progress.wpos_obj->Position()) + Vec2{0, kAbove};
  const Vec2 pixel = NCamera::instance->Host().Get<Camera>()->ToScreen(above);
  _progress.root->SetLocalPosition(Vec3(Host().ToLocal(Ui::instance().FromScreen(pixel))));
}

void SimpleProgressPanel::OnFixedStep() {
  if (ClockManager::instance->PauseGame()) return;
  if (_progressType == DELEGATE_) {
    _progress.img_full->SetFillAmount(_progressValFunc());
  } else {
    _progress._thisTime += Time::kStep;
    // With a total of 2 seconds, the bar is a quarter full after 0.5.
    _progress.img_full->SetFillAmount(_progress._thisTime / _progress._totalTime);
    if (_progress._thisTime >= _progress._totalTime) Close();
  }
  updatePos();
}

void SimpleProgressPanel::Progress::Describe(Fields& fields) { FIELDS(root, img_back, img_full, img_frame); }

void SimpleProgressPanel::Describe(Fields& fields) {
  UIPanel::Describe(fields);
  FIELDS(_progress);
}

}  // namespace seaside
