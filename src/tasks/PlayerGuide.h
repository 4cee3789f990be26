#pragma once
#include "engine/time/Sequence.h"
#include "ui/UIPanel.h"

#include <string>
#include <vector>

namespace seaside {

// A hint on the screen. Its kinds know when it is worth showing, and when the player has understood.
class PlayerGuide : public Component {
 public:
  enum Outcome { GoOn, Done, Cancelled };  // one that is cancelled may come again

  const std::string& GuideId() const { return _guideId; }
  bool IsInPlaying() const { return _isInPlaying; }

  virtual bool CheckCanInvoke() { return false; }
  virtual Outcome CheckFinished() { return GoOn; }
  virtual void OnInvoke();  // fades in
  void OnEnd();             // fades out

  void OnFrame() override;
  void Describe(Fields& fields) override;

 protected:
  Ref<Object> _pointedAt;  // a widget that it stays with

 private:
  void FadeTo(float alpha);

  std::string _guideId;
  std::string _panel, _widget;  // what it points at, if that is on another panel
  bool _isInPlaying = false;
  Sequence _fade;
};

// Where the hints stand, over the rest of the display.
class PlayerGuidePanel : public UIPanel {
 public:
  const std::vector<Ref<PlayerGuide>>& AllGuides() const { return _allPlayerGuideList; }
  void Init() override;
  void ShowPanel() override;

 private:
  std::vector<Ref<PlayerGuide>> _allPlayerGuideList;
};

}  // namespace seaside
