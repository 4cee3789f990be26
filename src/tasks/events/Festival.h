#pragma once
#include <string>

namespace seaside {

// A festival that lasts some days. Its owner starts and ends it, and calls it on each new day.
class Festival {
 public:
  Festival(std::string id, std::string name) : _festivalId(std::move(id)), _festivalName(std::move(name)) {}
  virtual ~Festival() = default;

  const std::string& FestivalId() const { return _festivalId; }
  const std::string& FestivalName() const { return _festivalName; }
  int FestivalHasDays() const { return _festivalHasDays; }  // the days since it began
  bool IsInRunning() const { return _isInRunning; }
  void SetIsInRunning(bool isRunning);
  virtual void OnDayUpdate() { _festivalHasDays += _isInRunning; }

 protected:
  virtual void OnFestivalBegin() { _festivalHasDays = 0; }
  virtual void OnFestivalEnd() {}

 private:
  std::string _festivalId, _festivalName;
  bool _isInRunning = false;
  int _festivalHasDays = 0;
};

// A word contest. A mail announces it some days before. Nothing starts one.
class DebateFestival : public Festival {
 public:
  DebateFestival(std::string id, std::string name, int preContestMonth, int preContestDay,
                 std::string notice);
  void OnDayUpdate() override;

 private:
  enum class State { WaitsForNotice, NoticeSent, Running };
  void OnFestivalBegin() override;

  State _state = State::WaitsForNotice;
  int _preContestMonth, _preContestDay;
  std::string _preContestNoticeStr;
};

}  // namespace seaside
