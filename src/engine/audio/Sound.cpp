/*
 * Builds the table of clips once, in the constructor, which the other methods then search. A first
 * pass parses the files and gathers their instruments in one object; a second turns the sounds
 * into scores with it, so a sound can use an instrument from a file that is listed later. Errors
 * are logged, and loading goes on with the next sound or file. Load passes a clip to Audio and
 * reports back through a SoundLoad.
 */
#include "engine/audio/Sound.h"

#include "engine/audio/Audio.h"
#include "engine/audio/Score.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/time/Tasks.h"

namespace seaside {

float Sound::Seconds() const { return static_cast<float>(score->Seconds()); }

struct Sounds::State {
  OrderedMap<std::string, std::shared_ptr<const Sound>> sounds;
};

// Each file holds "instruments", "sounds", or both; instruments serve all files.
Sounds::Sounds() : _state(std::make_unique<State>()) {
  std::vector<std::pair<std::string, Json>> files;
  Json instruments = Json::MakeObject();
  for (const Files::Path& file : Files::List(Files::Content() / "sounds", ".json", /*below=*/true)) {
    const std::string name = file.string();
    std::string text;
    if (!Files::Read(file, text)) {
      Log::Error(name + ": can't be read");
      continue;
    }
    try {
      // The file is stored before its instruments are read, so if those throw, its sounds still
      // get their turn in the second pass.
      files.emplace_back(name, Json::Parse(text));
      for (const auto& [id, instrument] : files.back().second["instruments"].Members())
        instruments[id] = instrument;
    } catch (const std::exception& error) {
      Log::Error(name + ": " + error.what());
    }
  }
  for (const auto& [name, content] : files) {
    try {
      for (const auto& [id, description] : content["sounds"].Members()) {
        const std::string where = name + ": " + id;
        // The later sound replaces the earlier one, unless its score is null or throws.
        if (_state->sounds.Find(id)) Log::Error(where + ": there are two sounds of that name");
        try {
          if (auto score = Score::Read(description, instruments, where))
            _state->sounds[id] = std::make_shared<Sound>(Sound{std::string(id), std::move(score)});
        } catch (const std::exception& error) {
          Log::Error(where + ": " + error.what());
        }
      }
    } catch (const std::exception& error) {
      Log::Error(name + ": " + error.what());
    }
  }
}

// Stands here because the unique_ptr needs the complete State to delete it.
Sounds::~Sounds() = default;

std::shared_ptr<const Sound> Sounds::Get(std::string_view id) const {
  const auto* found = _state->sounds.Find(id);
  return found ? *found : nullptr;
}

bool Sounds::Has(std::string_view id) const { return _state->sounds.Find(id) != nullptr; }

std::vector<std::string> Sounds::Ids() const {
  std::vector<std::string> ids;
  for (const auto& [id, sound] : _state->sounds) ids.push_back(id);
  return ids;
}

std::shared_ptr<SoundLoad> Sounds::Load(std::string_view id,
                                        std::function<void(const std::shared_ptr<const Sound>&)> done) {
  auto load = std::make_shared<SoundLoad>();
  std::shared_ptr<const Sound> sound = Get(id);
  // The callback captures a plain pointer, as a shared one would keep the load alive and dropping
  // it could no longer cancel. The load is filled in before `done` runs.
  Audio::instance().Prepare(sound, load, [load = load.get(), sound, done = std::move(done)] {
    load->isDone = true;
    load->sound = sound;
    if (done) done(sound);
  });
  return load;
}

}  // namespace seaside
