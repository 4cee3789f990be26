#pragma once
#include "social/roles/Worker.h"
#include "world/ScenePosPair.h"

namespace seaside {

class AH_Message;
class CommonBuyItem;

// The role of a townsperson without a job.
class Idler : public Worker {};

// The role of a townsperson with favourite places.
class SpecialWorker : public Worker {
 public:
  std::vector<ScenePosPair> _scenePosPairArr;
  void Describe(Fields& fields) override;
};

// The Christmas vendor, who exchanges presents.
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

// Gives a present to the player at their first talk.
class Hujiaowangguan : public Worker {
 public:
  void OnFirstKnown() override;
};

// Gives a tiger's head away when it is mentioned in a talk.
class Lin_Ke : public Idler {
 public:
  void Init(Ref<PawnController> pawn) override;
};

// The mayor. He finds a house by the sea for a player who has become popular.
class GaoZhenZhang : public Idler {
 public:
  void Init(Ref<PawnController> pawn) override;
  void OnNewDay() override;

 private:
  void onShowEnd(const AH_Message& message);
};

}  // namespace seaside
