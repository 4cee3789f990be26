#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// Finds the words of a list in a text and masks them. It also finds them with other case, with full-width
// letters, and with spaces or signs between the letters. Characters are UTF-16 units, so an emoji is two that
// aren't signs.
class SensitiveWordFilter {
 public:
  // The text has one word in each line, with at least two characters. Lines that begin with "#" or "//" are
  // comments.
  static SensitiveWordFilter FromText(std::string_view wordsText);
  static SensitiveWordFilter FromTextAsset(const std::string& asset);  // reads content/texts/NAME.txt
  void LoadFromText(std::string_view wordsText);
  void LoadFromLines(const std::vector<std::string_view>& words);
  void Clear() { _nodes = {TrieNode()}; }

  bool ContainsSensitiveWord(std::string_view text) const { return !FindAllSensitiveWords(text).empty(); }
  std::vector<std::string> FindAllSensitiveWords(std::string_view text) const;
  std::string ReplaceSensitiveWords(std::string_view text, char16_t mask = '*') const;
  std::string ReplaceToSingleMaskIfContains(std::string_view text, std::string_view mask = "*") const;
  static std::string KeepChineseOnly(std::string_view text);
  std::string KeepChineseOnlyAndReplaceToSingleMaskIfContains(std::string_view text,
                                                              std::string_view mask = "*") const {
    return ReplaceToSingleMaskIfContains(KeepChineseOnly(text), mask);
  }

 private:
  struct TrieNode {
    std::map<char16_t, size_t> Next;
    bool IsEnd = false;
  };
  struct Match {
    size_t start, length;
  };

  void AddWord(std::u16string_view word);
  // The length of the longest listed word at the start of `text`, or 0.
  size_t TryMatchAt(std::u16string_view text) const;
  std::vector<Match> Matches(std::u16string_view text) const;

  std::vector<TrieNode> _nodes{1};  // the first one is the root
};

}  // namespace seaside
