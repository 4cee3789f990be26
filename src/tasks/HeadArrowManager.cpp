/*
 * Keeps one arrow object for each id and moves it after its target. Creating and removing change
 * the list and then call UpdateShowStatus, which decides by the order of the list which arrow of a
 * target is shown. OnFrame first drops the arrows whose target or object is gone, then switches
 * the rest off during shows and card fights and moves them towards a place above the target.
 */
#include "tasks/HeadArrowManager.h"

#include "core/Game.h"
#include "core/resources/ResourceManager.h"
#include "dialog/HeadGuideManager.h"
#include "dialog/ShowSystem.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "farm/animals/AnimalTitleManager.h"
#include "minigames/CardFightSystem.h"
#include "player/PlayerController.h"
#include "world/effects/DialogCloud.h"

#include <algorithm>

namespace seaside {

namespace {
REGISTER_COMPONENT(HeadArrowManager);
constexpr float kFollowSpeed = 10;
// Relative to the arrow's position, so the lower edge of the picture is 0.38 above that position.
constexpr Box kArrow{{-0.18f, 0.38f}, {0.18f, 0.78f}};  // its picture
}  // namespace

void HeadArrowManager::CreateHeadArrow(const std::string& id, Ref<Object> target, int col_index) {
  if (!target || target.Get() == &Hero().Host()) return;
  if (GetHeadArrow(id)) return Log::Warning("already has head arrow : " + id);
  // An index outside _colorArr throws here, before the object is created.
  const Color color = _colorArr.at(static_cast<size_t>(col_index));
  const HeadArrowInst arrow{id, Resources().InstanceObj("HeadArrow", &Host()), target};
  arrow._headArrow->GetBelow<SpriteRenderer>()->SetTint(color);
  arrow._headArrow->SetPosition(target->Position() + arrow._offset);
  _allHeadArrowInstList.push_back(arrow);
  UpdateShowStatus();
}

// If the newest arrow of a target goes, UpdateShowStatus brings back the one before it.
void HeadArrowManager::RemoveHeadArrow(std::string_view id) {
  const auto found = std::ranges::find(_allHeadArrowInstList, id, &HeadArrowInst::_id);
  if (found == _allHeadArrowInstList.end()) return;
  Resources().DestoryInstanceObj(found->_headArrow);
  _allHeadArrowInstList.erase(found);
  UpdateShowStatus();
}

const HeadArrowInst* HeadArrowManager::GetHeadArrow(std::string_view id) const {
  const auto found = std::ranges::find(_allHeadArrowInstList, id, &HeadArrowInst::_id);
  return found == _allHeadArrowInstList.end() ? nullptr : &*found;
}

bool HeadArrowManager::PointsTo(const Object& target) const {
  return std::ranges::any_of(_allHeadArrowInstList,
                             [&](const HeadArrowInst& arrow) { return arrow._target.Get() == &target; });
}

void HeadArrowManager::UpdateShowStatus() {
  const auto end = _allHeadArrowInstList.end();
  for (auto arrow = _allHeadArrowInstList.begin(); arrow != end; ++arrow) {
    // Looks only at later entries: with the targets A, B, A the first arrow is hidden and the
    // other two are shown. The list must therefore stay in the order of creation.
    arrow->_isShow = std::ranges::find(arrow + 1, end, arrow->_target, &HeadArrowInst::_target) == end;
    if (arrow->_headArrow) arrow->_headArrow->SetActive(arrow->_isShow);
  }
}

void HeadArrowManager::OnFrame() {
  // Goes backwards, because RemoveHeadArrow erases the entry and only the later ones move up.
  // Afterwards each arrow has a target and an object, which the loop below uses without a check.
  for (size_t i = _allHeadArrowInstList.size(); i-- > 0;)
    if (const HeadArrowInst& arrow = _allHeadArrowInstList[i]; !arrow._target || !arrow._headArrow)
      RemoveHeadArrow(arrow._id);
  const bool isStaged = ShowSystem::instance->IsInShow() || CardFightSystem::instance->IsOnStage();
  const float step = Time::instance().Frame() * kFollowSpeed;
  for (const HeadArrowInst& arrow : _allHeadArrowInstList) {
    Object& object = *arrow._headArrow;
    object.SetActive(arrow._isShow && !isStaged);
    Vec3 place = arrow._target->Position() + arrow._offset;
    const Ref<DialogCloud> cloud = arrow._target->GetBelow<DialogCloud>();
    // Covers neither the speech bubble nor an animal's name.
    if (cloud && cloud->IsInShow()) place.y = std::max(place.y, cloud->Top());
    // The subtraction puts the lower edge of the picture level with the top of the name: a top at
    // 2 gives a place of at least 1.62.
    const Ref<AnimalTitleManager> names = AnimalTitleManager::instance;
    if (const Ref<AnimalTitle> name = names ? names->TitleOf(*arrow._target) : nullptr)
      place.y = std::max(place.y, name->Top() - kArrow.min.y);
    // Comes last, because the box that is tested must already be above the bubble and the name.
    if (const Ref<HeadGuideManager> hints = HeadGuideManager::instance)
      place.y += hints->RiseOver({kArrow.min + place, kArrow.max + place});
    object.SetPosition(Approach(object.Position(), place, step));
  }
}

void HeadArrowManager::Describe(Fields& fields) {
  FIELDS(_colorArr);
  fields.Read("count", [this] { return _allHeadArrowInstList.size(); });
}

}  // namespace seaside
