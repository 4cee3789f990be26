#include "ui/notices/RightDownPopPanel.h"

#include "characters/Pawn.h"
#include "core/Game.h"
#include "core/resources/ResourceManager.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "engine/ui/Rect.h"
#include "player/PlayerController.h"
#include "player/input/InputAxisManager.h"
#include "player/input/PhoneTouchManager.h"
#include "tasks/PlayerGuide.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/notices/RightDownPopCell.h"
#include "ui/panels/hud/BlackPanel.h"
#include "ui/panels/hud/MainScreenInteractPanel.h"

#include <algorithm>
#include <utility>

namespace seaside {

namespace {
REGISTER_COMPONENT(RightDownPopPanel);
constexpr float kNoticePause = 0.1f;  // seconds between two notices
constexpr float kNoticeGlide = 10;
constexpr float kNoticed = 1;  // seconds until the player has seen what a key would accept
// What notices leave in sight, and how far it reaches below the first one's upper edge, in canvas pixels
constexpr std::pair<const char*, float> kInstruments[] = {{UIPanelIndex::VehicleStatusPanel, 92},
                                                          {UIPanelIndex::DivingStatusPanel, 42}};

bool IsNoticeOver(const RightDownPopInfo& info) {
  return info._time <= 0 || (info._isAnswered && info._isAnswered());
}
}  // namespace

std::shared_ptr<RightDownPopInfo> RightDownPopPanel::AddPopInfo(std::string_view title, std::string_view desc,
                                                                const Picture* sprite, Handler onReceive,
                                                                Handler onRefuse, bool showTime,
                                                                float seconds,
                                                                RightDownPopInfo::RightDownPopType kind) {
  const auto info = std::make_shared<RightDownPopInfo>();
  info->_type = kind;
  info->_sprite = sprite;
  info->_title = title;
  info->_desc = desc;
  info->_on_refuse = std::move(onRefuse);
  info->_on_receive = std::move(onReceive);
  info->_time = seconds;
  info->_showTime = showTime;
  _allPopInfos.push_back(info);
  return info;
}

void RightDownPopPanel::RemoveCell(const std::shared_ptr<RightDownPopInfo>& info) {
  const auto found = std::find_if(_allPopCells.begin(), _allPopCells.end(),
                                  [&](const Ref<RightDownPopCell>& cell) { return cell->PopInfo() == info; });
  if (found == _allPopCells.end()) return;
  const Ref<RightDownPopCell> cell = *found;
  _allPopCells.erase(found);
  cell->DestroyMe();
}

Vec2 RightDownPopPanel::GetCellPos(int slot) const {
  float below = 0;
  for (const auto& [panel, depth] : kInstruments)
    if (UIManager::instance->GetPanelStatus(panel) == UIPanelStatus::OPEN) below = std::max(below, depth);
  return _pos_start + _pos_delta * static_cast<float>(slot) - Vec2(0, below);
}

float RightDownPopPanel::Depth() const {
  const int shown = _root_cell->IsActive() ? static_cast<int>(_allPopCells.size()) : 0;
  return shown ? Rect::Of(_allPopCells.back()->Host())->Size().y - GetCellPos(shown - 1).y : 0;
}

void RightDownPopPanel::OnFrame() {
  if (_allPopCells.empty()) _offer = nullptr;
  if (_allPopCells.empty() && _allPopInfos.empty()) return;
  // The card that tells a newcomer the keys stands where the notices do.
  const bool isBusy = UIManager::instance->PanelWithKeys() ||
                      PhoneTouchManager::instance->IsInPlaceItemMode() ||
                      PlayerGuidePanel::IsTeachingToWalk();
  _root_cell->SetActive(!isBusy);
  if (isBusy) _offer = nullptr;
  // Also while a panel hides them: a letter that is read there isn't announced again.
  for (size_t i = _allPopCells.size(); i-- > 0;)
    if (i < _allPopCells.size() && IsNoticeOver(*_allPopCells[i]->PopInfo()))
      RemoveCell(_allPopCells[i]->PopInfo());
  if (isBusy || UIManager::instance->GetPanel<BlackPanel>()->IsPlaying()) return;
  const float frame = Time::instance().RealFrame();
  _accTickTime += frame;
  if (_accTickTime >= kNoticePause) {
    _accTickTime = 0;
    ShowNext();
  }
  for (const Ref<RightDownPopCell>& cell : _allPopCells) cell->PopInfo()->_time -= frame;
  if (!_allPopCells.empty()) CheckKey();
  for (size_t i = 0; i < _allPopCells.size(); ++i) {
    Rect& rect = *Rect::Of(_allPopCells[i]->Host());
    rect.SetAnchoredPosition(
        Lerp(rect.AnchoredPosition(), GetCellPos(static_cast<int>(i)), Clamp01(frame * kNoticeGlide)));
  }
}

// The oldest that offers something has the key. A newer one doesn't take it away while the player reads. The
// key comes later than the notice: whoever closes a talk with it hasn't seen the offer yet.
void RightDownPopPanel::CheckKey() {
  Ref<RightDownPopCell> oldest;
  for (const Ref<RightDownPopCell>& cell : _allPopCells)
    if (cell->CanBeReceived()) oldest = cell;
  if (std::exchange(_offer, oldest) != oldest) _offeredFor = 0;
  _offeredFor += Time::instance().RealFrame();
  // A pad's "up" also swims, aims, moves what is in hand, and chooses among what is near. Whoever chooses may
  // press it once more when one of them has just left.
  const bool isNeeded = Hero().OwnerPawn()->IsInWater() || Hero().NeedsVertical() ||
                        UIManager::instance->GetPanel<MainScreenInteractPanel>()->CanChoose();
  _freeFor = isNeeded ? 0 : _freeFor + Time::instance().RealFrame();
  for (const Ref<RightDownPopCell>& cell : _allPopCells) cell->SetHasKey(cell == oldest && HasKey());
  // GetAxis alone would also hear a button held since before, as by a swimmer who comes up.
  if (HasKey() && Input::instance().IsAxisDown("TakeOffer") &&
      InputAxisManager::instance->GetAxis("TakeOffer", /*onlyOneUsed=*/true))
    oldest->Receive();
}

bool RightDownPopPanel::HasKey() const {
  const bool isFree = Input::instance().InUse() != Input::Device::Pad || _freeFor > kNoticed;
  return _offer && _offeredFor > kNoticed && isFree && !Hero().LockPlayerInput();
}

void RightDownPopPanel::ShowNext() {
  std::erase_if(_allPopInfos, [](const auto& info) { return IsNoticeOver(*info); });
  if (_allPopInfos.empty() || static_cast<int>(_allPopCells.size()) >= _maxCellNum) return;
  const std::shared_ptr<RightDownPopInfo> info = _allPopInfos.front();
  _allPopInfos.pop_front();
  if (info->_type == RightDownPopInfo::ITEM_) {
    const size_t same =
        std::erase_if(_allPopInfos, [&](const auto& other) { return other->_desc == info->_desc; });
    if (same > 0) info->_title = Format("{0} x{1}", {info->_title, static_cast<int>(same) + 1});
  }
  const Ref<Object> object = Resources().InstanceObj("RightDownPopCell", _root_cell);
  object->SetLocalScale({1, 1});
  if (!_allPopCells.empty())  // behind the older ones, whose key stands out above them
    object->SetSiblingIndex(_allPopCells.front()->Host().SiblingIndex());
  Rect::Of(*object)->SetAnchoredPosition(GetCellPos(static_cast<int>(_allPopCells.size())));
  const Ref<RightDownPopCell> cell = object->Get<RightDownPopCell>();
  cell->SetPopInfo(info);
  _allPopCells.insert(_allPopCells.begin(), cell);
  if (const Ref<AudioSource> notice = Host().Get<AudioSource>()) notice->Play();
}

void RightDownPopPanel::Describe(Fields& fields) {
  UIPanel::Describe(fields);
  FIELDS(_root_cell, _maxCellNum, _pos_start, _pos_delta);
  fields.Read("Shown", [this] { return static_cast<int>(_allPopCells.size()); });
  fields.Read("Waiting", [this] { return static_cast<int>(_allPopInfos.size()); });
}

}  // namespace seaside
