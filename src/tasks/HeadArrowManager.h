#pragma once
#include "core/Singleton.h"

#include <string>
#include <vector>

namespace seaside {

struct HeadArrowInst {
  std::string _id;
  Ref<Object> _headArrow, _target;
  Vec3 _offset{0, 1.5f, 0};
  bool _isShow = true;  // if several have the same target, only the newest is shown
};

// The arrows above the characters and things to which the player should go. The caller chooses the id.
class HeadArrowManager : public SingletonManager<HeadArrowManager> {
 public:
  // Ignored if the target is the player.
  void CreateHeadArrow(const std::string& id, Ref<Object> target, int col_index);
  void RemoveHeadArrow(std::string_view id);
  const HeadArrowInst* GetHeadArrow(std::string_view id) const;
  bool PointsTo(const Object& target) const;
  void UpdateShowStatus();

  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  std::vector<HeadArrowInst> _allHeadArrowInstList;
  std::vector<Color> _colorArr;
};

}  // namespace seaside
