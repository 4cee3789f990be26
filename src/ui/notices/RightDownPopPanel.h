#pragma once
#include "engine/base/Vector.h"
#include "ui/UIPanel.h"
#include "ui/notices/RightDownPopInfo.h"

#include <deque>
#include <string_view>
#include <vector>

namespace seaside {

class RightDownPopCell;

// Shows notices, a few at a time. The others wait. While the player uses a panel, places furniture, learns to
// walk or sees a black picture, no notice appears, and none runs out.
class RightDownPopPanel : public UIPanel {
 public:
  using Handler = RightDownPopInfo::RightDownPopDelegate;

  std::shared_ptr<RightDownPopInfo> AddPopInfo(
      std::string_view title, std::string_view desc, const Picture* sprite, Handler onReceive,
      Handler onRefuse, bool showTime, float seconds,
      RightDownPopInfo::RightDownPopType kind = RightDownPopInfo::OTHERS_);
  void RemoveCell(const std::shared_ptr<RightDownPopInfo>& info);
  Vec2 GetCellPos(int slot) const;  // below a vehicle's or a diver's instruments
  float Depth() const;              // from the upper edge of the screen to below the last notice

  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  void ShowNext();
  void CheckKey();
  bool HasKey() const;  // "TakeOffer" accepts what a notice offers

  std::vector<Ref<RightDownPopCell>> _allPopCells;             // newest first
  std::deque<std::shared_ptr<RightDownPopInfo>> _allPopInfos;  // waiting to be shown, oldest first
  Ref<Object> _root_cell;
  int _maxCellNum = 4;
  float _accTickTime = 0;
  Ref<RightDownPopCell> _offer;  // the notice that the key accepts
  float _offeredFor = 0;         // seconds
  float _freeFor = 0;            // seconds; so long has the pad's button been of no other use
  Vec2 _pos_start, _pos_delta;
};

}  // namespace seaside
