#pragma once
#include <functional>
#include <memory>
#include <string>

namespace seaside {

class PawnActivity;

// What a character is doing: a main activity, and optionally a second one beside or before it.
class ActivityGroup {
 public:
  using CheckCanBeCanceled = std::function<bool(const ActivityGroup&)>;

  ActivityGroup(std::shared_ptr<PawnActivity> mainAct, std::string name)
      : _group_name(std::move(name)), _main_act(std::move(mainAct)) {}
  ActivityGroup(std::shared_ptr<PawnActivity> mainAct, std::shared_ptr<PawnActivity> secondAct,
                std::string name, bool isWaitSecondAct, bool canBeCanceled, bool canChangeSecondAct)
      : _group_name(std::move(name)),
        _main_act(std::move(mainAct)),
        _second_act(std::move(secondAct)),
        _isWaitSecondAct(isWaitSecondAct),
        _canBeCanceled(canBeCanceled),
        _canChangeSecondAct(canChangeSecondAct) {}

  std::string _group_name;
  std::shared_ptr<PawnActivity> _main_act;  // when it ends, the group ends
  std::shared_ptr<PawnActivity> _second_act;
  bool _isWaitSecondAct = false;  // the main activity begins only after the second one has finished
  bool _canBeCanceled = true;
  bool _canChangeSecondAct = false;
  CheckCanBeCanceled _checkCanBeCanceledFunc;  // if set, replaces `_canBeCanceled`
};

}  // namespace seaside
