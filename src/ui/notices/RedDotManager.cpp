/*
 * Keeps a number for each id, and saves and loads them all. Whatever may change a number ends in
 * Announce, even if nothing changed. The message names no id, so listeners have to ask
 * GetRedDotNumber.
 */
#include "ui/notices/RedDotManager.h"

#include "core/Game.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/audio/CommonSoundPlayer.h"
#include "core/save/DataTranslateTool.h"

#include <algorithm>

namespace seaside {

namespace {
void Announce() { Send(MESSAGE_TYPE::ON_REDDOT_UPDATE); }
}  // namespace

void RedDotManager::AddRedDot(std::string_view id, int count) {
  _allRedDotDict[id] += count;
  Announce();
  if (CommonSoundPlayer::instance) PlaySound("phone_notice");
}

void RedDotManager::RemoveRedDot(std::string_view id, int count) {
  // Stops at zero: 2 less 5 gives 0. An unknown id isn't added.
  if (int* known = _allRedDotDict.Find(id)) *known = std::max(*known - count, 0);
  Announce();
}

void RedDotManager::RemoveAllRedDot(std::string_view id) {
  if (int* known = _allRedDotDict.Find(id)) *known = 0;
  Announce();
}

int RedDotManager::GetRedDotNumber(std::string_view id) const {
  const int* known = _allRedDotDict.Find(id);
  // An unknown id gives the same answer as a cleared one.
  return known ? *known : 0;
}

Json RedDotManager::ArchiveSave() {
  return Json::MakeObject({{"all_red_dot", DataTranslateTool::StrIntDictToJson(_allRedDotDict)}});
}

void RedDotManager::ArchiveLoad(const Json& json) {
  DataTranslateTool::JsonToStrInt(_allRedDotDict, json.At("all_red_dot"));
  // Lets listeners catch up with the loaded numbers, without the sound of AddRedDot.
  Announce();
}

}  // namespace seaside
