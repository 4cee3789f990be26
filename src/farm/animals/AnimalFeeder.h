#pragma once
#include "farm/animals/AnimalPawn.h"
#include "world/objects/SceneInteractItem.h"

namespace seaside {

class TBeg;

// A thing of the farm with a small bag, which is saved with it and spills when it is taken away.
class FarmContainer : public SceneInteractItem {
 public:
  void OnRemovePlaced() override;
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;

 protected:
  FarmContainer(const char* begId, const char* saveKey) : _begId(begId), _saveKey(saveKey) {}
  void InitFunc() override;
  float Filling() const;  // the share of its places that are taken

  std::shared_ptr<TBeg> _beg;

 private:
  const char *_begId, *_saveKey;
  int _begCapacity = 4;
};

// Farm animals of some kinds come and eat what the player puts in.
class AnimalFeeder : public FarmContainer {
 public:
  AnimalFeeder() : FarmContainer("animalfeedbeg", "feed_beg") {}

  const std::shared_ptr<TBeg>& FeedBeg() const { return _beg; }
  bool CanFeedAnimal(AnimalType type) const;
  std::shared_ptr<BegItem> FirstFood() const;  // that fills a stomach
  bool CanAddBaoshi() const { return FirstFood() != nullptr; }
  virtual bool Takes(const BegItem& item) const;

  bool CanGet(Ref<PawnController> pawn) override;  // only an empty one
  bool CanMove(Ref<PawnController> pawn) override { return FarmContainer::CanGet(pawn); }
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;

 protected:
  void InitFunc() override;
  virtual void ShowFilling();

 private:
  std::vector<AnimalType> _feedAnimalTypeList;
  Ref<Object> _obj_food;  // seen while there is some
};

// The same for drinks. One sees how much is in it.
class AnimalWaterFeeder : public AnimalFeeder {
 public:
  bool Takes(const BegItem& item) const override;
  void Describe(Fields& fields) override;

 private:
  void ShowFilling() override { OnUpdateWaterSprite(); }
  void OnUpdateWaterSprite();

  Ref<Object> _obj_water;
  float _water_yscale_min = 0, _water_yscale_max = 1;
};

}  // namespace seaside
