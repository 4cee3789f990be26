/*
 * Builds a page without an id from a talk line and keeps its trigger words.
 */
#include "dialog/FeatureDialog.h"

#include "dialog/DialogContentManager.h"

namespace seaside {

std::shared_ptr<FeatureDialog> FeatureDialog::CreateByDialogContent(const DialogContent& line) {
  const auto page = CreateContentFeatureDialog(line.content);
  page->_invokeTriggers = line.triggers;
  return page;
}

}  // namespace seaside
