#pragma once
#include "core/Singleton.h"
#include "engine/audio/Sound.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Owner.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// Keeps a load in memory while somebody holds it. After that, the load is released within an hour of game
// time.
struct AsyncResHandle {
  std::string group_id;
};

// A clip that is loading or loaded.
struct AsyncRes {
  std::shared_ptr<SoundLoad> _handle;
  std::weak_ptr<AsyncResHandle> _weak_ref;
  std::string _groupId;
};

// Loads sound clips, and releases each of them when it is no longer used.
class AsyncHandleManager : public SingletonManager<AsyncHandleManager> {
 public:
  using Done = std::function<void(const std::shared_ptr<const Sound>&)>;

  // Calls `done` in a later frame with the clip, or null. Skipped if `owner` was destroyed or the handle
  // dropped.
  std::shared_ptr<AsyncResHandle> CreateAsyncRes(std::string_view id, Owner owner, Done done,
                                                 const std::string& groupId = "default");
  std::shared_ptr<AsyncRes> FindAsyncRes(const std::shared_ptr<AsyncResHandle>& token) const;
  // Remove only removes the entry; Release frees the clip, too. Both ignore unknown entries.
  void RemoveAsyncRes(const std::shared_ptr<AsyncResHandle>& token);
  void RemoveAsyncRes(const std::shared_ptr<AsyncRes>& entry);
  void ReleaseAsyncRes(const std::shared_ptr<AsyncResHandle>& token);
  void ReleaseAsyncRes(const std::shared_ptr<AsyncRes>& entry);
  void CheckAndReleaseAllUnUsedRes();

  void OnGameStart();
  void OnGameEnd();

 private:
  using Group = std::vector<std::shared_ptr<AsyncRes>>;
  OrderedMap<std::string, Group> _asyncResGroupDict;
};

}  // namespace seaside
