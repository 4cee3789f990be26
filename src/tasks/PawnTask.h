#pragma once
#include <memory>
#include <string>

namespace seaside {

// What a task says of itself, in Simplified Chinese.
struct PawnTaskInfo {
  std::string _title, _desc;
};

// Something that a character has set out to do.
class PawnTask {
 public:
  virtual ~PawnTask() = default;

  virtual std::shared_ptr<PawnTaskInfo> GetPawnTaskInfo() { return _pawnTaskInfo; }

  // Done, and to be told to the target person.
  bool CanBeFinshed() const { return _can_be_finished; }
  void SetCanBeFinshed(bool can) { _can_be_finished = can; }
  const std::string& TargetPlayerNameId() const { return _target_player_name_id; }  // empty: nobody
  void SetTargetPlayerNameId(std::string id) { _target_player_name_id = std::move(id); }

 private:
  std::string _target_player_name_id;
  bool _can_be_finished = false;
  std::shared_ptr<PawnTaskInfo> _pawnTaskInfo = std::make_shared<PawnTaskInfo>();
};

}  // namespace seaside
