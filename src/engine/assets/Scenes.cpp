/*
 * Loads scenes from JSON over several frames, or in one go for a switch, and fills in missing ids
 * in scene files. Load starts a task that reads the file and hands the result to Take, which adds
 * the root of the scene. From then on RunFrame calls Continue, which first makes the objects and
 * then connects their fields, until the load is ready and opens if it is wanted. A name given to
 * Switch waits for the next RunFrame, which takes it through the same steps at once. The id
 * functions work on files and share no state with the loads.
 */
#include "engine/assets/Scenes.h"

#include "engine/assets/Blueprint.h"
#include "engine/assets/Templates.h"
#include "engine/base/Files.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/scene/World.h"
#include "engine/time/Tasks.h"

#include <deque>

namespace seaside {

namespace {

// About 2 ms. A number instead of a time, so that the same run always loads in the same frames.
constexpr size_t kObjectsPerFrame = 600;

// Read turns an exception into text, because it can run inside a task; Take logs that text later.
struct Content {
  Json scene;
  std::string fault;

  void Read(const std::string& name) {
    std::string text;
    try {
      if (name.empty() || name.find_first_of("/\\") != name.npos)
        throw std::runtime_error("is no name of a scene");
      if (!Files::Read(Files::Content() / "scenes" / (name + ".json"), text))
        throw std::runtime_error("can't be read");
      scene = Json::Parse(text);
      // The result isn't used: whatever these calls throw becomes the fault here, before Take adds
      // a root.
      scene.At("objects").Items();
    } catch (const std::exception& error) {
      fault = error.what();
    }
  }
};

class RunningLoad : public SceneLoad {
 public:
  explicit RunningLoad(std::string_view name) : _name(name) {}

  // An open scene whose root has since been destroyed counts as released.
  Status GetStatus() const override { return _status == Status::Open && !_root ? Status::Released : _status; }
  // The file counts for 0.1, the records for 0.6 and the wiring for 0.3. With 50 of 200 records
  // made and nothing wired that is 0.1 + 0.15 = 0.25.
  float Progress() const override {
    if (_status != Status::Running) return _status == Status::Ready || _status == Status::Open ? 1 : 0;
    const size_t records = _content ? _content->scene["objects"].Size() : 0;
    const float made = records ? static_cast<float>(_nextRecord) / static_cast<float>(records) : 0;
    const float wired =
        _wiring.empty() ? 0 : static_cast<float>(_nextWire) / static_cast<float>(_wiring.size());
    return 0.1f * static_cast<float>(_content != nullptr) + 0.6f * made + 0.3f * wired;
  }
  void Activate() override { _isWanted = true; }
  // Destroys a scene that is still loading or waiting, but leaves an open one in the world and
  // changes just the status of its load.
  void Release() override {
    if (GetStatus() != Status::Open && _root) _root->Destroy();
    _status = Status::Released;
  }

  const std::string& Name() const { return _name; }
  bool IsWanted() const { return _isWanted; }
  bool HasContent() const { return _content != nullptr; }

  // A load released before its file was read also ends here, so it gets no root.
  void Take(std::shared_ptr<const Content> content) {
    if (_content || _status != Status::Running) return;  // Switch has loaded it already
    if (!content->fault.empty()) {
      Log::Error("scenes/" + _name + ".json: " + content->fault);
      _status = Status::Failed;
      return;
    }
    _content = std::move(content);
    _root = World::instance().AddScene(_name);
  }

  // Creates about `objects` objects, or sets the fields of as many.
  void Continue(size_t objects) {
    if (_status != Status::Running || !_content) return;
    const Json& records = _content->scene["objects"];
    // The budget is checked before a record, never within one: with 599 objects made, a record of
    // 50 still follows and brings the sum to 649. The call that makes the last record goes on to
    // the wiring with a fresh budget.
    for (size_t made = 0; _nextRecord < records.Size();) {
      if (made >= objects) return;
      const Json& record = records[_nextRecord];
      const std::string name = record.Get("name", record.Get("use", "").c_str());
      const std::string place =
          "scenes/" + _name + ".json: " + (name.empty() ? std::to_string(_nextRecord) : name);
      // Counts the record before it is made, so that one that throws isn't tried again by the next
      // call.
      ++_nextRecord;
      _blueprints.push_back(Templates::instance().Read(record, place));
      const Blueprint& blueprint = _blueprints.back();
      blueprint.Make(_root, _wiring)->SetActive(blueprint.IsActive());
      made += blueprint.ObjectCount();
    }
    const size_t count = std::min(objects, _wiring.size() - _nextWire);
    Blueprint::Connect(std::span(_wiring).subspan(_nextWire, count));
    _nextWire += count;
    if (_nextWire == _wiring.size()) _status = Status::Ready;
  }

  // The status changes before the scene opens, because code that wakes in it may ask for it or
  // call Release. The wiring goes before the blueprints it points into.
  void Open() {
    _status = Status::Open;
    _wiring.clear();
    _blueprints.clear();
    _content = nullptr;
    World::instance().OpenScene(_root);
  }

 private:
  std::string _name;
  Status _status = Status::Running;
  bool _isWanted = false;
  std::shared_ptr<const Content> _content;
  Ref<Object> _root;
  // A deque, because push_back leaves its elements where they are; a growing vector would move
  // them.
  std::deque<Blueprint> _blueprints;  // the wiring points into them
  Blueprint::Wiring _wiring;
  size_t _nextRecord = 0, _nextWire = 0;
};

}  // namespace

struct Scenes::State {
  std::vector<std::shared_ptr<RunningLoad>> loads;  // the loads whose scene isn't open yet
  std::string next;                                 // to switch to at once

  // Takes over a load of that name that is under way, wanted or not; a new one is never added to
  // `loads`. If the file can't be used, the load fails, the loop ends at once and the old scene
  // stays open.
  void SwitchAtOnce(const std::string& name) {
    using Status = SceneLoad::Status;
    const auto found = std::find_if(loads.begin(), loads.end(), [&](const auto& load) {
      return load->Name() == name &&
             (load->GetStatus() == Status::Running || load->GetStatus() == Status::Ready);
    });
    const std::shared_ptr<RunningLoad> load =
        found == loads.end() ? std::make_shared<RunningLoad>(name) : *found;
    if (!load->HasContent()) {
      const auto content = std::make_shared<Content>();
      content->Read(name);
      load->Take(content);
    }
    while (load->GetStatus() == Status::Running) load->Continue(SIZE_MAX);
    if (load->GetStatus() == Status::Ready) load->Open();
  }
};

Scenes::Scenes() : _state(std::make_unique<State>()) {}
Scenes::~Scenes() = default;

// The task gets its own copy of the name, since the view may end before it runs. Both functions
// share `content`: the first fills it, the second passes it on.
std::shared_ptr<SceneLoad> Scenes::Load(std::string_view name, bool activateWhenReady) {
  const auto load = std::make_shared<RunningLoad>(name);
  if (activateWhenReady) load->Activate();
  _state->loads.push_back(load);
  const auto content = std::make_shared<Content>();
  Tasks::instance().Run(
      load, [content, name = std::string(name)] { content->Read(name); },
      [load = std::weak_ptr(load), content] {
        if (const auto waiting = load.lock()) waiting->Take(content);
      });
  return load;
}

// The last call before RunFrame counts; an empty name switches nothing.
void Scenes::Switch(std::string_view name) { _state->next = name; }

const std::string& Scenes::ActiveName() const { return World::instance().ActiveScene()->Name(); }

void Scenes::RunFrame() {
  using Status = SceneLoad::Status;
  // Empties `next` first, so that a Switch called by the waking scene is kept for the next frame.
  const std::string next = std::exchange(_state->next, {});
  if (!next.empty()) _state->SwitchAtOnce(next);
  const auto loads = _state->loads;  // a copy, because a scene can load the next one when it wakes
  for (const auto& load : loads) {
    load->Continue(kObjectsPerFrame);
    if (load->IsWanted() && load->GetStatus() == Status::Ready) load->Open();
  }
  std::erase_if(_state->loads, [](const auto& load) {
    return load->GetStatus() != Status::Running && load->GetStatus() != Status::Ready;
  });
}

// Saved ids

namespace {

constexpr std::string_view kSpace = " \t\r\n";

// Returns where the values of all members with that name begin.
std::vector<size_t> FindValues(const std::string& text, std::string_view name) {
  // The quotes belong to the key, so "lastId" is no match for "id". A match without a colon after
  // it is a value and is passed over.
  const std::string key = '"' + std::string(name) + '"';
  std::vector<size_t> places;
  for (size_t at = text.find(key); at != text.npos; at = text.find(key, at + 1)) {
    const size_t colon = text.find_first_not_of(kSpace, at + key.size());
    if (colon != text.npos && text[colon] == ':') places.push_back(text.find_first_not_of(kSpace, colon + 1));
  }
  return places;
}

// Finds all members "id" in the same order, and notes whether each is an empty id of an object. Objects are
// in lists named "children".
void FindEmptyIds(const Json& value, std::string_view listKey, std::vector<bool>& found) {
  for (const auto& [key, member] : value.Members()) {
    // Ids of other things get an entry too, as FillInIds pairs this list with the places in the
    // text by index.
    if (key == "id") found.push_back(listKey == "children" && member.IsText() && member.AsText().empty());
    if (member.IsObject()) FindEmptyIds(member, "", found);
    if (!member.IsArray()) continue;
    // A scene starts with "objects", whose items go on with "children" and so count as objects;
    // items of other lists get "" and don't.
    for (const Json& item : member.Items())
      if (item.IsObject()) FindEmptyIds(item, key == listKey ? "children" : "", found);
  }
}

}  // namespace

std::vector<Files::Path> Scenes::FilesWithIds() {
  std::vector<Files::Path> files = Files::List(Files::Content() / "scenes", ".json");
  for (Files::Path& file : Files::List(Files::Content() / "templates/places", ".json"))
    files.push_back(std::move(file));
  return files;
}

int Scenes::FillInIds(const std::filesystem::path& file, bool writes) {
  std::string text;
  if (!Files::Read(file, text)) return 0;
  const Json scene = Json::Parse(text);
  std::vector<bool> isEmpty;
  FindEmptyIds(scene, scene.Has("objects") ? "objects" : "children", isEmpty);
  const auto missing = static_cast<int>(std::count(isEmpty.begin(), isEmpty.end(), true));
  if (missing == 0 || !writes) return missing;

  // Changes the text itself, so that its layout and comments stay.
  const std::vector<size_t> places = FindValues(text, "id");
  // One extra match would shift the pairing and put ids into the wrong places, so it stops before
  // anything is written.
  if (places.size() != isEmpty.size()) throw std::runtime_error("a comment holds an \"id\"");
  // With a lastId of 7 and two missing, first is 8 and last is 9. In town.json the later object
  // becomes town_9 and the earlier one town_8.
  const int first = scene.Get("lastId", 0) + 1, last = first + missing - 1;
  int next = last;
  for (size_t i = places.size(); i-- > 0;)  // from the end, so that the other positions stay valid
    if (isEmpty[i]) text.insert(places[i] + 1, file.stem().string() + "_" + std::to_string(next--));
  if (scene.Has("lastId")) {
    // Searched for only now, because the inserted ids may have moved it.
    const size_t place = FindValues(text, "lastId").at(0);
    text.replace(place, text.find_first_not_of("0123456789", place) - place, std::to_string(last));
  } else {
    text.insert(text.find('{') + 1, "\"lastId\": " + std::to_string(last) + ", ");
  }
  Files::Write(file, text);
  return missing;
}

}  // namespace seaside
