#pragma once
#include "core/Singleton.h"

#include <string>
#include <vector>

namespace seaside {

struct HeadArrowInst {
  std::string _id;
  Ref<Object> _headArrow, _target;
  Vec3 _offset{0, 1.5f, 0};
  bool _isShow = true;  // of several over one target, the newest
};

// The arrows that float over whom or what the player should go to. Each goes by an id of its maker's choice.
class HeadArrowManager : public SingletonManager<HeadArrowManager> {
 public:
  void CreateHeadArrow(const std::string& id, Ref<Object> target, int col_index);  // never over the player
  void RemoveHeadArrow(std::string_view id);
  const HeadArrowInst* GetHeadArrow(std::string_view id) const;
  void UpdateShowStatus();

  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  std::vector<HeadArrowInst> _allHeadArrowInstList;
  std::vector<Color> _colorArr;
};

}  // namespace seaside
