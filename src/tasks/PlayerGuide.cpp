/*
 * Shows hints that teach the player one action at a time. Each class tells by CheckCanInvoke when
 * its hint is apt, and by CheckFinished whether it goes on, is done or is cancelled, often from
 * marks in the story. OnInvoke makes a hint active but transparent. In each frame PlayerGuidePanel
 * gives the screen to the first playing hint that is in sight, while the others wait. OnEnd gives
 * up the turn at once, fades the hint out and then switches it off.
 */
#include "tasks/PlayerGuide.h"

#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/GlobalRefs.h"
#include "core/TotalGameManager.h"
#include "core/time/G_Time.h"
#include "dialog/FateManager.h"
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Rect.h"
#include "homes/HouseState.h"
#include "homes/furniture/SII_Bed.h"
#include "homes/furniture/SII_Light.h"
#include "items/bags/TBeg.h"
#include "items/panels/BegItemCell.h"
#include "player/PlayerController.h"
#include "player/input/PhoneTouchManager.h"
#include "player/placing/PlaceItemManager.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "world/BaseSceneManager.h"

#include <utility>

namespace seaside {

namespace {

constexpr float kFadeSeconds = 0.6f;
constexpr int kBagBarPlaces = 8;
constexpr int kEveningHour = 18;
constexpr Vec2 kWordsAbove{0, 96};

bool IsFurnishing() { return PhoneTouchManager::instance->IsInPlaceItemMode(); }

// What is in hand has words of its own, at the same place.
bool AreHandsFull() {
  const PlaceItemManager& hands = *PlaceItemManager::instance;
  return hands.IsPlayerMovingItem() || hands.IsPlayerIsPlacingItem();
}

Ref<HouseState> OwnHomeAround() {
  const Ref<BaseScene> scene = BaseSceneManager::instance->GetMainPlayerScene();
  const Ref<HouseState> house = scene ? scene->ReleventHouseState() : nullptr;
  return house && Player()->GetHasHouse(house) ? house : nullptr;
}

// Done is tested first, so an action that also ends the occasion for the hint still counts as done
// and not as cancelled.
PlayerGuide::Outcome OutcomeOf(bool isDone, bool isStillApt = true) {
  if (isDone) return PlayerGuide::Done;
  return isStillApt ? PlayerGuide::GoOn : PlayerGuide::Cancelled;
}

class PlayerGuide_Move : public PlayerGuide {
 public:
  PlayerGuide_Move() { _secondsToRead = INFINITY; }  // nobody can play without

 private:
  Outcome CheckFinished() override {
    const float stick = PhoneTouchManager::instance->GetAxisValX(),
                keys = Input::instance().Axis("Horizontal");
    // Either direction counts, on the stick or the keys: an axis at -1 gives 1, which is above
    // 0.2. Smaller movements are ignored.
    return OutcomeOf(std::max(std::abs(stick), std::abs(keys)) > 0.2f);
  }
};

// Full hands only prevent the start. Once the hint is playing, it is cancelled only when the
// player is no longer in a home of their own.
class PlayerGuide_PlaceItemMode : public PlayerGuide {
  bool CheckCanInvoke() override { return OwnHomeAround() && !IsFurnishing() && !AreHandsFull(); }
  Outcome CheckFinished() override { return OutcomeOf(IsFurnishing(), bool(OwnHomeAround())); }
};

class PlayerGuide_PlaceItem : public PlayerGuide {
 public:
  void OnFrame() override {  // the player may turn the page of the bar
    // Must come before the base class, which moves the hint to _pointedAt. If no cell has
    // furniture, the last one stays.
    if (const Ref<BegItemCell> cell = GetFurnitureBegItemCell()) _pointedAt = &cell->Host();
    PlayerGuide::OnFrame();
  }

 private:
  // Finds the first cell of the bar whose item has the tag "furniture", or none outside the
  // player's own home.
  static Ref<BegItemCell> GetFurnitureBegItemCell() {
    if (!OwnHomeAround()) return nullptr;
    for (const auto& cell :
         UIManager::instance->GetPanel(UIPanelIndex::DownPropertyPanel)->Host().AllBelow<BegItemCell>())
      if (const auto item = cell->OwnBegItem(); item && item->CheckHasTag("furniture")) return cell;
    return nullptr;
  }
  bool CheckCanInvoke() override { return IsFurnishing() && !AreHandsFull() && GetFurnitureBegItemCell(); }
  Outcome CheckFinished() override {
    return OutcomeOf(Story().HasMark("has_place_item_2"), bool(GetFurnitureBegItemCell()));
  }
  // Leaving the furnishing mode hides the hint but doesn't cancel it; CheckFinished cancels it
  // when no furniture is found in the bar.
  bool IsInSight() const override { return IsFurnishing() && !AreHandsFull() && PlayerGuide::IsInSight(); }
};

// Points at a thing in the player's home. The words stay on the screen, even if the thing is at its edge.
class ThingGuide : public PlayerGuide {
 public:
  void OnFrame() override {
    const Ref<SceneItem> thing = Thing();
    if (!thing) return;
    const Vec2 middle = thing->Host().Get<Collider>()->Bounds().Center();
    const Rect& canvas = *Rect::Of(*GlobalRefs::PanelCanvas());
    // Turns the viewport position into an offset from the canvas pivot. With a pivot of 0.5 and a
    // width of 1920, a viewport x of 0.75 gives 480.
    const Vec2 place = (Camera::Main()->ToViewport(middle) - canvas.Pivot()) * canvas.Size();
    Rect::Of(Host())->SetAnchoredPosition(place);
    // The card lies below the hint, so the hint's own place is subtracted from the wanted one.
    // Without that, the offset would count twice.
    Rect::Of(*Host().FindBelow("card"))
        ->SetAnchoredPosition(CommonUIUtils::WorldPosToUIPos(Vec3(middle)) - place + kWordsAbove);
  }

 protected:
  // Searches anew at each call, so the hint follows a change of the thing and finds none when the
  // player leaves home.
  Ref<SceneItem> Thing() const {
    const Ref<HouseState> home = OwnHomeAround();
    return home ? ThingIn(*home) : nullptr;
  }
  virtual Ref<SceneItem> ThingIn(HouseState& home) const = 0;
  bool IsInSight() const override { return !AreHandsFull() && !Hero().LockPlayerInput(); }  // as in a talk
};

// Points at the bed. Unlike the hint for placing, it is cancelled as soon as the player stops
// furnishing.
class PlayerGuide_GetBackItem : public ThingGuide {
  Ref<SceneItem> ThingIn(HouseState& home) const override { return home.GetBed(); }
  bool CheckCanInvoke() override { return IsFurnishing() && Thing(); }
  Outcome CheckFinished() override { return OutcomeOf(Story().HasMark("has_move_item_2"), CheckCanInvoke()); }
};

// Points at the first lamp that is off, and moves on to the next when that one is lit. It is
// cancelled when no unlit lamp is left or the hour is below 18, unless the mark is already set.
class PlayerGuide_UseFurniture : public ThingGuide {
  Ref<SceneItem> ThingIn(HouseState& home) const override {
    for (const Ref<SceneItem>& thing : home.GetAllFurnitureList())
      if (const auto* lamp = dynamic_cast<SII_Light*>(thing.Get()); lamp && !lamp->IsOn()) return thing;
    return nullptr;
  }
  bool CheckCanInvoke() override { return Clock().Hour() >= kEveningHour && Thing(); }
  Outcome CheckFinished() override { return OutcomeOf(Story().HasMark("has_use_light"), CheckCanInvoke()); }
};

class PlayerGuide_SwitchPage : public PlayerGuide {
  // The bar has 8 places, so the hint waits for the ninth item, which needs another page.
  bool CheckCanInvoke() override { return MainBag()->GetItemNum() > kBagBarPlaces; }
  Outcome CheckFinished() override { return OutcomeOf(Story().HasMark("has_switch_page")); }
  bool IsInSight() const override { return !IsFurnishing() && PlayerGuide::IsInSight(); }
};

class PlayGuide_Archive : public PlayerGuide {
  bool CheckCanInvoke() override { return Story().HasMark("mainplot_reunit_finished"); }
  Outcome CheckFinished() override { return OutcomeOf(Story().HasMark("manual_archive")); }
};

class PlayGuide_CloudArchive : public PlayerGuide {
  bool CheckCanInvoke() override {
    // The mark "manual_archive" is also what ends the hint above, so this one can't start before
    // that one is done.
    return TotalGameManager::instance->TLoginType() == LoginType::TAPTAP_ &&
           Story().HasMark("manual_archive");
  }
  Outcome CheckFinished() override {
    return OutcomeOf(Story().HasMark("manual_cloud_archive"), CheckCanInvoke());
  }
};

REGISTER_COMPONENT(PlayerGuidePanel);
REGISTER_COMPONENT(PlayerGuide_Move);
REGISTER_COMPONENT(PlayerGuide_PlaceItemMode);
REGISTER_COMPONENT(PlayerGuide_PlaceItem);
REGISTER_COMPONENT(PlayerGuide_GetBackItem);
REGISTER_COMPONENT(PlayerGuide_UseFurniture);
REGISTER_COMPONENT(PlayerGuide_SwitchPage);
REGISTER_COMPONENT(PlayGuide_Archive);
REGISTER_COMPONENT(PlayGuide_CloudArchive);

}  // namespace

// A second call while the hint is playing does nothing. The alpha starts at 0, and SetIsShown
// fades the hint in when its turn comes.
void PlayerGuide::OnInvoke() {
  if (std::exchange(_isInPlaying, true)) return;
  _fade.Kill();  // its end would hide a hint that has to wait for another one
  Host().Get<AlphaGroup>()->SetAlpha(0);
  Host().SetActive(true);
  if (!_panel.empty()) _pointedAt = UIManager::instance->GetPanel(_panel)->Host().FindBelow(_widget);
}

// Clears _isInPlaying first, so the panel can show the next hint while this one still fades. The
// object must stay active until the fade is over.
void PlayerGuide::OnEnd() {
  if (!std::exchange(_isInPlaying, false)) return;
  _isShown = false;
  FadeTo(0);
  _fade.Wait(kFadeSeconds).Call(this, [this] { Host().SetActive(false); });
}

// A hint that points at nothing is always in sight.
bool PlayerGuide::IsInSight() const { return !_pointedAt || _pointedAt->IsActive(); }

// Called in each frame while the hint is playing. It fades only on a change, but adds up the
// reading time in each shown frame in which the player's input isn't locked. The sum isn't reset
// when the hint ends.
void PlayerGuide::SetIsShown(bool isShown) {
  if (std::exchange(_isShown, isShown) != isShown) FadeTo(isShown ? 1 : 0);
  if (isShown && !Hero().LockPlayerInput()) _secondsShown += Time::instance().Frame();
}

bool PlayerGuide::HasBeenRead() const { return _secondsShown > _secondsToRead; }

// Ends the previous fade first. Else its end would hide a hint that is shown again.
void PlayerGuide::FadeTo(float alpha) {
  const Ref<AlphaGroup> group = Host().Get<AlphaGroup>();
  _fade.Kill();
  _fade = Sequence();
  // Starts from the present alpha, so a fade that is broken off at 0.4 turns back from there
  // without a jump.
  _fade.Tween(
      group, alpha, kFadeSeconds, [group] { return group->Alpha(); },
      [group](float now) { group->SetAlpha(now); });
}

void PlayerGuide::OnFrame() {
  if (_pointedAt) Host().SetPosition(Rect::Of(*_pointedAt)->World().Center());
}

void PlayerGuide::Describe(Fields& fields) {
  FIELDS(_guideId, _panel, _widget);
  fields.Read("IsInPlaying", [this] { return _isInPlaying; });
}

// Looks at whether the card is active, not at its alpha, so the result stays true until its
// fade-out has ended. It is false if there is no panel or card.
bool PlayerGuidePanel::IsTeachingToWalk() {
  const Ref<UIPanel> guides = UIManager::instance->GetPanel(UIPanelIndex::PlayerGuidePanel);
  const Ref<Object> card = guides ? guides->Host().FindBelow("guide_move") : nullptr;
  return card && card->IsActive();
}

void PlayerGuidePanel::Init() {
  UIPanel::Init();
  // Hints are inactive until they are invoked, so a search without Inactive::Include would miss
  // them. The order of this list decides which hint goes first.
  _allPlayerGuideList = Host().AllBelow<PlayerGuide>(Inactive::Include);
}

void PlayerGuidePanel::ShowPanel() {
  UIPanel::ShowPanel();
  // Leaves only the playing hints active, whatever state the objects had before.
  for (const Ref<PlayerGuide>& guide : _allPlayerGuideList) guide->Host().SetActive(guide->IsInPlaying());
}

void PlayerGuidePanel::OnFrame() {
  bool isTaken = false;
  for (const Ref<PlayerGuide>& guide : _allPlayerGuideList) {
    if (!guide->IsInPlaying()) continue;
    // If the first of three playing hints is out of sight, the second is shown and the third
    // waits. When the first comes back into sight, it takes the screen again.
    const bool isShown = !isTaken && guide->IsInSight();
    guide->SetIsShown(isShown);
    isTaken |= isShown;
  }
}

}  // namespace seaside
