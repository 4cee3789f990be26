#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Object.h"

#include <string_view>
#include <vector>

namespace seaside {

class SceneInteractItem;

// Keeps what is inside its trigger, in the order in which it came.
class SceneDector : public Component {
 public:
  Event<Ref<Object>, bool> OnDectoredObjChanged;  // true: it came in

  virtual void OnEnterObj(Ref<Object> obj);
  virtual void OnExitObj(Ref<Object> obj);
  bool CheckIsInDectected(Ref<Object> obj) const;
  std::vector<Ref<SceneInteractItem>> GetSceneInteractItems() const;  // that its character can use now
  bool CheckHasDectedObjWithTag(std::string_view tag) const;

  void Describe(Fields& fields) override;
  void OnTriggerEnter(Collider& mine, Collider& other) override;
  void OnTriggerExit(Collider& mine, Collider& other) override;

 private:
  std::vector<Ref<Object>> _dectectedObjList;
};

}  // namespace seaside
