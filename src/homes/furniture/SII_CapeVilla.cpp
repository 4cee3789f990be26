/*
 * Lets the player repair an old seaside villa for materials, or come to own it by getting its key,
 * and then enter it and build around it. Ownership lives in two story marks, not in a villa
 * object, so the static methods serve whichever villas the town holds. Both the repair and a
 * received key end in GrantOwnershipFromKey, which sets the marks; ApplyOwnershipState then brings
 * looks, item cells and scenes into line with them. After a save is loaded, RestoreOwnershipState
 * has to run, since the marks alone change nothing on screen.
 */
#include "homes/furniture/SII_CapeVilla.h"

#include "characters/state/PlayerState.h"
#include "core/CommonOption.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/IngameCellManager.h"
#include "core/MessageDispatcher.h"
#include "dialog/FateManager.h"
#include "engine/scene/Fields.h"
#include "homes/HouseState.h"
#include "homes/Uses.h"
#include "homes/panels/HouseStatusPanel.h"
#include "items/bags/BegManager.h"
#include "items/bags/TBeg.h"
#include "player/PlayerController.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "world/BaseSceneManager.h"
#include "world/SceneEntrance.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(SII_CapeVilla);

// Counts the main bag only, because Unlock takes the materials from there. Exactly the needed
// number is enough.
bool HasEnough(const ItemNumberPair& need) { return MainBag()->GetItemNumber(need.item_id) >= need.numeber; }
bool HasKey() {
  return InGameManager::instance->BegMgr().PlayerHasItem(SII_CapeVilla::KeyItemId, /*includeMain=*/true);
}

// The callers read false as a bag without room for the key.
bool HandOverKey() {
  return Hero().AddNewItemToMainBeg(std::make_shared<BegItem>(SII_CapeVilla::KeyItemId, &*Player()));
}

}  // namespace

bool SII_CapeVilla::IsUnlocked() { return Story().HasMark(UnlockMark); }

// False for every item once the villa is unlocked. What the player already carries makes no
// difference.
bool SII_CapeVilla::StillNeeds(std::string_view itemId) {
  return !IsUnlocked() && std::ranges::count(_needItemList, itemId, &ItemNumberPair::item_id) > 0;
}

void SII_CapeVilla::OnSceneInteractItemSelected(Ref<PawnController>, bool) {
  std::vector<CommonOption> options;
  const char* text = "这是一栋年岁已久的临海别墅。它静静地伫立在海边，似乎已经等待自己的主人很久了。";
  if (IsUnlocked()) {
    text =
        "别墅已经修复好了，<b><color=#FFD47A>海滩别墅及周边土地都归你所有</color></b>。"
        "可以在别墅周边的空地修建房屋、布置庭院。";
    // Offered only while the key is still owed, for example when the bag had no room for it during
    // RestoreOwnershipState.
    if (!Story().HasMark(KeyReceivedMark)) options.emplace_back("领取别墅钥匙", ReceiveOwnershipKey);
    if (_villaEntrance) options.push_back(CommonOption("进入别墅", While(this, [this] { EnterVilla(); })));
    options.emplace_back("开始建设", BeginBuilding);
  } else {
    options.push_back(CommonOption("修复", While(this, [this] { ShowRepairDialog(); })));
  }
  options.push_back(uses::Back());
  CommonUIUtils::AddDownDialog("海滩别墅", text, "", options, "lihuawan_cape_villa");
}

void SII_CapeVilla::ShowRepairDialog() {
  if (IsUnlocked()) return;
  std::string text = GText::GetLocalizeText("<b><color=#FFD47A>修复需要：</color></b>");
  for (const ItemNumberPair& need : _needItemList) {
    // Compares addresses, not values, to put a separator before each entry but the first. The loop
    // variable must therefore stay a reference into the list.
    if (&need != &_needItemList.front()) text += GText::GetLocalizeText("、");
    text += Format("<color={0}>{1} <b>×{2}</b></color>",
                   {HasEnough(need) ? "#9FE3A1" : "#FF9C91",
                    GText::GetLocalizeText(ItemConfig::GetData(need.item_id)->textName), need.numeber});
  }
  text += GText::GetLocalizeText(std::ranges::all_of(_needItemList, HasEnough)
                                     ? "。\n<color=#9FE3A1>材料齐全。</color>"
                                     : "。\n<color=#FF9C91>红色材料不足。</color>");
  text += GText::GetLocalizeText(
      "修复后获得<b><color=#FFD47A>别墅钥匙</color></b>，并可在<b><color=#FFD47A>别墅周边建造</color></b>。");
  // The hint depends on the order of _needItemList: its first entry has to remain the pearls.
  if (!HasEnough(_needItemList.front()))  // the pearls
    text += GText::GetLocalizeText("后海神珠可以找平水街的旅行商人换。");
  CommonUIUtils::AddDownDialog(
      "修复别墅", text, "", {Costly(CommonOption("修复", While(this, [this] { Unlock(); }))), uses::Back()},
      "lihuawan_cape_villa_repair");
}

void SII_CapeVilla::Unlock() {
  if (IsUnlocked()) return;
  // Checked again here because the repair dialog offers its option even when materials are short.
  if (!std::ranges::all_of(_needItemList, HasEnough))
    return CommonUIUtils::AddQuickMsg("所需材料不足，暂时无法修复别墅");
  // The key comes before the payment, so a full bag costs the player nothing. A slot that the
  // payment would have freed doesn't count: the room must be there beforehand.
  if (!HandOverKey()) return CommonUIUtils::AddQuickMsg("请先腾出一个背包空位，用于领取别墅钥匙");
  for (const ItemNumberPair& need : _needItemList) MainBag()->DeleteItem(need.item_id, need.numeber);
  // If a message about the new key has already led to OnPlayerItemReceived, the marks are set and
  // this call ends early, so the blackout doesn't play twice.
  GrantOwnershipFromKey(/*animates=*/true);
}

// Getting the key in any way that sends this message makes the player the owner, without
// materials.
void SII_CapeVilla::OnPlayerItemReceived(const AH_Message& message) {
  const auto item = message.Param<std::shared_ptr<BegItem>>(0);
  if (item && item->itemId == KeyItemId) GrantOwnershipFromKey(/*animates=*/true);
}

void SII_CapeVilla::GrantOwnershipFromKey(bool animates) {
  // Set before the early return, so that a key which arrives after the unlocking also counts as
  // received and isn't offered again.
  Story().AddMark(KeyReceivedMark);
  if (IsUnlocked()) return;
  Story().AddMark(UnlockMark);
  // A silent caller has to call ApplyOwnershipState itself, as RestoreOwnershipState does.
  if (!animates) return;
  CommonUIUtils::PlayBlack(0.2f, 0.5f, 0.2f);
  // Tied to the game manager rather than to a villa, as this method is static and has no villa at
  // hand. The mark is read again after the wait, because the story state may have changed in those
  // 0.3 seconds.
  Sequence().Wait(0.3f).Call(InGameManager::instance, [] {
    if (!IsUnlocked()) return;
    ApplyOwnershipState();
    PlaySound("building_finished");
    CommonUIUtils::AddQuickMsg("别墅修复完成！海滩别墅与周边土地都归你所有");
  });
}

// True means that the key has been received, now or earlier. False means that the villa is still
// locked or the key couldn't be added.
bool SII_CapeVilla::TryGrantOwnershipKey() {
  if (!IsUnlocked()) return false;
  if (Story().HasMark(KeyReceivedMark)) return true;
  // A key the player already holds is only recorded; a second one is handed over only if there is
  // none.
  if (!HasKey() && !HandOverKey()) return false;
  Story().AddMark(KeyReceivedMark);
  return true;
}

void SII_CapeVilla::ReceiveOwnershipKey() {
  if (!TryGrantOwnershipKey()) CommonUIUtils::AddQuickMsg("背包已满，请腾出一个空位后再领取别墅钥匙");
}

// Derives everything from the unlock mark, so it can be repeated and also leads back to the
// damaged look when the mark is absent.
void SII_CapeVilla::ApplyOwnershipState() {
  BaseSceneManager& town = *BaseSceneManager::instance;
  for (const Ref<HouseState>& house : town.AllHouseList())
    if (auto* villa = dynamic_cast<HouseState_CapeVilla*>(house.Get())) villa->RefreshOwnership();
  IngameCellManager& cells = InGameManager::instance->TIngameCellManager();
  // Inactive villas are included, since they too need the right look and must be taken out of the
  // item cells.
  for (const Ref<SII_CapeVilla>& villa : town.Host().AllBelow<SII_CapeVilla>(Inactive::Include)) {
    villa->Init();
    SetShown(villa->_restoredAppearance, IsUnlocked());
    SetShown(villa->_damagedAppearance, !IsUnlocked());
    if (villa->Host().IsActive())
      cells.CheckAndAddItem(villa->Host());
    else
      cells.CheckAndRemoveItem(villa->Host());
    const Ref<BaseScene> scene = villa->Host().GetAbove<BaseScene>();
    // A villa outside a scene has its look set by now, but there is no scene to refresh.
    if (!scene) continue;
    villa->SetOwningSceneIsShow(scene->IsShow());
    scene->InitAllSceneItems();
    scene->RefreshGroundActiveSpaces();
  }
  if (const Ref<BaseScene> here = town.GetMainPlayerScene()) here->RefreshHouseStatusPanel();
}

void SII_CapeVilla::RestoreOwnershipState() {
  // Repairs the marks in both directions. A key without marks grants ownership silently; ownership
  // without a received key hands the key over. If the bag is full, the latter fails quietly and
  // the villa's menu keeps offering the key.
  if (HasKey()) GrantOwnershipFromKey(/*animates=*/false);
  TryGrantOwnershipKey();
  ApplyOwnershipState();
}

void SII_CapeVilla::EnterVilla() {
  if (IsUnlocked() && _villaEntrance) BaseSceneManager::instance->PawnChangeScene(&Hero(), _villaEntrance);
}

void SII_CapeVilla::BeginBuilding() {
  if (!IsUnlocked()) return;
  const auto panel = UIManager::instance->GetPanel<HouseStatusPanel>();
  // No single house is being edited here, so a house left from an earlier use of the panel is
  // cleared before the panel is shown.
  panel->SetTHouseState(nullptr);
  UIManager::instance->ShowPanel(UIPanelIndex::HouseStatusPanel);
  panel->SetPlaceItemMode(true);
}

void SII_CapeVilla::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  FIELDS(_villaEntrance, _damagedAppearance, _restoredAppearance);
}

}  // namespace seaside
