#pragma once
#include "engine/scene/Component.h"

#include <string>
#include <vector>

namespace seaside {

class PlayerState;
class SceneItem;

enum class LandOwnerType { STREET_, WILD_, OWNER_, HOME_ };
std::vector<const char*> NamesOf(LandOwnerType);

// A stretch of land on which things may be placed or not. The trigger on the same object is its area.
class LandOwnerShip : public Component {
 public:
  const std::string& LandOwnerShipId() const { return _landOwnerShipId; }
  const std::string& LandName() const { return _landName; }
  LandOwnerType LOwnerType() const { return _landOwnerType; }

  // Decided by the required story mark if there is one, else by the deed.
  bool HasPlayerUseRight(Ref<PlayerState> player) const;
  bool CheckCanPlaceSceneItem(Ref<SceneItem> item) const;  // shows the player why not

  void Describe(Fields& fields) override;

 private:
  std::string _landOwnerShipId, _landName, _requiredFateMark;
  LandOwnerType _landOwnerType = LandOwnerType::STREET_;
};

}  // namespace seaside
