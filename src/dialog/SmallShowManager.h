#pragma once
#include "engine/base/OrderedMap.h"
#include "engine/base/Ref.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class Object;

// Short scenes in which only the player acts, with the input locked. For example: PlayShow("lu_mao", {cat}).
class SmallShowManager : public Tracked {
 public:
  using Arguments = std::vector<Ref<Object>>;

  void Init();
  void PlayShow(std::string_view name, const Arguments& arguments);
  bool IsInSmallShow() const { return _isInSmallShow; }

 private:
  // Returns false if the scene can't be played now.
  using SmallShowFunc = bool (SmallShowManager::*)(const Arguments&);

  void SetIsInSmallShow(bool plays);
  bool lu_mao(const Arguments& arguments);  // strokes a cat

  bool _isInSmallShow = false;
  OrderedMap<std::string, SmallShowFunc> _smallShowFuncDict;
};

}  // namespace seaside
