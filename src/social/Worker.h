#pragma once
#include "core/ArchiveInterface.h"
#include "engine/scene/Component.h"

namespace seaside {

class PawnController;

// The role of a townsperson in the life of the town.
class Worker : public Component, public ArchiveInterface {
 public:
  virtual void Init(Ref<PawnController> pawn) { _ownerPawn = pawn; }
  virtual bool Running() const { return _running; }  // at work now
  virtual void SetRunning(bool running) { _running = running; }
  virtual void OnResetPos() {}  // it was put back to where it starts
  virtual void OnNewDay() {}    // each morning, before it goes out
  void updateDialog() {}        // what it has to say at this hour

  Ref<PawnController> OwnerPawn() const { return _ownerPawn; }

  Json ArchiveSave() override { return Json::MakeObject({{"empty", 1}}); }
  void ArchiveLoad(const Json&) override {}

 private:
  Ref<PawnController> _ownerPawn;
  bool _running = false;
};

}  // namespace seaside
