#pragma once
#include "economy/stalls/StallSaler.h"
#include "economy/stalls/TravelSalerItemData.h"
#include "social/roles/Idler.h"
#include "social/roles/SimpleWorker.h"

namespace seaside {

// Runs the diving club.
class Haige : public SimpleWorker, public Seller {
 public:
  void Init(Ref<PawnController> pawn) override;
  // The offers for money.
  void OnOtherStallInvoke(Ref<PlayerState> seller = nullptr, Ref<PlayerState> buyer = nullptr);
  void OnDivingStallInvoke();  // the offers for diving coins
  void dayUpdate();
  int LowestPrice(std::string_view itemId, int referencePrice) const override;
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;

 private:
  Json _allSaleItemList;  // records of CommonBuyItem
  std::vector<StallSaler::DayUpdateItem> _otherSupplyList;
  std::shared_ptr<TBeg> _beg_others;
};

// Sells materials. The stock grows from day to day.
class Taolin : public Worker, public Seller {
 public:
  void Init(Ref<PawnController> pawn) override;
  std::shared_ptr<TBeg> MaterialBeg() const { return _beg_materials; }
  void dayUpdate();
  int LowestPrice(std::string_view itemId, int referencePrice) const override;
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;

 private:
  std::shared_ptr<TBeg> _beg_materials;
  std::vector<ItemDaySupplyCell> _weekSupplyList;
};

// The travelling merchant, who accepts travel coins.
class TravelSaler : public Idler {
 public:
  std::vector<std::shared_ptr<TravelSalerItemData>> _allTravelSalerDataList;

  void Init(Ref<PawnController> pawn) override;
  void ShowBuyPanel();
};

// The foreman of the building site. Around Labour Day he has special work, and sells things for its tickets.
class Liugong : public Idler {
 public:
  void Init(Ref<PawnController> pawn) override;
  void ShowExchangePanel();
  std::string GetRandomDialogContent() const;
  std::string GetTodayLaborTaskContent() const;
  const std::string& GetTodayLaborSelectionText() const { return _todayLaborSelectionText; }
  const std::string& GetExchangeSelectionText() const { return _exchangeSelectionText; }
  void Describe(Fields& fields) override;

 private:
  void ResolveSaleItemConfig();
  void ResolveDialogConfig(const Json& config);

  std::string _txt_saleitem_config;  // the name of a text asset
  CommonBuyItem::List _allSaleItemList;
  std::vector<std::string> _randomDialogContentList;
  std::string _fallbackRandomDialogContent = "工地这边最近挺忙的，你想先了解哪一项？";
  std::string _noTodayLaborTaskContent = "今天的每日特别劳动还没有公布，晚点再来问我吧。";
  std::string _exchangePanelTitle = "劳动节物品兑换";
  std::string _todayLaborSelectionText = "查看今日的每日特别劳动";
  std::string _exchangeSelectionText = "兑换物品";
  std::string _getTicketButtonText = "获取专属工时券";
  std::string _getTicketDialogContent = "现在参与众筹即可获得专属工时券，请问是否要前往?";
  std::string _goLinkSelectionText = "<color=#CB639E>前往</color>";
  std::string _cancelSelectionText = "算了";
};

}  // namespace seaside
