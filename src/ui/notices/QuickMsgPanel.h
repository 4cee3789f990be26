#pragma once
#include "engine/base/Vector.h"
#include "ui/UIPanel.h"

#include <deque>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class MsgCell;
struct Picture;

// Shows short messages. A new one appears at the anchor and pushes the older ones up.
class QuickMsgPanel : public UIPanel {
 public:
  struct MsgInfo {
    std::string _msgVal;
    float _time = 4;  // in seconds
    const Picture* _sprite = nullptr;
    double _cameAt = 0;  // in real seconds
  };

  void AddMsg(std::string_view text, float seconds, const Picture* sprite = nullptr);

  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  void ShowNext();
  void ShowMsg(const MsgInfo& info);
  void Remove(Ref<MsgCell> cell);
  bool IsOverWindow() const;
  float Pause() const;  // before the next one is shown
  Vec2 Anchor() const;
  float AboveThePlayer() const;
  float Ceiling() const;

  Vec2 _anchorPos, _anchorOnStage;  // the latter between the two sides of a negotiation
  float _margin = 0;                // to the lower edge of the screen
  float _heightOverWindow = 0;      // of the part of the screen that messages may use over a window
  std::vector<Ref<MsgCell>> _allShowedMsgCellList;  // newest first
  std::deque<MsgInfo> _allMsgInfoList;              // waiting to be shown, oldest first
  float _speed = 1;                                 // how fast the messages slide to their places
  float _acc_tick_time = 0;
  double _shownCameAt = 0;  // when the one shown last came
};

}  // namespace seaside
