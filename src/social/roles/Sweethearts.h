#pragma once
#include "economy/stalls/StallSaler.h"
#include "social/roles/BusDriverWorker.h"
#include "social/roles/DeleveryMan.h"
#include "social/roles/Romance.h"
#include "social/roles/SimpleWorker.h"

// Those whom the player may marry. Most of what tells them apart stands in their romances.
namespace seaside {

class GuXinRan : public Lovable<SimpleWorker> {};
class Lini : public Lovable<SimpleWorker> {};
class Liyi : public Lovable<SimpleWorker> {};
class Sunyanfan : public Lovable<SimpleWorker> {};
class SunZhaoYun : public Lovable<BusDriverWorker> {};
class Taofuyao : public Lovable<StallSaler> {};

// The old friend who brought the player here. Her mornings also bring the first letters of a new life.
class XiaoWan : public Lovable<SimpleWorker> {
 public:
  void OnNewDay() override;

 private:
  void WriteOwnMail() const;
};

// The rider, who writes down his thoughts between two orders.
class DingWu : public Lovable<DeleveryMan> {
 public:
  void OnNewDay() override;
  void onNewHour() override;
  void OnFrame() override;

 private:
  int LettersADay() const;
  void sendMessageToPlayer();

  int _today_send_mail_count = 0;
};

// Does not buy back what her own shop gave the player to sell.
class Fumeng : public Lovable<SimpleWorker> {
 public:
  int CheckLoveItem(const std::shared_ptr<BegItem>& item) override;
};

// His story goes on whenever a friend comes to the car dealer's.
class FuXing : public Lovable<SimpleWorker> {
 public:
  void Init(Ref<PawnController> pawn) override;

 private:
  void OnPlayerEnterBalengScene();
};

// Has a fruit to spare now and then.
class Huang_Xiao_Tao : public Lovable<SimpleWorker> {
 public:
  static constexpr const char* give_fruit_item_list[] = {"xiang_jiao", "xi_gua", "ye_zi", "pin_guo",
                                                         "cheng_zi"};
  void Init(Ref<PawnController> pawn) override;
};

}  // namespace seaside
