/*
 * Tests the judging and matching of clothes, the rules of the style mirror, and the panels where
 * clothes and hair are changed. The Clothes and StyleMirror tests build their managers from JSON
 * text and need no running game. The DressingTest part works on the game's player, a partner and
 * the real panels, where a choice stays a draft until it is confirmed or paid.
 */
#include "social/JsonCReader.h"
#include "social/clothing/ClothingTagManager.h"
#include "social/clothing/StyleMirrorSystem.h"
#include "support/SocialTest.h"
#include "ui/CommonUIUtils.h"
#include "ui/panels/clothes/ClothCompendiumPanel.h"
#include "ui/panels/clothes/HairStylePanel.h"
#include "ui/panels/clothes/LoverChangeClothPanel.h"

namespace seaside {
namespace {

using Ids = std::vector<std::string>;

ClothingTagManager Wardrobe() {
  ClothingTagManager clothes;
  clothes.LoadClothingTags(JsonCReader::ParseJsoncToJsonData(R"({"cloth_tag": [  // a comment
    {"id": "tee", "name": "http://tee", "type": "apron", "styleTags": ["Casual", "Street", "Retro"], "colorTags": ["Red"]},
    /* and another,
       over two lines */
    {"id": "jeans", "name": "", "type": "Bottom", "styleTags": ["Casual", "Street"]},
    {"id": "shorts", "name": "", "type": "Bottom", "styleTags": ["Casual"]},
    {"id": "rags", "name": "", "type": "Bottom", "styleTags": ["Casual", "Street", "Retro", "Cheap", "Wild"]},
    {"id": "gown", "name": "", "type": "Outfit", "styleTags": ["Formal"], "originTags": ["mlr_special_support"]},
    {"id": "cap", "name": "", "type": "Hat"}, {"id": "boots", "name": "", "type": "Shoes"}, {"id": "nameless"}]})"));
  // Casual is in both of ann's lists; the tests below show that love wins.
  clothes.LoadNPCClothingPreferences(Json::Parse(R"({"npc_clothing_preferences": [{"npc_id": "ann",
    "loveTags": ["Casual"], "hateTags": ["Red", "Cheap", "Wild", "Casual"], "priority": {"stylePriority": 1, "colorPriority": 0.5}}]})"));
  return clothes;
}

// The ids come in the outfit's own order of types, not in the order in which the pieces were
// offered.
Ids IdsOf(const ClothingTagManager::Outfit& outfit) {
  Ids ids;
  for (const auto& [type, piece] : outfit) ids.push_back(piece->id);
  return ids;
}

TEST(Clothes, AreReadFromFilesWithComments) {
  const ClothingTagManager clothes = Wardrobe();
  EXPECT_EQ(clothes.GetAllTags().size(), 7u);
  EXPECT_EQ(clothes.GetClothingTag("tee")->name, "http://tee");
  // A blank text counts as none, so one is made from the type and the first two styles. Retro, the
  // third, is left out.
  EXPECT_EQ(clothes.ResolveItemDescription("tee", " "), "这件上衣，带有Casual、Street的风格。");
  EXPECT_EQ(clothes.ResolveItemDescription("tee", "own"), "own");
  // Both tags are required: tee and rags have them, jeans lacks Retro.
  EXPECT_EQ(clothes.SearchByTags({"Street", "Retro"}).size(), 2u);
  EXPECT_THROW(JsonCReader::RemoveJsoncComments(" \n"), std::invalid_argument);
}

TEST(Clothes, AreJudgedByTaste) {
  const ClothingTagManager clothes = Wardrobe();
  // jeans is liked for Casual, the hated Red pulls tee back to neutral, and rags has two hated
  // styles. gown shares no tag with ann's loves; its origin tag mlr_special_support is what sets
  // it apart.
  for (const auto& [id, attitude] :
       {std::pair("tee", "neutral"), {"jeans", "like"}, {"rags", "hate"}, {"gown", "love"}})
    EXPECT_EQ(clothes.GetNPCClothingAttitude("ann", *clothes.GetClothingTag(id)), attitude) << id;
  // At a weight of 1.5 Casual adds 4 and Red takes 6, which leaves -2.
  EXPECT_EQ(clothes.GetPreference("ann")->CalculateTagScore({"Casual", "Red"}, 1.5f), 4 - 6);
  EXPECT_EQ(
      ClothingTagManager::CalculateOutfitScore(clothes.GetClothingTag("tee"), clothes.GetClothingTag("rags")),
      15 + 20 + 20);
}

TEST(Clothes, AreMatchedToOutfits) {
  const ClothingTagManager clothes = Wardrobe();
  const ClothingTag& tee = *clothes.GetClothingTag("tee");
  // jeans beats rags, which has more in common with tee but is hated, and shorts, which shares
  // only Casual. Without jeans neither of the two is good enough.
  EXPECT_EQ(clothes.FindCompatibleClothing("ann", tee, "Bottom", {"shorts", "rags", "jeans"})->id, "jeans");
  EXPECT_FALSE(clothes.FindCompatibleClothing("ann", tee, "Bottom", {"shorts", "rags"}));
  // Here rags does get in, as the only bottom on offer. gown takes the place of top and bottom
  // together. Without a bottom, tee is dropped and cap with it. bob has no preferences loaded and
  // gets nothing at all.
  EXPECT_EQ(IdsOf(clothes.MatchOutfitForNPC("ann", {"cap", "rags", "boots"}, {"tee"})),
            (Ids{"tee", "rags", "boots", "cap"}));
  EXPECT_EQ(IdsOf(clothes.MatchOutfitForNPC("ann", {"gown"}, {"tee", "jeans"})), Ids{"gown"});
  EXPECT_EQ(IdsOf(clothes.MatchOutfitForNPC("ann", {"tee", "cap", "boots"}, {})), Ids{"boots"});
  EXPECT_TRUE(clothes.MatchOutfitForNPC("bob", {"gown"}, {}).IsEmpty());
}

TEST(StyleMirror, TheHighestRuleThatFitsAnswers) {
  const OutfitSnapshot outfit{
      {{"Set_top", {"Cute", "Rock"}, {"Red", "red"}, {"Any"}, {"Moon"}}, {"set_skirt", {"cute"}, {"Blue"}}}};
  // Letter case doesn't matter: SET_ finds both pieces, and Red, red and Blue are two colours. A
  // single style makes no conflict. festivalTagMatch finds Moon but not Cute, while styleCombo
  // finds both. An unknown type never fits.
  const std::pair<const char*, bool> cases[] = {
      {R"("setPrefixPieces", "prefix": "SET_", "comparison": "==", "value": 2)", true},
      {R"("setPrefixPieces", "prefix": "set_", "value": 3)", false},
      {R"("styleConflict", "styles": ["Cute", "Rock"])", true},
      {R"("styleConflict", "styles": ["Cute"])", false},
      {R"("styleUniform", "style": "Red", "minPieces": 2)", true},
      {R"("colorDiversity", "comparison": ">", "value": 2)", false},
      {R"("seasonalComfort", "season": "any", "comparison": "<", "threshold": 2)", true},
      {R"("festivalTagMatch", "tags": ["Moon", "Cute"], "minMatches": 2)", false},
      {R"("styleCombo", "tags": ["Moon", "Cute"], "minMatches": 2)", true},
      {R"("unheardOf")", false}};
  for (const auto& [condition, fits] : cases) {
    StyleMirrorSystem mirror;
    // low fits this outfit every time, so the answer tells whether high did: its priority puts it
    // ahead although it is listed second. A row starts with the value of type and may add fields,
    // hence the cut right after that key.
    mirror.LoadFromJson(
        std::string(R"({"rules": [{"id": "low", "condition": {"type": "colorDiversity"}, "responses": [{}]},
      {"id": "high", "priority": 1, "responses": [{}], "condition": {"type": )") +
        condition + "}}]}");
    EXPECT_EQ(mirror.EvaluateOutfit(outfit).RuleId, fits ? "high" : "low") << condition;
  }
}

TEST(StyleMirror, FallsBackByWeightAndSurvivesABrokenFile) {
  StyleMirrorSystem mirror;
  mirror.LoadFromJson(
      R"({"fallbackResponses": [{"id": "a", "weight": 0}, {"id": "b", "weight": -3}, {"id": "c", "weight": 3.7}]})");
  Random::Expect({0.1f, 0.3f, 0.5f});
  // Weights of 0 and -3 still get their turn. Taken as 1, 1 and 3 they add up to 5, and the draws
  // fall at 0.5, 1.5 and 2.5, which is a, b and c.
  for (const char* id : {"a", "b", "c"}) EXPECT_EQ(mirror.EvaluateOutfit({}).RuleId, id);
  // A broken file doesn't throw, but the fallbacks loaded before are gone.
  mirror.LoadFromJson("{");
  EXPECT_EQ(mirror.EvaluateOutfit({}).RuleId, "not_initialized");
}

TEST(StyleMirror, AChallengePaysByTheShareThatFits) {
  StyleMirrorSystem mirror;
  mirror.LoadFromJson(R"({"dailyChallenges": [{}, {}, {"condition": {"type": "styleUniform", "style": "Cute"},
    "responses": [{"match": "PERFECT", "text": "+{bonus}", "bonus": 5}, {"text": "{bonus}{bonus}"}]}]})");
  OutfitSnapshot outfit{{{"a"}, {"b"}, {"c"}, {"d"}}};
  size_t cutePieces = 0;
  // Day 2579 leaves 2 when divided by 3, which picks the third challenge. The fitting pieces grow
  // from 0 to 3 of 4: three quarters already count as PERFECT, and below that {bonus} stands for
  // 0, 1 and 2.
  for (const char* text : {"00", "11", "22", "+5"}) {
    EXPECT_EQ(StyleMirrorSystem::EvaluateChallenge(*mirror.GetChallengeForDay(2579), outfit).Text, text);
    outfit.Items[cutePieces++].StyleTags = {"Cute"};
  }
}

using DressingTest = SocialTest;

TEST_F(DressingTest, MirrorsLendCharmForADay) {
  PlayerState& me = *Player();
  me.RecordStyleMirrorChallengeResult(7, "a", 5, 3);
  me.RecordFrostIceMirrorResult(1, 1);
  EXPECT_EQ(me._thisMeili, 4);
  // A second result for the same day replaces the first: its 2 takes the place of the 3, while the
  // other mirror's 1 stays.
  me.RecordStyleMirrorChallengeResult(7, "a", 2, 2);
  EXPECT_TRUE(me.HasCompletedStyleMirrorChallenge(7) && me.HasUsedFrostIceMirrorToday(1));
  // Asking about another day ends a loan. Day 2 takes back the 1, which leaves 2. Day 8 then takes
  // those 2 from a charm set to 1, and the result stops at 0.
  EXPECT_FALSE(me.HasUsedFrostIceMirrorToday(2));
  EXPECT_EQ(me._thisMeili, 2);
  me._thisMeili = 1;
  EXPECT_FALSE(me.HasCompletedStyleMirrorChallenge(8));
  EXPECT_EQ(me._thisMeili, 0);
}

TEST_F(DressingTest, TheCompendiumNamesTheMainWords) {
  ClothingTag piece;
  EXPECT_EQ(ClothCompendiumPanel::TagSummary(piece), "暂无标签");
  piece.styleTags = {"Retro", " rock", "", "Cute"};
  piece.occasionTags = {"DATE", "Work"};
  // Two styles and one occasion are named, whatever their case or stray blanks. The order isn't
  // that of the list: Retro stands first there and is the one left out.
  EXPECT_EQ(ClothCompendiumPanel::TagSummary(piece), "可爱、摇滚 · 约会");
}

TEST_F(DressingTest, ThePartnerKeepsOnlyACompleteOutfitThatWasConfirmed) {
  PlayerState& partner = Person("huang_xiao_tao");  // in a dress
  auto& panel = *UIManager::instance->GetPanel<LoverChangeClothPanel>();
  CommonUIUtils::ShowLoverChangeClothPanel(partner);
  // Taking off changes the panel's draft, not the partner. xi_fu alone makes no complete outfit,
  // so after Confirm and Close both the dress and the hair must still be there.
  panel.TakeOff(partner.EquipBeg()->GetBIBItem("ge_zi_qun_hong")->item);
  EXPECT_TRUE(partner.GetHasEquip("ge_zi_qun_hong"));
  panel.PutOn(Stack("xi_fu"));
  panel.Confirm();
  panel.Close();
  EXPECT_TRUE(partner.GetHasEquip("ge_zi_qun_hong") && partner.GetHasEquip("hair_10") &&
              !partner.GetHasEquip("xi_fu"));
  CommonUIUtils::ShowLoverChangeClothPanel(partner);
  panel.Confirm();  // nothing was changed
  EXPECT_EQ(partner._today_change_cloth_count, 0);

  CommonUIUtils::ShowLoverChangeClothPanel(partner);
  for (const char* id : {"xi_fu", "hei_xi_ku"}) panel.PutOn(Stack(id));
  panel.Confirm();
  EXPECT_TRUE(partner.GetHasEquip("xi_fu"));
  EXPECT_EQ(partner._today_change_cloth_count, 1);
}

TEST_F(DressingTest, TheSalonAddsUpItsPricesAndTakesAllOrNothing) {
  Player()->AddHairStyleMade("suit_blackcat_hair");  // by a hair card
  Role<AQiang>("a_qiang").ShowHairStylePanel();
  auto& panel = *UIManager::instance->GetPanel<HairStylePanel>();
  EXPECT_EQ(panel._hairstyle_choice_list.back()._res_id, "suit_blackcat_hair");
  // -1 wraps round to the last style, hair_2, whose 100 joins the colour's 50 in one entry, with
  // ai_cao as the second. Index 3 later wraps to the same style, since 3 leaves 1 when divided by
  // 2.
  panel._hairstyle_choice_list = {{"hair_1", "", {}}, {"hair_2", "", {{"xian_jin", 100}, {"ai_cao", 2}}}};
  panel._haircolor_choice_list = {{{}, "", {{"xian_jin", 50}}}};
  panel.SetThisHairSytleIndex(-1);
  ASSERT_EQ(panel.Price().size(), 2u);
  EXPECT_EQ(panel.Price()[0]._item_number, 150);

  // The money would do, but the ai_cao falls short of 2, so the money must stay untouched too.
  Player()->_val_money.SetThisVal(1000);
  PutInBag("ai_cao");
  panel.PayAndSeat();
  EXPECT_EQ(Player()->_val_money.ThisValInt(), 1000);
  // A style made before costs nothing more, which leaves the colour's 50.
  Player()->AddHairStyleMade("hair_2");
  panel.SetThisHairSytleIndex(3);
  ASSERT_EQ(panel.Price().size(), 1u);
  EXPECT_EQ(panel.Price()[0]._item_number, 50);
  panel.Close();
}

}  // namespace
}  // namespace seaside
