#pragma once
#include "core/Singleton.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class Json;
class Show;

// Plays the cut-scenes of content/texts/shows, one at a time. ON_SHOW_BEGIN and ON_SHOW_END tell the id, and
// a show that has ended leaves the mark "ID_finished".
class ShowSystem : public SingletonManager<ShowSystem> {
 public:
  void ReparseConfig(const std::vector<std::string>& textAssets);
  void AddShows(const Json& asset);  // throws at the first that is broken
  std::shared_ptr<Show> GetShowById(std::string_view show_id) const;

  void BeginShow(std::string_view show_id);  // refused while another one runs
  void TestPlayShow(std::string_view show_id) { BeginShow(show_id); }
  void Tick(float seconds);
  void EndShow();
  bool IsInShow() const { return _thisShow != nullptr; }
  std::shared_ptr<Show> ThisShow() const { return _thisShow; }

  // Once the cast takes its places, passers-by are not seen until the show is over.
  void SetIsStageCleared(bool isCleared);
  bool IsStageCleared() const { return _isStageCleared; }

  // "change_friendly&hai_ge&player&20"; others are ignored.
  static void dispatchShowMsg(std::string_view message);

  void Describe(Fields& fields) override;

 private:
  std::vector<std::shared_ptr<Show>> _allShowList;
  std::shared_ptr<Show> _thisShow;
  bool _isStageCleared = false;
};

}  // namespace seaside
