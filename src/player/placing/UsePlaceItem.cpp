/*
 * Turns a scene item into a tinted ghost while the player places or moves it, decides where it
 * fits, and makes it real again. BeginPlace has to come first: it saves the looks, layers and
 * colliders that MakeReal later puts back. Follow then moves the ghost, settles it on a surface
 * and judges the spot. The verdict lies in two shared fields: _thisPCollider is the surface found
 * and _obstacle is what stands in the way, and they are never both set. ConfirmPlace uses the
 * surface of the last Follow, and Refusal turns the obstacle or the wrong kind of place into a
 * message.
 */
#include "player/placing/UsePlaceItem.h"

#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/resources/ResourceManager.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Fields.h"
#include "farm/FarmLandBlock.h"
#include "farm/PlantItem.h"
#include "homes/HouseState.h"
#include "homes/furniture/SII_HoldPeople.h"
#include "homes/furniture/SII_Wall.h"
#include "items/bags/BegItem.h"
#include "player/placing/PlaceItemCollider.h"
#include "world/BaseSceneManager.h"
#include "world/LandOwnerShip.h"
#include "world/SceneEntrance.h"
#include "world/buildings/DynamicBuildingItem.h"

#include <optional>

namespace seaside {

namespace {

REGISTER_COMPONENT(UsePlaceItem);

using Kind = PlaceItemColliderType;

constexpr Color kFits{0, 0.8f, 0, 0.5f}, kRefused{0.8f, 0, 0, 0.5f};
// Added to the sorting orders for as long as the thing is a ghost, and taken off again by
// MakeReal.
constexpr int kGhostOrder = 100;
// How far a foot may miss the edge of a table, in units; Snap closes the gap afterwards.
constexpr float kAllowance = 0.2f;

// Distances in units at which the pointer still selects a surface
constexpr float kReach = 2.5f, kIntoFloor = 1, kIntoTop = 0.25f;
// Without this overlap the box query could miss the surface, and the strict comparisons in the
// rect checks would fail on equal edges.
constexpr float kTouch = 0.01f;  // how deep the placed thing lies in its surface, so that they touch

bool IsOnLayer(const Component& part, std::string_view layer) {
  return part.Host().Layer() == Layers::Index(layer);
}

// Buildings can only stand on land.
bool IsIndoorBuilding(const Object& thing, const PlaceItemCollider& ground) {
  return thing.Get<DynamicBuildingItem>() && !ground.Host().GetAbove<LandOwnerShip>();
}

// A PlantItem alone is not enough, as wild plants can have one too; the flag is set in Attach when
// the player sows.
bool IsPlayersCrop(const Object& part) {
  const Ref<PlantItem> plant = part.GetAbove<PlantItem>();
  return plant && plant->_isOwningByPlayer;
}

// Nobody sits, lies or rides on a table.
bool IsSeat(const Object& thing) { return static_cast<bool>(thing.Get<SII_HoldPeople>()); }

bool OwnsHouseOf(const BaseScene& scene) {
  const Ref<HouseState> house = scene.ReleventHouseState();
  return house && Player()->GetHasHouse(house);
}

// A scene with a HouseState_Building, such as a shed, counts as home without a look at who owns
// it.
bool IsPlayersHome(const BaseScene& scene) {
  return OwnsHouseOf(scene) || scene.Host().Get<HouseState_Building>();
}

}  // namespace

// Two opposite corners are enough, because both rects are parallel to the axes.
bool UsePlaceItem::CheckRectIn(const WorldRect& area, const WorldRect& foot) {
  return area.Contains({foot.x, foot.y}) && area.Contains({foot.xMax(), foot.yMax()});
}

// For a thing on top of a surface: its sides must lie strictly within, but only its bottom edge is
// compared with the top. With a surface from y 0 to 1 and an allowance of 0.2, a bottom at 0.99 or
// 1.15 fits and one at 1.25 doesn't. The last condition matters for surfaces higher than 2, where
// a bottom far below the top is refused.
bool UsePlaceItem::CheckRectInHorizontal(const WorldRect& surface, const WorldRect& foot, float allowError) {
  return surface.x < foot.x && foot.xMax() < surface.xMax() && surface.y < foot.y &&
         foot.y < surface.yMax() + allowError && std::abs(foot.y - surface.yMax()) < 2;
}

// The mirror image for hanging things: the top edge of the foot is compared with the underside of
// the surface, and the allowance reaches below it.
bool UsePlaceItem::CheckRectInOppHorizontal(const WorldRect& surface, const WorldRect& foot,
                                            float allowError) {
  return surface.x < foot.x && foot.xMax() < surface.xMax() && surface.y - allowError < foot.yMax() &&
         foot.yMax() < surface.yMax() && std::abs(foot.yMax() - surface.y) < 2;
}

// As a ghost

void UsePlaceItem::BeginPlace(bool isSeed) {
  _isSeed = isSeed;
  _item = Host().Get<SceneItem>();
  // Inactive parts are included, so that the layers of hidden colliders are changed and restored
  // as well.
  _own = Host().AllBelow<PlaceItemCollider>(Inactive::Include);
  _root = _item->RootPlaceCollider();
  if (!_root && !_own.empty()) _root = _own.front();  // a new thing has none until it is placed

  // Otherwise the ghost would fall between two calls of Follow.
  if (const Ref<Body> body = Host().Get<Body>()) body->SetGravityScale(0);
  // The solid colliders would push against the world while the ghost moves. Only those that were
  // enabled are remembered, so MakeReal doesn't switch on one that was off before. The
  // PlaceItemColliders stay on, as they measure the foot.
  for (const Ref<Collider>& collider : Host().AllBelow<Collider>(Inactive::Include)) {
    if (!collider->IsEnabled() || collider->Host().Get<PlaceItemCollider>()) continue;
    collider->SetEnabled(false);
    _switchedOff.push_back(collider);
  }
  for (const Ref<PlaceItemCollider>& own : _own) {
    // _layers runs parallel to _own, and MakeReal pairs them by index, so neither may be reordered
    // in between. A thing that has been placed before keeps its layer; a new one gets the layer it
    // shall have once placed.
    _layers.push_back(_item->HasInit() ? own->Host().Layer() : GetPlacedColliderLayer(*own));
    own->Host().SetLayer(Layers::Index("PlaceItem_Use"));
  }
  for (const Ref<SpriteRenderer>& sprite : Host().AllBelow<SpriteRenderer>(Inactive::Include)) {
    _looks.push_back({sprite, sprite->Tint(), sprite->IsEnabled()});
    sprite->SetTint(kFits);
    if (isSeed) sprite->SetEnabled(false);  // the pointer shows it
  }
  Raise(kGhostOrder);
}

// The change is relative, so the sprites keep their order among themselves: 3 and 5 become 103 and
// 105. Each raise needs the same amount taken off later.
void UsePlaceItem::Raise(int order) {
  for (const Look& look : _looks)
    if (look.sprite) look.sprite->SetSortingOrder(look.sprite->SortingOrder() + order);
  if (const Ref<SortingGroup> group = Host().Get<SortingGroup>())
    group->SetSortingOrder(group->SortingOrder() + order);
}

// The rect of the root collider alone, even if the thing has several. Needs _root, which is null
// for a thing without a PlaceItemCollider.
WorldRect UsePlaceItem::Foot() const { return _root->GetRect(); }

std::vector<Ref<Collider>> UsePlaceItem::Around(const WorldRect& rect) const {
  std::vector<Ref<Collider>> hits = Physics::instance().InBox(rect.Center(), {rect.width, rect.height});
  // The thing's own colliders lie in the box too and would otherwise count as obstacles to itself.
  std::erase_if(hits, [this](const Ref<Collider>& hit) { return hit->Host().IsBelow(Host()); });
  return hits;
}

void UsePlaceItem::Follow(Vec2 aim) {
  Host().SetPosition(aim);
  if (const Ref<Body> body = Host().Get<Body>()) body->SetVelocity({});
  // The old verdict goes first, since UpdatePlaceStatus may return early and leave both fields as
  // they are. Null in both then means that the place itself is refused.
  _thisPCollider = nullptr;
  _obstacle = nullptr;
  if (_root) {
    Settle(aim);
    UpdatePlaceStatus();
  }
  Color tint = CanPlace() ? kFits : kRefused;
  const float alpha = tint.a;
  for (const Look& look : _looks) {
    tint.a = alpha * look.tint.a;  // what can't be seen now, such as the night in a window, stays so
    if (look.sprite) look.sprite->SetTint(tint);
  }
}

// Moves a standing thing down to the highest surface below the pointer, and a hanging one up to the lowest
// above it. So it is shown and checked where it will be.
void UsePlaceItem::Settle(Vec2 aim) {
  const bool hangs = _item->PItemType() == PlaceItemType::OPP_GROUND_;
  const bool isSeat = IsSeat(Host());
  if (!hangs && _item->PItemType() != PlaceItemType::GROUND_) return;
  std::optional<float> best;
  // A thin column through the pointer, from 2.5 units below it to 2.5 above.
  for (const Ref<Collider>& hit : Around({aim.x, aim.y - kReach, kTouch, 2 * kReach})) {
    const Ref<PlaceItemCollider> other = hit->Host().Get<PlaceItemCollider>();
    const bool isTop = other && other->_picType == Kind::NORMAL_NO_TOP_;
    if (isTop ? isSeat : hangs || !other || other->_picType != Kind::NORMAL_) continue;
    const WorldRect rect = other->GetRect();
    // A NORMAL_ area is stood on at its lower edge, as it is the space above a floor; a
    // NORMAL_NO_TOP_ is stood on at its upper edge and hung from at its lower one.
    const float y = hangs || !isTop ? rect.y + kTouch : rect.yMax() - kTouch;
    // Surfaces on the wrong side of the pointer are skipped, with some tolerance: a table top may
    // be 0.25 above it, a floor 1.
    if (hangs ? y < aim.y - kIntoTop : y > aim.y + (isTop ? kIntoTop : kIntoFloor)) continue;
    if (!best || (hangs ? y < *best : y > *best)) best = y;
  }
  // Counts on Follow having just put the thing at aim, so that Foot is measured there. With aim.y
  // 3, a foot at 2.6 and a floor at 2, best is 2.01, the position becomes 2.41 and the foot ends
  // at 2.01.
  if (best) Host().SetPosition(Vec2{aim.x, aim.y + *best - (hangs ? Foot().yMax() : Foot().y)});
}

// Where it may stand

void UsePlaceItem::UpdatePlaceStatus() {
  const Ref<BaseScene> scene = BaseSceneManager::instance->GetMainPlayerScene();
  if (!scene || !IsAllowedIn(*scene)) return;
  const bool falls = _item->PItemType() == PlaceItemType::PHYSICAL_;
  // A PHYSICAL_ thing needs no surface, so its own root stands in for one and marks the spot as
  // free.
  Ref<PlaceItemCollider> found = falls ? _root : nullptr;
  for (const Ref<PlaceItemCollider>& own : _own)
    for (const Ref<Collider>& hit : own ? Around(own->GetRect()) : std::vector<Ref<Collider>>()) {
      if (falls && (IsOnLayer(*hit, "PlaceItem_Normal") || IsOnLayer(*hit, "CantEnter"))) return;
      const Ref<PlaceItemCollider> other = hit->Host().Get<PlaceItemCollider>();
      const bool isDoor = IsOnlyForLand() && hit->Host().Get<SceneEntrance>();
      const Role role = isDoor ? Role::Blocker : other ? RoleOf(*other) : Role::Ignored;
      // The player is told of what can't be cleared away first.
      if (role == Role::Blocker && (!_obstacle || _obstacle->GetAbove<LandItem>())) _obstacle = hit->Host();
      if (role == Role::Candidate && !found) found = other;
    }
  // One blocker outweighs every surface found, whichever collider of the thing has touched it.
  if (!_obstacle) _thisPCollider = found;
}

bool UsePlaceItem::IsOnlyForLand() const {
  const std::shared_ptr<BegItem> item = _item->OwnerBegItem();
  return !_item->CheckCanPlace(PlaceWhere::HOME_) || (item && item->CheckHasTag("outdoor_only"));
}

// A first check of the place as a whole; single colliders are judged by RoleOf. The tag
// "outdoor_only" is asked before "furniture", so a thing with both needs owned land, not a home.
// Without a bag item the tags are skipped.
bool UsePlaceItem::IsAllowedIn(const BaseScene& scene) const {
  if (scene.IsCity() || !scene.IsArchive() || !CheckRectIn(scene.Area(), Foot())) return false;
  const std::shared_ptr<BegItem> item = _item->OwnerBegItem();
  if (item && item->CheckHasTag("outdoor_only")) return CheckOnOwnedOutdoorLand(scene);
  if (item && item->CheckHasTag("furniture")) return IsPlayersHome(scene);
  return true;
}

// Ask only after Follow has refused the spot: there is no answer for "it fits", and the obstacle
// is that of the last Follow. The wrong kind of place is named before the obstacle, since moving a
// little wouldn't help there.
const char* UsePlaceItem::Refusal() const {
  const Ref<BaseScene> scene = BaseSceneManager::instance->GetMainPlayerScene();
  const bool isHome = scene && !scene->IsCity() && IsPlayersHome(*scene);
  const bool isOnLand = scene && !scene->IsCity() && _root && CheckOnOwnedOutdoorLand(*scene);
  const std::shared_ptr<BegItem> item = _item->OwnerBegItem();
  if (IsOnlyForLand()) {
    // A shed takes coops and fences, too, but no other building.
    const bool isInShed = scene && scene->Host().Get<HouseState_Building>();
    if (!isOnLand && (!isInShed || Host().Get<DynamicBuildingItem>())) return "只能放在自己的土地上";
  } else if (item && item->CheckHasTag("furniture") && !isHome) {
    return isOnLand ? "这件只能放在屋里，外面可以放围栏和棚舍" : "只能放在自己的家里";
  }
  if (!isHome && !isOnLand) return "只能放在自己的家里或土地上";
  constexpr const char *kBeyondLand = "放在这里会超出你的土地", *kDoesNotFit = "这里放不下，换个地方吧";
  if (!_obstacle) return IsOnlyForLand() && isOnLand ? kBeyondLand : kDoesNotFit;
  // Has to precede the next check, because a crop that blocks a building is below a LandItem too
  // and would be reported as weeds.
  if (IsPlayersCrop(*_obstacle)) return "这里还种着庄稼，先收掉，或换个地方建";
  if (_obstacle->GetAbove<LandItem>()) return "先清掉这里的杂草、树和石头";
  if (_obstacle->Get<SceneEntrance>()) return "会把门口挡住，换个地方吧";
  // Never null here: a blocker is either an entrance, which has returned above, or was judged by
  // RoleOf through its PlaceItemCollider.
  const Kind kind = _obstacle->Get<PlaceItemCollider>()->_picType;
  if (kind == Kind::FORBIDDEN_) return "这里已经有别的东西了";
  return kind == Kind::NORMAL_ && isOnLand ? kBeyondLand : kDoesNotFit;
}

// Only tells whether such land is near the foot. That the foot lies wholly on it is left to
// RoleOf.
bool UsePlaceItem::CheckOnOwnedOutdoorLand(const BaseScene& scene) const {
  const WorldRect foot = Foot();
  for (const Ref<Collider>& hit : Physics::instance().InCircle({foot.Center().x, foot.y + 0.2f}, 2)) {
    const Ref<LandOwnerShip> land = hit->Host().GetAbove<LandOwnerShip>();
    if (land && land->LOwnerType() == LandOwnerType::OWNER_ &&
        (land->HasPlayerUseRight(Player()) || OwnsHouseOf(scene)))
      return true;
  }
  return false;
}

UsePlaceItem::Role UsePlaceItem::RoleOf(const PlaceItemCollider& other) const {
  const Kind kind = other._picType;
  const WorldRect rect = other.GetRect(), foot = Foot();
  // With mustFit a surface that is touched but doesn't hold the thing refuses the spot; with
  // mayFit it is passed over, and another may still serve.
  const auto mustFit = [](bool fits) { return fits ? Role::Candidate : Role::Blocker; };
  const auto mayFit = [](bool fits) { return fits ? Role::Candidate : Role::Ignored; };
  switch (_item->PItemType()) {
    case PlaceItemType::GROUND_:
      // Weeds, trees and rocks don't keep the player from building, but nobody builds on his own crops.
      if (Host().Get<DynamicBuildingItem>() && other.Host().GetAbove<LandItem>())
        return IsPlayersCrop(other.Host()) ? Role::Blocker : Role::Ignored;
      // The foot must lie in one single area: between floors from x 0 to 5 and 5 to 10, a foot
      // from 4 to 6 is refused by both.
      if (kind == Kind::NORMAL_) return mustFit(CheckRectIn(rect, foot) && !IsIndoorBuilding(Host(), other));
      if (kind == Kind::NORMAL_NO_TOP_)
        return mustFit(CheckRectInHorizontal(rect, foot, kAllowance) && !IsSeat(Host()));
      return kind == Kind::WALL_ || kind == Kind::FARM_EDGE || IsOnLayer(other, "PlaceItem_Wall")
                 ? Role::Ignored
                 : Role::Blocker;
    case PlaceItemType::OPP_GROUND_:
      if (kind == Kind::WALL_) return Role::Ignored;
      return mustFit(kind == Kind::NORMAL_NO_TOP_ && CheckRectInOppHorizontal(rect, foot, kAllowance));
    case PlaceItemType::WALL_:
      return kind == Kind::WALL_ ? mayFit(CheckRectIn(rect, foot)) : Role::Blocker;
    case PlaceItemType::SEED_:
      return kind == Kind::FORBIDDEN_ ? Role::Blocker : mayFit(kind == Kind::FARM_EDGE);
    case PlaceItemType::PAINT_BUCKET:
      return mayFit(kind == Kind::WALL_ && other.Host().Parent()->Get<SII_Wall>());
    case PlaceItemType::ITEM_WALL:
      return mayFit(kind == Kind::ITEM_WALL);
    default:
      // PHYSICAL_ things end here; UpdatePlaceStatus checks them by layer instead.
      return Role::Ignored;
  }
}

// Setting it down

bool UsePlaceItem::ConfirmPlace() {
  // Attach can still refuse, for instance when the land or the holder doesn't accept the thing; it
  // then remains a ghost. Snap comes before MakeReal, which ends this component.
  if (!CanPlace() || !Attach()) return false;
  Snap();
  MakeReal();
  _item->Init();
  if (_isSeed)
    PlaySound("plant_seed", 1);
  else
    PlaySound("click_2");
  return true;
}

// Adds the thing to the field, or to the furniture or ground that it will stand on.
bool UsePlaceItem::Attach() {
  const Object& ground = _thisPCollider->Host();
  if (_isSeed) {
    const Ref<FarmLandBlock> block = ground.GetAbove<FarmLandBlock>();
    const Ref<PlantItem> plant = Host().Get<PlantItem>();
    if (!block || !plant) return false;
    plant->_isOwningByPlayer = true;
    return block->OnNewLandItemPlacedFinished(plant, /*needModifyPos=*/true, /*need_random_scale=*/true,
                                              /*fromPlayerPlace=*/true);
  }
  if (_item->PItemType() == PlaceItemType::PHYSICAL_) {
    _item->LeaveDependItem();
    Host().SetParent(BaseSceneManager::instance->GetMainPlayerScene()->Host());
    return true;
  }
  const Ref<LandOwnerShip> land = ground.GetAbove<LandOwnerShip>();
  if (land && !land->CheckCanPlaceSceneItem(_item)) return false;
  // Moved along the surface it already stands on, it keeps its holder, and only the position
  // changes.
  if (_thisPCollider == _item->DependPCollider()) return true;
  const Ref<SceneItem> holder = ground.GetAbove<SceneItem>();
  // Asked before LeaveDependItem, so that a refusal leaves the thing with its old holder.
  if (!holder || !holder->CanAddSceneItem(_item, _thisPCollider)) return false;
  _item->LeaveDependItem();
  return holder->AddSceneItem(_item, _thisPCollider);
}

// Takes out the overlap that Settle has left, and what the allowance let pass: a foot at 2.01 on a
// floor at 2 goes down by 0.01. Types without a case here keep their height, and a paint bucket
// paints its wall instead.
void UsePlaceItem::Snap() {
  const WorldRect rect = _thisPCollider->GetRect(), foot = Foot();
  float rise = 0;
  if (_item->PItemType() == PlaceItemType::GROUND_)
    rise = (_thisPCollider->_picType == Kind::NORMAL_NO_TOP_ ? rect.yMax() : rect.y) - foot.y;
  else if (_item->PItemType() == PlaceItemType::OPP_GROUND_)
    rise = rect.y - foot.yMax();
  else if (const Ref<SII_PaintBucket> bucket = Host().Get<SII_PaintBucket>())
    bucket->OnPaint(_thisPCollider->Host().GetAbove<SII_Wall>());
  Host().SetPosition(Host().Position() + Vec3(0, rise));
}

// Undoes BeginPlace for a confirmed and a cancelled move alike. Sprites and colliders may have
// gone meanwhile, hence the checks for null.
void UsePlaceItem::MakeReal() {
  for (const Look& look : _looks) {
    if (!look.sprite) continue;
    look.sprite->SetTint(look.tint);
    look.sprite->SetEnabled(look.isShown);
  }
  Raise(-kGhostOrder);
  for (size_t i = 0; i < _own.size(); ++i)
    if (_own[i]) _own[i]->Host().SetLayer(_layers[i]);
  for (const Ref<Collider>& collider : _switchedOff)
    if (collider) collider->SetEnabled(true);
  if (_item->PItemType() == PlaceItemType::PHYSICAL_)
    (Host().Get<Body>() ? Host().Get<Body>() : Host().Add<Body>())->SetGravityScale(1);
  Destroy();
}

// A thing on the wall that carries nothing gets "PlaceItem_Wall", which RoleOf ignores for
// standing things, so furniture can be put in front of a picture. A shelf carries things and stays
// "PlaceItem_Normal".
int UsePlaceItem::GetPlacedColliderLayer(const PlaceItemCollider& collider) const {
  const bool carries = collider._picType == Kind::NORMAL_ || collider._picType == Kind::NORMAL_NO_TOP_;
  if (_isSeed) return Layers::Index("PlaceItem_Plant");
  return Layers::Index(_item->PItemType() == PlaceItemType::WALL_ && !carries ? "PlaceItem_Wall"
                                                                              : "PlaceItem_Normal");
}

// The object still has its ghost tint, layers and disabled colliders, so it must not go back to a
// pool.
void UsePlaceItem::CancelPlace() { Resources().DestoryInstanceObj(Host(), /*canPool=*/false); }
// Restores the look and the colliders but not the position, which the caller has to set.
void UsePlaceItem::CancelMove() { MakeReal(); }

void UsePlaceItem::Describe(Fields& fields) {
  fields.Read("CanPlace", [this] { return CanPlace(); });
}

}  // namespace seaside
