#pragma once
#include "ai/StateGoal.h"

// Goals that interrupt a townsperson's schedule.
namespace seaside {

// Listens to the player's guitar while the playing is good, and may leave one tip.
class ListenGuitarGoal : public InterruptStateGoal {
 public:
  explicit ListenGuitarGoal(Ref<AIController> owner) : InterruptStateGoal(owner, "listen_guitar_goal") {}
  float GetProperty() override;
  void Schedule() override;
  void Tick(float deltaTime) override;

 protected:
  std::vector<const char*> dialog_list{"弹得真棒", "弹得太好了", "真是天籁之音", "好棒！", "好！"};
  float _stayChance = 0.6f;

 private:
  void Tip(int combo);

  bool _hasGiveMoney = false;
};

// Listens to the concert at the campfire until it ends.
class JoinLihuawanGuitarShowGoal : public InterruptStateGoal {
 public:
  JoinLihuawanGuitarShowGoal(Ref<AIController> owner, float chance, int listenType)
      : InterruptStateGoal(owner, "join_lihuawan_guitarshow_goal"),
        _property(chance),
        _listen_type(listenType) {}
  float GetProperty() override;
  void Schedule() override;
  void Tick(float deltaTime) override;

 private:
  float _property;
  int _listen_type;
};

// Attends the wedding on the beach until the next morning, at a point that counts from the corner of the
// world.
class JoinMarriageGoal : public InterruptStateGoal {
 public:
  JoinMarriageGoal(Ref<AIController> owner, Vec2 pos, bool isLeft)
      : InterruptStateGoal(owner, "join_marriage_goal"), _set_pos(pos), _is_left(isLeft) {}
  float GetProperty() override;
  void Schedule() override;
  void Tick(float deltaTime) override;

 private:
  Vec2 _set_pos;
  bool _is_left;
};

// Sails the boat trip that the player has booked.
class YizhichenTransport : public InterruptStateGoal {
 public:
  explicit YizhichenTransport(Ref<AIController> owner)
      : InterruptStateGoal(owner, "yizhichen_transport_goal") {}
  float GetProperty() override;
  float GetTrendVal() override { return GetProperty(); }
  void Schedule() override;
};

}  // namespace seaside
