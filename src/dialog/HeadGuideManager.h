#pragma once
#include "core/Singleton.h"
#include "engine/base/Vector.h"

#include <string>
#include <vector>

namespace seaside {

class TextRenderer;

// A hint that shows which key or pad button has a use now.
struct HeadGuide {
  std::string _check_mark_id;  // the hint is needed while this mark is set
  std::string _axis;
  std::string (*_key_name)();
  bool (*_tick_func)();         // returns whether the player is doing it
  int _lastInvokeTime = 10000;  // how often the player must do it before the hint stops appearing

  bool Tick();  // returns false if the hint isn't needed now
};

// Shows these hints above the player's head, one at a time.
class HeadGuideManager : public SingletonManager<HeadGuideManager> {
 public:
  void Init() override;
  void OnLateFrame() override;
  void Describe(Fields& fields) override;
  float RiseOver(const Box& mark) const;  // how far a mark must rise so as not to cover the present hint

 private:
  void ShowFirstDue();
  Box Outline(Vec2 place) const;  // of the key and its words, with the hint there

  Ref<Object> _guide_obj;
  Ref<TextRenderer> _txt_key, _txt_name;
  Vec3 _pos_offset;
  std::vector<HeadGuide> _allHeadGuide;  // the most important first
  HeadGuide* _thisHeadGuide = nullptr;
};

}  // namespace seaside
