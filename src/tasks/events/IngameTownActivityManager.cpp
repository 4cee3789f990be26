/*
 * Ties the town's calendar to the game clock and gathers the manager's parts into one save.
 * OnGameStart subscribes to the clock and creates the seasonal collections that ArchiveLoad needs,
 * so it has to run first. From then on hour updates run the market and the fireworks, day updates
 * handle the wedding countdown and the mails, and minute updates begin a show when the player is
 * free. OnGameEnd takes the subscriptions back.
 */
#include "tasks/events/IngameTownActivityManager.h"

#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/MessageDispatcher.h"
#include "core/time/G_Time.h"
#include "dialog/FateManager.h"
#include "dialog/ShowSystem.h"
#include "engine/time/Sequence.h"
#include "items/bags/TBeg.h"
#include "social/mail/MailManager.h"
#include "tasks/events/HiddenThings.h"
#include "tasks/events/TownActivityManager.h"
#include "ui/CommonUIUtils.h"
#include "world/BaseSceneManager.h"
#include "world/effects/FireWorkGenerator.h"
#include "world/objects/SceneItemID.h"
#include "world/sky/WeatherManager.h"

namespace seaside {

namespace {

constexpr int kLostItemPlaces = 300;
// Days of the week count from 0 for Monday, so a test for kSaturday or more covers 5 and 6.
constexpr int kSaturday = 5;
constexpr int kMarketOpens = 7, kMarketCloses = 11, kFireworkHour = 20, kRockets = 36;
// 2 x 86400 - 1, one second short of two full days.
constexpr int kMomWritesAt = 172799;  // game seconds: two days
constexpr const char* kBeach = "scene_lihuawan";

// The marks in the story keep each mail from being sent twice. As onNewDay is the caller, the
// second mail needs the new day to come while the clock shows hour 5.
void SendWelcomeMails() {
  const G_Time& time = Clock();
  if (time.SecondTimeStamp() >= kMomWritesAt && !Story().HasMark("has_mom_mail")) {
    MailManager::instance->AddMailToPlayer(MailManager::CreateMothersMail());
    Story().AddMark("has_mom_mail");
  }
  if (time.Hour() == 5 && Player()->GetHouseNum() > 0 && !Story().HasMark("has_akea_mail")) {
    MailManager::instance->AddMailToPlayer(MailManager::CreateAkeaWelcomeMail());
    Story().AddMark("has_akea_mail");
  }
}

void PlayFireworks() {
  const Ref<SceneItemID> spot = BaseSceneManager::instance->GetSceneItemID("firework_lihuawan");
  const Ref<FireWorkGenerator> generator = spot ? spot->Host().Get<FireWorkGenerator>() : nullptr;
  if (!generator) return;
  generator->PlayRandom(kRockets);
  const Ref<BaseScene> scene = BaseSceneManager::instance->GetMainPlayerScene();
  // Players who are at the beach already see the show, so only those elsewhere get the message.
  if (scene && scene->GetUniqueId() != kBeach)
    CommonUIUtils::AddQuickMsg("<color=yellow>新年烟花秀已经在梨花湾海滩开始了...</color>");
}

}  // namespace

void IngameTownActivityManager::OnGameStart() {
  G_Time& time = Clock();
  time.monthUpdate.Add(this, [this] { onNewMonth(); });
  time.hourUpdate.Add(this, [this] { onNewHour(); });
  time.minuteUpdate.Add(this, [this] { PlayDueShow(); });
  time.dayUpdate.Add(this, [this] { onNewDay(); });
  ListenForWedding();
  ListenForDrops();
  _beg_lostItem = std::make_shared<TBeg>(nullptr, "beg_lostItem", kLostItemPlaces);
  StartSeasons();
  RefreshLaborDayTaskFromCloud(/*showQuickMsg=*/true);
}

void IngameTownActivityManager::Listen(const char* type, std::function<void(const AH_Message&)> hear) {
  // Only the pointer is kept for OnGameEnd, so the type must be a literal or live as long as the
  // manager.
  _heard.push_back(type);
  Messages().AddListener(type, std::move(hear), kOwnerKey, this);
}

// The loop has to name each clock event that OnGameStart subscribes to. The list of message types
// is emptied as it is read, so a second call removes no listener twice.
void IngameTownActivityManager::OnGameEnd() {
  G_Time& time = Clock();
  for (Event<>* event : {&time.monthUpdate, &time.hourUpdate, &time.dayUpdate, &time.minuteUpdate})
    event->RemoveAll(this);
  for (const char* type : std::exchange(_heard, {})) Messages().removeListener(type, kOwnerKey);
}

// The calendar

void IngameTownActivityManager::onNewHour() {
  const G_Time& time = Clock();
  // The two names are swapped, but the townspeople's schedules use them like this.
  const char* market = time.WeekDay() < kSaturday ? "weekend_morning_market" : "daily_morning_market";
  if (time.Hour() == kMarketOpens) TownActivityManager::instance->AddTownActivity(market, "zao_shi");
  if (time.Hour() >= kMarketCloses)  // a cut-scene may have gone past that hour
    TownActivityManager::instance->RemoveTownActivity(market);
  if (time.Hour() == kFireworkHour && _playFireworkToday) PlayFireworks();
}

void IngameTownActivityManager::onNewDay() {
  if (Clock().WeekDay() >= kSaturday)
    _playFireworkToday =
        CanGrantNewYearEventItem() && InGameManager::instance->WeatherMgr().TWeather() != WeatherType::RAIN_;
  CountDownToMarriage();
  SendWelcomeMails();
}

void IngameTownActivityManager::PlayDueShow() {
  const Ref<BaseScene> here = BaseSceneManager::instance->GetMainPlayerScene();
  if (!here || !ShowSystem::instance->CanSurprisePlayer()) return;
  // The wedding goes first and returns, so that a story of the mayor's can't begin in the same
  // minute.
  if (IsWeddingDue()) return OnMarriageShow();
  if (here->GetUniqueId() == kBeach || here->GetUniqueId() == "scene_fengtanlu") PlayMayorsStory();
}

// Saves

Json IngameTownActivityManager::ArchiveSave() {
  // The parts write into the same object, so their keys must differ.
  Json json = Json::MakeObject();
  SaveWedding(json);
  SaveLostItems(json);
  SaveSeasons(json);
  return json;
}

void IngameTownActivityManager::ArchiveLoad(const Json& json) {
  LoadWedding(json);
  LoadLostItems(json);
  LoadSeasons(json);
  // Comes after LoadSeasons, which reads the flag. The hour update for 20 o'clock is already past
  // in such a save: one made at 20:30 starts the show here, one made at 21:10 doesn't.
  if (_playFireworkToday && Clock().Hour() == kFireworkHour) Sequence().Wait(1).Call(this, PlayFireworks);
  // Follows the request from OnGameStart. If both bring the same task on one day, the notice key
  // keeps the message from showing twice.
  Sequence().Wait(1).Call(this, [this] { RefreshLaborDayTaskFromCloud(/*showQuickMsg=*/true); });
}

}  // namespace seaside
