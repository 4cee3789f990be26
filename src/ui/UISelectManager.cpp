/*
 * Holds the UI selection inside the button group added last. A selected button that belongs to
 * this group is remembered, both in the group and in the manager; any other selection is replaced
 * by the remembered button. Adding or deleting a group forgets the manager's button and selects
 * the one that the group now on top remembers, so closing a group returns to the earlier place.
 */
#include "ui/UISelectManager.h"

#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/ui/Ui.h"
#include "ui/CommonUIUtils.h"
#include "ui/widgets/GButton.h"

#include <algorithm>

namespace seaside {

REGISTER_COMPONENT(UISelectManager);

UISelectGroup::UISelectGroup(std::vector<Ref<GButton>> buttons)
    : UUID(GetUUID()), _selectBtns(std::move(buttons)) {
  // A new group starts at its first button. An empty group remembers none, so nothing is selected
  // when it comes to the top.
  if (!_selectBtns.empty()) _lastSelectBtn = _selectBtns.front();
}

Ref<Object> UISelectManager::CurrentSelectObj() const { return Ui::instance().Selected(); }

bool UISelectManager::GetBtnIsInThisGroup(const Ref<GButton>& btn) const {
  if (_selectGroupList.empty() || !btn) return false;
  const std::vector<Ref<GButton>>& buttons = _selectGroupList.back()->_selectBtns;
  return Contains(buttons, btn);
}

std::shared_ptr<UISelectGroup> UISelectManager::GetGroup(int uuid) const {
  for (const auto& group : _selectGroupList)
    if (group->UUID == uuid) return group;
  return nullptr;
}

void UISelectManager::AddSelectGroup(std::shared_ptr<UISelectGroup> sg) {
  if (GetGroup(sg->UUID)) return Log::Error("already has select group");
  _selectGroupList.push_back(std::move(sg));
  OnSelectGroupChanged();
}

void UISelectManager::DeleteSelectGroup(const std::shared_ptr<UISelectGroup>& sg) {
  // Looks the group up by UUID, so it may lie anywhere in the stack, and null ends in the warning.
  const std::shared_ptr<UISelectGroup> group = sg ? GetGroup(sg->UUID) : nullptr;
  if (!group) return Log::Warning("dont has select group");
  std::erase(_selectGroupList, group);
  OnSelectGroupChanged();
}

void UISelectManager::OnSelectGroupChanged() {
  // Must be cleared first: the old button may belong to a group that is no longer on top, and
  // SelectLast would go back to it.
  _lastSelectBtn = nullptr;
  if (_selectGroupList.empty()) return;
  if (const Ref<GButton> last = _selectGroupList.back()->_lastSelectBtn) Ui::instance().Select(last->Host());
}

void UISelectManager::NotifySelectBtn(Ref<GButton> btn) {
  if (GetBtnIsInThisGroup(btn)) {
    Remember(btn);
    Log::Info("NotifySelectBtn : _lastSelectBtn : " + btn->Host().Name());
  } else {
    SelectLast();
  }
  // Fires even if the button was rejected and the selection went back.
  onSelectBtn();
}

void UISelectManager::TickCheckSelectBtn() {
  const Ref<Object> selected = CurrentSelectObj();
  // With nothing selected btn is null, which counts as outside the group, so a lost selection is
  // restored too.
  const Ref<GButton> btn = selected ? selected->Get<GButton>() : nullptr;
  if (GetBtnIsInThisGroup(btn))
    Remember(btn);
  else
    SelectLast();
}

void UISelectManager::Remember(Ref<GButton> btn) {
  // Needs a group in the stack. Both callers make sure of it through GetBtnIsInThisGroup, which is
  // false for an empty stack.
  _lastSelectBtn = _selectGroupList.back()->_lastSelectBtn = btn;
}

void UISelectManager::SelectLast() {
  if (_lastSelectBtn)
    Ui::instance().Select(_lastSelectBtn->Host());
  else
    CommonUIUtils::UnSelectAllBtns();
}

}  // namespace seaside
