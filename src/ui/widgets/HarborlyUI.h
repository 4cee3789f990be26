#pragma once
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace seaside {

class Image;

// The base of small widgets. The owner calls Init, or the widget does so itself if `testInit` is set.
class HarborlyUI : public Component {
 public:
  virtual void Init() {}
  void OnStart() override;
  void Describe(Fields& fields) override;

 private:
  bool testInit = false;  // calls Init half a second after the start
};

// A bar that appears and fills when its value changes.
class GProgress : public HarborlyUI {
 public:
  void Init() override { SetFill(0); }
  float Fill() const { return _fill; }
  void SetFill(float fill);
  void Describe(Fields& fields) override;

 private:
  void PlayAnim(float from, float to);

  bool playAnim = true;
  Ref<Image> _progress;
  float _fill = 0;
  bool isPlayAnim = false;
};

// A marker that slides along a vertical bar.
class GPointProgress : public HarborlyUI {
 public:
  void Init() override;
  void setPoint(float ratio);  // 0 is the top; values outside 0 to 1 are ignored
  void Describe(Fields& fields) override;

 private:
  Ref<Object> _back, _point;
  Vec2 Range{0.01f, 0.99f};  // as shares of the bar's height
};

// A widget with a sign that shows whether it is selected.
class GUICanSelected : public HarborlyUI {
 public:
  void Init() override { SetSelect(false); }
  bool Select() const { return isSelected; }
  void SetSelect(bool select);
  void Describe(Fields& fields) override;

 private:
  Ref<Image> img_selectTag;
  bool isSelected = false;
};

}  // namespace seaside
