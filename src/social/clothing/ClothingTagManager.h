#pragma once
#include "engine/base/Json.h"
#include "social/clothing/ClothingTag.h"

#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// What clothes say, who likes them, and what goes with what. Its records hold for the whole game.
class ClothingTagManager {
 public:
  using Words = ClothingTag::Words;
  using Pieces = std::vector<const ClothingTag*>;
  using Outfit = OrderedMap<std::string, const ClothingTag*>;  // by type, in the order of putting on

  void Init();
  // A broken entry is left out with a warning.
  void LoadClothingTags(const Json& asset);
  void LoadNPCClothingPreferences(const Json& asset);

  // ---- Looking up
  const ClothingTag* GetClothingTag(std::string_view itemId) const;  // none for what is no clothing
  const std::vector<ClothingTag>& GetAllTags() const { return clothingTags; }
  const ClothingPreference* GetPreference(std::string_view nameId) const {
    return npcClothingPreferences.Find(nameId);
  }
  // The one given; the garment's own when that is blank.
  std::string ResolveItemDescription(std::string_view itemId, const std::string& itemDesc) const;
  // Those that have all of these words.
  Pieces SearchByTags(const Words& style, const Words& color = {}, const Words& season = {},
                      const Words& gender = {}, const Words& age = {}, const Words& occasion = {}) const;
  static std::string TypeDisplayName(const std::string& type);

  // ---- Judging
  std::string GetNPCClothingAttitude(std::string_view nameId, const ClothingTag& piece) const;
  static int CalculateCompatibilityScore(const ClothingTag& a, const ClothingTag& b,
                                         const ClothingPreference* taste);
  static int CountOverlap(const Words& a, const Words& b);
  static int CalculateOutfitScore(const ClothingTag* top, const ClothingTag* bottom = nullptr,
                                  const ClothingTag* shoes = nullptr, const ClothingTag* headwear = nullptr,
                                  const ClothingTag* accessory = nullptr);

  // ---- Choosing
  // Of what that one owns and does not hate, what goes really well with the piece; maybe nothing.
  const ClothingTag* FindCompatibleClothing(std::string_view nameId, const ClothingTag& piece,
                                            std::string_view targetType, const Words& inventory) const;
  static const ClothingTag* FindCompatible(std::string_view type, const ClothingTag& core, const Pieces& pool,
                                           const ClothingPreference* taste);
  Outfit MatchOutfitForNPC(std::string_view nameId, const Words& inventory, const Words& initialIds) const;
  Pieces RecommendBestOutfit(const Words& styles, const Words& seasons) const;

 private:
  Pieces PiecesOf(const Words& itemIds) const;  // each once

  std::vector<ClothingTag> clothingTags;
  OrderedMap<std::string, size_t> clothingTagDict;  // where the first with that id stands
  OrderedMap<std::string, ClothingPreference> npcClothingPreferences;
};

}  // namespace seaside
