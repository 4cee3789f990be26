#pragma once
#include "engine/time/Sequence.h"
#include "ui/UIPanel.h"

#include <string>
#include <vector>

namespace seaside {

// A hint on the screen. Its class decides when to show it, and when the player has done what it says.
class PlayerGuide : public Component {
 public:
  enum Outcome { GoOn, Done, Cancelled };  // a cancelled hint can appear again

  const std::string& GuideId() const { return _guideId; }
  bool IsInPlaying() const { return _isInPlaying; }

  virtual bool CheckCanInvoke() { return false; }
  virtual Outcome CheckFinished() { return GoOn; }
  virtual void OnInvoke();
  void OnEnd();  // fades out
  // Hidden, for example, while a talk hides the panel with the widget.
  virtual bool IsInSight() const;
  void SetIsShown(bool isShown);
  bool HasBeenRead() const;  // it has been shown for long enough to go by itself

  void OnFrame() override;
  void Describe(Fields& fields) override;

 protected:
  Ref<Object> _pointedAt;  // the widget that the hint stays beside
  float _secondsToRead = 12;

 private:
  void FadeTo(float alpha);

  std::string _guideId;
  std::string _panel, _widget;  // the panel and the widget that it points at, if not on the display itself
  bool _isInPlaying = false;
  bool _isShown = false;
  float _secondsShown = 0;
  Sequence _fade;
};

// The parent of the hints, above the rest of the display. Of those that are due, it shows the first.
class PlayerGuidePanel : public UIPanel {
 public:
  const std::vector<Ref<PlayerGuide>>& AllGuides() const { return _allPlayerGuideList; }
  static bool IsTeachingToWalk();  // the newcomer's first card is on the screen
  void Init() override;
  void ShowPanel() override;
  void OnFrame() override;

 private:
  std::vector<Ref<PlayerGuide>> _allPlayerGuideList;
};

}  // namespace seaside
