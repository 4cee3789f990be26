#pragma once
#include "core/Singleton.h"
#include "engine/base/Event.h"
#include "engine/base/Vector.h"

#include <functional>
#include <string>
#include <string_view>

namespace seaside {

class BegItem;
class GSceneButton;
class Image;
class SceneItem;
struct Picture;

// The mouse or the first finger as a pointer into the world: where it is, what it does, what lies under it.
// What it does on the interface is heard here, too; ask Ui::IsPointerOver.
class MouseInputManager : public SingletonManager<MouseInputManager> {
 public:
  // A press of up to 0.2 s is a click. Longer ones are told in each frame, and are a long click in the end.
  Event<> onClick, onRightClick, onLongClick, onRightLongClick, onPress, onRightPress, onLongPress,
      onRightLongPress, onPressUp, onRightPressUp;

  float _lockInvokeClickTime = -1;  // seconds; only presses and releases below 0 count
  void LockInvokeClick(float setTime) { _lockInvokeClickTime = setTime; }

  Vec3 MouseUIPos() const { return Vec3(_mouse_ui_pos); }  // in the interface's world units
  Vec3 MouseWorldPos() const { return Vec3(_mouse_world_pos); }
  bool IsInPointerDown() const { return _left.isDown; }
  bool IsInRightPointerDown() const { return _right.isDown; }

  // What the pointer was on when it was last held on the world
  Ref<Object> ThisSelectItem() const { return _thisSelectItem; }
  void SetThisSelectItem(Ref<Object> object);
  Ref<SceneItem> ThisSelectFacility() const { return _thisSelectFacility; }  // that a licence may demolish
  Ref<GSceneButton> ThisSceneButton() const { return _thisSceneButton; }
  void SetThisSceneButton(Ref<GSceneButton> button);

  // A picture that follows the pointer, for one user at a time. `updateSpriteObjFunc` is called each frame.
  void BeginUseSpriteObj(std::string use_id, const Picture* sprite,
                         std::function<void(Ref<Object>)> updateSpriteObjFunc);
  // The picture of an item, green while `fits` and red otherwise.
  void BeginUseItemSprite(std::string use_id, const BegItem& item, std::function<bool()> fits);
  void EndUseSpriteObj(std::string_view use_id);  // nothing when another one uses it by now
  bool IsInUseSpriteObj() const { return !_this_use_sprite_obj_id.empty(); }
  void SetMouseSideSprite(const Picture* sprite);  // a small one beside the pointer, or none

  void Describe(Fields& fields) override;
  void OnFrame() override;

 private:
  struct Button {
    bool isDown = false;
    float seconds = 0;
  };
  void tickButton(int number, Button& button, const Event<>& click, const Event<>& longClick,
                  const Event<>& press, const Event<>& longPress, const Event<>& pressUp);
  Ref<Object> Pick();

  Vec2 _mouse_ui_pos, _mouse_world_pos;
  Button _left, _right;
  Ref<Object> _thisSelectItem;
  Ref<SceneItem> _thisSelectFacility;
  Ref<GSceneButton> _thisSceneButton;
  Ref<Image> _spriteObj, _mouseSideSpriteObj;
  std::string _this_use_sprite_obj_id;
  std::function<void(Ref<Object>)> _updateSpriteObjFunc;
};

}  // namespace seaside
