#pragma once
#include "core/Singleton.h"
#include "engine/base/Vector.h"

#include <string>
#include <vector>

namespace seaside {

class TextRenderer;

// The hint at a key that has a use right now.
struct HeadGuide {
  std::string _check_mark_id;  // it is due while this mark is set
  std::string _key_code, _key_name;
  bool (*_tick_func)();         // whether the player does it
  int _lastInvokeTime = 10000;  // so often it is followed before it retires

  bool Tick();  // false when it has done its part for now
};

// Shows one such hint at a time, above the player's head.
class HeadGuideManager : public SingletonManager<HeadGuideManager> {
 public:
  void Init() override;
  void OnLateFrame() override;
  void Describe(Fields& fields) override;

 private:
  void ShowFirstDue();

  Ref<Object> _guide_obj;
  Ref<TextRenderer> _txt_key, _txt_name;
  Vec3 _pos_offset;
  std::vector<HeadGuide> _allHeadGuide;  // the more important first
  HeadGuide* _thisHeadGuide = nullptr;
};

}  // namespace seaside
