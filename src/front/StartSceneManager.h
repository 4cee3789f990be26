#pragma once
#include "core/Singleton.h"

namespace seaside {

class FishContainer;
class NielianPanel;
class ShowPawn;

// The title scene: a small piece of the town behind the title screen. It also starts the game.
class StartSceneManager : public SingletonManager<StartSceneManager> {
 public:
  void Init() override;
  // Starts the selected save, or a new game. Further calls have no effect.
  void EnterScene();

  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  Ref<FishContainer> _fishContainer;
  Ref<ShowPawn> _show_pawn_0, _show_pawn_1, _show_pawn_2;
  Ref<NielianPanel> _nielianPanel;
  bool _isLeaving = false;
};

}  // namespace seaside
