#pragma once
#include "farm/animals/AnimalPawn.h"
#include "world/objects/SceneInteractItem.h"

namespace seaside {

class TBeg;

// A thing of the farm with a small bag, which is saved with it. The player can put it away once that is
// empty; if it goes in another way, the content drops.
class FarmContainer : public SceneInteractItem {
 public:
  bool IsEmpty() const override;
  void OnRemovePlaced() override;
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;

 protected:
  FarmContainer(const char* begId, const char* saveKey) : _begId(begId), _saveKey(saveKey) {}
  void InitFunc() override;
  float Filling() const;  // the share of used slots

  std::shared_ptr<TBeg> _beg;

 private:
  const char *_begId, *_saveKey;
  int _begCapacity = 4;
};

// A feeder. Some kinds of farm animals come to eat from it.
class AnimalFeeder : public FarmContainer {
 public:
  AnimalFeeder() : FarmContainer("animalfeedbeg", "feed_beg") {}

  const std::shared_ptr<TBeg>& FeedBeg() const { return _beg; }
  bool CanFeedAnimal(AnimalType type) const;
  std::shared_ptr<BegItem> FirstFood() const;  // the first item that is food for the animals
  bool CanAddBaoshi() const { return FirstFood() != nullptr; }
  virtual bool Takes(const BegItem& item) const;

  const char* GetRefusal(Ref<PawnController> pawn) override;
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;

 protected:
  void InitFunc() override;
  virtual void ShowFilling();
  // What a player is told who has nothing that fills an animal.
  virtual const char* Wish() const { return "这里放饲料和食物"; }

 private:
  std::vector<AnimalType> _feedAnimalTypeList;
  Ref<Object> _obj_food;  // shown while it contains food
};

// A drinker. It shows how much is left.
class AnimalWaterFeeder : public AnimalFeeder {
 public:
  bool Takes(const BegItem& item) const override;
  void Describe(Fields& fields) override;

 private:
  void ShowFilling() override { OnUpdateWaterSprite(); }
  const char* Wish() const override { return "这里放饮料，比如QuickMart的牛奶。光喝水填不饱肚子"; }
  void OnUpdateWaterSprite();

  Ref<Object> _obj_water;
  float _water_yscale_min = 0, _water_yscale_max = 1;
};

}  // namespace seaside
