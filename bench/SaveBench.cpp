/*
 * Measures three sides of saving: how long the main thread is held up, how long a document takes
 * to write, and what reading it back costs. Save fills a live town with items and goes through
 * ArchiveManager. Write and Read need no town: they take the document that LongGame puts together
 * from the small Json builders and pass it through SaveDocument and one file in the temporary
 * folder.
 */
#include "Bench.h"
#include "Town.h"
#include "characters/PawnManager.h"
#include "core/TotalGameManager.h"
#include "core/resources/ResourceManager.h"
#include "core/save/ArchiveManager.h"
#include "core/save/SaveDocument.h"
#include "engine/time/Tasks.h"
#include "items/bags/BegItem.h"
#include "items/bags/TBeg.h"
#include "world/BaseScene.h"
#include "world/BaseSceneManager.h"
#include "world/objects/SceneItem.h"

#include <algorithm>

namespace seaside {
namespace {

// The document of a long game, with as much in it as its owners write: 2,000 placed objects, 300 stacks of
// items and 40 townspeople.

Json Place(int number) {
  // Everything lies in one row, a quarter apart: numbers 0 to 1,999 give x = 0 to 499.75.
  return Json::MakeObject({{"x", static_cast<float>(number) * 0.25f}, {"y", -3.75f}, {"z", 0.f}});
}

Json Property(float value) {
  // A value within 0 to 100 and three empty tables of ratios. The callers here pass 12.5 and 1.
  return Json::MakeObject({{"this_val", value},
                           {"min_val", 0.f},
                           {"max_val", 100.f},
                           {"add_ratio", Json::MakeObject()},
                           {"reduce_ratio", Json::MakeObject()},
                           {"max_ratio", Json::MakeObject()}});
}

// Most numbers follow from the argument, so stacks differ from each other: number 150 gives a
// count of 1 + 150 % 99 = 52 and stamps of 7,200. The count stays within 1 to 99.
Json Stack(int number) {
  return Json::MakeObject({{"uuid", number},
                           {"item_id", "zhi_wu_da_shu"},
                           {"number", 1 + number % 99},
                           {"second_stamp", number * 48},
                           {"create_time_stamp", number * 48},
                           {"last_check_stamp", number * 48},
                           {"sale_money", number * 48},
                           {"last_live_seconds", number * 48},
                           {"durability", number * 48},
                           {"new_last_durability", number * 48},
                           {"beat_back", number * 48},
                           {"handy", number * 48},
                           {"blast", number * 48},
                           {"last_upgrade_count", number * 48},
                           {"power", number * 48},
                           {"success_upgrade_count", number * 48},
                           {"star_level", number * 48},
                           {"add_intval", number * 48},
                           {"is_in_sale", false},
                           {"animal_is_dead", false},
                           {"animal_is_mature", false},
                           {"use_durability", false},
                           {"is_male", false},
                           {"gobad_process", 0.35f},
                           {"eat_time", 0.35f},
                           {"scroll_success_ratio", 0.35f},
                           {"config_info", ""},
                           {"owning_player", "player"},
                           {"cook_add_property", Json::Array{Property(12.5f)}},
                           {"tags", Json::Array{"food", "plant", "vegetable"}},
                           {"dynamic_tags", Json::MakeArray()}});
}

// Each placed object carries a full stack of its own, so the document holds 2,300 stacks in all:
// 2,000 here and 300 in the bag.
Json PlacedObject(int number) {
  return Json::MakeObject({{"uuid", number},
                           {"own_beg_item", Stack(number)},
                           {"item_id", "zhi_wu_da_shu"},
                           {"res_id", "zhi_wu_da_shu"},
                           {"enable_archive", true},
                           {"pos", Place(number)},
                           {"pos_to_scene", Place(number)},
                           {"scale", Place(1)},
                           {"sorting_order", number},
                           {"child_items", Json::MakeArray()},
                           {"self_child_items", Json::MakeArray()},
                           {"has_conversion", false}});
}

Json Person(int number) {
  Json person = Json::MakeObject({{"gender", true}, {"world_pos", Place(number)}, {"uuid", number}});
  for (const char* key : {"negotiation", "popularty", "val_speed_ratio", "val_jump_ratio"})
    person[key] = Property(1);
  // Twenty plain numbers under made-up keys, a_number_with_name_0 to _19, give each person more to
  // pack and to read.
  for (int i = 0; i < 20; ++i) person["a_number_with_name_" + std::to_string(i)] = number;
  // The key card_list is not there yet: the first Push makes the array.
  for (int i = 0; i < 10; ++i)
    person["card_list"].Push(Json::MakeObject({{"id", "card"}, {"level", 1}, {"in_use", true}}));
  person["worker"] =
      Json::MakeObject({{"friend_val", 55.5f}, {"dialog", "今天的海风真舒服，要不要一起去码头走走？"}});
  return person;
}

// Calls make with 0 to count - 1, in that order. It starts from an empty array, so a count of 0
// gives an array too, not a null.
template <class Make>
Json Many(int count, Make make) {
  Json all = Json::MakeArray();
  for (int i = 0; i < count; ++i) all.Push(make(i));
  return all;
}

Json LongGame() {
  Json document = Json::MakeObject({{"player_set_name", "小明"}, {"archive_uuid", "2026_03_07_21_05_09"}});
  // Indexing by a key that is missing adds it, so scene_manager and pawn_manager come into being
  // here.
  document["scene_manager"]["scene_list"] = Many(2000, PlacedObject);
  document["pawn_manager"]["player_list"] = Many(40, Person);
  document["pawn_manager"]["main_beg"] = Many(300, Stack);
  return document;
}

// Everything that the main thread does for it; packing and writing go on beside the game.
double Save() {
  Town town;
  Tasks::instance().SetWaiting(true);
  const Ref<BaseScene> street = BaseSceneManager::instance->GetMainPlayerScene();
  for (int i = 0; i < 2000; ++i)
    TotalGameManager::instance->RscMgr().InstanceObj("hui_huo_jia", street->Host())->Get<SceneItem>()->Init();
  const auto bag = PawnManager::instance->MainController()->_player->MainBeg();
  for (int i = 0; i < 300; ++i) bag->InternalAddItem(std::make_shared<BegItem>("fu_tou"));
  const auto save = [&] {
    if (!ArchiveManager::instance->Save(false, false)) throw std::runtime_error("it can't be saved");
    // Work that was put off to the end of the frame is the main thread's as well, so it runs here,
    // inside the timed call.
    Tasks::instance().RunEndOfFrame();
  };
  std::vector<double> taken;
  // A loop of its own instead of Milliseconds, because the three frames between two saves must run
  // outside the timed part.
  for (int i = 0; i < 21; ++i) {
    const double start = ProcessorTime();
    save();
    taken.push_back(ProcessorTime() - start);
    for (int frame = 0; frame < 3; ++frame) town.RunFrame(1 / 60.f);
  }
  // Of 21 values, the one at index 10 has ten on either side.
  std::ranges::nth_element(taken, taken.begin() + 10);
  return taken[10];
}

// Write and Read share this path. They don't get in each other's way, as Apart waits for one child
// to end before main starts the next.
const Files::Path file = std::filesystem::temp_directory_path() / "seaside-bench.gsave";

double Write() {
  const Json document = LongGame();
  constexpr int kTimes = 20;
  // By the clock, as waiting for the disk takes no processor time. The sum is in seconds: 2 s for
  // the twenty writes would give 2 * 1000 / 20 = 100 ms for each.
  return SecondsOf([&] {
           for (int i = 0; i < kTimes; ++i) Files::Write(file, SaveDocument::ToBytes(document));
         }) *
         1000 / kTimes;
}

double Read() {
  // The file is written once, before the timing. Each call then reads it afresh, because FromBytes
  // is given the bytes to keep.
  Files::Write(file, SaveDocument::ToBytes(LongGame()));
  const auto read = [] {
    std::string bytes;
    Files::Read(file, bytes);
    SaveDocument::FromBytes(std::move(bytes));
  };
  // Processor time here, unlike in Write: a wait for the disk does not count.
  return Milliseconds(read, 20);
}

const Bench saving{"saving: a long game is held up, thumbnail included", "ms", 12, Save};
const Bench writing{"saving: written and flushed, beside the game", "ms", 100, Write};
const Bench reading{"saving: a long game's document is read", "ms", 70, Read};

}  // namespace
}  // namespace seaside
