#pragma once
#include "world/objects/SceneItem.h"

namespace seaside {

// A thing that people can use: it has options, and knows who may choose one now.
class SceneInteractItem : public SceneItem {
 public:
  std::string GetTxtName() override;

  virtual bool CanInteracted(Ref<PawnController> pawn);  // callers ask before they select it
  bool CanInteractedByAI() const { return _canInteractedByAI; }
  bool DirectMainScreenOptions() const { return _directMainScreenOptions; }

  // The buttons that the main screen shows while it is in reach.
  virtual std::vector<CommonOption> GetMainScreenOptions(Ref<PawnController> pawn);
  // Runs the only option or lets the player choose. The interact key enables direct invoking, a click
  // doesn't.
  virtual void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption);

  int GetOptionCount() const { return static_cast<int>(_sceneInteractOptionList.size()); }
  CommonOption GetOption(int index) const { return _sceneInteractOptionList.at(static_cast<size_t>(index)); }
  void OnOptionSelect(int index) { GetOption(index).optionCallback(); }

  void Describe(Fields& fields) override;

 protected:
  // Before the options are used: fills the list anew where they depend on the time or on who asks.
  virtual void OnSceneInteractItemSeletetedUpdateOptions(Ref<PawnController>) {}
  virtual std::string GetInteractionDescription(const std::string& itemDescription) {
    return itemDescription;
  }

  std::vector<CommonOption> _sceneInteractOptionList;
  std::string select_panel_desc;  // what the dialogue box says with the options
  bool useItemDesc = false;       // the description of its item instead
  bool _useDownDialog = true;     // options in the dialogue box, else in a list
  std::string setItemName;        // when it has no other name
  bool _showOptionsIfOnlyOneOption = true;
  bool _directMainScreenOptions = false;  // each option has its own button on the main screen
  bool canInteractInVehicle = false;
  bool _canInteractedByPlayer = true, _canInteractedByAI = true;

 private:
  std::vector<CommonOption> OwnOptions() const;
};

// A thing that answers when something hits it.
class SceneResponseItem : public SceneItem {
 public:
  virtual void OnResponse(Ref<Object> enterObj, Vec3 collisionPoint) {}
  void OnTriggerEnter(Collider& mine, Collider& other) override;
  void OnCollisionEnter(const Contact& contact) override;
};

// Part of a place that notices who comes near.
class SceneCollideInteractItem : public Component {
 public:
  virtual void Init() {}
  virtual void OnTriggeEnter(Collider&) {}
  void OnTriggerEnter(Collider&, Collider& other) override { OnTriggeEnter(other); }
};

}  // namespace seaside
