#pragma once
#include "core/save/ArchiveInterface.h"
#include "engine/base/Event.h"
#include "engine/base/Ref.h"

#include <string>
#include <vector>

namespace seaside {

class G_Time;

// The clothing shop's weekly stand. Each Monday morning the shop chooses new garments and announces them in a
// mail. MailManager owns this object.
class MLRWeeklySupplyManager : public Tracked, public ArchiveInterface {
 public:
  static constexpr int WeeklyItemCount = 7, RefreshHour = 8;

  Event<> StockChanged;
  const std::vector<std::string>& ItemIds() const { return _itemIds; }

  void OnGameStart();
  void OnGameEnd();
  void CheckWeeklyRefresh();
  void SendNewStockMail();
  static int GetNextMondayMorning(const G_Time& time);

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;  // null if nothing is planned

 private:
  bool SelectWeeklyItems();

  std::vector<std::string> _itemIds;
  int _nextRefreshStamp = -1;
};

enum class BalingSaleVehicleKind { None, Tricycle, Car, Motorcycle };

// The car dealer's weekly sale. For a day from each Wednesday afternoon, one kind of vehicle is cheaper, and
// used ones bring twice the money. MailManager owns this object.
class BalingWeeklySaleManager : public Tracked, public ArchiveInterface {
 public:
  static constexpr int SaleDurationSeconds = 86400;

  static int SalePrice(int normalPrice) { return normalPrice * 8 / 10; }
  bool IsActive() const;
  std::string VehicleKindName() const;  // in Simplified Chinese
  bool IsDiscounted(std::string_view itemId) const;
  int GetPurchasePrice(std::string_view itemId, int normalPrice) const;
  int GetRecyclePrice(int normalPrice) const;

  void OnGameStart();
  void OnGameEnd();
  void CheckWeeklySale();
  void ChooseVehicleKind();
  void StartTestSale();
  void SendSaleMail();

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;  // null if nothing is planned

 private:
  int _nextSaleStamp = -1, _saleStartStamp = -1;
  BalingSaleVehicleKind _vehicleKind = BalingSaleVehicleKind::None;
};

}  // namespace seaside
