#pragma once
#include "core/SimpleTimeSection.h"
#include "social/Worker.h"
#include "world/ScenePosPair.h"

#include <string>
#include <vector>

namespace seaside {

// Where a salesman stands in a window of the day.
struct TimeLocationPair {
  SimpleTimeSection _section;
  ScenePosPair _scenePosPair;
  void Describe(Fields& fields);
};

// The role of somebody who looks for customers wherever they are at that hour.
class SalesMan : public Worker {
 public:
  std::vector<std::string> TalkList() const { return _talkList; }
  void SetTalkList(std::vector<std::string> lines) { _talkList = std::move(lines); }
  const std::vector<TimeLocationPair>& TimeLocationPairList() const { return _timeLocationPairList; }
  void SetTimeLocationPairList(std::vector<TimeLocationPair> pairs) {
    _timeLocationPairList = std::move(pairs);
  }

 private:
  std::vector<std::string> _talkList;
  std::vector<TimeLocationPair> _timeLocationPairList;
};

}  // namespace seaside
