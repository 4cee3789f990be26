/*
 * Builds the filter from a short word list in mixed line endings and checks that words are masked
 * or found across case, character width and separators, while the separators themselves stay.
 */
#include "front/SensitiveWordFilter.h"

#include <gtest/gtest.h>

namespace seaside {
namespace {

TEST(SensitiveWordFilter, MasksTheLongestWordHoweverItIsWritten) {
  const auto filter = SensitiveWordFilter::FromText("ab\r\nabcd\rbc\n # no\n// on\n- x -\nＦｏ ｏ\n坏话\n😀");
  // In "abc" the match starts at the left with ab, so bc is never tried and c stays. The emoji is
  // masked by two asterisks.
  const std::pair<const char*, const char*> cases[] = {
      {"xA bx", "x* *x"}, {"a.b.", "*.*."},       {"abc", "**c"},         {"abcd", "****"}, {" ab", " **"},
      {"ＦＯo", "***"},   {"no on x", "no on x"}, {"说坏，话", "说*，*"}, {"", ""},         {"a😀b", "a**b"}};
  for (const auto& [text, masked] : cases) EXPECT_EQ(filter.ReplaceSensitiveWords(text), masked);
  EXPECT_EQ(filter.FindAllSensitiveWords("A-B, foo"), (std::vector<std::string>{"A-B", "foo"}));
  EXPECT_EQ(filter.KeepChineseOnlyAndReplaceToSingleMaskIfContains("坏1话", ""), "*");
  EXPECT_EQ(filter.KeepChineseOnlyAndReplaceToSingleMaskIfContains("ab中文１"), "中文");
  EXPECT_THROW(SensitiveWordFilter::FromTextAsset("none"), std::invalid_argument);
}

}  // namespace
}  // namespace seaside
