#pragma once
#include "core/save/ArchiveInterface.h"
#include "social/MannerFunc.h"

#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// What one character knows and feels about another one.
class PlayerFetter : public ArchiveInterface {
 public:
  // A reason to think better or worse of somebody. The data is a row of PeopleMannerConfig.
  struct Manner {
    std::string _manner_id;
    int _thisMannerVal = 0;
    int _lastDays = 0;
    bool _isInfinity = false;  // lasts as long as its reason, instead of some days

    std::string GetUniqueId() const { return "manner"; }
    Json ArchiveSave() const;
    void ArchiveLoad(const Json& json);
  };

  PlayerFetter(std::string from, std::string to)
      : _player_0_id(std::move(from)), _player_1_id(std::move(to)) {}

  std::string _player_0_id, _player_1_id;  // who feels, and about whom
  bool _is_know = false;
  static constexpr int kHeart = 300;  // friendliness; people have room for ten
  int _friendly = 0;
  int _lastDialogTimeStamp = 0, _lastGoodGiftTimeStamp = -10000000;
  int _dayDialogCount = 0, _yesterdayDialogCount = 0, _beforeYesterDayDialogCount = 0;
  int _dayGiftCount = 0, _daySellCount = 0, _lastSellTimeStamp = 0;  // counted only in the player's records
  bool _is_lover = false;
  std::vector<Manner> _mannerList;

  std::string FetterKey() const { return _player_0_id + "_" + _player_1_id; }
  int TotalMannerVal() const;
  const Manner* GetManner(std::string_view mannerId) const;
  void BeginDay();
  void UpdateManner(const std::vector<MannerFunc::Rule>& rules, const PlayerState& judged);  // once a day

  std::string GetUniqueId() const { return "player_fetter"; }
  void DescribeSave(SaveFields fields) override;
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
};

}  // namespace seaside
