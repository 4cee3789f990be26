/*
 * Keeps one label above the nearest thing that needs a tool, and helps the player to get that tool
 * in hand. Things are offered through OfferItemGuide, which keeps the nearest; LookForNext starts
 * the choice afresh from what the player's detector has in reach. OnFrame moves and fills the
 * label, and looks for another thing once the present one is gone or disabled. TakeTool and
 * FaceWork both act on the thing chosen last.
 */
#include "player/tools/ItemGuideManager.h"

#include "core/GText.h"
#include "core/Game.h"
#include "dialog/HeadGuideManager.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/TextRenderer.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "items/bags/TBeg.h"
#include "player/PlayerController.h"
#include "player/SceneDector.h"
#include "ui/CommonUIUtils.h"
#include "ui/MenuSide.h"
#include "ui/widgets/KeyCap.h"

#include <algorithm>

namespace seaside {

namespace {

class ItemGuideObj : public Component {};  // marks the label
REGISTER_COMPONENT(ItemGuideManager);
REGISTER_COMPONENT(ItemGuideObj);

constexpr int kNoTool = -1;
constexpr float kBelowName = 0.25f, kAboveName = 0.6f;  // the height of the label

float DistanceToPlayer(ItemGuideInterface& guide) {
  return Length(guide.GetItemObject()->Position() - Hero().Host().Position());
}

}  // namespace

// The guide sits on the parent of the part that is reached. A part without a parent, or a guide
// that is disabled, gives null.
Ref<ItemGuideInterface> ItemGuideManager::GuideOf(const Object& reach) {
  const Ref<ItemGuideInterface> guide = reach.Parent() ? reach.Parent()->Get<ItemGuideInterface>() : nullptr;
  return guide && guide->IsEnable() ? guide : nullptr;
}

void ItemGuideManager::OfferItemGuide(Ref<ItemGuideInterface> guide) {
  if (_thisItemGuide && DistanceToPlayer(*guide) >= DistanceToPlayer(*_thisItemGuide)) return;
  // Only a label that was hidden jumps to its place. When it changes from one thing to another,
  // OnFrame lets it glide there.
  if (!_thisItemGuide) _item_guide_body->SetPosition(guide->GetItemObject()->Position());
  _thisItemGuide = guide;
  _item_guide_body->SetActive(true);
}

void ItemGuideManager::LookForNext() {
  // The old guide must go first, or OfferItemGuide would compare the others with it and could keep
  // it.
  _thisItemGuide = nullptr;
  _item_guide_body->SetActive(false);
  for (const Ref<Object>& reach : Hero().MainDector()->DectectedObjList())
    if (const Ref<ItemGuideInterface> guide = reach ? GuideOf(*reach) : nullptr) OfferItemGuide(guide);
}

// The slot with the tool that the label asks for: a whole one before a broken one, then the one in the hand.
int ItemGuideManager::ToolIndex() const {
  // Needs a present guide, so callers check _thisItemGuide first.
  const TBeg& bag = *MainBag();
  const std::vector<TBeg::Place> tools = bag.GetAllBIBItemsByRule(
      [id = _thisItemGuide->GetReleventItemId()](const TBeg::Item& item) { return item->itemId == id; });
  const auto best = std::ranges::min_element(tools, {}, [&bag](const TBeg::Place& place) {
    // False sorts before true. With a broken tool in the hand (true, false) and a whole one in the
    // bag (false, true), the whole one wins, so IsToolInHand is false and TakeTool swaps them.
    return std::pair(place->item->IsWornOut(), place->index != bag.ThisUseItemIndex());
  });
  return best == tools.end() ? kNoTool : (*best)->index;
}

bool ItemGuideManager::IsToolInHand() const {
  return _thisItemGuide && ToolIndex() == MainBag()->ThisUseItemIndex();
}

bool ItemGuideManager::TakeTool() {
  if (!_thisItemGuide || IsToolInHand()) return false;
  if (const int index = ToolIndex(); index != kNoTool)
    MainBag()->UseBegItem(index);
  else
    CommonUIUtils::AddQuickMsgInDeltaTime(GText::GFormat("你还没有{0}。QuickMart的工具售货机有卖",
                                                         {ItemName(_thisItemGuide->GetReleventItemId())}));
  // True also when the player has no such tool and only got the message.
  return true;
}

void ItemGuideManager::FaceWork() {
  if (IsToolInHand())
    Hero().SetIsLeft(_thisItemGuide->GetItemObject()->Position().x < Hero().Host().Position().x);
}

void ItemGuideManager::OnFrame() {
  if (!_item_guide_body->IsActiveSelf()) return;
  // A guide can vanish or be disabled while its label shows, so this is checked before the
  // reference below is taken.
  if (!_thisItemGuide || !_thisItemGuide->IsEnable()) return LookForNext();
  ItemGuideInterface& guide = *_thisItemGuide;
  Vec3 goal = guide.GetItemObject()->Position() + _item_guide_offset;
  const float halfWidth = _txt_guide_name->Size().x / 2;
  // Captures the goal by reference, so each call gives the box at the goal's present place.
  // RiseOver thus gets the box already shifted sideways into view.
  const auto label = [&] {
    return Box{Vec2(goal) - Vec2(halfWidth, kBelowName), Vec2(goal) + Vec2(halfWidth, kAboveName)};
  };
  goal.x += WayIntoView(label());
  if (const Ref<HeadGuideManager> hints = HeadGuideManager::instance) goal.y += hints->RiseOver(label());
  _item_guide_body->SetPosition(Approach(_item_guide_body->Position(), goal, Time::instance().Frame() * 10));
  _item_guide_process->SetActive(guide.GetHasBegin());
  _item_guide_fill->SetLocalScale({Clamp01(guide.GetProcess()), 1});
  _txt_guide_name->SetText(GText::GetLocalizeText(guide.GetGuideName()));
  _txt_key_name->SetText(guide.GetKeyName());
  Object& key = *_txt_key_name->Host().Parent();
  key.SetActive(KeyCap::AreShown());
  Object& picture = _item_guide_sprite->Host();  // left of the key, else in the middle
  // Mirrors the key's place: with the key at 0.4, the picture is at -0.4.
  picture.SetLocalPosition({KeyCap::AreShown() ? -key.LocalPosition().x : 0, picture.LocalPosition().y});
  _item_guide_sprite->SetSprite(guide.GetSprite());
}

void ItemGuideManager::Describe(Fields& fields) {
  FIELDS(_item_guide_body, _item_guide_offset, _item_guide_process, _item_guide_fill, _item_guide_sprite,
         _txt_key_name, _txt_guide_name);
}

}  // namespace seaside
