#pragma once
#include "world/objects/SceneInteractItem.h"

namespace seaside {

class TextRenderer;

// A lift that takes the player to the chosen floor. The barber's floor is closed at night; a sign tells the
// hours.
class SII_Elevator : public SceneInteractItem {
 public:
  struct ElevatorChoice {
    std::string entrance_id;  // the entrance to arrive at; for the barber, the id of his place
    std::string chice_txt;
    void Describe(Fields& fields);
  };

  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
  void Describe(Fields& fields) override;

 protected:
  void InitFunc() override;

 private:
  void GoToBarber();

  std::string _dialogContent = "请选择要前往的地方", _emptyDialogContent = "当前没有可前往的地点";
  std::string _dialogTitle = "电梯", _backText = "返回";
  std::vector<ElevatorChoice> _choiceList;
  std::string _lifadianEntranceId = "scene_lifadian", _lifadianName = "阿强造型";
  std::string _lifadianClosedTip = "阿强造型营业时间: {0}";
  Ref<TextRenderer> _hoursSign;
};

// The door of the house by the sea. Only its owner can go in.
class SII_SeaBuilding : public SceneInteractItem {
 public:
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
};

// A taxi stand.
class SII_Taxi : public SceneInteractItem {
 public:
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
};

}  // namespace seaside
