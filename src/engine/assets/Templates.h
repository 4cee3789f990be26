#pragma once
#include "engine/base/Json.h"
#include "engine/base/Service.h"
#include "engine/scene/Object.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class Blueprint;

// Objects as records: content/templates/**.json. Format: docs/content/templates.md.
class Templates : public Service<Templates> {
 public:
  Templates();
  ~Templates();

  bool Has(std::string_view id) const;   // as a record of its own, or by a family rule
  std::vector<std::string> Ids() const;  // the ids of all templates, including those of family rules
  // Spawns an object below the parent, or at the top of the active scene. All fields are set before it
  // wakes. Returns none, and logs a message, if the id is unknown. `prepare` runs before any component wakes.
  Ref<Object> Create(std::string_view id, Ref<Object> parent = nullptr,
                     const std::function<void(Object&)>& prepare = nullptr);
  // The same for a record, for example of a scene.
  Ref<Object> Build(const Json& record, Ref<Object> parent, std::string_view where);
  // Resets an object that was created from the template.
  void Reset(Object& object, std::string_view id);
  // Merges a record with all records that it uses. Scenes create their objects from the result in several
  // steps.
  Blueprint Read(const Json& record, const std::string& place);

 private:
  struct State;
  std::unique_ptr<State> _state;
};

}  // namespace seaside
