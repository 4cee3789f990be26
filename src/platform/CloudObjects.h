#pragma once
#include "engine/base/Json.h"
#include "platform/Answer.h"

#include <string>
#include <vector>

namespace seaside {

// A record on the game's server. `fields.At("must_update").AsBool()` throws if the key is missing or has
// another kind.
struct CloudObject {
  std::string objectId;
  Json fields = Json::MakeObject();

  // Returns any field as a text, or an empty text if it is missing.
  std::string Text(std::string_view key) const {
    const Json& value = fields[key];
    return value.IsNull() ? "" : value.IsText() ? value.AsText() : value.Write();
  }
};

// The game's records on its server, grouped in classes.
class CloudObjects {
 public:
  virtual ~CloudObjects() = default;
  virtual void Fetch(const std::string& className, const std::string& objectId, Owner owner,
                     Done<CloudObject> done) = 0;
  // Returns all records of the class.
  virtual void Query(const std::string& className, Owner owner, Done<std::vector<CloudObject>> done) = 0;
  // Without an id, this creates a record; with one, it changes these fields of the record.
  virtual void Store(const std::string& className, CloudObject object, Owner owner, Done<Nothing> done) = 0;
};

}  // namespace seaside
