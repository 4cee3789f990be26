/*
 * Gives a townsperson a daily routine: lines to say, meals and clothes in the morning, answers to
 * gifts, and purchases at the player's stall. The clock starts the daily and hourly work, and a
 * change between running and not running renews the matching line shortly afterwards. Lines go to
 * the social manager under a tag, by which they are later replaced or removed. The tastes in the
 * person's data decide what a stall item is worth. Subclasses extend the virtual methods and call
 * these versions for the common part.
 */
#include "social/roles/Worker.h"

#include "ai/AIController.h"
#include "characters/PawnGenData.h"
#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/time/G_Time.h"
#include "dialog/DialogContentManager.h"
#include "dialog/Talk.h"
#include "engine/base/Lists.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"
#include "homes/furniture/SII_Bed.h"
#include "items/bags/TBeg.h"
#include "social/SocialManager.h"
#include "social/clothing/ClothingTagManager.h"
#include "tasks/events/IngameTownActivityManager.h"
#include "world/vehicles/VehicleBase.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(Worker);

constexpr float kThinkSeconds = 0.5f;
constexpr const char* kMeal = "huang_men_ji";  // packed in the morning, eaten when hungry
constexpr int kMealsADay = 2;
constexpr int kRosesOfFarewell = 9, kFriendlyForRedPacket = 30;
// In game seconds, counted for each townsperson separately.
constexpr int kSecondsBetweenStalls = 600;
// Worth divided by price; the chance of a sale is what a deal has above this.
constexpr float kFairDeal = 0.8f;

// Returns what an item is worth to a buyer, as a share of its price.
float WorthFor(int attitude) {
  if (attitude == Worker::kWants) return 1.1f;
  if (attitude == Worker::kIndifferent) return 0.8f;
  return attitude == Worker::kDoesNotFit ? 0.6f : 0;
}

using Ids = std::vector<std::string>;
bool IsAmong(const BegItem& item, const Ids& ids) { return Contains(ids, item.itemId); }
bool HasAnyTag(const BegItem& item, const Ids& tags) {
  return std::ranges::any_of(tags, [&item](const std::string& tag) { return item.CheckHasTag(tag); });
}

}  // namespace

void Worker::Init(Ref<PawnController> pawn) {
  _ownerPawn = pawn;
  UpdateRunningState();
  Clock().dayUpdate.Add(this, [this] { onNewDay(); });
  Clock().hourUpdate.Add(this, [this] { onNewHour(); });
  // The qualified name calls this version only, so the first lines appear without the hourly
  // extras of a subclass, such as a courier's letters.
  Sequence().Wait(kThinkSeconds).Call(this, [this] { Worker::onNewHour(); });
}

// ---- Who it is

Ref<PlayerState> Worker::Person() const { return Host().Get<PlayerState>(); }
std::string Worker::NameId() const { return Person()->PlayerNameId(); }

std::shared_ptr<PawnGenData> Worker::GenData() const {
  const Ref<AIController> mind = Host().Get<AIController>();
  return mind ? mind->_pawnGenData : nullptr;
}

std::shared_ptr<PlayerFetter> Worker::Relation() const {
  return Social().GetPlayerFetter(NameId(), Player()->PlayerNameId());
}

// The townsperson comes first and the player second, as in Relation and SetBreakLover.
int Worker::Friendly() const { return Social().GetPlayerFriendly(NameId(), Player()->PlayerNameId()); }

// ---- What it does

void Worker::SetRunning(bool running) {
  _running = running;
  UpdateRunningState();
}

void Worker::AddStatusTag(const std::string& tag) {
  if (!CheckHasStatusTag(tag)) _status_tags.push_back(tag);
}
// The line for this hour may have been about that.
void Worker::RemoveStatusTag(std::string_view tag) {
  // Lines are renewed only if a tag was really removed.
  if (std::erase(_status_tags, tag) > 0) UpdateRunningState();
}
bool Worker::CheckHasStatusTag(std::string_view tag) const { return Contains(_status_tags, tag); }

// ---- What it has to say

void Worker::updateDialog() { RenewHourLine("hour_dialog", "self_expression", true); }
void Worker::updateWorkDialog() { RenewHourLine("hour_work_dialog", "reply_work", false); }

// The old line goes before a new one is looked up, so a person for whom no line is found falls
// silent under this tag. Partners use a scene of their own, such as "self_expression_lovers", with
// no return to the plain one.
void Worker::RenewHourLine(const std::string& tag, const std::string& scene, bool withTriggers) {
  const std::string id = NameId();
  Social().RemoveWishDialogByTag(id, tag);
  const DialogContent* line = DialogContentManager::Instance().GetDialogContentByScene(
      Person()->IsLover() ? scene + "_lovers" : scene, id, /*use_special=*/false);
  if (!line) return;
  const auto wish = std::make_shared<SocialManager::PlayerWishDialog>(id);
  wish->_dialog_content = line->content;
  wish->_tag_list = {tag};
  if (withTriggers) wish->_invoke_triggers = line->triggers;
  // Person and reply are copied into the answer, because it is chosen long after this method has
  // ended.
  for (const auto& [answer, reply] : line->_selectionList)
    wish->_selections.push_back(
        talk::Option(answer, [person = Person(), reply] { talk::Say(person, talk::Text(reply)); }));
  Social().AddPlayerWishDialog(id, wish);
}

void Worker::UpdateRunningState() {
  // Running is read when the wait is over, not when it begins. After two quick changes, both calls
  // therefore choose the line for the final state.
  Sequence().Wait(kThinkSeconds).Call(this, [this] {
    if (Running())
      updateWorkDialog();
    else
      updateDialog();
  });
}

void Worker::OnOwnTrigger(std::string trigger, const std::string& listener, std::function<void()> react) {
  Messages().AddListener(
      MESSAGE_TYPE::ON_INVOKE_DIALOG_TRIGGER,
      [=, this](const AH_Message& message) {
        // The message carries the speaker's name and then the trigger. Both must match, since
        // other townspeople's triggers arrive here too.
        if (message.Param<std::string>(0) == NameId() && message.Param<std::string>(1) == trigger) react();
      },
      listener, this);
}

// ---- Its day

void Worker::onNewHour() {
  // The two lines have different tags, so neither replaces the other.
  updateWorkDialog();
  updateDialog();
}

void Worker::OnNewDay() {
  PlayerState& person = *Person();
  // This removes all waiting lines, so whatever prepares lines for the new day must run
  // afterwards, as Lovable does with its romance.
  Social().ClearWishDialog(NameId());
  // Uneaten meals don't pile up: each day starts with exactly two.
  person.MainBeg()->RemoveAllItems();
  for (int i = 0; i < kMealsADay; ++i) person.MainBeg()->AddItem(std::make_shared<BegItem>(kMeal, &person));
  // The counters are reset before the return below, so they also start anew for people who don't
  // change clothes.
  person._today_inventory_count = person._today_change_cloth_count = 0;
  if (const auto data = GenData(); !data || !data->_canChangeCloth || person.Controller()->IsInShow()) return;
  for (const auto& [slot, piece] :
       Clothes().MatchOutfitForNPC(NameId(), person.inventory, person.start_equip_id_list))
    person.EquipThing(std::make_shared<BegItem>(piece->id));
  if (dynamic_cast<const SII_Bed*>(person.Controller()->HoldPeopleItem().Get()))  // still asleep
    SII_Bed::ShowClothes(person, false);
}

void Worker::OnMorningExitHome() { Social().RemoveWishDialogByTag(NameId(), "morning_in_home"); }

// ---- Its tastes

int Worker::CheckLoveItem(const std::shared_ptr<BegItem>& item) {
  const auto data = GenData();
  if (!data) return kIndifferent;
  // Comes before the lists, so even a loved item is hated once it is spoiled.
  if (item->IsSpoiledOrBroken()) return kHates;
  // Love wins over the other lists, and an item's tag counts as much as its id. An item that is
  // loved by tag but hated by id is therefore wanted here, while EvaluateGiftPreference calls it
  // hated.
  if (IsAmong(*item, data->_loveItemList) || HasAnyTag(*item, data->_loveTagList)) return kWants;
  if (IsAmong(*item, data->_dontfitItemList) || HasAnyTag(*item, data->_dontfitTagList)) return kDoesNotFit;
  if (IsAmong(*item, data->_hateItemList) || HasAnyTag(*item, data->_hateTagList)) return kHates;
  return kIndifferent;
}

// All ids are tested before any tag, so a list that names the item itself overrules one that only
// covers its kind. Spoiling plays no part here, unlike in CheckLoveItem.
Worker::GiftPreference Worker::EvaluateGiftPreference(const std::shared_ptr<BegItem>& item) const {
  const auto data = GenData();
  if (!item || !data) return GiftPreference::Neutral;
  if (IsAmong(*item, data->_loveItemList)) return GiftPreference::Love;
  if (IsAmong(*item, data->_hateItemList)) return GiftPreference::Hate;
  if (IsAmong(*item, data->_dontfitItemList)) return GiftPreference::Dontfit;
  if (HasAnyTag(*item, data->_loveTagList)) return GiftPreference::Love;
  if (HasAnyTag(*item, data->_hateTagList)) return GiftPreference::Hate;
  if (HasAnyTag(*item, data->_dontfitTagList)) return GiftPreference::Dontfit;
  return GiftPreference::Neutral;
}

bool Worker::IsFarewell(const BegItem& gift, int number) {
  // The number must match exactly: ten are an ordinary gift. The person whom the town activity
  // names as the one to marry counts as well as a partner.
  return gift.itemId == "bai_mei_gui" && number == kRosesOfFarewell &&
         (Person()->IsLover() ||
          InGameManager::instance->IngameTownActivityMgr().MarriagePlayerNameId() == NameId());
}

bool Worker::CheckBreakUp(const BegItem& gift, int number) {
  // IsFarewell also accepts somebody who isn't a partner, but there is no relationship to end
  // then.
  if (!IsFarewell(gift, number) || !Person()->IsLover()) return false;
  // The reply is started while the two are still a couple; the relationship ends after it.
  DialogContentManager::InvokeDialogContent("reply_breakup", Person());
  Social().SetBreakLover(NameId(), Player()->PlayerNameId());
  return true;
}

// True means that the gift got its answer here. For a lovable person this runs only if the romance
// had no answer.
bool Worker::OnReceiveGift(const std::shared_ptr<BegItem>& item, int number) {
  if (CheckBreakUp(*item, number)) return true;
  if (item->itemId != "li_shi")
    return DialogContentManager::NewDirectInvokeDialog("receive_gift_" + item->itemId, Person()) != nullptr;
  // The packet adds 30 once, whatever the number given.
  Social().AddFriendly(*Person(), kFriendlyForRedPacket);
  DialogContentManager::InvokeDialogContent("receive_lishi", Person());
  return true;
}

void Worker::OnBuyFromStall(Ref<VehicleBase> vehicle) {
  const int now = GameSeconds(), purse = Person()->_promotationMaxPrice;
  if (vehicle->TVehicleState() == VehicleState::RUNNING || !vehicle->VehicleBeg()) return;
  // The sum is made in 64 bits, so it can't overflow near the limits of int.
  if (now < _last_stall_time + int64_t{kSecondsBetweenStalls}) return;
  // The visit counts even if nothing is bought, so the next look at a stall comes 600 seconds
  // later at the earliest.
  _last_stall_time = now;

  std::shared_ptr<BegItem> best;
  float bestDeal = 0;
  for (const auto& item : vehicle->VehicleBeg()->GetAllBegItems()) {
    // The price must be below the purse; an item that costs exactly as much is passed over.
    if (!item->is_in_stall || item->number <= 0 || item->stall_sale_money >= purse) continue;
    const float worth = static_cast<float>(item->GetReferencePrice()) * WorthFor(CheckLoveItem(item));
    if (worth <= 0) continue;
    // A free item is an infinitely good deal, which also avoids dividing by zero.
    const float deal =
        item->stall_sale_money > 0 ? worth / static_cast<float>(item->stall_sale_money) : INFINITY;
    // Of equal deals, the first in the bag stays.
    if (deal <= bestDeal) continue;
    best = item;
    bestDeal = deal;
  }

  std::vector<StallBuyInfo> visit;
  // A wanted item with a reference price of 100, offered at 80, is a deal of 110 / 80 = 1.375 and
  // sells with a chance of 0.575. From 1.8 upwards the sale is certain.
  if (best && Random::Real() < bestDeal - kFairDeal) {
    // With a purse of 100 and a price of 30 the person can pay for 3, but takes 2 if there are no
    // more. A free item is taken once. The filter above guarantees a stock of at least 1, which
    // the clamp needs.
    const int affordable = best->stall_sale_money > 0 ? purse / best->stall_sale_money : 1;
    visit.emplace_back(best, NameId())._number = std::clamp(affordable, 1, best->number);
  } else if (best && bestDeal < kFairDeal && CheckLoveItem(best) == kWants) {
    // A wanted item that is too dear, such as 110 / 150 = 0.73, is recorded as hesitation. A fair
    // deal that merely lost the draw leaves no entry.
    visit.emplace_back(best, NameId())._buyType = StallBuyInfo::WANDERING_;
  }
  // The vehicle is told even when the list is empty.
  vehicle->OnStallIncome(visit);
}

void Worker::Describe(Fields& fields) {
  FIELDS(_status_tags);
  fields.Read("Running", [this] { return Running(); });
  // Before Init there is no owner to look up, so the value reads as 0.
  fields.Read("Friendly", [this] { return _ownerPawn ? Friendly() : 0; });
}

}  // namespace seaside
