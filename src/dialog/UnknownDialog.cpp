/*
 * Builds the introduction of the one townsperson who has one, as five linked pages made anew on
 * each call, and returns a null page for other ids. The scroll is given when the fourth page has
 * closed.
 */
#include "dialog/UnknownDialog.h"

#include "dialog/Talk.h"
#include "items/Giving.h"

namespace seaside {

using namespace talk;

Page UnknownDialog::IntroductionOf(std::string_view nameId) {
  if (nameId != "travel_saler") return nullptr;
  return Linked(
      {Text("嘿！欢迎来到我的小店。我是四海漂泊的旅行商人，带着来自世界各地的奇珍异宝。你可能会发现一些意想不"
            "到的宝贝哦！"),
       Text("我知道你可能没见过这些稀奇古怪的东西。这些是我在远方的土地上，从古老的市集和遗失的宝库中搜罗而来"
            "的。"),
       Text("我收集的宝物，不是用普通的金币来购买的。它们需要一种特殊的货币——“旅行者的硬币”。"),
       Then(Text("顺便告诉你一个小秘密。我这有一种神奇的卷轴，能展示远方世界的奇景。每当你观看这些奇景时，作"
                 "为回报，你可能会发现一些额外的“旅行者的硬币”出现在你的口袋里。作为见面礼，这张卷轴就送给你"
                 "啦！"),
            [] { Give("travel_scroll"); }),
       Text("记得常回来看看，我的货架上总有新奇物品等待着有缘人。或许下一次你就能找到心仪的珍品了。")});
}

}  // namespace seaside
