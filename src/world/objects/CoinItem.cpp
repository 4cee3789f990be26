/*
 * Handles a stack on the ground from its creation to its return to the pool. CreateCoinItem takes
 * an object from the pool, fills it and finds it a free place. BeGet moves the stack into the bag
 * and sets _isInDestroy, after which OnFrame counts down and returns the object. The pool hooks
 * reset what the next use must not inherit.
 */
#include "world/objects/CoinItem.h"

#include "characters/PawnManager.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/resources/ResourceManager.h"
#include "engine/animation/Animator.h"
#include "engine/base/Random.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "homes/HouseState.h"
#include "items/bags/FullBag.h"
#include "items/bags/TBeg.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"
#include "world/BaseSceneManager.h"
#include "world/Walls.h"

namespace seaside {

REGISTER_COMPONENT(CoinItem);

Ref<CoinItem> CoinItem::CreateCoinItem(std::string_view itemId, Vec3 pos, float randomRange) {
  return CreateCoinItem(std::make_shared<seaside::BegItem>(std::string(itemId)), pos, randomRange);
}

// The item must not be null, as Init reads its config and its sale flag is cleared at the end.
// Returns null if the pool has no usable object.
Ref<CoinItem> CoinItem::CreateCoinItem(std::shared_ptr<seaside::BegItem> item, Vec3 pos, float randomRange) {
  const Ref<Object> object = Resources().InstanceObj("CoinItem", PawnManager::instance->Host());
  const Ref<CoinItem> coin = object ? object->Get<CoinItem>() : nullptr;
  if (!coin) return nullptr;
  coin->Init(item);
  object->SetPosition(pos + Vec3(0, 0.2f));
  // The bounds are read after the object was placed, because the way aside is measured from there.
  // FreeWay gets the random distance and returns the one to use: with a range of 1 the wish lies
  // between -1 and 1.
  const float aside = FreeWay(object->Get<BoxCollider>()->Bounds(), Random::Real(-randomRange, randomRange));
  object->SetPosition(object->Position() + Vec3(aside, 0));
  item->is_in_sale = false;
  return coin;
}

void CoinItem::Init(std::shared_ptr<seaside::BegItem> item) {
  _begItem = std::move(item);
  if (_sprite) _sprite->SetSprite(_begItem->Config().Sprite());
}

// Needs a stack. In an animal house everything stays. Elsewhere the stack must have the tag "egg"
// and lie on usable outdoor land or in a house that the player has; outside all scenes nothing
// stays.
bool CoinItem::StaysThere() const {
  const Ref<BaseScene> place = BaseSceneManager::instance->GetPointScene(Vec2(Host().Position()));
  if (!place) return false;
  if (place->Host().Get<HouseState_AnimalHouse>()) return true;
  const Ref<HouseState> house = place->ReleventHouseState();
  return _begItem->CheckHasTag("egg") &&
         (place->HasUsableOutdoorLand() || (house && Player()->GetHasHouse(house)));
}

void CoinItem::TellNoRoom(std::string_view notice, const Picture* picture) const {
  TellBagIsFull(notice, picture);
  if (!StaysThere())
    CommonUIUtils::AddQuickMsgInDeltaTime("地上的东西，你离开后会送到礼堂门口的失物招领箱", 6);
}

bool CoinItem::BeGet() {
  // A stack that was already taken can't be taken again while its object fades out.
  if (_isInDestroy || !_begItem) return false;
  // Read before the stack is handed to the bag, so the notice tells what lay on the ground.
  const std::string id = _begItem->itemId;
  const int number = _begItem->number;
  if (!Player()->MainBeg()->AddItem(_begItem)) {
    TellNoRoom("背包已满");
    return false;
  }
  CommonUIUtils::AddItemPop(id, number);
  if (const Ref<Animator> animator = Host().Get<Animator>()) animator->SetBool("has_get", true);
  _isInDestroy = true;
  return true;
}

void CoinItem::AddForce() {
  if (const Ref<Body> body = Host().Get<Body>()) body->Hit({0, _power_gen});
}

void CoinItem::OnFrame() {
  if (!_isInDestroy) return;
  _destoryAccTime += Time::instance().Frame();
  // The animation gets one second to play. Without an animator there is nothing to wait for, so
  // the object goes back in the next frame.
  if (_destoryAccTime >= 1 || !Host().Get<Animator>()) Resources().DestoryInstanceObj(Host());
}

void CoinItem::InPool() {
  // Drops this object's share of the stack, which may now belong to the bag.
  _begItem = nullptr;
  _destoryAccTime = 0;
  _isInDestroy = false;
}

void CoinItem::OutPool() {
  // Clears the flag that BeGet set, or a reused object would still count as picked up in its
  // animation.
  if (const Ref<Animator> animator = Host().Get<Animator>()) animator->SetBool("has_get", false);
}

void CoinItem::Describe(Fields& fields) {
  FIELDS(_sprite, _power_gen);
  fields.Read("item", [this] { return _begItem ? _begItem->itemId : ""; });
}

}  // namespace seaside
