/*
 * Builds objects from JSON records and templates, and checks what they inherit, which faults are
 * reported, when references are set and what a reset restores. The fixture writes a "lamp"
 * template and rules for families of names into a temporary folder and gathers the log. Show turns
 * a whole object tree into one line, so a case is just a record and the line expected from it.
 * Templates are created inside the tests, after a test has added files of its own.
 */
#include "engine/assets/Templates.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/scene/Fields.h"
#include "engine/scene/World.h"

#include <gtest/gtest.h>

namespace seaside {
namespace {

struct Lamp : Component {
  int watts = 40;
  std::string shade = "plain";
  // No record here names _bulb: it is filled with the child of the same name. other and twin need
  // a path.
  Ref<Object> _bulb, other;
  Ref<Lamp> twin;
  bool wasWired = false;
  std::string resetTo;
  void Describe(Fields& fields) override { FIELDS(watts, shade, _bulb, other, twin); }
  // Remembers whether both references were there at waking, as looking at them afterwards could
  // not tell when they were set.
  void OnWake() override { wasWired = _bulb && other; }
  // Keeps the shade as it is at this moment, which shows whether the fields were restored before
  // the hook ran.
  void OnReset() override { resetTo = shade; }
};
const ComponentType lampType = ComponentType::Of<Lamp>("TestLamp");

// The object as a line: name, place, components and children.
std::string Show(const Object& object) {
  // An example is "lamp@3 60plain (_bulb, foot 40red)". An exclamation mark after the name means
  // inactive, after the shade it means disabled.
  std::string text = object.Name();
  if (!object.IsActiveSelf()) text += "!";
  // The place is cut to a whole number, and an x of 0 leaves it out.
  if (const Vec3 place = object.LocalPosition(); place.x != 0)
    text += "@" + std::to_string(static_cast<int>(place.x));
  for (Component* component : object.Components()) {
    // Show is for objects whose components are all lamps; the result of the cast is used without a
    // check.
    const auto* lamp = dynamic_cast<Lamp*>(component);
    text += " " + std::to_string(lamp->watts) + lamp->shade + (lamp->IsEnabled() ? "" : "!");
  }
  if (object.Children().empty()) return text;
  text += " (";
  for (const Object* child : object.Children())
    text += Show(*child) + (child == object.Children().back() ? ")" : ", ");
  return text;
}

struct TemplatesTest : testing::Test {
  TemplatesTest() {
    // The folder has a fixed name, so files that an earlier run may have left are removed first.
    std::filesystem::remove_all(folder);
    Write("lamp", R"({"position": [3, 0], "TestLamp": {"watts": 60},
                      "children": [{"name": "_bulb"}, {"name": "foot", "TestLamp": {"shade": "red"}}]})");
    // The star stands for the rest of the name: "lamp_blue" builds on "lamp" and gets the shade
    // "blue".
    Write("families", R"({"lamp_*": {"use": "lamp", "TestLamp": {"shade": "*"}}, "lamp_x_*": {"tag": "*"}})");
    Files::SetContent(folder);
    logId = Log::OnEntry().Add(
        Owner(), [this](const LogEntry& entry) { log += entry.message + " " + entry.trace + "\n"; });
    // The faults that the tests provoke would otherwise fill the output; the listener still gets
    // them.
    Log::SetPrinted(LogLevel::Exception);
  }
  ~TemplatesTest() override {
    Log::OnEntry().Remove(logId);
    Log::SetPrinted(LogLevel::Info);
    Files::SetContent(oldContent);
    std::filesystem::remove_all(folder);
  }
  void Write(const std::string& name, std::string_view text) {
    Files::Write(folder / "templates" / (name + ".json"), text);
  }

  const Files::Path oldContent = Files::Content();
  const Files::Path folder = std::filesystem::temp_directory_path() / "seaside-templates-test";
  std::string log;
  int logId;
  World world;
};

TEST_F(TemplatesTest, RecordsBuildOnOthers) {
  // Some rules behind the lines: a position replaces the whole one of the template, null removes a
  // component, and a list of components starts from the class's values, so watts 60 is not
  // inherited. Children are matched by name, so "foot" keeps its red shade and takes watts 5,
  // while "top" is added at the end. An empty list of children removes none.
  const struct {
    const char *record, *result;
  } cases[] = {
      {R"({"use": "lamp"})", "lamp@3 60plain (_bulb, foot 40red)"},
      {R"({"use": "lamp_blue", "name": "b"})", "b@3 60blue (_bulb, foot 40red)"},
      {R"({"use": "lamp", "position": [0, 1], "active": false, "TestLamp": {"shade": "new"}})",
       "lamp! 60new (_bulb, foot 40red)"},
      {R"({"use": "lamp", "TestLamp": null, "children": [{"name": "top"}, {"name": "foot", "TestLamp": {"watts": 5}}]})",
       "lamp@3 (_bulb, foot 5red, top)"},
      {R"({"use": "lamp", "TestLamp": [{"watts": 1}, {"watts": 2, "enabled": false}]})",
       "lamp@3 1plain 2plain! (_bulb, foot 40red)"},
      {R"({"name": "b", "use": "beret"})", "b 40beret"},
      {R"({"name": "two", "children": [{"use": "lamp_a"}, {"use": "lamp_a", "name": "b", "children": []}]})",
       "two (lamp_a@3 60a (_bulb, foot 40red), b@3 60a (_bulb, foot 40red))"},
  };
  // One entry stands for two templates, "cap" and "beret", and {id} becomes the name of each.
  Write("hats", R"({"templates": {"hat": {"each": ["cap", "beret"], "TestLamp": {"shade": "{id}"}}}})");
  Templates templates;
  for (const auto& [record, result] : cases)
    EXPECT_EQ(Show(*templates.Build(Json::Parse(record), nullptr, "test")), result) << record;
  EXPECT_EQ(log, "");
  // The name fits both "lamp_*" and "lamp_x_*"; the tag shows which rule was taken.
  EXPECT_EQ(templates.Create("lamp_x_7")->Tag(), "7");  // the closer rule wins
  EXPECT_EQ(Show(*templates.Create("beret")), "beret 40beret");
}

TEST_F(TemplatesTest, WhatIsWrongIsNamedAndTheRestLoads) {
  // Each fault names the place where it was found, such as test/c/TestLamp for a component of a
  // child. The text is searched for within the log, so more may stand around it.
  const struct {
    const char *record, *fault;
  } cases[] = {
      {R"({"name": "o", "Nonsense": {}})", "test: there is no component class Nonsense"},
      {R"({"name": "o", "colour": 1})", "test: unknown key \"colour\""},
      {R"({"name": "o", "layer": "Moon"})", "test: there is no layer \"Moon\""},
      {R"({"name": "o", "position": 4})", "test.position: expected a list, found a whole number"},
      {R"({"name": "o", "use": "ring"})", "which uses it in turn"},
      {R"({"name": "o", "use": "nothing"})", "test uses \"nothing\", which does not exist"},
      {R"({"name": "o", "children": [{"name": "c", "TestLamp": {"wats": 1}}]})",
       "test/c/TestLamp: there is no field \"wats\""},
      {R"({"name": "o", "TestLamp": {"watts": "many"}})",
       "test/TestLamp.watts: expected a whole number, found a text"},
      {R"({"name": "o", "TestLamp": {"other": "../moon"}})", "\"../moon\" leads to nothing"},
  };
  // These two use each other, which has to end in a message instead of an endless descent.
  Write("ring", R"({"use": "ring2"})");
  Write("ring2", R"({"use": "ring"})");
  Write("broken", "{");
  Templates templates;
  // The files are read when Templates is constructed, so the broken one is already reported here,
  // before the first Build.
  EXPECT_NE(log.find("templates/broken.json"), log.npos) << log;
  for (const auto& [record, fault] : cases) {
    log.clear();
    const Ref<Object> object = templates.Build(Json::Parse(record), nullptr, "test");
    // The object exists in spite of the fault, with the name from its record.
    EXPECT_EQ(object->Name(), "o");
    EXPECT_NE(log.find(fault), log.npos) << record << "\n" << log;
  }
  EXPECT_FALSE(templates.Create("nothing"));
}

TEST_F(TemplatesTest, ReferencesAreSetBeforeAnythingWakes) {
  Templates templates;
  // "a" refers to "b", which comes after it in the list, so references can be set only when all
  // the children exist.
  const Ref<Object> house = templates.Build(Json::Parse(R"({"name": "house", "children": [
      {"name": "a", "use": "lamp", "TestLamp": {"other": "../b", "twin": "../b"}}, {"name": "b", "use": "lamp"}]})"),
                                            nullptr, "test");
  const Ref<Lamp> lamp = house->Child("a")->Get<Lamp>();
  EXPECT_EQ(lamp->_bulb, house->Child("a/_bulb"));  // by its name
  // The path leads to an object, but the field wants a Lamp, so it gets that object's component.
  EXPECT_EQ(lamp->twin, house->Child("b")->Get<Lamp>());
  EXPECT_TRUE(lamp->wasWired);
  EXPECT_EQ(log, "");
}

TEST_F(TemplatesTest, AResetObjectLooksNew) {
  Templates templates;
  const Ref<Object> first = templates.Create("lamp_blue");
  // Taken before anything is changed, as the measure for the reset object.
  const std::string fresh = Show(*first);
  first->Get<Lamp>()->shade = "dirty";
  first->Child("foot")->Get<Lamp>()->watts = 1;  // not in the template: back to what the class says
  first->Get<Lamp>()->_bulb = nullptr;
  // The template does not mention this field, so the reset has to empty it again.
  first->Get<Lamp>()->other = first;
  first->Child("foot")->SetActive(false);
  first->Child("_bulb")->SetLocalPosition({9, 9});
  // The order of the children is part of the line that Show gives, so this has to be undone as
  // well.
  first->Child("_bulb")->SetSiblingIndex(1);
  first->SetLocalPosition({9, 9});
  first->SetActive(false);

  templates.Reset(*first, "lamp_blue");
  EXPECT_EQ(Show(*first), fresh);
  EXPECT_EQ(first->Get<Lamp>()->_bulb, first->Child("_bulb"));
  EXPECT_FALSE(first->Get<Lamp>()->other);
  // OnReset already saw the shade of the template and not "dirty", so the fields are restored
  // before it is called.
  EXPECT_EQ(first->Get<Lamp>()->resetTo, "blue");
  EXPECT_TRUE(first->IsActive());
}

}  // namespace
}  // namespace seaside
