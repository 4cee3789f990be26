#pragma once
#include "engine/base/Json.h"
#include "social/clothing/ClothingTag.h"

#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// Knows the tags of all clothes, who likes them, and which pieces go together. The records are valid for the
// whole game.
class ClothingTagManager {
 public:
  using Words = ClothingTag::Words;
  using Pieces = std::vector<const ClothingTag*>;
  // By type, in the order in which they are put on.
  using Outfit = OrderedMap<std::string, const ClothingTag*>;

  void Init();
  // Skips a broken entry with a warning.
  void LoadClothingTags(const Json& asset);
  void LoadNPCClothingPreferences(const Json& asset);

  // ---- Finding pieces
  const ClothingTag* GetClothingTag(std::string_view itemId) const;  // none if the item isn't clothing
  const std::vector<ClothingTag>& GetAllTags() const { return clothingTags; }
  const ClothingPreference* GetPreference(std::string_view nameId) const {
    return npcClothingPreferences.Find(nameId);
  }
  // Returns `itemDesc`, or what is said of the garment if that is blank.
  std::string ResolveItemDescription(std::string_view itemId, const std::string& itemDesc) const;
  // Returns the pieces that have all of these words.
  Pieces SearchByTags(const Words& style, const Words& color = {}, const Words& season = {},
                      const Words& gender = {}, const Words& age = {}, const Words& occasion = {}) const;
  static std::string TypeDisplayName(const std::string& type);

  // ---- Rating
  std::string GetNPCClothingAttitude(std::string_view nameId, const ClothingTag& piece) const;
  static int CalculateCompatibilityScore(const ClothingTag& a, const ClothingTag& b,
                                         const ClothingPreference* taste);
  static int CountOverlap(const Words& a, const Words& b);
  static int CalculateOutfitScore(const ClothingTag* top, const ClothingTag* bottom = nullptr,
                                  const ClothingTag* shoes = nullptr, const ClothingTag* headwear = nullptr,
                                  const ClothingTag* accessory = nullptr);

  // ---- Choosing
  // Returns clothes that the person owns, doesn't hate, and that go very well with the piece. Can be empty.
  const ClothingTag* FindCompatibleClothing(std::string_view nameId, const ClothingTag& piece,
                                            std::string_view targetType, const Words& inventory) const;
  static const ClothingTag* FindCompatible(std::string_view type, const ClothingTag& core, const Pieces& pool,
                                           const ClothingPreference* taste);
  Outfit MatchOutfitForNPC(std::string_view nameId, const Words& inventory, const Words& initialIds) const;
  Pieces RecommendBestOutfit(const Words& styles, const Words& seasons) const;

 private:
  Pieces PiecesOf(const Words& itemIds) const;  // contains each piece once

  std::vector<ClothingTag> clothingTags;
  OrderedMap<std::string, size_t> clothingTagDict;  // the index of the first tag with that id
  OrderedMap<std::string, ClothingPreference> npcClothingPreferences;
};

ClothingTagManager& Clothes();  // of the running game

}  // namespace seaside
