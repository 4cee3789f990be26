#pragma once
#include "engine/base/Log.h"
#include "engine/scene/Component.h"

#include <set>
#include <string>

namespace seaside {

// Reports errors and warnings to the game's server if the player agreed. Each text is reported once in a run.
class ExceptionHandler : public Component {
 public:
  static constexpr size_t kMostReports = 100;  // in one run

  void Init();
  void UnInit();
  // Reports a problem that doesn't stop the game.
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
