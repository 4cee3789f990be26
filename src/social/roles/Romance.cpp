/*
 * Plays the romance of one role from a script. Init loads the script and has to come first, since
 * the hooks work through the role it stores. The hooks of the day then pick moments by friendship
 * and chance and turn them into wishes, which are handed to the social manager for the player.
 * Gifts take another path, on which clothes, a break-up, a proposal and the favourites are tried
 * in turn until one of them takes the gift. Two status tags and the moment held for the next
 * morning carry over between hooks and are saved.
 */
#include "social/roles/Romance.h"

#include "ai/AIController.h"
#include "characters/PawnGenData.h"
#include "characters/PawnManager.h"
#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/GameDataAssetConfigFile.h"
#include "core/InGameManager.h"
#include "core/audio/BGMManager.h"
#include "core/time/ClockManager.h"
#include "core/time/G_Time.h"
#include "dialog/DialogContentManager.h"
#include "dialog/Talk.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"
#include "homes/HouseState.h"
#include "items/bags/BegItem.h"
#include "player/PlayerController.h"
#include "social/SocialManager.h"
#include "social/clothing/ClothingTagManager.h"
#include "tables/ItemConfig.h"
#include "tasks/events/IngameTownActivityManager.h"
#include "ui/CommonUIUtils.h"
#include "world/BaseScene.h"
#include "world/BaseSceneManager.h"

#include <algorithm>

namespace seaside {

namespace {

// The evening has begun. A partner who is kissed at home comes home again, but brings no new presents.
constexpr const char* kAtHome = "evening_at_home";
constexpr float kOutingChance = 0.4f;

// Whoever comes home at dawn, when the new day begins, has no evening left to prepare.
bool IsDawn() { return Clock().Hour() == 4 || Clock().Hour() == 5; }

// Adds what an entry lacks from the moment that its "use" names.
void Complete(Json& json, const Json& moments) {
  if (json.IsArray())
    for (Json& item : json.Items()) Complete(item, moments);
  if (!json.IsObject()) return;
  if (json.Has("use")) {
    // The entry's own keys win: one with "use" and a chance of 1 keeps that chance and takes over
    // the rest. A "use" at the top of the named moment isn't copied, as the entry still has its
    // own here.
    for (const auto& [key, value] : moments.At(json["use"].AsText()).Members())
      if (!json.Has(key)) json[key] = value;
    // Must be gone before the script is read, because "use" isn't a field of a moment.
    json.Members().Remove("use");
  }
  // Runs after the copying, so nested entries that came with the moment are completed too. A
  // moment must not lead back to itself through a nested "use", or this would never end.
  for (auto& member : json.Members()) Complete(member.value, moments);
}

}  // namespace

// ---- The script

std::vector<const char*> NamesOf(Romance::Reply) { return {"Line", "Accost", "Split"}; }

void Romance::Moment::Describe(Fields& fields) {
  FIELDS(from, upTo, chance, kind, line, otherwise, anyLine, anyOtherwise, warnsOfNoLine, gives,
         givesWhatItNames, count, hours, tag, cleans, dustAbove, isForMorning, halfTheTime, andThen);
}

void Romance::Favourite::Describe(Fields& fields) {
  FIELDS(item, tag, without, atMealTime, priceAbove, adds, line);
}

void Romance::Confession::Describe(Fields& fields) { FIELDS(items, tags, from, reply, replyWhenTaken); }

void Romance::Script::Describe(Fields& fields) {
  FIELDS(lists, morning, hour, night, lateNight, judgesClothes, confession, favourites, warnsAs);
}

Romance::Script Romance::Script::Load(const std::string& nameId) {
  Json json = GameDataAssetConfigFile::LoadTextAsset("romances/" + nameId);
  Complete(json, GameDataAssetConfigFile::LoadTextAsset("romances/moments"));
  Script script;
  FromJson(script, json, nullptr, "romances/" + nameId, Unknown::Report);
  return script;
}

void Romance::Init(Worker& role) {
  _role = role;
  // The script is assigned only after it has been read completely, so an exception on the way
  // leaves the former one in place.
  Guarded([this] { _script = Script::Load(_role->NameId()); }, [this] { return _role->Path(); });
  const std::shared_ptr<PawnGenData> data = role.GenData();
  for (auto& [name, list] : _script.lists) {
    // The name of a pawn's list can stand in a list as a placeholder. With b and c in the pawn's
    // breakfast list, "a, _giveBreakfastList" becomes "a, b, c". The placeholder is erased even if
    // the pawn has no data.
    if (std::erase(list, "_giveBreakfastList") && data)
      list.insert(list.end(), data->_giveBreakfastList.begin(), data->_giveBreakfastList.end());
    if (std::erase(list, "_giveDinnerList") && data)
      list.insert(list.end(), data->_giveDinnerList.begin(), data->_giveDinnerList.end());
    // Comes after the placeholders are filled in, so the ids from the pawn's data are checked as
    // well. What is left has a row in the item table.
    std::erase_if(list, [this](const std::string& id) {
      if (!ItemConfig::GetData(id)) Log::Warning(_role->NameId() + " can't give \"" + id + "\"");
      return !ItemConfig::GetData(id);
    });
  }
}

// ---- A lover's day

void Romance::OnMorning() {
  // The tags are renewed before love is tested, so they don't outlast a love that has ended. The
  // outing is drawn for any role, lover or not.
  _role->RemoveStatusTag(kAtHome);
  _role->RemoveStatusTag(kGoesOut);
  if (Random::Chance(kOutingChance)) _role->AddStatusTag(kGoesOut);
  // Taken out before the test as well: what was meant for this morning is lost if they are no
  // longer in love.
  const std::vector<Moment> prepared = std::exchange(_forMorning, {});
  if (!IsInLove("OnNewDay")) return;
  for (const Moment& moment : prepared) Prepare(moment);
  Choose(_script.morning);
}

void Romance::OnHour() {
  if (!IsInLove("onNewHour")) return;
  // A wish for a kiss lasts until the next hour at most, so old ones don't pile up beside the new
  // choice.
  Social().RemoveWishDialogByTag(_role->NameId(), "need_kiss");
  Choose(_script.hour);
}

void Romance::OnNight() {
  if (IsDawn() || !IsInLove("OnNightReturnHome") || _role->CheckHasStatusTag(kAtHome)) return;
  // Marks the evening as begun, which makes a second return do nothing and also rules out
  // OnLateNight.
  _role->AddStatusTag(kAtHome);
  // Each choice is drawn on its own, so one evening can bring several wishes.
  for (const Choice& choice : _script.night) Choose(choice);
}

void Romance::OnLateNight() {
  if (_role->CheckHasStatusTag(kAtHome) || !IsInLove("OnLateNightReturnHome")) return;
  for (const Choice& choice : _script.lateNight) Choose(choice);
}

void Romance::Save(Json& json) {
  for (const char* tag : {kAtHome, kGoesOut}) json[tag] = _role->CheckHasStatusTag(tag);
  for (Moment& moment : _forMorning) json["for_morning"].Push(ToJson(moment));
}

void Romance::Load(const Json& json) {
  // Only adds tags. A tag that is saved as false or not at all isn't removed here.
  for (const char* tag : {kAtHome, kGoesOut})
    if (json.Get(tag, false)) _role->AddStatusTag(tag);
  _forMorning.clear();
  for (const Json& saved : json["for_morning"].Items())
    FromJson(_forMorning.emplace_back(), saved, nullptr, _role->NameId());
}

bool Romance::IsInLove(const char* hook) {
  // Kept for Warn, which names the hook in its texts. Anything missing below counts as not being
  // in love.
  _hook = hook;
  if (!_role->Person()) {
    Warn("missing PlayerState component");
  } else if (!InGameManager::instance || !PawnManager::instance->MainController()) {
    Warn("missing SocialMgr or main player");
  } else if (const auto relation = _role->Relation()) {
    return relation->_is_lover;
  } else {
    Warn("unable to find friendship for " + _role->NameId());
  }
  return false;
}

void Romance::Choose(const Choice& choice) {
  const int friendly = _role->Friendly();
  // The first moment that fits wins, so their order matters. Both friendship limits are inclusive.
  // A chance is drawn only if the earlier moments have failed: of two with a chance of 0.5 each,
  // the second comes in a quarter of the cases.
  const auto chosen = std::ranges::find_if(choice, [friendly](const Moment& moment) {
    return friendly >= moment.from && friendly <= moment.upTo && Random::Chance(moment.chance);
  });
  if (chosen == choice.end()) return;
  // Prepared in the morning, which removes all that was prepared before.
  if (chosen->isForMorning) return _forMorning.assign(1, *chosen);
  // The alternative replaces the chosen moment in about half of the cases. What follows in andThen
  // belongs to the chosen one and is prepared either way.
  Prepare(chosen->halfTheTime && Random::Real() > 0.5f ? *chosen->halfTheTime : *chosen);
  if (chosen->andThen) Prepare(*chosen->andThen);
}

void Romance::Prepare(const Moment& moment) {
  // Without a home or with too little dust the whole moment is dropped, wish included. The limit
  // itself isn't enough: with dustAbove at 5, it takes 6.
  if (moment.cleans || moment.dustAbove >= 0) {
    const Ref<HouseState> home = Home();
    if (!home || home->DustNum() <= moment.dustAbove) return;
    if (moment.cleans) home->ClearAllDust();
  }
  const Ids* list = _script.lists.Find(moment.gives);
  const auto pick = [list] { return list && !list->empty() ? Random::OneOf(*list) : std::string(); };
  // A line that ends in "{0}" is chosen by an item, so the item has to be drawn before the line is
  // looked up.
  const std::string named = moment.line.ends_with("{0}") ? pick() : "";
  const DialogContent* line = FindLine(moment, named);
  const SocialManager::Wish wish = SocialManager::CreateWishDialogById(moment.kind, _role->NameId());
  if (!line || !wish) return;

  wish->_dialog_content = line->content;
  wish->_tag_list = {moment.tag};
  const auto bounded = [](int number) { return std::clamp(number, 0, 99); };  // a damaged save has any number
  // Hours count only as a pair. With any other number of entries the wish gets no time section.
  if (moment.hours.size() == 2)
    wish->_time_section.emplace(bounded(moment.hours[0]), bounded(moment.hours[1]), false);
  // Giving what the line names must reuse the item drawn above, since a second draw could hand
  // over something else.
  if (const std::string given = moment.givesWhatItNames ? named : pick(); !given.empty()) {
    const auto& present = wish->_give_begItem_list.emplace_back(std::make_shared<BegItem>(given));
    // The added 1 lets the upper number be drawn too: a count of 2 and 4 asks for Int(2, 5), which
    // gives 2, 3 or 4.
    if (moment.count.size() == 2)
      present->number = Random::Int(bounded(moment.count[0]), bounded(moment.count[1]) + 1);
  }
  Social().AddPlayerWishDialog(_role->NameId(), wish);
}

const DialogContent* Romance::FindLine(const Moment& moment, const std::string& item) const {
  const auto find = [id = _role->NameId()](const std::string& scene, bool any) {
    DialogContentManager& lines = DialogContentManager::Instance();
    return any ? lines.GetRandomDialogContentByScene(scene, id, /*use_special=*/false)
               : lines.GetDialogContentByScene(scene, id, /*use_special=*/false);
  };
  const DialogContent* line = find(Format(moment.line, {item}), moment.anyLine);
  // The substitute is looked up as it stands, without the item filled in.
  if (!line && !moment.otherwise.empty()) line = find(moment.otherwise, moment.anyOtherwise);
  if (!line && moment.warnsOfNoLine)
    Warn(item.empty() ? "missing dialog content: " + moment.line : "missing breakfast dialog for " + item);
  return line;
}

Ref<HouseState> Romance::Home() const {
  if (!BaseSceneManager::instance) {
    Warn("scene manager not ready");
    return nullptr;
  }
  // The person isn't tested here, because IsInLove has done so before a moment is prepared.
  const std::string sceneId = _role->Person()->ThisHomePos().scene_id;
  const Ref<BaseScene> scene = BaseSceneManager::instance->GetScene(sceneId);
  const Ref<HouseState> house = scene ? scene->ReleventHouseState() : nullptr;
  if (!house) Warn(sceneId.empty() ? "home position not set" : "house not found for scene " + sceneId);
  return house;
}

void Romance::Warn(const std::string& text) const {
  // A script without warnsAs stays silent.
  if (!_script.warnsAs.empty()) Log::Warning(_script.warnsAs + "." + _hook + " " + text);
}

// ---- Gifts

bool Romance::Favourite::Fits(const BegItem& gift) const {
  // An empty item or tag accepts any gift, while one unwanted tag is enough to refuse it. The
  // price must lie above the limit: with priceAbove at 100, a gift worth exactly 100 doesn't fit.
  return (item.empty() || gift.itemId == item) && (tag.empty() || gift.CheckHasTag(tag)) &&
         std::ranges::none_of(without, [&gift](const std::string& bad) { return gift.CheckHasTag(bad); }) &&
         (!atMealTime || ClockManager::instance->IsMealTime()) && gift.GetReferencePrice() > priceAbove;
}

bool Romance::OnReceiveGift(const std::shared_ptr<BegItem>& item, int number) {
  if (_script.judgesClothes) {
    // Set before the clothes are judged, so the gift is in place when the dialog about it starts.
    _role->Person()->_this_receive_gift = item;
    if (JudgeClothes(*item)) return true;
  }
  // Both come before the favourites, so flowers that propose aren't also rewarded as a liked gift.
  if (_role->CheckBreakUp(*item, number) || HearConfession(*item, number)) return true;
  // The first favourite that fits decides, so special ones have to stand before general ones.
  const auto favourite =
      std::ranges::find_if(_script.favourites, [&item](const Favourite& one) { return one.Fits(*item); });
  if (favourite == _script.favourites.end()) return false;
  Social().AddFriendly(*_role->Person(), favourite->adds);
  Say(favourite->line);
  return true;
}

bool Romance::JudgeClothes(const BegItem& gift) {
  const ClothingTag* piece = Clothes().GetClothingTag(gift.itemId);
  if (!piece) return false;
  PlayerState& person = *_role->Person();
  // Stored before the dialog starts and read again below for the change in friendship.
  person._attitude_to_gift = Clothes().GetNPCClothingAttitude(person.PlayerNameId(), *piece);
  DialogContentManager::NewDirectInvokeDialog("receive_gift_cloth", person);
  Social().AddFriendly(person, ClothingPreference::FriendlyFor(person._attitude_to_gift));
  return true;
}

bool Romance::IsProposal(const BegItem& gift, int number) const {
  const Confession& wish = _script.confession;
  const bool isItsFlower =
      Contains(wish.items, gift.itemId) ||
      std::ranges::any_of(wish.tags, [&gift](const std::string& tag) { return gift.CheckHasTag(tag); });
  const IngameTownActivityManager& calendar = InGameManager::instance->IngameTownActivityMgr();
  // The number must match exactly; more flowers are no proposal either. A lover, or the one whose
  // wedding is already planned, can't be proposed to again.
  return number == Confession::kFlowers && isItsFlower && !_role->Person()->IsLover() &&
         calendar.MarriagePlayerNameId() != _role->NameId();
}

bool Romance::HearConfession(const BegItem& gift, int number) {
  if (!IsProposal(gift, number)) return false;
  const Confession& wish = _script.confession;
  IngameTownActivityManager& calendar = InGameManager::instance->IngameTownActivityMgr();
  // A present lover outweighs a wedding date, and both outweigh friendship. Any proposal counts as
  // handled, even a refused one.
  if (Social().GetHasLover(Player()->PlayerNameId())) {
    Say("reply_has_lover", wish.replyWhenTaken);
  } else if (calendar.IsInMarrageLastDay()) {
    Say("reply_confess_failed", wish.reply);
    CommonUIUtils::AddQuickMsg("您的婚期已经定下，不能再向别人求婚", 5);
  } else {
    Answer(_role->Friendly() >= wish.from);
  }
  return true;
}

// The player kneels whatever the answer will be. They kiss once it has been read.
void Romance::Answer(bool saysYes) {
  const Ref<AIController> partner = _role->Host().Get<AIController>();
  // Kneeling and kissing need both of them out of vehicles. The result is copied into the
  // callback, so a pose that was never taken isn't reset.
  const bool areOnFoot = !Hero().TVehicle() && !partner->TVehicle();
  if (areOnFoot) Hero().SetPState(PawnState::Proposal);
  const talk::Page answer =
      Say(saysYes ? "reply_confess_success" : "reply_confess_failed", _script.confession.reply);
  // The marriage begins at once, while the music and the kiss wait until the answer has been read.
  if (saysYes) InGameManager::instance->IngameTownActivityMgr().BeginMarriage(_role->NameId());
  talk::AfterAll(answer, [=] {
    if (areOnFoot) Hero().SetPState(PawnState::Idle);
    if (!saysYes) return;
    BGMManager::instance->playBGM("wedding");
    if (areOnFoot) Hero().Kiss(partner);
  });
}

talk::Page Romance::Say(const std::string& scene, Reply how) const {
  const Ref<PlayerState> person = _role->Person();
  if (how == Reply::Line) return DialogContentManager::InvokeDialogContent(scene, person);
  if (how == Reply::Split)
    return DialogContentManager::NewDirectInvokeDialog(scene, person, /*use_special=*/false);
  // The line is fetched by hand here, so that the page that is said can also be returned. Answer
  // needs it to wait for the end of the reading.
  const DialogContent* line =
      DialogContentManager::Instance().GetAndUseDialogContentByScene(scene, person->PlayerNameId());
  const talk::Page page = line ? talk::Pages(line->content) : nullptr;
  talk::Say(person, page);
  return page;
}

}  // namespace seaside
