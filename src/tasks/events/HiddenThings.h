#pragma once
#include "engine/base/Json.h"
#include "engine/base/Ref.h"

#include <functional>
#include <string>
#include <vector>

namespace seaside {

class Object;

// Things that are hidden about the town for the player to find during a season. The server names the
// campaign. If it differs from the one in the save, everything is hidden anew.
class HiddenThings : public Tracked {
 public:
  struct Kind {
    const char* campaignRecord;            // the id of its record on the server
    std::vector<const char*> areas;        // the landmarks where things are hidden
    std::vector<const char*> resourceIds;  // the templates of the things
    const char *campaignKey, *listKey;     // the keys in saves
  };
  static Kind ChirstmasEggs();
  static Kind Wufus();
  static bool IsOne(const Object& thing);  // the player must find it without the help of buttons

  explicit HiddenThings(Kind kind) : _kind(std::move(kind)) {}

  void Begin(int count);  // for a new game
  // Out of season call only `Load`: what it has read stays in the saves.
  void Load(const Json& section);
  void Resume(std::function<void()> onNewCampaign);
  void Save(Json& section) const;

  void Hide(int count);  // replaces the present things
  void Forget(Ref<Object> found) { std::erase(_things, found); }

 private:
  void AskServer(std::function<void(const std::string& campaign, int count)> done);
  void Restore(const Json& list);
  void Put(std::string_view resourceId, std::string_view sceneId, const Json& position);
  Json RecordOf(Object& thing) const;

  Kind _kind;
  std::string _campaign;
  std::vector<Ref<Object>> _things;
  bool _isLoaded = false;
  Json _saved;  // the list from the save, until the server has answered in its season
};

}  // namespace seaside
