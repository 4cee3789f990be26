#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// Describes a piece of clothing with the words that people's tastes and the mirror use.
struct ClothingTag {
  using Words = std::vector<std::string>;

  std::string id, name;
  std::string type;  // "Top", "Bottom", "Outfit", "Shoes", "Hat", "Accessory", "Hair" or "Socks"
  std::string description;
  bool npcOnly = false;  // the player can't get it
  Words styleTags, colorTags, seasonTags, genderTags, ageTags, materialTags, occasionTags, comfortTags,
      festivalTags, originTags;

  bool HasTag(std::string_view word) const;
  bool IsInCatalogue() const;  // what the player can collect
  std::string ToString() const;
};

// The weight of each kind of word in a person's taste.
struct ClothingPreferencePriority {
  float stylePriority = 0, colorPriority = 0, seasonPriority = 0, agePriority = 0, genderPriority = 0,
        occasionPriority = 0, materialPriority = 0;
};

// A person's taste in clothes.
struct ClothingPreference {
  ClothingTag::Words loveTags, likeTags, neutralTags, dislikeTags, hateTags;
  ClothingPreferencePriority priority;

  int CalculateTagScore(const ClothingTag::Words& words, float weight) const;
  int CalculateClothingPreferenceScore(const ClothingTag& piece) const;  // from -100 to 100
  static std::string GetClothingAttitudeText(int score);  // "love", "like", "neutral", "dislike" or "hate"
  static int FriendlyFor(std::string_view attitude);  // how a gift with that attitude changes the friendship
};

}  // namespace seaside
