#pragma once
#include "core/Singleton.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class Json;
class Show;

// Plays the cut-scenes of content/texts/shows, one at a time. It sends ON_SHOW_BEGIN and ON_SHOW_END with the
// id. A finished show sets the mark "ID_finished".
class ShowSystem : public SingletonManager<ShowSystem> {
 public:
  void ReparseConfig(const std::vector<std::string>& textAssets);
  void AddShows(const Json& asset);  // throws at the first broken one
  std::shared_ptr<Show> GetShowById(std::string_view show_id) const;

  void BeginShow(std::string_view show_id);  // ignored while another show runs
  // Stories that begin by themselves wait for this: the player has been free for a few seconds.
  bool CanSurprisePlayer() const;
  void TestPlayShow(std::string_view show_id) { BeginShow(show_id); }
  void Tick(float seconds);
  void EndShow();
  bool IsInShow() const { return _thisShow != nullptr; }
  std::shared_ptr<Show> ThisShow() const { return _thisShow; }

  // When the actors take their places, passers-by are hidden until the end of the show.
  void SetIsStageCleared(bool isCleared);
  bool IsStageCleared() const { return _isStageCleared; }

  // Runs a command like "change_friendly&hai_ge&player&20". Others are ignored.
  static void dispatchShowMsg(std::string_view message);

  void Describe(Fields& fields) override;

 private:
  std::vector<std::shared_ptr<Show>> _allShowList;
  std::shared_ptr<Show> _thisShow;
  bool _isStageCleared = false;
  float _freeSeconds = 0;  // how long the player has been free
};

}  // namespace seaside
