#include "tasks/events/IngameTownActivityManager.h"

#include "characters/PawnManager.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/KeptText.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/TotalGameManager.h"
#include "core/save/ArchiveManager.h"
#include "core/time/G_Time.h"
#include "dialog/FateManager.h"
#include "dialog/ShowSystem.h"
#include "engine/base/Dates.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/time/Sequence.h"
#include "homes/HouseState.h"
#include "homes/festive/LanternRiddleConfigManager.h"
#include "homes/furniture/SII_Bed.h"
#include "items/bags/TBeg.h"
#include "platform/Platform.h"
#include "social/SocialManager.h"
#include "social/mail/MailManager.h"
#include "tables/ItemConfig.h"
#include "tasks/events/HiddenThings.h"
#include "tasks/events/TownActivityManager.h"
#include "ui/CommonUIUtils.h"
#include "world/BaseSceneManager.h"
#include "world/effects/FireWorkGenerator.h"
#include "world/objects/SceneItem.h"
#include "world/objects/SceneItemID.h"
#include "world/sky/WeatherManager.h"

#include <chrono>

namespace seaside {

namespace {

constexpr int kLostItemPlaces = 300;
constexpr int kSaturday = 5;
constexpr int kMarketOpens = 7, kMarketCloses = 11, kFireworkHour = 20, kRockets = 36;
constexpr int kMomWritesAt = 172799;  // game seconds: two days
constexpr int kDaysToMarriage = 3, kWeddingHour = 8;
constexpr int kFirstEggs = 5, kFirstWufus = 20;
constexpr const char* kBeach = "scene_lihuawan";
constexpr const char* kMayor = "高镇长";

Ref<PlayerState> Person(std::string_view nameId) {
  return PawnManager::instance->GetPlayerByPeopleNameId(nameId);
}

void MailFromMayor(const std::string& text) {
  MailManager::instance->AddMailToPlayer(MailManager::CreateMailFromNoPeople(kMayor, text));
}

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
  if (scene && scene->GetUniqueId() != kBeach)
    CommonUIUtils::AddQuickMsg("<color=yellow>新年烟花秀已经在梨花湾海滩开始了...</color>");
}

void Marry(const std::string& partner) { Social().SetLover(partner, Player()->PlayerNameId()); }

// Moves the couple to the player's home, if there is one.
void CarryHome(Ref<PlayerState> partner) {
  const Ref<HouseState> home = Player()->FirstLivingHouse();
  if (home && partner) {
    const ScenePosPair inside = home->housePos();
    for (const Ref<PlayerState>& who : {Player(), partner})
      BaseSceneManager::instance->DirectSetPawnSceneAndPos(who->Controller(), inside.pos, inside.scene_id);
    Player()->Controller()->SetTargetPos(Player()->Host().Position());
    partner->Controller()->SetTargetPos(partner->Host().Position() + Vec3(3, 0, 0));
    SII_Bed::BeginSleep();
  } else {
    CommonUIUtils::PlayBlackOut(1);
  }
}

}  // namespace

void IngameTownActivityManager::OnGameStart() {
  G_Time& time = Clock();
  time.monthUpdate.Add(this, [this] { onNewMonth(); });
  time.hourUpdate.Add(this, [this] { onNewHour(); });
  time.minuteUpdate.Add(this, [this] { PlayDueShow(); });
  time.dayUpdate.Add(this, [this] { onNewDay(); });
  Listen(MESSAGE_TYPE::PLAYER_SCENE_CHANGED,
         [this](const AH_Message&) { _hasComeToWedding = IsTodayMarriageDay(); });
  Listen(MESSAGE_TYPE::ON_SHOW_END, [this](const AH_Message& message) {
    if (message.Param<std::string>(0) == "plot_marriage") OnMarriageShowEnd();
  });
  ListenForDrops();
  _beg_lostItem = std::make_shared<TBeg>(nullptr, "beg_lostItem", kLostItemPlaces);
  StartSeasons();
  RefreshLaborDayTaskFromCloud(/*showQuickMsg=*/true);
}

void IngameTownActivityManager::Listen(const char* type, std::function<void(const AH_Message&)> hear) {
  _heard.push_back(type);
  Messages().AddListener(type, std::move(hear), kOwnerKey, this);
}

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
  if (time.Hour() == kMarketCloses) TownActivityManager::instance->RemoveTownActivity(market);
  if (time.Hour() == kFireworkHour && _playFireworkToday) PlayFireworks();
}

void IngameTownActivityManager::onNewDay() {
  if (Clock().WeekDay() >= kSaturday)
    _playFireworkToday =
        CanGrantNewYearEventItem() && InGameManager::instance->WeatherMgr().TWeather() != WeatherType::RAIN_;
  CountDownToMarriage();
  SendWelcomeMails();
}

void IngameTownActivityManager::onNewMonth() {
  float fees = 0;
  for (const Ref<HouseState>& house : BaseSceneManager::instance->AllHouseList()) {
    if (!house || house->owningPlayer != Player()) continue;
    fees += house->MonthElectricFee();
    house->_electricFeeDict.Clear();
  }
  const int bill = Truncate(fees);
  if (bill == 0) return;
  const int paid = std::clamp(Player()->_val_money.ThisValInt(), 0, bill);
  MailManager::instance->AddRegularMailToPlayer(MailManager::CreateMailFromNoPeople(
      "后海供电", paid == bill
                      ? KeptText("您名下房屋上月的电费共<color=red>{0}</color>元，已从您的账户扣除。", {bill})
                      : KeptText("您名下房屋上月的电费共<color=red>{0}</"
                                 "color>元。您的账户里只有{1}元，已经扣除，其余的就免了。",
                                 {bill, paid})));
  Player()->ChangeMoney(-static_cast<float>(bill));
}

void IngameTownActivityManager::PlayDueShow() {
  const Ref<BaseScene> here = BaseSceneManager::instance->GetMainPlayerScene();
  if (!here || !ShowSystem::instance->CanSurprisePlayer()) return;
  // Whoever has spent the night on the beach sleeps until the guests come.
  if (here->GetUniqueId() == kBeach && IsTodayMarriageDay() &&
      (_hasComeToWedding || Clock().Hour() >= kWeddingHour))
    return OnMarriageShow();
  if (here->GetUniqueId() != "scene_fengtanlu") return;
  if (Story().HasMark("has_send_houseplot_mail") && !Story().HasMark("plot_house_0_finished"))
    ShowSystem::instance->BeginShow("plot_house_0");
  else if (Story().HasMark("has_send_houseplot_mail_2") && !Story().HasMark("plot_house_1_finished"))
    ShowSystem::instance->BeginShow("plot_house_1");
}

// Weddings

void IngameTownActivityManager::BeginMarriage(const std::string& toPlayerNameId) {
  const Ref<PlayerState> partner = Person(toPlayerNameId);
  if (_isInMarriageLastDay || !partner) return;
  _marriagePlayerNameId = toPlayerNameId;
  _isInMarriageLastDay = true;
  _lastMarriageDay = kDaysToMarriage;
  CommonUIUtils::AddQuickMsg("<color=yellow>您收到了一封新的信件,赶紧去邮箱查收吧！</color>");
  PlaySound("level_up");
  MailFromMayor(
      KeptText("新婚快乐！按照传统，您和{0}的婚礼将于{1}"
               "天后在梨花湾海滩举行，请在当天尽早到达海滩哦，我会在现场和大家共同见证你们的爱情。",
               {partner->_people_name, _lastMarriageDay}));
}

// They are married after that day, even if the player missed the wedding.
void IngameTownActivityManager::CountDownToMarriage() {
  if (!_isInMarriageLastDay) return;
  if (--_lastMarriageDay < 0) {
    const std::string partner = std::exchange(_marriagePlayerNameId, "");
    _isInMarriageLastDay = false;
    if (Person(partner)->IsLover()) return;  // since the wedding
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
  if (!_isInMarriageLastDay || _lastMarriageDay != 0) return false;
  const Ref<PlayerState> partner = Person(_marriagePlayerNameId);
  return partner && !partner->IsLover();
}

void IngameTownActivityManager::OnMarriageShow() {
  const Ref<PlayerState> partner = Person(_marriagePlayerNameId);
  if (_marriageShowPartner || !partner || ShowSystem::instance->IsInShow()) return;
  constexpr const char *kSuit = "hun_li_xi_fu", *kDress = "hun_sha";
  partner->TempHideClothAndEquip(partner->Gender() ? kSuit : kDress);
  Player()->TempHideClothAndEquip(partner->Gender() && !Player()->Gender() ? kDress : kSuit);
  _marriageShowPartner = partner;
  ShowSystem::instance->BeginShow("plot_marriage");
}

void IngameTownActivityManager::OnMarriageShowEnd() {
  if (!_marriageShowPartner) return;
  Player()->TempShowClothAndRemoveTempEquip();
  _marriageShowPartner->TempShowClothAndRemoveTempEquip();
  Marry(_marriageShowPartner->PlayerNameId());
  CommonUIUtils::PlayBlackIn(2);
  Sequence().Wait(2.5f).Call(this, [this] { CarryHome(std::exchange(_marriageShowPartner, nullptr)); });
}

// Christmas and the New Year

bool IngameTownActivityManager::CanGrantChristmasEventItem() {
  return TotalGameManager::instance && TotalGameManager::instance->_is_chirstmas;
}

bool IngameTownActivityManager::CanGrantNewYearEventItem() {
  return TotalGameManager::instance && TotalGameManager::instance->_is_new_year;
}

void IngameTownActivityManager::StartSeasons() {
  _chirstmasEggs = std::make_shared<HiddenThings>(HiddenThings::ChirstmasEggs());
  _wufus = std::make_shared<HiddenThings>(HiddenThings::Wufus());
  if (CanGrantChristmasEventItem()) {
    _chirstmasEggs->Begin(kFirstEggs);
    FetchEggGifts();
  }
  if (CanGrantNewYearEventItem()) _wufus->Begin(kFirstWufus);
}

void IngameTownActivityManager::FetchEggGifts() {
  const auto keep = [this](const Answer<std::vector<CloudObject>>& answer) {
    for (const CloudObject& row : answer.value) {
      ItemCountPair gift{std::string(Trim(row.fields.Get("item_id", ""))), row.fields.Get("number", 0)};
      if (gift.Count > 0 && ItemConfig::GetData(gift.ItemId)) _allIEggGetItemList.push_back(std::move(gift));
    }
  };
  Platform::instance().cloudObjects->Query("chirstmas_egg_config", this, keep);
}

void IngameTownActivityManager::LoadSeasons(const Json& json) {
  _lastGetSockGiftDay = json.Get("last_get_sock_gift_day", _lastGetSockGiftDay);
  if (CanGrantChristmasEventItem())
    _chirstmasEggs->Resume(json, [] {
      CommonUIUtils::AddQuickMsg("<color=yellow>圣诞行者在城镇各处放置了彩蛋，赶紧去寻找吧！</color>", 5);
    });
  if (CanGrantNewYearEventItem())
    _wufus->Resume(json, [] {
      CommonUIUtils::AddQuickMsg(
          "<color=yellow>喜迎新春，五福降临！快去地图上找“德、康、寿、善、富”吧！</color>", 5);
      LanternRiddleConfigManager::ForceRefreshAllLanternRiddles();
      CommonUIUtils::AddQuickMsg("<color=yellow>灯谜已刷新，快去试试新题目吧！</color>", 5);
      ArchiveManager::instance->HourCache();
    });
}

void IngameTownActivityManager::RegenerateChirstmasEgg(int count) { _chirstmasEggs->Hide(count); }
void IngameTownActivityManager::RegenerateNewyearFuzi(int count) { _wufus->Hide(count); }
void IngameTownActivityManager::OnUseChirstmasEgg(Ref<SceneItem> egg) {
  _chirstmasEggs->Forget(&egg->Host());
}
void IngameTownActivityManager::OnUseWufu(Ref<SceneItem> wufu) { _wufus->Forget(&wufu->Host()); }

std::optional<IngameTownActivityManager::ItemCountPair> IngameTownActivityManager::GetRandomEgg() const {
  if (_allIEggGetItemList.empty()) return {};
  return Random::OneOf(_allIEggGetItemList);
}

std::optional<IngameTownActivityManager::ItemCountPair> IngameTownActivityManager::GetSockGift() {
  if (_lastGetSockGiftDay >= GetDay()) {
    CommonUIUtils::AddQuickMsg("今天已经领取过礼物啦，明天再来看看吧！");
    return {};
  }
  const auto gift = GetRandomEgg();
  if (gift) _lastGetSockGiftDay = GetDay();
  return gift;
}

int IngameTownActivityManager::GetDay() {
  using namespace std::chrono;
  const LocalDate today = ToLocalDate();
  return static_cast<int>(sys_days(year(today.year) / today.month / today.day).time_since_epoch().count());
}

// Saves

Json IngameTownActivityManager::ArchiveSave() {
  Json json = Json::MakeObject(
      {{"is_in_marriage_lastday", _isInMarriageLastDay}, {"last_marriage_day", _lastMarriageDay}});
  if (!_marriagePlayerNameId.empty()) json["marriage_player_name_id"] = _marriagePlayerNameId;
  SaveLostItems(json);
  _chirstmasEggs->Save(json);
  json["last_get_sock_gift_day"] = _lastGetSockGiftDay;
  _wufus->Save(json);
  return json;
}

void IngameTownActivityManager::ArchiveLoad(const Json& json) {
  const std::string partner = json.Get("marriage_player_name_id", "");
  _isInMarriageLastDay = json.Get("is_in_marriage_lastday", false) && !partner.empty() && Person(partner);
  _marriagePlayerNameId = _isInMarriageLastDay ? partner : "";
  _lastMarriageDay =
      _isInMarriageLastDay ? std::clamp(json.Get("last_marriage_day", 0), 0, kDaysToMarriage) : -1;
  LoadLostItems(json);
  LoadSeasons(json);
  Sequence().Wait(1).Call(this, [this] { RefreshLaborDayTaskFromCloud(/*showQuickMsg=*/true); });
}

}  // namespace seaside
