/*
 * Runs checks over the game's content and turns what they log into a list of distinct faults. The
 * checks return nothing: they log errors themselves or make the engine load, create and run
 * things, and the listener that Begin adds to the log collects all entries but those of level
 * Info. Begin therefore has to come before anything whose faults should count. RunAll goes through
 * the built-in checks, then through those that ContentCheck objects have registered, and finally
 * prints and counts what was collected.
 */
#include "engine/driver/ContentCheck.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Machine.h"
#include "engine/assets/Scenes.h"
#include "engine/assets/Templates.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/Score.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/OrderedMap.h"
#include "engine/draw/PictureCatalogue.h"
#include "engine/draw/PictureComposer.h"
#include "engine/driver/SourceCode.h"
#include "engine/scene/Fields.h"
#include "engine/scene/World.h"

#include <algorithm>
#include <cstdio>
#include <set>
#include <vector>

namespace seaside {

namespace {

std::vector<const ContentCheck*>& Checks() {
  static auto* checks = new std::vector<const ContentCheck*>;  // checks are statics
  return *checks;
}

OrderedMap<std::string, std::string> faults;  // by the end of their place

// A fault in a template is found in each scene that uses it, too: there, only the end of its place is the
// same.
std::string_view WithoutFolders(std::string_view place) {
  // Keeps the last two parts: in "town/Shop/Door" the last slash is at 9, the search from 8 finds
  // the one at 4, and "/Shop/Door" is left. With one slash or none the whole place is kept.
  const size_t parent = place.rfind('/', place.rfind('/') - 1);
  return parent == place.npos ? place : place.substr(parent);
}

std::vector<Files::Path> ContentFiles(const char* folder) {
  return Files::List(Files::Content() / folder, ".json", /*below=*/true);
}

}  // namespace

ContentCheck::ContentCheck(std::string name, std::function<void()> run)
    : _name(std::move(name)), _run(std::move(run)) {
  // Only the address is kept, so the object has to stay where it is until its destructor takes it
  // out. The check itself waits for RunAll.
  Checks().push_back(this);
}
ContentCheck::~ContentCheck() { std::erase(Checks(), this); }

void ContentCheck::Begin() {
  // One step past Exception, so the log doesn't print these entries itself; RunAll prints them
  // without repeats.
  Log::SetPrinted(static_cast<LogLevel>(static_cast<int>(LogLevel::Exception) + 1));
  Log::OnEntry().Add([](const LogEntry& entry) {
    if (entry.level == LogLevel::Info) return;
    std::string place = detail::FieldReader::CurrentField();
    // The trace stands in when no field is being read or when the message already begins with that
    // field.
    if (place.empty() || entry.message.starts_with(place)) place = entry.trace;
    // The same message at "scenes/town/Door/Lock" and "scenes/wood/Door/Lock" gets one key ending
    // in "/Door/Lock", and so counts once.
    const std::string key = std::string(WithoutFolders(entry.message)).append(WithoutFolders(place));
    faults.Set(key, place.empty() ? entry.message : entry.message + " (" + place + ")");
  });
}

// The engine's own

namespace {

// The game takes the later value of a key that stands twice in an object, and nobody misses the other one.
void CheckKeys() {
  for (const Files::Path& file : ContentFiles(""))
    Guarded(
        [&] {
          std::string text;
          Files::Read(file, text);
          Json::Parse(text, /*isStrict=*/true);
        },
        [&] { return file.string(); });
}

void CheckSounds(Object& object) {
  // Sources that are off are checked too, since they may be switched on later; an empty clip is no
  // fault.
  for (const Ref<AudioSource>& source : object.AllBelow<AudioSource>(Inactive::Include)) {
    const std::string clip = ToJson(*source)["clip"].AsText();
    if (!clip.empty() && !Sounds::instance().Has(clip))
      Log::Error("there is no sound \"" + clip + "\" for " + source->Host().Path());
  }
}

// Every clip moves parts that are there and calls operations that are there.
void CheckAnimators(Object& object) {
  // One instance visits all components of a host, so the set ends up as the union of their
  // operations.
  struct OperationNames : Fields {
    std::set<std::string, std::less<>> names;
    void OnField(std::string_view, Field&) override {}
    void OnOperation(std::string_view name, const Operation&) override { names.emplace(name); }
  };
  for (const Ref<Animator>& animator : object.AllBelow<Animator>(Inactive::Include)) {
    Object& host = animator->Host();
    const std::string name = ToJson(*animator)["machine"].AsText();
    const std::shared_ptr<const Machine> machine = name.empty() ? nullptr : Machine::Get(name);
    if (!machine) continue;
    const auto report = [&](const std::string& fault) {
      Log::Error("figures/" + name + ".json on " + host.Path() + ": " + fault);
    };
    OperationNames operations;
    for (Component* component : host.Components()) component->Describe(operations);
    for (const Machine::Property& property : machine->properties)
      if (!ResolvePath(property.target, &host)) report("there is no part \"" + property.target + "\"");
    // A figure in a shop window handles no events at all; a figure that handles some should handle all.
    std::set<std::string> unheard;
    bool hearsSome = false;
    for (const Machine::Layer& layer : machine->layers)
      for (const Machine::State& state : layer.states)
        for (const Machine::Event& event : state.clip->events) {
          if (operations.names.contains(event.operation))
            hearsSome = true;
          else
            unheard.insert(state.name + " calls \"" + event.operation + "\", which nothing there has");
        }
    // If the clips call Step and Hit and the host has only Step, Hit is reported; if it has
    // neither, nothing is.
    if (hearsSome)
      for (const std::string& fault : unheard) report(fault);
  }
}

void CheckTemplates() {
  World& world = World::instance();
  for (const std::string& id : Templates::instance().Ids()) {
    if (world.Find(id)) continue;  // lives as long as the program
    const Ref<Object> object = Templates::instance().Create(id);
    if (!object) continue;
    CheckAnimators(*object);
    CheckSounds(*object);
    // Each template is removed before the next one is created, so that they don't meet in the
    // world.
    object->DestroyNow();
    world.EndFrame();
  }
}

void CheckScenes() {
  for (const Files::Path& file : Scenes::FilesWithIds())
    if (Scenes::FillInIds(file, false) > 0)
      Log::Error(file.string() + ": ids are missing, run --prepare-scenes");
  for (const Files::Path& file : ContentFiles("scenes")) {
    const std::string name = file.stem().string();
    Scenes::instance().Switch(name);
    Scenes::instance().RunFrame();
    World::instance().EndFrame();
    // If another scene is active by now, the checks below would look at that one and not at this
    // file's.
    if (Scenes::instance().ActiveName() != name) continue;
    CheckAnimators(*World::instance().ActiveScene());
    CheckSounds(*World::instance().ActiveScene());
  }
}

// An Animator does nothing with a state or parameter that its machine lacks.
void CheckFigures() {
  // The names of all machines go into one pool: a call in the source passes if any figure has a
  // state or parameter of that name.
  std::set<std::string, std::less<>> states, parameters;
  for (const Files::Path& file : ContentFiles("figures")) {
    const std::shared_ptr<const Machine> machine = Machine::Get(file.stem().string());
    if (!machine) continue;
    for (const Machine::Layer& layer : machine->layers)
      for (const Machine::State& state : layer.states) states.insert(state.name);
    for (const Machine::Parameter& parameter : machine->parameters) parameters.insert(parameter.name);
  }
  for (const char* function : {"Play", "CrossFade"})
    SourceCode::CheckCalls(function, [&](std::string_view name) { return states.contains(name); });
  for (const char* function : {"SetBool", "SetFloat", "SetTrigger"})
    SourceCode::CheckCalls(function, [&](std::string_view name) { return parameters.contains(name); });
}

void CheckLoudness() {
  // Only long sounds without a level of their own are reported, and the message contains the value
  // to enter.
  for (const std::string& id : Sounds::instance().Ids())
    if (const Score& score = *Sounds::instance().Get(id)->score;
        score.Seconds() >= Score::kLong && !score.HasLevel())
      Log::Error(id + " would begin late: it needs \"level\": " + Json(score.Level()).Write());
}

// Goes down into groups at any depth. The first key that the source code doesn't name throws, so
// further ones in the same picture show up only once it is gone.
void CheckLayers(const Json& layers) {
  for (const Json& layer : layers.Items()) {
    for (const auto& member : layer.Members())
      if (!SourceCode::Names(member.key))
        throw std::runtime_error("a layer has no \"" + std::string(member.key) + "\"");
    if (layer["group"].IsArray()) CheckLayers(layer["group"]);
  }
}

void CheckPictures() {
  PictureCatalogue catalogue;
  catalogue.Load();
  for (const std::string& id : catalogue.Ids())
    Guarded(
        [&] {
          const Json record = catalogue.Find(id);
          CheckLayers(record["layers"]);
          if (!record.IsNull()) PictureComposer::Compose(record, 0.25f);
        },
        [&] { return catalogue.FileOf(id) + ": " + id; });
}

}  // namespace

int ContentCheck::RunAll() {
  for (const auto check : {CheckKeys, CheckScenes, CheckTemplates, CheckFigures, CheckLoudness, CheckPictures,
                           SourceCode::CheckIds})
    check();
  for (const ContentCheck* check : Checks()) Guarded(check->_run, [&] { return check->_name; });
  // Comes before the faults are read, so that none the log might still hold is left out.
  Log::Flush();
  for (const auto& [place, fault] : faults) std::printf("%s\n", fault.c_str());
  return static_cast<int>(faults.Size());
}

}  // namespace seaside
