#pragma once
#include "engine/base/Log.h"
#include "engine/scene/Component.h"

#include <string>

namespace seaside {

// Reports errors and warnings to the game's server, if the player agreed.
class ExceptionHandler : public Component {
 public:
  void Init();
  void UnInit();
  // For what the game can live with.
  void UploadWarnning(const std::string& warning_content);

  void Describe(Fields& fields) override;

 private:
  void Handler(const LogEntry& entry);
  void uploadAndCrash(const std::string& crash_content);

  bool IsUse = true;
  bool IsQuitWhenExpection = false;
};

}  // namespace seaside
