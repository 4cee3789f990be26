#pragma once
#include "engine/base/OrderedMap.h"
#include "tables/StaticTable.h"

namespace seaside {

struct Picture;

// The kind of an item, which decides what using it does: `row->ItemType == BegItemType::FOOD_`. Bags are
// sorted by it.
struct BegItemType {
  enum : int {
    NORMAL_,  // materials, coins, boxes, scrolls
    CLOTH_,
    FOOD_,
    ART_WORK_,  // furniture and other things that can be placed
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

// All items of the game. Names and descriptions are in Simplified Chinese, which is also the key of their
// translations.
struct ItemConfig : StaticTable<ItemConfig> {
  std::string ID, textName, Desc;
  // For things without a template for the hand: 1 and 2 are carried as medium and large things, others can't
  // be.
  int Size = 0;
  std::string HasHandItem;  // the template that appears in the hand
  int FoldNum = 0;          // how many units fit into a slot of the bag
  std::string texturePath;
  int ItemType = 0, SubItemType = 0;
  int IsMLRChoice = 0;     // whether the clothing shop M.L.R can offer it
  int CanbeGetOrMove = 0;  // if not 0, it can be taken back after it was placed
  std::vector<std::string> init_tags;
  std::string add_config;  // its properties, or the land that a deed is for
  std::string releventTxt0, releventTxt1;
  int Reference_Price = 0;
  int gobadHours = 0;  // how many game hours food stays fresh
  int CanDrop = 0;     // whether the player's stall can sell it

  // Returns the starting values of a new item: "baoshi:21&jingli:18" as numbers, then the five that every
  // item has. A dish without add_config has those of its recipe. Throws std::runtime_error if the text is
  // broken.
  OrderedMap<std::string, float> Properties() const;
  std::vector<std::string> Tags() const;  // the tags in init_tags, without blank ones
  // The item's own picture, or the one that it shares with others. Use this function wherever an item is
  // shown.
  const Picture* Sprite() const;

  static constexpr const char* kPlace = "items";
  static const TableColumns<ItemConfig>& Columns();
};

}  // namespace seaside
