/*
 * Runs a talk with a townsperson from the click to the chosen option. OnSceneInteractItemSelected
 * first lets Refuses turn the player away, then walks the player up, and then opens one dialog: a
 * task to finish, a special one from the hook, or the normal talk with its menu. InitFunc fixes
 * what each option does, while GetInteractOptions decides at each opening which of them appear.
 * Gifts and sales continue through PickFromBag, which hands the chosen item to ConfirmGift or
 * OfferSale. The player's PlayerFetter about the person carries the daily limits between talks.
 */
#include "social/PeopleInteract.h"

#include "ai/AIController.h"
#include "characters/PawnActivity.h"
#include "characters/PawnManager.h"
#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "dialog/DialogContentManager.h"
#include "dialog/FateManager.h"
#include "dialog/FeatureDialogGroup.h"
#include "dialog/FeatureDialogManager.h"
#include "dialog/PawnDialogManager.h"
#include "dialog/PeopleDialogGenerator.h"
#include "dialog/Talk.h"
#include "economy/DeleveryManager.h"
#include "economy/JobTasks.h"
#include "economy/shops/Shop.h"
#include "economy/stalls/Traders.h"
#include "engine/scene/Fields.h"
#include "homes/HouseState.h"
#include "homes/furniture/SII_Bath.h"
#include "homes/furniture/SII_YaoYaoMa.h"
#include "player/PlayerController.h"
#include "social/SocialManager.h"
#include "social/roles/SimpleWorker.h"
#include "tasks/PlayerTaskManager.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/dialogs/SelectItemPanel.h"
#include "world/BaseScene.h"
#include "world/BaseSceneManager.h"
#include "world/Walls.h"

#include <cmath>

namespace seaside {

namespace {

REGISTER_COMPONENT(PeopleInteract);

constexpr float kTalkingDistance = 1, kEarshot = 1.3f, kCompany = 2;
constexpr float kWidth = 0.5f;      // the width of a person
constexpr float kElbowRoom = 0.7f;  // two people who stand closer hide each other's faces
constexpr int kMostSalesADay = 4, kSecondsBetweenSales = 3 * 3600;

// Returns the shop that the person keeps open now.
Shop* ShopOf(const PlayerState& person) {
  // A worker who is not running, or is not the main one, gives null. So does a work place that is
  // not a Shop, because the cast fails, and callers need just one null check.
  const Ref<SimpleWorker> role = person.Host().Get<SimpleWorker>();
  return role && role->Running() && role->_isMainWorker ? dynamic_cast<Shop*>(role->work_place.Get())
                                                        : nullptr;
}

// Why the person buys nothing now; empty if they might.
std::string SaleRefusal(const PlayerFetter& record, const PlayerState& person) {
  // The seconds left until the next sale, computed in 64 bits so that a large time stamp cannot
  // overflow. If the last sale was 1000 seconds ago, 10800 - 1000 = 9800 remain, and the message
  // below says 9800 / 3600 + 1 = 3 hours.
  const int64_t wait = int64_t{record._lastSellTimeStamp} + kSecondsBetweenSales - GameSeconds();
  // The first sale of a day skips the wait, so a late sale yesterday does not block this morning.
  // BeginDay sets the count back to 0.
  if (record._daySellCount == 0 || (record._daySellCount < kMostSalesADay && wait < 0)) return "";
  // The daily limit is tested before the wait is reported, since after the fourth sale a number of
  // hours would promise too much.
  if (record._daySellCount >= kMostSalesADay)
    return GText::GFormat("{0}今天买得够多了，明天再来推销吧", {person.PeopleName()});
  return GText::GFormat("{0}刚谈过一笔，{1}小时后再来推销吧", {person.PeopleName(), wait / 3600 + 1});
}

}  // namespace

void PeopleInteract::InitPeopleInteract() { _person = Host().GetAbove<PlayerState>(); }

// Looks the person up afresh instead of using _person, so the name is available before InitFunc
// has run.
std::string PeopleInteract::GetTxtName() { return Host().GetAbove<PlayerState>()->PeopleName(); }

void PeopleInteract::InitFunc() {
  SceneInteractItem::InitFunc();
  // Must come before the options are built: two of them copy _person into their lambdas, and would
  // keep an empty reference otherwise.
  InitPeopleInteract();
  const Ref<PeopleInteract> self = this;
  _option_gift._option = Costly(
      {"赠送", [self] { self->PickFromBag("赠送什么？", "赠送{0}个", &PeopleInteract::ConfirmGift); }});
  // The limits are checked when the option is chosen, not when the menu is built, so the player
  // learns the reason instead of missing the option. Record() can be dereferenced here because
  // GetInteractOptions shows the option only if there is a record.
  _option_sell._option = Costly({"推销", [self] {
                                   const std::string refusal = SaleRefusal(*self->Record(), *self->_person);
                                   if (!refusal.empty()) return CommonUIUtils::AddQuickMsg(refusal);
                                   self->PickFromBag("推销什么？", "推销{0}个", &PeopleInteract::OfferSale);
                                 }});
  _option_exit._option = WayOut({"离开", [] {}});
  // Collects the deliveries again at the moment of choice, as they may have changed since the menu
  // opened. The loop runs over its own vector, so OnGetDelevery may alter the task list without
  // disturbing it.
  _option_waimai._option = {"*获取外卖", [self] {
                              for (const auto& delivery : self->WaitingDeliveries())
                                delivery->OnGetDelevery();
                            }};
  _option_mlrPickup._option = {
      "*销售取货", [person = _person] {
        talk::Say(person, talk::Text("直接去隔壁的货架取货就行了哈，现在给你的价格都已经是员工进货价啦~"));
      }};
  _option_taolinnature._option = {"*关于竹林地", [person = _person] {
                                    talk::Say(person, FeatureDialogGroup::GetFeatureDialogFunc("nature_0")());
                                  }};
}

// Whoever leaves through a door counts as near for some frames more.
bool PeopleInteract::CanInteracted(Ref<PawnController> pawn) {
  if (!SceneInteractItem::CanInteracted(pawn)) return false;
  // The person must stand in the scene that contains the pawn's position. A pawn outside all
  // scenes has passed the base check and is accepted.
  const Ref<BaseScene> place = BaseSceneManager::instance->GetPointScene(pawn->Host().Position());
  return !place || place->CheckPointIsInScene(Host().Position());
}

// ---- Walking up

void PeopleInteract::OnSceneInteractItemSelected(Ref<PawnController> pawn, bool) {
  // Comes first because all that follows, beginning with Refuses, uses _person.
  Init();
  if (Refuses()) return;
  Hero().StayWith(Host());
  WalkUp(*pawn);
  const std::string id = _person->PlayerNameId();
  // A task that can be finished goes before the hook, and the hook before the normal menu. Each
  // one that takes over ends the method, so two dialogs do not open at once and OnInvokeDialog
  // below counts for the normal talk alone.
  if (Dialogs().CheckAndInvokeFinishTask(id)) return;
  if (_onInvokePeopleInteractFunc && _onInvokePeopleInteractFunc(id)) return;
  // All ids that begin with "visitor" share one dialog function: "visitor_7" is looked up as
  // "visitor". The full id is still used for the hook and the social record.
  PeopleDialogGenerator::InvokeNormalInteractDialog(
      PeopleDialogGenerator::GetPeopleDialogInvokeFunc(id.starts_with("visitor") ? "visitor" : id), _person,
      GetInteractOptions());
  Social().OnInvokeDialog(Player()->PlayerNameId(), id);
}

std::vector<Ref<PeopleInteract>> PeopleInteract::InEarshotOf(const PawnController& player,
                                                             const Ref<Object>& company) {
  std::vector<Ref<PeopleInteract>> people;
  const Vec2 here = player.Host().Position();
  for (const Ref<PlayerState>& person : PawnManager::instance->DirectAllPawns()) {
    // The company is compared by object and gets the wider radius, so a small step does not drop
    // them from the talk. Somebody 1.6 away is heard if they are the company (limit 2) and left
    // out otherwise (limit 1.3). A distance equal to the limit is already too far.
    const float earshot = company == Ref<Object>(person->Host()) ? kCompany : kEarshot;
    if (Length(Vec2(person->Host().Position()) - here) >= earshot || !person->Host().IsActive()) continue;
    const Ref<PeopleInteract> way = person->Host().Get<PeopleInteract>();
    if (way && person->Controller()->TDriveState() != DriveState::DRIVE) people.push_back(way);
  }
  return people;
}

// Returns true if no talk can start, and tells the player why, except for a person who is driving.
// The order matters: the ride has its own message before the general one for busy people, and the
// bath dialog opens only after it is known that no other dialog or flow holds the person. The last
// branch also has a side effect, as it takes the person out of a talk with another character, even
// if they then prove to be asleep.
bool PeopleInteract::Refuses() {
  const Ref<AIController> mind = _person->Host().Get<AIController>();
  const Ref<SII_HoldPeople> seat = mind->HoldPeopleItem();
  if (mind->TVehicle() && mind->TDriveState() == DriveState::DRIVE) return true;
  if (seat && seat->Host().Get<SII_YaoYaoMa>()) {
    CommonUIUtils::AddQuickMsg("TA玩得正开心，别去打扰啦");
  } else if (InGameManager::instance->PawnDialogMgr().GetDialog(mind) || mind->IsInFlowing()) {
    CommonUIUtils::AddQuickMsg(Word("people_cant_interact"));
  } else if (seat && seat->Host().Get<SII_Bath>()) {
    DialogContentManager::InvokeDialogContent("on_taking_shower", _person);
  } else {
    PawnManager::instance->CheckAndRemoveAIPlayerInDialogPair(_person->PlayerNameId());
    if (!mind->IsInSleep()) return false;
    CommonUIUtils::AddQuickMsg(GText::GFormat("{0}正在睡觉呢", {_person->PeopleName()}));
  }
  return true;
}

// Moves the player along x to a point 1 beside the person, on the side where the player already
// is. With the player at 3 and the person at 5, the way is 5 - 1 - 3 = 1 and ends at 4. With equal
// x the left side is tried first.
void PeopleInteract::WalkUp(PawnController& player) const {
  const Vec3 from = player.Host().Position();
  const float there = _person->Host().Position().x;
  const Box feet{{from.x - kWidth / 2, from.y}, {from.x + kWidth / 2, from.y + kWidth}};
  const auto wayTo = [&](bool right) {
    return FreeWay(feet, there + (right ? kTalkingDistance : -kTalkingDistance) - from.x);
  };
  // Tells whether the player would end too close to the person. From 4.8 towards a person at 5,
  // the left side needs -0.8; if a wall allows only -0.2, the player would end at 4.6, which is
  // 0.4 away and less than 0.7. The right side is then tried, with a way of 1.2.
  const auto isInside = [&](float way) { return std::abs(from.x + way - there) < kElbowRoom; };
  bool isToTheRight = from.x > there;
  float way = 0;  // whoever sits gets up in front of the seat
  // A seated player keeps way = 0 if the seat is far enough from the person, and otherwise walks
  // like anybody else.
  if (!player.HoldPeopleItem() || isInside(way)) way = wayTo(isToTheRight);
  if (isInside(way)) way = wayTo(isToTheRight = !isToTheRight);  // a wall leaves room only on the other side
  player.CheckAndUnHoldItem();
  // Somebody in a vehicle stays where they are. For the others isToTheRight holds the final side
  // by now, after a possible switch, so the closing turn fits the place where the walk ends.
  if (!player.TVehicle())
    player.AddActGroup(PawnActivity::Create({ActivityCell::ToPos(from.x + way, from.y, /*isRun=*/false),
                                             ActivityCell::SetDirection(isToTheRight)}));
}

// ---- The options

std::shared_ptr<PlayerFetter> PeopleInteract::Record() const {
  // The order of the ids matters: this is the record of the player about the person, not the
  // reverse one.
  return Social().GetPlayerFetter(Player()->PlayerNameId(), _person->PlayerNameId());
}

std::vector<std::shared_ptr<FeatureSelection>> PeopleInteract::GetInteractOptions() {
  Init();
  const std::shared_ptr<PlayerFetter> record = Record();
  const Ref<PawnController> player = Hero(), person = _person->Controller();
  const Ref<BaseScene> scene = BaseSceneManager::instance->GetPawnScene(person);
  // One gift a day, whatever its number of pieces. Without a record both giving and selling
  // disappear from the menu, and the code behind them relies on that.
  _option_gift._isEnable = record && record->_dayGiftCount < 1;
  _option_sell._isEnable = static_cast<bool>(record);
  _option_waimai._isEnable = !WaitingDeliveries().empty();
  _option_mlrPickup._isEnable =
      dynamic_cast<MLRShop*>(ShopOf(*_person)) && PlayerTaskManager::OfPlayer()->GetTaskByID("mlr_promotion");
  _option_taolinnature._isEnable = _person->Host().Get<Taolin>() && scene &&
                                   scene->SceneId() == "scene_zhuzilin" &&
                                   !Story().HasMark("has_get_nature_task");
  talk::Answers options;
  // The order of this list is the order in the menu.
  for (const auto* option :
       {&_option_waimai, &_option_mlrPickup, &_option_taolinnature, &_option_gift, &_option_sell})
    if (option->_isEnable) options.push_back(ToFeatureSelection(*option));

  // The test for a null scene is needed: if both scenes were null they would compare equal, and
  // the search below dereferences the scene.
  const bool isWithLover =
      record && record->_is_lover && scene && scene == BaseSceneManager::instance->GetMainPlayerScene();
  if (const Ref<SII_YaoYaoMa> horse =
          isWithLover ? FindAvailableHomeYaoYaoMa(scene, player, person) : nullptr)
    options.push_back(talk::Option("<color=#FF69B4>一起玩摇摇马吧</color>",
                                   [=] { horse->BeginCoupleRide(player, person); }));
  options.push_back(ToFeatureSelection(_option_exit));
  return options;
}

std::shared_ptr<FeatureSelection> PeopleInteract::ToFeatureSelection(const PeopleInteractOption& option) {
  return talk::Option(option._option);
}

std::vector<std::shared_ptr<DelevaryOrderTask>> PeopleInteract::WaitingDeliveries() const {
  std::vector<std::shared_ptr<DelevaryOrderTask>> waiting;
  const Shop* shop = ShopOf(*_person);
  if (!shop) return waiting;
  // Tasks are found by id and then narrowed by type, so a task of another class is passed over. An
  // order counts if it is to be fetched from this very shop and has not been fetched yet.
  for (const auto& task : PlayerTaskManager::OfPlayer()->GetTasksByID("delivery_order")) {
    const auto delivery = std::dynamic_pointer_cast<DelevaryOrderTask>(task);
    if (delivery && !delivery->_delevery_order->has_get_delevery &&
        delivery->_delevery_order->get_shop_id == shop->ShopId())
      waiting.push_back(delivery);
  }
  return waiting;
}

// Returns the first ride in the scene that stands in a house, is not a street one and accepts this
// pair, or null. Inactive objects are searched too. The scene must not be null.
Ref<SII_YaoYaoMa> PeopleInteract::FindAvailableHomeYaoYaoMa(Ref<BaseScene> scene, Ref<PawnController> player,
                                                            Ref<PawnController> lover) {
  for (const Ref<SII_YaoYaoMa>& horse : scene->Host().AllBelow<SII_YaoYaoMa>(Inactive::Include))
    if (!horse->Host().Get<SII_StreetYaoYaoMa>() && horse->Host().GetAbove<HouseState>() &&
        horse->CanStartCoupleRide(player, lover))
      return horse;
  return nullptr;
}

// Lets the player choose an item and a number, then calls the given member function. The number
// label keeps the bare caption pointer, so pass a string literal or other text that outlives the
// panel; its {0} becomes the number.
void PeopleInteract::PickFromBag(const char* question, const char* caption,
                                 void (PeopleInteract::*then)(const std::shared_ptr<BegItem>&, int)) {
  CommonUIUtils::ShowSelectItem(
      MainBag(), nullptr,
      [caption](int number, Ref<GText> label) { label->SetText(GText::GFormat(caption, {number})); },
      [self = Ref(this), then](std::shared_ptr<BegItem> item, int number) {
        // Nothing happens if this object is gone, no item was chosen or the number is 0, so the
        // member functions can count on an item and at least one piece.
        if (self && item && number > 0) (*self.*then)(item, number);
      });
  // The title is set after ShowSelectItem, on the panel that this call has just prepared.
  UIManager::instance->GetPanel<SelectItemPanel>()->SetTitle(question);
}

void PeopleInteract::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  fields.Call("Talk", [this] { OnSceneInteractItemSelected(Hero(), /*enableDirectInvokeOption=*/true); });
}

}  // namespace seaside
