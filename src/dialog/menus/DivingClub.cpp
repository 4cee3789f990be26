// The diving club: the way in, its goods, and the care of oxygen tanks.
#include "characters/equipment/EquipOxygenTank.h"
#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "dialog/FateManager.h"
#include "dialog/menus/Menus.h"
#include "economy/Offers.h"
#include "economy/stalls/Traders.h"
#include "engine/base/Random.h"
#include "items/bags/BegItem.h"
#include "items/bags/TBeg.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"

#include <algorithm>

namespace seaside::talk {

namespace {

using Cost = std::vector<CommonBuyNeedItem>;

constexpr float kPriceOfOxygen = 0.1f;

// The row index is the level before the upgrade: a tank at level 0 pays 10 tie and 600 xian_jin,
// one at level 3 pays the last row. The number of rows is also the limit, so OfferUpgrade refuses
// a tank at level 4; a fifth row would raise that limit.
const std::vector<Cost>& UpgradeCosts() {  // by the level that the tank has
  static const std::vector<Cost> costs{{{"tie", 10}, {"xian_jin", 600}},
                                       {{"tie", 30}, {"xian_jin", 1500}},
                                       {{"machine_part", 30}, {"xian_jin", 3000}},
                                       {{"machine_part", 60}, {"tie", 60}, {"xian_jin", 7000}}};
  return costs;
}

bool IsMember() { return HasTask("wave_club"); }

void FillUp(EquipOxygenTank& tank) { tank._val_oxgen.SetThisVal(tank._val_oxgen.MaxVal()); }

void OfferOxygen(Person keeper) {
  const Ref<EquipOxygenTank> tank = Player()->GetOxgenEquip();
  if (!tank) return Say(keeper, Stored("haige_add_oxegen_cant_0"));
  // The price is a tenth of the missing oxygen, cut to a whole number: 255 missing costs 25, while
  // 9 missing gives 0.9 and so 0. A zero price is answered as full, yet the tank is still topped
  // up.
  const int price = Truncate((tank->_val_oxgen.MaxVal() - tank->_val_oxgen.ThisVal()) * kPriceOfOxygen);
  if (IsMember() || price == 0) {
    Say(keeper, Stored(price == 0 ? "haige_add_oxegen_full" : "haige_add_oxegen_free"));
    return FillUp(*tank);
  }
  const auto buy = [=] {
    // Money is compared at the click, because it can change while the question is open.
    if (Money() < price) return CommonUIUtils::AddQuickMsg("你的钱不够哦");
    Player()->ChangeMoney(static_cast<float>(-price));
    FillUp(*tank);
    CommonUIUtils::AddQuickMsg("氧气罐已经加满了");
  };
  Say(keeper, Stored("haige_add_oxegen_can_0", {price}), {Costly(Option("加满", buy)), Option("算了")});
}

bool Pay(const Cost& cost) {
  // The whole cost is checked before the first part is taken, so a refusal takes nothing.
  if (!CanPay(cost)) return false;
  for (const CommonBuyNeedItem& part : cost) {
    if (part.IsCash())
      Player()->ChangeMoney(static_cast<float>(-part._item_number));
    else
      MainBag()->DeleteItem(part._need_item_id, part._item_number);
  }
  return true;
}

void Upgrade(Person keeper, EquipOxygenTank& tank, const Cost& cost) {
  constexpr int kMoreThanFull = 100000;
  if (!Pay(cost)) return;
  // The bonus comes in whole hundreds: a draw of 12 gives 1200.
  const int bonus = Random::Int(10, 16) * 100;
  BegItem& item = *tank.OwnerBegItem();
  item._allEquipAddList.push_back(std::make_shared<EquipAdd>("equip_tank_add_oxgen", bonus));
  item._lastOxgenVal = kMoreThanFull;
  ++item._thisEquipLevel;
  // FillUp reads the maximum, so this has to come first. With a maximum of 3000 and a bonus of
  // 1200 the tank ends at 4200 of 4200; the other way round it would stop at 3000.
  tank._val_oxgen.SetMaxVal(tank._val_oxgen.MaxVal() + static_cast<float>(bonus));
  FillUp(tank);
  CommonUIUtils::AddQuickMsg(
      GText::GFormat("您的氧气罐获得了新的提升:<color=yellow>氧气储量+{0}</color>", {bonus}));
  PlaySound("level_up");
  Say(keeper, Stored("haige_levelup_success_0"));
}

void OfferUpgrade(Person keeper) {
  const Ref<EquipOxygenTank> tank = Player()->GetOxgenEquip();
  if (!tank) return Say(keeper, Stored("haige_add_oxegen_cant_0"));
  // A negative level counts as 0, which keeps the cast to an index in range.
  const int level = std::max(0, tank->OwnerBegItem()->_thisEquipLevel);
  if (level >= std::ssize(UpgradeCosts())) return Say(keeper, Stored("haige_levelup_oxgen_maxlevel"));
  const Cost& cost = UpgradeCosts()[static_cast<size_t>(level)];
  std::string list;
  for (const CommonBuyNeedItem& part : cost)
    list += (list.empty() ? "" : GText::GetLocalizeText("、")) +
            Format("{0} x{1}", {ItemName(part._need_item_id), part._item_number});
  // Capturing by value copies the cost, although it is a reference here, so the player pays
  // exactly what was listed.
  Say(keeper, Stored("haige_levelup_oxgen_0", {level, list}),
      {Costly(Option("确定", [=] { Upgrade(keeper, *tank, cost); })), Option("取消")});
}

// Without the wave_club task there is just the invitation, and the has_get_wave_task mark decides
// whether it starts the wave_0 chain or gives a single stored reply. With the task, the diving
// tasks and the points exchange take its place.
Answers ClubOptions(Ref<Haige> role) {
  const auto invite = [role] {
    Say(role->Person(),
        Story().HasMark("has_get_wave_task") ? Stored("haige_has_get_task") : Chain("wave_0"));
  };
  if (!IsMember()) return {Option("关于潜水俱乐部", invite)};
  return {Option("领取潜水俱乐部任务", [] { UIManager::instance->ShowPanel(UIPanelIndex::DivingTaskPanel); }),
          Option("积分兑换", [role] { role->OnDivingStallInvoke(); })};
}

}  // namespace

void invoke_haige_func(Person person, Answers common) {
  if (!IsOnDuty(person)) return OffDuty(person, common);
  const Ref<Haige> role = RoleOf<Haige>(person);
  if (!role) return;
  const Answers services{Option("购买", [=] { role->OnOtherStallInvoke(person, Player()); }),
                         Option("氧气罐充气", [=] { OfferOxygen(person); }),
                         Option("氧气罐升级", [=] { OfferUpgrade(person); })};
  // The nested calls set the order: club options, then goods and tank care, then the common
  // answers.
  OnDuty(person, Before(ClubOptions(role), Before(services, common)));
}

}  // namespace seaside::talk
