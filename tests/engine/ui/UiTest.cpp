/*
 * Feeds pointer, finger, pad, key and text events into a staged screen, lets frames pass and
 * checks what the widgets did. Feeding alone does not make a button speak: its callbacks append to
 * a shared string during a frame, and Hear runs that frame, returns the string and empties it.
 * Tests that throw the result away therefore also drop what was heard so far. What was selected,
 * scrolled or typed is read from the widgets themselves.
 */
#include "engine/scene/Fields.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "support/UiStage.h"

namespace seaside {
namespace {

// Buttons tell what happens to them.
struct UiTest : UiStage {
  Ref<Button> AddButton(const std::string& name, Vec2 middle, Vec2 size = {100, 50},
                        Ref<Object> parent = nullptr) {
    const Ref<Button> button = Add(name, middle, size, parent)->Add<Button>();
    // Makes one listener per event. The name is copied, since the listeners outlive this call,
    // while what is a bare pointer and needs a literal.
    const auto say = [this, name](const char* what) {
      return [this, name, what](const PointerEvent&) { heard += name + what; };
    };
    button->onEnter.Add(Owner(), say(" in, "));
    button->onExit.Add(Owner(), say(" out, "));
    button->onDown.Add(Owner(), say(" down, "));
    button->onUp.Add(Owner(), say(" up, "));
    button->onClick.Add(Owner(), [this, name] { heard += name + " click, "; });
    return button;
  }

  std::string Hear() {
    Frame();
    return std::exchange(heard, {});
  }
  std::string Move(Vec2 to) {
    input.Feed({.kind = InputEvent::Kind::PointerMove, .position = to});
    return Hear();
  }
  std::string Press(Vec2 at, int button = 0) {
    input.Feed({.kind = InputEvent::Kind::PointerDown, .button = button, .position = at});
    return Hear();
  }
  // Lets go wherever the pointer was last, so a test that wants another place has to move first.
  std::string Release(int button = 0) {
    input.Feed({.kind = InputEvent::Kind::PointerUp, .button = button, .position = input.Pointer()});
    return Hear();
  }
  // Down and up arrive together, as in a very quick tap. Two frames pass, one here and one in
  // Hear, so effects of the second are heard as well.
  std::string Tap(Key key) {
    input.Feed({.kind = InputEvent::Kind::KeyDown, .key = key});
    input.Feed({.kind = InputEvent::Kind::KeyUp, .key = key});
    Frame();
    return Hear();
  }
};

TEST_F(UiTest, UpGoesWhereDownWentWhileOthersHearThePointerPass) {
  AddButton("a", {100, 100});
  AddButton("b", {250, 100});
  EXPECT_EQ(Move({100, 100}), "a in, ");
  EXPECT_EQ(Press({100, 100}), "a down, ");
  EXPECT_EQ(Move({250, 100}), "a out, b in, ");
  EXPECT_EQ(Release(), "a up, ");  // too far for a click
  Move({100, 100});
  Press({100, 100});
  // The button ends at y 125, so this is 15 beyond its edge. The release still clicks, and the
  // click is heard before the up.
  Move({100, 140});  // beside the button, but near
  EXPECT_EQ(Release(), "a click, a up, ");
  EXPECT_TRUE(ui.PointsAtWorld());
  EXPECT_EQ(Move({700, 600}), "");
}

TEST_F(UiTest, WhatLiesOnTopHidesTheRest) {
  AddButton("below", {100, 100});
  const Ref<Object> window = Add("window", {100, 100}, {300, 300});
  const Ref<Object> label =
      Add("label", {100, 100}, {20, 20}, AddButton("x", {100, 100}, {40, 40}, window)->Host());
  // The topmost comes first: the label, the button around it, the window and then the button
  // below.
  const std::vector<Ref<Object>> hits = ui.At({100, 100});
  ASSERT_EQ(hits.size(), 4u);
  EXPECT_EQ(hits[0], label);
  EXPECT_EQ(hits[2], window);
  EXPECT_EQ(Press({100, 100}), "x in, x down, ");  // for the button around the label
  Release();
  // The window reaches to x 250 and takes this press without having anything to say; the pointer
  // merely leaves x.
  EXPECT_EQ(Press({200, 100}), "x out, ");
  Release();
  // This lets the pointer through the window and through what it contains, so the button below is
  // reached again.
  window->Add<AlphaGroup>()->SetTakesInput(false);
  EXPECT_EQ(Press({100, 100}), "below in, below down, ");
}

TEST_F(UiTest, APressOutlivesItsWidget) {
  for (const bool isDestroyed : {true, false}) {
    const Ref<Button> button = AddButton("a", {100, 100});
    // Lies exactly on a and removes itself in its own down. The release must then neither reach
    // the missing button nor count as an up or a click for a, which just finds the pointer over
    // it.
    AddButton("b", {100, 100})->onDown.Add(Owner(), [&](const PointerEvent& event) {
      if (isDestroyed)
        event.pressed->DestroyNow();
      else
        event.pressed->SetActive(false);
    });
    EXPECT_EQ(Press({100, 100}), "b in, b down, ");
    EXPECT_EQ(Release(), "a in, ");
    button->Host().DestroyNow();
  }
}

TEST_F(UiTest, ListsAreMovedByDragsOnTheirCells) {
  const Ref<Object> list = Add("list", {300, 300}, {200, 200}),
                    content = Add("content", {300, 300}, {200, 100}, list);
  // With the pivot at the upper edge the content grows downwards when the layout fits its height
  // to the ten cells.
  Rect::Of(*content)->SetPivot({0.5f, 1});
  const Ref<VerticalLayout> layout = content->Add<VerticalLayout>();
  FromJson(*layout, Json::Parse(R"({"fitsHeight": true})"), nullptr, "test");
  for (int i = 0; i < 10; ++i) AddButton(std::to_string(i), {300, 300}, {200, 50}, content);
  const Ref<ScrollView> view = list->Add<ScrollView>([&](ScrollView& added) { added.SetContent(content); });
  Frame();
  EXPECT_EQ(Rect::Of(*content)->InParent().max.y, 100);  // starts at its upper end
  // The list reaches from y 400 down to 200 and a cell is 50 high, so 175 below the top is cell 3.
  // Moving up by 60 takes the content along, hence no in or out, and the drag turns the release
  // into an up without a click.
  EXPECT_EQ(Press({300, 225}), "3 in, 3 down, ");
  EXPECT_EQ(Move({300, 285}), "");  // the cell follows the hand
  EXPECT_NEAR(Rect::Of(*content)->InParent().max.y, 160, 0.01);
  EXPECT_EQ(Release(), "3 up, ");
  for (int i = 0; i < 200; ++i) Frame();  // glides on, but never beyond the end
  // The content is 500 high in a view of 200, so 300 can be scrolled. The hand moved 60, a share
  // of 0.2; more than 0.25 shows that it glided on.
  EXPECT_GT(view->Share().y, 0.25f);
  EXPECT_LE(view->Share().y, 1);
  input.Feed({.kind = InputEvent::Kind::Wheel, .amount = 50});
  for (int i = 0; i < 200; ++i) Frame();
  EXPECT_NEAR(view->Share().y, 0, 1e-3);
  view->ScrollTo({0, 1});
  EXPECT_NEAR(Rect::Of(*content)->InParent().min.y, -100, 0.01);
  list->SetActive(false);
  list->SetActive(true);
  EXPECT_NEAR(view->Share().y, 0, 1e-3) << "a panel opens at its first choice";
}

TEST_F(UiTest, KeysFindTheNearestNeighbourAndUseIt) {
  const Ref<Button> a = AddButton("a", {100, 100}), b = AddButton("b", {250, 110});
  const Ref<Button> c = AddButton("c", {400, 100}), up = AddButton("up", {120, 300});
  ui.Select(a->Host());
  EXPECT_EQ(Tap(Key::Return), "a click, ");
  Tap(Key::Right);
  EXPECT_EQ(ui.Selected(), Ref<Object>(b->Host()));
  // An unusable button is passed over, so the next one in that direction is found.
  b->SetUsable(false);
  ui.Select(a->Host());
  Tap(Key::Right);
  EXPECT_EQ(ui.Selected(), Ref<Object>(c->Host()));
  // The path starts at c itself. It overrules the search, which would have gone left to a.
  FromJson(*c, Json::Parse(R"({"selectLeft": "../up"})"), &c->Host(), "test");
  Tap(Key::Left);
  EXPECT_EQ(ui.Selected(), Ref<Object>(up->Host()));
  Press({800, 600});  // beside everything
  EXPECT_EQ(ui.Selected(), Ref<Object>(up->Host()));

  const Ref<Object> page = Add("page", {600, 300}, {300, 300});
  AddButton("faded", {550, 400}, {90, 50}, page)->SetUsable(false);
  const Ref<Button> first = AddButton("first", {650, 200}, {90, 50}, page);
  // The page is no button: a path to it leads to a usable one inside, past the faded one that
  // stands higher.
  FromJson(*up, Json::Parse(R"({"selectRight": "../page"})"), &up->Host(), "test");
  Tap(Key::Right);
  EXPECT_EQ(ui.Selected(), Ref<Object>(first->Host()));
}

TEST_F(UiTest, AHeldArrowGoesOnUntilSomethingElseLeadsAway) {
  using Kind = InputEvent::Kind;
  std::vector<Ref<Button>> rows;
  for (int i = 0; i < 20; ++i)
    rows.push_back(AddButton("", {100, 700 - 30.f * static_cast<float>(i)}, {90, 20}));
  // Counts up to the selected row, so one of the rows has to be selected whenever this is called.
  const auto row = [&] {
    size_t at = 0;
    while (ui.Selected() != Ref<Object>(rows[at]->Host())) ++at;
    return at;
  };
  for (const InputEvent& press : {InputEvent{.kind = Kind::KeyDown, .key = Key::Down},
                                  {.kind = Kind::KeyDown, .key = Key::S},
                                  {.kind = Kind::PadDown, .button = 12},
                                  {.kind = Kind::PadStick, .position = {0, -1}}}) {
    ui.Select(rows.front()->Host());
    Frame();
    input.Feed(press);
    // The first move comes at once and the next only after a pause longer than these 20 frames.
    // Then the moves repeat, fast enough to pass row 5 in 60 more but not to reach the end.
    Frame(20);
    EXPECT_EQ(row(), 1u);
    Frame(60);
    const size_t reached = row();
    EXPECT_GT(reached, 5u);
    EXPECT_LT(reached, 19u);
    input.Feed({.kind = Kind::PointerMove, .position = input.Pointer() + Vec2(1, 0)});
    Frame();
    EXPECT_TRUE(ui.SelectedByKeys()) << "still framed, though the mouse trembles";
    // The key is still held, yet a selection made by code stops the repeating until it is pressed
    // anew.
    ui.Select(rows.front()->Host());  // as a panel that opens
    Frame(60);
    EXPECT_EQ(row(), 0u);
    // Nothing here is let go by an up event; losing the focus releases it, so the next round
    // starts with no key held.
    input.Feed({.kind = Kind::FocusLost});
    Frame();
  }
  heard.clear();
  input.Feed({.kind = Kind::KeyDown, .key = Key::Return});
  // Unlike an arrow, a held Return does not repeat: one click in 90 frames.
  Frame(90);
  EXPECT_EQ(heard, " click, ");
}

TEST_F(UiTest, KeysPressedWithinAFrameCountOneAfterTheOther) {
  const Ref<Button> upper = AddButton("upper", {300, 500}), lower = AddButton("lower", {300, 300});
  ui.Select(upper->Host());
  // The click must go to upper, which was selected when Return was pressed, and only then may Down
  // move on. Taking both at once could click lower instead.
  for (const Key key : {Key::Return, Key::Down}) input.Feed({.kind = InputEvent::Kind::KeyDown, .key = key});
  Frame(3);
  EXPECT_EQ(Hear(), "upper click, ");
  EXPECT_EQ(ui.Selected(), Ref<Object>(lower->Host()));

  lower->onClick.Add(Owner(), [this] { input.Rest(); });  // as a panel that opens
  // Return is still held from above, so it is let go first. The next press clicks lower, whose
  // listener puts the input to rest, and the second press must not click again.
  for (const auto kind : {InputEvent::Kind::KeyUp, InputEvent::Kind::KeyDown, InputEvent::Kind::KeyUp,
                          InputEvent::Kind::KeyDown})
    input.Feed({.kind = kind, .key = Key::Return});
  Frame(5);
  EXPECT_EQ(Hear(), "lower click, ");

  // Ctrl goes down and up before A does, all within one frame. Ctrl must still read as held in the
  // frame in which A reads as down.
  for (const auto kind : {InputEvent::Kind::KeyDown, InputEvent::Kind::KeyUp})
    for (const Key key : {Key::LeftCtrl, Key::A}) input.Feed({.kind = kind, .key = key});
  Frame();
  EXPECT_TRUE(input.IsDown(Key::A) && input.IsHeld(Key::LeftCtrl)) << "a shortcut, whichever is let go first";
}

TEST_F(UiTest, OneTabOfAGroupIsOn) {
  const Ref<Object> tabs = Add("tabs", {300, 300}, {300, 50});
  tabs->Add<ToggleGroup>();
  const Ref<Toggle> first = AddButton("a", {200, 300}, {90, 50}, tabs)->Host().Add<Toggle>();
  const Ref<Toggle> second = AddButton("b", {300, 300}, {90, 50}, tabs)->Host().Add<Toggle>();
  first->SetOn(true);
  second->onChange.Add(Owner(), [this](bool isOn) { heard += isOn ? "on, " : "off, "; });
  // Press and Release throw away what they hear, including the "on, " of the first click, so the
  // check at the end sees just the "off, " that the other tab causes.
  for (int click = 0; click < 2; ++click) {  // a second click leaves it on
    Press({300, 300});
    Release();
  }
  EXPECT_TRUE(second->IsOn());
  EXPECT_FALSE(first->IsOn());
  first->SetOn(true);
  EXPECT_EQ(Hear(), "off, ");
}

// Sends what was written when Return is pressed, as a chat does.
struct Sender : Component {
  Ref<InputField> field;
  std::string* heard = nullptr;
  void OnFrame() override {
    if (field->IsReturnDown()) *heard += ", sent";
  }
};

TEST_F(UiTest, TextIsWrittenByCharacters) {
  const Ref<InputField> field = Add("name", {300, 300}, {300, 50})->Add<InputField>();
  FromJson(*field, Json::Parse(R"({"limit": 4, "placeholder": "你的名字"})"), nullptr, "test");
  field->onEndEdit.Add(Owner(), [this](const std::string& text) { heard += text; });
  // Both fields are set in the callback, as OnFrame uses them without asking whether they are
  // there.
  canvas->Add<Sender>([&](Sender& sender) {
    sender.field = field;
    sender.heard = &heard;
  });
  // No field has the focus yet, so this text must not turn up later.
  input.Feed({.kind = InputEvent::Kind::Text, .text = "不听"});
  Frame();
  Press({400, 300});  // behind the placeholder
  Release();
  EXPECT_TRUE(input.IsTyping());
  input.Feed({.kind = InputEvent::Kind::Text, .text = "小明在海边"});
  Frame();
  EXPECT_EQ(field->Text(), "小明在海");
  Tap(Key::Left);
  // The caret stands before the last of the four characters, so the third is removed. The limit of
  // 4 counts characters, not bytes.
  Tap(Key::Backspace);
  EXPECT_EQ(field->Text(), "小明海");
  input.Feed({.kind = InputEvent::Kind::KeyDown, .key = Key::E});
  // While a field is being written in, letters are text and must not set off actions of the game.
  EXPECT_FALSE(input.IsAxisDown("Interact"));
  EXPECT_EQ(input.Axis("Interact"), 0);
  Frame();
  input.Feed({.kind = InputEvent::Kind::KeyDown, .key = Key::Return});
  // The end of editing is heard before the component asks for Return, so a chat has the finished
  // text when it sends. Typing goes on for the rest of this frame to keep the same Return from
  // others.
  EXPECT_EQ(Hear(), "小明海, sent");
  EXPECT_TRUE(input.IsTyping());  // this Return is nobody else's
  Frame();
  EXPECT_FALSE(input.IsTyping());

  const Ref<Button> below = AddButton("below", {300, 100});
  field->Focus();
  Tap(Key::Down);
  EXPECT_EQ(ui.Selected(), Ref<Object>(below->Host()));

  const Ref<InputField> other = Add("other", {300, 200}, {300, 50})->Add<InputField>();
  field->SetText("김민");
  field->Focus();
  input.Feed({.kind = InputEvent::Kind::Composing, .text = "수"});
  Frame();
  // Clicking elsewhere finishes the syllable being composed in the first field. If the same
  // syllable is then typed as text, it must neither double there nor land in the field now
  // focused.
  Press({300, 200});
  Release();
  input.Feed({.kind = InputEvent::Kind::Text, .text = "수"});  // some input methods type it then
  Frame();
  EXPECT_EQ(field->Text() + "," + other->Text(), "김민수,");
  input.Feed({.kind = InputEvent::Kind::Composing, .text = "한"});
  Frame();
  // Hidden while it is composing: the unfinished syllable is dropped and must not pass to the
  // field focused next.
  other->Host().SetActive(false);
  field->Focus();
  ui.Select(nullptr);
  EXPECT_EQ(other->Text() + field->Text(), "김민수") << "hidden, not left";

  field->Focus();
  Frame();
  // Shift stays down, so Home marks the whole text. Composing removes the marked text at once,
  // while the new syllable is not part of Text() until it is finished.
  input.Feed({.kind = InputEvent::Kind::KeyDown, .key = Key::LeftShift});
  Tap(Key::Home);
  input.Feed({.kind = InputEvent::Kind::Composing, .text = "이"});
  Frame();
  EXPECT_EQ(field->Text(), "") << "what is being composed takes the place of what was marked";
}

TEST_F(UiTest, FingersClickWhatTheyTapAndNotWhereTheyRestOrSlide) {
  Add("ground", {200, 100}, {500, 200});
  AddButton("a", {100, 100});
  AddButton("b", {250, 100});
  using Kind = InputEvent::Kind;
  const auto touch = [&](Kind kind, int finger, Vec2 at) {
    input.Feed({.kind = kind, .button = finger, .position = at});
  };
  const auto clicks = [&] {
    // Gives the fingers a few frames to be handled. The result has a fixed place for each button,
    // with a dash where no click was heard.
    Frame(4);
    std::string seen;
    for (const char* click : {"a click", "b click"}) seen += heard.find(click) != heard.npos ? click[0] : '-';
    heard.clear();
    return seen;
  };
  // A finger that rests for 30 frames no longer clicks, one that rests for 6 does. The second
  // finger clicks either way, so the two are judged apart.
  for (const auto& [frames, clicked] : {std::pair(6, "ab"), {30, "-b"}}) {
    touch(Kind::FingerDown, 1, {100, 100});
    Frame(frames);
    touch(Kind::FingerDown, 2, {250, 100});
    Frame(2);
    touch(Kind::FingerUp, 1, {100, 100});
    touch(Kind::FingerUp, 2, {250, 100});
    EXPECT_EQ(clicks(), clicked) << "the first one rests for " << frames;
  }
  for (const char* time : {"once", "again"}) {
    // The button ends at x 150 and the next begins at 200, so a touch 5 beside the edge goes to
    // the near one. Down and up in the same frame are enough, also twice in a row.
    touch(Kind::FingerDown, 1, {155, 100});
    touch(Kind::FingerUp, 1, {155, 100});
    EXPECT_EQ(clicks(), "a-") << "touched with its side, within a frame, " << time;
  }
  // The finger lands between and above the buttons. The mouse click there must not make it forget
  // where it began, or lifting it over b would click b.
  touch(Kind::FingerDown, 1, {175, 180});
  Frame();
  Press({175, 180});
  Release();
  touch(Kind::FingerMove, 1, {250, 100});
  Frame();
  touch(Kind::FingerUp, 1, {250, 100});
  EXPECT_EQ(clicks(), "--") << "it slid there after the mouse had clicked";
}

}  // namespace
}  // namespace seaside
