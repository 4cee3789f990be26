#pragma once
#include "engine/base/OrderedMap.h"

#include <any>
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace seaside {

class PawnTask;

// The kinds of tasks, by id.
class PawnTaskGroup {
 public:
  using Params = std::vector<std::any>;  // what some kinds are made with; a saved task brings its own
  using CreatePawnTaskFunc = std::function<std::shared_ptr<PawnTask>(const std::string& id, const Params&)>;

  static void Init();
  static void RunOnStart() { _createPawnTaskDict.Clear(); }
  // None, with a warning, for an unknown id.
  static std::shared_ptr<PawnTask> CreateTask(const std::string& task_id, const Params& params = {});

 private:
  inline static OrderedMap<std::string, CreatePawnTaskFunc> _createPawnTaskDict;
};

}  // namespace seaside
