#pragma once
#include "items/bags/BegItem.h"
#include "world/objects/SceneInteractItem.h"

namespace seaside {

class AH_Message;
class SceneEntrance;

// The old villa on the cape. The player owns it, and the land around it, after repairing it or finding its
// key. Story marks record that.
class SII_CapeVilla : public SceneInteractItem {
 public:
  static constexpr const char* UnlockMark = "house_owner_lihuawan_cape_villa";
  static constexpr const char* KeyItemId = "cape_villa_key";
  static constexpr const char* KeyReceivedMark = "cape_villa_key_received";

  static bool IsUnlocked();
  static bool StillNeeds(std::string_view itemId);
  static void RestoreOwnershipState();                          // call it after loading a save
  static void OnPlayerItemReceived(const AH_Message& message);  // for NEW_ITEM
  static const std::vector<ItemNumberPair>& RepairMaterials() { return _needItemList; }

  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
  void ShowRepairDialog();
  void Unlock();
  void Describe(Fields& fields) override;

 private:
  static void GrantOwnershipFromKey(bool animates);
  static bool TryGrantOwnershipKey();
  static void ApplyOwnershipState();
  static void ReceiveOwnershipKey();
  static void BeginBuilding();
  void EnterVilla();

  Ref<SceneEntrance> _villaEntrance;
  Ref<Object> _damagedAppearance, _restoredAppearance;
  static inline const std::vector<ItemNumberPair> _needItemList{
      {"hou_hai_shen_zhu", 2}, {"tie", 200}, {"machine_part", 200}, {"wood", 200}, {"hard_wood", 150}};
};

}  // namespace seaside
