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

// Holding it keeps a load; once nobody does, the load is released within an hour of the game's clock.
struct AsyncResHandle {
  std::string group_id;
};

// One clip that is on its way, or there.
struct AsyncRes {
  std::shared_ptr<SoundLoad> _handle;
  std::weak_ptr<AsyncResHandle> _weak_ref;
  std::string _groupId;
};

// Loads clips for others and sees to it that each of them is released again.
class AsyncHandleManager : public SingletonManager<AsyncHandleManager> {
 public:
  using Done = std::function<void(const std::shared_ptr<const Sound>&)>;

  // `done` hears in a later frame of the clip, or of none, if its owner is there and the token held by then.
  std::shared_ptr<AsyncResHandle> CreateAsyncRes(std::string_view id, Owner owner, Done done,
                                                 const std::string& groupId = "default");
  std::shared_ptr<AsyncRes> FindAsyncRes(const std::shared_ptr<AsyncResHandle>& token) const;
  // Forget the load, or release it too. Both do nothing for what they don't know.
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
