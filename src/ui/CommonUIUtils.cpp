#include "ui/CommonUIUtils.h"

namespace seaside {

void CommonUIUtils::AddQuickMsg(std::string_view, float, const Picture*) {}

void CommonUIUtils::PlayBlack(float, float, float) {}

}  // namespace seaside
