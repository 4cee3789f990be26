#pragma once
#include "core/time/TotalTime.h"
#include "engine/base/Json.h"

#include <memory>
#include <string>

namespace seaside {

struct Picture;

// A life in the list of the title screen: its newest save, or a copy of one.
struct CacheDataFile {
  std::string file_name;  // the full path; empty for a copy from the cloud
  Json jsondata;
  bool is_manual = false;  // no save of the game is; such a save would count for none of the three lives
  int secondTimeStamp = 0;
  std::string player_name;
  int64_t savedAt = 0;        // seconds since 1970, in UTC; 0 in saves of older versions
  std::string date_time_str;  // the local date of the save, for example "2026/03/07 21:05"
  std::string archive_uuid;
  TotalTime total_time;
  const Picture* img_tex = nullptr;  // the thumbnail, for Image::SetSprite
  bool is_cloud_save = false;
  std::string copyId;  // of a copy: names it in the store's cloud

  void Release();  // releases the thumbnail
};

}  // namespace seaside
