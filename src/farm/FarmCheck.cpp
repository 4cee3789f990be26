/*
 * Builds plants, rocks and animals from their templates and logs the item ids in them that the
 * item table lacks. The ids to build come from the seeds and animals in that table, and from the
 * land blocks and animal generators in the scene templates. They are gathered first; then each
 * object is created, read and destroyed in turn.
 */
#include "engine/assets/Templates.h"
#include "engine/base/Log.h"
#include "engine/driver/ContentCheck.h"
#include "engine/scene/Fields.h"
#include "farm/FarmLandBlock.h"
#include "farm/TreeItem.h"
#include "farm/WildLandItems.h"
#include "farm/animals/AnimalPawn.h"
#include "farm/animals/FishContainer.h"
#include "tables/ItemConfig.h"

#include <set>

namespace seaside {

namespace {

// An empty id counts as no item and passes.
void CheckItem(const std::string& owner, const std::string& id) {
  if (!id.empty() && !ItemConfig::GetData(id)) Log::Error(owner + ": there is no item " + id);
}

// Checks the leaves, flowers and fruit. Those with colours need a template, too.
void CheckDrops(TreeItemBody& tree) {
  // The drops are read by field name from the JSON form, so the names below must match those that
  // the tree describes.
  const Json record = ToJson(tree);
  for (const char* kind : {"_dropconfig_leave", "_dropconfig_flowers", "_dropconfig_fruit"}) {
    const std::string id = record[kind]["_drop_id"].AsText();
    if (!id.empty() || record[kind]["_col_gradient_list"].Size() > 0)
      Templates::instance().Create(id, tree.Host());
  }
}

// Checks that the template exists and has a body, and that all items that it gives exist.
void CheckCreature(const std::string& id) {
  const Ref<Object> made = Templates::instance().Create(id);
  if (!made) return;
  const Ref<PlantItem> plant = made->Get<PlantItem>();
  const Ref<StoneLandItem> rock = made->Get<StoneLandItem>();
  const Ref<AnimalPawn> animal = made->Get<AnimalPawn>();
  if (plant || rock)
    for (const RipeRewardConfig& row : plant ? plant->Rewards() : rock->Rewards()) CheckItem(id, row.itemId);
  if (plant) CheckItem(id, plant->_OwnBegItemId);
  if (animal) CheckItem(id, animal->ReleventItemId());
  // For the id "x" the body template is "body_x". Objects that are neither plant, rock nor animal
  // aren't asked for one.
  const Ref<Object> body =
      plant || rock || animal ? Templates::instance().Create("body_" + id, made) : nullptr;
  if (const Ref<TreeItemBody> tree = body ? body->Get<TreeItemBody>() : nullptr) CheckDrops(*tree);
  made->DestroyNow();
}

// Checks all seeds, animals, and things that appear by themselves.
const ContentCheck farmCheck("plants and animals", [] {
  // A set, so that an id found in several scenes is checked once.
  std::set<std::string> ids;
  for (const std::string& id : ItemConfig::GetKeys()) {
    const int kind = ItemConfig::GetData(id)->ItemType;
    if (kind == BegItemType::SEED_ || kind == BegItemType::ANIMAL_) ids.insert(id);
  }
  for (const std::string& id : Templates::instance().Ids()) {
    // Only templates with "scene" in their id are built here, and each is destroyed after its ids
    // are copied out.
    const Ref<Object> place =
        id.find("scene") != std::string::npos ? Templates::instance().Create(id) : nullptr;
    if (!place) continue;
    for (const Ref<FarmLandBlock>& block : place->AllBelow<FarmLandBlock>())
      for (const std::string& wild : block->NatureIds()) ids.insert(wild);
    for (const Ref<AnimalGeneratorContainer>& water : place->AllBelow<AnimalGeneratorContainer>())
      for (const GenInfo& kind : water->AllGenInfoList()) ids.insert(kind._id);
    place->DestroyNow();
  }
  for (const std::string& id : ids) CheckCreature(id);
});

}  // namespace

}  // namespace seaside
