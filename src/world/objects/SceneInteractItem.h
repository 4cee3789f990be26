#pragma once
#include "world/objects/SceneItem.h"

namespace seaside {

// A thing that characters can use. It offers options and decides which characters may use it now.
class SceneInteractItem : public SceneItem {
 public:
  std::string GetTxtName() override;

  virtual bool CanInteracted(Ref<PawnController> pawn);  // callers check this before they select the thing
  bool CanInteractedByAI() const { return _canInteractedByAI; }
  bool DirectMainScreenOptions() const { return _directMainScreenOptions; }

  // The buttons that the main screen shows while the player is near.
  virtual std::vector<CommonOption> GetMainScreenOptions(Ref<PawnController> pawn);
  // Runs the only option, or shows the options to the player. `enableDirectInvokeOption` (set by the interact
  // key, not by a click) allows running the only one without asking.
  virtual void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption);

  int GetOptionCount() const { return static_cast<int>(_sceneInteractOptionList.size()); }
  CommonOption GetOption(int index) const { return _sceneInteractOptionList.at(static_cast<size_t>(index)); }
  void OnOptionSelect(int index) { GetOption(index).optionCallback(); }

  void Describe(Fields& fields) override;

 protected:
  // Called before the options are shown. Fills the list anew if the options depend on the time or on the
  // character.
  virtual void OnSceneInteractItemSeletetedUpdateOptions(Ref<PawnController>) {}
  virtual std::string GetInteractionDescription(const std::string& itemDescription) {
    return itemDescription;
  }

  std::vector<CommonOption> _sceneInteractOptionList;
  std::string select_panel_desc;  // the text in the dialogue box above the options
  bool useItemDesc = false;       // shows the item's description instead
  bool _useDownDialog = true;     // shows the options in the dialogue box, else as a list
  std::string setItemName;        // the name, if there is no other
  bool _showOptionsIfOnlyOneOption = true;
  bool _directMainScreenOptions = false;  // each option gets its own button on the main screen
  bool canInteractInVehicle = false;
  bool _canInteractedByPlayer = true, _canInteractedByAI = true;

 private:
  std::vector<CommonOption> OwnOptions() const;
};

// A thing that reacts to a hit.
class SceneResponseItem : public SceneItem {
 public:
  virtual void OnResponse(Ref<Object> enterObj, Vec3 collisionPoint) {}
  void OnTriggerEnter(Collider& mine, Collider& other) override;
  void OnCollisionEnter(const Contact& contact) override;
};

// A part of a place that notices when a character comes near.
class SceneCollideInteractItem : public Component {
 public:
  virtual void Init() {}
  virtual void OnTriggeEnter(Collider&) {}
  void OnTriggerEnter(Collider&, Collider& other) override { OnTriggeEnter(other); }
};

}  // namespace seaside
