/*
 * Places a quest's thing at its host while the host shows and the task is listed but can't be
 * finished yet. The fields give the task's id and the thing's template.
 */
#include "tasks/QuestFind.h"

#include "core/Game.h"
#include "core/resources/ResourceManager.h"
#include "engine/scene/Fields.h"
#include "tasks/PlayerTaskManager.h"

namespace seaside {

REGISTER_COMPONENT(QuestFind);

void QuestFind::UpdateSelfIsShowStatus() {
  const auto step = PlayerTaskManager::OfPlayer()->GetTaskByID(_task_id);
  if (!SelfIsShow() || _thing || !step || step->CanBeFinshed()) return;
  const Ref<Object> made = Resources().InstanceObj(_thing_id, Host());
  _thing = made ? made->Get<SceneItem>() : nullptr;
  if (!_thing) return;
  // Stays out of the save, since this method can make it again.
  _thing->SetEnableArchive(false);
  made->SetLocalPosition({});
  _thing->Init();
}

void QuestFind::Describe(Fields& fields) {
  SceneItem::Describe(fields);
  FIELDS(_task_id, _thing_id);
}

}  // namespace seaside
