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

// The town's calendar: markets, fireworks, bills and weddings, what the seasons hide in the town, the work of
// the day around Labor Day, and the box for what the player left lying about.
class IngameTownActivityManager : public Tracked, public ArchiveInterface {
 public:
  using Item = std::shared_ptr<BegItem>;

  void OnGameStart();
  void OnGameEnd();
  bool PlayFireworkToday() const { return _playFireworkToday; }
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

  // ---- A wedding is held on the beach, three days after the proposal. One at a time.
  void BeginMarriage(const std::string& toPlayerNameId);
  bool IsInMarrageLastDay() const { return _isInMarriageLastDay; }  // one is coming
  bool IsTodayMarriageDay() const;                                  // it is still to be held today
  const std::string& MarriagePlayerNameId() const { return _marriagePlayerNameId; }
  void OnMarriageShow();
  void OnMarriageShowEnd();

  // ---- Christmas eggs and the New Year's blessings
  struct ItemCountPair {
    std::string ItemId;  // "xian_jin": that much cash
    int Count = 0;
  };
  static bool CanGrantChristmasEventItem();  // it is the season
  static bool CanGrantNewYearEventItem();
  void RegenerateChirstmasEgg(int count);
  void RegenerateNewyearFuzi(int count);
  void OnUseChirstmasEgg(Ref<SceneItem> egg);  // it was opened
  void OnUseWufu(Ref<SceneItem> wufu);
  std::optional<ItemCountPair> GetRandomEgg() const;  // none while the server has named no gifts
  std::optional<ItemCountPair> GetSockGift();         // once a real day
  static int GetDay();                                // by the device's date, from the first of January 1970

  // ---- Labor Day: one kind of work pays more today. `taskId` is the kind that the caller stands for:
  // "farming_and_breeding", "outdoor_gathering", "mlr_promotion", "delivery_work" or "wave_club".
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

  // What comes on top of a reward; nothing on other days. `Apply` pays it, too.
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
  // Onto the ground there, or into the bag. Below 0 the chance is the task's own.
  bool TryGrantLaborDayTicket(std::string_view taskId, std::optional<Vec3> worldPos = {},
                              float overrideChance = -1) const;

  // Words for the extras, empty when there is none, and the message that lists them.
  static std::string GetLaborDayMoneyRewardDesc(int addMoney);
  static std::string GetLaborDayPopularityRewardDesc(int addPopularity);
  static std::string GetLaborDayItemRewardDesc(std::string_view itemId, int count);
  void ShowLaborDayBonusRewardQuickMsg(std::string_view taskId,
                                       const std::vector<std::string>& rewardDescList, const Picture* sprite,
                                       float duration) const;

  // ---- The lost-item box
  std::shared_ptr<TBeg> LostItemBeg() const { return _beg_lostItem; }
  bool AddItemToLostItemBeg(Item new_item);     // false when it is full
  float GetLostItemBegUsagePercentage() const;  // 0 to 1
  LostItemBoxWarningLevel GetLostItemBegWarningLevel() const;
  bool CanPlayerDrawLottery() const;
  void UpdateLostItemBoxTooltipPanel() const;
  int GetAllItemsToLostItemBeg();  // from the player's storages; how many stacks
  void OnMainPlayerChangeScene();  // sweeps up what lies on the ground

  static float GetSurpriseCoinRatio();  // the player's luck

 private:
  static constexpr const char* kOwnerKey = "IngameTownActivityManager";

  void Listen(const char* type, std::function<void(const AH_Message&)> hear);
  void onNewHour();
  void onNewDay();
  void onNewMonth();
  void onPlayerChangeScene(const AH_Message& message);
  void CountDownToMarriage();
  void StartSeasons();
  void LoadSeasons(const Json& json);
  void FetchEggGifts();
  void RefreshLaborDayBuff();
  void ListenForDrops();
  void LoadLostItems(const Json& json);
  void SaveLostItems(Json& json) const;
  void WarnOfLostItems(LostItemBoxWarningLevel level, int percent) const;
  int LostItemPercent() const;

  std::vector<const char*> _heard;  // types of messages
  bool _playFireworkToday = false;

  bool _isInMarriageLastDay = false;
  int _lastMarriageDay = -1;  // days until then
  std::string _marriagePlayerNameId;
  Ref<PlayerState> _marriageShowPartner;  // while the ceremony runs

  std::shared_ptr<HiddenThings> _chirstmasEggs, _wufus;
  std::vector<ItemCountPair> _allIEggGetItemList;
  int _lastGetSockGiftDay = -1;

  const LaborDayTaskConfigItem* _currentLaborDayTaskConfig = nullptr;
  std::string _lastLaborDayNoticeKey;

  std::shared_ptr<TBeg> _beg_lostItem;
};

}  // namespace seaside
