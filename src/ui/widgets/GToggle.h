#pragma once
#include "ui/widgets/GButton.h"

#include <vector>

namespace seaside {

// A button that its group selects: the tabs of a page, the answers of a question.
class GToggle : public GButton {
 public:
  // The latter two at every `beSelect`, whether the state changed or not.
  Event<> beConfirmed, beSelectEvent, beUnSelectEvent;

  bool IsSelect() const { return _isSelect; }
  void SetIsSelect(bool select);  // quietly
  bool CanBeSelect() const { return _canbeSelect; }
  void SetCanBeSelect(bool can) { _canbeSelect = can; }

  // The group calls these: at its start, for each change, and when the selected one is clicked again.
  virtual void Init();  // forgets the listeners
  virtual void beSelect(bool select);
  virtual void ConfirmSelect() { beConfirmed(); }

  void Describe(Fields& fields) override;

 protected:
  virtual void OnSelectChanged() {}

 private:
  bool _isSelect = false, _canbeSelect = true;
  Ref<Object> _obj_beselected;    // seen while selected
  bool _useSelectOffset = false;  // steps aside while selected
  Vec2 _selectOffset{-8, 0};
  bool _cachedOriginalPos = false;
  Vec2 _originalAnchoredPosition;
};

// Shows one thing while selected and another while not.
class CoinToggle : public GToggle {
 public:
  void Init() override;
  void Describe(Fields& fields) override;

 private:
  Ref<Object> obj_show, obj_hide;
};

// Keeps at most one of the toggles below it selected.
class GToggleGroup : public Component {
 public:
  // Gathers the active toggles; those that come later are not its own.
  void Init();

  void SelectToggle(int index);
  void SelectToggle(Ref<GToggle> toggle);
  void SelectFirst();
  void UnselectAll();

  std::vector<Ref<GToggle>> Toggles() const { return _toggles; }
  Ref<GToggle> ThisToggle() const { return _thisToggle; }  // none when nothing is selected
  bool Use() const { return inUse; }
  void SetUse(bool use);

  void Describe(Fields& fields) override;

 private:
  bool inUse_editor = true, inUse = true;
  bool _enableReverseSelect = false;  // clicking the selected one clears the selection instead of confirming
  std::vector<Ref<GToggle>> _toggles;
  Ref<GToggle> _thisToggle;
};

}  // namespace seaside
