#pragma once
#include "core/CommonOption.h"
#include "engine/base/Vector.h"
#include "ui/notices/RightDownPopInfo.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class BegItem;
class Card;
class CommonBuyItem;
class FeatureSelection;
class GText;
class PawnController;
class PlayerState;
class SII_FishTank;
class ShopAcquireItem;
class TBeg;
class VehicleBase;
struct Picture;

// What the rest of the game uses of the interface: short messages, dialogs, pickers, and panels that are
// filled and opened in one call. Texts are given in Simplified Chinese and shown in the player's language.
class CommonUIUtils {
 public:
  using NumberFunc = std::function<void(int)>;
  using UpdateNumberFunc = std::function<void(int number, Ref<GText> caption)>;
  using SelectItemFunc = std::function<void(std::shared_ptr<BegItem>, int number)>;
  using ProhibitFunc = std::function<bool(const std::shared_ptr<BegItem>&)>;
  using DownLogFunc = std::function<void(bool isOptionHide)>;
  using PopFunc = RightDownPopInfo::RightDownPopDelegate;

  // Short messages. Most are shown for 3 seconds.
  static void AddQuickMsg(std::string_view msg, float seconds = 3, const Picture* sprite = nullptr);
  // Shows `why` and returns false.
  static bool Refuse(std::string_view why);
  // Shows the same text at most once in 30 seconds.
  static void AddQuickMsgInDeltaTime(std::string_view msg, float seconds = 3,
                                     const Picture* sprite = nullptr);
  // Shows the message only if `player` is the player's own character.
  static void PlayerAddQuickMsg(Ref<PawnController> pawn, std::string_view msg);
  static void PlayerAddQuickMsg(int playeruuid, std::string_view msg);

  // Fades to black and back. The player's input is locked in between.
  static void PlayBlack(float seconds_first, float seconds_second, float seconds_third);
  static void PlayBlackIn(float seconds);
  static void PlayBlackOut(float seconds);

  // Lines and options in the dialogue box. To ask in a window, use ShowConfirmPanel.
  static void ShowSelection(const std::vector<CommonOption>& selectionlist, std::string_view dialog_txt,
                            CommonVoidCallBack backcallback = nullptr);
  static void ShowNewConfirmPanel(std::string_view content, CommonVoidCallBack onConfirm,
                                  CommonVoidCallBack onCancel = nullptr);
  // A line whose id is already waiting is not added again. Lines without an id are always added.
  static void AddDownDialog(std::string_view tname, std::string_view desc,
                            std::string_view player_name_id = "",
                            const std::vector<CommonOption>& options = {},
                            const std::optional<std::string>& id = {}, bool forceshow = false,
                            DownLogFunc ionShow = nullptr, DownLogFunc ionHide = nullptr);
  static void PlayerAddDownlog(Ref<PawnController> player, std::string_view tname, std::string_view desc,
                               std::string_view player_name_id = "",
                               const std::vector<CommonOption>& options = {},
                               const std::optional<std::string>& id = {}, bool forceshow = false);
  // Replaces #name#, #male#, #young_guy# and #time#.
  static std::string TranslateContent(std::string_view content, Ref<PlayerState> fromstate);
  static void UnSelectAllBtns();

  // Pickers and progress
  static void ShowNumberSet(NumberFunc finishNumberSetFunc, UpdateNumberFunc updateNumberFunc, int maxNumber,
                            int normalnumber = 1);
  static void ShowPriceSet(NumberFunc finishPriceSetFunc, int normalPrice, std::string_view set_txt);
  static void ShowSelectItem(std::shared_ptr<TBeg> fromBeg, std::shared_ptr<TBeg> toBeg,
                             UpdateNumberFunc onUpdateNumberFunc, SelectItemFunc onFinishFunc,
                             bool canSetNumber = true, bool isSale = false,
                             ProhibitFunc prohibitFunc = nullptr);
  static void ShowSimpleProcessPanel(Ref<Object> trans, float time);
  static void ShowFuncProgressPanel(Ref<Object> trans, std::function<float()> func);

  // Notices and effects
  static void AddItemPop(std::string_view itemId, int number);
  // The refuse callback runs also when the notice times out.
  static void AddRightDownPop(std::string_view title, std::string_view desc,
                              const Picture* set_sprite = nullptr, PopFunc onReceive = nullptr,
                              PopFunc onRefuse = nullptr, bool showTime = false, float setTime = 2,
                              RightDownPopInfo::RightDownPopType t = RightDownPopInfo::OTHERS_);
  static void ShowDamageEffect();
  static void ShowDownBlackGuidePanel(std::string_view content);
  static void HideDownBlackGuidePanel();
  static void ShowLostItemTootipPanel(std::string_view set_txt);
  static void ShowLostItemTootipPanel();

  // Panels that the caller fills. ShowNewCommonBuyPanel: a shop only sells. ShowCommonBuyPanel: also buys.
  static void ShowConfirmPanel(std::string_view content, CommonVoidCallBack onConfirm = nullptr,
                               CommonVoidCallBack onCancel = nullptr);
  static void ShowInfoConfirmPanel(std::string_view content);
  static void ShowVehicleStallPanel(Ref<VehicleBase> vehicle);
  static void ShowCardComprehendPanel(std::string_view desc,
                                      const std::vector<std::shared_ptr<Card>>& cardList);
  static void ShowBegExchangePanel(std::shared_ptr<TBeg> storeBeg, std::string_view storeBegName,
                                   ProhibitFunc checkItemProhibitFunc = nullptr, bool canPushToBeg = true);
  static void ShowWardrobePanel(std::shared_ptr<TBeg> storeBeg, ProhibitFunc checkItemProhibitFunc = nullptr);
  static void ShowCommonBuyPanel(std::shared_ptr<TBeg> shopBeg, std::string_view shopBegName, bool canBargin,
                                 const std::vector<std::shared_ptr<ShopAcquireItem>>& allShopAcqItems);
  static void ShowCommonBuyPanel(std::shared_ptr<TBeg> shopBeg, Ref<PlayerState> salerState, bool canBargin,
                                 const std::vector<std::shared_ptr<ShopAcquireItem>>& allShopAcqItems);
  static void ShowNewCommonBuyPanel(std::shared_ptr<TBeg> shopBeg, std::string_view shopBegName);
  static void ShowCommonItemBuyPanel(const std::vector<std::shared_ptr<CommonBuyItem>>& set_item_list,
                                     std::string_view store_name, bool use_getmore = false,
                                     std::string_view txt_getmore = "",
                                     CommonVoidCallBack getmorefunc = nullptr);
  static void ShowMainPropertyBeg(int index);  // a MainPropertyPanel::Page
  static void ShowMakeItemPanel(int useMoney);
  static void ShowBreakDownItemPanel(int useMoney);
  static void ShowInspirationMachinePanel(int maxCount, int needCount, int scene,
                                          std::function<void(int, int)> onFinishRollFunc);
  static void ShowInspirationGetPanel(const std::vector<std::string>& tag_list);
  static void ShowInspirationLosePanel(const std::vector<std::string>& tag_list);
  static void ShowMainScreenPeopleInteractPanel(
      Ref<PlayerState> fromState, const std::vector<std::shared_ptr<FeatureSelection>>& featureSelections);
  static void ShowItemFloatWithButtonPanel(std::shared_ptr<BegItem> bitem,
                                           const std::vector<CommonOption>& option_list);
  static void ShowFishTankPanel(Ref<SII_FishTank> fish_tank);
  static void ShowFishTankPlacePanel(Ref<SII_FishTank> fish_tank);
  static void ShowLoverChangeClothPanel(Ref<PlayerState> player);

  // Gives the item to the player and shows a message. If the bag is full, the item drops to the ground.
  static void AddItemToPlayer(std::shared_ptr<BegItem> item, bool isRightDownPop = false);
  static void AddItemToPlayer(const std::vector<std::shared_ptr<BegItem>>& item_list,
                              bool isRightDownPop = false);

  // For panels beside a thing in the world: its position on the canvas, limited to the middle of the screen.
  static Vec2 WorldPosToUIPos(Vec3 wpos);

  static void OnGameStart();  // clears what the last game left behind

 private:
  inline static int downlogUUID = 0;
};

}  // namespace seaside
