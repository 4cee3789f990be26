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

// The point in the world that a marker of the phone map stands for.
class MapSceneRecordCell : public Component {
 public:
  const std::string& RecordId() const { return _recordId; }
  void Describe(Fields& fields) override;

 private:
  std::string _recordId;
};

}  // namespace seaside
