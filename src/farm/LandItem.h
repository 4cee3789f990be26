#pragma once
#include "world/objects/SceneInteractItem.h"

namespace seaside {

class Animator;
class HI_Tool;
class LandItem;

// The visible body of a plant or a rock, which tools can hit. It exists only while the player is near.
class LandItemBody : public Component {
 public:
  Ref<LandItem> _setSceneResponseItem;

  void ShowNeedWater(bool isDry);
  void OnTriggerEnter(Collider& mine, Collider& other) override;
  void OnCollisionEnter(const Contact& contact) override;

 private:
  Ref<Object> _needWaterEffectObj;
};

// A thing on farmland that can be hit until it is destroyed.
class LandItem : public SceneResponseItem {
 public:
  Event<> _landItemDeadEvent;

  float IntBlood() const { return _intBlood; }
  void SetIntBlood(float value);                        // it dies at 0
  float IntBloodCopy() const { return _intBloodCopy; }  // the largest possible value
  bool IsDead() const { return _isDead; }
  bool PlaceNeedRotation() const { return _placeNeedRotation; }  // whether it is turned with the slope
  Ref<LandItemBody> TBody() const { return _body; }
  const std::string& ResId() const;
  virtual Ref<Animator> TAnimator() const;

  virtual void OnAttack(float deltaBlood, bool isSpeicalAttack);  // a special attack does twice the damage
  virtual void OnDead();

  Json ArchiveSave() override;
  void DescribeSave(SaveFields fields) override;
  void Describe(Fields& fields) override;
  void OnTriggerEnter(Collider& mine, Collider& other) override;
  void OnCollisionEnter(const Contact& contact) override;

 protected:
  void InitFunc() override;
  bool UpdateBody();  // creates or removes the body; returns true for a new one
  void Trigger(const char* parameter) const;
  void BeStruck(const HI_Tool& tool);
  void PostCleared(const char* message) const;
  Vec3 DropPoint() const { return Host().Position() + Vec3(0, 0.6f); }

  // Returns the first of these tools that the object has.
  template <class... Tools>
  static Ref<HI_Tool> ToolOf(const Object& object) {
    Ref<HI_Tool> tool;
    ((tool = object.Get<Tools>()) || ...);
    return tool;
  }

  // What the player is told if the blow hits nothing else. A net or a trident was meant for something else.
  static void Refuse(const Object& tool, std::string_view why);

  float _deadWaitTime = 0.2f;  // the seconds until it is removed

 private:
  float _intBlood = 10, _intBloodCopy = 10;
  bool _isDead = false, _placeNeedRotation = false;
  Ref<LandItemBody> _body;
};

}  // namespace seaside
