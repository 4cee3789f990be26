/*
 * Runs a character's buffs from two sides: the clock moves their time on, and each frame applies
 * the additions and removals that have queued up. AddBuff and RemoveBuff never touch the main
 * list, which lets buff functions call them while the clock walks through it. A buff goes from the
 * add queue to the list, then to the delete queue, and its state has to agree with the place it is
 * in. Saving and loading cover both the list and the add queue, with unfinished meals kept apart.
 */
#include "characters/buffs/PawnBuffManager.h"

#include "characters/buffs/Buffs.h"
#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/save/DataTranslateTool.h"
#include "core/save/LoadEach.h"
#include "core/time/G_Time.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/scene/Object.h"
#include "player/PlayerController.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(PawnBuffManager);

using Meal = OrderedMap<std::string, float>;  // what it still has to give, for example "baoshi"
constexpr int kMealSeconds = 120;
constexpr int kMostSecondsPerStep = 10;  // so that nobody starves in a time skip

const char* NameOf(BuffState state) {
  constexpr const char* kNames[] = {"NOT_ADD", "TO_ADD", "NOT_BEGIN", "RUNNING", "FINISHING", "TO_DELETE"};
  return kNames[static_cast<int>(state)];
}

bool HasAll(const PawnBuff& buff, const PawnBuffManager::Tags& tags) {
  return std::all_of(tags.begin(), tags.end(),
                     [&buff](const std::string& tag) { return buff.GetHasTag(tag); });
}

// Relies on the order of the enumerators: everything up to RUNNING counts, while FINISHING and
// TO_DELETE are on their way out.
bool Counts(const PawnBuff& buff) { return buff.TBuffState() <= BuffState::RUNNING; }

}  // namespace

// The player's buffs move with each game second, those of others with each minute. The last step
// is set to now, so the first one doesn't count the time before the character existed.
void PawnBuffManager::Init() {
  const bool isPlayer = bool(Host().Get<PlayerController>());
  (isPlayer ? Clock().secondUpdate : Clock().minuteUpdate).Add(this, [this] { TickBuffRunning(); });
  Clock().dayUpdate.Add(this, [this] { OnDayUpdate(); });
  _lastTickSeconds = GameSeconds();
}

void PawnBuffManager::AddBuff(const Buff& buff) {
  // Rejected buffs go before this one is queued. A buff may therefore reject a tag that it carries
  // itself, to replace an older copy, without removing itself.
  RemoveBuffHasTags(buff->RejectTagList());
  if (buff->TBuffState() != BuffState::NOT_ADD) return Log::Error("Buff已经被添加过");
  buff->SetTBuffState(BuffState::TO_ADD);
  _buffs_to_add.push_back(buff);
}

void PawnBuffManager::AddBuff(const Buff& buff, const Tags& rejectBuffTags) {
  if (!buff) return;
  RemoveBuffHasTags(rejectBuffTags);
  AddBuff(buff);
}

// A buff still in the add queue is dropped at once, and neither its begin nor its end function
// runs. One in the list is only marked and queued here, and leaves the list with the next frame.
void PawnBuffManager::RemoveBuff(const Buff& buff) {
  const auto inQueue = std::find(_buffs_to_add.begin(), _buffs_to_add.end(), buff);
  if (inQueue != _buffs_to_add.end()) {
    _buffs_to_add.erase(inQueue);
    return;
  }
  if (!Contains(_buffs, buff)) return Log::Error("buff is not contained");
  if (buff->TBuffState() == BuffState::TO_DELETE)
    return Log::Error("buff has been deleted,should not delete again");
  const bool isRunning = buff->TBuffState() == BuffState::RUNNING;
  Log::Info(isRunning                                    ? "remove running buff"
            : buff->TBuffState() == BuffState::NOT_BEGIN ? "remove not begin buff"
                                                         : "remove finishing buff");
  // Only a running buff passes through FINISHING, which calls its end function. One that hasn't
  // begun has nothing to undo, and one that is finishing has already been ended.
  if (isRunning) buff->SetTBuffState(BuffState::FINISHING);
  buff->SetTBuffState(BuffState::TO_DELETE);
  _buffs_to_delete.push_back(buff);
}

void PawnBuffManager::RemoveBuffHasTags(const Tags& tags) {
  // The loop runs over a separate list of results, since RemoveBuff may erase from the add queue.
  for (const Buff& buff : GetBuffHasTags(tags)) RemoveBuff(buff);
}

std::vector<PawnBuffManager::Buff> PawnBuffManager::GetBuffHasTags(const Tags& tags) const {
  std::vector<Buff> found;
  // Every buff has all of zero tags, so without this line an empty reject list would remove all
  // buffs.
  if (tags.empty()) return found;
  for (const Buff& buff : _buffs)
    if (Counts(*buff) && HasAll(*buff, tags)) found.push_back(buff);
  for (const Buff& buff : _buffs_to_add)
    if (HasAll(*buff, tags)) found.push_back(buff);
  return found;
}

bool PawnBuffManager::GetHasBuffHasTags(std::string_view tag) const {
  const auto has = [tag](const Buff& buff) { return Counts(*buff) && buff->GetHasTag(tag); };
  return std::any_of(_buffs.begin(), _buffs.end(), has) ||
         std::any_of(_buffs_to_add.begin(), _buffs_to_add.end(), has);
}

bool PawnBuffManager::CheckBuffIsValid(const Buff& buff) {
  return buff->TBuffState() == BuffState::NOT_BEGIN || buff->TBuffState() == BuffState::RUNNING;
}

void PawnBuffManager::TickAddAndRemoveBuffs() {
  for (const Buff& buff : _buffs_to_add) {
    if (buff->TBuffState() != BuffState::TO_ADD) {
      Log::Error(std::string("while tick add buff,buff state is not  to_add ,is : ") +
                 NameOf(buff->TBuffState()));
      continue;
    }
    // NOT_BEGIN calls no function, so nothing can change the queue during this loop.
    buff->SetTBuffState(BuffState::NOT_BEGIN);
    _buffs.push_back(buff);
  }
  _buffs_to_add.clear();
  for (const Buff& buff : _buffs_to_delete) {
    if (buff->TBuffState() == BuffState::TO_DELETE)
      std::erase(_buffs, buff);
    else
      Log::Error(std::string("while tick remove buff,buff state is not  to_delete ,is : ") +
                 NameOf(buff->TBuffState()));
  }
  _buffs_to_delete.clear();
}

void PawnBuffManager::TickBuffRunning() {
  const int now = GameSeconds();
  // A skip of 3600 seconds counts as 10, and a clock that was set back counts as 0.
  const int step = std::clamp(now - _lastTickSeconds, 0, kMostSecondsPerStep);  // a clock can be set back
  for (const Buff& buff : _buffs) {  // callbacks only change the queues
    switch (buff->TBuffState()) {
      case BuffState::NOT_BEGIN:
        buff->SetTBuffState(BuffState::RUNNING);
        // The begin function may already have removed or ended the buff, and then it must not
        // tick.
        if (buff->TBuffState() == BuffState::RUNNING) buff->TickBuff(step);
        break;
      case BuffState::RUNNING:
        buff->TickBuff(step);
        break;
      case BuffState::FINISHING:
        // A buff that ran out stays in the list until the next step, which finds it here.
        // RemoveBuff only marks and queues it, so the loop stays valid.
        RemoveBuff(buff);
        break;
      case BuffState::TO_DELETE:
        break;
      default:
        Log::Error(std::string("buff state is ") + NameOf(buff->TBuffState()) + " should not in buff list");
    }
  }
  _lastTickSeconds = now;
}

void PawnBuffManager::OnDayUpdate() {
  for (const Buff& buff : _buffs) buff->OnDayUpdate();
}

Json PawnBuffManager::ArchiveSave() {
  Json list = Json::MakeArray();
  const auto add = [&list](PawnBuff& buff, BuffState state) {
    if (!buff.IsArchive()) return;
    Json record = buff.ArchiveSave();
    // Replaces the state that the buff wrote itself, because a queued buff is saved as NOT_BEGIN:
    // loading refuses TO_ADD.
    record["buff_state"] = static_cast<int>(state);
    record["buff_id"] = buff.GetUniqueId();
    list.Push(std::move(record));
  };
  for (const Buff& buff : _buffs)
    if (!Contains(_buffs_to_delete, buff)) add(*buff, buff->TBuffState());
  for (const Buff& buff : _buffs_to_add) add(*buff, BuffState::NOT_BEGIN);
  Json json = Json::MakeObject({{"buff_list", std::move(list)}});

  Json meals = Json::MakeArray();
  for (const std::vector<Buff>* buffs : {&_buffs, &_buffs_to_add})
    for (const Buff& buff : *buffs)
      if (const auto* rest = std::any_cast<Meal>(&buff->_init_params); rest && Counts(*buff))
        meals.Push(DataTranslateTool::StrFloatDictToJson(*rest));
  if (!meals.Items().empty()) json["meals"] = std::move(meals);
  return json;
}

void PawnBuffManager::ArchiveLoad(const Json& json) {
  LoadEach(json.At("buff_list").Items(), "a saved buff is left out", [this](const Json& record) {
    const std::string& id = record.At("buff_id").AsText();
    // The id brings back the functions, which the record doesn't hold; the saved values are then
    // laid over the new buff.
    const Buff buff = Buffs::CreateBuffById(id, Host().Get<PlayerState>());
    if (!buff) throw std::runtime_error("there is no buff \"" + id + "\"");
    buff->ArchiveLoad(record);
    if (buff->TBuffState() < BuffState::NOT_BEGIN || buff->TBuffState() > BuffState::FINISHING ||
        buff->TagList().empty())
      throw std::runtime_error("\"" + id + "\" is in no state to go on");
    RemoveBuffHasTags({id});  // the clothes that were put on before have added theirs
    // Goes straight into the list, since AddBuff accepts only NOT_ADD and the loaded state is
    // already past that.
    _buffs.push_back(buff);
  });
  LoadEach(json["meals"].Items(), "the rest of a meal is left out", [this](const Json& rest) {
    Meal meal;
    // A meal starts anew with the full 120 seconds, but only with what it still had to give.
    AddBuff(Buffs::CreateEatBuff(Host().Get<PlayerState>(), kMealSeconds,
                                 DataTranslateTool::JsonToStrFloat(meal, rest)));
  });
  // Loading can move the clock, and the difference must not count as time that the buffs have
  // lived through.
  _lastTickSeconds = GameSeconds();
}

}  // namespace seaside
