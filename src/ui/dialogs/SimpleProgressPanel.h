#pragma once
#include "ui/UIPanel.h"

#include <functional>

namespace seaside {

class Image;

// A progress bar above a thing in the world. It stops while the game is paused.
class SimpleProgressPanel : public UIPanel {
 public:
  using GetProgressValFunc = std::function<float()>;  // returns 0 to 1
  enum ProgressType { TIME_, DELEGATE_ };
  struct Progress {
    Ref<Object> root;
    Ref<Image> img_back, img_full, img_frame;
    Ref<Object> wpos_obj;  // the bar is above this object
    float _thisTime = 0, _totalTime = 0;

    void Describe(Fields& fields);
  };

  void ShowNormalProgress(Ref<Object> pos_obj, float set_time);
  void ShowFuncProgress(Ref<Object> pos_obj, GetProgressValFunc func);

  void OnFixedStep() override;
  void Describe(Fields& fields) override;

 private:
  void updatePos();

  Progress _progress;
  ProgressType _progressType = TIME_;
  GetProgressValFunc _progressValFunc;
};

}  // namespace seaside
