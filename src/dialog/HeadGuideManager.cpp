/*
 * Picks one key hint at a time and keeps it placed over the player's head. In each late frame the
 * present hint is ticked, or a due one is sought if there is none; then its texts are set and its
 * place is worked out from their size. Story marks set elsewhere make a hint due, and doing the
 * action removes the mark. RiseOver lets other marks make way for the hint.
 */
#include "dialog/HeadGuideManager.h"

#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "dialog/FateManager.h"
#include "dialog/ShowSystem.h"
#include "engine/draw/TextRenderer.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "player/PlayerController.h"
#include "player/input/PhoneTouchManager.h"
#include "ui/MenuSide.h"
#include "ui/widgets/KeyCap.h"
#include "world/SceneEntrance.h"
#include "world/effects/DialogCloud.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(HeadGuideManager);

// Near the left edge, the tasks can be listed over the player's head. Then the hint is beside the player's
// legs, where it covers nobody's face.
constexpr float kFarFromHead = 1.2f;
constexpr Vec2 kBesideLegs{0.75f, -1.7f};
constexpr float kKey = 0.34f;         // the size of its picture
constexpr float kOverSpeech = 0.22f;  // above the player's speech bubble

// Whether the keys of the hints do anything.
bool IsFree() {
  const PhoneTouchManager& controls = *PhoneTouchManager::instance;
  return controls.IsShow() && !controls.IsInPlaceItemMode() && !Hero().LockPlayerInput();
}

// A press counts only while the controls are free, so a press during locked input doesn't use up a
// hint.
bool Presses(const char* axis) { return IsFree() && PhoneTouchManager::instance->GetAxisVal(axis) > 0; }

}  // namespace

// While the player does nothing, the mark alone decides whether the hint stays. The action ends
// the hint at once and takes one from its count; at 0, ShowFirstDue passes it over.
bool HeadGuide::Tick() {
  if (!_tick_func()) return Story().HasMark(_check_mark_id);
  Story().RemoveMark(_check_mark_id);
  --_lastInvokeTime;
  return false;
}

void HeadGuideManager::Init() {
  _thisHeadGuide = nullptr;
  // _thisHeadGuide points into this vector, so it is cleared before the list is replaced. The new
  // list also starts the counts afresh.
  _allHeadGuide = {
      {"in_entrance", "Scene", [] { return Hero().TEntrance() ? Hero().TEntrance()->Way() : std::string(); },
       [] { return Presses("Scene"); }},
      {"can_get_item", "PickUp", [] { return std::string("捡取"); }, [] { return Presses("PickUp"); }}};
}

void HeadGuideManager::OnLateFrame() {
  if (!InGameManager::instance || !InGameManager::instance->isInUse) return;
  if (!_thisHeadGuide)
    ShowFirstDue();
  else if (!_thisHeadGuide->Tick())
    _thisHeadGuide = nullptr;
  // A hint that was chosen stays chosen while the controls are locked; it is just hidden.
  _guide_obj->SetActive(_thisHeadGuide && IsFree());
  if (!_thisHeadGuide) return;
  for (const char* part : {"key", "_txt_key"}) _guide_obj->Child(part)->SetActive(KeyCap::AreShown());
  _txt_key->SetText(Input::instance().KeyFor(_thisHeadGuide->_axis));
  // The next door may lead elsewhere.
  _txt_name->SetText(GText::GetLocalizeText(_thisHeadGuide->_key_name()));
  // The body moves smoothly between the steps.
  Vec3 place = Hero().Host().Child("body")->Position() + _pos_offset;
  // Needs the new texts, as their width moves the centre. An outline from -0.5 to 1.5 has its
  // centre at 0.5, so the hint goes 0.5 to the left.
  place.x -= Outline({}).Center().x;  // the hint's middle is over the head
  const Ref<DialogCloud> cloud = Hero().Host().Child("dialog_cloud")->Get<DialogCloud>();
  if (cloud->IsInShow()) place.y = std::max(place.y, cloud->Top() + kOverSpeech);
  const float way = WayIntoView(Outline(place));
  // A way of 0.5 shifts the hint right by 0.5. At 1.5 it would be too far from the head, so it
  // goes beside the legs instead.
  place = place + Vec3(way > kFarFromHead ? kBesideLegs : Vec2(way, 0));
  _guide_obj->SetPosition(place);
}

// The key's position is its middle, the name's is its left end. With the key at 0 and a name at
// 0.3 that is 1.2 wide, the box runs from -0.17 to 1.5, or from 0.3 if keys are hidden.
Box HeadGuideManager::Outline(Vec2 place) const {
  const float name = _txt_name->Host().LocalPosition().x;
  const float begin = KeyCap::AreShown() ? _txt_key->Host().LocalPosition().x - kKey / 2 : name;
  const float end = name + _txt_name->Size().x;
  return {place + Vec2{begin, -kKey / 2}, place + Vec2{end, kKey / 2}};
}

// A hint with its top at 2.0 over a mark with its bottom at 1.7 gives 0.3.
float HeadGuideManager::RiseOver(const Box& mark) const {
  if (!_guide_obj->IsActive()) return 0;
  const Box shown = Outline(_guide_obj->Position());
  return shown.Overlaps(mark) ? shown.max.y - mark.min.y : 0;
}

void HeadGuideManager::ShowFirstDue() {
  if (ShowSystem::instance->IsInShow()) return;
  for (HeadGuide& guide : _allHeadGuide) {
    if (guide._lastInvokeTime < 1 || !Story().HasMark(guide._check_mark_id)) continue;
    _thisHeadGuide = &guide;
    return;
  }
}

void HeadGuideManager::Describe(Fields& fields) { FIELDS(_guide_obj, _txt_key, _txt_name, _pos_offset); }

}  // namespace seaside
