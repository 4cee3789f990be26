/*
 * Gives street traders a bag of goods that is drawn anew in Init and on each day event of the
 * clock, and opens the trade panel on it. The chances and numbers come from rows of a text asset,
 * which are read once. Init must run before anything that touches the bag. The boatman adds a
 * trip: its flag and landmark are set at once, boarding and landing happen behind a black screen,
 * and the notice of arrival ends it.
 */
#include "economy/stalls/StallSaler.h"

#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/GameDataAssetConfigFile.h"
#include "core/InGameManager.h"
#include "core/time/G_Time.h"
#include "dialog/PawnDialogManager.h"
#include "dialog/Talk.h"
#include "economy/Counter.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/scene/Fields.h"
#include "items/bags/TBeg.h"
#include "player/PlayerController.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"
#include "world/vehicles/VehicleBase.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(StallSaler);
REGISTER_COMPONENT(Liubaohai_feipin);
REGISTER_COMPONENT(Yizhichen);
constexpr int kGoodsSlots = 100;
constexpr float kScrapRatio = 0.3f;

// The first vehicle of the pawn's player counts as the boat. Without one the result is null, so
// callers have to check it.
Ref<VehicleBase> FirstVehicleOf(const PawnController& pawn) {
  return pawn._player->VechileCount() > 0 ? pawn._player->GetVehicle(0) : nullptr;
}

std::vector<StallSaler::DayUpdateItem> ReadRows(const std::string& asset) {
  std::vector<StallSaler::DayUpdateItem> rows;
  // A failure ends the reading with a warning, and the rows read until then are still returned.
  try {
    const Json list = GameDataAssetConfigFile::LoadTextAsset(asset);
    Log::Info("反JSON化后的数据：");
    for (const Json& record : list.Items()) {
      StallSaler::DayUpdateItem& row = rows.emplace_back();
      FromJson(row, record, nullptr, asset, Unknown::Report);
      Log::Info(Format("ID: {0}, Number: {1}, Price Ratio: {2}, Has Ratio: {3}",
                       {row.item_id, row.number, row.price_ratio, row.has_ratio}));
    }
  } catch (const std::exception& error) {
    Log::Warning(std::string("the goods of a stall can't be read: ") + error.what());
  }
  return rows;
}

}  // namespace

void StallSaler::Init(Ref<PawnController> pawn) {
  Worker::Init(pawn);
  if (!_txt_stall_sale_json.empty()) _allDayUpdateItemList = ReadRows(_txt_stall_sale_json);
  // The rows must be read and the bag made before dayUpdate can fill it.
  _beg = std::make_shared<TBeg>(pawn->_player, "saler_beg", kGoodsSlots);
  dayUpdate();
  Clock().dayUpdate.Add(this, [this] { dayUpdate(); });
}

void StallSaler::SetRunning(bool running) {
  Worker::SetRunning(running);
  _isInStalling = running;
}

void StallSaler::dayUpdate() {
  _beg->RemoveAllItems();
  for (const DayUpdateItem& row : _allDayUpdateItemList) {
    // One draw decides about the whole row: with has_ratio 0.25, a draw of 0.4 leaves all its
    // units out, and a draw of 0.1 offers them.
    if (Random::Real() > row.has_ratio) continue;
    // The units go in one by one. A refused unit ends this row only; the rows after it are still
    // tried.
    for (int unit = 0; unit < row.number; ++unit)
      if (!_beg->AddItem(counter::Goods(row.item_id, row.price_ratio))) break;
  }
}

Json StallSaler::ArchiveSave() {
  Json json = Worker::ArchiveSave();
  // The goods come from random draws, so a new draw after loading would give a different stock.
  json["goods"] = counter::SaveGoods(*_beg);
  return json;
}

void StallSaler::ArchiveLoad(const Json& json) {
  Worker::ArchiveLoad(json);
  // The saved goods go into the bag that Init made, so Init must have run.
  _beg->FromJsonData(json["goods"]);
}

int StallSaler::LowestPrice(std::string_view itemId, int referencePrice) const {
  // Searches the rows and not the bag, so the answer doesn't depend on today's draw.
  return LowestIn(_allDayUpdateItemList, itemId, referencePrice);
}

void StallSaler::OnStallDialogInvoke(Ref<PlayerState>, Ref<PlayerState>) {
  CommonUIUtils::ShowCommonBuyPanel(_beg, OwnerPawn()->_player, /*canBargin=*/true, _shopAcqItems);
}

void StallSaler::DayUpdateItem::Describe(Fields& fields) { FIELDS(item_id, number, price_ratio, has_ratio); }

void StallSaler::Describe(Fields& fields) {
  Worker::Describe(fields);
  FIELDS(_txt_stall_sale_json, _shopAcqItems, _talkList);
  fields.Read("IsInStalling", [this] { return _isInStalling; });
  fields.Call("OnStallDialogInvoke", [this] { OnStallDialogInvoke(); });
}

void Liubaohai_feipin::Init(Ref<PawnController> pawn) {
  StallSaler::Init(pawn);
  // Whatever list was there before is replaced by one entry for each item key.
  _shopAcqItems.clear();
  for (const std::string& id : ItemConfig::GetKeys()) {
    const auto wanted = std::make_shared<ShopAcquireItem>();
    wanted->itemId = id;
    wanted->price_ratio = kScrapRatio;
    _shopAcqItems.push_back(wanted);
  }
}

// The boatman

bool Yizhichen::CanTransport() const {
  const Ref<VehicleBase> boat = FirstVehicleOf(*OwnerPawn());
  return boat && OwnerPawn()->TVehicle() == boat && !_isInTransporting && _canTransport;
}

void Yizhichen::SetIsInTransporting(bool isUnderWay) {
  _isInTransporting = isUnderWay;
  // Keeps the rule that the landmark is empty while there is no trip.
  if (!isUnderWay) _thisTargetAiLandmark.clear();
}

// Runs `change` while the screen is black. Until then the trader stands still.
void Yizhichen::BehindBlack(float fadeSeconds, std::function<void()> change) {
  CommonUIUtils::PlayBlack(fadeSeconds, 2, 0.2f);
  OwnerPawn()->AddInterrupt();
  // The wait outlasts this call, so `change` moves into the callback. The RemoveInterrupt there
  // pairs with the AddInterrupt above.
  Sequence().Wait(0.5f).Call(this, [this, change = std::move(change)] {
    OwnerPawn()->RemoveInterrupt();
    change();
  });
}

void Yizhichen::BeginTransporting(const std::string& landmarkId) {
  // Set before the wait, so that CanTransport already refuses a second trip while the screen turns
  // black.
  _thisTargetAiLandmark = landmarkId;
  _isInTransporting = true;
  BehindBlack(0.1f, [this] {
    const Ref<VehicleBase> boat = FirstVehicleOf(*OwnerPawn());
    // Without a boat the trip is called off, which also clears the landmark.
    if (!boat) return SetIsInTransporting(false);
    // Both leave the vehicle they are in before they board, the trader as the driver and the hero
    // as a passenger.
    OwnerPawn()->CheckAndDownVehicle();
    boat->PawnDriveCar(OwnerPawn());
    Hero().CheckAndDownVehicle();
    boat->PawnByCar(Hero());
  });
}

void Yizhichen::NotifyOnTargetIsArrive() {
  if (_isInTransporting) FinishTransporting();
}

void Yizhichen::FinishTransporting() {
  // Must be read before the next line clears the landmark. Afterwards the comparison would be
  // false even at the island.
  const bool isAtIsland = _thisTargetAiLandmark == "xiao_yan_dao_xi";
  SetIsInTransporting(false);
  SetDownPassenger(isAtIsland);
}

void Yizhichen::SetDownPassenger(bool isAtIsland) {
  const Ref<VehicleBase> boat = FirstVehicleOf(*OwnerPawn());
  if (!boat || Hero().TVehicle() != boat) return;  // who faints at sea is taken ashore
  // The boat waits for whoever still reads on board.
  if (Hero().LockPlayerInput()) {
    OwnerPawn()->AddInterrupt();
    // Tries again after a second. Each try looks up the boat and the passenger anew, and
    // isAtIsland is handed on because the landmark is already gone.
    Sequence().Wait(1).Call(this, [this, isAtIsland] {
      OwnerPawn()->RemoveInterrupt();
      SetDownPassenger(isAtIsland);
    });
    return;
  }
  BehindBlack(0.3f, [this, isAtIsland] {
    Hero().CheckAndDownVehicle();
    InGameManager::instance->PawnDialogMgr().OnMainPlayerInvokeDialog(Person());
    talk::Say(Person(),
              talk::Stored(isAtIsland ? "yizhichen_finish_transport_0" : "yizhichen_finish_transport_1"));
  });
}

}  // namespace seaside
