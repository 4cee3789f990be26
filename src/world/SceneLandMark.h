#pragma once
#include "engine/scene/Component.h"

#include <string>

namespace seaside {

class SceneLandMark : public Component {
 public:
  const std::string& LandMarkId() const { return _landMarkId; }
  void Describe(Fields& fields) override;

 private:
  std::string _landMarkId;
};

// Where a marker of the phone map stands in the world.
class MapSceneRecordCell : public Component {
 public:
  const std::string& RecordId() const { return _recordId; }
  void Describe(Fields& fields) override;

 private:
  std::string _recordId;
};

}  // namespace seaside
