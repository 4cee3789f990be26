#pragma once
#include <functional>
#include <memory>
#include <string>

namespace seaside {

class PawnActivity;

// What a character does at a time: a main activity, and maybe a second one beside or before it.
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
  std::shared_ptr<PawnActivity> _main_act;  // the group ends with it
  std::shared_ptr<PawnActivity> _second_act;
  bool _isWaitSecondAct = false;  // the main one begins only after the second has finished
  bool _canBeCanceled = true;
  bool _canChangeSecondAct = false;
  CheckCanBeCanceled _checkCanBeCanceledFunc;  // decides instead of `_canBeCanceled`, if set
};

}  // namespace seaside
