#include "ui/notices/QuickMsgPanel.h"

#include "characters/PawnManager.h"
#include "core/Game.h"
#include "core/resources/ResourceManager.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Rect.h"
#include "minigames/CardFightSystem.h"
#include "player/PlayerController.h"
#include "ui/MenuSide.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/notices/MsgCell.h"
#include "ui/notices/RightDownPopPanel.h"

#include <algorithm>

namespace seaside {

namespace {
REGISTER_COMPONENT(QuickMsgPanel);
// Seconds between two messages. Over a window there is room for one: it can be read before the next one of
// the same press comes, but the answer to a later press doesn't wait for that.
constexpr float kToastPause = 0.1f, kPauseOverWindow = 0.3f, kReadingPause = 1.5f;
}  // namespace

void QuickMsgPanel::AddMsg(std::string_view text, float seconds, const Picture* sprite) {
  _allMsgInfoList.push_back({std::string(text), seconds, sprite, Time::instance().RealNow()});
}

void QuickMsgPanel::OnFrame() {
  const float frame = Time::instance().RealFrame();
  _acc_tick_time += frame;
  if (!_allMsgInfoList.empty() && _acc_tick_time > Pause()) {
    _acc_tick_time = 0;
    ShowNext();
  }
  if (_allShowedMsgCellList.empty()) return;
  Vec2 place = Anchor();
  const float ceiling = Ceiling();
  for (const Ref<MsgCell>& cell : _allShowedMsgCellList) {
    Rect& rect = *Rect::Of(cell->Host());
    rect.SetAnchoredPosition(Lerp(rect.AnchoredPosition(), place, Clamp01(frame * _speed)));
    place.y += rect.Size().y;
    if (place.y > ceiling + 1 && cell != _allShowedMsgCellList.front()) cell->Fade();
  }
}

float QuickMsgPanel::Pause() const {
  if (!IsOverWindow()) return kToastPause;
  const bool isSamePress = _allMsgInfoList.back()._cameAt - _shownCameAt < kPauseOverWindow;
  return isSamePress ? kReadingPause : kPauseOverWindow;
}

// Over a window they stay at the lower edge of the screen. Elsewhere many at once sink until all have room.
Vec2 QuickMsgPanel::Anchor() const {
  const float lowest = _margin - Rect::Of(Host())->Size().y / 2;
  if (IsOverWindow()) return {_anchorPos.x, lowest};
  if (CardFightSystem::instance && CardFightSystem::instance->IsOnStage()) return _anchorOnStage;
  float place = Ceiling();
  for (const Ref<MsgCell>& cell : _allShowedMsgCellList) place -= Rect::Of(cell->Host())->Size().y;
  return {_anchorPos.x, std::clamp(place, lowest, std::max(_anchorPos.y, AboveThePlayer()))};
}

// Where the view shows what lies below, as while fishing, the player stands in its upper half.
float QuickMsgPanel::AboveThePlayer() const {
  const Ref<PlayerController> hero =
      PawnManager::instance ? PawnManager::instance->MainController() : nullptr;
  if (!hero || !Camera::Main()) return _anchorPos.y;
  return Host().ToLocal(OnScreen(*hero).max).y + _margin;
}

// What rises above it makes room: the notices and most of a window stay free.
float QuickMsgPanel::Ceiling() const {
  const float top = Rect::Of(Host())->Size().y / 2;
  if (IsOverWindow()) return _heightOverWindow - top;
  if (!UIManager::instance) return top;
  return top - UIManager::instance->GetPanel<RightDownPopPanel>()->Depth();
}

bool QuickMsgPanel::IsOverWindow() const {
  const Ref<UIPanel> front = UIManager::instance ? UIManager::instance->PanelWithKeys() : nullptr;
  return front && front->Host().Child("window");
}

// The same text several times in a row is said once.
void QuickMsgPanel::ShowNext() {
  const MsgInfo info = std::move(_allMsgInfoList.front());
  do _allMsgInfoList.pop_front();
  while (!_allMsgInfoList.empty() && _allMsgInfoList.front()._msgVal == info._msgVal);
  _shownCameAt = info._cameAt;
  ShowMsg(info);
}

void QuickMsgPanel::ShowMsg(const MsgInfo& info) {
  // The newest one is renewed if it says the same.
  if (!_allShowedMsgCellList.empty() && _allShowedMsgCellList.front()->MsgVal() == info._msgVal)
    Remove(_allShowedMsgCellList.front());
  ResourceManager& resources = Resources();
  const Ref<Object> object = resources.InstanceObj(info._sprite ? "MsgItemCell" : "MsgCell", Host());
  object->SetLocalScale({1, 1});
  Rect::Of(*object)->SetAnchoredPosition(Anchor());
  const Ref<MsgCell> cell = object->Get<MsgCell>();
  _allShowedMsgCellList.insert(_allShowedMsgCellList.begin(), cell);
  cell->PlayMsg(info._msgVal, info._time, info._sprite);
  const std::vector<Ref<Layout>> layouts = object->AllBelow<Layout>();
  for (size_t i = layouts.size(); i-- > 0;) layouts[i]->Arrange();  // around the new text, from inside out
  cell->onGone.Set(this, [this, cell] { Remove(cell); });
}

void QuickMsgPanel::Remove(Ref<MsgCell> cell) {
  std::erase(_allShowedMsgCellList, cell);
  Resources().DestoryInstanceObj(cell->Host());
}

void QuickMsgPanel::Describe(Fields& fields) {
  UIPanel::Describe(fields);
  FIELDS(_anchorPos, _anchorOnStage, _margin, _heightOverWindow, _speed);
  fields.Read("Shown", [this] { return static_cast<int>(_allShowedMsgCellList.size()); });
  fields.Read("Newest", [this] {
    return _allShowedMsgCellList.empty() ? std::string() : _allShowedMsgCellList.front()->MsgVal();
  });
}

}  // namespace seaside
