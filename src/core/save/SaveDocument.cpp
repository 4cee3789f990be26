#include "core/save/SaveDocument.h"

#include <algorithm>

namespace seaside {

namespace {

constexpr char kShift = 41;  // added to each byte
constexpr size_t kLongestId = 64;

struct SaveKey {
  const char* name;
  bool (Json::*isOfKind)() const;
  bool isRequired;
};
constexpr SaveKey kKeys[] = {{"sceneitem_uuid", &Json::IsNumber, true},
                             {"archive_uuid", &Json::IsText, true},
                             {"player_set_name", &Json::IsText, true},
                             {"fate_manager", &Json::IsObject, true},
                             {"time_manager", &Json::IsObject, true},
                             {"scene_manager", &Json::IsObject, true},
                             {"pawn_manager", &Json::IsObject, true},
                             {"red_dot_manager", &Json::IsObject, true},
                             {"social_manager", &Json::IsObject, true},
                             {"update_tag_list", &Json::IsArray, false},
                             {"game_version", &Json::IsText, false},
                             {"player_vehicle_this_uuid", &Json::IsNumber, false},
                             {"dialog_content_manager", &Json::IsObject, false},
                             {"inspiration_tag_manager", &Json::IsObject, false},
                             {"people_skill_data_manager", &Json::IsObject, false},
                             {"mail_manager", &Json::IsObject, false},
                             {"recipe_manager", &Json::IsObject, false},
                             {"guide_manager", &Json::IsObject, false},
                             {"investment_manager", &Json::IsObject, false},
                             {"town_task_manager", &Json::IsObject, false},
                             {"item_make_config_manager", &Json::IsObject, false},
                             {"town_activity_manager", &Json::IsObject, false},
                             {"ad_manager", &Json::IsObject, false},
                             {"lantern_riddle_manager", &Json::IsObject, false}};

void Shift(std::string& bytes, char by) {
  for (char& byte : bytes) byte = static_cast<char>(byte + by);
}

}  // namespace

Files::Path SaveDocument::Folder() { return Files::Data() / "Saves"; }

bool SaveDocument::IsSaveId(std::string_view saveId) {
  return !saveId.empty() && saveId.size() <= kLongestId &&
         saveId.find_first_not_of("0123456789_") == std::string_view::npos;
}

std::string SaveDocument::ToBytes(const Json& document, bool isConvert) {
  std::string bytes = document.Write();
  if (isConvert) Shift(bytes, kShift);
  return bytes;
}

std::string SaveDocument::Unscrambled(std::string bytes) {
  Shift(bytes, -kShift);
  return bytes;
}

Json SaveDocument::FromBytes(std::string bytes) {
  Json document = Json::Parse(Unscrambled(std::move(bytes)));
  document.Members();  // throws for anything but an object
  return document;
}

void SaveDocument::Check(const Json& document) {
  for (const SaveKey& key : kKeys) {
    if (!key.isRequired && !document.Has(key.name)) continue;
    const Json& value = document.At(key.name);
    if (!(value.*key.isOfKind)())
      throw std::runtime_error(std::string("\"") + key.name + "\" is " + value.KindName());
  }
  for (const Json& tag : document["update_tag_list"].Items()) tag.AsText();
}

}  // namespace seaside
