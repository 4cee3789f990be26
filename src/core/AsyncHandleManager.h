#pragma once
#include "core/Singleton.h"
#include "engine/audio/Sound.h"
#include "engine/base/OrderedMap.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// Whoever holds it keeps a load: once nobody does, the load is released within a game hour.
struct AsyncResHandle {
  std::string group_id;
};

// One clip on its way, or there.
struct AsyncRes {
  std::shared_ptr<SoundLoad> _handle;
  std::weak_ptr<AsyncResHandle> _weak_ref;
  std::string _groupId;
};

// Loads clips for others and makes sure that each of them is released again.
class AsyncHandleManager : public SingletonManager<AsyncHandleManager> {
 public:
  // `done` hears of the clip, or of none, in a later frame.
  std::shared_ptr<AsyncResHandle> CreateAsyncRes(
      std::string_view id, std::function<void(const std::shared_ptr<const Sound>&)> done,
      const std::string& groupId = "default");
  std::shared_ptr<AsyncRes> FindAsyncRes(const std::shared_ptr<AsyncResHandle>& token) const;
  void RemoveAsyncRes(const std::shared_ptr<AsyncResHandle>& token);  // the load itself stays
  void RemoveAsyncRes(const std::shared_ptr<AsyncRes>& entry);
  void ReleaseAsyncRes(const std::shared_ptr<AsyncResHandle>& token);
  void ReleaseAsyncRes(const std::shared_ptr<AsyncRes>& entry);
  void CheckAndReleaseAllUnUsedRes();

  void OnGameStart();
  void OnGameEnd();

 private:
  OrderedMap<std::string, std::vector<std::shared_ptr<AsyncRes>>> _asyncResGroupDict;
  int _hourListener = 0;
};

}  // namespace seaside
