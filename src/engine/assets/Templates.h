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

  bool Has(std::string_view id) const;   // of its own or by a family rule
  std::vector<std::string> Ids() const;  // of all that can be made
  // A new object below the parent, or at the top of the active scene. All its fields are set before it wakes.
  // None, and a line in the log, when the id is unknown. `prepare` runs before anything wakes.
  Ref<Object> Create(std::string_view id, Ref<Object> parent = nullptr,
                     const std::function<void(Object&)>& prepare = nullptr);
  // The same from a record, such as a scene's.
  Ref<Object> Build(const Json& record, Ref<Object> parent, std::string_view where);
  // Makes an object that came from the template look like a new one.
  void Reset(Object& object, std::string_view id);
  // A record with everything it uses merged in. Scenes make their objects from it in steps.
  Blueprint Read(const Json& record, const std::string& place);

 private:
  struct State;
  std::unique_ptr<State> _state;
};

}  // namespace seaside
