#pragma once
#include "world/objects/SceneInteractItem.h"

namespace seaside {

class Animator;

// Gives a red envelope once a day to a player who watches an advert.
class SII_NewYearTV : public SceneInteractItem {
 public:
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
};

// One of the five blessings, hidden in the town. IngameTownActivityManager places and saves them.
class SII_Wufu : public SceneInteractItem {
 public:
  const std::string& SetItemId() const { return _item_id_list.at(static_cast<size_t>(_thisIdx)); }
  int ThisIdx() const { return _thisIdx; }
  void SetThisIdx(int index);

  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
  void Describe(Fields& fields) override;
  void OnWake() override;

 private:
  bool _hasOpend = false;
  std::vector<std::string> _item_id_list{"wufu_de", "wufu_kang", "wufu_fu", "wufu_shan", "wufu_shou"};
  std::vector<Ref<Object>> _item_obj_list;  // the object for each blessing
  int _thisIdx = 0;
};

// A firecracker. It explodes after it was lit, or when another explosion reaches it.
class Firecrackers : public SceneInteractItem {
 public:
  void InvokePlay(bool isFuseShort);

  bool CanInteracted(Ref<PawnController> pawn) override;
  const char* MoveRefusal(Ref<PawnController> pawn) override {
    return _hasPlayed ? "已经点着了，快躲开" : SceneInteractItem::MoveRefusal(pawn);
  }
  void OnSceneInteractItemSelected(Ref<PawnController>, bool) override { InvokePlay(false); }
  void OnTriggerEnter(Collider& mine, Collider& other) override;
  void Describe(Fields& fields) override;

 private:
  void Bang();

  bool _hasPlayed = false;
  Ref<Animator> _animator;
  Ref<Object> _look, _explosion_invoker, _spark_point, _spark_yinxian;  // the last one is the burning fuse
  std::string _spark_res_id;
  std::vector<std::string> _clip_list;
};

// The area of an explosion. It exists for a moment and hits everything that it touches.
class ExplosionObj : public Component {
 public:
  float AttackVal() const { return _attackVal; }
  void Describe(Fields& fields) override;

 private:
  float _attackVal = 0.9f;
};

}  // namespace seaside
