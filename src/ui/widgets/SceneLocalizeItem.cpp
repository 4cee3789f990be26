/*
 * Picks the object for the player's language once, at the start, and hides the others.
 */
#include "ui/widgets/SceneLocalizeItem.h"

#include "core/ConfigManager.h"
#include "engine/scene/Fields.h"

namespace seaside {

REGISTER_COMPONENT(SceneLocalizeItem);

void SceneLocalizeItem::Describe(Fields& fields) {
  FIELDS(_item_chinese, _item_english, _item_japanese, _item_korean);
}

void SceneLocalizeItem::OnStart() {
  Ref<Object> shown;
  // Without a ConfigManager the language counts as Chinese, which leaves `shown` empty, as any
  // unlisted language does.
  switch (ConfigManager::instance ? ConfigManager::instance->TLanguage() : LanguageType::Chinese_) {
    case LanguageType::English_:
      shown = _item_english;
      break;
    case LanguageType::Japanese_:
      shown = _item_japanese;
      break;
    case LanguageType::Koeran_:
      shown = _item_korean;
      break;
    default:
      break;
  }
  if (!shown) shown = _item_chinese;
  // Objects are compared, not languages, so one object may stand in several fields and still be
  // shown.
  for (const Ref<Object>& item : {_item_chinese, _item_english, _item_japanese, _item_korean})
    SetShown(item, item == shown);
}

}  // namespace seaside
