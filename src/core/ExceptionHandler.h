#pragma once
#include "engine/base/Log.h"
#include "engine/scene/Component.h"

#include <set>
#include <string>

namespace seaside {

// Reports errors and warnings to the game's server, if the player agreed: each text once in a run.
class ExceptionHandler : public Component {
 public:
  static constexpr size_t kMostReports = 100;  // of a run

  void Init();
  void UnInit();
  // For what the game can live with.
  void UploadWarnning(const std::string& warning_content);

  void Describe(Fields& fields) override;

 private:
  void Handler(const LogEntry& entry);
  void uploadAndCrash(const std::string& crash_content);
  bool IsNew(const std::string& text);

  bool IsUse = true;
  bool IsQuitWhenExpection = false;
  std::set<std::string> _reported;
};

}  // namespace seaside
