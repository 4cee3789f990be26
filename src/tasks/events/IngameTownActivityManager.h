#pragma once
#include "core/save/ArchiveInterface.h"
#include "engine/base/Ref.h"
#include "engine/base/Vector.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace seaside {

class AH_Message;
class BegItem;
class HiddenThings;
class PlayerState;
class SceneItem;
class TBeg;
struct LaborDayTaskConfigItem;
struct Picture;

enum class LostItemBoxWarningLevel { Normal, Warning, Critical, Full };

// The town's calendar: markets, fireworks, bills, weddings, the seasons' hidden things, Labor Day, and the
// box for things that the player left on the ground.
class IngameTownActivityManager : public Tracked, public ArchiveInterface {
 public:
  using Item = std::shared_ptr<BegItem>;

  void OnGameStart();
  void OnGameEnd();
  bool PlayFireworkToday() const { return _playFireworkToday; }
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

  // ---- The wedding on the beach, three days after the proposal. There can be only one at a time.
  void BeginMarriage(const std::string& toPlayerNameId);
  bool IsInMarrageLastDay() const { return _isInMarriageLastDay; }  // a wedding is planned
  bool IsTodayMarriageDay() const;                                  // it takes place today and hasn't begun
  const std::string& MarriagePlayerNameId() const { return _marriagePlayerNameId; }
  void OnMarriageShow();
  void OnMarriageShowEnd();

  // ---- Christmas eggs and the blessings of the New Year
  struct ItemCountPair {
    std::string ItemId;  // "xian_jin" means that amount of money
    int Count = 0;
  };
  static bool CanGrantChristmasEventItem();  // whether it is the season
  static bool CanGrantNewYearEventItem();
  void RegenerateChirstmasEgg(int count);
  void RegenerateNewyearFuzi(int count);
  void OnUseChirstmasEgg(Ref<SceneItem> egg);  // call it when an egg was opened
  void OnUseWufu(Ref<SceneItem> wufu);
  std::optional<ItemCountPair> GetRandomEgg() const;  // none if the server hasn't named any gifts
  std::optional<ItemCountPair> GetSockGift();         // once in a real day
  static int GetDay();                                // the days since 1 January 1970, by the device's date

  // ---- Labor Day: one kind of work is paid better each day. `taskId` is the kind of work that the caller
  // rewards: "farming_and_breeding", "outdoor_gathering", "mlr_promotion", "delivery_work" or "wave_club".
  static constexpr const char* LaborDayBuffTag = "labor_day_task_active";
  void RefreshLaborDayTaskFromCloud(bool showQuickMsg);
  void ApplyLaborDayTask(std::string_view taskId, bool showQuickMsg);
  void ClearLaborDayTask();
  const LaborDayTaskConfigItem* CurrentLaborDayTaskConfig() const { return _currentLaborDayTaskConfig; }
  const LaborDayTaskConfigItem* GetActiveLaborDayTaskConfig(std::string_view taskId) const;
  bool CheckIsLaborDayTaskActive(std::string_view taskId) const {
    return GetActiveLaborDayTaskConfig(taskId);
  }
  static bool CheckIsLaborDayBuffShowId(std::string_view buffShowId);
  static std::string GetLaborDayTaskDetailContent(const LaborDayTaskConfigItem* laborTaskConfig);
  std::string GetCurrentLaborDayTaskDetailContent() const;

  // The bonus for a reward; nothing on other days. `Apply` also pays it.
  float GetLaborDayRewardBonusRatio(std::string_view taskId) const;
  int GetLaborDayExtraIntReward(std::string_view taskId, int baseValue) const;
  int GetLaborDayExtraItemCount(std::string_view taskId, int baseCount) const;
  int ApplyLaborDayMoneyBonus(std::string_view taskId, int baseValue) const;
  int ApplyLaborDayPopularityBonus(std::string_view taskId, int baseValue) const;
  Item CreateLaborDayBonusItem(std::string_view taskId, const Item& sourceItem) const;
  void CreateLaborDayBonusCoinItem(std::string_view taskId, const Item& sourceItem, Vec3 position) const;
  // "mining", "tree", "fishing" or "gathering"
  float GetOutdoorGatheringTicketDropChance(std::string_view subType) const;
  static std::string GetLaborDayTicketItemId(const LaborDayTaskConfigItem& activeTaskConfig);
  // Drops the item to the ground, or adds it to the bag. A chance below 0 uses the task's own.
  bool TryGrantLaborDayTicket(std::string_view taskId, std::optional<Vec3> worldPos = {},
                              float overrideChance = -1) const;

  // The text for the bonuses, empty if there are none, and the message that lists them.
  static std::string GetLaborDayMoneyRewardDesc(int addMoney);
  static std::string GetLaborDayPopularityRewardDesc(int addPopularity);
  static std::string GetLaborDayItemRewardDesc(std::string_view itemId, int count);
  void ShowLaborDayBonusRewardQuickMsg(std::string_view taskId,
                                       const std::vector<std::string>& rewardDescList, const Picture* sprite,
                                       float duration) const;

  // ---- The box of lost things
  std::shared_ptr<TBeg> LostItemBeg() const { return _beg_lostItem; }
  bool AddItemToLostItemBeg(Item new_item);     // returns false if the box is full
  float GetLostItemBegUsagePercentage() const;  // from 0 to 1
  LostItemBoxWarningLevel GetLostItemBegWarningLevel() const;
  bool CanPlayerDrawLottery() const;
  void UpdateLostItemBoxTooltipPanel() const;
  int GetAllItemsToLostItemBeg();  // takes them from the player's storages; returns the number of stacks
  void OnMainPlayerChangeScene();  // collects what lies on the ground

  static float GetSurpriseCoinRatio();  // depends on the player's luck

 private:
  static constexpr const char* kOwnerKey = "IngameTownActivityManager";

  void Listen(const char* type, std::function<void(const AH_Message&)> hear);
  void onNewHour();
  void onNewDay();
  void onNewMonth();
  void PlayDueShow();  // begins the wedding or a story of the mayor's, when the player is free
  static void PlayMayorsStory();
  void ListenForWedding();
  void CountDownToMarriage();
  std::string EndEngagement();  // returns the partner's id
  bool IsWeddingDue() const;
  void LoadWedding(const Json& json);
  void SaveWedding(Json& json) const;
  void StartSeasons();
  void LoadSeasons(const Json& json);
  void SaveSeasons(Json& json) const;
  void FetchEggGifts();
  void RefreshLaborDayBuff();
  void ListenForDrops();
  void LoadLostItems(const Json& json);
  void SaveLostItems(Json& json) const;
  void WarnOfLostItems(LostItemBoxWarningLevel level, int percent) const;
  int LostItemPercent() const;

  std::vector<const char*> _heard;  // the types of messages with a listener
  bool _playFireworkToday = false;

  bool _isInMarriageLastDay = false;
  int _lastMarriageDay = -1;  // the days until the wedding
  std::string _marriagePlayerNameId;
  bool _hasComeToWedding = false;         // the player has arrived somewhere on the wedding day
  Ref<PlayerState> _marriageShowPartner;  // set during the ceremony

  std::shared_ptr<HiddenThings> _chirstmasEggs, _wufus;
  std::vector<ItemCountPair> _allIEggGetItemList;
  int _lastGetSockGiftDay = -1;

  const LaborDayTaskConfigItem* _currentLaborDayTaskConfig = nullptr;
  std::string _lastLaborDayNoticeKey;

  std::shared_ptr<TBeg> _beg_lostItem;
};

}  // namespace seaside
