#pragma once
#include "social/roles/Worker.h"
#include "world/ScenePosPair.h"

namespace seaside {

class AH_Message;
class CommonBuyItem;

// The role of somebody without a job.
class Idler : public Worker {};

// The role of somebody with places of their own.
class SpecialWorker : public Worker {
 public:
  std::vector<ScenePosPair> _scenePosPairArr;
  void Describe(Fields& fields) override;
};

// The Christmas vendor, who swaps presents.
class ChirstmasMan : public Idler {
 public:
  std::vector<std::shared_ptr<CommonBuyItem>> _allSaleItemList;

  void Init(Ref<PawnController> pawn) override;
  void Describe(Fields& fields) override;

 private:
  void resolveSaleItemConfig();

  std::string _txt_saleitem_config;
};

// The guest of the Mid-Autumn festival.
class MidAutumnVisitor : public Idler {
 public:
  static bool IsSeasonActive();
  std::string GetGreeting() const;
};

// Has a present for whoever first speaks to him.
class Hujiaowangguan : public Worker {
 public:
  void OnFirstKnown() override;
};

// Gives away a tiger's head when the talk comes to it.
class Lin_Ke : public Idler {
 public:
  void Init(Ref<PawnController> pawn) override;
};

// The mayor, who finds a house by the sea for a popular newcomer.
class GaoZhenZhang : public Idler {
 public:
  void Init(Ref<PawnController> pawn) override;
  void OnNewDay() override;

 private:
  void onShowEnd(const AH_Message& message);
};

}  // namespace seaside
