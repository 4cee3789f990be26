/*
 * Console commands that change a running game through its managers and the player: the time, the
 * weather, story marks, doors, conversations and health.
 */
#include "characters/PawnManager.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/time/G_Time.h"
#include "dialog/FateManager.h"
#include "engine/driver/Command.h"
#include "player/PlayerController.h"
#include "social/PeopleInteract.h"
#include "world/BaseSceneManager.h"
#include "world/SceneEntrance.h"
#include "world/sky/DayLightManager.h"
#include "world/sky/WeatherManager.h"

namespace seaside {

namespace {

const Command clock("clock", "Sets the time of day", {"hour", "minute"}, [](int hour, int minute) {
  Clock().DirectSetTime(hour, minute);
  // Run after the time is set, so that the daylight follows within this command and not at some
  // later tick.
  DayLightManager::instance->Tick();
});

const Command weather("weather", "Changes the weather", {"weather"},
                      [](WeatherType type) { InGameManager::instance->WeatherMgr().SetTWeather(type); });

const Command addMark("add_mark", "Sets a mark of the story", {"mark"},
                      [](const std::string& mark) { Story().AddMark(mark); });

const Command enter("enter", "Sends the player through a door", {"entrance"}, [](const std::string& id) {
  BaseSceneManager& scenes = *BaseSceneManager::instance;
  const Ref<SceneEntrance> entrance = scenes.GetSceneEntrance(id);
  // An unknown id ends the command here, before the player is moved.
  if (!entrance) throw std::runtime_error("there is no entrance " + id);
  scenes.PawnChangeScene(Hero(), entrance);
});

const Command talkTo("talk_to", "Takes the player to somebody, and talks", {"nameId"},
                     [](const std::string& nameId) {
                       const Ref<PlayerState> person = PawnManager::instance->GetPlayerByPeopleNameId(nameId);
                       PlayerController& player = Hero();
                       // One unit to the left: somebody at x 12 gets the player at x 11.
                       const Vec3 beside = person->Host().Position() - Vec3(1, 0, 0);
                       BaseSceneManager& scenes = *BaseSceneManager::instance;
                       scenes.DirectSetPawnSceneAndPos(player, beside,
                                                       scenes.GetPawnScene(person->Controller())->SceneId());
                       // Makes the spot itself the walking target, so that an earlier target
                       // doesn't lead the player off again.
                       player.SetTargetPos(beside);
                       person->Host().Get<PeopleInteract>()->OnSceneInteractItemSelected(player, true);
                     });

const Command faint("faint", "The player's health runs out", {}, [] {
  PlayerState& player = *Player();
  // Takes off the whole maximum, which is enough from any level: with 60 of 100 left, the change
  // is still -100.
  player.ChangeBlood(-player._val_blood.MaxVal());
});

}  // namespace

}  // namespace seaside
