#pragma once
#include "core/time/G_Time.h"
#include "engine/draw/Curve.h"
#include "farm/PlantItem.h"

namespace seaside {

class DropItem;

// The lines of a tree's stage along which leaves, flowers and fruit hang. Positions are relative to the
// stage.
struct GenDropInfo {
  std::vector<std::vector<Vec2>> _edges;
  void Describe(Fields& fields);
};

// The template and the colours of the leaves, flowers or fruit.
struct DropConfig {
  std::string _drop_id;                      // an empty id means that the tree has none of these
  std::vector<Gradient> _col_gradient_list;  // the index is the season
  Vec2 size_range{0.9f, 1.1f};
  void Describe(Fields& fields);
};

class TreeItemBody : public LandItemBody {
 public:
  // Adjusts the numbers of leaves, flowers and fruit on this stage. The oldest are removed first.
  void SyncDrops(Object& stage, int stageIndex, int leaves, int fruits, int flowers);
  void ClearAllDrops();
  int FallFruits(int number);  // returns how many fell

  void Describe(Fields& fields) override;

 private:
  struct Drops {
    DropConfig config;
    std::vector<Ref<DropItem>> shown;
  };
  void Sync(Drops& drops, Object& stage, int stageIndex, int number);
  void Hang(Drops& drops, Object& stage, const std::vector<Vec2>& edge, float scale);

  std::vector<GenDropInfo> _genDropInfoList;  // the index is the stage
  Drops _leaves, _fruits, _flowers;
};

enum class TreeActionStatus { Normal, Shake, Deading };

// A plant that lives for years. It blooms and bears fruit by the season, drops the fruit when it is shaken,
// and gives wood when it is felled.
class TreeItem : public PlantItem {
 public:
  int FruitNumber() const { return _fruitNumber; }
  int FlowerNumber() const { return _flowerNumber; }
  int LeaveNumber() const { return _leaveNumber; }
  void GenFruit(int number);  // a negative number removes some
  void GenFlower(int number);
  void FallFruits(int number);
  void BeShake();
  TreeActionStatus ThisActionStatus() const { return _treeActionStatus; }
  void SetThisActionStatus(TreeActionStatus status);

  std::optional<CommonOption> GetPlantItemOption() override;
  void AddRipe(float hours) override;  // also heals the tree
  Ref<Animator> TAnimator() const override;
  void OnResponse(Ref<Object> enterObj, Vec3 collisionPoint) override;
  void OnDead() override;

  void DescribeSave(SaveFields fields) override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;

 protected:
  void InitFunc() override;
  void OnGenerateBody() override;
  void OnThisIndexUpdate() override;
  void DropYield(Vec3 at) override;

 private:
  Ref<TreeItemBody> Crown() const;
  int FullLeaves() const;  // the number on the present stage
  void onDayUpdate();
  void SyncDrops();
  void Shake();
  void PlayStatus();
  bool IsProtectedFrom(const Object& tool) const;
  void GenRewardItems();

  std::vector<int> _setLeaveNumberList;  // the index is the stage
  std::vector<Season> _reward_season_list;
  Season _flower_season = Season::SPRING_;
  int _fruitNumber = 0, _flowerNumber = 0, _leaveNumber = 0;
  TreeActionStatus _treeActionStatus = TreeActionStatus::Normal;
};

}  // namespace seaside
