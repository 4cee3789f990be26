#pragma once
#include "core/CommonOption.h"
#include "core/Game.h"
#include "dialog/Talk.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class BegItem;
class GButton;
class UIPanel;

// What every counter, stall and machine does with its customer, who is always the player.
namespace counter {

bool CanAfford(int price);
void Pay(int price);
void Give(const std::string& itemId, bool isRightDownPop = false);  // one unit

// A stack on sale, at that share of its reference price. None, and a warning, for an unknown id.
std::shared_ptr<BegItem> Goods(const std::string& itemId, float priceRatio, int number = 1);

// A page of that group of lines, or of that text, with these answers behind its own.
std::shared_ptr<FeatureDialog> Page(std::string_view group, const std::vector<CommonOption>& answers = {});
std::shared_ptr<FeatureDialog> TextPage(std::string_view text, const std::vector<CommonOption>& answers = {});
void Show(std::string_view speaker, std::shared_ptr<FeatureDialog> page);
void Say(std::string_view speaker, std::string_view text, const std::vector<CommonOption>& answers = {});
bool IsDialogOpen();
// Each frame: "Interact" presses the button while its panel has the keys.
void BuyByKey(const UIPanel& panel, GButton& button);

// For answers and options, which may be chosen when their maker is gone.
template <class T, class Call>
CommonVoidCallBack While(T* owner, Call call) {
  return [owner = Ref<T>(owner), call] {
    if (owner) call();
  };
}

}  // namespace counter
}  // namespace seaside
