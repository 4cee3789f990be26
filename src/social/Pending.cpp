/*
 * Gives the town's roles, their tasks and their dialog hooks neutral behaviour: a notification
 * does nothing, a question answers false or an empty value, and a role without data of its own
 * saves an empty Json. A caller can therefore invoke these hooks on a worker without asking first
 * which role it has. State is handled in few places: SetTWorkingState keeps the working state and
 * the running flag in step, GetBus resolves a stored id, and HasTag searches a dialog's tags.
 */
#include "engine/scene/Fields.h"
#include "social/BusDriverWorker.h"
#include "social/DeleveryMan.h"
#include "social/Idler.h"
#include "social/PeopleInteract.h"
#include "social/SimpleWorker.h"
#include "social/Town.h"
#include "social/roles/AQiang.h"
#include "social/roles/Posters.h"

namespace seaside {
using Item = std::shared_ptr<BegItem>;
void Worker::RenewHourLine(const std::string&, const std::string&, bool) {}
// False means that the role has not answered the gift. TakeGift then adds the friendliness and
// plays the general reply itself.
bool Worker::OnReceiveGift(const Item&, int) { return false; }
void Worker::OnBuyFromStall(Ref<VehicleBase>) {}
void SimpleWorker::Init(Ref<PawnController> pawn) { Worker::Init(pawn); }
// IN_WORK is the one state that passes true to SetRunning; any other state passes false. The state
// is stored first, so code reached through SetRunning already reads the new one. Change the state
// through this method, because a direct write to _workingState would leave the flag behind.
void SimpleWorker::SetTWorkingState(WorkingState state) {
  _workingState = state;
  SetRunning(state == WorkingState::IN_WORK);
}
void SimpleWorker::OnEndWork() {}
Ref<SII_HoldPeople> SimpleWorker::WorkPlaceHoldItem() const { return {}; }
ScenePosPair SimpleWorker::WorkPlaceHoldItemScenePosPair() const { return {}; }
ScenePosPair SimpleWorker::WorkScenePosPair() const { return {}; }
void SimpleWorker::Describe(Fields&) {}
// Looks the vehicle up by its id at each call, so the driver holds no reference to the bus here.
Ref<VehicleBase> BusDriverWorker::GetBus() const { return PawnManager::instance->GetVehilce(_busId); }
ScenePosPair BusDriverWorker::GetBusPos() const { return {}; }
ScenePosPair BusDriverWorker::GetEndStationPos() const { return {}; }
bool BusDriverWorker::ForceAllPassengerDownCar() { return true; }
std::optional<ScenePosPair> DeleveryMan::GetThisDeleveryTargetPos() const { return {}; }
bool DeleveryMan::CheckAndGetDeleveryOrder() { return false; }
bool DeleveryMan::CheckAndGetDeleveryItems() { return false; }
bool DeleveryMan::CheckHasDeleveryItems() const { return false; }
bool DeleveryMan::CheckFinishOrder() { return false; }
void ChirstmasMan::Init(Ref<PawnController>) {}
void ChirstmasMan::Describe(Fields&) {}
bool MidAutumnVisitor::IsSeasonActive() { return false; }
std::string MidAutumnVisitor::GetGreeting() const { return {}; }
void PeopleInteract::InitPeopleInteract() {}
std::string PeopleInteract::GetTxtName() { return {}; }
void PeopleInteract::OnSceneInteractItemSelected(Ref<PawnController>, bool) {}
std::vector<std::shared_ptr<FeatureSelection>> PeopleInteract::GetInteractOptions() { return {}; }
void PeopleInteract::InitFunc() {}
// Compares whole tags, with case: "gift" does not match "gift_big". An empty list gives false.
bool SocialManager::PlayerWishDialog::HasTag(std::string_view tag) const {
  return std::ranges::count(_tag_list, tag) > 0;
}
void SocialManager::PlayerWishDialog::OnInvoke() {}
Json SocialManager::PlayerWishDialog::ArchiveSave() { return {}; }
void SocialManager::PlayerWishDialog::ArchiveLoad(const Json&) {}
void Romance::Init(Worker&) {}
void Romance::OnMorning() {}
void Romance::OnHour() {}
void Romance::OnNight() {}
void Romance::OnLateNight() {}
bool Romance::OnReceiveGift(const Item&, int) { return false; }
void AQiang::Init(Ref<PawnController>) {}
void AQiang::ShowHairStylePanel() {}
void AQiang::OnFrame() {}
void AQiang::Describe(Fields&) {}
std::shared_ptr<HuangmenjiTask> LiuFang::ThisTask() const { return {}; }
void LiuFang::Init(Ref<PawnController>) {}
void LiuFang::onNewDay() {}
Json LiuFang::ArchiveSave() { return {}; }
void LiuFang::ArchiveLoad(const Json&) {}
void LiuFang::Describe(Fields&) {}
const OrderedMap<std::string, std::string> Fuyue::_guitar_name_dict;
std::shared_ptr<TownTask> Fuyue::ThisShowTask() const { return {}; }
Json Fuyue::ArchiveSave() { return {}; }
void Fuyue::ArchiveLoad(const Json&) {}
std::shared_ptr<TownTask> TangYuXin::ThisDinnerTask() const { return {}; }
void TangYuXin::OnBeginWork() {}
void TangYuXin::OnEndWork() {}
Json TangYuXin::ArchiveSave() { return {}; }
void TangYuXin::ArchiveLoad(const Json&) {}
}  // namespace seaside
