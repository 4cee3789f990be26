#pragma once
#include "core/save/SaveFields.h"

namespace seaside {

// An object that has its own state in a save.
class ArchiveInterface {
 public:
  virtual ~ArchiveInterface() = default;
  // Names the fields that are loaded as they are saved, once for both ways:
  //   fields("star_num", _star_num, 0, kMostStars);
  // What takes more stands in overrides of both functions below.
  virtual void DescribeSave(SaveFields) {}
  virtual Json ArchiveSave() {
    Json record = Json::MakeObject();
    DescribeSave(SaveFields::To(record));
    return record;
  }
  // Missing keys leave the present values unchanged. Throws if a required key is missing.
  virtual void ArchiveLoad(const Json& json) { DescribeSave(SaveFields::From(json)); }
};

}  // namespace seaside
