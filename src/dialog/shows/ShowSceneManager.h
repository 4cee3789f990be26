#pragma once
#include "core/Singleton.h"

namespace seaside {

class ShowPawn;

// Directs "show_scene", a view of the bay that is only looked at. There is no game, so it keeps the time
// itself.
class ShowSceneManager : public SingletonManager<ShowSceneManager> {
 public:
  void play_show_fishing();
  void play_show_bar();

  void OnStart() override;
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  Ref<ShowPawn> _pawn_main, _pawn_fishing_1;  // who drinks, and the angler who speaks
};

}  // namespace seaside
