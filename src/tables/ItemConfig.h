#pragma once
#include "engine/base/OrderedMap.h"
#include "tables/StaticTable.h"

namespace seaside {

struct Picture;

// What an item is, and so what using it does: `row->ItemType == BegItemType::FOOD_`. Bags sort by it.
struct BegItemType {
  enum : int {
    NORMAL_,  // materials, coins, boxes, scrolls
    CLOTH_,
    FOOD_,
    ART_WORK_,  // furniture, and whatever else is placed
    BOOK_,
    TOOL_,
    LAND_,  // soil
    SEED_,
    ANIMAL_,
    FEED_,
    REMOVE_LICENSE_,
    DI_QI,  // land deeds
    FERT_
  };
};

// Every kind of item there is. Names and descriptions are Simplified Chinese, and the keys of their
// translations.
struct ItemConfig : StaticTable<ItemConfig> {
  std::string ID, textName, Desc;
  int Size = 0;             // how to carry what has no hand object: 1 medium, 2 large, else not at all
  std::string HasHandItem;  // the template in the hand that holds it
  int FoldNum = 0;          // units to a slot of the bag
  std::string texturePath;
  int ItemType = 0, SubItemType = 0;
  int IsMLRChoice = 0;     // M.L.R may offer it
  int CanbeGetOrMove = 0;  // once placed it can be taken back; any value but 0
  std::vector<std::string> init_tags;
  std::string add_config;  // its properties, or the land that a deed grants
  std::string releventTxt0, releventTxt1;
  int Reference_Price = 0;
  int gobadHours = 0;  // game hours until food has spoiled
  int CanDrop = 0;     // the player's stall may sell it

  // What a new item of this kind starts with: "baoshi:21&jingli:18" as numbers, and the five that every item
  // has behind them. Throws std::runtime_error when the text is broken.
  OrderedMap<std::string, float> Properties() const;
  std::vector<std::string> Tags() const;  // those of init_tags that are not blank
  // Its picture: its own, or the one that it shares with others. Everything that shows an item asks here.
  const Picture* Sprite() const;

  static constexpr const char* kPlace = "items";
  static const TableColumns<ItemConfig>& Columns();
};

}  // namespace seaside
