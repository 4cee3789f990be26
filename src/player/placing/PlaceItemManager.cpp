#include "player/placing/PlaceItemManager.h"

#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/resources/ResourceManager.h"
#include "dialog/FateManager.h"
#include "engine/assets/Templates.h"
#include "engine/base/Log.h"
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "engine/ui/Ui.h"
#include "items/bags/TBeg.h"
#include "player/NCamera.h"
#include "player/PlayerController.h"
#include "player/input/InputAxisManager.h"
#include "player/input/MouseInputManager.h"
#include "player/input/PhoneTouchManager.h"
#include "player/placing/PlaceItemCollider.h"
#include "player/placing/UsePlaceItem.h"
#include "player/tools/HandedItem.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"
#include "world/BaseSceneManager.h"
#include "world/SceneEntrance.h"
#include "world/buildings/DynamicBuildingItem.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(PlaceItemManager);

constexpr const char* kPlacing = "place_item_manager";
constexpr const char* kBusy = "player is already placeing item";
constexpr float kSteerSpeed = 3;  // units a second
constexpr float kToEdge = 0.5f;
constexpr Vec2 kHands{0, 0.7f}, kReach{1.6f, 2};
constexpr Box kInSight{{0.02f, 0.02f}, {0.98f, 0.98f}};  // of the screen
constexpr float kStretch = 1.6f;                         // how much higher or lower the hands reach

// An item without a template of its own is placed as a picture.
Ref<SceneItem> MakeThing(const std::string& itemId, Ref<Object> parent) {
  ResourceManager& resources = Resources();
  if (const Ref<Object> own =
          Templates::instance().Has(itemId) ? resources.InstanceObj(itemId, parent) : nullptr) {
    if (own->Get<SceneItem>() && own->GetBelow<PlaceItemCollider>(Inactive::Include))
      return own->Get<SceneItem>();
    own->DestroyNow();  // a template that can't be placed, such as a vehicle's
  }
  return resources.InstanceObj("plain_" + itemId, parent)->Get<SceneItem>();
}

}  // namespace

int PlaceItemManager::UsedAs(const ItemConfig& row) {
  return row.ItemType == BegItemType::TOOL_ && row.HasHandItem.empty() ? BegItemType::ART_WORK_
                                                                       : row.ItemType;
}

Ref<SceneItem> PlaceItemManager::OwnThing(const Object& part) {
  if (part.Get<SceneEntrance>()) return nullptr;
  Ref<SceneItem> item = part.Get<SceneItem>();
  while (item && !item->OwnerBegItem())  // a part of another thing, such as a window's curtain
    item = item->Host().Parent() ? item->Host().Parent()->GetAbove<SceneItem>() : nullptr;
  return item && item->OwnerBegItem()->owningPlayer() == Player() ? item : nullptr;
}

Ref<SceneItem> PlaceItemManager::NearestOwnThing() {
  const Vec2 hands = Vec2(Hero().Host().Position()) + kHands + Vec2{0, kStretch * Hero().GetAxisY()};
  Ref<SceneItem> nearest;
  float least = 0;
  for (const Ref<Collider>& hit : Physics::instance().InBox(hands, kReach)) {
    const Ref<SceneItem> hitItem = hit->Host().GetAbove<SceneItem>();
    const Ref<SceneItem> item = hitItem ? OwnThing(hitItem->Host()) : nullptr;
    const float way = Length(hit->Bounds().Center() - hands);
    if (!item || (nearest && way >= least) || (!item->CanGet(&Hero()) && !item->CanMove(&Hero()))) continue;
    nearest = item;
    least = way;
  }
  return nearest;
}

bool PlaceItemManager::PlayerBeginPlaceItem(const std::shared_ptr<BegItem>& begItem, bool) {
  const Ref<BaseScene> scene = BaseSceneManager::instance->GetMainPlayerScene();
  if (!begItem || !scene || Hero().LockPlayerInput()) return false;
  if (IsPlayerIsPlacingItem() || _isPlayerMovingItem) return Log::Warning(kBusy), false;

  const Ref<SceneItem> item = MakeThing(begItem->itemId, scene->Host());
  item->SetOwnerBegItem(begItem);
  _thisPlacingBegItem = begItem;
  const bool isSeed = begItem->Config().ItemType == BegItemType::SEED_;
  Begin(item, isSeed);
  if (isSeed) {
    MouseInputManager::instance->BeginUseItemSprite(
        kPlacing, *begItem, [ghost = _usePlaceItem] { return ghost && ghost->CanPlace(); });
    CommonUIUtils::ShowDownBlackGuidePanel("将种子放置在土中即可种植，不得与其他植物过近");
  } else if (item->Host().Get<DynamicBuildingItem>()) {
    CommonUIUtils::ShowDownBlackGuidePanel("需要保证土地上没有任何其他杂物（如杂草/树木/石块等）方可建造");
  }
  return true;
}

bool PlaceItemManager::PlayerBeginPlaceItem(const TBeg& bag, int index, bool canCancel) {
  return PlayerBeginPlaceItem(bag.GetItem(index), canCancel);
}

bool PlaceItemManager::PlayerBeginPlaceItem(Ref<HandedItem> handedItem, bool canCancel) {
  return handedItem && PlayerBeginPlaceItem(handedItem->_begItem, canCancel);
}

void PlaceItemManager::PlayerBeginMovingItem(Ref<SceneItem> sceneItem) {
  if (IsPlayerIsPlacingItem() || _isPlayerMovingItem) return Log::Error(kBusy);
  _isPlayerMovingItem = true;
  _movingItem_origin_pos = sceneItem->Host().Position();
  const bool isOnlyBagFull = Hero().Player()->MainBeg()->GetIsFull() &&
                             sceneItem->GetChildSceneItemCount() == 0 && sceneItem->CanGet(&Hero());
  Begin(sceneItem, /*isSeed=*/false);
  CommonUIUtils::ShowDownBlackGuidePanel(isOnlyBagFull ? "背包已满，目前仅可移动家具"
                                                       : "清空家具内物品后可收回家具，目前仅可移动");
}

void PlaceItemManager::Begin(Ref<SceneItem> item, bool isSeed) {
  _usePlaceItem = item->Host().Add<UsePlaceItem>();
  _usePlaceItem->BeginPlace(isSeed);
  if (_pointer != Input::instance().Pointer()) _steered = {};
  // Who plays with keys may have left the pointer on a button, at the edge, or outside.
  const Vec2 aim = Vec2(MouseInputManager::instance->MouseWorldPos()) + _steered;
  if ((_steered == Vec2{} && Ui::instance().IsPointerOver()) ||
      !kInSight.Contains(Camera::Main()->ToViewport(aim)))
    SteerFrom(Vec2(Hero().Host().Position()) + kHands);
  _usePlaceItem->Follow(Vec2(MouseInputManager::instance->MouseWorldPos()) + _steered);
  _begunIn = Time::instance().FrameCount();
  Hero().SetCantMoveOrJump(true);
  NCamera::instance->_removeShake = true;
}

void PlaceItemManager::End() {
  _thisPlacingBegItem = nullptr;
  _isPlayerMovingItem = false;
  _usePlaceItem = nullptr;
  Hero().SetCantMoveOrJump(false);
  NCamera::instance->_removeShake = false;
  MouseInputManager::instance->EndUseSpriteObj(kPlacing);
  MouseInputManager::instance->LockInvokeClick(0.15f);
  CommonUIUtils::HideDownBlackGuidePanel();
  if (const auto bag = MainBag()) bag->OnBegItemChanged();  // the key takes up the rest of the stack
}

void PlaceItemManager::ForceCancelPlaceItem() {
  if (!IsPlayerIsPlacingItem()) return;
  if (_usePlaceItem) _usePlaceItem->CancelPlace();
  End();
}

void PlaceItemManager::ForceCancelMoveItem() {
  if (!_isPlayerMovingItem) return;
  if (_usePlaceItem) {
    _usePlaceItem->Host().SetPosition(_movingItem_origin_pos);
    _usePlaceItem->CancelMove();
  }
  End();
}

bool PlaceItemManager::ForceCancel() {
  const bool isBusy = IsPlayerIsPlacingItem() || _isPlayerMovingItem;
  ForceCancelPlaceItem();
  ForceCancelMoveItem();
  return isBusy;
}

void PlaceItemManager::ConvertPlaceItem(Ref<SceneItem> sceneItem) { sceneItem->Conversion(); }

void PlaceItemManager::OnFrame() {
  if (!IsPlayerIsPlacingItem() && !_isPlayerMovingItem) return;
  if (!_usePlaceItem) return End();  // the thing itself is gone
  const Input& input = Input::instance();
  const bool wasMirrorHeld =
      std::exchange(_isMirrorHeld, PhoneTouchManager::instance->GetAxisVal("Mirror") > 0);
  if ((_isMirrorHeld && !wasMirrorHeld) || (IsPlayerIsPlacingItem() && input.IsDown(Key::F)))
    ConvertPlaceItem(_usePlaceItem->Host().Get<SceneItem>());
  Steer();
  // The click that chose the thing, or one on a button, does not set it down.
  const bool isClicked = input.IsButtonUp(0) && (_isPlayerMovingItem || !Ui::instance().IsPointerOver());
  const bool isPressed = input.IsAxisDown("Interact");
  if ((!isClicked && !isPressed) || Time::instance().FrameCount() == _begunIn) return;
  if (isPressed) InputAxisManager::instance->SpendPresses();  // it doesn't also use what stands near
  Release();
}

void PlaceItemManager::Steer() {
  const Vec2 pointer = Input::instance().Pointer();
  if (std::exchange(_pointer, pointer) != pointer) _steered = {};
  const Vec2 from = Vec2(MouseInputManager::instance->MouseWorldPos());
  const Vec2 way = Vec2{Hero().GetAxisX(), Hero().GetAxisY()} * (kSteerSpeed * Time::instance().Frame());
  if (way != Vec2{}) {  // the keys don't push it out of the picture
    const Box view = Camera::Main()->View();
    const Vec2 goal = from + _steered + way;
    _steered = Vec2{std::clamp(goal.x, view.min.x + kToEdge, view.max.x - kToEdge),
                    std::clamp(goal.y, view.min.y + kToEdge, view.max.y - kToEdge)} -
               from;
  }
  _usePlaceItem->Follow(from + _steered);
}

void PlaceItemManager::SteerFrom(Vec2 place) {
  _pointer = Input::instance().Pointer();
  _steered = place - Vec2(MouseInputManager::instance->MouseWorldPos());
}

void PlaceItemManager::Release() {
  const Ref<SceneItem> item = _usePlaceItem->Host().Get<SceneItem>();
  if (!_usePlaceItem->CanPlace()) CommonUIUtils::AddQuickMsg(_usePlaceItem->Refusal());
  if (!_usePlaceItem->ConfirmPlace()) return void(ForceCancel());
  if (_isPlayerMovingItem) {
    End();
    return item->OnMoveFinished(_movingItem_origin_pos);
  }
  FinishPlaceItem(item);
  TBeg& bag = *Hero().Player()->MainBeg();
  bag.UseBegItem(bag.ThisUseItemIndex());  // the next piece, if there is one
}

void PlaceItemManager::FinishPlaceItem(Ref<SceneItem> item) {
  const std::shared_ptr<BegItem> stack = _thisPlacingBegItem;
  End();
  if (item->PItemType() == PlaceItemType::PAINT_BUCKET) {
    item->LeaveDependItem();
    Resources().DestoryInstanceObj(item, /*canPool=*/false);
  } else {
    item->OnPlaceFinished();
    item->SetOwnerBegItem(stack->CreateOneCopy());
    item->OwnerBegItem()->SetOwningPlayer(Hero().Player());
  }
  if (const Ref<TBeg> bag = stack->owningBeg()) bag->DeleteItem(stack);
  Story().AddMark("has_place_item_2");
}

void PlaceItemManager::Describe(Fields& fields) {
  fields.Read("IsPlayerIsPlacingItem", [this] { return IsPlayerIsPlacingItem(); });
  fields.Read("IsPlayerMovingItem", [this] { return _isPlayerMovingItem; });
}

}  // namespace seaside
