#pragma once
#include "farm/animals/AnimalPawn.h"
#include "farm/animals/ProduceTask.h"

namespace seaside {

class AnimalFeeder;
class AutoGetMilkMachine;
class SII_AnimalHome;

// A farm animal. It grows up, mates and gives birth; happy and well-fed animals do so faster. Its life
// continues while the player is elsewhere.
class BreedAnimalPawn : public AnimalPawn {
 public:
  static constexpr int kMatingRest = 172800;  // in game seconds

  void Init() override;

  // ---- Stages of life
  AnimalCycle ThisCycle() const { return _thisCycle; }
  void SetThisCycle(AnimalCycle cycle);
  float DayCountInThisCycle() const { return _dayCountInThisCycle; }
  void SetDayCountInThisCycle(float days);                 // can end the stage
  float GrowthRatio() const;                               // from 0.25 to 2.25
  void AddProduceTask(std::shared_ptr<ProduceTask> task);  // ignored if there is one with the same id
  std::shared_ptr<ProduceTask> GetProduceTask(std::string_view id) const;
  const std::string& DischargeObjId() const { return _dischargeObjId; }
  bool HasHome() const { return static_cast<bool>(_animalHome); }
  void FindAnimalHouse();

  void ChooseName();  // one that suits its sex, and that no other animal of the place has

  // ---- Mating
  const std::string& Variety() const { return _variety; }
  float MatingRatio() const { return _matingRatio; }
  int64_t SecondsSinceMating() const;
  Ref<BreedAnimalPawn> TMatingAnimal() const { return _matingAnimal; }
  bool UpdateFindingMatingAnimal();
  bool CanMakeLoveWithMatingAnimal(bool ignoresDistance) const;
  void MakeLoveWithMatingAnimal();

  // ---- The feeders and machines of its place
  bool FindAnimalFeeder_Baoshi();
  Ref<AnimalFeeder> TAnimalFeeder() const { return _animalFeeder; }
  bool CanAddBaoshi() const;  // the feeder contains food and is near
  void EatBaoshi();
  Ref<AutoGetMilkMachine> FindAutoGetMilkMachine() const;

  // ---- Texts and options for the player
  std::string GetCycleName() const;
  std::string GetInteractDesc() override;
  std::string GetBaseDetailed() const;
  std::string GetMoodDetailDesc() const;
  std::string GetDetailedDesc() const { return GetBaseDetailed() + GetMoodDetailDesc(); }
  std::optional<CommonOption> GetAnimalOption() override { return InteractOption(); }
  void OnInteract() override;
  void PutIntoBeg();

  float Speed() const override { return AnimalPawn::Speed() * (IsMature() ? 1 : 0.7f); }
  void OnNewDay() override;
  void OnNewHour() override;
  void OnNewMinute() override;
  void OnDead() override;
  void DescribeSave(SaveFields fields) override;
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;
  void OnFrame() override;

 protected:
  void OnGenerateBody() override;
  virtual void OnCycleUpdate() {}
  virtual std::vector<CommonOption> GetInteractSelections() { return {}; }

 private:
  void UpdateMood();
  std::vector<const char*> MoodReasons() const;  // the present reasons, as keys of AnimalHappyConfig
  std::string GetKindDesc() const;
  bool IsReadyToMate() const;
  bool Suits(const BreedAnimalPawn& mate) const;
  void MoveInto(Ref<SII_AnimalHome> home);
  std::shared_ptr<BegItem> AsItem();

  std::string _variety, _varietyTextName;
  AnimalCycle _thisCycle = AnimalCycle::CHILD_;
  float _dayCountInThisCycle = 0;
  int _afterDayCount = 5, _deadNeedHour = 120;
  float _starVal = 0;  // how well the animal was kept
  float _dischargeHour = 6, _giveBirthHour = 240;
  std::string _dischargeObjId;
  std::vector<std::shared_ptr<ProduceTask>> _allProduceTaskList;
  float _matingRatio = 0.6f;
  int _lastMatingTimeStamp = -10000000;
  int _hourToSleep = 21, _hourToGetup = 6;
  Ref<SII_AnimalHome> _animalHome;
  Ref<AnimalFeeder> _animalFeeder;
  Ref<BreedAnimalPawn> _matingAnimal;
};

}  // namespace seaside
