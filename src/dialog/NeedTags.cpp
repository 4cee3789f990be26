#include "dialog/NeedTags.h"

namespace seaside {

bool NeedTags::CheckTagComplexCondition(std::string_view needtag, PlayerState& speaker) { return false; }
bool NeedTags::IsAboutLooks(std::string_view needtag) { return false; }

}  // namespace seaside
