#include "Bench.h"
#include "Town.h"
#include "core/SaveDocument.h"
#include "engine/base/Files.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/scene/World.h"

#include <algorithm>
#include <chrono>
#include <thread>

namespace seaside {
namespace {

// The document of a long game, with as much in it as its owners write: 2,000 placed objects, 300 stacks of
// items and 40 townspeople.

Json Place(int number) {
  return Json::MakeObject({{"x", static_cast<float>(number) * 0.25f}, {"y", -3.75f}, {"z", 0.f}});
}

Json Property(float value) {
  return Json::MakeObject({{"this_val", value},
                           {"min_val", 0.f},
                           {"max_val", 100.f},
                           {"add_ratio", Json::MakeObject()},
                           {"reduce_ratio", Json::MakeObject()},
                           {"max_ratio", Json::MakeObject()}});
}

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
  for (int i = 0; i < 20; ++i) person["a_number_with_name_" + std::to_string(i)] = number;
  for (int i = 0; i < 10; ++i)
    person["card_list"].Push(Json::MakeObject({{"id", "card"}, {"level", 1}, {"in_use", true}}));
  person["worker"] =
      Json::MakeObject({{"friend_val", 55.5f}, {"dialog", "今天的海风真舒服，要不要一起去码头走走？"}});
  return person;
}

template <class Make>
Json Many(int count, Make make) {
  Json all = Json::MakeArray();
  for (int i = 0; i < count; ++i) all.Push(make(i));
  return all;
}

Json LongGame() {
  Json document = Json::MakeObject({{"player_set_name", "小明"}, {"archive_uuid", "2026_03_07_21_05_09"}});
  document["scene_manager"]["scene_list"] = Many(2000, PlacedObject);
  document["pawn_manager"]["player_list"] = Many(40, Person);
  document["pawn_manager"]["main_beg"] = Many(300, Stack);
  return document;
}

// As in the game, the document ends on another thread.
double Gather() {
  std::vector<double> taken;
  for (int i = 0; i < 21; ++i) {
    const auto start = std::chrono::steady_clock::now();
    Json document = LongGame();
    const std::chrono::duration<double, std::milli> spent = std::chrono::steady_clock::now() - start;
    taken.push_back(spent.count());
    std::thread([&] { document = {}; }).join();
  }
  std::nth_element(taken.begin(), taken.begin() + 10, taken.end());
  return taken[10];
}

const Files::Path file = std::filesystem::temp_directory_path() / "seaside-bench.gsave";

double Write() {
  const Json document = LongGame();
  return Milliseconds([&] { Files::Write(file, SaveDocument::ToBytes(document)); }, 20);
}

double Read() {
  Files::Write(file, SaveDocument::ToBytes(LongGame()));
  const auto read = [] {
    std::string bytes;
    Files::Read(file, bytes);
    SaveDocument::FromBytes(std::move(bytes));
  };
  return Milliseconds(read, 20);
}

double InGame(const std::function<void()>& call) {
  const Town town;
  return Milliseconds(call, 20);
}

double DrawThumbnail() {
  return InGame([] {
    const Target target(800, 600);
    Screen::instance().DrawCamera(*Camera::Main(), target);
    target.Pixels();
  });
}

// Only the first two hold the game up.
const Bench gathering{"saving: a long game's document is gathered", "ms", 15, Gather};
const Bench thumbnail{"saving: the thumbnail is drawn", "ms", 15, DrawThumbnail};
const Bench writing{"saving: written and flushed, beside the game", "ms", 100, Write};
const Bench reading{"saving: a long game's document is read", "ms", 100, Read};

}  // namespace
}  // namespace seaside
