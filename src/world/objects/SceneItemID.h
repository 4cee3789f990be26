#pragma once
#include "core/save/ArchiveInterface.h"
#include "engine/scene/Component.h"

#include <string>

namespace seaside {

// Gives a thing a name by which others find it: `BaseSceneManager::GetSceneItemID("lihuawan_campfire")`.
class SceneItemID : public Component, public ArchiveInterface {
 public:
  const std::string& ID() const { return _id; }
  bool StartHide() const { return _startHide; }  // the object stays inactive until it is needed
  bool NeedArchive() const { return _needArchive; }

  Json ArchiveSave() override { return Json::MakeObject({{"id", _id}}); }
  void ArchiveLoad(const Json&) override {}
  void Describe(Fields& fields) override;

 private:
  bool _startHide = false, _needArchive = false;
  std::string _id;
};

// The same, and it saves the SceneItem on the object, too.
class ArchiveSceneItemID : public SceneItemID {
 public:
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
};

}  // namespace seaside
