#pragma once
#include "core/Singleton.h"
#include "front/LoadCachedataPanel.h"

#include <string_view>

namespace seaside {

class Button;

// The title screen's interface.
class StartSceneUIManager : public SingletonManager<StartSceneUIManager> {
 public:
  Ref<Button> btn_continue;
  Ref<LoadCachedataPanel> loadCahceDataPanel;

  void Init() override;
  void OnShowUpdatePanel();
  void ShowQuickMsg(std::string_view text);
  void OnTapLoginFinished();

  void Describe(Fields& fields) override;
};

}  // namespace seaside
