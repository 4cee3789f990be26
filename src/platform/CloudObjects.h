#pragma once
#include "engine/base/Json.h"
#include "platform/Answer.h"

#include <string>
#include <vector>

namespace seaside {

// A record on the game's server. `fields.At("must_update").AsBool()` throws when the key is missing or of
// another kind.
struct CloudObject {
  std::string objectId;
  Json fields = Json::MakeObject();

  // Any kind of field as text; empty when it is missing.
  std::string Text(std::string_view key) const {
    const Json& value = fields[key];
    return value.IsNull() ? "" : value.IsText() ? value.AsText() : value.Write();
  }
};

// The game's records on its server, in classes.
class CloudObjects {
 public:
  virtual ~CloudObjects() = default;
  virtual void Fetch(const std::string& className, const std::string& objectId, Owner owner,
                     Done<CloudObject> done) = 0;
  virtual void Query(const std::string& className, Owner owner,
                     Done<std::vector<CloudObject>> done) = 0;  // all
  // Without an id it becomes a new record; with one, these fields of that record change.
  virtual void Store(const std::string& className, CloudObject object, Owner owner, Done<Nothing> done) = 0;
};

}  // namespace seaside
