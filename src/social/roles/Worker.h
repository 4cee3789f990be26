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

// The role of a townsperson: the lines for each hour, the tastes, and the reactions to gifts. Overrides call
// the base function first.
class Worker : public Component, public ArchiveInterface {
 public:
  enum class GiftPreference { Neutral, Love, Dontfit, Hate };
  // The results of `CheckLoveItem`
  static constexpr int kWants = 1, kIndifferent = 0, kDoesNotFit = -1, kHates = -2, kHasIt = -3,
                       kSellsIt = -4;

  virtual void Init(Ref<PawnController> pawn);

  // ---- Identity
  Ref<PawnController> OwnerPawn() const { return _ownerPawn; }
  Ref<PlayerState> Person() const;
  std::string NameId() const;
  std::shared_ptr<PawnGenData> GenData() const;    // none if the character has no such data
  std::shared_ptr<PlayerFetter> Relation() const;  // the person's feelings about the player
  int Friendly() const;                            // the friendship with the player

  // ---- Activity
  virtual bool Running() const { return _running; }  // whether the person is at work now
  virtual void SetRunning(bool running);
  void AddStatusTag(const std::string& tag);  // for example "eating_bbq"; talk lines can require it
  void RemoveStatusTag(std::string_view tag);
  bool CheckHasStatusTag(std::string_view tag) const;

  // ---- The line for this hour
  void updateDialog();
  void updateWorkDialog();
  void UpdateRunningState();  // calls one of the two after a moment

  // ---- The day
  virtual void OnDayPlanned() {}  // called when the goals of the day have changed
  virtual void onNewDay() {}      // called at midnight
  virtual void onNewHour();
  virtual void OnNewDay();  // called each morning, before the person goes out
  virtual void OnMorningExitHome();
  virtual void OnNightReturnHome() {}
  virtual void OnLateNightReturnHome() {}
  virtual void OnResetPos() {}    // called after the person was moved to the starting point
  virtual void OnFirstKnown() {}  // called before the first talk with the player

  // ---- Tastes
  virtual int CheckLoveItem(const std::shared_ptr<BegItem>& item);  // for items that the person could buy
  GiftPreference EvaluateGiftPreference(const std::shared_ptr<BegItem>& item) const;
  // Returns true if the person has answered the gift already.
  virtual bool OnReceiveGift(const std::shared_ptr<BegItem>& item, int number);
  virtual bool IsProposal(const BegItem&, int) const { return false; }
  bool IsFarewell(const BegItem& gift, int number);  // nine white roses end a relationship
  bool CheckBreakUp(const BegItem& gift, int number);
  virtual void OnBuyFromStall(Ref<VehicleBase> vehicle);

  Json ArchiveSave() override { return Json::MakeObject({{"empty", 1}}); }
  void ArchiveLoad(const Json&) override {}
  void Describe(Fields& fields) override;

 protected:
  // Calls `react` each time the person says a line with that trigger.
  void OnOwnTrigger(std::string trigger, const std::string& listener, std::function<void()> react);

 private:
  void RenewHourLine(const std::string& tag, const std::string& scene, bool withTriggers);

  std::vector<std::string> _status_tags;
  Ref<PawnController> _ownerPawn;
  bool _running = false;
  int _last_stall_time = 0;  // in game seconds
};

}  // namespace seaside
