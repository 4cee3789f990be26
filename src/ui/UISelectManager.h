#pragma once
#include "core/Singleton.h"
#include "engine/base/Event.h"

#include <memory>
#include <vector>

namespace seaside {

class GButton;

// A group of buttons. Keys move the selection between them.
class UISelectGroup {
 public:
  explicit UISelectGroup(std::vector<Ref<GButton>> buttons);
  static int GetUUID() { return ++_thisUUID; }

  int UUID;
  std::vector<Ref<GButton>> _selectBtns;
  Ref<GButton> _lastSelectBtn;

 private:
  inline static int _thisUUID = 0;
};

// A stack of selection groups. The selection stays within the top one.
class UISelectManager : public SingletonManager<UISelectManager> {
 public:
  Event<> onSelectBtn;

  bool InUISelect() const { return !_selectGroupList.empty(); }
  Ref<Object> CurrentSelectObj() const;
  bool GetBtnIsInThisGroup(const Ref<GButton>& btn) const;
  std::shared_ptr<UISelectGroup> GetGroup(int uuid) const;
  void AddSelectGroup(std::shared_ptr<UISelectGroup> sg);
  void DeleteSelectGroup(const std::shared_ptr<UISelectGroup>& sg);
  void NotifySelectBtn(Ref<GButton> btn);
  void TickCheckSelectBtn();

 private:
  void OnSelectGroupChanged();
  void SelectLast();
  void Remember(Ref<GButton> btn);

  std::vector<std::shared_ptr<UISelectGroup>> _selectGroupList;
  Ref<GButton> _lastSelectBtn;
};

}  // namespace seaside
