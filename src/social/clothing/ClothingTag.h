#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// What a piece of clothing says, in words that tastes and the mirror know.
struct ClothingTag {
  using Words = std::vector<std::string>;

  std::string id, name;
  std::string type;  // "Top", "Bottom", "Outfit", "Shoes", "Hat", "Accessory", "Hair" or "Socks"
  std::string description;
  bool npcOnly = false;  // the player can't get it
  Words styleTags, colorTags, seasonTags, genderTags, ageTags, materialTags, occasionTags, comfortTags,
      festivalTags, originTags;

  bool HasTag(std::string_view word) const;
  std::string ToString() const;
};

// How much each kind of word counts for somebody.
struct ClothingPreferencePriority {
  float stylePriority = 0, colorPriority = 0, seasonPriority = 0, agePriority = 0, genderPriority = 0,
        occasionPriority = 0, materialPriority = 0;
};

// Somebody's taste in clothes.
struct ClothingPreference {
  ClothingTag::Words loveTags, likeTags, neutralTags, dislikeTags, hateTags;
  ClothingPreferencePriority priority;

  int CalculateTagScore(const ClothingTag::Words& words, float weight) const;
  int CalculateClothingPreferenceScore(const ClothingTag& piece) const;  // -100 to 100
  static std::string GetClothingAttitudeText(int score);  // "love", "like", "neutral", "dislike" or "hate"
  static int FriendlyFor(std::string_view attitude);      // what a gift that is taken so does to a friendship
};

}  // namespace seaside
