#pragma once
#include "core/Singleton.h"
#include "front/LoadCachedataPanel.h"

#include <string_view>

namespace seaside {

class Button;
class Label;

// The title screen's interface.
class StartSceneUIManager : public SingletonManager<StartSceneUIManager> {
 public:
  Ref<Button> btn_continue;
  Ref<LoadCachedataPanel> loadCahceDataPanel;

  void Init() override;
  // The top manager tells it what came of the login and the server's answer.
  void OnTapLoginFinished();
  void OnShowUpdatePanel() {}
  void ShowQuickMsg(std::string_view text);

  void Describe(Fields& fields) override;

 private:
  Ref<Button> btn_new_game, btn_exit;
  Ref<Label> txt_version;
};

}  // namespace seaside
