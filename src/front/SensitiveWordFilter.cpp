/*
 * Keeps the listed words in a trie and searches a text for them from left to right. Words and text
 * get the same normalisation, but signs are removed from the words, while in the text the search
 * steps over them. Matches are positions in the UTF-16 text as it was written, so masking and
 * reporting work on the original characters.
 */
#include "front/SensitiveWordFilter.h"

#include "engine/base/Characters.h"
#include "engine/base/Files.h"
#include "engine/base/Text.h"

#include <algorithm>
#include <stdexcept>

namespace seaside {

namespace {

char16_t NormalizeChar(char32_t character) {
  // Full-width A, 0xFF21, becomes 0x41 and then "a".
  constexpr char32_t kFullWidth = 0xFEE0;  // the distance from the ASCII character
  const bool isFullWidth = character >= 0xFF01 && character <= 0xFF5E;
  return static_cast<char16_t>(ToLower(isFullWidth ? character - kFullWidth : character));
}

bool IsSpace(char16_t character) {
  return KindOf(character) == CharacterKind::Space || (character >= '\t' && character <= '\r') ||
         character == 0x85;
}

bool IsSkippable(char16_t character) {
  const CharacterKind kind = KindOf(character);
  return IsSpace(character) || kind == CharacterKind::Punctuation || kind == CharacterKind::Symbol;
}

bool IsChineseChar(char16_t c) {
  return (c >= 0x4E00 && c <= 0x9FFF) || (c >= 0x3400 && c <= 0x4DBF) || (c >= 0xF900 && c <= 0xFAFF);
}

// Returns an empty word for a comment or an empty line.
std::u16string NormalizeWord(std::string_view line) {
  std::u16string word = ToUtf16(line);
  word.erase(word.begin(), std::ranges::find_if_not(word, IsSpace));
  // The test for comments comes after the leading spaces are gone, but before signs are dropped,
  // as that would remove its marks.
  if (word.starts_with(u'#') || word.starts_with(u"//")) return {};
  std::ranges::transform(word, word.begin(), NormalizeChar);
  std::erase_if(word, IsSkippable);
  // The length counts after the signs are gone: "a-b" stays as "ab", while "a!" is dropped.
  return word.size() >= 2 ? word : u"";
}

}  // namespace

SensitiveWordFilter SensitiveWordFilter::FromText(std::string_view wordsText) {
  SensitiveWordFilter filter;
  filter.LoadFromText(wordsText);
  return filter;
}

SensitiveWordFilter SensitiveWordFilter::FromTextAsset(const std::string& asset) {
  std::string text;
  if (!Files::Read(Files::Content() / "texts" / (asset + ".txt"), text)) throw std::invalid_argument("asset");
  return FromText(text);
}

void SensitiveWordFilter::LoadFromText(std::string_view wordsText) {
  // A Windows line end becomes two breaks, and NormalizeWord drops the empty line between them.
  // The views point into a temporary text that lives until this statement ends.
  LoadFromLines(Split(ReplaceAll(std::string(wordsText), "\r", "\n"), '\n'));
}

void SensitiveWordFilter::LoadFromLines(const std::vector<std::string_view>& words) {
  Clear();
  for (const std::string_view line : words)
    if (const std::u16string word = NormalizeWord(line); !word.empty()) AddWord(word);
}

void SensitiveWordFilter::AddWord(std::u16string_view word) {
  size_t node = 0;
  for (const char16_t character : word) {
    // try_emplace offers the index that the next new node would get. After "ab" made nodes 1 and
    // 2, "ac" reuses 1 and gets 3, which is then appended.
    node = _nodes[node].Next.try_emplace(character, _nodes.size()).first->second;
    if (node == _nodes.size()) _nodes.emplace_back();
  }
  _nodes[node].IsEnd = true;
}

size_t SensitiveWordFilter::TryMatchAt(std::u16string_view text) const {
  size_t node = 0, length = 0;
  for (size_t i = 0; i < text.size(); ++i) {
    const char16_t character = NormalizeChar(text[i]);
    // A match can't start with a sign, so masks and results begin at a real character.
    if (i > 0 && IsSkippable(character)) continue;
    const auto next = _nodes[node].Next.find(character);
    if (next == _nodes[node].Next.end()) break;
    node = next->second;
    // Later ends overwrite earlier ones, so the longest word wins. Signs inside count, those after
    // it don't: "ab" in "a-b!" gives 3.
    if (_nodes[node].IsEnd) length = i + 1;
  }
  return length;
}

std::vector<SensitiveWordFilter::Match> SensitiveWordFilter::Matches(std::u16string_view text) const {
  std::vector<Match> matches;
  for (size_t at = 0; at < text.size();) {
    const size_t length = TryMatchAt(text.substr(at));
    if (length > 0) matches.push_back({at, length});
    // Matches don't overlap; the search goes on behind the whole match.
    at += std::max<size_t>(length, 1);
  }
  return matches;
}

std::vector<std::string> SensitiveWordFilter::FindAllSensitiveWords(std::string_view text) const {
  const std::u16string characters = ToUtf16(text);
  std::vector<std::string> words;
  for (const Match& match : Matches(characters))
    words.push_back(ToUtf8(characters.substr(match.start, match.length)));
  return words;
}

std::string SensitiveWordFilter::ReplaceSensitiveWords(std::string_view text, char16_t mask) const {
  std::u16string characters = ToUtf16(text);
  // Each unit is replaced by one unit, so later positions stay right. Signs stay: "a-b" becomes
  // "*-*".
  for (const Match& match : Matches(characters))
    for (size_t i = match.start; i < match.start + match.length; ++i)
      if (!IsSkippable(characters[i])) characters[i] = mask;
  return ToUtf8(characters);
}

std::string SensitiveWordFilter::ReplaceToSingleMaskIfContains(std::string_view text,
                                                               std::string_view mask) const {
  if (!ContainsSensitiveWord(text)) return std::string(text);
  return mask.empty() ? "*" : std::string(mask);
}

std::string SensitiveWordFilter::KeepChineseOnly(std::string_view text) {
  std::u16string characters = ToUtf16(text);
  std::erase_if(characters, [](char16_t character) { return !IsChineseChar(character); });
  return ToUtf8(characters);
}

}  // namespace seaside
