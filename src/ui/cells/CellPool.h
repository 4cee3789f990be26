#pragma once
#include "core/TotalGameManager.h"
#include "core/resources/ResourceManager.h"

#include <functional>
#include <vector>

namespace seaside {

// Shows the first `count` cells and hides the others. Creates missing cells from the template and sets each
// of them up once.
template <class Cell>
void ShowCells(std::vector<Ref<Cell>>& cells, size_t count, const char* templateId, Ref<Object> parent,
               const std::type_identity_t<std::function<void(Ref<Cell>)>>& setUp) {
  while (cells.size() < count) {
    cells.push_back(
        TotalGameManager::instance->RscMgr().InstaniteNewObj(templateId, parent)->template Get<Cell>());
    cells.back()->Host().SetName("cell_" + std::to_string(cells.size() - 1));
    setUp(cells.back());
  }
  for (size_t i = 0; i < cells.size(); ++i) cells[i]->Host().SetActive(i < count);
}

}  // namespace seaside
