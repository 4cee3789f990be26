/*
 * Builds a person, tries each clothing item of the item table on its skeleton, and then tests the
 * outfits of the look table against the result. The first loop fills a map from item id to the
 * parts that the piece covers, and the second loop reads it, so their order matters. Problems are
 * logged and the loops go on, so one run can report several.
 */
#include "characters/equipment/PeopleEquipment.h"
#include "core/resources/ResourceTag.h"
#include "engine/animation/SkinnedMesh.h"
#include "engine/assets/Templates.h"
#include "engine/base/Log.h"
#include "engine/driver/ContentCheck.h"
#include "tables/ItemConfig.h"
#include "tables/PeopleLookConfig.h"

#include <map>

namespace seaside {

namespace {

// Whatever can be bought to wear can be worn: it fits a person's bones, and something of it is seen. And
// nobody in town wears two things in one place.
const ContentCheck clothesCheck("clothes", [] {
  const Ref<Object> person = Templates::instance().Create("person");
  const Ref<Object> bones = person->Child("root"), pieces = person->Child("base_sprites");
  std::map<std::string, std::vector<EquipType>, std::less<>> covered;
  for (const std::string& id : ItemConfig::GetKeys()) {
    if (ItemConfig::GetData(id)->ItemType != BegItemType::CLOTH_) continue;
    const Ref<Object> piece = Templates::instance().Create(id, pieces);
    const Ref<PeopleEquipment> equipment = piece ? piece->Get<PeopleEquipment>() : nullptr;
    if (!equipment || equipment->_equipTypeList.empty() || !piece->Get<ResourceTag>()) {
      Log::Error(id + ": its template is no piece of clothing");
      continue;
    }
    equipment->OnEquipEditor(bones);
    // Tested only after the fitting, because an empty list before it just means that all meshes of
    // the template are used.
    if (equipment->_equipCellList.empty()) Log::Error(id + ": there is nothing to see of it");
    covered[id] = equipment->_equipTypeList;
    piece->DestroyNow();
  }
  person->DestroyNow();

  for (const PeopleLookConfig& look : PeopleLookConfig::Rows()) {
    std::map<EquipType, std::string> worn;
    for (const std::string& id : look.Clothes) {
      if (!covered.contains(id)) Log::Error(look.PlayerNameId + " can't wear " + id);
      // A taken type keeps its first piece, so `other` still names that one for the message.
      // WAN_SHI_, SHOU_BIAO_ and SHOU_TAO_ are one value, so pieces listed under different names
      // of these three clash as well.
      for (const EquipType type : covered[id])
        if (const auto [other, isFree] = worn.emplace(type, id); !isFree)
          Log::Error(look.PlayerNameId + " wears " + id + " over " + other->second);
    }
  }
});

}  // namespace

}  // namespace seaside
