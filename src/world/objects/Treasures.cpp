/*
 * Objects that give the player something once. A chest draws its content by weight in InitFunc,
 * keeps the draw in its save and gives it when first selected. Task things record the taking as a
 * story mark instead: Vanish sets the mark and moves the object far away, and IsGone reads it. The
 * wreck leads through two dialogs to Repair, which takes the materials and creates the boat.
 */
#include "world/objects/Treasures.h"

#include "core/CommonOption.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/resources/ResourceManager.h"
#include "dialog/FateManager.h"
#include "dialog/Talk.h"
#include "engine/animation/Animator.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"
#include "engine/time/Sequence.h"
#include "items/Giving.h"
#include "items/bags/TBeg.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"
#include "world/vehicles/VehicleBase.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(SII_Treasure);
REGISTER_COMPONENT(SII_CommonTreasureTaskItem);
REGISTER_COMPONENT(SII_AbandonBoat);

constexpr const char* kWreck = "废弃的船";

}  // namespace

// Chests

void SII_Treasure::InitFunc() {
  SceneInteractItem::InitFunc();
  _hasOpen = false;
  float total = 0, reached = 0;
  for (const TreasureConfig& content : _allTresureConfigList) total += content._ratio;
  // Without any weight there is nothing to draw, and the division below needs a total above 0.
  if (total <= 0) return;
  const float luck = Random::Real();
  for (TreasureConfig content : _allTresureConfigList) {
    // Turns the weight into a share of the total, in the loop's own copy, and adds it up. Weights
    // 1 and 3 reach 0.25 and then 1, so a luck of 0.6 takes the second entry.
    reached += content._ratio /= total;
    // Set before the test, so the last entry is still chosen if rounding keeps the sum just below
    // 1.
    _thisTreasureConfig = content;
    if (reached > luck) break;
  }
}

bool SII_Treasure::CanInteracted(Ref<PawnController> pawn) {
  return !_hasOpen && SceneInteractItem::CanInteracted(pawn);
}

void SII_Treasure::OnSceneInteractItemSelected(Ref<PawnController>, bool) {
  // Tests and sets the flag in one step: selecting the chest again before it is destroyed gives
  // nothing more.
  if (std::exchange(_hasOpen, true)) return;
  SetEnableArchive(false);  // a save in its last seconds must not bring it back full
  PlaySound("treasure_open");
  if (ItemConfig::GetData(_thisTreasureConfig._id) && _thisTreasureConfig._number > 0) {
    // This one item carries its amount in _add_intval, the others in number.
    const auto content = std::make_shared<BegItem>(_thisTreasureConfig._id);
    (content->itemId == "xian_jin" ? content->_add_intval : content->number) = _thisTreasureConfig._number;
    CommonUIUtils::AddItemToPlayer(content);
  }
  if (const Ref<Animator> lid = Host().GetBelow<Animator>()) lid->SetTrigger("is_play");
  Send(MESSAGE_TYPE::ON_TREASURE_OPEN, {_treasure_id});
  Sequence().Wait(6).Call(this, [this] { Resources().DestoryInstanceObj(Ref(Host())); });
}

Json SII_Treasure::ArchiveSave() {
  Json json = SceneInteractItem::ArchiveSave();
  json["this_treasure_config"] = ToJson(_thisTreasureConfig);
  return json;
}

void SII_Treasure::ArchiveLoad(const Json& json) {
  SceneInteractItem::ArchiveLoad(json);
  const Json& content = json["this_treasure_config"];
  // A save without this entry leaves the current draw as it is. Single values that are absent get
  // the same defaults as in TreasureConfig.
  if (content.IsObject())
    _thisTreasureConfig = {content.Get("id", ""), content.Get("number", 1), content.Get("ratio", 0.5f)};
}

void SII_Treasure::TreasureConfig::Describe(Fields& fields) {
  // These three names must stay the same as the keys that ArchiveLoad reads.
  fields("id", _id);
  fields("number", _number);
  fields("ratio", _ratio);
}

void SII_Treasure::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  FIELDS(_treasure_id, _allTresureConfigList);
}

// Things of tasks

bool OneTimeTaskItem::IsGone() const { return Story().HasMark("has_get_" + GetTaskSceneItemID()); }

void OneTimeTaskItem::Vanish() {
  Story().AddMark("has_get_" + GetTaskSceneItemID());
  // The object is moved out of reach, not destroyed, so it can still be found and saved under its
  // id.
  Host().SetPosition(Vec3(100000, 100000, 10000));
}

void OneTimeTaskItem::ArchiveLoad(const Json& json) {
  SceneInteractItem::ArchiveLoad(json);
  // The story mark decides, whatever state the base class has just loaded. The marks must
  // therefore be there before this runs.
  if (IsGone()) Vanish();
}

void SII_CommonTreasureTaskItem::OnSceneInteractItemSelected(Ref<PawnController>, bool) {
  if (IsGone()) return;
  Give(_get_item_id);
  Vanish();
}

void SII_CommonTreasureTaskItem::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  FIELDS(_set_task_id, _get_item_id);
}

void SII_AbandonBoat::OnSceneInteractItemSelected(Ref<PawnController>, bool) {
  if (!IsGone())
    talk::Say(kWreck, talk::Prompt("abandon_boat_0",
                                   {{"修理", While(this, [this] { OfferRepair(); })}, {"返回", nullptr}}));
}

void SII_AbandonBoat::OfferRepair() {
  const auto page = talk::Prompt("abandon_boat_1",
                                 {Costly({"确定", While(this, [this] { Repair(); })}), {"返回", nullptr}});
  page->content = GText::GetLocalizeText("修理这艘船需要:\n");
  for (const auto& [id, number] : _needItemList) {
    // With 1 held of 3 needed, the line ends in "x3 (1/3)" and is red; with enough held it has no
    // colour tag.
    const int held = MainBag()->GetItemNumber(id);
    page->content +=
        Format(held < number ? "<color=red>{0} x{1} ({2}/{1})</color>\n" : "{0} x{1} ({2}/{1})\n",
               {ItemName(id), number, held});
  }
  page->content += GText::GetLocalizeText("确定要修理吗?");
  talk::Say(kWreck, page);
}

void SII_AbandonBoat::Repair() {
  TBeg& bag = *MainBag();
  // Checks the whole list before anything is taken, so a shortage costs nothing. The counts on the
  // page date from when it was built, so they are read again.
  for (const auto& [id, number] : _needItemList)
    if (bag.GetItemNumber(id) < number) return CommonUIUtils::AddQuickMsg("所需材料不足");
  for (const auto& [id, number] : _needItemList) bag.DeleteItem(id, number);
  CommonUIUtils::PlayBlack(0.2f, 0.5f, 0.2f);
  Sequence().Wait(0.3f).Call(this, [this] {
    // Must run before Vanish, which moves this object and with it the position used here.
    VehicleBase::CreateForPlayer("boat_fixed", Host().Position());
    PlaySound("building_finished");
    CommonUIUtils::AddQuickMsg("你已将渔船修复，现在可以使用啦！");
    Vanish();
  });
}

void SII_AbandonBoat::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  FIELDS(_needItemList);
}

}  // namespace seaside
