#include "characters/PeopleEquipment.h"
#include "core/ResourceTag.h"
#include "engine/animation/SkinnedMesh.h"
#include "engine/assets/Templates.h"
#include "engine/base/Log.h"
#include "engine/driver/ContentCheck.h"
#include "tables/ItemConfig.h"

namespace seaside {

namespace {

// Whatever can be bought to wear can be worn: it fits a person's bones, and something of it is seen.
const ContentCheck check("clothes", [] {
  const Ref<Object> person = Templates::instance().Create("person");
  const Ref<Object> bones = person->Child("root"), pieces = person->Child("base_sprites");
  for (const std::string& id : ItemConfig::GetKeys()) {
    if (ItemConfig::GetData(id)->ItemType != BegItemType::CLOTH_) continue;
    const Ref<Object> piece = Templates::instance().Create(id, pieces);
    const Ref<PeopleEquipment> equipment = piece ? piece->Get<PeopleEquipment>() : nullptr;
    if (!equipment || equipment->_equipTypeList.empty() || !piece->Get<ResourceTag>()) {
      Log::Error(id + ": its template is no piece of clothing");
      continue;
    }
    equipment->OnEquipEditor(bones);
    if (equipment->_equipCellList.empty()) Log::Error(id + ": there is nothing to see of it");
    piece->DestroyNow();
  }
  person->DestroyNow();
});

}  // namespace

}  // namespace seaside
