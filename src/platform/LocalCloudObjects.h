#pragma once
#include "platform/CloudObjects.h"
#include "platform/LocalAnswers.h"

namespace seaside {

// The records that ship with the game, content/cloud/CLASS.json, and those that it stored in the data folder.
class LocalCloudObjects : public CloudObjects, public LocalAnswers {
 public:
  static constexpr size_t kMostStored = 100;  // of a class; the oldest give way

  void Fetch(const std::string& className, const std::string& objectId, Owner owner,
             Done<CloudObject> done) override;
  void Query(const std::string& className, Owner owner, Done<std::vector<CloudObject>> done) override;
  void Store(const std::string& className, CloudObject object, Owner owner, Done<Nothing> done) override;
};

}  // namespace seaside
