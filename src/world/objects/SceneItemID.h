#pragma once
#include "core/save/ArchiveInterface.h"
#include "engine/scene/Component.h"

#include <string>

namespace seaside {

// Makes a thing of the world known by name: `BaseSceneManager::GetSceneItemID("lihuawan_campfire")`.
class SceneItemID : public Component, public ArchiveInterface {
 public:
  const std::string& ID() const { return _id; }
  bool StartHide() const { return _startHide; }  // switched off until somebody needs it
  bool NeedArchive() const { return _needArchive; }

  Json ArchiveSave() override { return Json::MakeObject({{"id", _id}}); }
  void ArchiveLoad(const Json&) override {}
  void Describe(Fields& fields) override;

 private:
  bool _startHide = false, _needArchive = false;
  std::string _id;
};

// The same, with the record of the scene item beside it.
class ArchiveSceneItemID : public SceneItemID {
 public:
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
};

}  // namespace seaside
