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

// The mouse, or a finger, as a pointer into the world: its position, its buttons, and the object under it. A
// press that began on the interface isn't reported here, even if what was pressed has gone when it ends. One
// that began in the world may end on the interface: ask Ui::PointsAtWorld to leave that out.
class MouseInputManager : public SingletonManager<MouseInputManager> {
 public:
  // A press of up to 0.2 s is a click. A longer one is reported in each frame, and is a long click when it
  // ends.
  Event<> onClick, onRightClick, onLongClick, onRightLongClick, onPress, onRightPress, onLongPress,
      onRightLongPress, onPressUp, onRightPressUp;

  Vec3 MouseUIPos() const { return Vec3(_mouse_ui_pos); }  // in the interface's world units
  Vec3 MouseWorldPos() const { return Vec3(_mouse_world_pos); }
  bool IsInPointerDown() const { return _left.isDown; }
  bool IsInRightPointerDown() const { return _right.isDown; }

  // The object under the pointer when it was last pressed in the world
  Ref<Object> ThisSelectItem() const { return _thisSelectItem; }
  void SetThisSelectItem(Ref<Object> object);
  Ref<Object> PressedItem() const { return _pressedItem; }  // the furniture on which the press has begun
  Vec2 PressedPixel() const { return _pressedPixel; }
  // The facility that the demolition licence covers.
  Ref<SceneItem> ThisSelectFacility() const { return _thisSelectFacility; }
  Ref<GSceneButton> ThisSceneButton() const { return _thisSceneButton; }
  void SetThisSceneButton(Ref<GSceneButton> button);

  // Shows a picture at the pointer, for one user at a time. `updateSpriteObjFunc` is called each frame.
  void BeginUseSpriteObj(std::string use_id, const Picture* sprite,
                         std::function<void(Ref<Object>)> updateSpriteObjFunc);
  // Shows an item's picture, green if `fits` is set and red otherwise.
  void BeginUseItemSprite(std::string use_id, const BegItem& item, std::function<bool()> fits);
  void EndUseSpriteObj(std::string_view use_id);  // does nothing if another user has replaced the picture
  bool IsInUseSpriteObj() const { return !_this_use_sprite_obj_id.empty(); }
  void SetMouseSideSprite(const Picture* sprite);  // a small picture beside the pointer; null removes it
  bool HasMouseSideSprite() const;                 // the player carries something from one place to another

  void Describe(Fields& fields) override;
  void OnFrame() override;

 private:
  struct Button {
    bool isDown = false, isInWorld = false;
    float seconds = 0;
  };
  void tickButton(int number, Button& button, const Event<>& click, const Event<>& longClick,
                  const Event<>& press, const Event<>& longPress, const Event<>& pressUp);
  Ref<Object> Pick(bool isToMove = false);
  void ShowCursor(const Ref<Object>& under);

  Vec2 _mouse_ui_pos, _mouse_world_pos, _pressedPixel;
  Button _left, _right;
  Ref<Object> _thisSelectItem, _pressedItem;
  int _pickedWorth = 0;  // how well the thing that was picked last answers a click
  Ref<SceneItem> _thisSelectFacility;
  Ref<GSceneButton> _thisSceneButton;
  Ref<Image> _spriteObj, _mouseSideSpriteObj;
  std::string _this_use_sprite_obj_id;
  std::function<void(Ref<Object>)> _updateSpriteObjFunc;
};

}  // namespace seaside
