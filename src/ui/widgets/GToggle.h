#pragma once
#include "ui/widgets/GButton.h"

#include <vector>

namespace seaside {

// A button that can be selected in its group: the tabs of a page, the answers of a question.
class GToggle : public GButton {
 public:
  // The last two run at every `beSelect`, even if the state stays the same.
  Event<> beConfirmed, beSelectEvent, beUnSelectEvent;

  bool IsSelect() const { return _isSelect; }
  void SetIsSelect(bool select);  // raises no event
  bool CanBeSelect() const { return _canbeSelect; }
  void SetCanBeSelect(bool can) { _canbeSelect = can; }

  // Called by the group: at the start, at each change, and when the selected one is clicked again.
  virtual void Init();  // removes the listeners
  virtual void beSelect(bool select);
  virtual void ConfirmSelect() { beConfirmed(); }

  void Describe(Fields& fields) override;

 protected:
  virtual void OnSelectChanged() {}

 private:
  bool _isSelect = false, _canbeSelect = true;
  Ref<Object> _obj_beselected;    // shown while selected
  bool _useSelectOffset = false;  // moves aside while selected
  Vec2 _selectOffset{-8, 0};
  bool _cachedOriginalPos = false;
  Vec2 _originalAnchoredPosition;
};

// Shows one object while selected and another while not.
class CoinToggle : public GToggle {
 public:
  void Init() override;
  void Describe(Fields& fields) override;

 private:
  Ref<Object> obj_show, obj_hide;
};

// A group of toggles, of which at most one is selected.
class GToggleGroup : public Component {
 public:
  // Finds the active toggles below the object. Call it again after adding some.
  void Init();

  void SelectToggle(int index);
  void SelectToggle(Ref<GToggle> toggle);
  void SelectFirst();
  void UnselectAll();

  std::vector<Ref<GToggle>> Toggles() const { return _toggles; }
  Ref<GToggle> ThisToggle() const { return _thisToggle; }  // none if nothing is selected
  bool Use() const { return inUse; }
  void SetUse(bool use);

  void Describe(Fields& fields) override;

 private:
  bool inUse_editor = true, inUse = true;
  bool _enableReverseSelect = false;  // clicking the selected toggle unselects it instead of confirming
  std::vector<Ref<GToggle>> _toggles;
  Ref<GToggle> _thisToggle;
};

}  // namespace seaside
