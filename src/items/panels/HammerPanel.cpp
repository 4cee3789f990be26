/*
 * Keeps a tool and a scroll in two slots and collects the work of hammer blows until the scroll
 * takes effect. Swing checks the pair and starts the animation; its sequence calls Strike, which
 * adds to the work, and SetHammerProcessVal starts Temper when the work reaches 1. Stacks leave
 * the main bag when they enter a slot, so taking one out or closing the panel has to give it back
 * through TakeOut.
 */
#include "items/panels/HammerPanel.h"

#include "core/GText.h"
#include "core/Game.h"
#include "engine/animation/Animator.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rect.h"
#include "items/Giving.h"
#include "items/bags/TBeg.h"
#include "items/panels/ItemSlot.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/tooltips/FloatWindowPanel.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(HammerPanel);
constexpr float kWorthAskingWork = 0.1f;  // the share of the work from which the panel asks before it is lost
constexpr float kFall = 0.2f, kRecover = 1;  // seconds before and after a blow
constexpr float kBarSpeed = 6;
constexpr const char* kNoChange = "锤炼后似乎没有发生任何变化";

void Announce(std::string_view text, bool isSuccess) {
  CommonUIUtils::AddQuickMsg(text);
  PlaySound(isSuccess ? "success_0" : "failed_0");
}

// Does nothing but clear the slot if it is already empty, so HidePanel can call it for both slots.
void TakeOut(ItemSlot& slot) {
  if (const TBeg::Item item = slot.OwnBegItem()) GiveBack(item);
  slot.SetItem(nullptr);
}

// Returns why the scroll can't do anything for the tool, or null.
const char* WhyUseless(const BegItem& tool, const BegItem& scroll) {
  // Tested first here and in Temper, so a scroll with both tags counts as a repair and needs no
  // upgrades left on the tool.
  if (scroll.CheckHasTag("scroll_fix"))
    return tool._lastDurability < tool._durability ? nullptr : "工具完好无损，用不着修";
  if (!scroll.CheckHasTag("scroll_property")) return "这种卷轴对工具没有用";
  return tool._lastUpgrade > 0 ? nullptr : "工具的可升级次数已经满了";
}

FloatWindowPanel& Tooltips() { return *UIManager::instance->GetPanel<FloatWindowPanel>(); }

}  // namespace

std::shared_ptr<BegItem> HammerPanel::ItemLeft() const { return btn_item_left->OwnBegItem(); }
std::shared_ptr<BegItem> HammerPanel::ItemRight() const { return btn_item_right->OwnBegItem(); }

void HammerPanel::Init() {
  PhoneAppPanel::Init();
  BindSlot(btn_item_left, "tool");
  BindSlot(btn_item_right, "tool_scroll");
  _btn_hammer->onClick.Add(this, [this] { Swing(); });
}

void HammerPanel::BindSlot(Ref<ItemSlot> slot, const std::string& tag) {
  slot->onEnter.Add(this, [slot] {
    if (slot->OwnBegItem()) Tooltips().ShowItemWindow(slot->Host().Position(), slot->OwnBegItem());
    PlaySound("select");
  });
  slot->onExit.Add(this, [] { Tooltips().HideItemWindow(); });
  slot->onClick.Add(this, [this, slot, tag] { OnSlot(slot, tag); });
}

void HammerPanel::ShowPanel() {
  PhoneAppPanel::ShowPanel();
  // Nothing is given back here, because HidePanel has already returned both stacks.
  btn_item_left->SetItem(nullptr);
  btn_item_right->SetItem(nullptr);
}

void HammerPanel::HidePanel() {
  PhoneAppPanel::HidePanel();
  Tooltips().HideItemWindow();
  TakeOut(*btn_item_left);
  TakeOut(*btn_item_right);
}

void HammerPanel::OnFrame() {
  PhoneAppPanel::OnFrame();
  // The work jumps with each blow, and the bar follows it over the next frames. Decisions rest on
  // _hammerProcessVal, not on what the bar shows.
  img_process->SetFillAmount(
      Approach(img_process->FillAmount(), _hammerProcessVal, kBarSpeed * Time::instance().Frame()));
}

void HammerPanel::OnSlot(Ref<ItemSlot> slot, const std::string& tag) {
  PlaySound("click_1");
  Tooltips().HideItemWindow();
  if (!slot->OwnBegItem()) {
    // The stack leaves the bag before it enters the slot, so it's not in both places.
    const auto putIn = [this, slot](TBeg::Item picked, int) {
      MainBag()->RemoveItem(picked);
      slot->SetItem(picked);
    };
    return CommonUIUtils::ShowSelectItem(MainBag(), nullptr, nullptr, putIn, /*canSetNumber=*/false,
                                         /*isSale=*/false, [tag](const TBeg::Item& item) {
                                           // True leaves the item out of the list: anything
                                           // without the slot's tag, and arrows even if they have
                                           // it.
                                           return !item->CheckHasTag(tag) || item->CheckHasTag("arrow");
                                         });
  }
  const auto takeOut = [this, slot] {
    TakeOut(*slot);
    // Taking out either item loses the work, so it can't be carried over to another tool or
    // scroll.
    _hammerProcessVal = 0;
  };
  // Even the weakest blow adds 0.108, so a single blow is enough to bring up the question.
  if (_hammerProcessVal <= kWorthAskingWork) return takeOut();
  CommonUIUtils::ShowConfirmPanel("现在取出将导致锤炼进度清零，确定要取出物品吗？", takeOut);
}

void HammerPanel::Swing() {
  if (_isInHammerDown) return;
  if (!ItemLeft() || !ItemRight()) return CommonUIUtils::AddQuickMsg("请先放入物品再进行锤炼");
  if (const char* why = WhyUseless(*ItemLeft(), *ItemRight())) return CommonUIUtils::AddQuickMsg(why);
  // Blocks further swings until the sequence ends, 1.2 seconds later. Otherwise a second click
  // would start an overlapping blow.
  _isInHammerDown = true;
  _obj_hammer->Host().Get<Animator>()->SetTrigger("is_play");
  Sequence().Wait(kFall).Call(this, [this] { Strike(); }).Wait(kRecover).Call(this, [this] {
    _isInHammerDown = false;
  });
}

void HammerPanel::Strike() {
  PlaySound("hammer_down");
  // The side doesn't matter, just the distance from the middle; anything beyond _hammer_max_offset
  // counts as full reach.
  const float reach = Clamp01(std::abs(_obj_hammer->AnchoredPosition().x) / _hammer_max_offset);
  // A blow adds 0.108 in the middle and 0.27 at full reach, so the work takes ten of the weakest
  // blows or four of the strongest.
  SetHammerProcessVal(_hammerProcessVal + (0.4f + 0.6f * reach) * 0.3f * 0.9f);
}

void HammerPanel::SetHammerProcessVal(float value) {
  _hammerProcessVal = value;
  if (value >= 1) onHammerFinished();
}

void HammerPanel::onHammerFinished() {
  // Work beyond 1 isn't kept for the next scroll. The reset also applies when Temper refuses.
  _hammerProcessVal = 0;
  // SetHammerProcessVal is public, so the work can reach 1 while a slot is empty.
  if (!ItemLeft() || !ItemRight()) return Announce(kNoChange, /*isSuccess=*/false);
  // Temper also returns true when the luck fails, so the scroll is gone in that case too. It
  // changes the tool in place, which is why the left slot must be redrawn.
  if (Temper(*ItemLeft(), *ItemRight())) btn_item_right->SetItem(nullptr);
  btn_item_left->UpdateUI();
}

bool HammerPanel::Temper(BegItem& tool, const BegItem& scroll) {
  // Swing has asked this before, but Temper can be called without it. It also ensures that
  // _lastUpgrade is above 0 when it's lowered below.
  if (const char* why = WhyUseless(tool, scroll)) {
    Announce(why, /*isSuccess=*/false);
    return false;
  }
  const bool repairs = scroll.CheckHasTag("scroll_fix");
  // One roll decides. A failure uses up the scroll but leaves the tool as it was, including its
  // remaining upgrades.
  if (!Random::Chance(scroll._scroll_success_ratio)) {
    Announce(GText::GetLocalizeText(repairs ? kNoChange : "<color=yellow>锤炼失败了</color>") + "\n" +
                 GText::GetLocalizeText("卷轴也用掉了"),
             /*isSuccess=*/false);
  } else if (repairs) {
    tool._lastDurability = tool._durability;
    Announce("<color=yellow>经过锤炼,工具的耐久度提高了</color>", /*isSuccess=*/true);
  } else {
    // A success moves one upgrade from those left to those done, so their sum stays the same. The
    // scroll's values are added to what the tool already has.
    --tool._lastUpgrade;
    ++tool._successUpgradeCount;
    tool._power += scroll._power;
    tool._beatBack += scroll._beatBack;
    tool._handy += scroll._handy;
    tool._addBlast += scroll._addBlast;
    Announce("<color=yellow>经过锤炼,工具的能力提高了</color>", /*isSuccess=*/true);
  }
  return true;
}

void HammerPanel::Describe(Fields& fields) {
  PhoneAppPanel::Describe(fields);
  FIELDS(btn_item_left, btn_item_right, img_process, _btn_hammer, _obj_hammer, _hammer_max_offset);
  fields.Read("HammerProcessVal", [this] { return _hammerProcessVal; });
}

}  // namespace seaside
