#pragma once
#include "engine/base/Json.h"
#include "engine/base/Ref.h"

#include <functional>
#include <string>
#include <vector>

namespace seaside {

class Object;

// What a season hides about the town for the player to find. The server names the campaign; when it names
// another than the save knows, all is hidden anew.
class HiddenThings : public Tracked {
 public:
  struct Kind {
    const char* campaignRecord;            // its id on the server
    std::vector<const char*> areas;        // landmarks
    std::vector<const char*> resourceIds;  // what there is to find
    const char *campaignKey, *listKey;     // in saves
  };
  static Kind ChirstmasEggs();
  static Kind Wufus();

  explicit HiddenThings(Kind kind) : _kind(std::move(kind)) {}

  void Begin(int count);  // in a new game
  void Resume(const Json& section, std::function<void()> onNewCampaign);
  void Save(Json& section) const;

  void Hide(int count);  // in place of those that are there
  void Forget(Ref<Object> found) { std::erase(_things, found); }

 private:
  void AskServer(std::function<void(const std::string& campaign, int count)> done);
  void Restore(const Json& list);
  void Put(std::string_view resourceId, std::string_view sceneId, const Json& position);
  Json RecordOf(Object& thing) const;

  Kind _kind;
  std::string _campaign;
  std::vector<Ref<Object>> _things;
  bool _isResumed = false;
  Json _saved;  // the loaded list, until the server has said whether it still counts
};

}  // namespace seaside
