#include "social/roles/Sweethearts.h"

#include "core/DurationEffectManager.h"
#include "core/MESSAGE_TYPE.h"
#include "dialog/DialogContentManager.h"
#include "items/BegItem.h"
#include "social/MailManager.h"
#include "social/Town.h"
#include "social/roles/StoryShow.h"
#include "tasks/PlayerTaskManager.h"
#include "ui/CommonUIUtils.h"
#include "world/BaseScene.h"
#include "world/BaseSceneManager.h"
#include "world/WeatherManager.h"

namespace seaside {

namespace {

const ComponentType types[] = {ComponentType::Of<GuXinRan>("GuXinRan"),
                               ComponentType::Of<Lini>("Lini"),
                               ComponentType::Of<Liyi>("Liyi"),
                               ComponentType::Of<Sunyanfan>("Sunyanfan"),
                               ComponentType::Of<SunZhaoYun>("SunZhaoYun"),
                               ComponentType::Of<Taofuyao>("Taofuyao"),
                               ComponentType::Of<XiaoWan>("XiaoWan"),
                               ComponentType::Of<DingWu>("DingWu"),
                               ComponentType::Of<Fumeng>("Fumeng"),
                               ComponentType::Of<FuXing>("FuXing"),
                               ComponentType::Of<Huang_Xiao_Tao>("Huang_Xiao_Tao")};

constexpr int kDay = 86400;
constexpr const char* _naichaIdList[] = {"nai_cha", "bin_shuang_ning_ning", "hong_dou_bin_sha",
                                         "hong_cha_niang"};
constexpr const char* kMothersLetter =
    "你这个孩子说也不说一声就直接辞职了,我还是听你爸说才知道的。算了算了,既然你已经这么大了妈也就不管什么了,"
    "希望你在那边能好好生活,按时吃饭按时睡觉知道吗？平时别老吃肉,"
    "多吃点水果。我看你这孩子平时也没什么存钱的习惯，手头应该也没什么钱吧,我这先给你一点钱,"
    "在那边别舍不得花钱,别委屈自己知道吗?\n好了暂时就先这样吧,常联系!最后妈妈祝你能早日过上自己想要的生活。";
constexpr const char* kFurnitureLetter =
    "祝贺您乔迁新居,AKEA家具诚挚的邀请您来挑选心仪的家具。家具桌椅、家用电器、烹饪厨具应有尽有,"
    "价格实惠。AKEA地址位于风潭路Zoviz公交站旁，可乘坐公交车直接到达\nAKEA,为后海带来更有品质的生活。";
constexpr int kPocketMoney = 600;

constexpr StoryShow kRainyBay{"plot_dingwu_0", "scene_lihuawan", 17, 19, 900};
constexpr StoryShow kLateStreet{"plot_dingwu_1", "scene_main", 20, 23, 2100};
constexpr float kLateStreetX = 14.26f, kLateStreetReach = 4;  // from the street's beginning
constexpr StoryShow kAtTheCarDealers[] = {{"plot_fuxing_0", "scene_chehang", 11, 18, 600},
                                          {"plot_fuxing_1", "scene_chehang", 11, 18, 1200},
                                          {"plot_fuxing_2", "scene_chehang", 11, 18, 1800},
                                          {"plot_fuxing_3", "scene_chehang", 11, 18, 2400}};

void Send(MailManager::Mail mail) { MailManager::instance->AddMailToPlayer(std::move(mail)); }

}  // namespace

// ---- Xiao Wan

void XiaoWan::OnNewDay() {
  Lovable::OnNewDay();
  if (Person()->IsLover()) return;
  WriteOwnMail();
  const int now = Clock().SecondTimeStamp();
  if (now >= 2 * kDay - 1 && town::IsFirstTime("has_mom_mail")) {
    const auto money = std::make_shared<BegItem>("xian_jin");
    money->_add_intval = kPocketMoney;
    Send(MailManager::CreateMailFromNoPeople("妈妈", kMothersLetter, {money}));
  }
  if (now >= kDay - 1 && Player()->GetHouseNum() > 0 && town::IsFirstTime("has_akea_mail"))
    Send(MailManager::CreateMailFromNoPeople("AKEA", kFurnitureLetter));
}

void XiaoWan::WriteOwnMail() const {
  if (Story().HasMark("mainplot_tobeach_finished") && town::IsFirstTime("xiao_wan_first_mail")) {
    Send(MailManager::CreateMail("xiao_wan", "宝,起床了吗？起床之后来我奶茶店这里，和你说些事。"));
    return PlayerTaskManager::OfPlayer()->AddTask("main_plot_01");
  }
  const auto relation = Relation();
  if (relation && Random::Chance(Clamp01(static_cast<float>(relation->TotalMannerVal()) / 100)) &&
      Random::Real() > 0.5f)
    Send(MailManager::CreateMail("xiao_wan", "宝，醒了吗？这是我刚做的奶茶，尝尝味道如何!",
                                 {std::make_shared<BegItem>(Random::OneOf(_naichaIdList))}));
}

// ---- Ding Wu

void DingWu::OnNewDay() {
  _today_send_mail_count = 0;
  Lovable::OnNewDay();
}

void DingWu::onNewHour() {
  Lovable::onNewHour();
  if (!Running() || InGameManager::instance->DurationEffectMgr().IsInWork()) return;
  if (_today_send_mail_count < LettersADay() && Random::Chance(0.5f)) sendMessageToPlayer();
}

int DingWu::LettersADay() const {
  if (Person()->IsLover()) return 1;
  return Friendly() >= 1800 ? 2 : Friendly() >= 900 ? 1 : 0;
}

void DingWu::sendMessageToPlayer() {
  const DialogContent* line =
      DialogContentManager::Instance().GetRandomDialogContentByScene("thoughts", NameId());
  if (!line) return;
  Send(MailManager::CreateMail(NameId(), line->content));
  ++_today_send_mail_count;
}

void DingWu::OnFrame() {
  if (kRainyBay.IsDue(*this) && InGameManager::instance->WeatherMgr().TWeather() == WeatherType::RAIN_)
    return kRainyBay.Begin();
  if (!kLateStreet.IsDue(*this)) return;
  const float x =
      Player()->Host().Position().x - BaseSceneManager::instance->GetMainPlayerScene()->WorldPos().x;
  if (std::abs(x - kLateStreetX) < kLateStreetReach) kLateStreet.Begin();
}

// ---- The others

int Fumeng::CheckLoveItem(const std::shared_ptr<BegItem>& item) {
  return item->CheckHasTag("mlr_promotion") ? kSellsIt : Lovable::CheckLoveItem(item);
}

void FuXing::Init(Ref<PawnController> pawn) {
  Messages().AddListener(
      MESSAGE_TYPE::PLAYER_SCENE_CHANGED, [this](const AH_Message&) { OnPlayerEnterBalengScene(); },
      "OnPlayerEnterBalengScene", this);
  Lovable::Init(pawn);
}

void FuXing::OnPlayerEnterBalengScene() {
  for (const StoryShow& show : kAtTheCarDealers)
    if (show.IsDue(*this)) return show.Begin();
}

void Huang_Xiao_Tao::Init(Ref<PawnController> pawn) {
  Lovable::Init(pawn);
  OnOwnTrigger("give_fruit", "Huang_Xiao_Tao", [] {
    CommonUIUtils::AddItemToPlayer(std::make_shared<BegItem>(Random::OneOf(give_fruit_item_list)), true);
  });
}

}  // namespace seaside
