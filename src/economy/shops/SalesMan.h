#pragma once
#include "core/time/SimpleTimeSection.h"
#include "economy/Offers.h"
#include "social/roles/Worker.h"
#include "world/ScenePosPair.h"

#include <string>
#include <vector>

namespace seaside {

// The place of a salesman during a part of the day.
struct TimeLocationPair {
  SimpleTimeSection _section;
  ScenePosPair _scenePosPair;
  void Describe(Fields& fields);
};

// The role of somebody who sells at different places during the day.
class SalesMan : public Worker {
 public:
  void SetRunning(bool running) override;
  void UpdateTimeLocation();  // outside these times, the salesman stays at the last place
  const TimeLocationPair& ThisTimeLocationPair() const { return _thisTimeLocationPair; }
  void SetThisTimeLocationPair(TimeLocationPair pair) { _thisTimeLocationPair = std::move(pair); }
  const ScenePosPair& ThisTimeScenePosPair() const { return _thisTimeLocationPair._scenePosPair; }

  std::vector<std::string> TalkList() const { return _talkList; }
  void SetTalkList(std::vector<std::string> lines) { _talkList = std::move(lines); }
  const std::vector<TimeLocationPair>& TimeLocationPairList() const { return _timeLocationPairList; }
  void SetTimeLocationPairList(std::vector<TimeLocationPair> pairs) {
    _timeLocationPairList = std::move(pairs);
  }

 private:
  std::vector<std::string> _talkList;
  std::vector<TimeLocationPair> _timeLocationPairList;
  TimeLocationPair _thisTimeLocationPair;
  int _minuteListener = 0;
};

// Hires the delivery riders, and sells things for their coins.
class DingWei : public SalesMan {
 public:
  CommonBuyItem::List _allSaleItemList;

  void Init(Ref<PawnController> pawn) override;
  void Describe(Fields& fields) override;

 private:
  Json _offers;  // records of CommonBuyItem
};

}  // namespace seaside
