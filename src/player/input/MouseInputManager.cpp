#include "player/input/MouseInputManager.h"

#include "characters/PawnManager.h"
#include "core/Game.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "engine/ui/Image.h"
#include "engine/ui/Ui.h"
#include "farm/animals/AnimalItemBody.h"
#include "farm/animals/AnimalPawn.h"
#include "homes/Dust.h"
#include "items/bags/BegItem.h"
#include "player/PlayerController.h"
#include "player/input/CursorManager.h"
#include "player/input/PhoneTouchManager.h"
#include "player/placing/PlaceItemCollider.h"
#include "social/PeopleInteract.h"
#include "tables/ItemConfig.h"
#include "tasks/events/HiddenThings.h"
#include "ui/widgets/GSceneButton.h"
#include "world/SceneEntrance.h"
#include "world/objects/ClickableItem.h"
#include "world/objects/CoinItem.h"
#include "world/vehicles/VehicleBase.h"

#include <algorithm>
#include <tuple>
#include <utility>

namespace seaside {

namespace {
REGISTER_COMPONENT(MouseInputManager);
constexpr float kClick = 0.2f + 1e-4f;  // seconds; frames don't add up exactly

constexpr Color kCanPlace{0.7f, 1, 0.7f, 0.9f}, kCantPlace{1, 0.55f, 0.55f, 0.7f};

void ShowPicture(const Ref<Image>& image, const Picture* picture) {
  image->SetSprite(picture);
  if (picture) image->GetRect().SetSize(picture->size);
  image->Host().SetActive(picture != nullptr);
}

bool IsDrawnAt(const SceneItem& item, Vec2 point) {
  return std::ranges::any_of(
      item.Host().AllBelow<SpriteRenderer>(),
      [point](const Ref<SpriteRenderer>& sprite) { return sprite->Bounds().Contains(point); });
}
}  // namespace

void MouseInputManager::OnFrame() {
  // With several fingers down, this is the position of the one that is the pointer, also after it was lifted.
  const Vec2 pixel = Input::instance().Pointer();
  _mouse_ui_pos = Ui::instance().FromScreen(pixel);
  if (const Ref<Camera> camera = Camera::Main()) _mouse_world_pos = camera->FromScreen(pixel);
  const Ref<Object> selected = Ui::instance().SelectedByKeys();
  if (_mouseSideSpriteObj)
    _mouseSideSpriteObj->Host().SetPosition(selected ? Vec2(selected->Position()) : _mouse_ui_pos);

  tickButton(0, _left, onClick, onLongClick, onPress, onLongPress, onPressUp);
  tickButton(1, _right, onRightClick, onRightLongClick, onRightPress, onRightLongPress, onRightPressUp);

  const Ref<PlayerController> player = PawnManager::instance->MainController();
  if (!player) return;
  const bool isFree = !player->LockPlayerInput();
  if (IsInUseSpriteObj()) _spriteObj->Host().SetActive(isFree && !Input::instance().IsPointerAway());
  if (!isFree) {
    ShowCursor(nullptr);
    return SetThisSelectItem(nullptr);
  }
  // A picture at the pointer shows what a click would hit, so the object under it is needed all the time. A
  // scene button is checked until the pointer has left it, because the place can move, too.
  const bool selects = _left.isDown || IsInUseSpriteObj() || _thisSceneButton;
  constexpr int64_t kFrames = 4;  // between two looks at what the pointer hovers over
  if (selects || Time::instance().FrameCount() % kFrames == 0) {
    const Ref<Object> under = Ui::instance().PointsAtWorld() ? Pick() : nullptr;
    const bool isForInterface = _left.isDown && !_left.isInWorld;
    if (selects) SetThisSelectItem(isForInterface ? nullptr : under);
    ShowCursor(under);
  }
  if (_left.isDown && _left.seconds == 0) {
    _pressedItem = _left.isInWorld ? Pick(/*isToMove=*/true) : nullptr;
    _pressedPixel = pixel;
  }
  if (!_updateSpriteObjFunc) return;
  _spriteObj->Host().SetPosition(_mouse_ui_pos);
  _updateSpriteObjFunc(_spriteObj->Host());
}

void MouseInputManager::tickButton(int number, Button& button, const Event<>& click, const Event<>& longClick,
                                   const Event<>& press, const Event<>& longPress, const Event<>& pressUp) {
  const Input& input = Input::instance();
  if (!button.isDown) {
    if (!input.IsButtonDown(number)) return;
    button = {true, Ui::instance().PointsAtWorld(), 0};
    if (button.isInWorld && !input.IsResting()) press();
    return;
  }
  const bool counts = button.isInWorld && !input.IsResting();
  button.seconds += Time::instance().Frame();
  const bool isLong = button.seconds > kClick;
  if (input.IsButtonHeld(number)) {
    if (isLong && counts) longPress();
    return;
  }
  if (counts) {
    if (isLong)
      longClick();
    else
      click();
  }
  pressUp();
  button = {};
}

// Returns the foremost thing that answers a click. Among those that answer alike, a small thing or an animal
// comes before a vehicle, a vehicle before the rest, and a door last. A hanging lamp can be used from the
// floor, but doesn't hide the picture on the wall below it. Who wants to move a tank or a table may press on
// the fish in it, or on the dust before it.
Ref<Object> MouseInputManager::Pick(bool isToMove) {
  enum Kind { DOOR, SIGN, THING, VEHICLE, SMALL_THING };
  _thisSelectFacility = nullptr;
  // With furniture, seed or a licence in hand, a click doesn't use things.
  const bool isPlacing = IsInUseSpriteObj() || PhoneTouchManager::instance->IsInPlaceItemMode();
  Ref<Object> picked;
  std::tuple<int, int, bool, int> least;
  _pickedWorth = 0;
  const auto offer = [&](Ref<Object> thing, Kind kind, bool isDrawn = true, int order = 0) {
    if (isPlacing && kind == DOOR) return;
    if (isToMove && (!thing->Get<SceneItem>() || thing->Get<Dust>())) return;
    const int worth = isPlacing ? 0 : Hero().AnswerToClick(*thing).worth;
    const std::tuple rank(worth, kind, isDrawn, order);
    if (picked && rank <= least) return;
    picked = thing;
    least = rank;
    _pickedWorth = worth;
  };
  for (const Ref<Collider>& hit : Physics::instance().At(_mouse_world_pos)) {
    Object& object = hit->Host();
    if (object.Get<PlaceItemCollider>()) continue;
    const Ref<SceneItem> item = object.GetAbove<SceneItem>();
    if (object.Get<SceneEntrance>()) {
      offer(object, DOOR);
    } else if (object.Get<AnimalItemBody>()) {
      offer(object.Parent(), SMALL_THING);
    } else if (object.Get<AnimalPawn>() || object.Get<ClickableItem>()) {
      offer(object, SMALL_THING);
    } else if (const Ref<CoinItem> coin = object.GetAbove<CoinItem>()) {
      offer(coin->Host(), SMALL_THING);
    } else if (object.Get<VehicleBase>()) {
      offer(object, VEHICLE);
    } else if (item) {
      offer(item->Host(), HiddenThings::IsOne(item->Host()) ? SMALL_THING : THING,
            IsDrawnAt(*item, _mouse_world_pos), item->SOrder());
      if (item->SceneItemPlaceLevel() > 0) _thisSelectFacility = item;
    } else if (object.Get<GSceneButton>()) {
      offer(object, SIGN);
    }
  }
  return picked;
}

// The shape tells before the click whether something will happen.
void MouseInputManager::ShowCursor(const Ref<Object>& under) {
  const bool isPlacing = IsInUseSpriteObj() || PhoneTouchManager::instance->IsInPlaceItemMode();
  const bool answers = under && (isPlacing || _pickedWorth == PlayerController::ClickAnswer::DEED);
  CursorManager::instance->SetTCursorType(!answers                       ? CursorType::ARROW
                                          : under->Get<PeopleInteract>() ? CursorType::DIALOG
                                                                         : CursorType::HAND);
}

void MouseInputManager::SetThisSelectItem(Ref<Object> object) {
  _thisSelectItem = object;
  SetThisSceneButton(object ? object->Get<GSceneButton>() : nullptr);
}

void MouseInputManager::SetThisSceneButton(Ref<GSceneButton> button) {
  if (button == _thisSceneButton) return;
  const Ref<GSceneButton> before = std::exchange(_thisSceneButton, button);
  if (button && !button->onEnter.IsEmpty())
    button->onEnter();
  else if (before)
    before->onExit();
}

void MouseInputManager::BeginUseSpriteObj(std::string use_id, const Picture* sprite,
                                          std::function<void(Ref<Object>)> updateSpriteObjFunc) {
  _this_use_sprite_obj_id = std::move(use_id);
  _updateSpriteObjFunc = std::move(updateSpriteObjFunc);
  ShowPicture(_spriteObj, sprite);
}

void MouseInputManager::BeginUseItemSprite(std::string use_id, const BegItem& item,
                                           std::function<bool()> fits) {
  BeginUseSpriteObj(std::move(use_id), item.Config().Sprite(), [fits = std::move(fits)](Ref<Object> picture) {
    picture->Get<Image>()->SetTint(fits() ? kCanPlace : kCantPlace);
  });
}

void MouseInputManager::EndUseSpriteObj(std::string_view use_id) {
  if (use_id.empty() || use_id != _this_use_sprite_obj_id) return;
  _this_use_sprite_obj_id.clear();
  _updateSpriteObjFunc = nullptr;
  ShowPicture(_spriteObj, nullptr);
}

void MouseInputManager::SetMouseSideSprite(const Picture* sprite) {
  ShowPicture(_mouseSideSpriteObj, sprite);
}

bool MouseInputManager::HasMouseSideSprite() const {
  return _mouseSideSpriteObj && _mouseSideSpriteObj->Host().IsActive();
}

void MouseInputManager::Describe(Fields& fields) {
  FIELDS(_spriteObj, _mouseSideSpriteObj);
  fields("ThisSelectItem", _thisSelectItem);
}

}  // namespace seaside
