#pragma once
#include "core/Game.h"
#include "core/resources/ResourceManager.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// Shows the first `count` cells and hides the others. Creates missing cells from the template, names them
// "cell_0", "cell_1" ... and sets each of them up once. With an empty `name` they keep the template's name.
template <class Cell>
void ShowCells(std::vector<Ref<Cell>>& cells, size_t count, std::string_view templateId, Ref<Object> parent,
               const std::type_identity_t<std::function<void(Ref<Cell>)>>& setUp,
               std::string_view name = "cell_") {
  while (cells.size() < count) {
    cells.push_back(Resources().InstaniteNewObj(templateId, parent)->template Get<Cell>());
    if (!name.empty()) cells.back()->Host().SetName(std::string(name) + std::to_string(cells.size() - 1));
    setUp(cells.back());
  }
  for (size_t i = 0; i < cells.size(); ++i) cells[i]->Host().SetActive(i < count);
}

}  // namespace seaside
