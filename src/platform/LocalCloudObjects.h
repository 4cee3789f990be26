#pragma once
#include "engine/base/Dates.h"
#include "platform/CloudObjects.h"
#include "platform/LocalAnswers.h"

#include <functional>

namespace seaside {

// The records that come with the game, content/cloud/CLASS.json, and those that the game has stored in the
// data folder.
class LocalCloudObjects : public CloudObjects, public LocalAnswers {
 public:
  static constexpr size_t kMostStored = 100;  // for each class; the oldest are removed

  // The date that selects fields from a record's "by_date". In their values, "{0}" stands for the year:
  //   [{"from": "12-18", "to": "12-31", "fields": {"is_christmas": true}}]
  std::function<LocalDate()> today;

  void Fetch(const std::string& className, const std::string& objectId, Owner owner,
             Done<CloudObject> done) override;
  void Query(const std::string& className, Owner owner, Done<std::vector<CloudObject>> done) override;
  void Store(const std::string& className, CloudObject object, Owner owner, Done<Nothing> done) override;
};

}  // namespace seaside
