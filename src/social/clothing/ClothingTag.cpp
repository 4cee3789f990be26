/*
 * Scores a piece of clothing against a person's tastes and turns the score into an attitude and a
 * change in friendship. CalculateClothingPreferenceScore adds up the weighted tag groups,
 * GetClothingAttitudeText names the result, and FriendlyFor looks that name up, so the last two
 * must use the same words.
 */
#include "social/clothing/ClothingTag.h"

#include "engine/base/Characters.h"
#include "engine/base/Lists.h"
#include "engine/base/Numbers.h"

#include <algorithm>

namespace seaside {

namespace {
constexpr int kBestScore = 100;
}

bool ClothingTag::HasTag(std::string_view word) const {
  for (const Words* words : {&styleTags, &colorTags, &seasonTags, &genderTags, &ageTags, &materialTags,
                             &occasionTags, &comfortTags, &festivalTags, &originTags})
    if (Contains(*words, word)) return true;
  return false;
}

bool ClothingTag::IsInCatalogue() const {
  // Lower case first, so that "Hair" and "hair" are treated alike.
  const std::string kind = ToLower(type);
  return !npcOnly && kind != "hair" && kind != "socks";
}

std::string ClothingTag::ToString() const {
  std::string text = "ID: " + id + ", Name: " + name + ", Type: " + type + ", Styles: [";
  for (size_t i = 0; i < styleTags.size(); ++i) text += (i > 0 ? ", " : "") + styleTags[i];
  return text + "]";
}

// The first list that holds a word decides, so one both loved and hated counts as loved. A word in
// no list adds nothing.
int ClothingPreference::CalculateTagScore(const ClothingTag::Words& words, float weight) const {
  const std::pair<const ClothingTag::Words*, float> lists[] = {
      {&loveTags, 3}, {&likeTags, 2}, {&neutralTags, 0}, {&dislikeTags, -2}, {&hateTags, -4}};
  int score = 0;
  for (const std::string& word : words) {
    const auto first =
        std::ranges::find_if(lists, [&](const auto& list) { return Contains(*list.first, word); });
    // Rounds per word, with halves to the even number: at a weight of 1.5 a loved word is 4.5 and
    // counts 4, so two make 8, not 9.
    if (first != std::end(lists)) score += RoundHalfEven(weight * first->second);
  }
  return score;
}

int ClothingPreference::CalculateClothingPreferenceScore(const ClothingTag& piece) const {
  // This tag skips the tastes and gives the full score to anyone.
  if (piece.HasTag("mlr_special_support")) return kBestScore;
  // Comfort, festival and origin tags don't enter the score, though HasTag does find them.
  const int score = CalculateTagScore(piece.styleTags, priority.stylePriority) +
                    CalculateTagScore(piece.colorTags, priority.colorPriority) +
                    CalculateTagScore(piece.seasonTags, priority.seasonPriority) +
                    CalculateTagScore(piece.genderTags, priority.genderPriority) +
                    CalculateTagScore(piece.ageTags, priority.agePriority) +
                    CalculateTagScore(piece.materialTags, priority.materialPriority) +
                    CalculateTagScore(piece.occasionTags, priority.occasionPriority);
  return std::clamp(score, -kBestScore, kBestScore);
}

// At a weight of 1, one liked word gives 2, "like"; a loved and a liked one give 5, "love"; a
// single hated word gives -4, still "dislike".
std::string ClothingPreference::GetClothingAttitudeText(int score) {
  if (score >= 5) return "love";
  if (score >= 2) return "like";
  if (score >= -1) return "neutral";
  return score >= -4 ? "dislike" : "hate";
}

int ClothingPreference::FriendlyFor(std::string_view attitude) {
  static constexpr std::pair<std::string_view, int> kChanges[] = {
      {"love", 120}, {"like", 80}, {"neutral", 30}, {"dislike", -40}, {"hate", -80}};
  for (const auto& [word, change] : kChanges)
    if (word == attitude) return change;
  // An unknown word changes nothing.
  return 0;
}

}  // namespace seaside
