#pragma once
#include "core/save/ArchiveInterface.h"
#include "engine/base/Ref.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class BreedAnimalPawn;

enum class AnimalCycle { CHILD_, MATURE_, PRODUCE_, AFTER_PRODUCE_ };

// Something that a farm animal produces or suffers regularly. The task counts hours during some stages of
// life, acts when the time is full, and starts again.
class ProduceTask : public ArchiveInterface {
 public:
  ProduceTask(std::string id, std::vector<AnimalCycle> cycles, float needHour)
      : _id(std::move(id)), _needCycleList(std::move(cycles)), _needHour(needHour) {}
  // For loading a record.
  static std::shared_ptr<ProduceTask> CreateProduceTaskById(std::string_view typeId);

  Ref<BreedAnimalPawn> _ownerPawn;
  bool _needBeRemoved = false;

  const std::string& Id() const { return _id; }
  bool RunsIn(AnimalCycle cycle) const;
  float LastHour() const { return _needHour - _accHour; }
  void Tick(float deltaHour);

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 protected:
  virtual const char* TypeId() const { return "ProduceTask"; }
  virtual float Pace() const { return 1; }  // how much one hour counts
  virtual void OnFinishTask() {}

 private:
  std::string _id;
  std::vector<AnimalCycle> _needCycleList;
  float _needHour, _accHour = 0;
};

// The animal leaves droppings.
class DischargeTask : public ProduceTask {
 public:
  explicit DischargeTask(float needHour = 5);

 private:
  const char* TypeId() const override { return "DischargeTask"; }
  float Pace() const override;
  void OnFinishTask() override;
};

// The animal starves. Hungry hours count up, others count down.
class DeadTask : public ProduceTask {
 public:
  explicit DeadTask(float needHour = 5);

 private:
  const char* TypeId() const override { return "DeadTask"; }
  float Pace() const override;
  void OnFinishTask() override;
};

// A task that runs faster for animals in good condition.
class GrowthTask : public ProduceTask {
 protected:
  using ProduceTask::ProduceTask;
  float Pace() const override;
};

class GiveBirthTask : public GrowthTask {
 public:
  explicit GiveBirthTask(float needHour = 5, std::string fatherId = "");
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  const char* TypeId() const override { return "GiveBirthTask"; }
  void OnFinishTask() override;

  std::string otherAnimalId;
};

class EggTask : public GrowthTask {
 public:
  explicit EggTask(float needHour = 5);

 private:
  const char* TypeId() const override { return "EggTask"; }
  void OnFinishTask() override;
};

class MilkTask : public GrowthTask {
 public:
  explicit MilkTask(float needHour = 5);

 private:
  const char* TypeId() const override { return "MilkTask"; }
  void OnFinishTask() override;
};

}  // namespace seaside
