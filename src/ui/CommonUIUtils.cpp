/*
 * Lets game code open panels, show short messages and give items to the player without knowing the
 * UI classes. The usual path is to fetch a panel by its id, write the data into its fields and
 * then show it, which Open does in one go. Messages take a shorter way and are handed straight to
 * a panel's own method. Between calls two things are remembered here: when a text was last shown,
 * and a running number for dialogue lines without an id.
 */
#include "ui/CommonUIUtils.h"

#include "characters/PawnManager.h"
#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/GlobalRefs.h"
#include "core/InGameManager.h"
#include "core/time/G_Time.h"
#include "dialog/FeatureDialog.h"
#include "dialog/FeatureDialogManager.h"
#include "dialog/Talk.h"
#include "economy/panels/BuyPanel.h"
#include "economy/panels/PriceSetPanel.h"
#include "economy/panels/ShopListPanels.h"
#include "economy/panels/StallPanel.h"
#include "engine/base/Log.h"
#include "engine/base/OrderedMap.h"
#include "engine/draw/Camera.h"
#include "engine/scene/World.h"
#include "engine/time/Time.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"
#include "engine/ui/Ui.h"
#include "homes/panels/FishPlacePanel.h"
#include "homes/panels/FishTankPanel.h"
#include "items/bags/BegItem.h"
#include "items/bags/BegManager.h"
#include "items/bags/TBeg.h"
#include "items/panels/ItemBreakDownPanel.h"
#include "items/panels/LostItemBoxTooptipPanel.h"
#include "items/panels/MakeItemPanel.h"
#include "minigames/panels/CardCell.h"
#include "minigames/panels/CardComprehendPanel.h"
#include "player/panels/GetInspirationTagPanel.h"
#include "player/panels/InspirationMachinePanel.h"
#include "tables/ItemConfig.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/dialogs/ConfirmPanel.h"
#include "ui/dialogs/InfoConfirmPanel.h"
#include "ui/dialogs/NumberSetPanel.h"
#include "ui/dialogs/SelectItemPanel.h"
#include "ui/dialogs/SimpleProgressPanel.h"
#include "ui/notices/ItemPopPanel.h"
#include "ui/notices/QuickMsgPanel.h"
#include "ui/notices/RightDownPopPanel.h"
#include "ui/panels/BegExchangePanel.h"
#include "ui/panels/WardrobePanel.h"
#include "ui/panels/clothes/LoverChangeClothPanel.h"
#include "ui/panels/hud/BlackPanel.h"
#include "ui/panels/hud/DamagePanel.h"
#include "ui/panels/hud/DownBlackGuidePanel.h"
#include "ui/panels/hud/DownDialogPanel.h"
#include "ui/panels/hud/MainScreenPeopleInteractPanel.h"
#include "ui/panels/sheet/MainPropertyPanel.h"
#include "ui/tooltips/ItemFloatWindowWithButtonPanel.h"
#include "ui/widgets/GButton.h"
#include "world/objects/CoinItem.h"

#include <algorithm>

namespace seaside {

namespace {

constexpr double kSilence = 30;  // seconds
constexpr float kMiddle = 0.3f;  // share of the screen to each side of its centre

// The key is the text as the caller passed it, before translation. The table outlives a single
// game, so OnGameStart has to empty it.
OrderedMap<std::string, double> _quickMsgDeltaTimeDict;  // real seconds at which a text was last shown

template <class T>
Ref<T> Panel(const char* id) {
  // Apart from AddQuickMsg, the callers use the result without a null check, so the UIManager must
  // exist and know the panel.
  return UIManager::instance->GetPanel<T>(id);
}

// Fills a panel, then opens it.
template <class T, class Fill>
void Open(const char* id, Fill fill) {
  // `fill` runs within this call and isn't kept, so the callers' lambdas may capture by reference
  // and move their arguments into the panel. The data goes in before ShowPanel, so that the panel
  // finds it on opening.
  fill(*Panel<T>(id));
  UIManager::instance->ShowPanel(id);
}

void ShowBuyPanel(std::shared_ptr<TBeg> goods, Ref<PawnController> saler, std::string_view name,
                  bool canBargin, const std::vector<std::shared_ptr<ShopAcquireItem>>& wanted) {
  // Both forms of ShowCommonBuyPanel end here. Every call writes all five fields, so no seller,
  // name or list of wanted items is left over from the shop before.
  Open<BuyPanel>(UIPanelIndex::CommonBuyPanel, [&](BuyPanel& panel) {
    panel._setShopBeg = std::move(goods);
    panel._saler = saler;
    panel._fromBegName = name;
    panel._canBargin = canBargin;
    panel._allShopAcquireItems = wanted;
  });
}

}  // namespace

// Without this, a text shown shortly before a new game starts could still be held back in it.
void CommonUIUtils::OnGameStart() { _quickMsgDeltaTimeDict.Clear(); }

void CommonUIUtils::AddQuickMsg(std::string_view msg, float seconds, const Picture* sprite) {
  Ref<QuickMsgPanel> panel;
  // While the UIManager is missing or has no panels, the message panel is searched for in the
  // world under the same id. If that finds nothing either, the text goes to the log.
  if (UIManager::instance && UIManager::instance->HasPanels())
    panel = Panel<QuickMsgPanel>(UIPanelIndex::QuickMsgPanel);
  else if (const Ref<Object> object = World::instance().Find(UIPanelIndex::QuickMsgPanel))
    panel = object->Get<QuickMsgPanel>();
  if (panel)
    panel->AddMsg(GText::GetLocalizeText(msg), seconds, sprite);
  else
    Log::Warning("nothing here shows messages: " + std::string(msg));
}

// Returns false in any case, so that a check can explain itself and fail in one line: `return
// Refuse(...)`.
bool CommonUIUtils::Refuse(std::string_view why) {
  AddQuickMsg(why);
  return false;
}

// Shows a text at most once in 30 seconds of real time. Shown at second 100, it is dropped at 120
// and appears again at 130. A dropped call doesn't store its time, so asking again and again can't
// put the next showing off. Different texts don't hold each other back.
void CommonUIUtils::AddQuickMsgInDeltaTime(std::string_view msg, float seconds, const Picture* sprite) {
  const double now = Time::instance().RealNow();
  const double* shown = _quickMsgDeltaTimeDict.Find(msg);
  if (shown && now - *shown < kSilence) return;
  _quickMsgDeltaTimeDict[msg] = now;
  AddQuickMsg(msg, seconds, sprite);
}

void CommonUIUtils::PlayerAddQuickMsg(Ref<PawnController> pawn, std::string_view msg) {
  // The text goes to the panel as it is, untranslated and for 3 seconds. There is no way around a
  // missing panel here, unlike in AddQuickMsg.
  if (PawnManager::instance->CheckIsPlayer(pawn))
    Panel<QuickMsgPanel>(UIPanelIndex::QuickMsgPanel)->AddMsg(msg, 3);
}

void CommonUIUtils::PlayerAddQuickMsg(int playeruuid, std::string_view msg) {
  // An unknown uuid is passed over silently, and the call below drops the text if the character
  // isn't the player.
  if (const Ref<PlayerState> player = PawnManager::instance->GetPlayerByUUID(playeruuid))
    PlayerAddQuickMsg(player->Controller(), msg);
}

void CommonUIUtils::PlayBlack(float seconds_first, float seconds_second, float seconds_third) {
  Panel<BlackPanel>(UIPanelIndex::BlackPanel)->PlayBlack(seconds_first, seconds_second, seconds_third);
}

void CommonUIUtils::PlayBlackIn(float seconds) {
  Panel<BlackPanel>(UIPanelIndex::BlackPanel)->PlayBlackIn(seconds);
}

void CommonUIUtils::PlayBlackOut(float seconds) {
  Panel<BlackPanel>(UIPanelIndex::BlackPanel)->PlayBlackOut(seconds);
}

void CommonUIUtils::ShowSelection(const std::vector<CommonOption>& selectionlist, std::string_view dialog_txt,
                                  CommonVoidCallBack backcallback) {
  // The page is created for this one question, so the options and the callback of an earlier one
  // can't get into it.
  const auto page = std::make_shared<FeatureDialog>(std::string(dialog_txt));
  for (const CommonOption& option : selectionlist) page->selection_list.push_back(talk::Option(option));
  // The flag that comes with hiding is ignored. An empty callback isn't wrapped, else the page
  // would hold a lambda that calls an empty function.
  if (backcallback) page->_on_hide = [call = std::move(backcallback)](bool) { call(); };
  Dialogs().InvokeDownDialog(page, "", Player());
}

// Asks in the dialogue box, by way of ShowSelection. ShowConfirmPanel asks the same kind of
// question in a panel of its own.
void CommonUIUtils::ShowNewConfirmPanel(std::string_view content, CommonVoidCallBack onConfirm,
                                        CommonVoidCallBack onCancel) {
  ShowSelection({Costly({"确定", std::move(onConfirm)}), WayOut({"取消", std::move(onCancel)})}, content);
}

void CommonUIUtils::AddDownDialog(std::string_view tname, std::string_view desc,
                                  std::string_view player_name_id, const std::vector<CommonOption>& options,
                                  const std::optional<std::string>& id, bool forceshow, DownLogFunc ionShow,
                                  DownLogFunc ionHide) {
  const Ref<PlayerState> speaker = PawnManager::instance->GetPlayerByPeopleNameId(player_name_id);
  // The speaker's own wording comes first and the placeholders are filled in afterwards, so those
  // that InOwnWords leaves or brings in are replaced too. If the name id belongs to nobody, the
  // text stays as it is, with its placeholders, because TranslateContent needs a person.
  const std::string text = speaker ? TranslateContent(speaker->InOwnWords(desc), speaker) : std::string(desc);
  // The id "shop" gives "Interact_shop". Without an id the running number is used and raised, so
  // that two such lines don't get the same one.
  const std::string lineId = "Interact_" + (id ? *id : std::to_string(downlogUUID++));
  Panel<DownDialogPanel>(UIPanelIndex::DownDialogPanel)
      ->AddNewDownDialog(tname, text, options, lineId, forceshow, player_name_id, std::move(ionShow),
                         std::move(ionHide));
}

void CommonUIUtils::PlayerAddDownlog(Ref<PawnController> player, std::string_view tname,
                                     std::string_view desc, std::string_view player_name_id,
                                     const std::vector<CommonOption>& options,
                                     const std::optional<std::string>& id, bool forceshow) {
  // Lines for other characters are dropped. The callbacks for showing and hiding can't be passed
  // this way.
  if (PawnManager::instance->CheckIsPlayer(player))
    AddDownDialog(tname, desc, player_name_id, options, id, forceshow);
}

// Replaces each #key# in a text. #name# and #male# are about `fromstate`, which must not be null
// for them; #young_guy# is about the player, and #time# follows the clock. The values are looked
// up at the moment of the call, so the same line can greet differently in the morning and at
// night.
std::string CommonUIUtils::TranslateContent(std::string_view content, Ref<PlayerState> fromstate) {
  const auto valueOf = [&](std::string_view key) -> std::string {
    if (key == "name") return fromstate->PeopleName();
    if (key == "male") return GText::GetLocalizeText(fromstate->Gender() ? "他" : "她");
    if (key == "young_guy") return GText::GetLocalizeText(Player()->Gender() ? "小伙子" : "小姑娘");
    if (key == "time") {
      const int hour = Clock().Hour();
      // 6 to 10 is morning and 11 to 17 is afternoon. All other hours, such as 5 or 18, fall
      // through to evening.
      return GText::GetLocalizeText(hour >= 6 && hour <= 10    ? "早上"
                                    : hour >= 11 && hour <= 17 ? "下午"
                                                               : "晚上");
    }
    // A key that isn't known disappears from the text together with its # signs.
    return "";
  };
  std::string text;
  // Each round copies the text before a #, adds the value of the key up to the next #, and cuts
  // both off the front. From "Hi #name#!" the first round takes "Hi " and the name and leaves "!";
  // the second finds no # and returns. If the closing # is missing, the result ends before the
  // opening one.
  while (true) {
    const size_t begin = content.find('#');
    // If there is no #, `begin` is npos and substr takes the whole rest, so the test for the end
    // can come after the copy.
    text += content.substr(0, begin);
    if (begin == std::string_view::npos) return text;
    const size_t end = content.find('#', begin + 1);
    if (end == std::string_view::npos) return text;
    text += valueOf(content.substr(begin + 1, end - begin - 1));
    content.remove_prefix(end + 1);
  }
}

void CommonUIUtils::UnSelectAllBtns() { Ui::instance().Select(nullptr); }

void CommonUIUtils::ShowNumberSet(NumberFunc finishNumberSetFunc, UpdateNumberFunc updateNumberFunc,
                                  int maxNumber, int normalnumber) {
  // The start number is set after ShowPanel, so this can't go through Open, which shows the panel
  // last. `maxNum` is already in place by then. `isAnswered` is reset because the same panel may
  // have been answered before.
  const auto panel = Panel<NumberSetPanel>(UIPanelIndex::NumberSetPanel);
  panel->onFinishSetNumber = std::move(finishNumberSetFunc);
  panel->maxNum = maxNumber;
  panel->isAnswered = false;
  panel->_onUpdateNumber = std::move(updateNumberFunc);
  UIManager::instance->ShowPanel(UIPanelIndex::NumberSetPanel);
  panel->SetThisNum(normalnumber);
}

void CommonUIUtils::ShowPriceSet(NumberFunc finishPriceSetFunc, int normalPrice, std::string_view set_txt) {
  Open<PriceSetPanel>(UIPanelIndex::PriceSetPanel, [&](PriceSetPanel& panel) {
    panel.set_txt = set_txt;
    panel.onFinishSetPrice = std::move(finishPriceSetFunc);
    panel.normal_price = normalPrice;
  });
}

void CommonUIUtils::ShowSelectItem(std::shared_ptr<TBeg> fromBeg, std::shared_ptr<TBeg>,
                                   UpdateNumberFunc onUpdateNumberFunc, SelectItemFunc onFinishFunc,
                                   bool canSetNumber, bool isSale, ProhibitFunc prohibitFunc) {
  // An empty `prohibitFunc` forbids nothing. This lambda refers to the parameter itself, so it
  // must not be used after the move into the panel further down.
  const auto canBeChosen = [&](const TBeg::Item& item) { return !prohibitFunc || !prohibitFunc(item); };
  // Also catches a bag that has things in it, all of them prohibited. The player then gets a
  // message instead of an empty panel, and `onFinishFunc` isn't called.
  if (fromBeg->GetAllBegItems(canBeChosen).empty()) return AddQuickMsg("这里没有可选的东西");
  Open<SelectItemPanel>(UIPanelIndex::SelectItemPanel, [&](SelectItemPanel& panel) {
    panel._frombeg = std::move(fromBeg);
    panel.onFinishSelectItemFunc = std::move(onFinishFunc);
    panel._numberSetFunc = std::move(onUpdateNumberFunc);
    panel._canSetNumber = canSetNumber;
    panel._isSale = isSale;
    panel.checkItemProhibitFunc = std::move(prohibitFunc);
  });
}

void CommonUIUtils::ShowSimpleProcessPanel(Ref<Object> trans, float time) {
  Panel<SimpleProgressPanel>(UIPanelIndex::SimpleProgressPanel)->ShowNormalProgress(trans, time);
}

// Takes the progress from `func`, where ShowSimpleProcessPanel works with a given time.
void CommonUIUtils::ShowFuncProgressPanel(Ref<Object> trans, std::function<float()> func) {
  Panel<SimpleProgressPanel>(UIPanelIndex::SimpleProgressPanel)->ShowFuncProgress(trans, std::move(func));
}

void CommonUIUtils::AddItemPop(std::string_view itemId, int number) {
  Panel<ItemPopPanel>(UIPanelIndex::ItemPopPanel)->AddItemPopInfo(itemId, number);
}

void CommonUIUtils::AddRightDownPop(std::string_view title, std::string_view desc, const Picture* set_sprite,
                                    PopFunc onReceive, PopFunc onRefuse, bool showTime, float setTime,
                                    RightDownPopInfo::RightDownPopType t) {
  Panel<RightDownPopPanel>(UIPanelIndex::RightDownPopPanel)
      ->AddPopInfo(title, desc, set_sprite, std::move(onReceive), std::move(onRefuse), showTime, setTime, t);
}

void CommonUIUtils::ShowDamageEffect() { Panel<DamagePanel>(UIPanelIndex::DamagePanel)->PlayBloodEffect(); }

void CommonUIUtils::ShowDownBlackGuidePanel(std::string_view content) {
  // Opened and closed by its own Show and Hide, not through UIManager::ShowPanel. The text is
  // translated here.
  Panel<DownBlackGuidePanel>(UIPanelIndex::DownBlackGuidePanel)->Show(GText::GetLocalizeText(content));
}

void CommonUIUtils::HideDownBlackGuidePanel() {
  Panel<DownBlackGuidePanel>(UIPanelIndex::DownBlackGuidePanel)->Hide();
}

void CommonUIUtils::ShowLostItemTootipPanel(std::string_view set_txt) {
  // The text has to be set before opening. The overload without a text, called next, shows
  // whatever the label holds at that time.
  Panel<LostItemBoxTooptipPanel>(UIPanelIndex::LostItemBoxTooptipPanel)
      ->txt_desc->SetText(std::string(set_txt));
  ShowLostItemTootipPanel();
}

void CommonUIUtils::ShowLostItemTootipPanel() {
  UIManager::instance->ShowPanel(UIPanelIndex::LostItemBoxTooptipPanel);
}

void CommonUIUtils::ShowConfirmPanel(std::string_view content, CommonVoidCallBack onConfirm,
                                     CommonVoidCallBack onCancel) {
  Open<ConfirmPanel>(UIPanelIndex::ConfirmPanel, [&](ConfirmPanel& panel) {
    panel._confirmFunc = std::move(onConfirm);
    panel._cancelFunc = std::move(onCancel);
    // The panel serves one question after another, so the flags are cleared together with the new
    // callbacks. Otherwise the answer to the last question would still stand.
    panel.isAnswered = panel.asksToLeave = false;
    panel.txt_content->SetText(content);
  });
}

void CommonUIUtils::ShowInfoConfirmPanel(std::string_view content) {
  Open<InfoConfirmPanel>(UIPanelIndex::InfoConfirmPanel,
                         [&](InfoConfirmPanel& panel) { panel.txt_content->SetText(content); });
}

void CommonUIUtils::ShowVehicleStallPanel(Ref<VehicleBase> vehicle) {
  Open<StallPanel>(UIPanelIndex::StallPanel, [&](StallPanel& panel) { panel._stallVehicle = vehicle; });
}

void CommonUIUtils::ShowCardComprehendPanel(std::string_view desc,
                                            const std::vector<std::shared_ptr<Card>>& cardList) {
  // With any other number of cards nothing opens and nobody is told. The loop below goes by the
  // cells of the panel, and `at` would throw if there were more of them than cards.
  if (cardList.size() != 3) return;
  Open<CardComprehendPanel>(UIPanelIndex::CardComprehendPanel, [&](CardComprehendPanel& panel) {
    for (size_t i = 0; i < panel._cardCellList.size(); ++i) panel._cardCellList[i]->SetTCard(cardList.at(i));
    panel.txt_desc->SetText(desc);
  });
}

void CommonUIUtils::ShowBegExchangePanel(std::shared_ptr<TBeg> storeBeg, std::string_view storeBegName,
                                         ProhibitFunc checkItemProhibitFunc, bool canPushToBeg) {
  Open<BegExchangePanel>(UIPanelIndex::BegExchangePanel, [&](BegExchangePanel& panel) {
    panel._setStoreBeg = std::move(storeBeg);
    panel._fromBegName = storeBegName;
    panel.checkItemProhibitFunc = std::move(checkItemProhibitFunc);
    panel._canPushToBeg = canPushToBeg;
  });
}

void CommonUIUtils::ShowWardrobePanel(std::shared_ptr<TBeg> storeBeg, ProhibitFunc checkItemProhibitFunc) {
  Open<WardrobePanel>(UIPanelIndex::WardrobePanel, [&](WardrobePanel& panel) {
    panel._setWardrobeBeg = std::move(storeBeg);
    panel.checkItemProhibitFunc = std::move(checkItemProhibitFunc);
  });
}

void CommonUIUtils::ShowCommonBuyPanel(std::shared_ptr<TBeg> shopBeg, std::string_view shopBegName,
                                       bool canBargin,
                                       const std::vector<std::shared_ptr<ShopAcquireItem>>& allShopAcqItems) {
  // A shop without a person behind it: the seller is null and only the name is known.
  ShowBuyPanel(std::move(shopBeg), nullptr, shopBegName, canBargin, allShopAcqItems);
}

void CommonUIUtils::ShowCommonBuyPanel(std::shared_ptr<TBeg> shopBeg, Ref<PlayerState> salerState,
                                       bool canBargin,
                                       const std::vector<std::shared_ptr<ShopAcquireItem>>& allShopAcqItems) {
  // Here `salerState` is required, as both the controller and the name on the panel are taken from
  // it.
  ShowBuyPanel(std::move(shopBeg), salerState->Controller(), salerState->PeopleName(), canBargin,
               allShopAcqItems);
}

void CommonUIUtils::ShowNewCommonBuyPanel(std::shared_ptr<TBeg> shopBeg, std::string_view shopBegName) {
  Open<NewBuyPanel>(UIPanelIndex::NewBuyPanel, [&](NewBuyPanel& panel) {
    // Translates the shop's name here, while ShowCommonBuyPanel hands it to the panel as it came.
    panel.txt_storeName->SetText(GText::GetLocalizeText(shopBegName));
    panel._supplyBeg = std::move(shopBeg);
  });
}

void CommonUIUtils::ShowCommonItemBuyPanel(const std::vector<std::shared_ptr<CommonBuyItem>>& set_item_list,
                                           std::string_view store_name, bool use_getmore,
                                           std::string_view txt_getmore, CommonVoidCallBack getmorefunc) {
  Open<CommonItemBuyPanel>(UIPanelIndex::CommonItemBuyPanel, [&](CommonItemBuyPanel& panel) {
    panel._allItemList = set_item_list;
    panel.txt_storeName->SetText(GText::GetLocalizeText(store_name));
    panel._btn_getmore->Host().SetActive(use_getmore);
    // The button was just hidden, so its old text and handlers can stay. `txt_getmore` and
    // `getmorefunc` are ignored in this case.
    if (!use_getmore) return;
    panel._txt_getmore->SetText(txt_getmore);
    // The button still has the handlers of the last shop that used it. Without clearing them, one
    // press would run those as well.
    panel._btn_getmore->onClick.Clear();
    panel._btn_getmore->onClick.Add(Owner(), std::move(getmorefunc));
  });
}

void CommonUIUtils::ShowMainPropertyBeg(int index) {
  Open<MainPropertyPanel>(UIPanelIndex::MainPropertyPanel,
                          [&](MainPropertyPanel& panel) { panel.outSetPanelIndex = index; });
}

void CommonUIUtils::ShowMakeItemPanel(int useMoney) {
  Open<MakeItemPanel>(UIPanelIndex::MakeItemPanel, [&](MakeItemPanel& panel) { panel._useMoney = useMoney; });
}

void CommonUIUtils::ShowBreakDownItemPanel(int useMoney) {
  Open<ItemBreakDownPanel>(UIPanelIndex::ItemBreakDownPanel,
                           [&](ItemBreakDownPanel& panel) { panel._useMoney = useMoney; });
}

void CommonUIUtils::ShowInspirationMachinePanel(int maxCount, int needCount, int scene,
                                                std::function<void(int, int)> onFinishRollFunc) {
  Open<InspirationMachinePanel>(UIPanelIndex::InspirationMachinePanel, [&](InspirationMachinePanel& panel) {
    panel._maxInspirationCount = maxCount;
    panel._needInspirationCount = needCount;
    panel._scene = scene;
    panel._onFinishedRollFunc = std::move(onFinishRollFunc);
  });
}

void CommonUIUtils::ShowInspirationGetPanel(const std::vector<std::string>& tag_list) {
  Open<GetInspirationTagPanel>(UIPanelIndex::GetInspirationTagPanel, [&](GetInspirationTagPanel& panel) {
    panel.SetInspirationTag(tag_list);
    // Gains and losses share one panel, and this flag is all that tells them apart. Both functions
    // must set it, since it would otherwise keep its last value.
    panel._isGet = true;
  });
}

void CommonUIUtils::ShowInspirationLosePanel(const std::vector<std::string>& tag_list) {
  Open<GetInspirationTagPanel>(UIPanelIndex::GetInspirationTagPanel, [&](GetInspirationTagPanel& panel) {
    panel.SetInspirationTag(tag_list);
    panel._isGet = false;
  });
}

void CommonUIUtils::ShowMainScreenPeopleInteractPanel(
    Ref<PlayerState> fromState, const std::vector<std::shared_ptr<FeatureSelection>>& featureSelections) {
  Open<MainScreenPeopleInteractPanel>(UIPanelIndex::MainScreenPeopleInteractPanel,
                                      [&](MainScreenPeopleInteractPanel& panel) {
                                        panel._set_featureSelections = featureSelections;
                                        panel._set_player = fromState;
                                      });
}

void CommonUIUtils::ShowItemFloatWithButtonPanel(std::shared_ptr<BegItem> bitem,
                                                 const std::vector<CommonOption>& option_list) {
  Open<ItemFloatWindowWithButtonPanel>(UIPanelIndex::ItemFloatWindowWithButtonPanel,
                                       [&](ItemFloatWindowWithButtonPanel& panel) {
                                         panel._setBegItem = std::move(bitem);
                                         panel._setCommonVoidCallbackList = option_list;
                                       });
}

void CommonUIUtils::ShowFishTankPanel(Ref<SII_FishTank> fish_tank) {
  Open<FishTankPanel>(UIPanelIndex::FishTankPanel,
                      [&](FishTankPanel& panel) { panel._fishTank = fish_tank; });
}

void CommonUIUtils::ShowFishTankPlacePanel(Ref<SII_FishTank> fish_tank) {
  Open<FishPlacePanel>(UIPanelIndex::FishPlacePanel,
                       [&](FishPlacePanel& panel) { panel._fishTank = fish_tank; });
}

void CommonUIUtils::ShowLoverChangeClothPanel(Ref<PlayerState> player) {
  Open<LoverChangeClothPanel>(UIPanelIndex::LoverChangeClothPanel,
                              [&](LoverChangeClothPanel& panel) { panel._setPlayer = player; });
}

// Gives an item in one of three ways: cash is added to the money, an item that fits goes into the
// main bag, and one that doesn't is laid down where the player stands. `item` must not be null,
// and unless it is cash its id needs a row in ItemConfig.
void CommonUIUtils::AddItemToPlayer(std::shared_ptr<BegItem> item, bool isRightDownPop) {
  const Ref<PlayerState> player = Player();
  // Cash doesn't enter the bag. The amount is in `_add_intval`; `number` isn't looked at, and
  // neither is `isRightDownPop`.
  if (item->itemId == "xian_jin") {
    player->ChangeMoney(static_cast<float>(item->_add_intval), /*has_tax=*/true);
    AddQuickMsg(GText::GFormat("您获得了<color=yellow>{0}</color>现金", {item->_add_intval}));
    return;
  }
  const ItemConfig& row = *ItemConfig::GetData(item->itemId);
  // Must be asked before AddItem, because afterwards the player has the garment in any case.
  // Clothes of which the player already has a piece aren't marked as new.
  const bool isNewCloth =
      row.ItemType == BegItemType::CLOTH_ &&
      !InGameManager::instance->BegMgr().PlayerHasItem(item->itemId, /*includeMain=*/true);
  // Copies for the notices below, taken while `item` still describes just what was given.
  const std::string id = item->itemId;
  const int number = item->number;
  // Tests with the same `canFold` as the adding below, so that both agree on whether an item may
  // join a stack.
  if (!player->MainBeg()->CanAddItem(item, /*canFold=*/true)) {
    if (const Ref<CoinItem> pickup = CoinItem::CreateCoinItem(item, player->Host().Position(), 0.5f))
      pickup->TellNoRoom(
          GText::GFormat("{0}：{1}", {GText::GetLocalizeText(Word("beg_full_1")), ItemName(id)}),
          row.Sprite());
    return;
  }
  // After this, the item may have joined another stack.
  player->MainBeg()->AddItem(item, -1, /*canFold=*/true);
  if (isNewCloth) player->MarkClothAsNew(id);
  // The player gets one of two notices: the item pop-up here, or the quick message with the
  // picture below.
  if (isRightDownPop) return AddItemPop(id, number);
  // Three pieces are shown with "X3" after the name, a single one without a number.
  AddQuickMsg(GText::GFormat("获得物品 <color=yellow>{0}{1}</color>",
                             {GText::GetLocalizeText(row.textName),
                              number < 2 ? std::string() : "X" + std::to_string(number)}),
              3, row.Sprite());
}

void CommonUIUtils::AddItemToPlayer(const std::vector<std::shared_ptr<BegItem>>& item_list,
                                    bool isRightDownPop) {
  // Each item is judged by itself. When the bag fills up halfway, the first ones are kept and
  // later ones may be laid down, each with its own notice.
  for (const std::shared_ptr<BegItem>& item : item_list) AddItemToPlayer(item, isRightDownPop);
}

// Turns a place in the world into a position on the panel canvas, measured from its pivot. The
// result is held near the middle, so something at the edge or outside the view still gets a
// visible place.
Vec2 CommonUIUtils::WorldPosToUIPos(Vec3 wpos) {
  const Rect& root = *Rect::Of(*GlobalRefs::PanelCanvas());
  const Vec2 share = Camera::Main()->ToViewport(wpos);
  // Works out one axis. With a size of 1920 and a pivot of 0.5, a share of 0.4 gives 768 - 960 =
  // -192. A share of 0.9 gives 768, which is cut to 0.3 * 1920 = 576. The limits are centred on
  // the screen only if the pivot is 0.5.
  const auto place = [](float share, float size, float pivot) {
    return std::clamp(share * size - size * pivot, -kMiddle * size, kMiddle * size);
  };
  return {place(share.x, root.Size().x, root.Pivot().x), place(share.y, root.Size().y, root.Pivot().y)};
}

}  // namespace seaside
