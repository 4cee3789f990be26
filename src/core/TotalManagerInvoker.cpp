#include "core/TotalManagerInvoker.h"

#include "core/TotalGameManager.h"

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<TotalManagerInvoker>("TotalManagerInvoker");
}

void TotalManagerInvoker::OnStart() { TotalGameManager::CheckAndCreateTotalGameManager()->OnChangeScene(); }

void TotalManagerInvoker::OnDestroy() {
  if (TotalGameManager::instance) TotalGameManager::instance->OnSceneEnds();
}

}  // namespace seaside
