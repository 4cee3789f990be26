/*
 * Feeds pointer input to buttons, toggles and list cells on a small stage and checks which events
 * they raise, and in what order. Each listener appends a word to one shared string, which Hear
 * hands over and empties, so a check covers just what happened since the last one. Input takes
 * effect when a frame runs, which is why the pointer helpers end with one. The rest covers passing
 * presses on, dragging lists, keyboard focus, pressed looks, toggle groups and the stack of
 * selection groups.
 */
#include "engine/scene/Fields.h"
#include "engine/ui/InputField.h"
#include "engine/ui/ScrollView.h"
#include "support/UiStage.h"
#include "ui/UISelectManager.h"
#include "ui/widgets/GButton.h"
#include "ui/widgets/GToggle.h"
#include "ui/widgets/TitleToggleCell.h"

namespace seaside {
namespace {

// Buttons tell what happens to them.
struct GButtonTest : UiStage {
  // The word is copied into the listener, so a temporary string may be passed; the space keeps the
  // words apart.
  std::function<void()> Say(const std::string& what) {
    return [this, what] { heard += what + " "; };
  }
  Ref<GButton> AddButton(const std::string& name, Vec2 middle, Vec2 size = {100, 100},
                         Ref<Object> parent = nullptr) {
    const Ref<GButton> button = Add(name, middle, size, parent)->Add<GButton>();
    // Each event is paired with its word, and the word is prefixed by the button's name. A button
    // without a name is heard as "click", one named "row_" as "row_click".
    const std::pair<const char*, Event<>*> plain[] = {{"click", &button->onClick},
                                                      {"right", &button->onRightClick},
                                                      {"middle", &button->onMiddleClick},
                                                      {"enter", &button->onEnter},
                                                      {"exit", &button->onExit},
                                                      {"down", &button->onPointerDown},
                                                      {"up", &button->onPointerUp},
                                                      {"long", &button->onLongPressEvent},
                                                      {"long_up", &button->onLongPressUpEvent},
                                                      {"select", &button->onSelect},
                                                      {"deselect", &button->onDeSelect}};
    for (const auto& [what, event] : plain) event->Add(Owner(), Say(name + what));
    // These events hand over a PointerEvent, which the plain listener cannot take, so it is
    // wrapped.
    const std::pair<const char*, Event_data*> data[] = {{"click_data", &button->onClick_data},
                                                        {"enter_data", &button->onEnter_data},
                                                        {"exit_data", &button->onExit_data},
                                                        {"up_data", &button->onPointerUp_data}};
    for (const auto& [what, event] : data)
      event->Add(Owner(), [say = Say(name + what)](const PointerEvent&) { say(); });
    return button;
  }

  std::string Hear() { return std::exchange(heard, {}); }
  void Move(Vec2 to) {
    input.Feed({.kind = InputEvent::Kind::PointerMove, .position = to});
    Frame();
  }
  void Press(Vec2 at, int button = 0) {
    input.Feed({.kind = InputEvent::Kind::PointerDown, .button = button, .position = at});
    Frame();
  }
  void Release(int button = 0) {
    // The button is let go wherever the pointer is now, so a Move between Press and Release makes
    // a drag.
    input.Feed({.kind = InputEvent::Kind::PointerUp, .button = button, .position = input.Pointer()});
    Frame();
  }
  void Click(const Ref<GButton>& button) {
    Press(ui.ScreenPoint(button->Host()));
    Release();
  }
};

TEST_F(GButtonTest, EachGestureHasItsEventsInOrder) {
  // The button fills the whole stage, so the pointer stays on it even after the longest way, which
  // ends at x = 1220 of 1280.
  AddButton("", {640, 360}, {1280, 720});
  Move({20, 20});
  EXPECT_EQ(Hear(), "enter enter_data select ");
  struct Gesture {
    int button, frames;
    float way;  // pixels between press and release
    std::string events;
  };
  // A way of 49 pixels is still a click and 50 is not. Holding for 8 frames is short and for 11 is
  // long; a long press does not cancel the click, and it survives a way of 1199 pixels but not
  // 1200. The right and middle buttons raise their own event in place of the click.
  const Gesture gestures[] = {{0, 1, 49, "down click click_data up_data up "},
                              {0, 1, 50, "down up_data up "},
                              {1, 1, 0, "down right up_data up "},
                              {2, 1, 0, "down middle up_data up "},
                              {0, 8, 0, "down click click_data up_data up "},
                              {0, 11, 0, "down long click click_data up_data up long_up "},
                              {0, 120, 0, "down long click click_data up_data up long_up "},
                              {0, 11, 1199, "down long up_data up long_up "},
                              {0, 11, 1200, "down up_data up "}};
  for (const Gesture& gesture : gestures) {
    Press({20, 20}, gesture.button);
    Move({20 + gesture.way, 20});
    // Move has already run one frame of the hold, so one less is left: for 11 frames that is 1 +
    // 10.
    Frame(gesture.frames - 1);
    Release(gesture.button);
    EXPECT_EQ(Hear(), gesture.events) << gesture.button << ", " << gesture.frames << ", " << gesture.way;
  }
}

TEST_F(GButtonTest, APressReachesWhatTheButtonStandsFor) {
  const Ref<GButton> row = AddButton("row_", {300, 300}, {300, 100});
  const Ref<GButton> part = AddButton("part_", {300, 300}, {50, 50}, row->Host());
  Move({300, 300});
  Hear();
  // The parent's click comes with the press, not with the release, and the parent hears neither
  // down nor up. The part still gets its own click afterwards.
  part->isTranslateToParent = true;
  Press({300, 300});
  EXPECT_EQ(Hear(), "part_down row_click_data row_click ");
  Release();
  EXPECT_EQ(Hear(), "part_click part_click_data part_up_data part_up ");

  // Passed on to what lies below, where the same press ends, wherever the pointer is by then.
  part->isTranslateToParent = false;
  // Now the press goes through to the row as well. The pointer then moves some 424 pixels away,
  // outside both, so on release each gets its up events but no click.
  part->isIntercept = false;
  Press({300, 300});
  Move({600, 600});
  Hear();
  Release();
  EXPECT_EQ(Hear(), "part_up_data part_up row_up_data row_up ");
}

TEST_F(GButtonTest, AListIsDraggedByItsCells) {
  const Ref<Object> list = Add("list", {300, 400}, {200, 200});
  const Ref<ScrollView> view = list->Add<ScrollView>();
  const Ref<Object> content = Add("content", {300, 300}, {200, 800}, list);
  // Anchored to the top edge and stretched across the list, the content starts with its upper end
  // in view. It is 800 high in a list of 200, which leaves 600 to scroll.
  Rect::Of(*content)->SetAnchors({0, 1}, {1, 1});
  Rect::Of(*content)->SetPivot({0.5f, 1});
  Rect::Of(*content)->SetAnchoredPosition({});
  view->SetContent(content);
  // Added after the content has its final place, since the position is given on the stage and not
  // within the parent.
  const Ref<GButton> cell = AddButton("", {300, 400}, {180, 80}, content);
  Add("icon", {300, 400}, {40, 40}, cell->Host());  // it meets the pointer first
  cell->isIntercept = false;
  cell->onBeginDrag_data.Add(Owner(), [this](const PointerEvent&) { Say("drag")(); });
  FromJson(*cell, Json::Parse(R"({"_usePressedSizeRatio": true})"), nullptr, "");
  // The cell is 80 high, so 39 below its middle is just inside. Pressed to 0.9 of its size it
  // reaches only 36, which leaves the pointer outside while the drag must still work.
  for (const float fromMiddle : {0.f, 39.f}) {  // its icon, and its edge, which a press draws in
    view->ScrollTo({});
    const float start = Ui::instance().ScreenPoint(cell->Host()).y - fromMiddle;
    Press({300, start});
    Hear();
    // Nine small steps rather than one jump, 90 pixels in all.
    for (int i = 1; i <= 9; ++i) Move({300, start + i * 10.f});
    EXPECT_TRUE(Hear().starts_with("drag "));
    EXPECT_GT(view->Share().y, 0.05f);
    Release();
    Frame(30);  // until the cell has its size again
  }
}

TEST_F(GButtonTest, TheHandDoesNotTakeThePen) {
  const Ref<InputField> field = Add("field", {300, 300})->Add<InputField>();
  AddButton("", {600, 300});
  field->Focus();
  // Entering a button normally selects it, but while a field is being typed in, hovering must not
  // take the focus. A press does.
  Move({600, 300});
  EXPECT_TRUE(field->IsFocused());
  Press({600, 300});
  EXPECT_FALSE(field->IsFocused());
}

TEST_F(GButtonTest, AButtonThatGoesAwayWhilePressedComesBackAsItWas) {
  const Ref<GButton> button = AddButton("", {300, 300});
  FromJson(*button,
           Json::Parse(R"({"_usePressedSizeRatio": true, "useColAnim": true, "col_light": "#000000"})"),
           nullptr, "");
  const Ref<Image> image = button->Host().Get<Image>();
  Press({300, 300});
  // The size changes at once, while the color needs some frames to fade toward black.
  EXPECT_EQ(button->Host().LocalScale(), Vec2(0.9f, 0.9f));
  Frame(30);
  EXPECT_LT(image->Tint().r, 0.1f);
  // The click handler hides the canvas in the middle of the release, so the button cannot play its
  // way back to normal.
  button->onClick.Add(Owner(), [&] { canvas->SetActive(false); });
  Release();
  Frame(30);
  canvas->SetActive(true);
  // No frame has run since the canvas came back, so size and color must be restored by the
  // activation itself.
  EXPECT_EQ(button->Host().LocalScale(), Vec2(1, 1));
  EXPECT_EQ(image->Tint(), Color());
}

TEST_F(GButtonTest, OneToggleOfAGroupIsSelected) {
  const Ref<GToggleGroup> group = canvas->Add<GToggleGroup>();
  std::vector<Ref<GToggle>> toggles;
  for (int i = 0; i < 3; ++i) toggles.push_back(Add("toggle", {100 + 200.f * i, 300})->Add<GToggle>());
  for (int i = 0; i < 2; ++i) {  // a panel that is set up twice still hears a click once
    group->Init();
    for (const Ref<GToggle>& toggle : toggles) {
      toggle->beSelectEvent.Add(Owner(), Say("select"));
      toggle->beUnSelectEvent.Add(Owner(), Say("unselect"));
      toggle->beConfirmed.Add(Owner(), Say("confirm"));
    }
  }
  Click(toggles[1]);
  // One unselect for each of the three toggles and then a single select, although every listener
  // was added twice.
  EXPECT_EQ(Hear(), "unselect unselect unselect select ");
  Click(toggles[1]);
  EXPECT_EQ(Hear(), "confirm ");
  toggles[2]->SetCanBeSelect(false);
  Click(toggles[2]);
  // The last toggle has index 2, so 3 points past the end. Like the click on the locked toggle, it
  // must leave the selection alone.
  group->SelectToggle(3);
  EXPECT_EQ(group->ThisToggle(), toggles[1]);
  group->SetUse(false);
  // Switching the group off lets go of the chosen toggle, and the single word also shows that the
  // two refused attempts were silent.
  EXPECT_EQ(Hear(), "unselect ");
  Click(toggles[0]);
  EXPECT_EQ(Hear(), "");

  group->SetUse(true);
  // With this field set, a second click on the chosen toggle releases it, where it was a confirm
  // before.
  FromJson(*group, Json::Parse(R"({"_enableReverseSelect": true})"), nullptr, "");
  Click(toggles[0]);
  Click(toggles[0]);
  EXPECT_EQ(Hear(), "unselect unselect unselect select unselect ");
  EXPECT_FALSE(group->ThisToggle());
}

TEST_F(GButtonTest, TheSelectionStaysInTheTopGroup) {
  const Ref<UISelectManager> groups = canvas->Add<UISelectManager>();
  const Ref<GButton> first = AddButton("first", {100, 300}), second = AddButton("second", {300, 300}),
                     above = AddButton("above", {500, 300});
  const auto lower = std::make_shared<UISelectGroup>(std::vector{first, second}),
             upper = std::make_shared<UISelectGroup>(std::vector{above});
  // Selects a button in the UI and then lets the manager check it by hand, which may move the
  // selection back.
  const auto select = [&](const Ref<GButton>& button) {
    ui.Select(button->Host());
    groups->TickCheckSelectBtn();
    return groups->CurrentSelectObj()->Name();
  };
  groups->AddSelectGroup(lower);
  EXPECT_EQ(groups->CurrentSelectObj()->Name(), "first");
  EXPECT_EQ(select(second), "second");
  groups->AddSelectGroup(upper);
  EXPECT_EQ(select(above), "above");
  // The first button belongs to the group below, so the check returns the selection to the upper
  // one.
  EXPECT_EQ(select(first), "above");
  groups->DeleteSelectGroup(upper);
  // The lower group remembers its own last choice and returns to it, not to its first button.
  EXPECT_EQ(groups->CurrentSelectObj()->Name(), "second");
}

TEST_F(GButtonTest, AListCellReactsOnceHoweverOftenItIsSetUp) {
  const Ref<TitleToggleCell> cell = Add("cell", {300, 300})->Add<TitleToggleCell>();
  FromJson(*cell, Json::Parse(R"({"_canUnSelect": true})"), nullptr, "");
  cell->Init();
  cell->Init();
  cell->event_onSelect.Add(Owner(), Say("select"));
  cell->event_onUnSelect.Add(Owner(), Say("unselect"));
  Click(cell);
  // If the second Init added another click handler, one click would select and at once unselect
  // the cell.
  EXPECT_EQ(Hear(), "select ");
  Click(cell);
  EXPECT_EQ(Hear(), "unselect ");
}

}  // namespace
}  // namespace seaside
