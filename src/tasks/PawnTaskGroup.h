#pragma once
#include "engine/base/OrderedMap.h"

#include <any>
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace seaside {

class PawnTask;

// Creates tasks by id.
class PawnTaskGroup {
 public:
  // Arguments for some kinds of tasks; a loaded task reads its own from the save.
  using Params = std::vector<std::any>;
  using CreatePawnTaskFunc = std::function<std::shared_ptr<PawnTask>(const std::string& id, const Params&)>;

  static void Init();
  static void RunOnStart() { _createPawnTaskDict.Clear(); }
  // Returns none, with a warning, if the id is unknown.
  static std::shared_ptr<PawnTask> CreateTask(const std::string& task_id, const Params& params = {});

 private:
  inline static OrderedMap<std::string, CreatePawnTaskFunc> _createPawnTaskDict;
};

}  // namespace seaside
