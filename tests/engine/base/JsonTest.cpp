/*
 * Checks the JSON values, their parser and writer, and the ordered map that keeps members in the
 * order they were added. Most tests parse a text, change or copy the value and compare what it
 * writes, so order and number formats count as well. The map is compared with a plain vector that
 * goes through the same changes.
 */
#include "engine/base/Json.h"
#include "engine/base/Log.h"

#include <gtest/gtest.h>

namespace seaside {
namespace {

TEST(Json, ReadsBackWhatItWrote) {
  const char* text =
      R"({"z":1,"a":[null,true,-0.5,1.0,9007199254740993,1e+300],"\u9C7C":"\uD83D\uDC1F\"\\\n\u0000/\u007F","":{},"b":[]})";
  const Json value = Json::Parse(text);
  // The text must come back byte for byte. 9007199254740993 is 2^53 + 1, which a double can't
  // hold, so whole numbers have to keep their own type, and 1.0 must not turn into 1.
  EXPECT_EQ(value.Write(), text);
  EXPECT_EQ(Json::Parse(value.Write(2)), value);
  EXPECT_EQ(value["鱼"].AsText().substr(0, 4), "🐟");
  // Floats get the fewest digits that lead back to the same float, so 0.1f isn't written as the
  // longer double it would become. Infinity has no form in JSON and becomes 0.0, and a broken byte
  // becomes the replacement character.
  const std::pair<Json, const char*> cases[] = {{0.1f, "0.1"},           {16777216.f, "16777216.0"},
                                                {1.f / 3, "0.33333334"}, {0.1, "0.1"},
                                                {INFINITY, "0.0"},       {"\xFF", "\"\\uFFFD\""}};
  for (const auto& [json, written] : cases) EXPECT_EQ(json.Write(), written);
  // Numbers beyond the range of an int stop at its end, and fractions are cut towards zero.
  EXPECT_EQ(Json::Parse("1e10").AsInt(), INT32_MAX);
  EXPECT_EQ(Json::Parse("-99.9").AsInt(), -99);
}

TEST(Json, HostileTextsAreRefused) {
  // A parser that goes one call deeper for each bracket would run out of stack here; an exception
  // is expected instead.
  const std::string deep(100000, '['), endless = "{\"a\":" + deep;
  for (const std::string& text :
       {deep, endless, std::string("[1,]"), std::string("{\"a\" 1}"), std::string(""), std::string("1e999"),
        std::string("\"\xFF\""), std::string("[1] 2")})
    EXPECT_THROW(Json::Parse(text), std::runtime_error) << text.substr(0, 10);
  // 500 levels are still within the limit, and writing, copying and comparing must manage that
  // depth too.
  std::string allowed = std::string(500, '[') + std::string(500, ']');
  const Json nested = Json::Parse(allowed);
  EXPECT_TRUE(nested.Write() == allowed && nested == Json(nested));
}

TEST(Json, OfAKeyThatStandsTwiceTheLaterValueCounts) {
  const char* text = R"({"a": null, "b": 2, "a": 3})";
  // The later value takes the place of the first "a", so "a" still stands before "b".
  EXPECT_EQ(Json::Parse(text).Write(), R"({"a":3,"b":2})");
  EXPECT_THROW(Json::Parse(text, /*isStrict=*/true), std::runtime_error);

  std::string heard;
  const int listener = Log::OnEntry().Add(Owner(), [&](const LogEntry& entry) { heard += entry.message; });
  Json value;
  // Adding "a" again isn't refused, but it has to be reported once by the time the value is
  // written.
  for (const char* key : {"a", "b", "a"}) value.Add(key, 1);
  value.Write();
  Log::OnEntry().Remove(listener);
  EXPECT_EQ(heard, "\"a\" is written twice");
}

TEST(Json, PartsCanTakeThePlaceOfTheWhole) {
  Json value = Json::Parse(R"({"next": {"next": {"name": "shell"}}})");
  // The right side is a part of the value being replaced, so it must be taken out before the old
  // content is let go.
  value = value["next"];
  value = std::move(value["next"]);
  // The right side is evaluated first, so it already refers to one member when "copy" is added to
  // the same object. Growing must not spoil what is being copied.
  value["copy"] = value["name"];
  EXPECT_EQ(value.Write(), R"({"name":"shell","copy":"shell"})");
}

TEST(Json, KeysOfAnyLengthOutliveTheirText) {
  Json value;
  // The key is a temporary that is gone after each round, so the object has to keep the text
  // itself. Lengths from 0 to 59 cover short and long texts.
  for (int length = 0; length < 60; ++length) value[std::string(length, 'k')] = length;
  Json copy = value;
  value.Members().Remove(std::string(22, 'k'));
  value.Members().Remove(std::string(30, 'k'));
  // The copy still has all its members, as the removals happened in the original.
  EXPECT_EQ(copy.Size(), 60u);
  copy = std::move(value);
  for (int length = 0; length < 60; ++length)
    EXPECT_EQ(copy.Get(std::string(length, 'k'), -1), length == 22 || length == 30 ? -1 : length);
}

TEST(OrderedMap, FindsAllKeysInOrderThroughAnyChange) {
  OrderedMap<std::string, int> map;
  std::vector<std::pair<std::string, int>> expected;
  for (int i = 0; i < 100; ++i) {
    // 7 and 100 have no common divisor, so i * 7 % 100 gives each number below 100 once, out of
    // order.
    map.Set("key" + std::to_string(i * 7 % 100), i);
    expected.push_back({"key" + std::to_string(i * 7 % 100), i});
    if (i % 3 == 2) {  // take one from the middle
      // The key passed in is read from the very entry that is to be removed. The 33 removals shift
      // the entries behind them, which the map must still find afterwards.
      EXPECT_TRUE(map.Remove(std::string_view(map.begin()[i / 3].key)));
      expected.erase(expected.begin() + i / 3);
    }
  }
  // "key0" was the first entry and was removed at i = 2, so here it is new and goes to the end.
  // The search below works for either case.
  map.Set("key0", -1);  // replaced or new, like this:
  const auto known =
      std::find_if(expected.begin(), expected.end(), [](const auto& entry) { return entry.first == "key0"; });
  if (known != expected.end())
    known->second = -1;
  else
    expected.push_back({"key0", -1});
  ASSERT_EQ(map.Size(), expected.size());
  for (size_t i = 0; i < expected.size(); ++i) {
    EXPECT_EQ(map.begin()[static_cast<std::ptrdiff_t>(i)].key, expected[i].first);
    EXPECT_EQ(map.At(expected[i].first), expected[i].second);
  }
}

}  // namespace
}  // namespace seaside
