#pragma once
#include "engine/base/Service.h"

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>

namespace seaside {

// A scene on its way in. The handle outlives the scene that asked for it.
class SceneLoad {
 public:
  enum class Status { Running, Ready, Open, Failed, Released };
  virtual ~SceneLoad() = default;
  virtual Status GetStatus() const = 0;
  virtual float Progress() const = 0;  // 0 to 1
  // Switches to the scene once it is ready; harmless when repeated.
  virtual void Activate() = 0;
  virtual void Release() = 0;
};

// Scenes by name: content/scenes/NAME.json, `{"objects": [records]}` as in templates. Loading is spread over
// frames; the old scene lives on until then.
class Scenes : public Service<Scenes> {
 public:
  Scenes();
  ~Scenes();
  std::shared_ptr<SceneLoad> Load(std::string_view name, bool activateWhenReady);
  // Switches at the end of this frame, loading whatever is missing at once.
  void Switch(std::string_view name);
  const std::string& ActiveName() const;

  // Gives a saved id to every object of a scene or template file that asks for one with `"id": ""`. Ids that
  // were given once are never changed nor used again. Answers how many were missing.
  static int FillInIds(const std::filesystem::path& file, bool writes);
  // For the engine.
  void RunFrame();

 private:
  struct State;
  std::unique_ptr<State> _state;
};

}  // namespace seaside
