#pragma once
#include "engine/base/Vector.h"
#include "world/buildings/SceneBuilding.h"

#include <string>
#include <vector>

namespace seaside {

class AH_Message;
class ColorSetter;
class SII_HoldPeople;
class Worker;

// A place where townspeople work: a shop, an office, a gym. It opens when they begin and closes when they
// stop.
class WorkPlace : public SceneBuilding {
 public:
  std::string _work_place_id;
  std::string _shopName;
  std::string _dontOpenDesc;  // the text for customers while it is closed
  bool _isOpen = true;
  std::vector<Ref<Worker>> _workerList;  // the townspeople who work here

  const std::string& WorkPlaceId() const { return _work_place_id; }
  const std::string& WorkPlaceName() const { return _shopName; }
  const std::string& DontOpenDesc() const { return _dontOpenDesc; }
  Vec3 WorkPlaceNormalPos() const;
  // The worker's seat or counter.
  Ref<SII_HoldPeople> WorkPlaceHoldItem() const { return _workPlaceHoldItem; }
  Ref<Worker> MainWorker() const { return _mainWorker; }  // none while nobody works
  void SetMainWorker(Ref<Worker> worker) { _mainWorker = worker; }
  bool IsOpen() const { return _isOpen; }
  void SetIsOpen(bool isOpen);
  // Tells a customer that it is closed, and when the main worker is there today.
  std::string ClosedNotice() const;

  void Init(Ref<BaseScene> scene) override;
  void ArchiveLoad(const Json& json) override;
  Json ArchiveSave() override;
  virtual void OnWorkerChangeWorkState(Ref<Worker> worker);
  virtual void dayUpdate() {}

  void Describe(Fields& fields) override;

 private:
  void onPawnSceneChanged(const AH_Message& message);

  Ref<Worker> _mainWorker;
  Ref<ColorSetter> _mainLight;  // on while the place is open; can be missing
  Ref<SII_HoldPeople> _workPlaceHoldItem;
  bool _useSetSOrder = false;  // whether the workers get a drawing order of their own
  int _setSOrder = 0;
  bool _alwaysOpen = false;
};

}  // namespace seaside
