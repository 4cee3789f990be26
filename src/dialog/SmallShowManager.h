#pragma once
#include "engine/base/OrderedMap.h"
#include "engine/base/Ref.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class Object;

// Short performances of the player alone, with the input locked: PlayShow("lu_mao", {cat}).
class SmallShowManager : public Tracked {
 public:
  using Arguments = std::vector<Ref<Object>>;

  void Init();
  void PlayShow(std::string_view name, const Arguments& arguments);
  bool IsInSmallShow() const { return _isInSmallShow; }

 private:
  using SmallShowFunc = bool (SmallShowManager::*)(const Arguments&);  // false: it can't be played now

  void SetIsInSmallShow(bool plays);
  bool lu_mao(const Arguments& arguments);  // strokes a cat

  bool _isInSmallShow = false;
  OrderedMap<std::string, SmallShowFunc> _smallShowFuncDict;
};

}  // namespace seaside
