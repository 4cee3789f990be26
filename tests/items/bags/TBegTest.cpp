/*
 * Tests a bag of item stacks: how stacks join, move, split, sort, get deleted, and travel through
 * a save. Most tests build bags of their own and compare a text listing of place, id and number,
 * so a wrong place shows as clearly as a wrong count. One test gives a bag to the player to hear
 * the messages it sends. The last two look at a single item, at its price and at its tags.
 */
#include "characters/state/PlayerState.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "items/bags/TBeg.h"
#include "support/TownTest.h"
#include "tables/ItemConfig.h"

namespace seaside {
namespace {

using Item = TBeg::Item;

// "id x number" by place
std::string Contents(const TBeg& beg) {
  // Empty places are skipped and each entry ends with a space, as in "0:bin_langx99 1:bin_langx11
  // ". Only places below the capacity are read, so items beyond it do not show.
  std::string text;
  for (int i = 0; i < beg.Capacity(); ++i)
    if (const Item item = beg.GetItem(i))
      text += std::to_string(i) + ":" + item->itemId + "x" + std::to_string(item->number) + " ";
  return text;
}

class TBegTest : public TownTest {};

TEST_F(TBegTest, AStackJoinsItsLikeAndTheRestTakesAPlace) {
  // A stack of bin_lang holds 99. Adding 60 to 50 fills the first to 99 and puts the other 11 in a
  // new place. Without a free place the whole addition is refused and the 50 stay as they were,
  // with nothing added in part. Without folding, even a single unit needs a place of its own.
  const struct {
    int there, capacity, added;
    bool canFold, fits;
    const char* after;
  } cases[] = {{50, 2, 49, true, true, "0:bin_langx99 "},
               {50, 2, 60, true, true, "0:bin_langx99 1:bin_langx11 "},
               {50, 1, 49, true, true, "0:bin_langx99 "},
               {50, 1, 60, true, false, "0:bin_langx50 "},
               {99, 2, 1, true, true, "0:bin_langx99 1:bin_langx1 "},
               {50, 2, 1, false, true, "0:bin_langx50 1:bin_langx1 "},
               {50, 1, 1, false, false, "0:bin_langx50 "}};
  for (const auto& test : cases) {
    SCOPED_TRACE(test.after);
    TBeg beg(nullptr, "", test.capacity, 2);
    beg.AddItem(Stack("bin_lang", test.there));
    const Item added = Stack("bin_lang", test.added);
    // Asked first and on the same bag, so CanAddItem has to predict what AddItem then does.
    EXPECT_EQ(beg.CanAddItem(added, test.canFold), test.fits);
    EXPECT_EQ(beg.AddItem(added, -1, test.canFold), test.fits);
    EXPECT_EQ(Contents(beg), test.after);
  }
}

TEST_F(TBegTest, OnlyWhatIsAlikeInAllJoins) {
  // Each entry changes one thing only: a tag more, the stars, optional_down_tag, or a tag less.
  // Any one of them is enough to keep two stacks apart.
  const std::function<void(BegItem&)> differences[] = {
      [](BegItem& item) { item.AddTag("bian_zhi"); }, [](BegItem& item) { item._starLevel = 2; },
      [](BegItem& item) { item.optional_down_tag = "x"; }, [](BegItem& item) { item.RemoveTag("fruit"); }};
  for (const auto& differ : differences) {
    TBeg beg(nullptr, "", 4);
    const Item other = Stack("bin_lang");
    differ(*other);
    beg.AddItem(Stack("bin_lang"));
    beg.AddItem(other);
    EXPECT_EQ(beg.GetItemNum(), 2);
  }
}

TEST_F(TBegTest, AStackLiesInOneBagAtATime) {
  TBeg from(nullptr, "a", 6), to(nullptr, "b", 6);
  const Item fruit = Stack("bin_lang", 5), pair = Stack("bin_lang", 2);
  from.AddItem(fruit, 2, false);
  from.AddItem(fruit, 5, false);  // moves within it
  EXPECT_EQ(Contents(from), "5:bin_langx5 ");
  // Without a place given, the bag looks for a like stack and finds this very one. It must not
  // join it to itself, which would change the 5.
  from.AddItem(fruit);  // is its own like
  EXPECT_EQ(from.GetItemNumber("bin_lang"), 5);
  // Adding to another bag takes the stack out of the first and changes its owner.
  to.AddItem(fruit, 3);
  EXPECT_TRUE(from.GetIsEmpty());
  EXPECT_EQ(fruit->owningBeg().Get(), &to);
  from.AddItem(pair);
  // The pair ends inside the stack of 5, making 7, and must leave its old bag even though it takes
  // no new place.
  to.AddItem(pair);  // joins
  EXPECT_TRUE(from.GetIsEmpty());
  EXPECT_EQ(Contents(to), "3:bin_langx7 ");
  // Splits 3 off the 7: 4 stay in place 3, and the part goes to the first free place of the other
  // bag.
  EXPECT_TRUE(TBeg::TranslateItem(to, from, fruit, 3));
  EXPECT_EQ(Contents(to) + Contents(from), "3:bin_langx4 0:bin_langx3 ");
}

TEST_F(TBegTest, AJoinedStackHasTheAverageAgeAndNourishment) {
  // The age is weighted by number: 8 units at 1 and 2 at 0 give 8 / 10 = 0.8, and 1 against 3
  // gives 0.25. The nourishment, 100 against 0, follows the same shares.
  for (const auto& [old, fresh, age] : {std::tuple{8, 2, 0.8f}, {1, 3, 0.25f}}) {
    TBeg beg(nullptr, "", 1);
    beg.AddItem(Stack("bin_lang", old));
    beg.GetFirstItem()->gobad_process = 1;
    beg.GetFirstItem()->_add_property.Set("baoshi", 100);
    const Item added = Stack("bin_lang", fresh);
    added->_add_property.Set("baoshi", 0);
    beg.AddItem(added);
    EXPECT_FLOAT_EQ(beg.GetFirstItem()->gobad_process, age);
    EXPECT_FLOAT_EQ(*beg.GetFirstItem()->_add_property.Find("baoshi"), 100 * age);
  }
}

TEST_F(TBegTest, WhatIsHandedInHasTheFewestStars) {
  TBeg beg(nullptr, "", 3);
  for (const int stars : {3, 1, 2}) {
    const Item fish = Stack("lu_yu", 2);
    fish->_starLevel = stars;
    beg.AddItem(fish);
  }
  // Places 0, 1 and 2 hold two fish each, with 3, 1 and 2 stars. Both of the one-star fish go
  // first, then one with two stars, so the best stay whole.
  beg.DeleteItem("lu_yu", 3);
  EXPECT_EQ(Contents(beg), "0:lu_yux2 2:lu_yux1 ");
}

TEST_F(TBegTest, TheTownHearsWhatThePlayerGetsAndLoses) {
  std::string heard;
  for (const char* type : {MESSAGE_TYPE::NEW_ITEM, MESSAGE_TYPE::DELETE_ITEM, MESSAGE_TYPE::REMOVE_ITEM})
    InGameManager::instance->MsgDispatcher().AddListener(
        type,
        [&heard, type](const AH_Message& message) {
          // The number is read while the message is being sent, so the text shows the stack as it
          // stood at that moment.
          heard += type + (":" + std::to_string(message.Param<Item>(0)->number) + " ");
        },
        "test", Owner());
  TBeg mine(Player(), "a", 2), other(nullptr, "b", 2);
  mine.AddItem(Stack("bin_lang", 98));
  // One unit fills the 98 up to 99 and 2 are left over, which is heard as two messages that both
  // read 2.
  mine.AddItem(Stack("bin_lang", 3));
  mine.DeleteItem("bin_lang", 98);
  mine.DeleteItem("bin_lang", 1);
  // This bag has no owner, so its new item is not announced. Its deletion is: the last two entries
  // of the expected ending come from it.
  other.AddItem(Stack("bin_lang"));
  other.DeleteItem("bin_lang");
  EXPECT_EQ(heard.substr(0, 45), "new_item:98 new_item:2 new_item:2 delete_item");
  EXPECT_TRUE(heard.ends_with("delete_item:1 delete_item:0 remove_item:0 delete_item:0 remove_item:0 "))
      << heard;
  // The listeners write to a local string by reference, so they have to go before the test
  // returns.
  for (const char* type : {MESSAGE_TYPE::NEW_ITEM, MESSAGE_TYPE::DELETE_ITEM, MESSAGE_TYPE::REMOVE_ITEM})
    InGameManager::instance->MsgDispatcher().removeListener(type, "test");
}

TEST_F(TBegTest, SortingJoinsAndLosesNothing) {
  TBeg beg(nullptr, "", 8);
  // Folding is off, so the two yin_xin_guo start apart and sorting has to join them.
  for (const char* id : {"ji_ta_2", "yin_xin_guo", "bin_lang", "ji_ta", "yin_xin_guo"})
    beg.AddItem(Stack(id), -1, false);
  // The capacity is now smaller than the number of stacks. Sorting must keep those beyond it, and
  // widening the bag again makes them visible to Contents.
  beg.SetCapacity(2);
  beg.SortAll();
  beg.SetCapacity(8);
  EXPECT_EQ(Contents(beg), "0:bin_langx1 1:yin_xin_guox2 2:ji_tax1 3:ji_ta_2x1 ");
  // An id listed twice needs two units: there are two yin_xin_guo but one ji_ta, and ji_ta_2 does
  // not count as one.
  EXPECT_TRUE(beg.HasItems({"yin_xin_guo", "ji_ta", "yin_xin_guo"}));
  EXPECT_FALSE(beg.HasItems({"ji_ta", "ji_ta"}));
}

TEST_F(TBegTest, WhatASaveHoldsComesBackButForWhatIsBroken) {
  TBeg beg(nullptr, "a", 9), loaded(nullptr, "b", 9);
  const Item fruit = Stack("bin_lang", 7), secret = Stack("ji_ta"), pack = Stack("beibao_shuangjianbeibao");
  fruit->SetDynamicTag("leng_dong", 3600);
  fruit->gobad_process = 0.25f;
  fruit->_allEquipAddList.push_back(std::make_shared<EquipAdd>("equip_tank_add_oxgen", 5.f));
  // Such an item is left out of the save, so place 0 is empty after loading.
  secret->_isArchive = false;
  beg.AddItem(secret);
  beg.AddItem(fruit, 4);
  beg.AddItem(pack, 6);
  Json saved = beg.ToJson();
  // Goes through written text and back, so that the values must survive parsing as well.
  loaded.FromJsonData(Json::Parse(saved.Write()));
  EXPECT_EQ(loaded.ToJson(), saved);
  EXPECT_EQ(Contents(loaded), "4:bin_langx7 6:beibao_shuangjianbeibaox1 ");
  const Item again = loaded.GetItem(4);
  // The tag itself and its running time are kept separately, and both have to return.
  EXPECT_TRUE(again->CheckHasTag("leng_dong") && again->_dynamicTagDict.Has("leng_dong"));

  Json& items = saved["all_items"];
  // With the unsaved item left out, this is the fruit from place 4. The broken entries are made
  // from copies of it, each with one field spoiled.
  const Json good = items.Items().at(0);
  const std::pair<const char*, Json> faults[] = {
      {"item_id", "no_such_thing"}, {"item_id", nullptr}, {"number", "many"}, {"number", -3}, {"is_male", 1}};
  for (const auto& [key, value] : faults) {
    items.Push(good);
    items.Items().back()["item"][key] = value;
  }
  // This entry is sound, so it is not dropped but moves to the first free place, 0.
  items.Push(good);  // a second one in the same place
  items.Push("nonsense");
  const Heard heard;
  // Loading replaces what the bag held. The five spoiled entries and the text are skipped with one
  // line each, which makes the 6 counted below.
  loaded.FromJsonData(saved);
  EXPECT_EQ(Contents(loaded), "0:bin_langx7 4:bin_langx7 6:beibao_shuangjianbeibaox1 ");
  EXPECT_EQ(std::count_if(heard.lines.begin(), heard.lines.end(),
                          [](const std::string& line) { return line.starts_with("an item of the bag"); }),
            6);
}

TEST_F(TBegTest, ALoadTakesNoPlacesAway) {
  // A saved capacity smaller than the bag's own 16 is ignored, a larger one such as 18 is taken
  // over, and an absurdly large one is ignored as well.
  for (const auto& [saved, capacity] : {std::pair(9, 16), {18, 18}, {2000000000, 16}}) {
    TBeg beg(nullptr, "shelf", 16);
    beg.FromJsonData(Json::MakeObject({{"capacity", saved}}));
    EXPECT_EQ(beg.Capacity(), capacity) << saved;
  }
}

TEST_F(TBegTest, WhatAnItemIsWorth) {
  // Each star above the first multiplies by 1.5, so three stars give 2.25. The tag own_supply
  // makes an item worth nothing. Being dead (0.6) or mature (1.5) counts for hai_shen, together
  // 0.9, but changes nothing for gui_hua_zi.
  const struct {
    const char *id, *tag;
    int star;
    bool isDead, isMature;
    double share;
  } cases[] = {
      {"gui_hua_zi", nullptr, 1, false, false, 1},    {"gui_hua_zi", nullptr, 2, true, true, 1.5},
      {"gui_hua_zi", nullptr, 3, false, false, 2.25}, {"gui_hua_zi", "own_supply", 3, false, false, 0},
      {"hai_shen", nullptr, 1, true, false, 0.6},     {"hai_shen", nullptr, 1, true, true, 0.9}};
  for (const auto& test : cases) {
    const Item item = Stack(test.id);
    if (test.tag) item->AddTag(test.tag);
    item->_starLevel = test.star;
    item->_animal_is_dead = test.isDead;
    item->_animal_is_mature = test.isMature;
    // The price is cut to a whole number. The small addition keeps a product that lands just under
    // a whole number, as 0.6 cannot be stored exactly, from losing 1.
    EXPECT_EQ(item->GetReferencePrice(),
              static_cast<int>(item->Config().Reference_Price * test.share + 1e-6));
  }
}

TEST_F(TBegTest, TagsDriveEachOtherOut) {
  const Item dish = Stack("bin_lang");
  dish->AddTag("re_hu_hu");
  // The cold tag drives out the hot one, and setting it a second time renews its time without
  // listing the tag twice.
  dish->SetDynamicTag("leng_dong", 60);
  dish->SetDynamicTag("leng_dong", 3600);
  EXPECT_EQ(dish->tags, (std::vector<std::string>{"fruit", "leng_dong"}));
  // The copy has a timer of its own: renewing the dish to 7200 leaves the copy at 3600.
  const Item part = dish->CreateOneCopy();
  dish->SetDynamicTag("leng_dong", 7200);  // stays in the fridge
  EXPECT_EQ(part->_dynamicTagDict.At("leng_dong")->custain_seconds, 3600);
}

}  // namespace
}  // namespace seaside
