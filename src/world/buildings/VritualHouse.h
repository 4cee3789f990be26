#pragma once
#include "engine/scene/Component.h"

#include <string>

namespace seaside {

// A small standard home, created behind a front door for a townsperson who has no home in the content.
class VritualHouse : public Component {
 public:
  inline static int UUID = 0;  // the number of the newest one
  static void RunOnStart() { UUID = 0; }

  const std::string& ToEntranceId() const { return _to_entrance_id; }  // the front door's id
  void Init(std::string_view toEntranceId);
  void Describe(Fields& fields) override;

 private:
  std::string _to_entrance_id, _house_id, _this_entrance_id;
};

}  // namespace seaside
