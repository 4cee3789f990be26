/*
 * Checks how texts are translated, filled with arguments and shown. The Chinese source text is the
 * key of a row in LanguageConfig, and the language comes from the ConfigManager in the world.
 * GText and GSceneText apply this to labels and signs, and the loader adds rows from JSON. The
 * table is shared and the tests leave their rows in it, so they use IDs of their own.
 */
#include "core/ConfigManager.h"
#include "core/GText.h"
#include "core/KeptText.h"
#include "engine/base/Json.h"
#include "engine/draw/TextRenderer.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "engine/ui/Label.h"
#include "tables/LanguageConfig.h"
#include "tables/LanguageConfigLoader.h"
#include "ui/widgets/GSceneText.h"

#include <gtest/gtest.h>

namespace seaside {
namespace {

TEST(GText, ShowsTheLanguageOfThePlayer) {
  LanguageConfig row;
  row.ID = "测试{0}";
  row.English = "Test {0}!";
  row.Korean = "시험 {0}";
  // Blank counts as missing, so Japanese falls back to the source text, just as Traditional
  // Chinese does with no text at all.
  row.Japanese = "  ";
  LanguageConfig::Rows().Set(row);
  EXPECT_EQ(GText::GFormat("测试{0}", {1}), "测试1");  // nobody has a language yet

  World world;
  ConfigManager& config = *world.Create("config")->Add<ConfigManager>();
  const std::pair<LanguageType, std::string> cases[] = {{LanguageType::Chinese_, "测试1"},
                                                        {LanguageType::English_, "Test 1!"},
                                                        {LanguageType::Japanese_, "测试1"},
                                                        {LanguageType::Koeran_, "시험 1"},
                                                        {LanguageType::Traditional_Chinese_, "测试1"}};
  // Made once, before a language is chosen. It keeps the pattern and its arguments, so the same
  // string reads differently in each language below.
  const std::string kept = KeptText("测试{0}", {1});
  for (const auto& [language, text] : cases) {
    config.PlayerConfig()._allLangConfig = {{language, ""}};
    EXPECT_EQ(GText::GFormat("测试{0}", {1}), text);
    EXPECT_EQ(GText::GetLocalizeText(kept), text);
  }

  config.PlayerConfig()._allLangConfig = {{LanguageType::English_, ""}};
  const Ref<Object> object = world.Create("title");
  object->Add<Label>()->SetText("测试{0}");
  object->Add<GText>();
  world.RunFrame();
  // Without arguments the placeholder stays visible.
  EXPECT_EQ(object->Get<Label>()->Text(), "Test {0}!");
  // An argument that is itself a key gets translated, but the {0} it brings along isn't filled in
  // again.
  EXPECT_EQ(GText::GetLocalizeText(KeptText("{1}、{0}", {"测试{0}", "海"})), "海、Test {0}!");
}

TEST(GText, OnlyTextsOfTheGameNameKeys) {
  LanguageConfig row;
  row.ID = "测试按{Jump}";
  LanguageConfig::Rows().Set(row);
  Input input;
  World world;
  world.Create("config")->Add<ConfigManager>();
  EXPECT_EQ(GText::GetLocalizeText(row.ID), "测试按" + input.KeyFor("Jump"));
  // These have no row, so they come back untouched, even a brace that is never closed. Only a text
  // from the table has {Jump} replaced by a key.
  for (const char* name : {"{Jump}", "{Foo}", "{"}) EXPECT_EQ(GText::GetLocalizeText(name), name);
}

TEST(GText, ASignKeepsToItsBoardAndFollowsTheLanguage) {
  LanguageConfig row;
  row.ID = "测试招牌";
  row.English = "A Very Long Shop Name";
  LanguageConfig::Rows().Set(row);
  World world;
  ConfigManager& config = *world.Create("config")->Add<ConfigManager>();
  config.PlayerConfig()._allLangConfig = {{LanguageType::English_, ""}};
  const Ref<TextRenderer> sign = world.Create("sign")->Add<TextRenderer>();
  sign->SetText(row.ID);
  // Measured with the source text before GSceneText is added, because this width is what the
  // longer translation is held to.
  const float board = sign->Size().x;
  sign->Host().Add<GSceneText>();
  world.RunFrame();
  EXPECT_EQ(sign->Text(), row.English);
  EXPECT_LT(sign->Size().x, board * 1.4f);

  config.PlayerConfig()._allLangConfig = {{LanguageType::Chinese_, ""}};
  GText::UpdateLanguage();
  EXPECT_EQ(sign->Text(), row.ID);
  // Equal, not just close: the shrinking for English has to be undone completely.
  EXPECT_EQ(sign->Size().x, board);
}

TEST(GText, MoreTranslationsComeFromTexts) {
  LanguageConfig known;
  known.ID = "测试旧";
  known.English = known.Korean = "old";
  LanguageConfig::Rows().Set(known);
  // The entry with a null and the bare 5 are skipped without stopping the rest, and a numeric ID
  // or text is taken as its digits.
  LanguageConfigLoader::LoadJsonToLanguageConfig(Json::Parse(R"([{"ID": "测试坏", "English": null}, 5,
      {"ID": "测试旧", "English": "new", "Korean": "새", "TraditionChinese": "測試舊"}, {"ID": 7, "Japanese": 7}])"),
                                                 "more");
  const LanguageConfig& row = *LanguageConfig::GetData("测试旧");
  // The Korean part is empty: the new row replaces the old one whole, and the loader doesn't take
  // over the Korean text.
  EXPECT_EQ(row.English + row.Korean + row.TraditionalChinese, "new測試舊");
  EXPECT_EQ(LanguageConfig::GetData("7")->Japanese, "7");
  EXPECT_FALSE(LanguageConfig::GetData("测试坏"));
}

}  // namespace
}  // namespace seaside
