#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Object.h"

#include <string_view>
#include <vector>

namespace seaside {

class CoinItem;
class PawnController;
class SceneInteractItem;

// Keeps what is inside its trigger, in the order in which it came.
class SceneDector : public Component {
 public:
  Event<Ref<Object>, bool> OnDectoredObjChanged;  // true: it came in

  virtual void OnEnterObj(Ref<Object> obj);
  virtual void OnExitObj(Ref<Object> obj);

  const std::vector<Ref<Object>>& DectectedObjList() const { return _dectectedObjList; }
  void TellAgain();  // of all that is inside, as if it had just come
  bool CheckIsInDectected(Ref<Object> obj) const;
  std::vector<Ref<SceneInteractItem>> GetSceneInteractItems() const;  // that its character can use now
  // Whoever carries the controller on the found object itself comes twice.
  std::vector<Ref<PawnController>> GetPawnControllers() const;
  Ref<CoinItem> GetCoinItem() const;  // the first that can still be picked up
  const std::vector<Ref<Object>>& DectorStallItem() const { return _dectorStallItem; }
  bool CheckHasDectedObjWithTag(std::string_view tag) const;

  void Describe(Fields& fields) override;
  void OnTriggerEnter(Collider& mine, Collider& other) override;
  void OnTriggerExit(Collider& mine, Collider& other) override;

 private:
  std::vector<Ref<Object>> _dectectedObjList;
  std::vector<Ref<Object>> _dectorStallItem;  // with goods of a stall on them
};

}  // namespace seaside
