#pragma once
#include "engine/base/Service.h"

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// The load of a scene. It continues after the scene that started it has ended.
class SceneLoad {
 public:
  enum class Status { Running, Ready, Open, Failed, Released };
  virtual ~SceneLoad() = default;
  virtual Status GetStatus() const = 0;
  virtual float Progress() const = 0;  // from 0 to 1
  // Opens the scene when it is ready. Further calls have no effect.
  virtual void Activate() = 0;
  virtual void Release() = 0;
};

// Loads scenes by name from content/scenes/NAME.json, `{"objects": [records]}` as in templates. Loading takes
// several frames, during which the old scene continues.
class Scenes : public Service<Scenes> {
 public:
  Scenes();
  ~Scenes();
  std::shared_ptr<SceneLoad> Load(std::string_view name, bool activateWhenReady);
  // Opens the scene at the end of this frame and loads everything that is missing at once.
  void Switch(std::string_view name);
  const std::string& ActiveName() const;

  // The files whose objects have ids.
  static std::vector<std::filesystem::path> FilesWithIds();
  // Gives an id to each object of such a file that has `"id": ""`. Saves use these ids, so existing ones are
  // never changed or used again. Returns how many were missing.
  static int FillInIds(const std::filesystem::path& file, bool writes);
  // Called by the engine.
  void RunFrame();

 private:
  struct State;
  std::unique_ptr<State> _state;
};

}  // namespace seaside
