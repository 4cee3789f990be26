#pragma once
#include "economy/Offers.h"
#include "economy/Seller.h"
#include "social/roles/Worker.h"

namespace seaside {

class PlayerState;
class TBeg;

// The role of somebody with a stall in the street, where the player can bargain.
class StallSaler : public Worker, public Seller {
 public:
  struct DayUpdateItem {
    std::string item_id;
    int number = 0;
    float price_ratio = 1;
    float has_ratio = 1;  // the chance that it is offered on a day
    void Describe(Fields& fields);
  };

  void Init(Ref<PawnController> pawn) override;
  void SetRunning(bool running) override;
  bool IsInStalling() const { return _isInStalling; }
  bool BuysGoods() const { return !_shopAcqItems.empty(); }
  std::shared_ptr<TBeg> SalerBeg() const { return _beg; }
  std::vector<std::string> TalkList() const { return _talkList; }
  // Opens the trade panel.
  void OnStallDialogInvoke(Ref<PlayerState> seller = nullptr, Ref<PlayerState> buyer = nullptr);
  void dayUpdate();
  int LowestPrice(std::string_view itemId, int referencePrice) const override;

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;

 protected:
  std::vector<std::shared_ptr<ShopAcquireItem>> _shopAcqItems;  // what the seller buys

 private:
  std::string _txt_stall_sale_json;  // the text asset with the rows
  bool _isInStalling = false;
  std::shared_ptr<TBeg> _beg;
  std::vector<std::string> _talkList;
  std::vector<DayUpdateItem> _allDayUpdateItemList;
};

// The scrap dealer. He buys everything, but pays little.
class Liubaohai_feipin : public StallSaler {
 public:
  void Init(Ref<PawnController> pawn) override;
};

// The boatman. He also takes the player across the water.
class Yizhichen : public StallSaler {
 public:
  bool CanTransport() const;
  void SetCanTransport(bool can) { _canTransport = can; }
  bool IsInTransporting() const { return _isInTransporting; }
  void SetIsInTransporting(bool isUnderWay);
  // Empty if there is no trip.
  const std::string& ThisTargetAILandMark() const { return _thisTargetAiLandmark; }
  void BeginTransporting(const std::string& landmarkId);
  void NotifyOnTargetIsArrive();

 private:
  void FinishTransporting();
  void SetDownPassenger(bool isAtIsland);
  void BehindBlack(float fadeSeconds, std::function<void()> change);

  bool _isInTransporting = false, _canTransport = false;
  std::string _thisTargetAiLandmark;
};

}  // namespace seaside
