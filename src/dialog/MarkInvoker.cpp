/*
 * Tests, saves and reloads the watchers behind story marks, and sets marks straight from scene
 * triggers. A saved watcher names its kind in mark_type: CreateMarkInvoker picks the class from
 * it, then ArchiveLoad fills the new object.
 */
#include "dialog/MarkInvoker.h"

#include "core/Game.h"
#include "core/InGameManager.h"
#include "dialog/FateManager.h"
#include "engine/base/Log.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Fields.h"
#include "player/PlayerController.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(SceneFateMarkInvoker);

constexpr const char* kPlain = "mark_invoker";
constexpr const char* kSecondStamp = "second_stamp_mark_invoker";

bool IsPlayerInGame(const Collider& collider) {
  return InGameManager::instance && collider.Host().GetAbove<PlayerController>();
}

}  // namespace

// The names must stay the ones that ArchiveSave writes, or older saves can't be read. An unknown
// name gives null, which the caller has to handle.
std::shared_ptr<MarkInvoker> MarkInvoker::CreateMarkInvoker(std::string_view mark_type) {
  if (mark_type == kPlain) return std::make_shared<MarkInvoker>();
  if (mark_type == kSecondStamp) return std::make_shared<SecondStampMarkInvoker>();
  Log::Error("can't find mark invoker type : " + std::string(mark_type));
  return nullptr;
}

Json MarkInvoker::ArchiveSave() { return Json::MakeObject({{"mark_id", _markId}, {"mark_type", kPlain}}); }

void MarkInvoker::ArchiveLoad(const Json& json) { _markId = json.Get("mark_id", _markId.c_str()); }

// Holds from the very second of the stamp onwards.
bool SecondStampMarkInvoker::Check() const { return GameSeconds() >= _secondTimeStamp; }

Json SecondStampMarkInvoker::ArchiveSave() {
  Json json = MarkInvoker::ArchiveSave();
  // Replaces the base's type. Otherwise it would load as a plain watcher, whose Check() is true at
  // once.
  json["mark_type"] = kSecondStamp;
  json["second_time_stamp"] = _secondTimeStamp;
  return json;
}

// A key that is absent keeps the present value.
void SecondStampMarkInvoker::ArchiveLoad(const Json& json) {
  MarkInvoker::ArchiveLoad(json);
  _secondTimeStamp = json.Get("second_time_stamp", _secondTimeStamp);
}

void SceneFateMarkInvoker::OnTriggerEnter(Collider&, Collider& other) {
  if (IsPlayerInGame(other)) Story().AddMark(_markId);
}

void SceneFateMarkInvoker::OnTriggerExit(Collider&, Collider& other) {
  if (IsPlayerInGame(other)) Story().RemoveMark(_markId);
}

void SceneFateMarkInvoker::Describe(Fields& fields) { FIELDS(_markId); }

}  // namespace seaside
