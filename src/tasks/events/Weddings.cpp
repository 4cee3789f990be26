// The part of IngameTownActivityManager that marries the player.
#include "ai/PeopleStateGoalAgent.h"
#include "characters/PawnManager.h"
#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/KeptText.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/audio/BGMManager.h"
#include "core/time/G_Time.h"
#include "dialog/ShowSystem.h"
#include "engine/time/Sequence.h"
#include "homes/HouseState.h"
#include "homes/furniture/SII_Bed.h"
#include "player/PlayerController.h"
#include "social/SocialManager.h"
#include "social/mail/MailManager.h"
#include "tasks/events/IngameTownActivityManager.h"
#include "ui/CommonUIUtils.h"
#include "world/BaseScene.h"
#include "world/BaseSceneManager.h"

namespace seaside {

namespace {

constexpr int kDaysToMarriage = 3, kWeddingHour = 8;
constexpr const char *kMayor = "高镇长", *kWeddingPlace = "scene_lihuawan";

Ref<PlayerState> Person(std::string_view nameId) {
  return PawnManager::instance->GetPlayerByPeopleNameId(nameId);
}

void MailFromMayor(const std::string& text) {
  MailManager::instance->AddMailToPlayer(MailManager::CreateMailFromNoPeople(kMayor, text));
}

// After the answer and the kiss.
void TellOfLetter() {
  // While the input is locked, the function calls itself again every 0.1 seconds, so the message
  // and the sound wait until the player is free.
  if (Hero().LockPlayerInput()) return void(Sequence().Wait(0.1f).Call(&Hero(), TellOfLetter));
  CommonUIUtils::AddQuickMsg("<color=yellow>您收到了一封新的信件,赶紧去邮箱查收吧！</color>");
  PlaySound("level_up");
}

// The partner lives with the player from this hour on.
void Marry(const std::string& partner) {
  Social().SetLover(partner, Player()->PlayerNameId());
  if (const Ref<PeopleStateGoalAgent> day = Person(partner)->Host().Get<PeopleStateGoalAgent>())
    day->ReInitStateGoal();
}

void PlayWeddingTune() {
  BGMManager::instance->SetIsInHideBgmMusic(false);
  BGMManager::instance->playBGM("wedding");
}

// Moves the couple to the player's home, if there is one. The tune goes on through the long black night.
void CarryHome(Ref<PlayerState> partner) {
  const Ref<HouseState> home = Player()->FirstLivingHouse();
  if (home && partner) {
    const ScenePosPair inside = home->housePos();
    for (const Ref<PlayerState>& who : {Player(), partner})
      BaseSceneManager::instance->DirectSetPawnSceneAndPos(who->Controller(), inside.pos, inside.scene_id);
    // The targets are taken from the positions after the move. The player's target is the place
    // they stand on, so an earlier target can't draw them away; the partner's is 3 units along x,
    // so the two don't share a spot.
    Player()->Controller()->SetTargetPos(Player()->Host().Position());
    partner->Controller()->SetTargetPos(partner->Host().Position() + Vec3(3, 0, 0));
    SII_Bed::BeginSleep();
    // Asked for a second time, after the change of scene and the start of sleep, so that the
    // wedding tune is the last one requested.
    PlayWeddingTune();
  } else {
    // Without a home or a partner nobody is moved and no sleep begins.
    CommonUIUtils::PlayBlackOut(1);
  }
}

}  // namespace

void IngameTownActivityManager::ListenForWedding() {
  // Any change of scene on the wedding day sets this, not just one to the beach, and a change on
  // another day clears it. Someone who was on the beach before midnight has made no such change,
  // so for them IsWeddingDue() waits for kWeddingHour.
  Listen(MESSAGE_TYPE::PLAYER_SCENE_CHANGED,
         [this](const AH_Message&) { _hasComeToWedding = IsTodayMarriageDay(); });
  Listen(MESSAGE_TYPE::ON_SHOW_END, [this](const AH_Message& message) {
    if (message.Param<std::string>(0) == "plot_marriage") OnMarriageShowEnd();
  });
}

void IngameTownActivityManager::BeginMarriage(const std::string& toPlayerNameId) {
  const Ref<PlayerState> partner = Person(toPlayerNameId);
  // A second engagement is refused while one is running, so the first partner and the count stay
  // as they are.
  if (_isInMarriageLastDay || !partner) return;
  _marriagePlayerNameId = toPlayerNameId;
  _isInMarriageLastDay = true;
  // Each midnight takes one off: 3, 2, 1, 0. The wedding is on the day when it is 0.
  _lastMarriageDay = kDaysToMarriage;
  TellOfLetter();
  MailFromMayor(
      KeptText("新婚快乐！按照传统，您和{0}的婚礼将于{1}"
               "天后在梨花湾海滩举行，请在当天尽早到达海滩哦，我会在现场和大家共同见证你们的爱情。",
               {partner->_people_name, _lastMarriageDay}));
}

// Hands out the partner's id while clearing it. Callers must use the returned id, since the member
// is empty afterwards.
std::string IngameTownActivityManager::EndEngagement() {
  _isInMarriageLastDay = false;
  _lastMarriageDay = -1;
  return std::exchange(_marriagePlayerNameId, "");
}

// They are married after that day, even if the player missed the wedding. At midnight it may be about to
// begin, or still go on.
void IngameTownActivityManager::CountDownToMarriage() {
  // On the wedding day the count is already 0. Counting on while the show runs or is due would
  // make it -1 and marry the couple as if the player had stayed away.
  if (!_isInMarriageLastDay || _marriageShowPartner || IsWeddingDue()) return;
  // From 1 to 0 the mail for the day goes out; from 0 to -1 the day has passed and they are
  // married without a show. From 3 to 2 or from 2 to 1 nothing is sent.
  if (--_lastMarriageDay < 0) {
    const std::string partner = EndEngagement();
    Marry(partner);
    MailFromMayor(
        KeptText("昨天大家在海滩上等了您一整天。按照传统，您和{0}还是成了夫妻，回家好好赔个不是吧。",
                 {Person(partner)->_people_name}));
  } else if (_lastMarriageDay == 0) {
    MailFromMayor(
        KeptText("新婚快乐！按照传统，您和{0}"
                 "的婚礼今日将在梨花湾海滩举行，请尽快到达海滩哦，我会在现场和大家共同见证你们的爱情。",
                 {Person(_marriagePlayerNameId)->_people_name}));
  }
}

bool IngameTownActivityManager::IsTodayMarriageDay() const {
  return _isInMarriageLastDay && _lastMarriageDay == 0;
}

// Whoever has spent the night on the beach sleeps until the guests come.
bool IngameTownActivityManager::IsWeddingDue() const {
  const Ref<BaseScene> here = BaseSceneManager::instance->GetMainPlayerScene();
  return IsTodayMarriageDay() && here && here->SceneId() == kWeddingPlace &&
         (_hasComeToWedding || Clock().Hour() >= kWeddingHour);
}

// Doesn't check the day or the place; that is left to IsWeddingDue(). The partner is kept in
// _marriageShowPartner until CarryHome() takes it, which stops a second start and outlasts the id
// that EndEngagement() clears.
void IngameTownActivityManager::OnMarriageShow() {
  const Ref<PlayerState> partner = Person(_marriagePlayerNameId);
  if (_marriageShowPartner || !partner || ShowSystem::instance->IsInShow()) return;
  _marriageShowPartner = partner;
  ShowSystem::instance->BeginShow("plot_marriage");
  // Now, since whoever comes out of a bath or a bed for it gets dressed.
  constexpr const char *kSuit = "hun_li_xi_fu", *kDress = "hun_sha";
  partner->TempHideClothAndEquip(partner->Gender() ? kSuit : kDress);
  // There is one dress and one suit, whoever wears which, unless Gender() is true for both; then
  // both wear suits.
  Player()->TempHideClothAndEquip(partner->Gender() && !Player()->Gender() ? kDress : kSuit);
}

void IngameTownActivityManager::OnMarriageShowEnd() {
  if (!_marriageShowPartner) return;
  Player()->TempShowClothAndRemoveTempEquip();
  _marriageShowPartner->TempShowClothAndRemoveTempEquip();
  // The engagement ends before the pause below, so a midnight in between finds nothing left to
  // count down.
  Marry(EndEngagement());
  PlayWeddingTune();
  CommonUIUtils::PlayBlackIn(2);
  // The wait is a little longer than the 2 passed to PlayBlackIn, so the couple is moved after it.
  // The exchange clears the partner at the same moment.
  Sequence().Wait(2.5f).Call(this, [this] { CarryHome(std::exchange(_marriageShowPartner, nullptr)); });
}

void IngameTownActivityManager::SaveWedding(Json& json) const {
  json["is_in_marriage_lastday"] = _isInMarriageLastDay;
  json["last_marriage_day"] = _lastMarriageDay;
  if (!_marriagePlayerNameId.empty()) json["marriage_player_name_id"] = _marriagePlayerNameId;
}

void IngameTownActivityManager::LoadWedding(const Json& json) {
  // People must be loaded before this, since the partner is looked up here. If the partner is
  // missing or already the lover, the result is the same state that EndEngagement() leaves.
  const std::string partner = json.Get("marriage_player_name_id", "");
  // In old saves the wedding stayed planned until the midnight after it.
  _isInMarriageLastDay = json.Get("is_in_marriage_lastday", false) && !partner.empty() && Person(partner) &&
                         !Person(partner)->IsLover();
  _marriagePlayerNameId = _isInMarriageLastDay ? partner : "";
  // Keeps the count between 0 and 3 whatever the save says: 7 becomes 3, and a missing value
  // becomes 0, which means the wedding is today.
  _lastMarriageDay =
      _isInMarriageLastDay ? std::clamp(json.Get("last_marriage_day", 0), 0, kDaysToMarriage) : -1;
}

}  // namespace seaside
