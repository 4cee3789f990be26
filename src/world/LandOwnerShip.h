#pragma once
#include "engine/scene/Component.h"

#include <string>
#include <vector>

namespace seaside {

class PlayerState;
class SceneItem;

enum class LandOwnerType { STREET_, WILD_, OWNER_, HOME_ };
std::vector<const char*> NamesOf(LandOwnerType);

// A stretch of land, and whether things may be put there. Its area is the trigger on the same object.
class LandOwnerShip : public Component {
 public:
  const std::string& LandOwnerShipId() const { return _landOwnerShipId; }
  const std::string& LandName() const { return _landName; }
  LandOwnerType LOwnerType() const { return _landOwnerType; }

  // By the story mark that it asks for, else by the deed.
  bool HasPlayerUseRight(Ref<PlayerState> player) const;
  bool CheckCanPlaceSceneItem(Ref<SceneItem> item) const;  // tells the player why not

  void Describe(Fields& fields) override;

 private:
  std::string _landOwnerShipId, _landName, _requiredFateMark;
  LandOwnerType _landOwnerType = LandOwnerType::STREET_;
};

}  // namespace seaside
