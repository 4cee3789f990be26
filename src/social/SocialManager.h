#pragma once
#include "core/CommonOption.h"
#include "core/time/SimpleTimeSection.h"
#include "engine/base/Ref.h"
#include "social/PlayerFetter.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class BegItem;
class FeatureSelection;
class PlayerState;

// The relationships between people, and what they want to tell the player. People are named by their name
// ids.
class SocialManager : public Tracked, public ArchiveInterface {
 public:
  class PlayerWishDialog;
  class SleepTogetherDialog;
  class KissDialog;
  class NeedMassageDialog;
  class NegotationDialog;
  class MassageDialog;
  using Wish = std::shared_ptr<PlayerWishDialog>;

  void OnGameStart();  // creates a record for each pair of people, in both directions
  void OnGameEnd();

  // ---- Relationships. Changes apply to both directions. Unknown people are ignored.
  std::shared_ptr<PlayerFetter> GetPlayerFetter(std::string_view from, std::string_view to) const;
  int GetPlayerFriendly(std::string_view from, std::string_view to) const;
  int GetPlayerKnowedPeopleNumber() const;
  void AddFriendly(std::string_view a, std::string_view b, int changeVal, bool showMsg = false);
  void AddFriendly(const PlayerState& person, int changeVal);  // and the player
  void SetKnow(std::string_view a, std::string_view b);
  void OnInvokeDialog(std::string_view a, std::string_view b);  // call it when the two talk
  bool GetHasLover(std::string_view person) const;
  // Returns false if one of them already has a partner.
  bool SetLover(std::string_view a, std::string_view b);
  void SetBreakLover(std::string_view a, std::string_view b);
  OrderedMap<std::string, float> GetDimensionDict(const PlayerState& from, const PlayerState& to) const;

  // ---- What people will say in their next talks.
  void AddPlayerWishDialog(std::string_view person, Wish wish);
  // Returns the first wish for the present time that doesn't have the one tag and has the other. An empty tag
  // is ignored.
  Wish GetAndRemoveWishDialog(std::string_view person, const SimpleTime& time,
                              std::string_view excludeTag = "", std::string_view needTag = "");
  Wish TakeRest(const PlayerWishDialog& wish);  // returns its second half if that still waits, and removes it
  int GetPlayerWishDialogCount(std::string_view person) const;
  int GetWishDialogCountByTag(std::string_view person, std::string_view tag) const;
  void RemoveWishDialogByTag(std::string_view person, std::string_view tag);
  void ClearWishDialog(std::string_view person);
  // None if the id is unknown.
  static Wish CreateWishDialogById(std::string_view id, const std::string& person);

  std::string GetUniqueId() const { return "socal_manager"; }  // sic
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  bool ChangeBoth(std::string_view a, std::string_view b, const std::function<void(PlayerFetter&)>& change);
  void onNewDay();

  // The first key is the one who feels, the second the one it is about
  OrderedMap<std::string, OrderedMap<std::string, std::shared_ptr<PlayerFetter>>> _allPlayerFetterList;
  // Between people of whom one is in town only in some season. These neither grow nor fade.
  std::vector<std::shared_ptr<PlayerFetter>> _fettersOfAbsent;
  OrderedMap<std::string, std::vector<Wish>> _playerWishDialogDict;
};

// Something that a townsperson wants to tell the player, sometimes with a present.
class SocialManager::PlayerWishDialog : public ArchiveInterface {
 public:
  explicit PlayerWishDialog(std::string person) : _playerNameId(std::move(person)) {}

  std::string _playerNameId;
  std::string _dialog_content;
  Wish _rest;                                      // the second half of its line
  std::optional<SimpleTimeSection> _time_section;  // no value means any time
  std::vector<std::shared_ptr<FeatureSelection>> _selections;
  std::vector<std::shared_ptr<BegItem>> _give_begItem_list;
  std::vector<std::string> _tag_list, _invoke_triggers;

  virtual std::string GetId() const { return "player_wish"; }
  bool HasTag(std::string_view tag) const;
  virtual void OnInvoke();  // runs when it is said: the presents change hands

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 protected:
  // The two answers to a request. Refusing it lowers the friendship.
  void Ask(const char* yes, void (*onYes)(PlayerState& person), const char* no, int changeOnNo,
           AnswerKind kindOfYes = AnswerKind::Plain);
};

class SocialManager::SleepTogetherDialog : public PlayerWishDialog {
 public:
  explicit SleepTogetherDialog(std::string person);
  std::string GetId() const override { return "sleep_together"; }
};

class SocialManager::KissDialog : public PlayerWishDialog {
 public:
  explicit KissDialog(std::string person);
  std::string GetId() const override { return "kiss"; }
};

class SocialManager::NeedMassageDialog : public PlayerWishDialog {
 public:
  explicit NeedMassageDialog(std::string person);
  std::string GetId() const override { return "need_massage"; }
};

class SocialManager::NegotationDialog : public PlayerWishDialog {
 public:
  explicit NegotationDialog(std::string person);
  std::string GetId() const override { return "negotation"; }
};

class SocialManager::MassageDialog : public PlayerWishDialog {
 public:
  explicit MassageDialog(std::string person);
  std::string GetId() const override { return "massage"; }
};

}  // namespace seaside
