#include "core/InGameManager.h"
#include "dialog/SmallShowManager.h"
#include "world/objects/SceneInteractItem.h"

namespace seaside {

namespace {

// One of the town's cats: it likes to be stroked.
class Cat : public SceneInteractItem {
 protected:
  void InitFunc() override {
    SceneInteractItem::InitFunc();
    _sceneInteractOptionList = {{"撸猫", [cat = Ref<Object>(Host())] {
                                   if (cat) InGameManager::instance->SmallShowMgr().PlayShow("lu_mao", {cat});
                                 }}};
  }
};

REGISTER_COMPONENT(Cat);

}  // namespace
}  // namespace seaside
