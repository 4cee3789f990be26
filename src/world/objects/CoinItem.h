#pragma once
#include "core/resources/PoolInterface.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

#include <memory>
#include <string>
#include <string_view>

namespace seaside {

class BegItem;
class SpriteRenderer;
struct Picture;

// A stack of items that lies on the ground until the player picks it up.
class CoinItem : public Component, public PoolInterface {
 public:
  // Puts the stack at a random point, up to `randomRange` left or right of the given one.
  static Ref<CoinItem> CreateCoinItem(std::string_view itemId, Vec3 pos, float randomRange);
  static Ref<CoinItem> CreateCoinItem(std::shared_ptr<seaside::BegItem> item, Vec3 pos, float randomRange);
  std::shared_ptr<seaside::BegItem> BegItem() const { return _begItem; }
  bool IsInDestory() const { return _isInDestroy; }  // it was picked up and is fading out
  void Init(std::shared_ptr<seaside::BegItem> item);
  bool BeGet();  // moves the stack into the player's bag
  // Nothing in a shed is lost, and no egg that a hen laid in the player's house or on the player's land. All
  // else goes to the Lost and Found when the player leaves.
  bool StaysThere() const;
  // Says that the bag is full, and now and then where the stack goes.
  void TellNoRoom(std::string_view notice, const Picture* picture = nullptr) const;
  void ToDestory() { _isInDestroy = true; }
  void AddForce();

  void InPool() override;
  void OutPool() override;
  void Describe(Fields& fields) override;
  void OnStart() override { AddForce(); }
  void OnFrame() override;

 private:
  std::shared_ptr<seaside::BegItem> _begItem;
  Ref<SpriteRenderer> _sprite;
  float _power_gen = 2;
  bool _isInDestroy = false;
  float _destoryAccTime = 0;
};

}  // namespace seaside
