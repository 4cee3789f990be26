/*
 * Turns a click on one of three scene boxes into a dialogue or a purchase panel. The coin box
 * carries the most logic: its menu leads to Draw, which checks room and coins, takes the payment,
 * and then asks surpriseFunc for one item id per draw. surpriseFunc gets a level from DrawLevel
 * and picks among the table rows of that level. The free coin offer depends on a counter in the
 * advert manager, which the menu reads and a watched advert raises.
 */
#include "economy/shops/Boxes.h"

#include "characters/state/PlayerState.h"
#include "core/CommonOption.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/GameDataAssetConfigFile.h"
#include "core/InGameManager.h"
#include "core/TotalGameManager.h"
#include "core/save/ArchiveManager.h"
#include "dialog/Talk.h"
#include "economy/Counter.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"
#include "front/AdManager.h"
#include "front/LinkConfigManager.h"
#include "items/Giving.h"
#include "items/bags/TBeg.h"
#include "tables/SurpriseBoxConfig.h"
#include "tasks/events/IngameTownActivityManager.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"

namespace seaside {

namespace {

using namespace counter;

REGISTER_COMPONENT(SII_JingxiBox);
REGISTER_COMPONENT(SII_LostItemBox);
REGISTER_COMPONENT(SII_NewYearBox);
constexpr const char *kTitle = "Zoviz惊喜礼物箱", *kCoin = "surprise_coin";
constexpr int kDrawsForLevel2 = 30, kDrawsForLevel3 = 120;

void WatchForCoin() {
  // The coin and the counter change only inside this callback and only for kWatched, so a failed
  // or abandoned advert leaves the offer open. Raising the counter to 1 is what removes the offer
  // from the next menu.
  TotalGameManager::instance->TAdManager()->StartToPlayRewardVideoAd([](int status) {
    Log::Info("StartToPlayRewardVideoAd Status : " + std::to_string(status));
    if (status != AdManager::kWatched)
      return talk::Say(kTitle, "获取赞助商广告失败，请检查您的网络连接状况!");
    talk::Say(kTitle, "你获得了一枚<color=yellow>惊喜币</color>，赶紧去获取惊喜吧！");
    ++TotalGameManager::instance->TAdManager()->_day_jingxibox_guanggao_count;
    Give(kCoin);
  });
}

void OfferFreeCoin() {
  talk::Say(kTitle,
            "今天您有一个特别的机会来免费获得一枚<color=yellow>惊喜币</"
            "color>！只需观看一段Zoviz赞助商提供的广告，您就可以免费获得一枚<color=yellow>惊喜币</"
            "color>，探索惊喜礼物箱的奥秘。每日限定一次，不要错过这个轻松获取<color=yellow>惊喜币</"
            "color>的机会。准备好了吗？让我们一起揭开惊喜的序幕！",
            {{"来吧！", WatchForCoin}, {"算了", nullptr}});
}

// What doesn't fit into the bag ends in the lost-item box, so that must have room.
void RefuseForLackOfRoom(const IngameTownActivityManager& town) {
  // The rounded number picks the text: 99.6 becomes 100 and counts as full, 95 gets the red text
  // with the number, and 89 or less gets the orange one.
  const int percent = RoundHalfEven(town.GetLostItemBegUsagePercentage() * 100);
  const char* text =
      percent > 99
          ? "<color=red>失物招领箱已满，无法抽奖！\n请先前往礼堂门口的失物招领箱清理物品后再来抽奖。</color>"
      : percent > 89
          ? "<color=red>失物招领箱占用{0}%"
            "，空间不足无法抽奖！\n请先前往礼堂门口的失物招领箱清理物品后再来抽奖。</color>"
          : "<color=orange>失物招领箱占用{0}%，空间不足无法抽奖！\n请先清理部分物品后再来。</color>";
  talk::Say(kTitle, GText::GFormat(text, {percent}));
  town.UpdateLostItemBoxTooltipPanel();
}

constexpr int kFetchingPrice = 300;

void FetchStored() {
  // The fee is flat, however many items come back. It is checked before anything moves because the
  // payment follows the fetching.
  if (!CanAfford(kFetchingPrice)) return CommonUIUtils::AddQuickMsg("现金不足");
  const int fetched = InGameManager::instance->IngameTownActivityMgr().GetAllItemsToLostItemBeg();
  // A fetch that finds nothing costs nothing.
  if (fetched > 0) Pay(kFetchingPrice);
  CommonUIUtils::AddQuickMsg(GText::GFormat("累计找回了{0}件物品", {fetched}));
}

}  // namespace

void SII_JingxiBox::OnSceneInteractItemSelected(Ref<PawnController>, bool) {
  std::vector<CommonOption> answers;
  // Without an advert manager the free coin is simply left out of the menu.
  if (const auto adverts = TotalGameManager::instance->TAdManager();
      adverts && adverts->_day_jingxibox_guanggao_count < 1)
    answers.emplace_back("<color=yellow>天降惊喜</color>", OfferFreeCoin);
  answers.push_back(Costly({"抽奖(花费一枚<color=yellow>惊喜币</color>)", While(this, [this] { Draw(1); })}));
  answers.push_back(
      Costly({"抽奖十次(花费十枚<color=yellow>惊喜币</color>)", While(this, [this] { Draw(10); })}));
  if (LinkConfigManager::HasLink(kCoin))
    answers.emplace_back("点我支持！获取专属惊喜币～", [] { LinkConfigManager::OpenLink(kCoin); });
  answers.emplace_back("取消", nullptr);
  talk::Say(
      kTitle,
      "欢迎使用Zoviz惊喜礼物箱！我们精心为您准备了这个充满奇趣的神奇盒子，里面无所不包，从日常小惊喜到难以置"
      "信的稀有宝物，只需要准备一枚<color=yellow>惊喜币</"
      "color>，这些神秘的礼物就将落入您的背包，准备好揭晓惊喜了吗？",
      answers);
}

void SII_JingxiBox::Draw(int times) {
  const IngameTownActivityManager& town = InGameManager::instance->IngameTownActivityMgr();
  // Both refusals come before the coins are taken, so they cost nothing. The room is tested once
  // for the whole batch, not before each draw.
  if (!town.CanPlayerDrawLottery()) return RefuseForLackOfRoom(town);
  TBeg& bag = *MainBag();
  if (bag.GetItemNumber(kCoin) < times) return talk::Say(kTitle, "您的惊喜币不足哦!");
  // The whole batch is paid at once: with nine coins, a tenfold draw is refused above and not
  // shortened to nine.
  bag.DeleteItem(kCoin, times);
  std::string text = GText::GetLocalizeText("恭喜您获得了");
  for (int draw = 1; draw <= times; ++draw) {
    const SurpriseBoxConfig& row = *SurpriseBoxConfig::GetData(surpriseFunc());
    // Cash carries its amount in _add_intval, while other items use number as their count.
    const auto prize = std::make_shared<BegItem>(row.ItemID);
    (row.ItemID == "xian_jin" ? prize->_add_intval : prize->number) = row.ItemNumber;
    CommonUIUtils::AddItemToPlayer(prize);
    text += Format(
        "<color=yellow>{0}</color>{1}{2}",
        {GText::GetLocalizeText(row.ItemName), row.ItemNumber >= 2 ? Format(" X{0}", {row.ItemNumber}) : "",
         draw < times ? GText::GetLocalizeText("，") : "!"});
  }
  talk::Say(kTitle, text);
  ArchiveManager::instance->HourCache();
}

// A counter at its limit forces its level: after 30 draws in a row below level 2, the 31st gives
// level 2. The tests can use equality because a counter at its limit returns before the increments
// below. If both are due, level 2 comes first and level 3 follows on the next draw.
int SII_JingxiBox::DrawLevel() {
  if (_acc_level2_count == kDrawsForLevel2) {
    _acc_level2_count = 0;
    return 2;
  }
  if (_acc_level3_count == kDrawsForLevel3) {
    _acc_level3_count = 0;
    return 3;
  }
  const float luck = Random::Real();
  // The chances are 50% for level 0, 40% for level 1, 9.9% for level 2 and 0.1% for level 3. A
  // luck of 0.95, for example, gives level 2.
  const int level = luck < 0.5f ? 0 : luck < 0.9f ? 1 : luck < 0.999f ? 2 : 3;
  // Level 3 resets both counters, while level 2 resets just its own and still adds one towards
  // level 3.
  _acc_level2_count = level >= 2 ? 0 : _acc_level2_count + 1;
  _acc_level3_count = level >= 3 ? 0 : _acc_level3_count + 1;
  return level;
}

std::string SII_JingxiBox::surpriseFunc() {
  const int level = DrawLevel();
  std::vector<std::string> ids;
  // Rows of the same level compete in one list, so adding a row to a level changes the odds of its
  // neighbours but not of the level. The table needs rows for all levels from 0 to 3.
  for (const SurpriseBoxConfig& row : SurpriseBoxConfig::Rows())
    if (row.level == level) ids.push_back(row.ItemID);
  return Random::OneOf(ids);
}

void SII_LostItemBox::OnSceneInteractItemSelected(Ref<PawnController>, bool) {
  talk::Say("失物招领箱", "欢迎使用失物招领箱，您丢失的物品可以在这里找到。",
            {{"打开失物招领箱", [] { UIManager::instance->ShowPanel(UIPanelIndex::GetBackItemPanel); }},
             {GText::GFormat("取来所有柜中物品（{0}元）", {kFetchingPrice}), FetchStored},
             {"离开", nullptr}});
}

void SII_NewYearBox::InitFunc() {
  SceneInteractItem::InitFunc();
  // If the asset can't be loaded or parsed, the assignment never happens: the list keeps its
  // former content and the box still works as a scene object.
  try {
    _allSaleItemList = CommonBuyItem::ReadAll(
        GameDataAssetConfigFile::LoadTextAsset(_txt_saleitem_config).At("newyear_saleitem_config"));
  } catch (const std::exception& error) {
    Log::Warning(std::string("the offers of the New Year can't be read: ") + error.what());
  }
}

void SII_NewYearBox::OnSceneInteractItemSelected(Ref<PawnController>, bool) {
  CommonUIUtils::ShowCommonItemBuyPanel(
      _allSaleItemList, "新年福柜", LinkConfigManager::HasLink("hong_bao"), "获取专属红包",
      [] { LinkConfigManager::AskToOpen("现在参与众筹即可获得专属红包，请问是否要前往?", "hong_bao"); });
}

void SII_NewYearBox::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  FIELDS(_txt_saleitem_config);
}

}  // namespace seaside
