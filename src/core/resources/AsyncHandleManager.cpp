/*
 * Starts clip loads and ties their lifetime to a token. The caller gets the strong reference, and
 * the entry stored here in its group has only a weak one. Once the token is gone, an hourly sweep
 * drops the entry and its hold on the load.
 */
#include "core/resources/AsyncHandleManager.h"

#include "core/time/ClockManager.h"

#include <algorithm>

namespace seaside {

REGISTER_COMPONENT(AsyncHandleManager);

std::shared_ptr<AsyncResHandle> AsyncHandleManager::CreateAsyncRes(std::string_view id, Owner owner,
                                                                   Done done, const std::string& groupId) {
  const auto token = std::make_shared<AsyncResHandle>(AsyncResHandle{groupId});
  const auto entry = std::make_shared<AsyncRes>(AsyncRes{nullptr, token, groupId});
  // The callback also holds the token weakly, because a strong reference could keep it alive
  // through the load itself, and the sweep would not find it expired.
  entry->_handle = Sounds::instance().Load(id, [weak = std::weak_ptr(token), owner, done](const auto& clip) {
    if (const auto held = weak.lock(); held && done && !owner.IsGone()) done(clip);
  });
  _asyncResGroupDict[groupId].push_back(entry);
  return token;
}

std::shared_ptr<AsyncRes> AsyncHandleManager::FindAsyncRes(
    const std::shared_ptr<AsyncResHandle>& token) const {
  const Group* group = token ? _asyncResGroupDict.Find(token->group_id) : nullptr;
  if (!group) return nullptr;
  const auto found = std::find_if(group->begin(), group->end(),
                                  [&](const auto& entry) { return entry->_weak_ref.lock() == token; });
  return found == group->end() ? nullptr : *found;
}

void AsyncHandleManager::RemoveAsyncRes(const std::shared_ptr<AsyncResHandle>& token) {
  RemoveAsyncRes(FindAsyncRes(token));
}

void AsyncHandleManager::RemoveAsyncRes(const std::shared_ptr<AsyncRes>& entry) {
  Group* group = entry ? _asyncResGroupDict.Find(entry->_groupId) : nullptr;
  if (group) std::erase(*group, entry);
}

void AsyncHandleManager::ReleaseAsyncRes(const std::shared_ptr<AsyncResHandle>& token) {
  ReleaseAsyncRes(FindAsyncRes(token));
}

void AsyncHandleManager::ReleaseAsyncRes(const std::shared_ptr<AsyncRes>& entry) {
  if (!entry) return;
  // Frees the load even if somebody else still holds the entry; RemoveAsyncRes alone would leave
  // it to them.
  entry->_handle = nullptr;
  RemoveAsyncRes(entry);
}

void AsyncHandleManager::CheckAndReleaseAllUnUsedRes() {
  for (auto& [id, group] : _asyncResGroupDict)
    std::erase_if(group, [](const auto& entry) { return entry->_weak_ref.expired(); });
}

void AsyncHandleManager::OnGameStart() {
  ClockManager::instance->R_Time().hourUpdate.Add(this, [this] { CheckAndReleaseAllUnUsedRes(); });
}

void AsyncHandleManager::OnGameEnd() {
  // The clock may already be gone when the game ends.
  if (ClockManager::instance) ClockManager::instance->R_Time().hourUpdate.RemoveAll(this);
}

}  // namespace seaside
