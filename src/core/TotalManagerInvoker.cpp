/*
 * Passes the start and the end of a scene to TotalGameManager, which may already be gone at the
 * end.
 */
#include "core/TotalManagerInvoker.h"

#include "core/TotalGameManager.h"

namespace seaside {

REGISTER_COMPONENT(TotalManagerInvoker);

void TotalManagerInvoker::OnStart() { TotalGameManager::CheckAndCreateTotalGameManager()->OnChangeScene(); }

void TotalManagerInvoker::OnDestroy() {
  if (TotalGameManager::instance) TotalGameManager::instance->OnSceneEnds();
}

}  // namespace seaside
