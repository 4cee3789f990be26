/*
 * Runs the timed tasks of a farm animal: droppings, starvation, birth, eggs and milk. Tick adds
 * the passed hours, weighted by Pace, and calls OnFinishTask when enough have gathered. The
 * concrete tasks read and change the animal through _ownerPawn, so it must be set before they
 * tick. Loading takes two steps: CreateProduceTaskById picks the class, then ArchiveLoad fills in
 * the values.
 */
#include "farm/animals/ProduceTask.h"

#include "core/GText.h"
#include "core/Game.h"
#include "core/resources/ResourceManager.h"
#include "engine/assets/Templates.h"
#include "engine/base/Lists.h"
#include "engine/base/Random.h"
#include "farm/Yield.h"
#include "farm/animals/BreedAnimalManager.h"
#include "farm/animals/LiveStockAnimalPawn.h"
#include "homes/Dust.h"
#include "items/bags/BegItem.h"
#include "ui/CommonUIUtils.h"
#include "world/BaseScene.h"
#include "world/GroundActiveSpace.h"

#include <algorithm>

namespace seaside {

namespace {

using enum AnimalCycle;
// GiveBirthTask runs in PRODUCE_ and moves the mother to AFTER_PRODUCE_. Eggs and milk list both
// stages, so a birth does not interrupt them.
const std::vector<AnimalCycle> kAlways{CHILD_, MATURE_, PRODUCE_, AFTER_PRODUCE_},
    kAsMother{PRODUCE_, AFTER_PRODUCE_};

}  // namespace

// The names must equal those returned by TypeId(), which ArchiveSave stores as "type_id". Another
// name gives a plain task that does nothing when its time is full.
std::shared_ptr<ProduceTask> ProduceTask::CreateProduceTaskById(std::string_view typeId) {
  if (typeId == "DischargeTask") return std::make_shared<DischargeTask>();
  if (typeId == "DeadTask") return std::make_shared<DeadTask>();
  if (typeId == "GiveBirthTask") return std::make_shared<GiveBirthTask>();
  if (typeId == "EggTask") return std::make_shared<EggTask>();
  if (typeId == "MilkTask") return std::make_shared<MilkTask>();
  return std::make_shared<ProduceTask>("", std::vector<AnimalCycle>(), 5.f);
}

// Tick does not ask this itself, so whoever ticks the task has to check the stage first.
bool ProduceTask::RunsIn(AnimalCycle cycle) const { return Contains(_needCycleList, cycle); }

void ProduceTask::Tick(float deltaHour) {
  // Pace can be negative, and the floor stops fed hours from being saved up. After 3 hungry and 4
  // fed hours DeadTask stands at 0, not -1, so starving takes the full time again.
  _accHour = std::max(_accHour + deltaHour * Pace(), 0.f);
  if (_accHour < _needHour) return;
  // Hours beyond the need are dropped, and one call finishes at most once: 12 hours at pace 1 with
  // a need of 5 act once and leave 0.
  _accHour = 0;
  OnFinishTask();
}

Json ProduceTask::ArchiveSave() {
  Json cycles = Json::MakeArray();
  // Stages are stored as numbers, so reordering AnimalCycle would change the meaning of existing
  // records.
  for (const AnimalCycle cycle : _needCycleList) cycles.Push(static_cast<int>(cycle));
  return Json::MakeObject({{"id", _id},
                           {"type_id", TypeId()},
                           {"need_hour", _needHour},
                           {"acc_hour", _accHour},
                           {"need_cycle_list", std::move(cycles)}});
}

void ProduceTask::ArchiveLoad(const Json& json) {
  _id = json.Get("id", _id.c_str());
  _needHour = json.Get("need_hour", _needHour);
  _accHour = json.Get("acc_hour", _accHour);
  // The constructor has already filled this list. Without clearing it, the loaded stages would be
  // added to the default ones.
  _needCycleList.clear();
  for (const Json& cycle : json["need_cycle_list"].Items())
    _needCycleList.push_back(static_cast<AnimalCycle>(cycle.AsInt()));
}

DischargeTask::DischargeTask(float needHour) : ProduceTask("discharge", kAlways, needHour) {}
float DischargeTask::Pace() const { return _ownerPawn->IsInSleep() ? 0 : 1; }

void DischargeTask::OnFinishTask() {
  const Ref<BaseScene> scene = _ownerPawn->Scene();
  if (!scene || !Templates::instance().Has(_ownerPawn->DischargeObjId())) return;
  constexpr size_t kMostHeaps = 200;  // in a place that nobody sweeps
  // The count has already restarted in Tick, so a full place is looked at again only after another
  // whole period.
  if (scene->Host().AllBelow<AnimalDischarge>().size() >= kMostHeaps) return;
  Vec2 point = _ownerPawn->Host().Position();
  Ref<GroundActiveSpace> ground;
  scene->GetPosInGroundActiveSpace(point, point, ground, 3);
  Resources().InstanceObj(_ownerPawn->DischargeObjId(), scene->Host())->SetPosition(Vec3(point));
}

DeadTask::DeadTask(float needHour) : ProduceTask("dead", kAlways, needHour) {}
// Sleep freezes the count where it is, even for a hungry animal.
float DeadTask::Pace() const { return _ownerPawn->IsInSleep() ? 0 : _ownerPawn->IsHungry() ? 1 : -1; }
void DeadTask::OnFinishTask() {
  _ownerPawn->SetIntBlood(_ownerPawn->IntBlood() - _ownerPawn->IntBloodCopy());
}

// With a ratio of 0.5, a need of 5 hours takes 10.
float GrowthTask::Pace() const { return _ownerPawn->GrowthRatio(); }

GiveBirthTask::GiveBirthTask(float needHour, std::string fatherId)
    : GrowthTask("givebirth", {PRODUCE_}, needHour), otherAnimalId(std::move(fatherId)) {}

void GiveBirthTask::OnFinishTask() {
  // The young takes the kind of either parent with about equal chance.
  const std::string& id = Random::Real() > 0.5f ? otherAnimalId : _ownerPawn->ReleventItemId();
  const Ref<BaseScene> scene = _ownerPawn->Scene();
  if (const Ref<BreedAnimalPawn> young =
          scene ? BreedAnimalManager::CreateAnimalById(id, scene->SceneId(), _ownerPawn->Host().Position())
                : nullptr)
    CommonUIUtils::AddQuickMsg(
        GText::GFormat("{0}有宝宝了，取名叫{1}", {_ownerPawn->AnimalName(), young->AnimalName()}), 6);
  // Happens even if no young could be made, for instance without a scene. The mother then leaves
  // the only stage in which this task runs.
  _ownerPawn->SetThisCycle(AFTER_PRODUCE_);
}

Json GiveBirthTask::ArchiveSave() {
  Json record = ProduceTask::ArchiveSave();
  record["other_animal_id"] = otherAnimalId;
  return record;
}

void GiveBirthTask::ArchiveLoad(const Json& json) {
  ProduceTask::ArchiveLoad(json);
  otherAnimalId = json.Get("other_animal_id", "");
}

EggTask::EggTask(float needHour) : GrowthTask("egg", kAsMother, needHour) {}

void EggTask::OnFinishTask() {
  // An owner that is not a ChickPawn yields nothing, though its count still restarts.
  const Ref<ChickPawn> hen = _ownerPawn->Host().Get<ChickPawn>();
  if (!hen) return;
  Yield::Drop(std::make_shared<BegItem>(hen->EggId()), hen->Host().Position(), Yield::kFarming);
  Yield::OfferFarmingTicket(hen->Host().Position() + Vec3(0, 0.6f));
}

MilkTask::MilkTask(float needHour) : GrowthTask("milk", kAsMother, needHour) {}

void MilkTask::OnFinishTask() {
  // Milk is not dropped like an egg; it gathers in the mother's own store.
  if (const Ref<LiveStockAnimalPawn> mother = _ownerPawn->Host().Get<LiveStockAnimalPawn>())
    mother->_val_milk.AddVal(1);
}

}  // namespace seaside
