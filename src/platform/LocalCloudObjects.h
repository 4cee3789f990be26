#pragma once
#include "engine/base/Dates.h"
#include "platform/CloudObjects.h"
#include "platform/LocalAnswers.h"

#include <optional>

namespace seaside {

// The records that ship with the game, content/cloud/CLASS.json, and those that it stored in the data folder.
class LocalCloudObjects : public CloudObjects, public LocalAnswers {
 public:
  static constexpr size_t kMostStored = 100;  // of a class; the oldest give way

  // Of a record's "by_date", those fields count whose days this falls between, with the year for "{0}":
  //   [{"from": "12-18", "to": "12-31", "fields": {"is_christmas": true}}]
  std::optional<LocalDate> today;

  void Fetch(const std::string& className, const std::string& objectId, Owner owner,
             Done<CloudObject> done) override;
  void Query(const std::string& className, Owner owner, Done<std::vector<CloudObject>> done) override;
  void Store(const std::string& className, CloudObject object, Owner owner, Done<Nothing> done) override;
};

}  // namespace seaside
