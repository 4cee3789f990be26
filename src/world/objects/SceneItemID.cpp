/*
 * Saves a named object, and lets ArchiveSceneItemID nest the record of the SceneItem on the same
 * object inside its own.
 */
#include "world/objects/SceneItemID.h"

#include "engine/scene/Fields.h"
#include "world/objects/SceneItem.h"

namespace seaside {

REGISTER_COMPONENT(SceneItemID);
REGISTER_COMPONENT(ArchiveSceneItemID);

void SceneItemID::Describe(Fields& fields) { FIELDS(_startHide, _needArchive, _id); }

Json ArchiveSceneItemID::ArchiveSave() {
  Json record = SceneItemID::ArchiveSave();
  if (const Ref<SceneItem> item = Host().Get<SceneItem>()) record["own_sceneitem"] = item->ArchiveSave();
  return record;
}

void ArchiveSceneItemID::ArchiveLoad(const Json& json) {
  const Ref<SceneItem> item = Host().Get<SceneItem>();
  // Loads nothing if the object has no SceneItem or the record has no entry for it.
  if (item && json.Has("own_sceneitem")) item->ArchiveLoad(json["own_sceneitem"]);
}

}  // namespace seaside
