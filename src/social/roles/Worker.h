#pragma once
#include "core/save/ArchiveInterface.h"
#include "engine/scene/Component.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class BegItem;
class PawnController;
class PlayerFetter;
class PlayerState;
class VehicleBase;
struct PawnGenData;

// The role of a townsperson in the life of the town: what it has to say each hour, what it likes, and how it
// takes a gift. Whoever overrides a hook calls this one first.
class Worker : public Component, public ArchiveInterface {
 public:
  enum class GiftPreference { Neutral, Love, Dontfit, Hate };
  // What `CheckLoveItem` answers
  static constexpr int kWants = 1, kIndifferent = 0, kDoesNotFit = -1, kHates = -2, kHasIt = -3,
                       kSellsIt = -4;

  virtual void Init(Ref<PawnController> pawn);

  // ---- Who it is
  Ref<PawnController> OwnerPawn() const { return _ownerPawn; }
  Ref<PlayerState> Person() const;
  std::string NameId() const;
  std::shared_ptr<PawnGenData> GenData() const;    // none for somebody that no record made
  std::shared_ptr<PlayerFetter> Relation() const;  // what it thinks of the player
  int Friendly() const;                            // toward the player

  // ---- What it does
  virtual bool Running() const { return _running; }  // at work now
  virtual void SetRunning(bool running);
  void AddStatusTag(const std::string& tag);  // "eating_bbq": lines may ask for it
  void RemoveStatusTag(std::string_view tag);
  bool CheckHasStatusTag(std::string_view tag) const;

  // ---- What it has to say at this hour
  void updateDialog();
  void updateWorkDialog();
  void UpdateRunningState();  // one of the two, in a moment

  // ---- Its day
  virtual void onNewDay() {}  // at midnight
  virtual void onNewHour();
  virtual void OnNewDay();  // each morning, before it goes out
  virtual void OnMorningExitHome();
  virtual void OnNightReturnHome() {}
  virtual void OnLateNightReturnHome() {}
  virtual void OnResetPos() {}    // it was put back to where it starts
  virtual void OnFirstKnown() {}  // before its first talk with the player

  // ---- Its tastes
  virtual int CheckLoveItem(const std::shared_ptr<BegItem>& item);  // as a buyer
  GiftPreference EvaluateGiftPreference(const std::shared_ptr<BegItem>& item) const;
  // True when it has answered in its own way.
  virtual bool OnReceiveGift(const std::shared_ptr<BegItem>& item, int number);
  bool CheckBreakUp(const BegItem& gift, int number);  // nine white roses end a love
  virtual void OnBuyFromStall(Ref<VehicleBase> vehicle);

  Json ArchiveSave() override { return Json::MakeObject({{"empty", 1}}); }
  void ArchiveLoad(const Json&) override {}
  void Describe(Fields& fields) override;

 protected:
  // Calls `react` whenever this person says a line that carries the trigger.
  void OnOwnTrigger(std::string trigger, const std::string& listener, std::function<void()> react);

 private:
  void RenewHourLine(const std::string& tag, const std::string& scene, bool withTriggers);

  std::vector<std::string> _status_tags;
  Ref<PawnController> _ownerPawn;
  bool _running = false;
  int _last_stall_time = 0;  // game seconds
};

}  // namespace seaside
