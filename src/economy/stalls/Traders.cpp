/*
 * Sets up traders who offer goods in two ways. Some keep a bag that is stocked in Init and again
 * on each day event of the clock, and that goes into the archive. Others hold a list of offers,
 * built from a table or a text asset, and hand it to a panel when asked. Where there is a bag,
 * Init must run before it is stocked, saved or loaded.
 */
#include "economy/stalls/Traders.h"

#include "characters/PawnController.h"
#include "core/CommonOption.h"
#include "core/Game.h"
#include "core/GameDataAssetConfigFile.h"
#include "core/InGameManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/time/G_Time.h"
#include "economy/Counter.h"
#include "economy/panels/ShopListPanels.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/scene/Fields.h"
#include "front/LinkConfigManager.h"
#include "items/Giving.h"
#include "items/bags/TBeg.h"
#include "tasks/events/IngameTownActivityManager.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(Haige);
REGISTER_COMPONENT(Taolin);
REGISTER_COMPONENT(TravelSaler);
REGISTER_COMPONENT(Liugong);
constexpr int kMaterialSlots = 100, kEnoughMaterial = 200;

// Each row pairs an item with its price in travel coins: travel_scroll costs 1, hou_hai_shen_zhu
// 600.
const TravelSalerItemData kTravelGoods[] = {
    {"travel_scroll", 1},   {"scroll_backhome", 5},          {"scroll_fix", 10},
    {"huo_li_gan_lu", 10},  {"scroll_power_normal", 30},     {"bi_shui_wan", 30},
    {"bao_fu_wan", 30},     {"shou_bin_xing_deng_guan", 50}, {"bp_seikou_tool", 80},
    {"bp_coral_tool", 100}, {"bp_sapphire_tool", 120},       {"bp_ruby_tool", 240},
    {"lao_hu_tou_tao", 99}, {"tanpan_blue_3", 240},          {"tanpan_red_4", 240},
    {"lun_jing", 300},      {"hou_hai_shen_zhu", 600}};

// A text of nothing but blanks counts as missing, so that it can't replace a default.
bool HasWords(const Json& value) { return value.IsText() && !Trim(value.AsText()).empty(); }

}  // namespace

// The diving club

void Haige::Init(Ref<PawnController> pawn) {
  SimpleWorker::Init(pawn);
  // The bag gets one slot for each row, so the supply list must be complete before Init.
  _beg_others =
      std::make_shared<TBeg>(pawn->_player, "other_sale_beg", static_cast<int>(_otherSupplyList.size()));
  dayUpdate();
  Clock().dayUpdate.Add(this, [this] { dayUpdate(); });
}

void Haige::dayUpdate() {
  // Unsold goods don't add up, because the bag is emptied first: a row with number 5 asks for 5 a
  // day, however many were left. The has_ratio of a row plays no part here.
  _beg_others->RemoveAllItems();
  for (const StallSaler::DayUpdateItem& row : _otherSupplyList)
    _beg_others->AddItem(counter::Goods(row.item_id, row.price_ratio, row.number));
}

Json Haige::ArchiveSave() {
  Json json = SimpleWorker::ArchiveSave();
  json["goods"] = counter::SaveGoods(*_beg_others);
  return json;
}

void Haige::ArchiveLoad(const Json& json) {
  SimpleWorker::ArchiveLoad(json);
  // Init makes the bag that takes the saved goods, so it must have run.
  _beg_others->FromJsonData(json["goods"]);
}

int Haige::LowestPrice(std::string_view itemId, int referencePrice) const {
  // Uses the same rows from which dayUpdate stocks the bag, so the limit holds whatever has been
  // sold.
  return LowestIn(_otherSupplyList, itemId, referencePrice);
}

void Haige::OnOtherStallInvoke(Ref<PlayerState>, Ref<PlayerState>) {
  // The empty list at the end means that this seller buys nothing from the player.
  CommonUIUtils::ShowCommonBuyPanel(_beg_others, OwnerPawn()->_player, /*canBargin=*/true, {});
}

void Haige::OnDivingStallInvoke() {
  // The records are parsed at each opening, so the panel shows the field as it is now. These
  // offers don't pass through the bag and aren't part of the saved goods.
  CommonUIUtils::ShowCommonItemBuyPanel(
      CommonBuyItem::ReadAll(_allSaleItemList), "潜水俱乐部物品兑换",
      LinkConfigManager::HasLink("diving_coin"), "获取专属潜水币",
      [] { LinkConfigManager::AskToOpen("现在参与众筹即可获得专属潜水币，请问是否要前往?", "diving_coin"); });
}

void Haige::Describe(Fields& fields) {
  SimpleWorker::Describe(fields);
  FIELDS(_allSaleItemList, _otherSupplyList);
  fields.Call("OnDivingStallInvoke", [this] { OnDivingStallInvoke(); });
}

// Materials

void Taolin::Init(Ref<PawnController> pawn) {
  Worker::Init(pawn);
  _beg_materials = std::make_shared<TBeg>(nullptr, "material_beg_taolin", kMaterialSlots);
  dayUpdate();
  Clock().dayUpdate.Add(this, [this] { dayUpdate(); });
}

void Taolin::dayUpdate() {
  // Nothing is removed here, so the stock grows. The limit is tested before a row is added and the
  // stock can pass it: at 190, a row with number 50 leads to 240, and the row is then skipped
  // until fewer than 200 are left.
  for (const ItemDaySupplyCell& row : _weekSupplyList)
    if (_beg_materials->GetItemNumber(row.item_id) < kEnoughMaterial)
      _beg_materials->AddItem(counter::Goods(row.item_id, row.price_ratio, row.number));
}

Json Taolin::ArchiveSave() {
  Json json = Worker::ArchiveSave();
  // The stock is the sum of past days and sales, so it can't be worked out again from the rows.
  json["goods"] = counter::SaveGoods(*_beg_materials);
  return json;
}

void Taolin::ArchiveLoad(const Json& json) {
  Worker::ArchiveLoad(json);
  _beg_materials->FromJsonData(json["goods"]);
}

int Taolin::LowestPrice(std::string_view itemId, int referencePrice) const {
  return LowestIn(_weekSupplyList, itemId, referencePrice);
}

void Taolin::Describe(Fields& fields) {
  Worker::Describe(fields);
  FIELDS(_weekSupplyList);
}

// The travelling merchant

void TravelSaler::Init(Ref<PawnController> pawn) {
  Idler::Init(pawn);
  // Triggers of other dialogs arrive here, too. The first word picks out those of this merchant,
  // the second the one that hands over a scroll.
  const auto onInvokeDialogTrigger = [](const AH_Message& message) {
    if (message.Param<std::string>(0) == "travel_saler" && message.Param<std::string>(1) == "give_scroll")
      Give("travel_scroll");
  };
  Messages().AddListener(MESSAGE_TYPE::ON_INVOKE_DIALOG_TRIGGER, onInvokeDialogTrigger, "travel_saler", this);
  // The table is constant, so the merchant gets shared copies of its rows.
  for (const TravelSalerItemData& row : kTravelGoods)
    _allTravelSalerDataList.push_back(std::make_shared<TravelSalerItemData>(row));
}

void TravelSaler::ShowBuyPanel() {
  UIManager& panels = *UIManager::instance;
  // The panel gets its list before it is shown, so that the offers are there when it opens.
  panels.GetPanel<TravelSalerBuyPanel>()->_setTravelSalerItemDataList = _allTravelSalerDataList;
  panels.ShowPanel(UIPanelIndex::TravelSalerBuyPanel);
}

// The foreman

void Liugong::Init(Ref<PawnController> pawn) {
  Idler::Init(pawn);
  ResolveSaleItemConfig();
}

void Liugong::ResolveSaleItemConfig() {
  // Cleared first, so that a missing or unreadable asset leaves no offers instead of old ones.
  _allSaleItemList.clear();
  if (_txt_saleitem_config.empty()) return Log::Warning("Liugong sale item config is missing.");
  try {
    const Json root = GameDataAssetConfigFile::LoadTextAsset(_txt_saleitem_config);
    // The texts come before the offers, so a failure while reading the offers doesn't undo them.
    ResolveDialogConfig(root["liugong_dialog_config"]);
    // The asset can be the bare list of offers, or an object that holds the list under a key.
    _allSaleItemList = CommonBuyItem::ReadAll(root.IsArray() ? root : root.At("liugong_sale_item_config"));
  } catch (const std::exception& error) {
    Log::Warning(std::string("Liugong ResolveSaleItemConfig ERROR: ") + error.what());
  }
}

void Liugong::ResolveDialogConfig(const Json& config) {
  // Each pair holds a reference to a member, so the assignment in the loop below changes the
  // member itself.
  const std::pair<const char*, std::string&> texts[] = {
      {"fallback_random_dialog_content", _fallbackRandomDialogContent},
      {"no_today_labor_task_content", _noTodayLaborTaskContent},
      {"exchange_panel_title", _exchangePanelTitle},
      {"today_labor_selection_text", _todayLaborSelectionText},
      {"exchange_selection_text", _exchangeSelectionText},
      {"get_ticket_button_text", _getTicketButtonText},
      {"get_ticket_dialog_content", _getTicketDialogContent},
      {"go_link_selection_text", _goLinkSelectionText},
      {"cancel_selection_text", _cancelSelectionText}};
  // A missing or blank text leaves the default of the member in place. Only the test trims; the
  // text is stored as it was written.
  for (const auto& [key, text] : texts)
    if (HasWords(config[key])) text = config[key].AsText();
  // These lines have no defaults of their own. If none is found, GetRandomDialogContent uses the
  // fallback text.
  _randomDialogContentList.clear();
  if (const Json& lines = config["random_dialog_content"]; lines.IsArray())
    for (const Json& line : lines.Items())
      if (HasWords(line)) _randomDialogContentList.push_back(line.AsText());
}

void Liugong::ShowExchangePanel() {
  // The callback runs after this method has returned and reads members then, which is why it is
  // tied to `this` through While.
  CommonUIUtils::ShowCommonItemBuyPanel(
      _allSaleItemList, _exchangePanelTitle, LinkConfigManager::HasLink("gong_shi_quan"),
      _getTicketButtonText, While(this, [this] {
        LinkConfigManager::AskToOpen(_getTicketDialogContent, "gong_shi_quan", _goLinkSelectionText,
                                     _cancelSelectionText);
      }));
}

std::string Liugong::GetRandomDialogContent() const {
  // An empty list has nothing to choose from, so it must be tested before OneOf.
  return _randomDialogContentList.empty() ? _fallbackRandomDialogContent
                                          : Random::OneOf(_randomDialogContentList);
}

std::string Liugong::GetTodayLaborTaskContent() const {
  const std::string text =
      InGameManager::instance->IngameTownActivityMgr().GetCurrentLaborDayTaskDetailContent();
  // A blank answer counts as no task, so the player gets a sentence and not an empty bubble.
  return Trim(text).empty() ? _noTodayLaborTaskContent : text;
}

void Liugong::Describe(Fields& fields) {
  Idler::Describe(fields);
  FIELDS(_txt_saleitem_config);
}

}  // namespace seaside
