/*
 * Adds to the shared romance what single townspeople do on their own: letters, cut-scenes, a
 * present of fruit and a refusal to buy certain goods. The daily and hourly methods also call the
 * Lovable version, which keeps the lines and the romance going. The frame methods ask StoryShow
 * for the next chapter and start it only when a further condition of their own holds. The number
 * of letters sent today is saved with the game, so loading doesn't allow more of them.
 */
#include "social/roles/Sweethearts.h"

#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/time/DurationEffectManager.h"
#include "dialog/DialogContentManager.h"
#include "dialog/FateManager.h"
#include "engine/base/Random.h"
#include "items/Giving.h"
#include "items/bags/BegItem.h"
#include "social/PlayerFetter.h"
#include "social/mail/MailManager.h"
#include "social/roles/StoryShow.h"
#include "tasks/PlayerTaskManager.h"
#include "ui/CommonUIUtils.h"
#include "world/BaseScene.h"
#include "world/BaseSceneManager.h"
#include "world/sky/WeatherManager.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(GuXinRan);
REGISTER_COMPONENT(Lini);
REGISTER_COMPONENT(Liyi);
REGISTER_COMPONENT(Sunyanfan);
REGISTER_COMPONENT(SunZhaoYun);
REGISTER_COMPONENT(Taofuyao);
REGISTER_COMPONENT(XiaoWan);
REGISTER_COMPONENT(DingWu);
REGISTER_COMPONENT(Fumeng);
REGISTER_COMPONENT(FuXing);
REGISTER_COMPONENT(Huang_Xiao_Tao);

constexpr int kDay = 86400;
constexpr const char* _naichaIdList[] = {"nai_cha", "bin_shuang_ning_ning", "hong_dou_bin_sha",
                                         "hong_cha_niang"};

// The order matters: the second chapter waits for the first, even at a friendship of 2100.
constexpr StoryShow kRainyBayAndLateStreet[] = {{"plot_dingwu_0", "scene_lihuawan", 17, 19, 900},
                                                {"plot_dingwu_1", "scene_main", 20, 23, 2100}};
constexpr float kLateStreetX = 14.26f, kLateStreetReach = 4;  // units from the beginning of the street
constexpr StoryShow kAtTheCarDealers[] = {{"plot_fuxing_0", "scene_chehang", 11, 18, 600},
                                          {"plot_fuxing_1", "scene_chehang", 11, 18, 1200},
                                          {"plot_fuxing_2", "scene_chehang", 11, 18, 1800},
                                          {"plot_fuxing_3", "scene_chehang", 11, 18, 2400}};

constexpr int kMostDraws = 30;  // for a letter that the player doesn't have yet

// Compares the whole text with the mails that are there now.
bool IsInMailbox(std::string_view text) {
  const MailManager& mails = *MailManager::instance;
  for (int i = 0; i < mails.GetMailCount(); ++i)
    if (mails.GetMail(i)->_content == text) return true;
  return false;
}

void SendMail(MailManager::Mail mail) { MailManager::instance->AddMailToPlayer(std::move(mail)); }

}  // namespace

// ---- Xiao Wan

void XiaoWan::OnNewDay() {
  Lovable::OnNewDay();
  if (Person()->IsLover()) return;
  WriteOwnMail();
  const int now = GameSeconds();
  // IsFirstTime comes last in these conditions, so it is asked only once the time has come and,
  // for the second mail, the player has a house.
  if (now >= 2 * kDay - 1 && Story().IsFirstTime("has_mom_mail")) SendMail(MailManager::CreateMothersMail());
  if (now >= kDay - 1 && Player()->GetHouseNum() > 0 && Story().IsFirstTime("has_akea_mail"))
    SendMail(MailManager::CreateAkeaWelcomeMail());
}

void XiaoWan::WriteOwnMail() const {
  if (Story().HasMark("mainplot_tobeach_finished") && Story().IsFirstTime("xiao_wan_first_mail")) {
    SendMail(MailManager::CreateMail("xiao_wan", "宝,起床了吗？起床之后来我奶茶店这里，和你说些事。"));
    // Returning here keeps the present of tea out of the morning on which the story begins.
    return PlayerTaskManager::OfPlayer()->AddTask("main_plot_01");
  }
  // Two draws must succeed: a manner value of 60 gives 0.6 * 0.5, a chance of 0.3. From 100
  // upwards it stays at one half. The cast keeps the division from rounding down to zero.
  const auto relation = Relation();
  if (relation && Random::Chance(Clamp01(static_cast<float>(relation->TotalMannerVal()) / 100)) &&
      Random::Real() > 0.5f)
    SendMail(MailManager::CreateMail("xiao_wan", "宝，醒了吗？这是我刚做的奶茶，尝尝味道如何!",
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
  // The limit is checked before the draw in each hour, so a day can end with fewer letters than
  // LettersADay allows.
  if (_today_send_mail_count < LettersADay() && Random::Chance(0.5f)) sendMessageToPlayer();
}

int DingWu::LettersADay() const {
  // This comes first, so a partner writes one letter a day even at a friendship of 1800 or more.
  if (Person()->IsLover()) return 1;
  return Friendly() >= 1800 ? 2 : Friendly() >= 900 ? 1 : 0;
}

void DingWu::sendMessageToPlayer() {
  const DialogContent* line = nullptr;
  // Draws again while the letter is already in the mailbox. After 30 draws the last one is sent
  // even if it is a duplicate, so the loop ends when there are few texts.
  for (int draw = 0; draw == 0 || (draw < kMostDraws && line && IsInMailbox(line->content)); ++draw)
    line = DialogContentManager::Instance().GetRandomDialogContentByScene("thoughts", NameId());
  // Without a line nothing is counted, and a later hour can try again.
  if (!line) return;
  SendMail(MailManager::CreateMail(NameId(), line->content));
  ++_today_send_mail_count;
}

void DingWu::OnFrame() {
  const StoryShow* next = StoryShow::NextOf(kRainyBayAndLateStreet, *this);
  if (!next) return;
  // The scene exists here, because NextOf returns a chapter only if the player is in its scene.
  // Subtracting the scene's position makes x a distance from the beginning of the street.
  const float x =
      Player()->Host().Position().x - BaseSceneManager::instance->GetMainPlayerScene()->WorldPos().x;
  // NextOf returns a pointer into the array, so comparing it with the array's start recognises the
  // first chapter.
  const bool isRainyBay = next == kRainyBayAndLateStreet;
  // The first chapter needs rain. The second needs the player between 10.26 and 18.26 on the
  // street.
  if (isRainyBay ? InGameManager::instance->WeatherMgr().TWeather() == WeatherType::RAIN_
                 : std::abs(x - kLateStreetX) < kLateStreetReach)
    next->Begin();
}

Json DingWu::ArchiveSave() {
  Json json = Lovable::ArchiveSave();
  json["letters_today"] = _today_send_mail_count;
  return json;
}

void DingWu::ArchiveLoad(const Json& json) {
  Lovable::ArchiveLoad(json);
  // A save without this value counts as a day without letters.
  _today_send_mail_count = json.Get("letters_today", 0);
}

// ---- The others

int Fumeng::CheckLoveItem(const std::shared_ptr<BegItem>& item) {
  // The tag is tested before her own tastes, so it decides even for goods that she would love or
  // that are spoiled.
  return item->CheckHasTag("mlr_promotion") ? kSellsIt : Lovable::CheckLoveItem(item);
}

void FuXing::Init(Ref<PawnController> pawn) {
  Messages().AddListener(
      MESSAGE_TYPE::PLAYER_SCENE_CHANGED, [this](const AH_Message&) { _hasVisitor = true; }, "fu_xing", this);
  Lovable::Init(pawn);
}

void FuXing::OnFrame() {
  if (!_hasVisitor) return;
  const StoryShow* next = StoryShow::NextOf(kAtTheCarDealers, *this);
  if (!next) return;
  // One change of scene allows one chapter. With a friendship of 2400 the next would otherwise be
  // due as soon as this one is marked as played.
  _hasVisitor = false;
  next->Begin();
}

void Huang_Xiao_Tao::Init(Ref<PawnController> pawn) {
  Lovable::Init(pawn);
  // OnOwnTrigger compares the speaker's name, so the same trigger from somebody else gives no
  // fruit.
  OnOwnTrigger("give_fruit", "Huang_Xiao_Tao",
               [] { Give(Random::OneOf(give_fruit_item_list), 1, /*isRightDownPop=*/true); });
}

}  // namespace seaside
