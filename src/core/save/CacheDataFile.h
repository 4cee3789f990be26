#pragma once
#include "core/time/TotalTime.h"
#include "engine/base/Json.h"

#include <memory>
#include <string>

namespace seaside {

struct Picture;

// A save slot in the list of the title screen.
struct CacheDataFile {
  std::string file_name;  // the full path; empty for a copy from the cloud
  Json jsondata;
  bool is_manual = false;
  int secondTimeStamp = 0;
  std::string player_name;
  std::string date_time_str;  // the date of the save, for example "2026/03/07 21:05"
  std::string archive_uuid;
  TotalTime total_time;
  const Picture* img_tex = nullptr;  // the thumbnail, for Image::SetSprite
  bool is_cloud_save = false;

  void Release();  // releases the thumbnail
};

}  // namespace seaside
