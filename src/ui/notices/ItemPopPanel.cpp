/*
 * Keeps a list of item lines that slide and fade. AddItemPopInfo renews the line of the same item
 * or puts a new one in front; OnFrame deletes the faded lines, then dims and moves the rest. A
 * line's index decides its place, and its alpha serves as its age, which decides both merging and
 * removal.
 */
#include "ui/notices/ItemPopPanel.h"

#include "core/Game.h"
#include "core/resources/ResourceManager.h"
#include "engine/base/Numbers.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Rect.h"
#include "tables/ItemConfig.h"
#include "ui/notices/ItemPopCell.h"

#include <algorithm>

namespace seaside {

namespace {
REGISTER_COMPONENT(ItemPopPanel);
constexpr float kFadeRate = 0.2f, kGlideRate = 8;
constexpr float kGone = 0.1f;  // alpha of a line that nobody can read any more
constexpr float kRead = 0.5f;  // alpha of a line to which nothing is added any more
}  // namespace

void ItemPopPanel::AddItemPopInfo(std::string_view itemId, int number) {
  // Unknown ids stop here, because SetPopInfo dereferences the table entry.
  if (!ItemConfig::GetData(itemId)) return;
  auto& cells = _allItemPopInfoCellList;
  const auto same = std::find_if(cells.begin(), cells.end(), [&](const Ref<ItemPopCell>& cell) {
    return cell->PopInfo()->itemId == itemId;
  });
  if (same != cells.end()) {
    const Ref<ItemPopCell> cell = *same;
    AlphaGroup& group = *cell->Host().Get<AlphaGroup>();
    const bool isRead = group.Alpha() < kRead;
    // If 2 are shown and 3 more come, the line says 5 at alpha 0.8, but starts again with 3 at
    // alpha 0.4.
    cell->PopInfo()->number = isRead ? number : cell->PopInfo()->number + number;
    cell->SetPopInfo(cell->PopInfo());
    // Brings the line to the front and keeps the order of the others: A B C with C found becomes C
    // A B.
    std::rotate(cells.begin(), same, same + 1);
    group.SetAlpha(1);
    return;
  }
  const Ref<Object> object = Resources().InstanceObj("ItemPopCell", _pop_cell_group);
  const Ref<ItemPopCell> cell = object->Get<ItemPopCell>();
  cell->SetPopInfo(std::make_shared<ItemPopInfo>(ItemPopInfo{std::string(itemId), number}));
  cells.insert(cells.begin(), cell);
  Rect::Of(*object)->SetAnchoredPosition(_pos_top);
}

void ItemPopPanel::OnFrame() {
  auto& cells = _allItemPopInfoCellList;
  std::erase_if(cells, [](const Ref<ItemPopCell>& cell) {
    if (cell->Host().Get<AlphaGroup>()->Alpha() > kGone) return false;
    Resources().DestoryInstanceObj(cell->Host());
    return true;
  });
  const float frame = Time::instance().Frame();
  for (size_t i = 0; i < cells.size(); ++i) {
    AlphaGroup& group = *cells[i]->Host().Get<AlphaGroup>();
    // Each frame takes a share of what is left, so alpha nears zero without reaching it; hence the
    // limit kGone. From 1 it takes about 3.5 seconds to kRead and 11.5 to kGone.
    group.SetAlpha(Lerp(group.Alpha(), 0.f, Clamp01(frame * kFadeRate)));
    Rect& rect = *Rect::Of(cells[i]->Host());
    // The clamp keeps long frames from overshooting: from 0.125 seconds on, the line lands exactly
    // on its place.
    rect.SetAnchoredPosition(Lerp(rect.AnchoredPosition(), _pos_top + _pos_delta * static_cast<float>(i),
                                  Clamp01(frame * kGlideRate)));
  }
}

void ItemPopPanel::Describe(Fields& fields) {
  UIPanel::Describe(fields);
  FIELDS(_pos_top, _pos_delta, _pop_cell_group);
  fields.Read("Shown", [this] { return static_cast<int>(_allItemPopInfoCellList.size()); });
}

}  // namespace seaside
