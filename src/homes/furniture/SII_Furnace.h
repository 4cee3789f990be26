#pragma once
#include "world/objects/SceneInteractItem.h"

#include <memory>
#include <string_view>

namespace seaside {

class DialogCloud;
class TBeg;

// Something that burns fuel: an item's property "fuel" is the game minutes that one unit lasts.
class SII_Fire : public SceneInteractItem {
 public:
  const std::shared_ptr<TBeg>& FuelBeg() const { return _fuel_beg; }
  bool IsOnFire() const { return _isOnFire; }
  void SetIsOnFire(bool burns);
  virtual void minuteUpdate() = 0;

  void Describe(Fields& fields) override;

 protected:
  void InitFire(int fuelPlaces);

  std::shared_ptr<TBeg> _fuel_beg;

 private:
  Ref<Object> _obj_fire;
  bool _isOnFire = false;
};

// It burns for its own sake. Saves know neither its fire nor its fuel.
class SII_Bonfire : public SII_Fire {
 public:
  void minuteUpdate() override;
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;

 private:
  void InitFunc() override;
};

// Smelts a unit of ore in ten minutes of burning. Saves know what lies in it, but not how far it is.
class SII_Furnace : public SII_Fire {
 public:
  static const char* ProductOf(std::string_view oreId);  // none: it can't be smelted

  const std::shared_ptr<TBeg>& MaterialBeg() const { return _material_beg; }
  const std::shared_ptr<TBeg>& OutputBeg() const { return _output_beg; }
  float CoalProcess() const { return _coal_process; }  // of the present unit, 0 to 1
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
  Ref<DialogCloud> _dialogCloud;  // shows what waits; may be left out
  float _coal_process = 0, _speed_ratio = 1;
  std::shared_ptr<BegItem> _thisFuelItem;  // a copy of the unit that burns, whose "fuel" counts down
  int _lastTickTimeStamp = 0;              // game seconds
};

}  // namespace seaside
