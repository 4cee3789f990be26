/*
 * Keeps how people feel about each other and the queues of what they want to say. OnGameStart must
 * come before ArchiveLoad, because a load fills the records made there and puts pairs it can't
 * find among the absent. Changes to a pair mostly pass through ChangeBoth, which keeps the two
 * directions in step. The clock calls onNewDay, where friendship fades and opinions are renewed.
 * Wishes are queued per person, taken out when their time and tags fit, and a two-part line is
 * split on entry and joined again in the save.
 */
#include "social/SocialManager.h"

#include "ai/AIController.h"
#include "ai/PeopleStateGoalAgent.h"
#include "characters/PawnManager.h"
#include "characters/buffs/PawnBuffManager.h"
#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/save/LoadEach.h"
#include "core/time/G_Time.h"
#include "tables/BuffConfig.h"
#include "ui/CommonUIUtils.h"

#include <algorithm>
#include <span>

namespace seaside {

namespace {

// The friendship that GetDimensionDict reports as 1.
constexpr int kAllHearts = 10 * PlayerFetter::kHeart;
constexpr int kFirstTalkOfTheDay = 10;
constexpr int kDailyLoss = 2, kDailyLossOfLovers = 5;
constexpr int kMostWishes = 100;  // a limit for broken saves

// Buffs of the player that change gains. The first one of a list that the player has counts.
struct Mood {
  const char* buff;
  // Part of the original gain that is added on top; a negative share takes some of it back.
  float share;
};
constexpr Mood kShunned[] = {{"bi_zhi_bu_ji_I", -0.2f}, {"bi_zhi_bu_ji_II", -0.4f}};
constexpr Mood kAdored[] = {
    {"ren_jian_ren_ai_I", 0.2f}, {"ren_jian_ren_ai_II", 0.4f}, {"ren_jian_ren_ai_III", 0.6f}};

const Mood* MoodOfPlayer(std::span<const Mood> moods) {
  for (const Mood& mood : moods)
    if (Player()->BuffMgr()->GetHasBuffHasTags(mood.buff)) return &mood;
  return nullptr;
}

// What was planned for two is over: the words for the partner, and the evening in the shared home.
void StartOverAlone(std::string_view nameId) {
  // Comes before the tests below, so the queue is emptied even if the person has no pawn or no AI.
  Social().ClearWishDialog(nameId);
  const Ref<PlayerState> person = PawnManager::instance->GetPlayerByPeopleNameId(nameId);
  const Ref<AIController> mind = person ? person->Host().Get<AIController>() : nullptr;
  if (!mind) return;
  if (const Ref<PeopleStateGoalAgent> day = person->Host().Get<PeopleStateGoalAgent>())
    day->ReInitStateGoal();
  mind->BeginAnew();
  mind->CheckAndUnHoldItem();
}

// Who meets somebody has an opinion at once, not only the next morning.
void Meet(PlayerFetter& fetter) {
  // The exchange sets the mark and returns its old value, so the opinion is formed only at the
  // first meeting.
  if (std::exchange(fetter._is_know, true)) return;
  const Ref<PlayerState> judge = PawnManager::instance->GetPlayerByPeopleNameId(fetter._player_0_id);
  const Ref<PlayerState> judged = PawnManager::instance->GetPlayerByPeopleNameId(fetter._player_1_id);
  // _player_0_id is the one who judges, _player_1_id the one judged. If either has no pawn, they
  // still count as acquainted, and onNewDay forms the opinion once both are found.
  if (judge && judged) fetter.UpdateManner(MannerFunc::RulesOf(*judge), *judged);
}

// It comes anew each hour, and after a load.
bool IsSmallTalk(const SocialManager::PlayerWishDialog& wish) {
  return wish.HasTag("hour_dialog") || wish.HasTag("hour_work_dialog");
}

bool IsAboutPlayer(std::string_view a, std::string_view b) {
  return PawnManager::instance->CheckIsPlayer(a) || PawnManager::instance->CheckIsPlayer(b);
}

}  // namespace

// Makes one record per ordered pair and none for a person with themselves: three people give six
// records.
void SocialManager::OnGameStart() {
  _allPlayerFetterList.Clear();
  _fettersOfAbsent.clear();
  const auto everybody = PawnManager::instance->AllPawns();
  for (const Ref<PlayerState>& from : everybody)
    for (const Ref<PlayerState>& to : everybody)
      if (from != to)
        _allPlayerFetterList[from->PlayerNameId()][to->PlayerNameId()] =
            std::make_shared<PlayerFetter>(from->PlayerNameId(), to->PlayerNameId());
  // Registered under this object, which lets OnGameEnd remove it by the same key.
  Clock().dayUpdate.Set(this, [this] { onNewDay(); });
  onNewDay();
}

void SocialManager::OnGameEnd() { Clock().dayUpdate.RemoveAll(this); }

// The order matters: friendship first changes by the opinion held so far, and only then does
// UpdateManner renew that opinion.
void SocialManager::onNewDay() {
  // Found once: there are thousands of relations.
  OrderedMap<std::string, Ref<PlayerState>> people;
  for (const Ref<PlayerState>& person : PawnManager::instance->DirectAllPawns())
    if (person && !people.Has(person->PlayerNameId())) people[person->PlayerNameId()] = person;
  for (const auto& person : _allPlayerFetterList) {
    const Ref<PlayerState>* judge = people.Find(person.key);
    // The rules depend only on the judge, so they are fetched once for all of that person's
    // relations.
    const auto rules = judge ? MannerFunc::RulesOf(**judge) : std::vector<MannerFunc::Rule>();
    for (const auto& [about, fetter] : person.value) {
      fetter->BeginDay();
      // Below one heart an opinion has no effect. Above it, a total of 50 adds 5, which leaves 3
      // after the daily loss, or 0 between lovers.
      if (fetter->_friendly >= PlayerFetter::kHeart) fetter->_friendly += fetter->TotalMannerVal() / 10;
      // The floor also lifts negative values: a friendship of -20 is 0 the next morning.
      fetter->_friendly =
          std::max(fetter->_friendly - (fetter->_is_lover ? kDailyLossOfLovers : kDailyLoss), 0);
      if (const Ref<PlayerState>* judged = people.Find(about); judge && judged)
        fetter->UpdateManner(rules, **judged);
    }
  }
  // Only the day is begun for these; their friendship and opinions stay as they were.
  for (const auto& fetter : _fettersOfAbsent) fetter->BeginDay();
}

// ---- Relations

std::shared_ptr<PlayerFetter> SocialManager::GetPlayerFetter(std::string_view from,
                                                             std::string_view to) const {
  // Null if either id is unknown, and also if both are the same person. Relations of the absent
  // are not searched.
  const auto* relations = _allPlayerFetterList.Find(from);
  const auto* fetter = relations ? relations->Find(to) : nullptr;
  return fetter ? *fetter : nullptr;
}

bool SocialManager::ChangeBoth(std::string_view a, std::string_view b,
                               const std::function<void(PlayerFetter&)>& change) {
  const auto there = GetPlayerFetter(a, b), back = GetPlayerFetter(b, a);
  // Both records must exist before either is changed, so a pair is never altered on one side only.
  if (!there || !back) return false;
  change(*there);
  change(*back);
  return true;
}

int SocialManager::GetPlayerFriendly(std::string_view from, std::string_view to) const {
  const auto fetter = GetPlayerFetter(from, to);
  return fetter ? fetter->_friendly : 0;
}

int SocialManager::GetPlayerKnowedPeopleNumber() const {
  // Asks who knows the player, not whom the player knows. The player's own key adds nothing, as
  // nobody has a record about themselves.
  return static_cast<int>(std::ranges::count_if(_allPlayerFetterList, [this](const auto& person) {
    const auto fetter = GetPlayerFetter(person.key, Player()->PlayerNameId());
    return fetter && fetter->_is_know;
  }));
}

// Applies the plain change, sends the message, then applies the moods as separate changes. Both
// shares are taken from the original value: a gain of 50 with a share of -0.2 and one of 0.2 ends
// at 50 again.
void SocialManager::AddFriendly(std::string_view a, std::string_view b, int changeVal, bool) {
  const auto add = [&](double amount) {
    return ChangeBoth(a, b, [amount](PlayerFetter& fetter) {
      // The amount loses its fraction toward zero: a gain of 12 with a share of -0.2 takes back 2,
      // not 2.4. The sum is made in double, and the clamp keeps it within the range of an int.
      fetter._friendly =
          std::clamp(Truncate(fetter._friendly + std::trunc(amount)), -1'000'000'000, 1'000'000'000);
      Meet(fetter);
    });
  };
  if (!add(changeVal)) return;
  Send(MESSAGE_TYPE::ADD_FRIEND_VAL, {std::string(a), std::string(b)});
  // Moods touch only gains, and only those in which the player is one of the two. Losses count in
  // full.
  if (changeVal <= 0 || !IsAboutPlayer(a, b)) return;
  if (const Mood* shunned = MoodOfPlayer(kShunned)) add(static_cast<float>(changeVal) * shunned->share);
  if (const Mood* adored = MoodOfPlayer(kAdored)) {
    // At least 1, so that a small gain isn't truncated to nothing: 3 with a share of 0.2 would be
    // 0.6.
    add(std::max(static_cast<float>(changeVal) * adored->share, 1.f));
    CommonUIUtils::AddQuickMsg(
        GText::GFormat("由于您的<color=yellow>{0}</color>的状态，您与对方的友好度额外增加了",
                       {GText::GetLocalizeText(BuffConfig::GetData(adored->buff)->TxtName)}));
  }
}

void SocialManager::AddFriendly(const PlayerState& person, int changeVal) {
  AddFriendly(person.PlayerNameId(), Player()->PlayerNameId(), changeVal);
}

void SocialManager::SetKnow(std::string_view a, std::string_view b) { ChangeBoth(a, b, Meet); }

void SocialManager::OnInvokeDialog(std::string_view a, std::string_view b) {
  const bool talked = ChangeBoth(a, b, [](PlayerFetter& fetter) {
    ++fetter._dayDialogCount;
    fetter._lastDialogTimeStamp = GameSeconds();
    Meet(fetter);
  });
  // Both counts were raised just before, so 1 means that this was the first talk. With a
  // _thisMeili of 5 the player gains 15, before moods; later talks add nothing here.
  if (talked && GetPlayerFetter(a, b)->_dayDialogCount == 1)
    AddFriendly(a, b, kFirstTalkOfTheDay + (IsAboutPlayer(a, b) ? Player()->_thisMeili : 0));
}

bool SocialManager::GetHasLover(std::string_view person) const {
  // Looks at what others feel for the person. One direction is enough, because SetLover marks
  // both.
  return std::ranges::any_of(_allPlayerFetterList, [person](const auto& other) {
    const auto* fetter = other.value.Find(person);
    return fetter && (*fetter)->_is_lover;
  });
}

bool SocialManager::SetLover(std::string_view a, std::string_view b) {
  // Neither may have a partner, not even each other. The result is also false if the pair has no
  // records.
  if (GetHasLover(a) || GetHasLover(b)) return false;
  return ChangeBoth(a, b, [](PlayerFetter& fetter) { fetter._is_lover = true; });
}

void SocialManager::SetBreakLover(std::string_view a, std::string_view b) {
  const auto there = GetPlayerFetter(a, b), back = GetPlayerFetter(b, a);
  // Unless both directions are marked as lovers nothing happens, so friends don't lose their
  // friendship or their plans.
  if (!there || !back || !there->_is_lover || !back->_is_lover) return;
  ChangeBoth(a, b, [](PlayerFetter& fetter) {
    fetter._is_lover = false;
    // One heart remains, whatever it was before; that is just enough for onNewDay to count
    // opinions.
    fetter._friendly = PlayerFetter::kHeart;
  });
  for (const std::string_view id : {a, b}) StartOverAlone(id);
}

// Describes the person and the relation as numbers by name. Without a record the friendship and
// the opinion count as 0.
OrderedMap<std::string, float> SocialManager::GetDimensionDict(const PlayerState& from,
                                                               const PlayerState& to) const {
  const auto fetter = GetPlayerFetter(from.PlayerNameId(), to.PlayerNameId());
  OrderedMap<std::string, float> features;
  features["outgoing"] = from.Outgoing();
  features["power"] = from.Power();
  features["age"] = from.Age();
  features["gender"] = from.Gender() ? 1 : 0;
  features["friend"] = static_cast<float>(fetter ? fetter->_friendly : 0) / kAllHearts;
  features["manner"] = 0.5f;
  // Maps -200 to 0 and 2000 to 1, with a cut at both ends. A total of 0 gives about 0.09. "friend"
  // above has no such cut and passes 1 beyond ten hearts.
  features["popularty"] = Clamp01(static_cast<float>((fetter ? fetter->TotalMannerVal() : 0) + 200) / 2200);
  return features;
}

// ---- Wishes

void SocialManager::AddPlayerWishDialog(std::string_view person, Wish wish) {
  // The views in pages point into this local copy, so _dialog_content can be overwritten below
  // without spoiling them.
  const std::string line = std::exchange(wish->_dialog_content, "");
  const std::vector<std::string_view> pages = Split(line, '&');
  if (!pages.empty()) wish->_dialog_content = pages[0];
  _playerWishDialogDict[person].push_back(wish);
  // A line has at most two parts: of "a&b&c" only "a" and "b" are kept.
  if (pages.size() < 2) return;
  // The second half gets the same time and tags, so the same filters find it. It is a plain wish,
  // and presents and answers stay with the first half.
  const auto rest = std::make_shared<PlayerWishDialog>(std::string(person));
  rest->_dialog_content = pages[1];
  rest->_time_section = wish->_time_section;
  rest->_tag_list = wish->_tag_list;
  _playerWishDialogDict[person].push_back(rest);
  wish->_rest = rest;
}

SocialManager::Wish SocialManager::TakeRest(const PlayerWishDialog& wish) {
  // Compares pointers. If there is no second half, or it has already left the queue, nothing is
  // erased and the result is null.
  return std::erase(_playerWishDialogDict[wish._playerNameId], wish._rest) > 0 ? wish._rest : nullptr;
}

SocialManager::Wish SocialManager::GetAndRemoveWishDialog(std::string_view person, const SimpleTime& time,
                                                          std::string_view excludeTag,
                                                          std::string_view needTag) {
  std::vector<Wish>& queue = _playerWishDialogDict[person];
  // Takes the earliest wish that fits; those passed over keep their place in the queue.
  const auto found = std::ranges::find_if(queue, [&](const Wish& wish) {
    return (excludeTag.empty() || !wish->HasTag(excludeTag)) && (needTag.empty() || wish->HasTag(needTag)) &&
           (!wish->_time_section || wish->_time_section->CheckIsInSection(time));
  });
  if (found == queue.end()) return nullptr;
  // Copied before the erase, which destroys the queue's own pointer.
  Wish wish = *found;
  queue.erase(found);
  return wish;
}

int SocialManager::GetPlayerWishDialogCount(std::string_view person) const {
  const std::vector<Wish>* queue = _playerWishDialogDict.Find(person);
  return queue ? static_cast<int>(queue->size()) : 0;
}

int SocialManager::GetWishDialogCountByTag(std::string_view person, std::string_view tag) const {
  const std::vector<Wish>* queue = _playerWishDialogDict.Find(person);
  if (!queue) return 0;
  return static_cast<int>(
      std::ranges::count_if(*queue, [tag](const Wish& wish) { return wish->HasTag(tag); }));
}

void SocialManager::RemoveWishDialogByTag(std::string_view person, std::string_view tag) {
  std::erase_if(_playerWishDialogDict[person], [tag](const Wish& wish) { return wish->HasTag(tag); });
}

void SocialManager::ClearWishDialog(std::string_view person) { _playerWishDialogDict[person].clear(); }

// ---- Saving

Json SocialManager::ArchiveSave() {
  Json known = Json::MakeArray();
  // Strangers are left out, which keeps the save small; OnGameStart makes their records anew.
  for (const auto& person : _allPlayerFetterList)
    for (const auto& [about, fetter] : person.value)
      if (fetter->_is_know) known.Push(fetter->ArchiveSave());
  // Written back so that a relation outlasts a season in which one of the two is away.
  for (const auto& fetter : _fettersOfAbsent) known.Push(fetter->ArchiveSave());
  Json wishes = Json::MakeObject();
  for (const auto& [person, queue] : _playerWishDialogDict)
    for (const Wish& wish : queue) {
      // A first half that still waits saves the second as part of its own line. Saving the second
      // here too would double it. If the first has been said, the second is saved alone.
      const auto endsWithIt = [&wish](const Wish& other) { return other->_rest == wish; };
      if (!IsSmallTalk(*wish) && std::ranges::none_of(queue, endsWithIt))
        wishes[person].Push(wish->ArchiveSave());
    }
  return Json::MakeObject({{"player_fetter_list", std::move(known)}, {"wish_dialogs", std::move(wishes)}});
}

void SocialManager::ArchiveLoad(const Json& json) {
  _fettersOfAbsent.clear();
  for (const Json& saved : json["player_fetter_list"].Items()) {
    const std::string from = saved.Get("player_0_id", ""), to = saved.Get("player_1_id", "");
    auto fetter = GetPlayerFetter(from, to);
    // One of the two isn't in town, so the record is kept aside for the next save.
    if (!fetter) fetter = _fettersOfAbsent.emplace_back(std::make_shared<PlayerFetter>(from, to));
    fetter->ArchiveLoad(saved);
  }
  _playerWishDialogDict.Clear();
  for (const auto& [person, wishes] : json["wish_dialogs"].Members()) {
    // The wishes of people without a pawn are dropped, unlike their relations.
    if (!PawnManager::instance->GetPlayerByPeopleNameId(person)) continue;
    LoadEach(wishes, "what a townsperson wants to say can't be read", [&](const Json& saved) {
      // Tested before each wish, and a two-part line adds two entries, so a queue of 99 can still
      // grow to 101.
      if (GetPlayerWishDialogCount(person) >= kMostWishes) return;
      const Wish wish = CreateWishDialogById(saved.At("id").AsText(), std::string(person));
      // A null in the queue would be dereferenced by the first search for a tag.
      if (!wish) throw std::runtime_error("there is no such wish");
      wish->ArchiveLoad(saved);
      // The saved line may hold both halves; adding it this way splits and links them again.
      AddPlayerWishDialog(person, wish);
    });
  }
}

}  // namespace seaside
