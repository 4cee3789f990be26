/*
 * Loads the main scene, gathers the ids that people's data may refer to, then loads the record of
 * each listed person and tests it against them. Problems are logged and the run goes on, so one
 * pass can report many. Run has to fill the sets and the scene map before it calls Check, since an
 * id missing there counts as a fault. _person holds whoever is being checked and must be set
 * before Report, which puts it in front of the message.
 */
#include "ai/AIController.h"
#include "characters/PawnGenData.h"
#include "characters/PawnGenerator.h"
#include "characters/state/PlayerState.h"
#include "dialog/PeopleDialogGenerator.h"
#include "economy/shops/WorkPlace.h"
#include "engine/assets/Scenes.h"
#include "engine/assets/Templates.h"
#include "engine/base/Files.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/draw/Picture.h"
#include "engine/driver/ContentCheck.h"
#include "engine/scene/World.h"
#include "social/roles/BusDriverWorker.h"
#include "social/roles/SimpleWorker.h"
#include "tables/CardConfig.h"
#include "tables/ItemConfig.h"
#include "tables/PeopleCharacterConfig.h"
#include "tables/PeopleLookConfig.h"
#include "world/AILandMark.h"
#include "world/BaseScene.h"
#include "world/BaseSceneManager.h"
#include "world/SceneEntrance.h"

#include <cmath>
#include <map>
#include <set>

namespace seaside {

namespace {

using Names = std::set<std::string, std::less<>>;

// Checks that saves can tell the townspeople apart, that they start on firm ground, and that all ids in their
// data exist.
class PeopleCheck {
 public:
  void Run() {
    for (const std::string& id : ItemConfig::GetKeys())
      for (const std::string& tag : ItemConfig::GetData(id)->init_tags) _tags.insert(tag);

    Scenes::instance().Switch("mainscene");
    Scenes::instance().RunFrame();
    World::instance().EndFrame();
    if (!BaseSceneManager::instance || !PawnGenerator::instance) return;
    const Object& town = BaseSceneManager::instance->Host();
    for (const auto& scene : town.AllBelow<BaseScene>()) {
      // CheckStart later asks these scenes for ground, so their ground spaces are refreshed first.
      scene->RefreshGroundActiveSpaces();
      _scenes[scene->SceneId()] = scene;
    }
    for (const auto& landmark : town.AllBelow<AILandMark>()) _landmarks.insert(landmark->AILandMarkId());
    for (const auto& place : town.AllBelow<WorkPlace>()) _workplaces.insert(place->_work_place_id);
    for (const auto& door : town.AllBelow<SceneEntrance>())
      if (door->ToEntranceId().empty()) _frontDoors.insert(door->EntranceId());
    const std::vector<std::string> everybody = PawnGenerator::instance->AllNameIds();
    // The opposite case, a listed id without a file, makes Load throw in the loop below. The
    // condition sets _person so that Report names the owner of the file.
    for (const Files::Path& file : Files::List(Files::Content() / "texts/people", ".json"))
      if (_person = file.stem().string(); _person != "everybody" && !Contains(everybody, _person))
        Report("everybody.json doesn't name them, so they never come");
    for (const std::string& id : everybody) {
      _person = id;
      Check(*PawnGenData::Load(id));
    }
  }

 private:
  void Report(const std::string& fault) const { Log::Error(_person + ": " + fault); }
  void CheckKnows(const Names& known, const std::vector<std::string>& names, const char* what) const {
    for (const std::string& name : names)
      if (!known.contains(name)) Report(std::string("there is no ") + what + " \"" + name + "\"");
  }

  void Check(const PawnGenData& data) {
    // emplace leaves an existing entry alone and returns it, so the report names whoever had the
    // number first. The number is a hash of the display name, not of the id: a townsperson called
    // "我" meets the entry made for the player and gives "saves take it for the player".
    const auto [other, isFree] = _numbers.emplace(PlayerState::HashOfName(data._player_name), _person);
    if (!isFree) Report("saves take it for " + other->second);
    if (!PeopleLookConfig::GetData(_person)) Report("has no look");
    if (!Pictures::instance().Has(_person)) Report("has no portrait");
    if (!PeopleDialogGenerator::GetPeopleDialogInvokeFunc(_person))
      Report("has no menu in PeopleDialogGenerator.cpp, so nobody can talk to them");
    for (const std::string& trait : data._characterList)
      if (!PeopleCharacterConfig::GetData(trait)) Report("there is no trait \"" + trait + "\"");
    // For "shui_fu:2" find gives 7 and the lookup uses "shui_fu". Without a colon find gives npos,
    // and substr returns the whole string.
    for (const std::string& card : data._allCards)
      if (!CardConfig::GetData(card.substr(0, card.find(':')))) Report("there is no card \"" + card + "\"");
    for (const auto* tags : {&data._loveTagList, &data._dontfitTagList, &data._hateTagList})
      CheckKnows(_tags, *tags, "kind of item");
    CheckKnows(_landmarks, data._loveLandMarks, "landmark");
    // The front door may be left empty, while a StaticWorkerData has to name a known work place.
    if (!data.virtual_house_id.empty()) CheckKnows(_frontDoors, {data.virtual_house_id}, "front door");
    CheckStart(data._pawnInitPos);

    const Ref<Object> person = Templates::instance().Create("people_" + _person);
    if (!person || !person->Get<AIController>()) return Report("its template is no townsperson");
    // The three derived records are siblings, so at most one of these casts succeeds. A plain
    // PawnGenData needs no role.
    if (const auto worker = dynamic_cast<const StaticWorkerData*>(&data)) {
      CheckKnows(_workplaces, {worker->_work_place_Id}, "work place");
      CheckRole<SimpleWorker>(*person);
    }
    if (dynamic_cast<const SalersManData*>(&data)) CheckRole<SalesMan>(*person);
    if (dynamic_cast<const BusDriverData*>(&data)) CheckRole<BusDriverWorker>(*person);
    person->DestroyNow();
  }
  template <class Role>
  void CheckRole(const Object& person) const {
    if (!person.Get<Role>()) Report("its template lacks the role of its record");
  }

  void CheckStart(const ScenePosPair& start) const {
    const auto scene = _scenes.find(start.scene_id);
    if (scene == _scenes.end()) return Report("there is no place \"" + start.scene_id + "\"");
    const Vec2 at = scene->second->WorldPos() + start.pos;
    Vec2 point;
    Ref<GroundActiveSpace> ground;
    // With at.y 2.5 and ground found at 2.25, the difference of 0.25 exceeds the tolerance of 0.05
    // and is reported as 0.250000. A negative number means that the start lies below the ground.
    if (!scene->second->GetPosInGroundActiveSpace(at, point, ground, 3))
      Report("starts where there is no ground");
    else if (std::abs(point.y - at.y) > 0.05f)
      Report("starts " + std::to_string(at.y - point.y) + " above the ground");
  }

  std::string _person;
  std::map<int, std::string> _numbers{{PlayerState::HashOfName("我"), "the player"}};
  std::map<std::string, Ref<BaseScene>, std::less<>> _scenes;
  Names _tags, _landmarks, _workplaces, _frontDoors;
};

const ContentCheck peopleCheck("people", [] {
  // The PeopleCheck is a temporary that ends with this statement, so its references to the scenes
  // are gone before the next line destroys the town.
  PeopleCheck().Run();
  World::instance().OpenScene(World::instance().AddScene("nothing"));  // destroys the town with its managers
});

}  // namespace

}  // namespace seaside
