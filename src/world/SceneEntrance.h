#pragma once
#include "world/WorldRect.h"
#include "world/objects/SceneInteractItem.h"

namespace seaside {

class BaseScene;

// A way out of a place, linked to an entrance of another one. Its trigger notices the characters in it.
class SceneEntrance : public SceneInteractItem {
 public:
  Ref<BaseScene> _scene;  // the place that the entrance belongs to

  const std::string& EntranceId() const { return entrance_id; }
  void SetEntranceId(std::string id) { entrance_id = std::move(id); }
  const std::string& ToEntranceId() const { return to_entrance_id; }
  void SetToEntranceId(std::string id) { to_entrance_id = std::move(id); }
  Vec3 InOffset() const { return in_offset; }  // where arriving characters stand, relative to the entrance
  int EntranceCount() const { return entrance_count; }  // the cost of the entrance in a route
  bool IsAuto() const { return is_auto; }               // the player uses it by walking in, without a key
  bool UseSceneYOffset() const { return _useSceneYOffset; }  // arriving characters stand on the ground
  bool CanbeUseByPlayer() const { return _canBeUseByPlayer; }
  void SetCanbeUseByPlayer(bool can) { _canBeUseByPlayer = can; }
  // Whether its key does anything. A closed door may say why it is closed.
  bool AnswersPlayer() const { return _canBeUseByPlayer || !_cant_enter_byplayer_dialog.empty(); }
  bool CanEnterVehicle() const { return _canEnterVehicle; }
  bool IsUnlocked() const;
  std::string Way() const;  // "进入", "出去", "上楼" or "下楼"
  bool IsStairs() const { return _way == "上楼" || _way == "下楼"; }

  WorldRect GetRect() const;
  Vec3 GetRatioPos(float ratioX, float ratioY) const;
  Vec2 GetPosRatio(Vec2 pos) const;

  bool CanInteracted(Ref<PawnController> pawn) override;
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enable_direct_invoke_option) override;

  void Describe(Fields& fields) override;

 private:
  bool IsRefused(Ref<PawnController> pawn) const;

  std::string entrance_id, to_entrance_id;
  Vec3 in_offset;
  int entrance_count = 1;
  bool is_auto = false;
  bool _useSceneYOffset = true;
  bool _canBeUseByPlayer = true;
  bool _canEnterVehicle = false;
  bool _cant_enter_byplayer = false;  // the player gets a message instead
  std::string _cant_enter_byplayer_dialog;
  std::string _way;               // for stairs and doors between rooms; by default in, or out to the open air
  std::string _requiredFateMark;  // locked until the story has this mark
};

// An entrance that leads to another spot of the same place.
class SameSceneEntrance : public SceneInteractItem {
 public:
  Ref<SameSceneEntrance> ToEntrance() const { return _toEntrance; }
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enable_direct_invoke_option) override;
  void Describe(Fields& fields) override;

 private:
  Ref<SameSceneEntrance> _toEntrance;
};

}  // namespace seaside
