/*
 * Carries out what happens when an item is used. Named turns a routine name from the content file
 * into a function, and the item manager keeps that function for each item ID. A routine that
 * returns true leaves it to the bag to remove the unit. One that returns false has either changed
 * nothing or left the removal to code that runs later, as Journey and the haircut card do. The
 * delayed steps run after the routine has returned, so they look the item up again by its ID
 * before they take it.
 */
#include "items/use/ItemUseFuncGroup.h"

#include "characters/PawnController.h"
#include "characters/equipment/EquipOxygenTank.h"
#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/GameDataAssetConfigFile.h"
#include "core/TotalGameManager.h"
#include "core/resources/ResourceManager.h"
#include "core/save/ArchiveManager.h"
#include "dialog/Talk.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "front/AdManager.h"
#include "items/Giving.h"
#include "items/bags/TBeg.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "world/AILandMark.h"
#include "world/BaseSceneManager.h"
#include "world/vehicles/VehicleBase.h"

#include <algorithm>

namespace seaside {

namespace {

using Group = ItemUseFuncGroup;

// The names must match the keys under "routines" in the content exactly. The random and cloth
// boxes are not here because ItemUseManager::Init binds them from their own sections.
constexpr std::pair<std::string_view, ItemUseFunc> kRoutines[] = {
    {"eatBig", Group::eatBig},
    {"eatBigUseSprite", Group::eatBigUseSprite},
    {"eatSmall", Group::eatSmall},
    {"eatSmallUseSprite", Group::eatSmallUseSprite},
    {"drink", Group::drink},
    {"drinkUseSprite", Group::drinkUseSprite},
    {"drink_magizine", Group::drink_magizine},
    {"use_baofuwan", Group::use_baofuwan},
    {"use_bishuiwan", Group::use_bishuiwan},
    {"cantEat", Group::cantEat},
    {"use_houhaishenzhu", Group::use_houhaishenzhu},
    {"use_longshenzhu", Group::use_longshenzhu},
    {"use_travel_scroll", Group::use_travel_scroll},
    {"use_wanhuatong", Group::use_wanhuatong},
    {"use_backhome_scroll", Group::use_backhome_scroll},
    {"use_lishi", Group::use_lishi},
    {"use_oxgencapsule_low", Group::use_oxgencapsule_low},
    {"use_oxgencapsule_medium", Group::use_oxgencapsule_medium},
    {"use_oxgencapsule_high", Group::use_oxgencapsule_high},
    {"use_drill_upgrade_chip", Group::use_drill_upgrade_chip},
    {"use_vehicle", Group::use_vehicle},
    {"use_haircutCard", Group::use_haircutCard},
    {"use_mlrchoicecard", Group::use_mlrchoicecard}};

// Four hours of 3600 seconds, the same wait that both refusal texts tell the player. Change them
// together.
constexpr int kScrollPause = 14400;  // game seconds
constexpr const char* kNoAdvert = "广告加载失败，请检查网络";

// Shows an advert. If the player watches it to the end, the item is used up and gives a souvenir.
bool Journey(Ref<PawnController> user, const std::shared_ptr<BegItem>& item, int PlayerState::*last,
             std::string_view tooSoon, void (*reward)()) {
  const Ref<PlayerState> traveller = user->_player;
  // A stamp below 1 means that there was no earlier use, so there is no wait. With a stamp of
  // 10000, use at 20000 is refused, since 10000 is less than 14400; from 24400 on it is allowed.
  const int stamp = (*traveller).*last;
  if (user->IsPlayer() && stamp >= 1 && GameSeconds() - stamp < kScrollPause)
    return CommonUIUtils::Refuse(tooSoon);
  const std::shared_ptr<AdManager> adverts = TotalGameManager::instance->TAdManager();
  if (!adverts) return CommonUIUtils::Refuse(kNoAdvert);
  UIManager::instance->HidePanel(UIPanelIndex::MainPropertyPanel);
  // The advert ends long after this function has returned. The callback therefore keeps the item's
  // ID and checks both the traveller and the bag again.
  adverts->StartToPlayRewardVideoAd([traveller, id = item->itemId, last, reward](int status) {
    Log::Info(Format("StartToPlayRewardVideoAd Status : {0}", {status}));
    if (!traveller) return;
    if (status != AdManager::kWatched) return talk::Say("", talk::Text(kNoAdvert));
    TBeg& bag = *traveller->MainBeg();
    if (!bag.GetBIBItem(id)) return;  // the item has left the bag meanwhile
    // Item, stamp and reward change only after a fully watched advert, so breaking it off costs
    // nothing and starts no new wait.
    bag.DeleteItem(id);
    (*traveller).*last = GameSeconds();
    reward();
  });
  // The callback removes the item itself. Returning true would make the bag take a unit before the
  // advert has been seen.
  return false;
}

// The last unit leaves the bag before its content comes, which may need the slot.
void FreeSlot(const std::shared_ptr<BegItem>& opened) {
  // With two or more units the stack keeps its slot anyway, so nothing is deleted here.
  if (const Ref<TBeg> bag = opened->owningBeg(); bag && opened->number == 1) bag->DeleteItem(opened);
}

void PlayBlackOver() { CommonUIUtils::PlayBlack(0.5f, 2, 0.5f); }

}  // namespace

// The file is loaded at the first call and kept until the program ends, so references into it stay
// valid.
const Json& ItemUseFuncGroup::Content() {
  static const Json content = GameDataAssetConfigFile::LoadTextAsset("item_uses");
  return content;
}

// A null result is stored by Init like any other function, and the item then counts as one without
// a use.
ItemUseFunc ItemUseFuncGroup::Named(std::string_view routine) {
  for (const auto& [name, func] : kRoutines)
    if (name == routine) return func;
  return nullptr;
}

// ---- Scrolls and red packets

bool ItemUseFuncGroup::use_travel_scroll(User user, Item item) {
  return Journey(user, item, &PlayerState::use_scroll_timestamp,
                 "距离上次使用卷轴不足4小时，为了精神健康，请过一段时间再进行使用。", [] {
                   // Drawn once, so the text names the same number of coins that was given.
                   const int coins = Random::Int(1, 4);
                   Give("travel_coin", coins);
                   talk::Think(talk::Text(GText::GFormat(
                       "你的眼前又恢复了熟悉的景象。旅行者的卷轴悄然合上，留下了对遥远世界的回忆。"
                       "这次奇妙的旅行给你带来了<color=red>{0}枚旅行者硬币</color>。",
                       {coins})));
                 });
}

bool ItemUseFuncGroup::use_wanhuatong(User user, Item item) {
  // This has its own timestamp, so using a travel scroll doesn't delay it, nor the other way
  // round.
  return Journey(user, item, &PlayerState::use_wanhuatong_timestamp,
                 "距离上次使用万花筒不足4小时，为了精神健康，请过一段时间再进行使用。", [] {
                   Give("jiang_bin_ren");
                   talk::Think(talk::Text(
                       "幻境之旅结束了！在这次奇妙的探险中，你获得了1个姜饼人。这些小家伙充满了魔法和喜悦，"
                       "将为你的节日增添更多欢乐。继续探索吧，更多的惊喜等着你！"));
                 });
}

bool ItemUseFuncGroup::use_backhome_scroll(User user, Item) {
  // Nobody is moved while in a vehicle, but only the player is told why.
  if (user->TVehicle()) {
    if (user->IsPlayer()) talk::Think(talk::Text("请不要在载具上使用该卷轴"));
    return false;
  }
  const auto carry = [user] {
    user->CheckAndUnHoldItem();
    const ScenePosPair archway = BaseSceneManager::instance->GetAILandMarkById("pai_fang")->SPP();
    BaseSceneManager::instance->DirectSetPawnSceneAndPos(user, archway.pos, archway.scene_id);
    // The target is set to the new position, so that none from the old place remains.
    user->SetTargetPos(user->Host().Position());
  };
  PlayBlackOver();
  // The waits add up: the move comes at 0.6 and the message at 2.4, after the scroll has already
  // been reported as used.
  Sequence().Wait(0.6f).Call(user, carry).Wait(1.8f).Call(user, [user] {
    if (user->IsPlayer())
      talk::Think(talk::Text("古老的符咒将你带回了熟悉的地方。街道的喧嚣和温馨的家园迎接你的归来。"));
  });
  return true;
}

bool ItemUseFuncGroup::use_lishi(User, Item item) {
  FreeSlot(item);
  // One draw decides between all prizes, so the limits are cumulative. For example, 0.015 fails
  // the first test, passes the second and gives one fu_bao; from 0.02 on there is cash.
  const float luck = Random::Real();
  if (luck < 0.01f) {
    Give("li_shi", 5);
  } else if (luck < 0.02f) {
    Give("fu_bao");
  } else {
    const int cash = Random::Int(5, 30);
    Player()->ChangeMoney(static_cast<float>(cash));
    CommonUIUtils::AddQuickMsg(GText::GFormat("恭喜您获得了<color=yellow>{0}</color>现金", {cash}), 3,
                               Resources().GetGUIItemSprite("hong_bao"));
  }
  // Saves after the packet has left the bag. Else loading would give the packet back, although its prize is
  // there.
  Sequence().Call(Player(), [] { ArchiveManager::instance->HourCache(); });
  return true;
}

// ---- Gear and vehicles

bool ItemUseFuncGroup::RefillTank(float oxygen) {
  // The three capsules differ only in the amount they pass. They don't pass the user, so the tank
  // is that of Player().
  const Ref<EquipOxygenTank> tank = Player()->GetOxgenEquip();
  if (!tank) return CommonUIUtils::Refuse("请先装备氧气罐再使用");
  if (tank->_val_oxgen.ThisVal() >= tank->_val_oxgen.MaxVal())
    return CommonUIUtils::Refuse("氧气罐已经加满了");
  tank->_val_oxgen.SetThisVal(tank->_val_oxgen.ThisVal() + oxygen);
  PlaySound("use_special_item");
  return true;
}

bool ItemUseFuncGroup::use_drill_upgrade_chip(User user, Item) {
  if (!user || !user->_player) return false;
  TBeg& bag = *user->_player->MainBeg();
  // Without this test, a bag with no drill at all would get the message that all its drills are
  // upgraded.
  if (!bag.GetBIBItem("dian_zuan")) return CommonUIUtils::Refuse("请先将需要升级的电钻放入背包");
  const std::vector<TBeg::Place> drills = bag.GetAllBIBItemsByRule(
      [](const TBeg::Item& item) { return item->itemId == "dian_zuan" && !item->HasUnlimitedDrillEnergy(); });
  if (drills.empty()) return CommonUIUtils::Refuse("背包中的电钻均已升级，无需重复使用芯片");
  // One chip upgrades one drill, the one with the lowest bag index. The list must not be empty
  // here, since the minimum of an empty range is undefined.
  BegItem& drill = *std::ranges::min(drills, {}, &BegItemInBeg::index)->item;
  drill._add_property.Set(BegItem::UnlimitedDrillEnergyKey, 1);
  drill._useDurability = false;
  drill._lastDurability = drill._durability;
  // The drill's fields were written directly, so the bag has to be told of the change.
  bag.OnBegItemChanged();
  PlaySound("use_special_item");
  CommonUIUtils::AddQuickMsg("电钻升级成功！这把电钻永久免充电了");
  return true;
}

bool ItemUseFuncGroup::use_vehicle(User, Item item) {
  const Vec3 townHall = TotalGameManager::instance->GamedataAssetConfigFile().vehilce_init_pos_2;
  // A failed delivery returns false and keeps the item; the message comes only after success.
  if (!VehicleBase::DeliverToPlayer(item->itemId, townHall)) return false;
  talk::Say("后海福利", talk::Text(GText::GFormat(
                            "您的载具:<color=yellow>{0}</color>已经被停放到了<color=red>城镇礼堂</color>门口",
                            {ItemName(item->itemId)})));
  return true;
}

// ---- Boxes and cards

bool ItemUseFuncGroup::use_random_box(User, Item item) {
  const Json& box = Content()["random_boxes"][item->itemId];
  // Each lot's key is an item ID and its value the weight. With weights 1 and 3, the second lot
  // comes up three times in four.
  const auto* lot =
      Random::Weighted(box["lots"].Members(), [](const auto& entry) { return entry.value.AsInt(); });
  // This must come before FreeSlot, which may already take the box out of the bag.
  if (!lot) return false;
  FreeSlot(item);
  // The box gives several units of the one lot drawn, not several draws.
  Give(std::string(lot->key), box.Get("number", 1));
  return true;
}

bool ItemUseFuncGroup::use_cloth_box(User, Item item) {
  const Json::Array& pieces = Content()["cloth_boxes"][item->itemId].Items();
  // A box without pieces is left untouched in the bag.
  if (pieces.empty()) return false;
  FreeSlot(item);
  for (const Json& piece : pieces) Give(piece.AsText(), 1, /*isRightDownPop=*/true);
  return true;
}

bool ItemUseFuncGroup::use_haircutCard(User, Item item) {
  const Ref<PlayerState> player = Player();
  // What follows the prefix is the ID of the hair: "haircard_abc" gives "abc". An ID shorter than
  // the prefix would make substr throw.
  const std::string hair = item->itemId.substr(std::string_view("haircard_").size());
  if (player->GetHasEquip(hair)) return CommonUIUtils::Refuse("您现在就是这个发型");
  // Runs after the wait, when the item may be gone, so it holds copies of the IDs.
  const auto cut = [player, hair, card = item->itemId] {
    TBeg& bag = *player->MainBeg();
    if (!bag.GetBIBItem(card)) return;  // the card was used twice
    bag.DeleteItem(card);
    player->EquipThing(NewStack(hair));
  };
  UIManager::instance->HidePanel(UIPanelIndex::MainPropertyPanel);
  PlayBlackOver();
  Sequence().Wait(1).Call(player, cut).Wait(1.6f).Call(player, [] {
    talk::Say("", talk::Text("当当当当~大功告成！看看自己的新造型吧！"));
    PlaySound("brilliant_debut");
  });
  return false;  // `cut` removes the card
}

bool ItemUseFuncGroup::use_mlrchoicecard(User, Item) {
  UIManager::instance->ShowPanel(UIPanelIndex::MLRChoiceBuyPanel);
  return false;  // the panel removes the card when the player buys something
}

}  // namespace seaside
