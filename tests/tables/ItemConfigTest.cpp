/*
 * Checks the item table: lookup by id, the order of the keys, the reading of the properties text,
 * and what happens to existing rows when more are loaded. The fixture calls Init before every test
 * and gathers log entries in one string, so a test can compare the exact complaints. Load passes
 * rows straight to the loader under the source name "more", which then appears in those
 * complaints. The table is reached through static functions and Init keeps added rows, so the
 * tests add rows under ids of their own, such as test_jam.
 */
#include "engine/base/Log.h"
#include "tables/ItemConfig.h"
#include "tables/ItemConfigLoader.h"

#include <gtest/gtest.h>

namespace seaside {
namespace {

struct ItemConfigTest : testing::Test {
  ItemConfigTest() {
    ItemConfig::Init();
    // The callback writes into this fixture through this, so it must not run once the fixture is
    // gone. The token life goes with the subscription for that reason.
    Log::OnEntry().Add(life,
                       [this](const LogEntry& entry) { log += entry.trace + ": " + entry.message + "\n"; });
  }
  void Load(std::string_view rows) { ItemConfigLoader::LoadJsonToItemConfig(Json::Parse(rows), "more"); }
  std::shared_ptr<int> life = std::make_shared<int>();
  std::string log;
};

TEST_F(ItemConfigTest, ItemsAreFoundById) {
  const struct {
    const char *id, *name;
    int type, price, fold;
    std::vector<std::string> tags;
  } cases[] = {{"gui_hua_zi", "桂花子", BegItemType::FOOD_, 28, 99, {"fruit"}},
               {" ", "竹米", BegItemType::SEED_, 1, 10, {"material"}},
               {"tang_cu_li_ji", "糖醋里脊", BegItemType::FOOD_, 30, 99, {"shi_wu"}},
               {"huang_shui_jin", "黄水晶", BegItemType::NORMAL_, 100, 10, {"material", "ore"}},
               {"boots_red", "长靴-红", BegItemType::CLOTH_, 3000, 1, {}}};
  for (const auto& each : cases) {
    const ItemConfig* row = ItemConfig::GetData(each.id);
    // Stops here for a missing row, because the next lines read through the pointer.
    ASSERT_TRUE(row) << each.id;
    EXPECT_EQ(row->textName, each.name);
    EXPECT_EQ(row->ItemType, each.type) << each.id;
    EXPECT_EQ(row->Reference_Price, each.price) << each.id;
    EXPECT_EQ(row->FoldNum, each.fold) << each.id;
    EXPECT_EQ(row->Tags(), each.tags) << each.id;
  }
  // Ids match exactly: a single blank is an id above while the empty text is none, and a capital
  // letter makes another id.
  for (const char* id : {"", "hair_13", "Boots_red"}) EXPECT_FALSE(ItemConfig::GetData(id)) << id;
}

// The shop of M.L.R shows them in this order.
TEST_F(ItemConfigTest, ChoiceOfClothesKeepsItsOrder) {
  std::vector<std::string> choice;
  for (const std::string& id : ItemConfig::GetKeys())
    if (ItemConfig::GetData(id)->IsMLRChoice >= 1) choice.push_back(id);
  // The size is asserted first, since the indexes below would otherwise run past the end of a
  // shorter list.
  ASSERT_EQ(choice.size(), 93u);
  EXPECT_EQ(choice.front(), "tshirt_xiaomao");
  // Two neighbours in the middle are compared as well, because the first and last could stay in
  // place while the rest is sorted anew.
  EXPECT_EQ(choice[55], "hei_bei_lei_mao");
  EXPECT_EQ(choice[56], "bei_bei_mao_hei");
  EXPECT_EQ(choice.back(), "blue_striped_shirt");
}

TEST_F(ItemConfigTest, PropertiesAreReadInTheirOrder) {
  // Works on a row that is in no table, so only the text and the type decide the result.
  const auto read = [](std::string config, int type = BegItemType::FOOD_) {
    ItemConfig row;
    row.add_config = std::move(config);
    row.ItemType = type;
    std::string text;
    for (const auto& [key, value] : row.Properties()) text += key + "=" + Format("{0} ", {value});
    return text;
  };
  // Written keys come first, in their written order, and the missing ones of the five usual keys
  // follow with 0. Blanks are cut off and the empty piece between two & is skipped, while power,
  // which isn't one of the five, is kept.
  EXPECT_EQ(read(" jingli:-2 & & blood:0.05&power: 3"),
            "jingli=-2 blood=0.05 power=3 baoshi=0 kaixin=0 animal_baoshi=0 ");
  // For this type the text isn't a list of properties, so it gives five zeros instead of an error.
  EXPECT_EQ(read("tao_lin_zhu_lin", BegItemType::DI_QI),
            "baoshi=0 jingli=0 kaixin=0 blood=0 animal_baoshi=0 ");
  // No colon, no number, a word for a number, a key given twice, and a second colon.
  for (const char* broken : {"baoshi", "baoshi:", "baoshi:viel", "baoshi:1&baoshi:2", "baoshi:1:2"})
    EXPECT_THROW(read(broken), std::runtime_error) << broken;
}

TEST_F(ItemConfigTest, MoreItemsStayAndChangedOnesComeBack) {
  const size_t count = ItemConfig::Rows().Size();
  const ItemConfig* wood = ItemConfig::GetData("wood");
  // The type may be a number or a text holding one, the name may be a number, and a blank tag is
  // let through, all without a complaint. Of the two rows for test_jam the later one wins, so the
  // table grows by one.
  Load(R"([{"ID": "test_jam", "ItemType": "2", "textName": 5, "init_tags": ["fruit", " "]},
           {"ID": "wood", "textName": "木头", "FoldNum": 1}, {"ID": "test_jam", "ItemType": 2, "textName": "果酱"}])");
  EXPECT_EQ(log, "");
  EXPECT_EQ(ItemConfig::Rows().Size(), count + 1);
  EXPECT_EQ(wood->textName, "木头");
  // Init brings wood back to its own values but leaves test_jam in. The pointer was fetched before
  // both changes, so rows have to be changed in place.
  ItemConfig::Init();
  EXPECT_EQ(wood->textName, "木材");
  EXPECT_EQ(ItemConfig::GetData("test_jam")->textName, "果酱");
  EXPECT_EQ(ItemConfig::GetData("test_jam")->ItemType, BegItemType::FOOD_);
}

TEST_F(ItemConfigTest, BrokenRowsAreNamedAndLeftOut) {
  const std::pair<const char*, const char*> cases[] = {
      {R"({"ID": "test_x", "FoldNum": 99.5})", "more: row 1 \"test_x\": FoldNum: 99.5 is no whole number\n"},
      {R"({"ID": "test_x", "textName": null})", "more: row 1 \"test_x\": textName: null is no text\n"},
      {R"({"ID": "test_x", "add_config": "baoshi"})",
       "more: row 1 \"test_x\": add_config of test_x: \"baoshi\" is no new key with a number\n"},
      {"7", "more: row 1 null: expected an object, found a whole number\n"}};
  for (const auto& [row, fault] : cases) {
    log.clear();
    // A good row follows each broken one, to show that a fault costs only its own row.
    Load("[" + std::string(row) + R"(, {"ID": "test_next"}])");
    EXPECT_EQ(log, fault);
    EXPECT_FALSE(ItemConfig::GetData("test_x"));
    EXPECT_TRUE(ItemConfig::GetData("test_next"));
  }
  // A file that can't be read is logged, and the next one in the list is still loaded.
  ItemConfigLoader::LoadAllItemConfigsSync({"no_such_items", "items_extra"});
  EXPECT_NE(log.find("no_such_items.json: can't be read"), log.npos);
  EXPECT_TRUE(ItemConfig::GetData("cape_villa_key"));
}

}  // namespace
}  // namespace seaside
