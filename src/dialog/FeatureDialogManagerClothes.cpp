// Clothes as a gift to the player's lover, who tries them on at once.
#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/audio/BGMManager.h"
#include "core/time/DurationEffectManager.h"
#include "dialog/DialogContentManager.h"
#include "dialog/FeatureDialogManager.h"
#include "dialog/Talk.h"
#include "engine/base/Lists.h"
#include "items/bags/BegItem.h"
#include "items/bags/TBeg.h"
#include "player/PlayerController.h"
#include "social/SocialManager.h"
#include "social/clothing/ClothingTagManager.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/panels/hud/BlackPanel.h"

#include <algorithm>

namespace seaside {

namespace {

using Item = std::shared_ptr<BegItem>;
using talk::Person;

constexpr int kMostTryOns = 3;       // a day
constexpr int kTryOnTime = 10800;    // game seconds
constexpr float kChangingTime = 15;  // seconds in the dark afterwards

// What a lover thinks of a garment.
struct Verdict {
  std::string attitude;
  const char* refusal = nullptr;       // the scene of the line that refuses it, or null
  const ClothingTag* match = nullptr;  // a piece of the lover's that a top or bottom needs
};

// The first objection wins: gender, then taste, then the missing counterpart. A disliked top is
// refused as a gift without looking for a bottom. The attitude is filled in even for a refusal,
// because the caller needs it for the friendliness.
Verdict Judge(const PlayerState& lover, const ClothingTag& piece) {
  const ClothingTagManager& clothes = Clothes();
  const std::string& id = lover.PlayerNameId();
  Verdict verdict{clothes.GetNPCClothingAttitude(id, piece)};
  if (lover.Gender() && Contains(piece.genderTags, "Female")) {
    verdict.refusal = "reject_wrong_gender_cloth";
  } else if (verdict.attitude == "dislike" || verdict.attitude == "hate") {
    verdict.refusal = "reject_gift_cloth";
  } else if (piece.type == "Top" || piece.type == "Bottom") {
    // Only tops and bottoms need a counterpart, which must come from the lover's own inventory.
    // Other types are accepted without one.
    verdict.match =
        clothes.FindCompatibleClothing(id, piece, piece.type == "Top" ? "Bottom" : "Top", lover.inventory);
    if (!verdict.match) verdict.refusal = "cant_match_cloth";
  }
  return verdict;
}

BlackPanel& Black() { return *UIManager::instance->GetPanel<BlackPanel>(); }

void GiveBack(Person lover, const Item& gift) {
  CommonUIUtils::AddItemToPlayer(gift, /*isRightDownPop=*/true);
  CommonUIUtils::AddQuickMsg(GText::GFormat("{0}拒绝了你的礼物", {lover->PeopleName()}));
}

void Refuse(Person lover, const Item& gift, std::string_view scene) {
  DialogContentManager::NewDirectInvokeDialog(scene, lover);
  GiveBack(lover, gift);
}

// Undoes what TryOn set up: the dark screen, the silenced music and the locked input. A new step
// there needs its counterpart here, or it outlasts the scene.
void ShowNewClothes(Person lover) {
  Black().HideWord();
  CommonUIUtils::PlayBlackOut(0.6f);
  // The flag has to be cleared before UpdateBGM, so that the update no longer finds the music
  // hidden.
  BGMManager::instance->SetIsInHideBgmMusic(false);
  BGMManager::instance->UpdateBGM();
  Hero().RemoveLockPlayerInput();
  DialogContentManager::NewDirectInvokeDialog("after_tryon_cloth", lover);
}

// The day's count rises only here, so refused gifts don't use up a try-on.
void Change(Person lover, const Item& gift, const Item& match) {
  lover->EquipThing(gift);
  if (match) lover->EquipThing(match);
  ++lover->_today_inventory_count;
  PlaySound("change_cloth", 1);
  Black().ShowWord(GText::GFormat("{0}正在换上新衣服", {lover->PeopleName()}), /*show_dot=*/true);
  Sequence().Wait(kChangingTime).Call(lover, [lover] { ShowNewClothes(lover); });
}

void TryOn(Person lover, const Item& gift, const Item& match) {
  // Adds the id once per piece, so a gift of 2 is listed twice. Judge searches this list, so the
  // gift can later serve as the counterpart of another garment.
  lover->inventory.insert(lover->inventory.end(), static_cast<size_t>(gift->number), gift->itemId);
  lover->MainBeg()->AddItem(gift, -1, /*canFold=*/false);
  Hero().AddLockPlayerInput();
  CommonUIUtils::PlayBlackIn(1);
  BGMManager::instance->SetIsInHideBgmMusic(true);
  // Waits slightly longer than the 1 given to PlayBlackIn, so that the change happens in the dark.
  Sequence().Wait(1.1f).Call(lover, [=] {
    DurationEffectManager& skip = InGameManager::instance->DurationEffectMgr();
    const auto change = [=] { Change(lover, gift, match); };
    // If time is already being skipped, no second skip is started and the change comes at once.
    // Otherwise 10800 game seconds, or 3 hours, pass first.
    if (skip.IsInWork())
      change();
    else
      skip.BeginNewWork(kTryOnTime, change, /*isFast=*/true);
  });
}

}  // namespace

// Accepts null, so the result of a tag lookup can be passed in directly.
bool FeatureDialogManager::IsGiftableLoverClothing(const ClothingTag* clothingTag) {
  static constexpr std::string_view _loverClothGiftTypes[] = {"Hat",    "Top",       "Bottom",
                                                              "Outfit", "Accessory", "Shoes"};
  return clothingTag && Contains(_loverClothGiftTypes, clothingTag->type);
}

// Uses the same judgement as the real gift, so both agree on taste and fit. The daily limit is not
// part of it: a fourth garment can pass here and still be refused.
bool FeatureDialogManager::WouldWear(const PlayerState& lover, std::string_view itemId) {
  const ClothingTag* piece = Clothes().GetClothingTag(itemId);
  return IsGiftableLoverClothing(piece) && !Judge(lover, *piece).refusal;
}

void FeatureDialogManager::HandleLoverClothGift(Person lover, Item gift) {
  if (!lover || !gift) return;
  const ClothingTag* piece = Clothes().GetClothingTag(gift->itemId);
  // Something that can't be worn goes back without a talk and without a change in friendliness.
  if (!IsGiftableLoverClothing(piece)) return GiveBack(lover, gift);

  const Verdict verdict = Judge(*lover, *piece);
  lover->_attitude_to_gift = verdict.attitude;
  const Person player = Player();
  // Comes before the refusal, so an unwelcome gift affects the friendliness too.
  Social().AddFriendly(lover->PlayerNameId(), player->PlayerNameId(),
                       ClothingPreference::FriendlyFor(verdict.attitude) + player->_thisMeili,
                       /*showMsg=*/false);
  if (verdict.refusal) return Refuse(lover, gift, verdict.refusal);
  // The match is only a tag, so an item is made from its id for the lover to put on.
  BeginLoverTryonCloth(lover, gift, verdict.match ? std::make_shared<BegItem>(verdict.match->id) : nullptr);
}

void FeatureDialogManager::BeginLoverTryonCloth(Person lover, Item gift, Item otherCloth) {
  // Counts of 0, 1 and 2 pass, so the fourth try-on of the day is refused.
  if (lover->_today_inventory_count >= kMostTryOns) return Refuse(lover, gift, "too_many_tryon_today");
  // The screen must not go dark while the lover is still talking, so TryOn waits for the end of
  // the talk. The lambda holds its own copies, since this method has returned by then.
  talk::AfterAll(DialogContentManager::NewDirectInvokeDialog("before_tryon_cloth", lover),
                 [=] { TryOn(lover, gift, otherCloth); });
}

}  // namespace seaside
