/*
 * Helpers for usable things: menu entries, a chooser for the bag, adverts, thoughts and reveries.
 * A reverie is a chain of callbacks. BeginReverie locks input, darkens the screen and hides the
 * music; then game time passes, a thought is shown, and Roll starts the play for inspiration.
 * EndReverie takes back the lock, the darkness and the silence, so every step in between has to
 * pass control on.
 */
#include "homes/Uses.h"

#include "characters/state/PlayerState.h"
#include "core/EffectTool.h"
#include "core/GText.h"
#include "core/InGameManager.h"
#include "core/TotalGameManager.h"
#include "core/audio/BGMManager.h"
#include "core/time/DurationEffectManager.h"
#include "dialog/FeatureDialogManager.h"
#include "dialog/Talk.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "front/AdManager.h"
#include "items/bags/TBeg.h"
#include "player/PlayerController.h"
#include "player/growth/InspirationTagManager.h"
#include "player/growth/PlayInspirationManager.h"
#include "ui/CommonUIUtils.h"

#include <algorithm>

namespace seaside::uses {

namespace {

constexpr const char* kSelf = "自己";

// The quality is raised to 0.2 before anything uses it, so 0.1 counts as 0.2 and is "_bad"; 0.5 is
// already "_normal" and 0.8 "_good". A bath that ends with 0.65 shows a thought of "bath_normal".
void EndReverie(const Reverie& reverie, float quality, const std::function<void(float)>& finish) {
  quality = std::max(quality, 0.2f);
  const char* rating = quality < 0.5f ? "_bad" : quality < 0.8f ? "_normal" : "_good";
  finish(quality);
  HideMusic(false);
  // The held item is let go when this thought is closed, while the lines below run without waiting
  // for that.
  Muse(std::string(reverie.family) + rating, kSelf, [] { Hero().CheckAndUnHoldItem(); });
  Hero().RemoveLockPlayerInput();
  CommonUIUtils::PlayBlackOut(0.6f);
}

// The callback copies the reverie and `finish`, because it runs after this call has returned. The
// copied `family` is still only a view, so its text must outlive the whole chain, as a literal
// does.
void Roll(const Reverie& reverie, const std::function<void(float)>& finish) {
  InGameManager& game = *InGameManager::instance;
  const int need = game.InspirationTagMgr().ThisLevelVal();
  PlayInspirationManager::instance->BeginPlayInspiration(
      reverie.scene, need, 2 * need, /*canAgain=*/true,
      [=](float quality) { EndReverie(reverie, quality, finish); },
      game.FeatureDialogMgr().GetRandomFeatureDialog("read_book_again", /*autoAddSelection=*/true));
}

}  // namespace

CommonOption Nothing(std::string name) {
  return WayOut({std::move(name), [] {}});
}

CommonOption Back() {
  CommonOption option = Nothing("返回");
  option.isNavigationOnly = true;
  return option;
}

void PlaySmallBell() { PlaySound("bianzhong_small_" + std::to_string(Random::Int(0, 3)), 0.5f); }

void PickFromBag(ItemFunc picked, std::function<bool(const std::shared_ptr<BegItem>&)> isProhibited,
                 const char* whyNone) {
  // Whoever passes `whyNone` must pass `isProhibited` too, since calling an empty std::function
  // throws. This check has to stay above the call that moves `isProhibited` away.
  if (whyNone && MainBag()->GetAllBegItems(std::not_fn(isProhibited)).empty())
    return CommonUIUtils::AddQuickMsg(whyNone);
  CommonUIUtils::ShowSelectItem(
      MainBag(), nullptr, [](int, Ref<GText> caption) { caption->SetText("选择"); },
      [picked = std::move(picked)](std::shared_ptr<BegItem> item, int) { picked(item); },
      /*canSetNumber=*/false, /*isSale=*/false, std::move(isProhibited));
}

void HideMusic(bool hides) {
  BGMManager::instance->SetIsInHideBgmMusic(hides);
  if (!hides) BGMManager::instance->UpdateBGM();
}

void WatchAdvert(Owner thing, CommonVoidCallBack reward, CommonVoidCallBack onWait) {
  const auto ended = [=](int status) {
    Log::Info("StartToPlayRewardVideoAd Status : " + std::to_string(status));
    // The thing may vanish while the advert runs. Then neither the reward nor the message follows,
    // as the reward may need the thing.
    if (thing.IsGone()) return;
    if (status == AdManager::kWatched)
      reward();
    else
      talk::Say("", "广告加载失败，请检查网络");
  };
  // Without an AdManager the handler runs at once with -1, so the log and the check of the owner
  // apply there too.
  const std::shared_ptr<AdManager> adverts = TotalGameManager::instance->TAdManager();
  if (adverts)
    adverts->StartToPlayRewardVideoAd(ended, std::move(onWait));
  else
    ended(-1);
}

void Muse(std::string_view pageFamily, std::string_view speaker, CommonVoidCallBack then) {
  FeatureDialogManager& dialogs = Dialogs();
  const std::shared_ptr<FeatureDialog> page =
      dialogs.GetRandomFeatureDialog(pageFamily, /*autoAddSelection=*/true);
  // A family without a page must not stop the caller's chain: a reverie would otherwise stay dark,
  // with the input locked.
  if (!page) return then();
  dialogs.InvokeDownDialog(page, speaker, Player(), nullptr, [then = std::move(then)](bool) { then(); });
}

void BeginReverie(const Reverie& reverie, std::function<void(float)> finish) {
  Hero().AddLockPlayerInput();
  CommonUIUtils::PlayBlackIn(reverie.fadeSeconds);
  HideMusic(true);
  Sequence().Wait(reverie.waitSeconds).Call(&Hero(), [reverie, finish = std::move(finish)] {
    InGameManager::instance->DurationEffectMgr().BeginNewWork(reverie.gameSeconds, [=] {
      Muse(std::string(reverie.family) + "_begin", kSelf, [=] { Roll(reverie, finish); });
    });
  });
}

// Blood has its own function; the other values are found by comparing ids. Only an amount of 0 is
// turned away: an id that matches nothing changes no value, yet still shows the number and returns
// true.
bool Restore(PawnController& pawn, std::string_view propertyId, int amount, float height) {
  if (amount == 0) return false;
  PlayerState& state = *pawn._player;
  const auto gain = static_cast<float>(amount);
  if (propertyId == "blood") state.ChangeBlood(gain);
  for (ManProperty* value : {&state._val_mood, &state._val_full, &state._val_energy})
    if (value->_propertyId == propertyId) value->AddVal(gain);
  if (pawn.IsShow())
    EffectTool::CreateWordEffect(propertyId, amount, pawn.FootPos()->Position() + Vec3(0, height), 0.8f);
  return true;
}

}  // namespace seaside::uses
