/*
 * Runs the life of a farm animal on the game clock: each minute renews its mood, sleep and home,
 * and each hour adds growth and ticks the produce tasks of the present stage. Mood and satiety set
 * the growth ratio, which moves the day count, which in turn ends stages through SetThisCycle.
 * Mating puts the mother into the produce stage and gives her a birth task. Saving keeps the
 * stage, the tasks and the home, so that loading can replace what Init set up.
 */
#include "farm/animals/BreedAnimalPawn.h"

#include "ai/GoalAgent.h"
#include "core/CommonOption.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/KeptText.h"
#include "core/TotalGameManager.h"
#include "core/time/G_Time.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "farm/animals/AnimalFeeder.h"
#include "farm/animals/AnimalHouseItem.h"
#include "farm/animals/AutoGetMilkMachine.h"
#include "farm/animals/BreedAnimalManager.h"
#include "homes/HouseState.h"
#include "items/bags/TBeg.h"
#include "tables/AnimalHappyConfig.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"
#include "world/BaseScene.h"
#include "world/effects/DialogCloud.h"
#include "world/objects/CoinItem.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(BreedAnimalPawn);

using enum AnimalCycle;
// In game seconds, at 86400 a day: 21600 is six hours and 1036800 is twelve days.
constexpr int kInLoveSeconds = 21600, kLonelySeconds = 1036800;
constexpr float kMatingReach = 3, kFeederReach = 6;

float Distance(const Component& a, const Component& b) {
  return Length(Vec2(a.Host().Position() - b.Host().Position()));
}

std::string AnyOf(const std::vector<std::string>& words) {
  // Relies on Random::Int leaving out its upper bound. An empty list gives an empty text, so
  // nothing is drawn from it.
  return words.empty() ? "" : words[static_cast<size_t>(Random::Int(0, static_cast<int>(words.size())))];
}

std::string OneDecimal(float value) {
  // Rounds to the nearest tenth: 1.26 becomes 12.6, then 13.1, cut to 13 and shown as "1.3".
  // Negative values show as "0.0".
  const int tenths = Truncate(std::max(value, 0.f) * 10 + 0.5f);
  return Format("{0}.{1}", {tenths / 10, tenths % 10});
}

// Returns the nearest T in the animal's place for which `willDo` is true.
template <class T, class Test>
Ref<T> Nearest(const AnimalPawn& animal, Test willDo) {
  // Stays null if the animal has no scene or nothing passes the test. Of two at the same distance,
  // the first one found is kept.
  Ref<T> nearest;
  if (const Ref<BaseScene> scene = animal.Scene())
    for (const Ref<T>& one : scene->Host().AllBelow<T>())
      if (willDo(*one) && (!nearest || Distance(*one, animal) < Distance(*nearest, animal))) nearest = one;
  return nearest;
}

}  // namespace

void BreedAnimalPawn::Init() {
  AnimalPawn::Init();
  // Suits compares varieties, so an animal without one takes its item id and can mate with others
  // of the same item.
  if (_variety.empty()) _variety = ReleventItemId();
  AddProduceTask(std::make_shared<DischargeTask>(_dischargeHour));
  AddProduceTask(std::make_shared<DeadTask>(static_cast<float>(_deadNeedHour)));
  ChooseName();
}

// Draws names until no neighbour in the scene has the same one. If all 30 draws are taken, the
// last one stays, so a name can occur twice.
void BreedAnimalPawn::ChooseName() {
  constexpr int kTries = 30;  // a crowded place can run out of names
  const GameDataAssetConfigFile& words = TotalGameManager::instance->GamedataAssetConfigFile();
  const auto& first = IsMale() ? words._animalNameSecondWord_male : words._animalNameSecondWord_female;
  const auto& second = IsMale() ? words._animalNameThirdWord_male : words._animalNameThirdWord_female;
  const std::vector<Ref<BreedAnimalPawn>> neighbours =
      Scene() ? Scene()->Host().AllBelow<BreedAnimalPawn>() : std::vector<Ref<BreedAnimalPawn>>();
  const auto isTaken = [this](const Ref<BreedAnimalPawn>& other) {
    // The list of neighbours can contain this animal, which must not block its own name.
    return other.Get() != this && other->_animalName == _animalName;
  };
  for (int i = 0; i < kTries; ++i) {
    _animalName = KeptText("{0}{1}{2}", {_varietyTextName, AnyOf(first), AnyOf(second)});
    if (std::ranges::none_of(neighbours, isTaken)) return;
  }
}

void BreedAnimalPawn::OnGenerateBody() {
  AnimalPawn::OnGenerateBody();
  UpdateBodyPos();
}

void BreedAnimalPawn::OnFrame() {
  AnimalPawn::OnFrame();
  // The goal agent is ticked here only while the animal itself isn't showing. Walk is added only
  // if its scene isn't showing either.
  if (SelfIsShow() || IsDead() || !TGoalAgent()) return;
  TGoalAgent()->Tick(Time::instance().Frame());
  if (!OwningSceneIsShow()) Walk(Time::instance().Frame());
}

// Its life

void BreedAnimalPawn::SetThisCycle(AnimalCycle cycle) {
  // The exchange stores the new stage and compares the old one: setting the same stage again keeps
  // the day count and the tasks.
  if (std::exchange(_thisCycle, cycle) == cycle) return;
  _dayCountInThisCycle = 0;
  // Tasks are only marked here, because a change of stage can happen while OnNewHour is still
  // going through them; it erases the marked ones afterwards. The marking comes before
  // OnCycleUpdate, so tasks added there aren't touched by it.
  for (const auto& task : _allProduceTaskList) task->_needBeRemoved = !task->RunsIn(cycle);
  OnCycleUpdate();
}

void BreedAnimalPawn::SetDayCountInThisCycle(float days) {
  _dayCountInThisCycle = days;
  // With the default of 5 days, exactly 5 stays in recovery and 5.1 ends it. SetThisCycle puts the
  // count back to 0, so surplus days aren't carried over, and the next line then returns because
  // the animal is no child.
  if (_thisCycle == AFTER_PRODUCE_ && days > static_cast<float>(_afterDayCount)) SetThisCycle(MATURE_);
  if (_thisCycle != CHILD_ || days <= static_cast<float>(_matureDayCount)) return;
  SetThisCycle(MATURE_);
  SetIsMature(true);
}

float BreedAnimalPawn::GrowthRatio() const {
  // Both factors run from 0.5 to 1.5. Mood 0 and satiety 0.5 give 1 * 1 = 1, the normal pace; mood
  // 20 and full satiety give 1.5 * 1.5 = 2.25.
  return (Clamp01((static_cast<float>(_happy_val) + 20) / 40) + 0.5f) * (Clamp01(Satiety()) + 0.5f);
}

void BreedAnimalPawn::AddProduceTask(std::shared_ptr<ProduceTask> task) {
  if (GetProduceTask(task->Id())) return Log::Warning("already has task" + task->Id());
  // The task gets its owner only once it is accepted; a duplicate is dropped before this.
  task->_ownerPawn = this;
  _allProduceTaskList.push_back(std::move(task));
}

std::shared_ptr<ProduceTask> BreedAnimalPawn::GetProduceTask(std::string_view id) const {
  for (const auto& task : _allProduceTaskList)
    if (task->Id() == id) return task;
  return nullptr;
}

void BreedAnimalPawn::OnNewDay() {
  AnimalPawn::OnNewDay();
  _starVal += GrowthRatio();
}

void BreedAnimalPawn::OnNewHour() {
  // At ratio 1, 24 calls make one day. Growth comes before the tasks, so a stage that ends now
  // already decides which of them are ticked.
  SetDayCountInThisCycle(_dayCountInThisCycle + GrowthRatio() / 24);
  PassHour();
  // A copy, since a tick that changes the stage can add tasks to the list and would upset the
  // iteration. Tasks added meanwhile get their first tick in the next hour.
  const auto tasks = _allProduceTaskList;
  // Newest first. The stage is asked again for each task, because an earlier tick may have changed
  // it.
  for (auto task = tasks.rbegin(); task != tasks.rend(); ++task)
    if ((*task)->RunsIn(_thisCycle)) (*task)->Tick(1);
  std::erase_if(_allProduceTaskList, [](const auto& task) { return task->_needBeRemoved; });
  if (TGoalAgent()) TGoalAgent()->TickChangeBigGoal();
}

void BreedAnimalPawn::UpdateMood() {
  _happy_val = 0;
  // The sum is rebuilt from zero, so a reason stops counting as soon as it no longer holds. Each
  // key needs a row in AnimalHappyConfig, as the result is used unchecked.
  for (const char* reason : MoodReasons()) _happy_val += AnimalHappyConfig::GetData(reason)->Value;
}

void BreedAnimalPawn::OnNewMinute() {
  UpdateMood();
  FindAnimalHouse();
  const int hour = Clock().Hour();
  // With the defaults, animals fall asleep during hours 22 and 23 and wake during hours 7 to 15.
  // The even chance per minute spreads this out, so animals don't all change in the same minute.
  // In the other hours the state stays as it is.
  if (hour > _hourToSleep && !NeedSleep() && Random::Real() < 0.5f) SetNeedSleep(true);
  if (hour <= 15 && hour > _hourToGetup && NeedSleep() && Random::Real() < 0.5f) SetNeedSleep(false);
}

std::vector<const char*> BreedAnimalPawn::MoodReasons() const {
  const Ref<HouseState> house = Host().GetAbove<HouseState>();
  // The reasons are tested separately, so several can hold at once: without a house above it and a
  // home of its own, an animal has both "no_home" and "bad_environment". The limit on animals is
  // passed only by more than MaxAnimalNumber, not by reaching it.
  const std::pair<const char*, bool> reasons[] = {
      {"no_home", !HasHome() && !house},
      {"hungry", IsHungry()},
      {"be_care", HasBeenCaress()},
      {"full", Satiety() > 0.7f},
      {"has_love", SecondsSinceMating() < kInLoveSeconds && _thisCycle != CHILD_},
      {"bad_environment", !house || house->GradeVal() < 0},
      {"lonely", _thisCycle == MATURE_ && SecondsSinceMating() > kLonelySeconds},
      {"too_much_animal",
       house && std::ssize(house->Host().AllBelow<BreedAnimalPawn>()) > house->MaxAnimalNumber()}};
  std::vector<const char*> holding;
  for (const auto& [key, holds] : reasons)
    if (holds) holding.push_back(key);
  return holding;
}

void BreedAnimalPawn::FindAnimalHouse() {
  if (HasHome() || !Scene()) return;
  // Takes the first free home that fits its type, not the nearest. Without one, OnNewMinute tries
  // again a minute later.
  for (const Ref<SII_AnimalHome>& home : Scene()->Host().AllBelow<SII_AnimalHome>())
    if (home->HasInit() && home->CheckHasAnimalType(TAnimalType()) && !home->OwningAnimal())
      return MoveInto(home);
}

void BreedAnimalPawn::MoveInto(Ref<SII_AnimalHome> home) {
  // Both sides of the link are set together. Callers check that the home has no owner yet, which
  // keeps it to one animal.
  _animalHome = home;
  home->SetOwningAnimal(this);
}

void BreedAnimalPawn::OnDead() {
  // Without this a repeated call would show the message and drop the remains again.
  if (IsDead()) return;
  AnimalPawn::OnDead();
  CommonUIUtils::AddQuickMsg(GText::GFormat("{0}饿了太久，没能撑过去", {AnimalName()}), 6);
  // The remains are the same kind of item as a living animal in the bag, with its full record;
  // only this mark tells them apart.
  const std::shared_ptr<BegItem> remains = AsItem();
  remains->_animal_is_dead = true;
  CoinItem::CreateCoinItem(remains, Host().Position(), 0.5f);
}

// Mating

int64_t BreedAnimalPawn::SecondsSinceMating() const { return GameSeconds() - _lastMatingTimeStamp; }

bool BreedAnimalPawn::IsReadyToMate() const {
  // The rest is two days. The stamp starts at -10000000, so an animal that has never mated is past
  // the rest from game second 0; for the same reason it counts as lonely once mature.
  return _thisCycle == MATURE_ && IsHappy() && SecondsSinceMating() > kMatingRest;
}

bool BreedAnimalPawn::Suits(const BreedAnimalPawn& mate) const {
  // Tests the readiness of the mate but not of this animal, which CanMakeLoveWithMatingAnimal
  // checks itself. The difference in sex also rules out the animal itself.
  return mate.IsMale() != IsMale() && mate._variety == _variety && mate.IsReadyToMate();
}

bool BreedAnimalPawn::UpdateFindingMatingAnimal() {
  // Cleared first, so a search that finds nobody doesn't leave the previous partner in place.
  _matingAnimal = nullptr;
  if (!Scene()) return false;
  std::vector<Ref<BreedAnimalPawn>> mates = Scene()->Host().AllBelow<BreedAnimalPawn>();
  std::erase_if(mates, [this](const Ref<BreedAnimalPawn>& mate) { return !Suits(*mate); });
  if (!mates.empty())
    _matingAnimal = mates[static_cast<size_t>(Random::Int(0, static_cast<int>(mates.size())))];
  return !mates.empty();
}

bool BreedAnimalPawn::CanMakeLoveWithMatingAnimal(bool ignoresDistance) const {
  // Everything is tested again, since the partner may have mated or lost its good mood after it
  // was chosen.
  return _matingAnimal && IsReadyToMate() && Suits(*_matingAnimal) &&
         (ignoresDistance || Distance(*this, *_matingAnimal) < kMatingReach);
}

void BreedAnimalPawn::MakeLoveWithMatingAnimal() {
  if (!CanMakeLoveWithMatingAnimal(/*ignoresDistance=*/false)) return;
  // The partner is cleared here, and both stamps are set below, so both animals begin their rest.
  BreedAnimalPawn& mate = *std::exchange(_matingAnimal, nullptr);
  for (BreedAnimalPawn* one : {this, &mate}) {
    one->_lastMatingTimeStamp = GameSeconds();
    one->ShowDialogCloud(DialogType::AIXIN_TWO_, "", 5);
    one->stopMovement();
  }
  BreedAnimalPawn &mother = IsMale() ? mate : *this, &father = IsMale() ? *this : mate;
  // Suits has ensured opposite sexes, so exactly one of the two is the mother. Her stage changes
  // first; that drops the marks of tasks fit for it and lets OnCycleUpdate add its own before the
  // birth task joins them.
  mother.SetThisCycle(PRODUCE_);
  mother.AddProduceTask(std::make_shared<GiveBirthTask>(mother._giveBirthHour, father.ReleventItemId()));
}

// Feeders and machines

bool BreedAnimalPawn::FindAnimalFeeder_Baoshi() {
  // The result is kept for CanAddBaoshi and EatBaoshi, which work on this feeder without searching
  // again.
  _animalFeeder = Nearest<AnimalFeeder>(*this, [this](const AnimalFeeder& feeder) {
    return feeder.CanFeedAnimal(TAnimalType()) && feeder.CanAddBaoshi();
  });
  return static_cast<bool>(_animalFeeder);
}

bool BreedAnimalPawn::CanAddBaoshi() const {
  return _animalFeeder && _animalFeeder->CanAddBaoshi() && Distance(*this, *_animalFeeder) < kFeederReach;
}

void BreedAnimalPawn::EatBaoshi() {
  // CanAddBaoshi makes sure that there is a feeder in reach with food in it, before FirstFood is
  // used unchecked.
  if (IsInEatting() || !CanAddBaoshi() || IsFull()) return;
  const std::shared_ptr<BegItem> food = _animalFeeder->FirstFood();
  OnEatFeed(*food);
  _animalFeeder->FeedBeg()->DeleteItem(food);
}

Ref<AutoGetMilkMachine> BreedAnimalPawn::FindAutoGetMilkMachine() const {
  return Nearest<AutoGetMilkMachine>(*this,
                                     [](const AutoGetMilkMachine& machine) { return machine.CanGetMilk(); });
}

// What the player is told, and may do

void BreedAnimalPawn::OnInteract() {
  if (!HasBeenCaress()) Caress();
  const auto feed = [this](const std::shared_ptr<BegItem>& food, int number) {
    if (EatFromBag(food, number)) ShowDialogCloud(DialogType::AIXIN_, "", 2);
  };
  const auto tellDetails = [this] {
    UpdateMood();  // so that it is the sum of the reasons listed below it
    Talk("common_dialog", GetDetailedDesc());
  };
  // `feed` is captured by value because the player can answer after OnInteract has returned and
  // its locals are gone.
  const auto offer = [this, feed] {
    if (Satiety() >= 1) return Talk("pet_isfull", "");
    ChooseFood(feed);
  };
  std::vector<CommonOption> answers{
      {"投喂", offer}, {"查看详情", tellDetails}, {"放入背包", [this] { PutIntoBeg(); }}};
  // Options of the derived class go after the fixed ones and before the last entry, which has no
  // action.
  for (CommonOption& answer : GetInteractSelections()) answers.push_back(std::move(answer));
  answers.emplace_back("返回", nullptr);
  Talk("confirm_place_animal", GetInteractDesc(), answers);
}

std::shared_ptr<BegItem> BreedAnimalPawn::AsItem() {
  auto item = std::make_shared<BegItem>(ReleventItemId());
  item->_jsdata_animal = ArchiveSave();
  // Maturity and sex are also put on the item itself; CreateAnimalByBegItem reads the sex there
  // before it loads the record.
  item->_animal_is_mature = IsMature();
  item->_isMale = IsMale();
  return item;
}

void BreedAnimalPawn::PutIntoBeg() {
  const std::shared_ptr<BegItem> item = AsItem();
  // _starVal gains the growth ratio each day. Below 25 gives one star, from 25 two (1 + 2 * 0.5),
  // and from 50 three.
  item->_starLevel = 1 + Truncate(2 * Clamp01(_starVal / 50));
  // The animal is removed only after the bag has taken the item, so a full bag doesn't lose it.
  if (!MainBag()->AddItem(item, -1, /*canFold=*/true)) return CommonUIUtils::AddQuickMsg("背包已满");
  BreedAnimalManager::RemoveAnimal(this);
}

std::string BreedAnimalPawn::GetCycleName() const {
  // Indexed by the number of the stage, so the order has to follow AnimalCycle.
  constexpr const char* kNames[] = {"幼年期", "成年期", "生产期", "产后恢复期"};
  return GText::GetLocalizeText(kNames[static_cast<int>(_thisCycle)]);
}

std::string BreedAnimalPawn::GetKindDesc() const {
  return GText::GFormat("品种: {0}\t",
                        {GText::GetLocalizeText(ItemConfig::GetData(ReleventItemId())->textName)}) +
         GText::GFormat("性别: {0}\t", {IsMale() ? "♂" : "♀"}) + GetCycleName();
}

std::string BreedAnimalPawn::GetInteractDesc() {
  // Hunger is tested first and hides the mood. Otherwise 0 to 9 counts as normal.
  const char* mood = IsHungry()       ? "{0}现在很饿"
                     : _happy_val > 9 ? "{0}看起来非常愉悦"
                     : _happy_val < 0 ? "{0}看起来不太开心"
                                      : "{0}看起来很正常";
  return GText::GFormat(mood, {AnimalName()}) + "\t" + GetKindDesc();
}

std::string BreedAnimalPawn::GetBaseDetailed() const {
  const float pace = GrowthRatio();
  std::string text =
      GetKindDesc() + "\t" +
      GText::GFormat("饱食度 : {0}/{1}\t", {_val_hungry.ThisValInt(), _val_hungry.MaxValInt()});
  text += GText::GFormat("当前成长速率: {0}({1}) ",
                         {OneDecimal(pace), GText::GetLocalizeText(pace > 1.2f   ? "高"
                                                                   : pace < 0.9f ? "低"
                                                                                 : "正常")});
  const auto daysUntil = [this](int days) {
    // Counts days at growth ratio 1: with 5 needed and 3.25 passed it shows "1.8". At ratio 2 they
    // pass in half the time.
    return OneDecimal(static_cast<float>(days) - _dayCountInThisCycle);
  };
  if (_thisCycle == AFTER_PRODUCE_)
    text += GText::GFormat("\t产后恢复期，距离完全恢复还需{0}个标准天", {daysUntil(_afterDayCount)});
  if (const auto birth = GetProduceTask("givebirth"); birth && _thisCycle == PRODUCE_)
    text += GText::GFormat("\t已怀孕，距离生产还需{0}个标准天", {OneDecimal(birth->LastHour() / 24)});
  if (_thisCycle == CHILD_) text += GText::GFormat("距离成年还需{0}个标准天", {daysUntil(_matureDayCount)});
  return text + "\t";
}

std::string BreedAnimalPawn::GetMoodDetailDesc() const {
  std::string text = GText::GFormat("心情值: {0}\n", {_happy_val}) + std::string(32, '-') + "\n";
  for (const char* reason : MoodReasons()) {
    const AnimalHappyConfig& row = *AnimalHappyConfig::GetData(reason);
    // A negative value brings its own minus sign, so only positive ones get a sign from the
    // pattern.
    text +=
        Format(row.Value > 0 ? "{0} +{1}\t" : "{0} {1}\t", {GText::GetLocalizeText(row.Content), row.Value});
  }
  return text;
}

// Saving

void BreedAnimalPawn::DescribeSave(SaveFields fields) {
  AnimalPawn::DescribeSave(fields);
  fields("happy_val", _happy_val);
  int cycle = static_cast<int>(_thisCycle);
  fields("this_cycle", cycle, 0, static_cast<int>(AFTER_PRODUCE_));
  // Set directly, not through SetThisCycle, which would reset the day count and add tasks; the
  // saved tasks come from "produce_list".
  _thisCycle = static_cast<AnimalCycle>(cycle);
  fields("day_in_this_cycle", _dayCountInThisCycle);
  fields("last_mating_time_stamp", _lastMatingTimeStamp);
  fields("star_val", _starVal);
}

Json BreedAnimalPawn::ArchiveSave() {
  Json record = AnimalPawn::ArchiveSave();
  // Written even when there are no tasks, because ArchiveLoad clears the present ones only if the
  // key exists.
  record["produce_list"] = Json::MakeArray();
  for (const auto& task : _allProduceTaskList) record["produce_list"].Push(task->ArchiveSave());
  if (_animalHome) record["animal_home"] = _animalHome->UUID();
  return record;
}

void BreedAnimalPawn::ArchiveLoad(const Json& json) {
  AnimalPawn::ArchiveLoad(json);
  // The tasks from Init have to go first, or AddProduceTask would refuse saved ones with the same
  // id. A record without the list keeps them.
  if (json.Has("produce_list")) _allProduceTaskList.clear();
  for (const Json& entry : json["produce_list"].Items()) {
    auto task = ProduceTask::CreateProduceTaskById(entry.Get("type_id", ""));
    task->ArchiveLoad(entry);
    AddProduceTask(std::move(task));
  }
  if (!json.Has("animal_home") || !Scene()) return;
  // The home is found again by its UUID. If it is gone or has an owner, the animal stays without
  // one until FindAnimalHouse finds another.
  for (const Ref<SII_AnimalHome>& home : Scene()->Host().AllBelow<SII_AnimalHome>())
    if (home->UUID() == json.Get("animal_home", 0) && !home->OwningAnimal()) return MoveInto(home);
}

void BreedAnimalPawn::Describe(Fields& fields) {
  AnimalPawn::Describe(fields);
  FIELDS(_variety, _varietyTextName, _dischargeHour, _dischargeObjId, _giveBirthHour);
  fields.Read("ThisCycle", [this] { return _thisCycle; });
  // Goes through the setter, so added days can end a stage just as hourly growth does.
  fields.Call("GrowDays",
              [this](const Json& days) { SetDayCountInThisCycle(_dayCountInThisCycle + days.AsFloat()); });
}

}  // namespace seaside
