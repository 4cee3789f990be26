#pragma once
#include "core/Singleton.h"

namespace seaside {

class ShowPawn;

// Controls "show_scene", a view of the bay without a game. So it also keeps the time.
class ShowSceneManager : public SingletonManager<ShowSceneManager> {
 public:
  void play_show_fishing();
  void play_show_bar();

  void OnStart() override;
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  Ref<ShowPawn> _pawn_main, _pawn_fishing_1;  // the one who drinks, and the angler who speaks
};

}  // namespace seaside
