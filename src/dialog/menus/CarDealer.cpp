// The car dealer buys old vehicles, and finds lost ones.
#include "core/GText.h"
#include "core/TotalGameManager.h"
#include "core/resources/ResourceTag.h"
#include "dialog/menus/Menus.h"
#include "economy/Seller.h"
#include "economy/shops/WeeklySales.h"
#include "engine/physics/Body.h"
#include "engine/time/Sequence.h"
#include "items/bags/TBeg.h"
#include "social/mail/MailManager.h"
#include "social/roles/SimpleWorker.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"
#include "world/vehicles/Boat.h"
#include "world/vehicles/SII_ChargingPile.h"

#include <algorithm>

namespace seaside::talk {

namespace {

// A model worth 10000 has a usual price of 7000.
constexpr float kSecondHandShare = 0.7f;
constexpr int kRetrievalFee = 100;

const BalingWeeklySaleManager& WeeklySale() { return MailManager::instance->BalingWeeklySale(); }

// The reference points into the vehicle's own tag and must not be used after the vehicle is
// removed.
const std::string& ModelOf(int index) {
  return Player()->GetVehicle(index)->Host().Get<ResourceTag>()->RES_ID;
}

// ---- Selling

bool CheckTrunk(Person dealer, int index) {
  const std::shared_ptr<TBeg> trunk = Player()->GetVehicle(index)->VehicleBeg();
  // What a stall has sold out stays in its list.
  const auto isThere = [](const TBeg::Item& item) { return item->number > 0; };
  // A vehicle without a trunk passes like one with an empty trunk.
  if (!trunk || trunk->GetAllBegItems(isThere).empty()) return true;
  Say(dealer, Text("这辆车里还有物品，暂时不能回收。请先清空后备箱，再来找我吧。"));
  return false;
}

int UsualPrice(const std::string& model) {
  return Truncate(static_cast<float>(BegItem::GetReferencePrice(model)) * kSecondHandShare);
}

// The lower of two amounts: the usual price as the weekly sale changes it, and the most that this
// dealer pays for the model.
int TradeInPrice(Person dealer, const std::string& model) {
  return std::min(WeeklySale().GetRecyclePrice(UsualPrice(model)),
                  Seller::MostPaidBy(*dealer, model, BegItem::GetReferencePrice(model)));
}

// Runs when the offer is confirmed, which may be some time after it was made. The trunk and the
// price are therefore checked again, and a different price calls the sale off before anything
// changes.
void Sell(Person dealer, int index, int offer) {
  if (!CheckTrunk(dealer, index)) return;
  if (TradeInPrice(dealer, ModelOf(index)) != offer)
    return CommonUIUtils::AddQuickMsg("车辆回收优惠已变化，请重新询价。");
  // Copied now, because the model can't be read from the index once the vehicle is gone.
  const std::string name = ItemName(ModelOf(index));
  Player()->RemoveVehilce(index);
  Player()->ChangeMoney(static_cast<float>(offer));
  CommonUIUtils::AddQuickMsg(
      GText::GFormat("您出售了<color=blue>{0}</color>,获得了<color=red>{1}</color>现金", {name, offer}));
}

// Checks the trunk before naming a price, then passes this price on to Sell, which compares it
// with the price at that moment.
void MakeOffer(Person dealer, int index) {
  if (!CheckTrunk(dealer, index)) return;
  const std::string model = ModelOf(index);
  const int offer = TradeInPrice(dealer, model);
  const Page page = Stored("sell_car_1", {ItemName(model), offer});
  if (WeeklySale().IsActive())
    page->content += "\n" + GText::GFormat("<color=yellow>限时回收加价：平日{0}，本次{1}。</color>",
                                           {UsualPrice(model), offer});
  if (Player()->GetVehicle(index)->Host().Get<Boat>())
    page->content +=
        "\n" + GText::GetLocalizeText("<color=red>这样的渔船哪儿都买不到，卖了就没有了。</color>");
  Say(dealer, page, {Costly(Option("确定出售", [=] { Sell(dealer, index, offer); })), Option("返回")});
}

void AskWhichVehicle(Person dealer) {
  // Ends here without vehicles, so the list below has at least one entry besides the way back.
  if (Player()->VechileCount() == 0) return Say(dealer, Stored("sell_car_2"));
  const Page page = Stored("sell_car_0");
  if (WeeklySale().IsActive())
    page->content = GText::GetLocalizeText(page->content) + "\n" +
                    GText::GetLocalizeText("八棱限时特卖期间，旧车回收价更高，机会只有一天哦！");
  Answers vehicles;
  // A button keeps the index and not the vehicle, so the order of the player's vehicles must not
  // change while the list is open.
  for (int i = 0; i < Player()->VechileCount(); ++i)
    vehicles.push_back(Option(ItemName(ModelOf(i)), [=] { MakeOffer(dealer, i); }));
  Say(dealer, page, Before(vehicles, {Option("返回")}));
}

// ---- Finding

void Retrieve(Person dealer) {
  // The fee is checked before anything is moved and is the same for one vehicle or several.
  if (Money() < kRetrievalFee) return CommonUIUtils::AddQuickMsg("您的钱不够哦");
  Player()->ChangeMoney(-kRetrievalFee);
  CommonUIUtils::PlayBlack(0.3f, 1, 0.2f);
  const Vec3 door = TotalGameManager::instance->GamedataAssetConfigFile().vehicle_init_pos;
  const Page thanks = Text("感谢使用我们的车辆找回服务，您的所有车辆现在已经被运输到我们八棱汽车的门口啦");
  for (int i = 0; i < Player()->VechileCount(); ++i) {
    VehicleBase& vehicle = *Player()->GetVehicle(i);
    // Boats go to their mooring instead of the dealer's door, and the rest of the loop, meant for
    // land vehicles, is skipped.
    if (const Ref<Boat> boat = vehicle.Host().Get<Boat>()) {
      boat->Moor();
      thanks->content =
          GText::GetLocalizeText(thanks->content) + "\n" + GText::GetLocalizeText("渔船停回了梨花湾的码头");
      continue;
    }
    // Charging ends before the move, as the vehicle won't stand at the pile afterwards.
    if (const Ref<SII_ChargingPile> pile = vehicle.ChargingPile()) {
      pile->OnEndCharging(&vehicle);
      vehicle.SetThisEnergy(vehicle.MaxEnergy());  // the whole charge has been paid for
    }
    // Stops the vehicle first, or it would carry its speed to the new place.
    if (const Ref<Body> body = vehicle.Host().Get<Body>()) body->SetVelocity({});
    vehicle.ParkNear(door);
  }
  // Waits a second, so that the thanks don't come at the moment the screen begins to turn black.
  Sequence().Wait(1).Call(dealer, [dealer, thanks] { Say(dealer, thanks); });
}

void OfferRetrieval(Person dealer) {
  if (Player()->VechileCount() == 0) return Say(dealer, Stored("sell_car_2"));
  Say(dealer,
      Text("如果您找不回您的车了，可以采用我们的车辆找回服务。只需支付100现金的费用，我们可以将<color=yellow>"
           "您所有的车辆找回并运输到我们八棱汽车的门口</color>。"),
      {Costly(Option("帮我找回吧", [dealer] { Retrieve(dealer); })), Option("算了")});
}

}  // namespace

// Does nothing for a person without the worker's role. Otherwise the services come before the
// goods, and the common answers are passed on separately.
void invoke_li_ni_func(Person person, Answers common) {
  if (!RoleOf<SimpleWorker>(person)) return;
  const Answers services{Option("车辆找回", [person] { OfferRetrieval(person); }),
                         Option("出售旧车", [person] { AskWhichVehicle(person); })};
  const Answers buying = BuyOptions(person);
  // A player without a vehicle has nothing to find or sell, so the question opens on buying. The
  // answers are shared pointers, so marking them here also marks those in the menu.
  if (Player()->VechileCount() == 0) std::ranges::for_each(buying, Wanted);
  AnswerAtCounter(person, Before(services, buying), common);
}

}  // namespace seaside::talk
