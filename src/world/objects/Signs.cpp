/*
 * Two objects that answer an interaction directly: one opens a UI panel, the other says the title
 * and text held in its fields.
 */
#include "world/objects/Signs.h"

#include "dialog/Talk.h"
#include "engine/scene/Fields.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(SII_Second);
REGISTER_COMPONENT(SII_SpotlightTStage);

}  // namespace

void SII_Second::OnSceneInteractItemSelected(Ref<PawnController>, bool) {
  UIManager::instance->ShowPanel(UIPanelIndex::SecondOptionPanel);
}

void SII_SpotlightTStage::OnSceneInteractItemSelected(Ref<PawnController>, bool) {
  talk::Say(_dialogTitle, _dialogContent);
}

void SII_SpotlightTStage::Describe(Fields& fields) {
  // Describes the base class's fields too; without this call only the two below would be listed.
  SceneInteractItem::Describe(fields);
  FIELDS(_dialogTitle, _dialogContent);
}

}  // namespace seaside
