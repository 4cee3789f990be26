#include "player/placing/PlaceItemManager.h"

#include "characters/state/PlayerState.h"
#include "core/GText.h"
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
#include "farm/PlantItem.h"
#include "homes/furniture/SII_MachineCleaner.h"
#include "items/bags/TBeg.h"
#include "items/panels/DownPropertyPanel.h"
#include "player/NCamera.h"
#include "player/PlayerController.h"
#include "player/input/InputAxisManager.h"
#include "player/input/MouseInputManager.h"
#include "player/input/PhoneTouchManager.h"
#include "player/placing/PlaceItemCollider.h"
#include "player/placing/UsePlaceItem.h"
#include "player/tools/HandedItem.h"
#include "social/PeopleInteract.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"
#include "world/BaseSceneManager.h"
#include "world/SceneEntrance.h"
#include "world/buildings/DynamicBuildingItem.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(PlaceItemManager);

constexpr const char* kPlacing = "place_item_manager";
constexpr const char* kBusy = "player is already placeing item";
constexpr float kSteerSpeed = 3;  // units a second
constexpr float kToEdge = 0.5f;
constexpr float kBeside = 0.6f;             // else the player would hide a small thing
constexpr float kTremble = 0.08f;           // units that a finger moves without wanting to
constexpr float kEdge = 0.07f, kAhead = 4;  // a share of the view, and units
constexpr Vec2 kHands{0, 0.7f}, kNearHands{1.6f, 2};
constexpr Box kInSight{{0.02f, 0.02f}, {0.98f, 0.98f}};  // of the screen
constexpr float kStretch = 1.6f;                         // how much higher or lower the hands reach

// A curtain belongs to its window, and a plant to its pot.
Ref<SceneItem> WholeOf(Ref<SceneItem> part) {
  for (Ref<SceneItem> item = part; item;
       item = item->Host().Parent() ? item->Host().Parent()->GetAbove<SceneItem>() : nullptr)
    if (item->OwnerBegItem() && !item->Host().Get<LandItem>()) return item;
  return part;
}

// Why the player can't take the thing up, or null.
const char* WhyItStays(SceneItem& item) {
  if (item.Host().Get<LandItem>()) return "长在地里的挪不动";
  if (const char* why = item.MoveRefusal(&Hero())) return why;
  const std::shared_ptr<BegItem> own = item.OwnerBegItem();
  return own && own->owningPlayer() == Player() ? nullptr : SceneItem::kBelongsHere;
}

// Why it can only be moved, or null.
const char* WhyNotIntoBag(SceneItem& item) {
  if (item.GetChildSceneItemCount() > 0) return SceneItem::kHoldsThings;
  if (const char* why = item.GetRefusal(&Hero())) return why;
  return MainBag()->GetIsFull() ? "背包已满，目前仅可移动家具" : nullptr;
}

void IntoBag(SceneItem& item) {
  TBeg& bag = *MainBag();
  bag.AddItem(item.OwnerBegItem(), bag.GetFirstEmptyIndex(), /*canFold=*/false);
  item.LeaveDependItem();
  item.OnRemovePlaced();
  item.Host().Destroy();
  PlaySound("click_2");
}

void ShowHints(const std::vector<const char*>& hints) {
  std::string text;
  for (const char* hint : hints) text += (text.empty() ? "" : " · ") + GText::GetLocalizeText(hint);
  if (!text.empty()) CommonUIUtils::ShowDownBlackGuidePanel(text);
}

// Whether a part of the room is there that is no thing, such as a fireplace.
bool IsBuiltInAt(Vec2 point) {
  return std::ranges::any_of(Physics::instance().At(point), [](const Ref<Collider>& hit) {
    const Ref<PlaceItemCollider> area = hit->Host().Get<PlaceItemCollider>();
    return area && area->_picType == PlaceItemColliderType::FORBIDDEN_ && !area->Host().GetAbove<SceneItem>();
  });
}

bool IsPointerOverBag() {
  const std::vector<Ref<Object>> hits = Ui::instance().At(Input::instance().Pointer());
  return !hits.empty() && hits.front()->GetAbove<DownPropertyPanel>();
}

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

// Taking up, and putting away

void PlaceItemManager::TakeUpPressed() {
  if (_isPulled) return;
  const MouseInputManager& pointer = *MouseInputManager::instance;
  const Ref<Object> part = pointer.PressedItem();
  if (part && (part->Get<SceneEntrance>() || part->Get<PeopleInteract>())) return;
  const Ref<SceneItem> item = part && part->Get<SceneItem>() ? WholeOf(part->Get<SceneItem>()) : nullptr;
  if (item) return TakeUp(item);
  if (IsBuiltInAt(Vec2(pointer.MouseWorldPos()))) CommonUIUtils::AddQuickMsg(SceneItem::kBelongsHere);
}

// The walking keys reach up to a wall, or down to a carpet.
void PlaceItemManager::TakeUpNearest() {
  const Vec2 hands = Vec2(Hero().Host().Position()) + kHands + Vec2{0, kStretch * Hero().GetAxisY()};
  Ref<SceneItem> nearest;
  std::pair<bool, float> least;  // what can be moved comes first
  for (const Ref<Collider>& hit : Physics::instance().InBox(hands, kNearHands)) {
    const Ref<SceneItem> part =
        hit->Host().Get<PlaceItemCollider>() ? nullptr : hit->Host().GetAbove<SceneItem>();
    const Ref<SceneItem> item = part ? WholeOf(part) : nullptr;
    if (!item || item->Host().Get<SceneEntrance>() || item->Host().Get<PeopleInteract>() ||
        item->Host().Get<LandItem>())
      continue;
    const std::pair way{WhyItStays(*item) != nullptr, Length(hit->Bounds().Center() - hands)};
    if (nearest && way >= least) continue;
    nearest = item;
    least = way;
  }
  if (!nearest) return CommonUIUtils::AddQuickMsg("旁边没有可以挪动的家具");
  TakeUp(nearest);
}

void PlaceItemManager::TakeUp(Ref<SceneItem> item) {
  if (const char* why = WhyItStays(*item)) return CommonUIUtils::AddQuickMsg(why);
  Story().AddMark("has_move_item_2");
  PlayerBeginMovingItem(item);
  PlaySound("click_2");
}

bool PlaceItemManager::PutAway() {
  if (IsPlayerIsPlacingItem()) return ForceCancelPlaceItem(), true;
  if (!_isPlayerMovingItem) return false;
  const Ref<SceneItem> item = _usePlaceItem ? _usePlaceItem->Host().Get<SceneItem>() : nullptr;
  ForceCancelMoveItem();  // it stands where it was until the player has agreed to lose its plants
  if (!item) return true;
  if (const char* why = WhyNotIntoBag(*item)) {
    CommonUIUtils::AddQuickMsg(why);
  } else if (item->Host().GetBelow<PlantItem>()) {
    CommonUIUtils::ShowConfirmPanel("收起来的话，里面的植物会被拔出来，没熟的只剩下种子。确定要收吗？",
                                    [item] {
                                      if (item && !WhyNotIntoBag(*item)) IntoBag(*item);
                                    });
  } else {
    IntoBag(*item);
  }
  return true;
}

// Placing and moving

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
    return true;
  }
  std::vector<const char*> hints;
  if (item->Host().Get<DynamicBuildingItem>())
    hints.push_back("需要保证土地上没有任何其他杂物（如杂草/树木/石块等）方可建造");
  if (begItem->Config().CanbeGetOrMove == 0 && !item->Host().Get<SII_MachineCleaner>())
    hints.push_back("放好后就固定在那里，不能再挪动");
  if (!PhoneTouchManager::instance->IsInPlaceItemMode())  // else he has chosen to place things
    hints.push_back("点一下{Interact:或按*}放下；再点一次物品栏里的它{UseItem:或按*}，就收起来");
  ShowHints(hints);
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
  const char* whyOnlyMoved = WhyNotIntoBag(*sceneItem);
  Begin(sceneItem, /*isSeed=*/false);
  if (whyOnlyMoved)
    ShowHints({_isHeld ? "拖到新位置放开" : "用方向键或摇杆挪动，按{Interact}放下", whyOnlyMoved});
  else
    ShowHints({_isHeld ? "拖到新位置放开；拖到物品栏就收进背包"
                       : "用方向键或摇杆挪动，按{Interact}放下；按{UseItem}收进背包"});
}

void PlaceItemManager::Begin(Ref<SceneItem> item, bool isSeed) {
  _usePlaceItem = item->Host().Add<UsePlaceItem>();
  _usePlaceItem->BeginPlace(isSeed);
  const MouseInputManager& mouse = *MouseInputManager::instance;
  const Vec2 pointer = Input::instance().Pointer(), here = Vec2(item->Host().Position());
  _grip = {};
  _isMirrored = false;
  _hasMoved = !_isPlayerMovingItem;
  _isHeld = _isPlayerMovingItem && mouse.IsInPointerDown();
  if (_isPlayerMovingItem) {
    _isLed = false;
    _pointer = _isHeld ? mouse.PressedPixel() : pointer;
    _aim = here;
    if (_isHeld) _grip = here - Camera::Main()->FromScreen(_pointer);
  } else {
    if (_pointer != pointer) _isLed = true;
    if (_isLed) _aim = Vec2(mouse.MouseWorldPos());
    // With keys, the next piece starts where the last one was set down, unless the player has walked on
    // since.
    const Vec2 hero = Vec2(Hero().Host().Position());
    const bool hasWalked = std::exchange(_placedFrom, hero.x) != hero.x;
    // Who plays with keys may have left the pointer on a button, at the edge, or outside.
    if ((_isLed ? !Ui::instance().PointsAtWorld() : hasWalked) ||
        !kInSight.Contains(Camera::Main()->ToViewport(_aim))) {
      _isLed = false;
      _aim = hero + kHands + Vec2{Hero().IsLeft() ? -kBeside : kBeside, 0};
      // The player may have pulled the view elsewhere.
      if (!kInSight.Contains(Camera::Main()->ToViewport(hero))) _aim.x = Camera::Main()->View().Center().x;
    }
    _pointer = pointer;
    _usePlaceItem->Follow(_aim);
  }
  _begunIn = Time::instance().FrameCount();
  MainBag()->OnBegItemChanged();  // the bar marks what is in hand
  Hero().SetCantMoveOrJump(true);
  NCamera::instance->_removeShake = true;
}

void PlaceItemManager::End() {
  _thisPlacingBegItem = nullptr;
  _isPlayerMovingItem = false;
  _usePlaceItem = nullptr;
  _isOverBag = false;
  Hero().SetCantMoveOrJump(false);
  NCamera::instance->LookAside(0);
  NCamera::instance->_removeShake = false;
  MouseInputManager::instance->EndUseSpriteObj(kPlacing);
  Input::instance().Rest();
  CommonUIUtils::HideDownBlackGuidePanel();
  if (const auto bag = MainBag()) bag->OnBegItemChanged();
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
    if (_isMirrored) Mirror();
    _usePlaceItem->CancelMove();
  }
  End();
}

bool PlaceItemManager::ForceCancel() {
  const bool isBusy = HasInHand();
  ForceCancelPlaceItem();
  ForceCancelMoveItem();
  return isBusy;
}

void PlaceItemManager::Mirror() {
  ConvertPlaceItem(_usePlaceItem->Host().Get<SceneItem>());
  _isMirrored = !_isMirrored;
  _hasMoved = true;  // it may not fit like this
}

void PlaceItemManager::ConvertPlaceItem(Ref<SceneItem> sceneItem) { sceneItem->Conversion(); }

// A mouse that holds a thing can't press the button, so it turns what was set down last.
void PlaceItemManager::MirrorLast() {
  if (!_lastMoved) return CommonUIUtils::AddQuickMsg("先拿起一件家具");
  PlayerBeginMovingItem(_lastMoved);
  Mirror();
  _usePlaceItem->Follow(_aim);
  Release();
}

void PlaceItemManager::OnFrame() {
  const PhoneTouchManager& controls = *PhoneTouchManager::instance;
  const bool wasMirrorHeld = std::exchange(_isMirrorHeld, controls.GetAxisVal("Mirror") > 0);
  const bool isMirrorPressed = _isMirrorHeld && !wasMirrorHeld;
  if (!HasInHand()) {
    if (!controls.IsInPlaceItemMode())
      _lastMoved = nullptr;
    else if (isMirrorPressed && !Hero().LockPlayerInput())
      MirrorLast();
    return PullView();
  }
  if (!_usePlaceItem) return End();  // the thing itself is gone
  const Input& input = Input::instance();
  if (isMirrorPressed || (IsPlayerIsPlacingItem() && input.IsAxisDown("MirrorNew"))) Mirror();
  Steer();
  if (_isHeld) ShowOverBag();
  // The click that chose the thing, or one on a button, does not set it down.
  const bool isClicked = input.IsButtonUp(0) && (_isHeld || Ui::instance().PointsAtWorld());
  const bool isPressed = input.IsAxisDown("Interact");
  if ((!isClicked && !isPressed) || Time::instance().FrameCount() == _begunIn) return;
  if (isPressed) InputAxisManager::instance->SpendPresses();  // it doesn't also use what stands near
  // A key pressed too early leaves the thing in hand.
  if (isPressed && _hasMoved && !_isOverBag && !_usePlaceItem->CanPlace())
    return CommonUIUtils::AddQuickMsg(_usePlaceItem->Refusal());
  if (_isOverBag)
    PutAway();
  else if (_hasMoved)
    Release();
  else
    ForceCancelMoveItem();
}

void PlaceItemManager::Steer() {
  const Camera& camera = *Camera::Main();
  const Vec2 pixel = Input::instance().Pointer(), pointer = camera.FromScreen(pixel);
  // The pad's arrows choose from the bar only while the hands are empty.
  const float x = std::clamp(Hero().GetAxisX() + Input::instance().Axis("BegPlace"), -1.f, 1.f);
  const Vec2 keys{x, Hero().GetAxisY()};
  if (keys != Vec2{}) {
    _isLed = false;
    _pointer = pixel;
    const Box view = camera.View();  // the keys don't push it out of the picture
    const Vec2 goal = _aim + keys * (kSteerSpeed * Time::instance().Frame());
    _aim = {std::clamp(goal.x, view.min.x + kToEdge, view.max.x - kToEdge),
            std::clamp(goal.y, view.min.y + kToEdge, view.max.y - kToEdge)};
  } else if (Length(pointer - camera.FromScreen(_pointer)) > kTremble) {
    _isLed = true;
  }
  if (_isLed) _pointer = pixel;
  if (_isLed && Ui::instance().PointsAtWorld()) _aim = pointer + _grip;
  _hasMoved |= _isLed || keys != Vec2{};
  MoveView(keys);
  if (_hasMoved) _usePlaceItem->Follow(_aim);
}

// The view follows what is held at its left or right edge.
void PlaceItemManager::MoveView(Vec2 keys) {
  const Camera& camera = *Camera::Main();
  const bool isDragged = _isLed && Input::instance().IsButtonHeld(0) && Ui::instance().PointsAtWorld();
  const float at = camera.ToViewport(isDragged ? camera.FromScreen(_pointer) : _aim).x;
  const int side = !isDragged && keys.x == 0 ? 0 : at < kEdge ? -1 : at > 1 - kEdge ? 1 : 0;
  NCamera::instance->LookAside(static_cast<float>(side) * kAhead);
}

// With nothing in hand, a drag over the room moves the view, unless it takes up a thing.
void PlaceItemManager::PullView() {
  const Input& input = Input::instance();
  if (!input.IsButtonHeld(0)) return;
  const float pointer = Camera::Main()->FromScreen(input.Pointer()).x;
  if (input.IsButtonDown(0)) {
    const bool isFree = PhoneTouchManager::instance->IsInPlaceItemMode() && !Hero().LockPlayerInput() &&
                        Ui::instance().PointsAtWorld();
    _isPulled = false;
    _pulledFrom = isFree ? std::optional(pointer) : std::nullopt;
    return;
  }
  if (!_pulledFrom) return;
  const Ref<Object> part = MouseInputManager::instance->PressedItem();
  const Ref<SceneItem> item = part && part->Get<SceneItem>() ? WholeOf(part->Get<SceneItem>()) : nullptr;
  if (item && !WhyItStays(*item)) return _pulledFrom.reset();
  _isPulled |= std::abs(*_pulledFrom - pointer) > kTremble;
  if (_isPulled) NCamera::instance->LookAside(*_pulledFrom - pointer);
}

// Its picture shows at the pointer that it would go into the bag.
void PlaceItemManager::ShowOverBag() {
  if (std::exchange(_isOverBag, IsPointerOverBag()) == _isOverBag) return;
  const Ref<SceneItem> item = _usePlaceItem->Host().Get<SceneItem>();
  MouseInputManager& pointer = *MouseInputManager::instance;
  if (_isOverBag)
    pointer.BeginUseItemSprite(kPlacing, *item->OwnerBegItem(),
                               [fits = !WhyNotIntoBag(*item)] { return fits; });
  else
    pointer.EndUseSpriteObj(kPlacing);
}

void PlaceItemManager::Release() {
  const Ref<SceneItem> item = _usePlaceItem->Host().Get<SceneItem>();
  if (!_usePlaceItem->CanPlace()) CommonUIUtils::AddQuickMsg(_usePlaceItem->Refusal());
  const bool isDone = _usePlaceItem->ConfirmPlace();
  if (isDone) _lastMoved = item;
  if (_isPlayerMovingItem) {
    if (!isDone) return ForceCancelMoveItem();
    End();
    const Vec3 way = item->Host().Position() - _movingItem_origin_pos;
    for (const Ref<SceneItem>& moved : item->Host().AllBelow<SceneItem>())  // what stands on it, too
      if (moved) moved->OnMoveFinished(moved->Host().Position() - way);
    return;
  }
  if (!isDone) return ForceCancelPlaceItem();
  FinishPlaceItem(item);
  TBeg& bag = *MainBag();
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
    item->OwnerBegItem()->SetOwningPlayer(Player());
  }
  if (const Ref<TBeg> bag = stack->owningBeg()) bag->DeleteItem(stack);
  Story().AddMark("has_place_item_2");
}

void PlaceItemManager::Describe(Fields& fields) {
  fields.Read("IsPlayerIsPlacingItem", [this] { return IsPlayerIsPlacingItem(); });
  fields.Read("IsPlayerMovingItem", [this] { return _isPlayerMovingItem; });
}

}  // namespace seaside
