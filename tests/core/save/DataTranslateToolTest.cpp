/*
 * Checks how game values become JSON or '#'-separated text and come back. The expected JSON is
 * compared as written text, so the order of keys and the ".0" of whole floats are part of what is
 * fixed here. Much of the input for reading is damaged on purpose, with missing keys, wrong kinds
 * or repeated entries.
 */
#include "core/save/DataTranslateTool.h"

#include <gtest/gtest.h>

namespace seaside {
namespace {

TEST(DataTranslateTool, VectorsAreRoundedInSinglePrecision) {
  // Ties go to the even digit: 12.5 hundredths give 12, 37.5 give 38. The float -2.675f lies a
  // little nearer to zero than the tie, but times 100 in single precision it is exactly -267.5 and
  // so becomes -268; in double precision it would end as -2.67.
  const std::pair<float, float> cases[] = {{0.125f, 0.12f},   {0.375f, 0.38f}, {-0.125f, -0.12f},
                                           {-2.675f, -2.68f}, {0.135f, 0.14f}, {1.005f, 1.f},
                                           {2.5f, 2.5f},      {-0.004f, 0.f}};
  for (const auto& [value, rounded] : cases)
    EXPECT_EQ(DataTranslateTool::VecToJson({value, 0, 0})["x"].AsFloat(), rounded) << value;
}

TEST(DataTranslateTool, ReadsWhatItWrote) {
  // The width of 10.005 is written as 10.0, so the box read back ends at 1 + 10 = 11.
  const Box box{{1, 2}, {11.005f, 5}};
  const Json json = DataTranslateTool::RectToJson(box);
  EXPECT_EQ(json.Write(), R"({"position":{"x":1.0,"y":2.0,"z":0.0},"size":{"x":10.0,"y":3.0,"z":0.0}})");
  EXPECT_EQ(DataTranslateTool::JsonToRect(json).max, Vec2(11, 5));

  DataTranslateTool::StrIntDict dict;
  // "b" goes in before "a" to show that entries are saved in the order of insertion.
  dict["b"] = 2;
  dict["a"] = 1;
  const Json saved = DataTranslateTool::StrIntDictToJson(dict);
  EXPECT_EQ(saved.Write(), R"([{"key":"b","value":2},{"key":"a","value":1}])");
  // Reading replaces what the dictionary held, so "old" must be gone afterwards.
  dict["old"] = 3;
  EXPECT_EQ(DataTranslateTool::StrIntDictToJson(DataTranslateTool::JsonToStrInt(dict, saved)), saved);

  // Whole and real numbers stand for each other; anything else is 0, and what is missing fails.
  EXPECT_EQ(DataTranslateTool::JsonToVec2Int(Json::Parse(R"({"x":-1.9,"y":"4"})")), (Vec2Int{-1, 0}));
  EXPECT_THROW(DataTranslateTool::JsonToVec(Json::Parse(R"({"x":1,"y":2})")), std::exception);
}

TEST(DataTranslateTool, BrokenEntriesAreLeftOut) {
  DataTranslateTool::StrIntDict dict;
  // Of two entries with the same key the first one stays: "a" remains 1.
  DataTranslateTool::JsonToStrInt(
      dict, Json::Parse(R"([{},7,{"key":"a","value":1},{"key":"a","value":2},{"key":"b"}])"));
  EXPECT_EQ(DataTranslateTool::StrIntDictToJson(dict).Write(), R"([{"key":"a","value":1}])");
  std::vector<std::string> list;
  EXPECT_EQ(DataTranslateTool::JsonToStrList(list, Json::Parse(R"(["a",null,"b"])")),
            (std::vector<std::string>{"a", "b"}));
}

TEST(DataTranslateTool, PlainTextForms) {
  EXPECT_EQ(DataTranslateTool::GetDataStr(std::vector{1, 2, 3}), "1#2#3");
  EXPECT_EQ(DataTranslateTool::GetDataStr(std::vector<bool>{true, false}), "1#0");
  EXPECT_EQ(DataTranslateTool::DecodeDataStr<int>("1##3"), (std::vector{1, 0, 3}));
  EXPECT_EQ(DataTranslateTool::DecodeDataStr<std::string>("").size(), 1u);
  EXPECT_TRUE(DataTranslateTool::DecodeDataStr_single<bool>("false"));
  EXPECT_EQ(DataTranslateTool::DecodeDataStr_single<Vec2Int>("3 -4"), (Vec2Int{3, -4}));
}

}  // namespace
}  // namespace seaside
