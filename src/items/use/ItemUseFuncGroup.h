#pragma once
#include "engine/base/Json.h"
#include "items/use/ItemUseManager.h"

namespace seaside {

// All effects of using an item; each is an ItemUseFunc. content/texts/item_uses.json says which item has
// which effect, and what the boxes contain.
class ItemUseFuncGroup {
 public:
  using User = Ref<PawnController>;
  using Item = const std::shared_ptr<BegItem>&;

  static const Json& Content();
  static ItemUseFunc Named(std::string_view routine);  // none if the name is unknown

  // ---- Eating and drinking. With "UseSprite", the thing in the hand shows the item's own picture.
  static bool eatBig(User user, Item item) { return eatBigWithSprite(user, item, false); }
  static bool eatBigUseSprite(User user, Item item) { return eatBigWithSprite(user, item, true); }
  static bool eatSmall(User user, Item item) { return eatSmallWithSprite(user, item, false); }
  static bool eatSmallUseSprite(User user, Item item) { return eatSmallWithSprite(user, item, true); }
  static bool drink(User user, Item item) { return drinkWithSprite(user, item, false); }
  static bool drinkUseSprite(User user, Item item) { return drinkWithSprite(user, item, true); }
  static bool drink_magizine(User user, Item item);  // medicine works once in four hours
  static bool use_baofuwan(User user, Item item) { return TakePill(user, item, "bao_fu_wan"); }
  static bool use_bishuiwan(User user, Item item) { return TakePill(user, item, "bi_shui_wan"); }
  static bool cantEat(User user, Item item);
  // Boxes, cards and scrolls count as food, too, but nobody eats them.
  static bool Nourishes(const BegItem& item);
  // A pearl shows a vision and offers a choice of gifts.
  static bool use_houhaishenzhu(User user, Item item);
  static bool use_longshenzhu(User user, Item item);

  // ---- Scrolls and red packets
  static bool use_travel_scroll(User user, Item item);
  static bool use_wanhuatong(User user, Item item);
  static bool use_backhome_scroll(User user, Item item);
  static bool use_lishi(User user, Item item);

  // ---- Equipment and vehicles
  static bool use_oxgencapsule_low(User, Item) { return RefillTank(1000); }
  static bool use_oxgencapsule_medium(User, Item) { return RefillTank(3000); }
  static bool use_oxgencapsule_high(User, Item) { return RefillTank(6000); }
  static bool use_drill_upgrade_chip(User user, Item item);
  static bool use_vehicle(User user, Item item);

  // ---- Boxes and cards. The player gets what they contain.
  static bool use_random_box(User user, Item item);
  static bool use_cloth_box(User user, Item item);
  static bool use_haircutCard(User user, Item item);
  static bool use_mlrchoicecard(User user, Item item);

 private:
  static bool eatBigWithSprite(User user, Item item, bool useSprite);
  static bool eatSmallWithSprite(User user, Item item, bool useSprite);
  static bool drinkWithSprite(User user, Item item, bool useSprite);
  static bool TakePill(User user, Item item, const std::string& buffId);
  static bool RefillTank(float oxygen);
};

}  // namespace seaside
