#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Object.h"

#include <string_view>
#include <vector>

namespace seaside {

class CoinItem;
class PawnController;
class SceneInteractItem;
class TBeg;

// Lists the objects inside its trigger, in the order in which they entered.
class SceneDector : public Component {
 public:
  Event<Ref<Object>, bool> OnDectoredObjChanged;  // `true` if the object entered, `false` if it left

  virtual void OnEnterObj(Ref<Object> obj);
  virtual void OnExitObj(Ref<Object> obj);

  const std::vector<Ref<Object>>& DectectedObjList() const { return _dectectedObjList; }
  void TellAgain();  // reports all objects inside as if they had just entered
  bool CheckIsInDectected(Ref<Object> obj) const;
  std::vector<Ref<SceneInteractItem>> GetSceneInteractItems() const;  // those that the character can use now
  // A character whose controller sits on the object itself is listed twice.
  std::vector<Ref<PawnController>> GetPawnControllers() const;
  // The first one that can still be picked up, if possible one for which the bag has room.
  Ref<CoinItem> GetCoinItem(const TBeg* bag = nullptr) const;
  const std::vector<Ref<Object>>& DectorStallItem() const { return _dectorStallItem; }
  bool CheckHasDectedObjWithTag(std::string_view tag) const;

  void Describe(Fields& fields) override;
  void OnTriggerEnter(Collider& mine, Collider& other) override;
  void OnTriggerExit(Collider& mine, Collider& other) override;

 private:
  std::vector<Ref<Object>> _dectectedObjList;
  std::vector<Ref<Object>> _dectorStallItem;  // the ones with goods of a stall
};

}  // namespace seaside
