// What the player does with the used slot of the bag: plants, eats, reads, wears, places.
#include "characters/Pawn.h"
#include "characters/buffs/PawnBuffManager.h"
#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/resources/ResourceManager.h"
#include "dialog/FateManager.h"
#include "dialog/FeatureDialog.h"
#include "dialog/FeatureDialogManager.h"
#include "engine/physics/Collider.h"
#include "farm/FarmLandBlock.h"
#include "farm/PlantItem.h"
#include "farm/TreeFencing.h"
#include "farm/animals/AnimalFeeder.h"
#include "farm/animals/BreedAnimalManager.h"
#include "homes/HouseState.h"
#include "homes/furniture/SII_CapeVilla.h"
#include "items/bags/TBeg.h"
#include "items/use/ItemUseFuncGroup.h"
#include "player/PlayerController.h"
#include "player/input/PhoneTouchManager.h"
#include "player/placing/PlaceFertManager.h"
#include "player/placing/PlaceItemManager.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "world/BaseSceneManager.h"
#include "world/objects/RemovePlaceItemManager.h"
#include "world/objects/SceneItem.h"

namespace seaside {

namespace {

// The player must stand within a pot's width, while kToPot limits only the height difference to
// the bottom of its collider: with the bottom at y = 3, a player at y = 4 reaches it and one at
// 4.5 doesn't. kToField limits the search for a field.
constexpr float kToField = 2, kToPot = 1.2f;  // units from the player

// Shows the page of that id, or `text` if there is none, with two answers.
void Ask(Ref<PlayerState> player, std::string_view pageId, std::string_view text, const std::string& name,
         const std::string& yes, const std::string& no, std::function<void()> act,
         std::string_view warning = "") {
  FeatureDialogManager& dialogs = Dialogs();
  const std::shared_ptr<FeatureDialog> known =
      dialogs.GetRandomFeatureDialog(pageId, /*autoAddSelection=*/false);
  // The page is copied because its text and answers are overwritten below, and the known page must
  // not keep the name of this item. Without a known page, "{0}" leaves just the name if `text` is
  // empty, too.
  const auto page = known ? known->GetCopy() : std::make_shared<FeatureDialog>("{0}");
  // A `text` that isn't empty replaces the content even of a known page. The warning is added
  // after the formatting, so the name is never put into it.
  page->content = GText::GFormat(text.empty() ? std::string_view(page->content) : text, {name});
  if (!warning.empty()) page->content += "\n" + GText::GetLocalizeText(warning);
  page->selection_list = {FeatureSelection::CreateDelegateSelection(
                              yes, [act = std::move(act)](Ref<PlayerState>, Ref<PlayerState>) { act(); }),
                          FeatureSelection::CreateDelegateSelection(no)};
  dialogs.InvokeDownDialog(page, "", player);
}

// The nearest free cell for a seed, or -1. A pot or a tree guard comes before the field on which it stands,
// and a tree there before a place where it would have no room.
int FindCell(const BaseScene& place, Vec2 at, bool isTree, bool isLeft, Ref<FarmLandBlock>& block) {
  constexpr int kSearched = 5;
  // A pot without a suitable cell doesn't end the search: the next pot is tried, and after the
  // last one `block` is overwritten with the field.
  for (const Ref<TreeFencing>& pot : place.Host().AllBelow<TreeFencing>()) {
    const Box around = pot->Host().Get<Collider>()->Bounds();
    if (at.x < around.min.x || at.x > around.max.x || std::abs(at.y - around.min.y) > kToPot) continue;
    block = pot->Host().GetBelow<FarmLandBlock>();
    // The search starts at the player and, if that finds nothing, again at the pot's middle cell,
    // which is cell 2 of 5.
    for (const Vec2 from : {at, Vec2(block->GetCellPos(block->CellCount() / 2))})
      if (const int cell =
              block->GetMinDistCellIdxThatCanPlaceSeed(isTree, from.x, from.y, isLeft, kSearched);
          cell >= 0)
        return cell;
  }
  // The call needs `nearest`, but the result ignores it: the cell comes from the second search,
  // which also considers whether a tree is planted and which way the player faces.
  int nearest = -1;
  block = place.GetPointFarmlandblock(at, nearest, kToField);
  return block ? block->GetMinDistCellIdxThatCanPlaceSeed(isTree, at.x, at.y, isLeft, kSearched) : -1;
}

}  // namespace

// Feeding and removing come first, so the refusal in water concerns sowing only. The seed leaves
// the bag as the last step, after the block has accepted the plant; each earlier return leaves it
// there.
void PlayerController::ApplyItemInUse() {
  if (PlaceFertManager::instance->IsInFerting()) return PlaceFertManager::instance->FeedNearest();
  if (RemovePlaceItemManager::instance->IsInRemoving())
    return RemovePlaceItemManager::instance->RemoveNearest();
  if (_pawn->IsInWater()) return CommonUIUtils::AddQuickMsg("水里种不活，上岸再种吧");
  TBeg& bag = *_player->MainBeg();
  const std::shared_ptr<BegItem> seed = bag.GetItem(bag.ThisUseItemIndex());
  const Ref<BaseScene> place = BaseSceneManager::instance->GetMainPlayerScene();
  const Vec3 at = Host().Position();
  Ref<FarmLandBlock> block;
  // Without a seed or a scene, FindCell isn't called and `block` stays null, which the next check
  // relies on. The prefix of the id decides whether room for a tree is needed.
  const int cell =
      seed && place ? FindCell(*place, Vec2(at), seed->itemId.starts_with("tree"), IsLeft(), block) : -1;
  if (!seed || !block || cell < 0 || seed->Config().ItemType != BegItemType::SEED_)
    return CommonUIUtils::AddQuickMsg("没有合适的位置进行种植，请先清除周围的树木或杂草。", 3);

  ResourceManager& resources = Resources();
  const Ref<Object> object = resources.InstanceObj(seed->itemId);
  if (!object) return;
  object->SetPosition(block->GetCellPos(cell));
  const Ref<PlantItem> plant = object->Get<PlantItem>();
  if (plant) {
    plant->Init();
    plant->_isOwningByPlayer = true;
    plant->SetOwningSceneIsShow(true);
    plant->SetSelfIsShow(true);
  }
  // An object without a PlantItem and a plant that the block rejects end alike: the new instance
  // is destroyed, so none stays behind in the scene.
  if (!plant || !block->OnNewLandItemPlacedFinished(plant, /*needModifyPos=*/true, /*need_random_scale=*/true,
                                                    /*fromPlayerPlace=*/true))
    return resources.DestoryInstanceObj(object);
  bag.DeleteItem(bag.ThisUseItemIndex());
  PlaySound("plant_seed", 1);
}

// The open house panel stands for the permission to furnish. If it is closed, the message names
// the place even when the player also sits in a vehicle.
bool PlayerController::RefuseToFurnish() const {
  const bool canFurnish =
      UIManager::instance->GetPanelStatus(UIPanelIndex::HouseStatusPanel) == UIPanelStatus::OPEN;
  if (canFurnish && !TVehicle()) return false;
  CommonUIUtils::AddQuickMsg(canFurnish ? "先下来再布置" : "只能布置自己的家或土地");
  return true;
}

// Artwork goes straight to placing, whereas food, books, animals and clothes first open a
// question, and only its "yes" changes anything. Other kinds end here without a message, except in
// furnishing mode.
void PlayerController::InvokeUseThisIndexBegItem() {
  if (LockPlayerInput() || LockChangeUseItemIndex() || _isInUseItem) return;
  const std::shared_ptr<TBeg> bag = _player->MainBeg();
  const std::shared_ptr<BegItem> item = bag->GetItem(bag->ThisUseItemIndex());
  if (!item) return;
  const Ref<BaseScene> place = BaseSceneManager::instance->GetMainPlayerScene();
  const std::string sceneId = place ? place->SceneId() : "";
  Story().AddMark("has_right_click_use_item");

  const int kind = PlaceItemManager::UsedAs(item->Config());
  // The mode is read before ForceCancel, so cancelling a placement can't change which branch is
  // taken. Items tagged "direct_place" need neither this mode nor the check in RefuseToFurnish.
  const bool furnishes = PhoneTouchManager::instance->IsInPlaceItemMode();
  if (kind == BegItemType::ART_WORK_) {
    PlaceItemManager::instance->ForceCancel();
    if (furnishes || item->CheckHasTag("direct_place"))
      PlaceItemManager::instance->PlayerBeginPlaceItem(item, /*canCancel=*/false);
    else if (!RefuseToFurnish())
      CommonUIUtils::AddQuickMsg("请点击右上角按钮进入装修模式再进行摆放", 3);
    return;
  }
  if (furnishes) return CommonUIUtils::AddQuickMsg("装修模式中不能使用该道具", 3);

  // The answers run later, when another slot may be selected. They therefore hold the item itself,
  // not its index, and act on what the question named.
  const Ref<PlayerController> self = this;
  const std::string name = item->Name(), confirm = Word("confirm"), cancel = Word("cancel");
  // At most one warning is shown, and the first match wins: an item that the villa still needs
  // gets that warning even if its effect is also still active. After eating, the lock of one
  // second makes this method return early.
  if (kind == BegItemType::FOOD_ || item->CheckHasTag("eatable"))
    Ask(
        _player, "confirm_eat", ItemUseFuncGroup::Nourishes(*item) ? "" : "确定要使用{0}吗？", name, confirm,
        cancel,
        [self, bag, item] {
          bag->UseItem(item);
          self->SetLockChangeUseItemTime(1);
        },
        SII_CapeVilla::StillNeeds(item->itemId)               ? "修复海角的老别墅也需要它。"
        : _player->BuffMgr()->GetHasBuffHasTags(item->itemId) ? "上一颗的药效还没过，再吃会重新计时。"
        : item->itemId.ends_with("_shen_zhu") && bag->LockNumber() == 0 ? "它不能再让背包变大了。"
                                                                        : "");
  if (kind == BegItemType::BOOK_)
    Ask(_player, "confirm_read_book", "", name, "确定", "取消",
        [self, item] { self->_player->ReadBook(item); });
  // The refusals are checked before the question opens, so the player isn't asked in vain. Without
  // a scene, both the check of the place and the feeder warning are skipped.
  if (kind == BegItemType::ANIMAL_ && item->CheckHasTag("jia_qin")) {
    if (item->_animal_is_dead) return CommonUIUtils::AddQuickMsg("它已经死了，只能卖掉");
    if (const char* why = place ? BreedAnimalManager::Refusal(*place, Host().Position()) : nullptr)
      return CommonUIUtils::AddQuickMsg(why);
    Ask(
        _player, "confirm_place_animal", "", name, "确定", "取消",
        [self, item, sceneId] { self->PlaceAnimal(item, sceneId); },
        place && !place->Host().GetBelow<AnimalFeeder>() ? "这里没有喂食器，要记得来喂它。" : "");
  }
  if (kind == BegItemType::CLOTH_)
    Ask(_player, "confirm_eat", "确定要穿上{0}吗？", name, confirm, cancel, [self, item] {
      self->_player->EquipThing(item, nullptr, -1);
      self->SetLockChangeUseItemTime(1);
    });
}

// Runs after the first "yes" and may ask a second time if the house is crowded. The animal appears
// where the player stands when `place` runs, not where the question was opened.
void PlayerController::PlaceAnimal(const std::shared_ptr<BegItem>& item, const std::string& sceneId) {
  const auto place = [self = Ref<PlayerController>(this), item, sceneId] {
    // The item is deleted only if the animal was created, so a failure leaves it in the bag.
    if (BreedAnimalManager::CreateAnimalByBegItem(item, sceneId, self->Host().Position()))
      self->_player->MainBeg()->DeleteItem(item);
  };
  const Ref<BaseScene> scene = BaseSceneManager::instance->GetMainPlayerScene();
  const Ref<HouseState> house = scene ? scene->ReleventHouseState() : nullptr;
  // A scene without a house can't be crowded, so the animal is placed at once.
  if (!house || !house->CheckIsCrowed()) return place();
  CommonUIUtils::ShowSelection(
      {{"确定", place}, {"算了", nullptr}},
      "这个畜棚已经过于拥挤，继续放入动物会导致动物心情变差、生长率降低以及影响交配和生产，确定要放入吗？");
}

}  // namespace seaside
