#pragma once
#include "economy/stalls/StallSaler.h"
#include "social/roles/BusDriverWorker.h"
#include "social/roles/DeleveryMan.h"
#include "social/roles/Romance.h"
#include "social/roles/SimpleWorker.h"

// The townspeople whom the player can marry. Their romance scripts contain most of the differences.
namespace seaside {

class GuXinRan : public Lovable<SimpleWorker> {};
class Lini : public Lovable<SimpleWorker> {};
class Liyi : public Lovable<SimpleWorker> {};
class Sunyanfan : public Lovable<SimpleWorker> {};
class SunZhaoYun : public Lovable<BusDriverWorker> {};
class Taofuyao : public Lovable<StallSaler> {};

// The old friend who invited the player to the town. The first mails of a new game are sent in her mornings.
class XiaoWan : public Lovable<SimpleWorker> {
 public:
  void OnNewDay() override;

 private:
  void WriteOwnMail() const;
};

// The courier who writes down his thoughts between two orders.
class DingWu : public Lovable<DeleveryMan> {
 public:
  void OnNewDay() override;
  void onNewHour() override;
  void OnFrame() override;
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  int LettersADay() const;
  void sendMessageToPlayer();

  int _today_send_mail_count = 0;
};

// Doesn't buy goods back that her own shop gave the player to sell.
class Fumeng : public Lovable<SimpleWorker> {
 public:
  int CheckLoveItem(const std::shared_ptr<BegItem>& item) override;
};

// His story continues with each visit of a friend to the car dealer's.
class FuXing : public Lovable<SimpleWorker> {
 public:
  void Init(Ref<PawnController> pawn) override;
  void OnFrame() override;

 private:
  bool _hasVisitor = false;  // who hasn't seen the next part yet
};

// Sometimes gives the player a fruit.
class Huang_Xiao_Tao : public Lovable<SimpleWorker> {
 public:
  static constexpr const char* give_fruit_item_list[] = {"xiang_jiao", "xi_gua", "ye_zi", "pin_guo",
                                                         "cheng_zi"};
  void Init(Ref<PawnController> pawn) override;
};

}  // namespace seaside
