#pragma once
#include "world/objects/SceneInteractItem.h"

#include <memory>
#include <string_view>

namespace seaside {

class DialogCloud;
class TBeg;

// A thing that burns fuel. An item's property "fuel" says for how many game minutes one unit burns. The save
// has the fuel, but not the fire.
class SII_Fire : public SceneInteractItem {
 public:
  const std::shared_ptr<TBeg>& FuelBeg() const { return _fuel_beg; }
  bool IsOnFire() const { return _isOnFire; }
  void SetIsOnFire(bool burns);
  virtual void minuteUpdate() = 0;

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;

 protected:
  void InitFire(int fuelPlaces);
  int PassedMinutes();  // since the last call; while time is skipped, the clock tells of several at once

  std::shared_ptr<TBeg> _fuel_beg;

 private:
  Ref<Object> _obj_fire;
  bool _isOnFire = false;
  int64_t _lastMinute = 0;
};

// A fire
class SII_Bonfire : public SII_Fire {
 public:
  void minuteUpdate() override;
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;

 private:
  void InitFunc() override;
};

// Smelts a unit of ore in ten minutes.
class SII_Furnace : public SII_Fire {
 public:
  static const char* ProductOf(std::string_view oreId);  // null if it can't be smelted

  const std::shared_ptr<TBeg>& MaterialBeg() const { return _material_beg; }
  const std::shared_ptr<TBeg>& OutputBeg() const { return _output_beg; }
  float CoalProcess() const { return _coal_process; }  // how much of the present unit is burnt, from 0 to 1
  void SetCoalProcess(float process) { _coal_process = process; }

  void minuteUpdate() override;
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
  void OnRemovePlaced() override;
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;

 private:
  void InitFunc() override;
  void BurnAMinute();
  void onGenerateOutput();
  void onUpdateDialogCloud();

  std::shared_ptr<TBeg> _material_beg, _output_beg;
  Ref<DialogCloud> _dialogCloud;  // shows the product that is ready; optional
  float _coal_process = 0, _speed_ratio = 1;
  std::shared_ptr<BegItem> _thisFuelItem;  // a copy of the burning unit; its "fuel" counts down
};

}  // namespace seaside
