// The uses of dishes, drinks, medicine, pills and pearls.
#include "characters/PawnActivity.h"
#include "characters/buffs/Buffs.h"
#include "characters/buffs/PawnBuffManager.h"
#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/audio/BGMManager.h"
#include "core/audio/CommonSoundPlayer.h"
#include "core/resources/ResourceManager.h"
#include "core/time/ClockManager.h"
#include "dialog/Talk.h"
#include "engine/draw/SpriteRenderer.h"
#include "items/bags/TBeg.h"
#include "items/use/ItemUseFuncGroup.h"
#include "minigames/Card.h"
#include "player/PlayerController.h"
#include "player/growth/InspirationTagManager.h"
#include "player/growth/PeopleSkillDataManager.h"
#include "player/tools/HandedItem.h"
#include "tables/ItemConfig.h"
#include "tables/RecipeConfig.h"
#include "ui/CommonUIUtils.h"

#include <algorithm>

namespace seaside {

namespace {

using User = Ref<PawnController>;

constexpr int kDigestion = 120;        // game seconds over which a meal has its effect
// 14400 / 3600 = 4 hours, the figure that the message in drink_magizine tells the player. Change
// both together.
constexpr int kMedicinePause = 14400;  // game seconds
constexpr float kVisionSeconds = 5;    // real seconds
constexpr int kMorePlaces = 4;
constexpr float kPearlExp = 5000;

// Activities are timed in game seconds, while eat_time and the vision are in real ones. If 60 game
// seconds pass in a real second, 3 real seconds become 180.
float InGameSeconds(float realSeconds) { return realSeconds * ClockManager::instance->SecondsPreTime(); }

// One unit being eaten or drunk, from taking it in hand to putting the dishes away.
struct Meal {
  std::shared_ptr<BegItem> item;
  std::string handId;
  // Puts the item's own sprite on the object in the hand, for a general model such as a plate or a
  // cup.
  bool showsIcon = false;
  SecondPawnState pose = SecondPawnState::Eat_Small;
  // How long the eating buff lasts, in game seconds. EatPearl replaces the default.
  int digestion = kDigestion;
  Ref<HandedItem> food{}, chopsticks{};
  // Set by the first End, so that later calls do nothing.
  bool isOver = false;

  const char* Sound() const { return pose == SecondPawnState::Drink ? "drink" : "eat"; }

  // Runs as the opening step of the activity, not when the meal is ordered, so a meal that never
  // starts leaves no object in the hands and adds no buff.
  void Begin(User user) {
    food = MakeHandItem(handId);
    // A model may be missing or have no sprite renderer, so both are checked; the meal then goes
    // on without the picture.
    if (const Ref<SpriteRenderer> look = food && showsIcon ? food->Host().Get<SpriteRenderer>() : nullptr)
      look->SetSprite(item->Config().Sprite());
    user->SetRightHandItem(food);
    if (pose == SecondPawnState::Eat_Big) user->SetLeftHandItem(chopsticks = MakeHandItem("hand_kuai_zi"));
    user->SetIsInEating(true);
    // The effect is added as the meal begins and End does not take it away, so an interrupted meal
    // still has it.
    if (const Ref<PawnBuffManager> buffs = user->_player->BuffMgr())
      buffs->AddBuff(Buffs::CreateEatBuff(user->_player, digestion, item->_add_property));
    // The progress bar, the sound and the mark for using an item belong to the player. Other
    // people stop here, and End has the same split.
    if (!user->IsPlayer()) return;
    Hero().SetIsInUseItem(true);
    CommonUIUtils::ShowSimpleProcessPanel(user->Host(), item->eat_time);
    CommonSoundPlayer::instance->PlayAudio(Sound());
  }

  // Undoes what Begin set up. It can be called twice for one meal, as a pearl does it before the
  // vision and Serve does it again at the end.
  void End(User user) {
    if (std::exchange(isOver, true)) return;
    // The hand is emptied only if it still holds this meal's object, so something taken up in the
    // meantime is not removed.
    if (user->RightHandItem() == food) user->SetRightHandItem(nullptr);
    if (chopsticks && user->LeftHandItem() == chopsticks) user->SetLeftHandItem(nullptr);
    // The objects are destroyed after the hands have let go of them, so no hand is left pointing
    // at a destroyed one. Either may be null.
    for (const Ref<HandedItem>& held : {food, chopsticks})
      if (held) Resources().DestoryInstanceObj(held);
    user->SetIsInEating(false);
    user->SetSecondPState(SecondPawnState::None);
    if (!user->IsPlayer()) return;
    Hero().SetIsInUseItem(false);
    CommonSoundPlayer::instance->StopAudio(Sound());
  }

  // Gives null if there is no such object or it has no HandedItem. Begin and End both accept that.
  Ref<HandedItem> MakeHandItem(std::string_view id) const {
    const Ref<Object> made = Resources().InstanceObj(id);
    const Ref<HandedItem> held = made ? made->Get<HandedItem>() : nullptr;
    if (held) held->_pose = pose;
    return held;
  }
};

// The table entry is trimmed first, so one made only of spaces counts as not given and the
// fallback is used.
std::string OwnHandItem(const BegItem& item, std::string otherwise) {
  const std::string_view own = Trim(item.Config().HasHandItem);
  return own.empty() ? otherwise : std::string(own);
}

// A person who is already eating is refused without a message. A message appears only when another
// activity can't be cancelled.
bool IsFreeToEat(User user) {
  if (user->IsInEating()) return false;
  if (user->IsAllActGroupCanBeCanceled()) return true;
  CommonUIUtils::PlayerAddQuickMsg(user, Word("cant_act"));
  return false;
}

// Whether the player is fresh and the item does nothing but refresh.
bool IsWasted(User user, const BegItem& item) {
  const ManProperty& energy = user->_player->_val_energy;
  // Each gain must be a positive jingli or a non-positive value of another key. At full energy
  // jingli 20 alone is wasted, and so is jingli 20 with baoshi -5, but jingli 20 with baoshi 10 is
  // not. An item without gains also counts, because all_of is true for an empty list.
  return user->IsPlayer() && energy.ThisVal() >= energy.MaxVal() &&
         std::ranges::all_of(item._add_property,
                             [](const auto& gain) { return (gain.key == "jingli") == (gain.value > 0); });
}

// Plays the meal and the steps `after` it. `atEnd` also runs if the player interrupts the meal.
void Serve(User user, const std::shared_ptr<Meal>& meal, PawnActivity::Cells after,
           ActivityCell::ActivityCellFunc atEnd) {
  // The meal is held by a shared pointer in both delegates, so End sees the hand objects that
  // Begin created, even though the caller has long returned.
  PawnActivity::Cells cells{ActivityCell::UseItem(meal->item),
                            ActivityCell::SetState(meal->pose, InGameSeconds(meal->item->eat_time))};
  cells.insert(cells.end(), after.begin(), after.end());
  const auto activity = PawnActivity::Create(
      std::move(cells), {ActivityCell::Delegate([meal](User eater) { meal->Begin(eater); })},
      {ActivityCell::Delegate([meal](User eater) { meal->End(eater); }),
       ActivityCell::Delegate(std::move(atEnd))},
      /*beKillByNormalInput=*/false);
  const std::string name = meal->pose == SecondPawnState::Drink ? "喝" : Word("eat");
  // The eater may cancel the activity. That is why cleaning up belongs to the closing steps and
  // not to the main ones.
  user->AddActGroup(std::make_shared<ActivityGroup>(activity, nullptr, name, /*isWaitSecondAct=*/false,
                                                    /*canBeCanceled=*/true, /*canChangeSecondAct=*/true));
}

// True means that the meal was queued, not that it has been finished. A refusal comes before
// anything is changed.
bool Eat(User user, Meal what) {
  if (!IsFreeToEat(user)) return false;
  if (IsWasted(user, *what.item)) return CommonUIUtils::Refuse("精力已经是满的");
  // Read before the meal is moved away in the next statement, after which what.item is empty.
  const bool isSpoiled = what.item->CheckHasTag("bian_zhi");
  Serve(user, std::make_shared<Meal>(std::move(what)), {}, [isSpoiled](User eater) {
    if (isSpoiled && eater->IsPlayer()) talk::Think(talk::Stored("bianzhi"));
  });
  return true;
}

// ---- Pearls

void OfferGifts(bool isZodiac) {
  const auto second = talk::Text(isZodiac ? "重新回到了身体后，几项神奇的能力在你眼前展开，请选择一项。"
                                          : "重新回到了身体后，几项神奇的能力在你眼前展开，请选择一项领悟。");
  // The reference to second is used only while this function runs. The callbacks given to the
  // options outlive it, so they capture isZodiac by value or nothing.
  const auto offer = [&second](std::string text, std::function<void()> give) {  // one of them, for good
    second->selection_list.push_back(talk::Costly(talk::Option(std::move(text), std::move(give))));
  };
  // More places are offered only while some are still locked, so this gift can't be chosen to no
  // effect.
  if (MainBag()->LockNumber() > 0)
    offer(GText::GFormat("背包承载能力+{0}", {kMorePlaces}), [] {
      MainBag()->AddCapacity(kMorePlaces);
      PlaySound("level_up");
    });
  offer(GText::GFormat("获得卡牌:{0}", {GText::GetLocalizeText("天人合一")}), [isZodiac] {
    // If the card can't be added, the whole choice is offered again, so the player does not lose
    // the gift.
    if (Player()->AddPlayerCard(std::make_shared<Card>("tian_ren_he_yi"))) return;
    CommonUIUtils::AddQuickMsg("您已经有四张相同的卡牌，不能领悟这张卡牌");
    OfferGifts(isZodiac);
  });
  offer(GText::GFormat("获得灵感:{0}", {GText::GetLocalizeText("太极")}),
        [] { InGameManager::instance->InspirationTagMgr().AddInspirationTag("tai_ji", /*showMsg=*/true); });
  // The two pearls differ in the last gift: red experience for the zodiac one, green for the
  // other. The ratio is not excluded here, unlike for books.
  if (isZodiac) {
    offer("获得大量活力经验",
          [] { PeopleSkillDataManager::instance->AddRedExp(kPearlExp, /*exclude_ratio=*/false); });
    offer("获得大量心灵经验",
          [] { PeopleSkillDataManager::instance->AddGreenExp(kPearlExp, /*exclude_ratio=*/false); });
  }
  const auto first = talk::Text(
      "一股巨大的能量涌入了你，你感觉被这股能量彻底抽离了身体。漂浮在这个维度的空间中，"
      "这个世界以及时间似乎在你的眼前直接展开了，过去，当下，以及未来。");
  // The dialogs are linked before the first is shown, so the story leads straight on to the
  // choice.
  first->_next_dialog = second;
  talk::Think(first);
}

// Works like Eat but without the check for waste, since a pearl is worth taking at full energy. It
// adds a vision after the meal and a choice after that.
bool EatPearl(User user, Meal what, bool isZodiac) {
  if (!IsFreeToEat(user)) return false;
  // The buff lasts as long as the eating itself: with an eat_time of 3 and 60 game seconds to a
  // real one, 180 instead of 120. This must come before the move below.
  what.digestion = Truncate(InGameSeconds(what.item->eat_time));
  const auto meal = std::make_shared<Meal>(std::move(what));
  // The meal is ended here so that hands, pose and sound are cleared before the screen goes black.
  // The End that Serve adds then does nothing.
  const auto vision = [meal](User eater) {
    meal->End(eater);
    PlaySound("heart_pumb", 1);
    BGMManager::instance->SetIsInOtherMusicPlaying(true);
    CommonUIUtils::PlayBlack(0.5f, 3.5f, 0.5f);
  };
  // Runs at the end or on an interruption, so the music flag and the input lock are released
  // either way. The music is reset even if the vision was never reached.
  const auto choice = [isZodiac](User eater) {
    BGMManager::instance->SetIsInOtherMusicPlaying(false);
    if (!eater->IsPlayer()) return;
    Hero().RemoveLockPlayerInput();
    OfferGifts(isZodiac);
  };
  // The lock is taken before the activity is added, and choice releases it. The refusal above
  // comes earlier, so a refused pearl leaves no lock behind.
  if (user->IsPlayer()) Hero().AddLockPlayerInput();
  Serve(user, meal,
        {ActivityCell::Delegate(vision),
         ActivityCell::SetState(SecondPawnState::None, InGameSeconds(kVisionSeconds))},
        choice);
  return true;
}

}  // namespace

bool ItemUseFuncGroup::eatBigWithSprite(User user, Item item, bool useSprite) {
  // A dish with a recipe goes on the plate even without useSprite, but its icon is put there only
  // if useSprite is set. Other food uses a model named after its id: "hand_" and the id.
  const bool isOnPlate = useSprite || RecipeConfig::GetData(item->itemId);
  return Eat(user, {item, isOnPlate ? "hand_huang_men_qie_zi" : "hand_" + item->itemId, useSprite,
                    SecondPawnState::Eat_Big});
}

bool ItemUseFuncGroup::eatSmallWithSprite(User user, Item item, bool useSprite) {
  // The model named in the item's table row wins over both fallbacks. The pose is left at its
  // default, Eat_Small.
  return Eat(user,
             {item, useSprite ? "hand_mian_bao" : OwnHandItem(*item, "hand_" + item->itemId), useSprite});
}

bool ItemUseFuncGroup::drinkWithSprite(User user, Item item, bool useSprite) {
  const bool isInCup = useSprite || RecipeConfig::GetData(item->itemId);
  return Eat(user, {item, OwnHandItem(*item, isInCup ? "hand_hong_cha_niang" : "hand_" + item->itemId),
                    useSprite, SecondPawnState::Drink});
}

bool ItemUseFuncGroup::drink_magizine(User user, Item item) {
  // Checked here as well as in Eat, so that a person who is busy eating is not told about the
  // pause between medicines.
  if (!IsFreeToEat(user)) return false;
  int& last = user->_player->use_madicine_timeStamp;
  // The pause binds only the player. After a dose at 10000, one at 24399 is refused, as 14399 is
  // less than 14400, and one at 24400 is allowed.
  if (user->IsPlayer() && GameSeconds() - last < kMedicinePause) {
    CommonUIUtils::AddQuickMsg("距离上次使用药品不足4小时，为了身体健康，请过一段时间再服用。");
    return false;
  }
  if (!Eat(user, {item, "hand_" + item->itemId, /*showsIcon=*/false, SecondPawnState::Drink})) return false;
  // The time is stored only after Eat has accepted the medicine, so a refused dose does not start
  // the pause. last is a reference, so this writes to the person's state.
  last = GameSeconds();
  return true;
}

bool ItemUseFuncGroup::TakePill(User user, Item item, const std::string& buffId) {
  // The pill works even if this fails because the person is eating.
  eatSmallWithSprite(user, item, /*useSprite=*/true);
  if (const Ref<PawnBuffManager> buffs = user->_player->BuffMgr())
    buffs->AddBuff(Buffs::CreateBuffById(buffId, user->_player), {buffId});
  // True whatever became of the eating, because the buff is the pill's real effect.
  return true;
}

bool ItemUseFuncGroup::cantEat(User user, Item) {
  CommonUIUtils::PlayerAddQuickMsg(user, "请先经过烹饪再食用哦~");
  return false;
}

bool ItemUseFuncGroup::Nourishes(const BegItem& item) {
  // Any of these values other than 0 is enough, so a food that lowers one of them counts too. A
  // missing key is passed over.
  for (const char* key : {"baoshi", "jingli", "kaixin", "blood"})
    if (const float* value = item._add_property.Find(key); value && *value != 0) return true;
  return false;
}

bool ItemUseFuncGroup::use_houhaishenzhu(User user, Item item) {
  return EatPearl(user, {item, OwnHandItem(*item, "hand_" + item->itemId)}, /*isZodiac=*/false);
}

bool ItemUseFuncGroup::use_longshenzhu(User user, Item item) {
  // The model serves for other things as well, so the pearl's own icon is put on it, unlike the
  // model of the other pearl.
  return EatPearl(user, {item, OwnHandItem(*item, "hand_ke_le"), true}, /*isZodiac=*/true);
}

}  // namespace seaside
