/*
 * Sets up a character and carries out the changes to its money, popularity, health, belongings and
 * charm. Init has to come first, as it creates the bags, calculates the identifying number and
 * links the properties to this object. Properties change through ManProperty, which can hand
 * numbers back to AddPawnWordEffect; OnFrame then shows what has gathered. The bonuses of the two
 * mirrors are both contained in `_thisMeili`, and each is remembered separately so that it can be
 * taken out again on another day.
 */
#include "characters/state/PlayerState.h"

#include "characters/DeadManager.h"
#include "characters/Pawn.h"
#include "characters/PawnController.h"
#include "characters/PawnManager.h"
#include "characters/buffs/Buffs.h"
#include "characters/buffs/PawnBuffManager.h"
#include "core/ConfigManager.h"
#include "core/EffectTool.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/TotalGameManager.h"
#include "core/resources/ResourceManager.h"
#include "core/time/ClockManager.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "items/bags/TBeg.h"
#include "minigames/Card.h"
#include "player/PlayerController.h"
#include "social/SocialManager.h"
#include "social/clothing/StyleMirrorSystem.h"
#include "social/roles/Worker.h"
#include "tables/BuffConfig.h"
#include "tables/ItemConfig.h"
#include "tasks/PlayerTaskManager.h"
#include "ui/CommonUIUtils.h"
#include "world/objects/SceneInteractItem.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <optional>

namespace seaside {

namespace {

REGISTER_COMPONENT(PlayerState);

// A buff of the day that changes gains. Each kind has up to three strengths; the first one found counts.
struct Fortune {
  // Also the key in BuffConfig, from which the messages take the name.
  const char* tag;
  // The part of the gained amount that is added on top; a negative share takes some away.
  float share;
};
std::optional<Fortune> FindFortune(const PawnBuffManager& buffs, std::initializer_list<Fortune> fortunes) {
  for (const Fortune& fortune : fortunes)
    if (buffs.GetHasBuffHasTags(fortune.tag)) return fortune;
  return {};
}

}  // namespace

// ---- Who it is

int PlayerState::HashOfName(std::string_view name) {
  // Saves identify characters by this number, so any change to the calculation would break the
  // link to them. Unsigned numbers are used because they wrap around on overflow. For "ab" the
  // first hash becomes (5381 * 33) ^ 97 = 177604 and the second (5381 * 33) ^ 98 = 177607.
  uint32_t hashes[2] = {5381, 5381};  // of the characters in even and odd places
  int i = 0;
  for (const char16_t unit : ToUtf16(name)) {
    if (unit == 0) break;
    uint32_t& hash = hashes[i++ % 2];
    hash = (hash * 33) ^ unit;
  }
  return static_cast<int>(hashes[0] + hashes[1] * 1566083941u);
}

std::string PlayerState::PeopleName() const { return GText::GetLocalizeText(_people_name); }

std::string PlayerState::InOwnWords(std::string_view line) const {
  // The partner is looked up only if the language is in the second list; a language in the first
  // list is polite towards everyone.
  const LanguageType language = ConfigManager::instance->TLanguage();
  const bool isPolite =
      Contains(_politeIn, language) || (Contains(_politeToOthersIn, language) && !IsLover());
  return GText::GetLocalizeText(line, isPolite);
}

bool PlayerState::IsPlayer() const {
  return PawnManager::instance && PawnManager::instance->CheckIsPlayer(_controller);
}

// Also false if nothing is recorded between the two.
bool PlayerState::IsLover() const {
  const Ref<PlayerState> player = Player();
  const auto fetter = Social().GetPlayerFetter(player->PlayerNameId(), _player_name_id);
  return fetter && fetter->_is_lover;
}

Ref<PawnBuffManager> PlayerState::BuffMgr() const { return Host().Get<PawnBuffManager>(); }

void PlayerState::Init() {
  const ConfigManager& config = *ConfigManager::instance;
  const bool isPlayer = IsPlayer();
  // Has to be set before the listener below is named after it and before the cards receive it as
  // their owner.
  _uuid = HashOfName(_people_name);
  _mainBeg = std::make_shared<TBeg>(this, "main", isPlayer ? 16 : 300, _begCapacity);
  _equipBeg = std::make_shared<TBeg>(this, "equip", 20);
  if (isPlayer) {
    // Taking an item out of the equipment bag is what undresses the player, whoever removes it.
    // Other characters have no such link.
    _equipBeg->OnBegItemRemoved.Add(this, [this](const TBeg::Item& item) { UnEquipThing(item); });
    _mainBeg->OnBegItemRemoved.Add(this, [this](const TBeg::Item& item) { RememberCloth(*item); });
  }
  // Without this link AddVal would still change the value, but no numbers would float up.
  for (ManProperty* property : {&_val_full, &_val_energy, &_val_money, &_val_mood, &_val_lung, &_val_blood,
                                &_val_negotiation, &_val_popularty})
    property->_pawn = this;
  // The player's looks come from the configuration and replace the values of the fields before the
  // body is dressed and coloured.
  if (isPlayer) {
    _hairCol = config.hair_col_index;
    _skinIndex = config.skin_col_index;
    _gender = config.gender;
  }
  InitEquipments();
  UpdateBodyColors();

  if (const Ref<PawnBuffManager> buffs = BuffMgr()) {
    buffs->Init();
    const auto life = isPlayer ? Buffs::CreateBaseLifeBuff(this, PawnBuff::kForever)
                               : Buffs::CreateAIBaseLifeBuff(this, PawnBuff::kForever);
    buffs->AddBuff(life, life->TagList());
  }
  InitAllCards();
  if (const Ref<Worker> worker = Host().GetBelow<Worker>()) worker->Init(_controller);
  Messages().AddListener(
      MESSAGE_TYPE::SCENE_CHANGED, [this](const AH_Message& message) { onChangeScene(message); },
      "playerstate_" + GetUniqueId(), this);
  if (const Ref<PlayerTaskManager> tasks = Host().Get<PlayerTaskManager>()) tasks->StartUse(_controller);
  // Runs after InitAllCards, so that the cards dealt there get their owner too.
  for (const auto& card : _playerCardList) card->_owningPlayerUUID = _uuid;
}

void PlayerState::OnEnable() {
  // Each enabled character subscribes, and OnStyleMirrorNewDay returns early for all but the
  // player.
  if (ClockManager::instance) Clock().dayUpdate.Add(this, [this] { OnStyleMirrorNewDay(); });
}
void PlayerState::OnDisable() {
  if (ClockManager::instance) Clock().dayUpdate.RemoveAll(this);
}
void PlayerState::OnFrame() {
  if (!_pawnWordEffectList.empty()) processWordEffect();
}

// ---- How it feels

void PlayerState::ChangeMoney(float val, bool) {
  _val_money.AddVal(val);
  // The totals count the amount that was asked for, without the property's factors and limits.
  // Zero is treated as a payment: it adds nothing but plays that sound.
  if (val <= 0) {
    _accUseMoney -= val;
    PlaySound("cost_money");
  } else {
    _accGetMoney += val;
    _month_acc_add_money += val;
    PlaySound("get_money");
  }
  // Only the player's income can bring a fortune, once in ten times on average.
  if (!IsPlayer() || !Random::Chance(0.1f) || val <= 0) return;
  const PawnBuffManager& buffs = *BuffMgr();
  const auto add = [&](const Fortune& fortune) {
    // A gain of 50 with a share of -0.2 takes 10 away again. A gain of 2 with a share of 0.2 gives
    // 0.4, which rounds to nothing and shows no message. The extra money isn't counted in the
    // totals above.
    const int more = RoundHalfEven(fortune.share * val);
    if (more == 0) return;
    _val_money.AddVal(static_cast<float>(more));
    CommonUIUtils::AddQuickMsg(
        GText::GFormat("<color=yellow>{0}</color>：现金 <color=yellow>{1}</color>",
                       {GText::GetLocalizeText(BuffConfig::GetData(fortune.tag)->TxtName),
                        (more > 0 ? "+" : "") + std::to_string(more)}));
  };
  // A bad and a good fortune can both apply to the same income, each calculated from the original
  // amount.
  if (const auto bad = FindFortune(buffs, {{"ru_bu_fu_chu_I", -0.2f}, {"ru_bu_fu_chu_II", -0.4f}})) add(*bad);
  if (const auto good = FindFortune(buffs, {{"cai_yuan_guang_jin_I", 0.2f},
                                            {"cai_yuan_guang_jin_II", 0.4f},
                                            {"cai_yuan_guang_jin_III", 0.6f}}))
    add(*good);
}

void PlayerState::ChangePopularty(float val) {
  const bool canHaveFortune = IsPlayer() && val > 0;
  float change = val;
  // The bad fortune is part of the main change, so the message shows the reduced number: 10 with a
  // share of -0.2 becomes 8. The fraction is cut off, so a gain of 4 loses nothing.
  if (canHaveFortune)
    if (const auto bad = FindFortune(*BuffMgr(), {{"wu_ren_wen_jin_I", -0.2f}, {"wu_ren_wen_jin_II", -0.4f}}))
      change += std::trunc(bad->share * val);
  _val_popularty.AddVal(change);
  if (IsPlayer()) {
    PlaySound(val > 0 ? "get_money" : "cost_money");
    CommonUIUtils::AddQuickMsg(
        GText::GFormat(val > 0 ? "<color=#1692AD>人气值</color>增加 <color=green>+{0}</color>"
                               : "<color=#1692AD>人气值</color>减少 <color=red>{0}</color>",
                       {change}));
  }
  if (canHaveFortune)
    if (const auto good = FindFortune(*BuffMgr(), {{"ren_sheng_ding_sheng_I", 0.2f},
                                                   {"ren_sheng_ding_sheng_II", 0.4f},
                                                   {"ren_sheng_ding_sheng_III", 0.6f}})) {
      // A good fortune gives at least 1: a gain of 3 with a share of 0.2 would be cut to 0
      // otherwise. It is based on `val`, not on the reduced change.
      _val_popularty.AddVal(std::max(std::trunc(good->share * val), 1.f));
      CommonUIUtils::AddQuickMsg(
          GText::GFormat("由于您的<color=yellow>{0}</color>的状态，您的人气额外增加了",
                         {GText::GetLocalizeText(BuffConfig::GetData(good->tag)->TxtName)}));
    }
  // Listeners get the original amount, without the fortunes.
  Send(MESSAGE_TYPE::ON_ADD_POPULARTY, {val});
}

void PlayerState::ChangeBlood(float changeVal) {
  // Looks at the health before the loss, so the hit that first takes it below 30% shows no effect,
  // but the next one does.
  if (changeVal < 0 && IsPlayer() && _val_blood.ThisVal() / _val_blood.MaxVal() < 0.3f)
    CommonUIUtils::ShowDamageEffect();
  _val_blood.AddVal(changeVal, /*playEffect=*/false, /*playStepEffect=*/true);
  // The whole number decides, so 0.9 already counts as no health left.
  if (_val_blood.ThisValInt() < 1 && IsPlayer()) InGameManager::instance->DeadMgr().InvokePlayerDead();
}

bool PlayerState::BuyItem(const std::shared_ptr<BegItem>& item, int number, int setMoney) {
  const auto refuse = [](const char* reason, const char* message) {
    Log::Error(reason);
    CommonUIUtils::AddQuickMsg(message);
    return false;
  };
  // All refusals come before the first change, so a purchase that fails leaves both sides as they
  // were.
  if (item->number < number) return refuse("item number is not enough", "购买失败");
  // `setMoney` is the price of the whole purchase, not of one piece. Otherwise three pieces at 20
  // cost 60, calculated in 64 bits so that large numbers don't overflow.
  const int64_t cost = setMoney > 0 ? setMoney : int64_t{number} * item->sale_money;
  if (_val_money.ThisVal() < static_cast<float>(cost))
    return refuse("you money is not enough to buy", "你的钱好像不够哦");
  // The buyer gets a separate item with its own number, because the seller's item may keep a
  // remainder.
  const std::shared_ptr<BegItem> bought = item->CreateOneCopy();
  bought->number = number;
  if (!_mainBeg->CanAddItem(bought)) return refuse("you beg is full", "你的背包已经满了");
  ChangeMoney(-static_cast<float>(cost));
  _mainBeg->AddItem(bought);
  item->number -= number;
  // A sold-out item disappears from the bag that held it and from the scene, if it was in either.
  if (item->number < 1) {
    if (const Ref<TBeg> beg = item->owningBeg()) beg->RemoveItem(item);
    if (item->_owner_scene_item) item->_owner_scene_item->Host().Destroy();
  }
  CommonUIUtils::AddQuickMsg(
      GText::GFormat("你购买了<color=green>{0} x{1}</color>,花费了<color=red>{2}</color>元",
                     {GText::GetLocalizeText(item->Config().textName), number, cost}));
  return true;
}

void PlayerState::RemoveToolPropertyCostRatio(float ratio) {
  // Undoes AddToolPropertyCostRatio by dividing by the same ratio. Ratios at or next to zero are
  // skipped, since the division would give infinity or NaN.
  if (std::abs(ratio) >= 8 * std::numeric_limits<float>::denorm_min()) _toolPropertyCostRatio /= ratio;
}

void PlayerState::ConsumeToolProperty(ManProperty& property, float costVal, bool playEffect,
                                      bool playStepEffect) {
  // Costs of zero or less are ignored, so this can't be used to refill a property. A cost of 5
  // with a ratio of 0.8 becomes a loss of 4, to which the property's own factor for losses still
  // applies.
  if (costVal > 0) property.AddVal(-costVal * _toolPropertyCostRatio, playEffect, playStepEffect);
}

// `flag` refers to one of the four fields for weakness. Setting them through here keeps the walk
// in step with them.
void PlayerState::SetAbnormal(bool& flag, bool value) {
  flag = value;
  UpdateAbnormalState();
}
void PlayerState::UpdateAbnormalState() {
  // Weak characters stay upright in a show. The controller's state is only read at this moment, so
  // the function has to be called again when a show begins or ends.
  const bool isBent = IsInAbnormalState() && !_controller->IsInShow();
  if (const Ref<Pawn> pawn = _controller->OwnerPawn()) pawn->SetWalkBlend(isBent ? 1 : 0);
}

void PlayerState::AddPawnWordEffect(std::string_view propertyId, int changeval) {
  // Adding to an existing entry keeps one entry for each property, so +2 and -3 in the same moment
  // appear as a single -1.
  const auto found = std::find_if(_pawnWordEffectList.rbegin(), _pawnWordEffectList.rend(),
                                  [&](const auto& effect) { return effect.propertyId == propertyId; });
  if (found != _pawnWordEffectList.rend())
    found->changeVal += changeval;
  else
    _pawnWordEffectList.push_back({std::string(propertyId), changeval});
}

void PlayerState::processWordEffect() {
  const double now = Time::instance().RealNow();
  // Changes keep gathering while this returns early; they are shown together once the start is
  // over and 0.2 seconds have passed.
  if (TotalGameManager::instance->IsInWaitToStartGame() || now - _lastPawnEffectTime <= 0.2) return;
  // Changes that cancelled each other out are dropped before the places are counted, or they would
  // leave gaps.
  std::erase_if(_pawnWordEffectList, [](const auto& effect) { return effect.changeVal == 0; });
  // Side by side, in the middle above it
  constexpr float kAboveHead = 2.3f;  // higher than the progress bar of a meal or job
  // Centres the row. Three entries have the places 1, 0 and -1, which puts them at -0.95, 0 and
  // 0.95; two are at -0.475 and 0.475.
  float place = static_cast<float>(_pawnWordEffectList.size()) * 0.5f - 0.5f;
  for (const auto& [propertyId, change] : _pawnWordEffectList)
    EffectTool::CreateWordEffect(propertyId, change, Host().Position() + Vec3(-0.95f * place--, kAboveHead),
                                 0.8f);
  _pawnWordEffectList.clear();
  _lastPawnEffectTime = now;
}

// ---- Belongings

void PlayerState::OnAddBegItem(const BegItem& item) {
  // Only items of this type matter here, and their `add_config` holds the id of the land. Owning
  // it already is no error, but the id is kept only once.
  if (item.Config().ItemType != BegItemType::DI_QI) return;
  const std::string& land = item.Config().add_config;
  if (CheckHasLand(land))
    Log::Info("已经拥有了土地 : " + land);
  else
    _hasLandIdList.push_back(land);
}

void PlayerState::AddInteractItem(Ref<SceneInteractItem> item) {
  if (Contains(_interactSceneItems, item))
    return Log::Error(Format("player: {0} alredy interact item: {1}", {Path(), item->Path()}));
  _interactSceneItems.push_back(item);
}
void PlayerState::RemoveInteractItem(Ref<SceneInteractItem> item) {
  if (std::erase(_interactSceneItems, item) == 0)
    Log::Error(Format("player: {0} don't have interact item: {1}", {Path(), item->Path()}));
}

// ---- Reading

float PlayerState::GetBookProcess(std::string_view id) const {
  const RuntimeBookReadData* book = _bookRuntimeDataDict.Find(id);
  // The stored progress may exceed 1, so it is limited here. A book without a record counts as 0.
  return book ? std::min(book->_this_process, 1.f) : 0;
}

void PlayerState::StopPlayPiano() { BuffMgr()->RemoveBuffHasTags({"piano"}); }

// ---- Charm

void PlayerState::RefreshCharmBuff() {
  const Ref<PawnBuffManager> buffs = BuffMgr();
  if (!buffs) return;
  // The old buff goes first so that repeated calls don't pile buffs up. Call this after a change
  // to `_thisMeili`; without charm no buff remains.
  buffs->RemoveBuffHasTags({CharmBuffTag});
  if (_thisMeili > 0) buffs->AddBuff(Buffs::CreateMeiliBuff(this, PawnBuff::kForever));
}

int PlayerState::GetCurrentGameDayKey() {
  constexpr int64_t kDay = 86400;
  if (!ClockManager::instance) return 0;
  // The time of day is subtracted to get the last midnight. If a game starts at 8:00, that
  // midnight lies at -28800 seconds and the next at 57600. Dividing these directly would give 0
  // for both days, as integer division cuts towards zero. With a day added they become 57600 and
  // 144000, which give 0 and 1.
  const int64_t midnight = GameSeconds() - Clock().ToSimpleTime().GetTotalSeconds();
  return static_cast<int>(std::max<int64_t>(midnight + kDay, 0) / kDay);  // a life begins in the morning
}

void PlayerState::OnStyleMirrorNewDay() {
  if (!IsPlayer()) return;
  // The two mirrors count their days differently. A key of one kind passed to the other would look
  // like a new day and end the bonus.
  SyncStyleMirrorChallengeState(StyleMirrorSystem::GetCurrentDayKey());
  SyncFrostIceMirrorState(GetCurrentGameDayKey());
  RefreshCharmBuff();
}

bool PlayerState::SetCharmBonus(int& bonus, int value) {
  if (value == bonus) return false;
  // Replaces the old share of the total by the new one: a charm of 5 that includes a bonus of 2
  // becomes 6 when the bonus rises to 3. The total never falls below zero.
  _thisMeili = std::max(_thisMeili + value - bonus, 0);
  bonus = value;
  return true;
}

void PlayerState::SyncStyleMirrorChallengeState(int currentDayKey) {
  // Any other key counts as a new day, even an earlier one. The same key changes nothing, so the
  // call can be repeated.
  if (currentDayKey == _styleMirrorChallengeDayKey) return;
  ReleaseStyleMirrorBonus();
  _styleMirrorChallengeDayKey = currentDayKey;
  _styleMirrorChallengeId.clear();
  _styleMirrorChallengeUsed = false;
  _styleMirrorLastMatch = 0;
}

bool PlayerState::HasCompletedStyleMirrorChallenge(int dayKey) {
  // This is more than a question: asking with a new day's key first takes away the old bonus and
  // clears the old result.
  SyncStyleMirrorChallengeState(dayKey);
  return _styleMirrorChallengeUsed;
}

void PlayerState::RecordStyleMirrorChallengeResult(int dayKey, std::string challengeId, int bonus,
                                                   int matchLevel) {
  SyncStyleMirrorChallengeState(dayKey);
  // Synchronising first removes a bonus of another day. A second result on the same day replaces
  // the first instead of adding to it, and a bonus of 5 counts as 3.
  SetCharmBonus(_styleMirrorChallengeBonus, std::clamp(bonus, 0, kMostMirrorCharm));
  _styleMirrorChallengeId = std::move(challengeId);
  _styleMirrorChallengeUsed = true;
  _styleMirrorLastMatch = matchLevel;
  RefreshCharmBuff();
}

void PlayerState::ReleaseStyleMirrorBonus() {
  SetCharmBonus(_styleMirrorChallengeBonus, 0);
  RefreshCharmBuff();
}

void PlayerState::SyncFrostIceMirrorState(int currentDayKey) {
  if (currentDayKey == _frostIceMirrorDayKey) return;
  ReleaseFrostIceMirrorBonus();
  _frostIceMirrorDayKey = currentDayKey;
  _frostIceMirrorUsed = false;
}

bool PlayerState::HasUsedFrostIceMirrorToday(int dayKey) {
  SyncFrostIceMirrorState(dayKey);
  return _frostIceMirrorUsed;
}

void PlayerState::RecordFrostIceMirrorResult(int dayKey, int bonus) {
  SyncFrostIceMirrorState(dayKey);
  // The buff is rebuilt only if the bonus differs, but the mirror counts as used even if it gave
  // nothing.
  if (SetCharmBonus(_frostIceMirrorBonus, std::clamp(bonus, 0, kMostMirrorCharm))) RefreshCharmBuff();
  _frostIceMirrorUsed = true;
}

void PlayerState::ReleaseFrostIceMirrorBonus() {
  if (SetCharmBonus(_frostIceMirrorBonus, 0)) RefreshCharmBuff();
}

void PlayerState::Describe(Fields& fields) {
  FIELDS(_playerCardList, _people_name, _player_name_id, _controller, _gender, _useEmoji, _thisMeili,
         _begCapacity, _val_full, _val_energy, _val_mood, _val_money, _val_blood, _val_lung, _val_negotiation,
         _val_popularty, start_equip_id_list, _hairCol, _skinIndex);
  // These are passed as functions that return a value, because the second is calculated from four
  // flags and has no field of its own.
  fields.Read("UUID", [this] { return UUID(); });
  fields.Read("IsInAbnormalState", [this] { return IsInAbnormalState(); });
}

}  // namespace seaside
