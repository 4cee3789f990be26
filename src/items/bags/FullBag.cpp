/*
 * Shows the given notice each time and, until a story mark says that the player knows it, a second
 * hint about the car's trunk, which mentions the pearls only while the main bag has locked slots.
 */
#include "items/bags/FullBag.h"

#include "core/Game.h"
#include "dialog/FateManager.h"
#include "items/bags/TBeg.h"
#include "ui/CommonUIUtils.h"

namespace seaside {

namespace {
constexpr const char* kKnows = "knows_more_room";
}  // namespace

void TellBagIsFull(std::string_view notice, const Picture* picture) {
  CommonUIUtils::AddQuickMsg(notice, 4, picture);
  if (Story().HasMark(kKnows)) return;
  Story().AddMark(kKnows);
  CommonUIUtils::AddQuickMsg(
      MainBag()->LockNumber() > 0
          ? "车的<color=yellow>后备箱</color>也能放东西，<color=yellow>后海神珠</color>能解锁背包格子"
          : "车的<color=yellow>后备箱</color>也能放东西",
      8);
}

}  // namespace seaside
