#include "core/Game.h"
#include "economy/shops/WorkPlace.h"
#include "social/roles/Worker.h"
#include "ui/CommonUIUtils.h"
#include "world/objects/SceneInteractItem.h"

#include <algorithm>

namespace seaside {

namespace {

// The counter of a place to which the door is open when nobody works there. Then it says when somebody does.
class EmptyCounter : public SceneInteractItem {
 public:
  bool CanInteracted(Ref<PawnController> pawn) override {
    const auto works = [](const Ref<Worker>& one) { return one && one->Running(); };
    const Ref<WorkPlace> place = Place();
    return place && std::ranges::none_of(place->_workerList, works) && SceneInteractItem::CanInteracted(pawn);
  }
  void OnSceneInteractItemSelected(Ref<PawnController>, bool) override {
    CommonUIUtils::AddDownDialog(Place()->WorkPlaceName(), Place()->ClosedNotice());
  }

 private:
  Ref<WorkPlace> Place() const { return Host().GetAbove<WorkPlace>(); }
};

REGISTER_COMPONENT(EmptyCounter);

}  // namespace
}  // namespace seaside
