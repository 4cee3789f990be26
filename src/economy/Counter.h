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

// Shared functions of counters, stalls and machines. Their customer is always the player.
namespace counter {

bool CanAfford(int price);
void Pay(int price);
void Give(const std::string& itemId, bool isRightDownPop = false);  // gives the player one unit

// Creates a stack for sale at a share of its reference price. Returns none, with a warning, if the id is
// unknown.
std::shared_ptr<BegItem> Goods(const std::string& itemId, float priceRatio, int number = 1);

// Returns a page of that group of lines, or with that text. The given answers follow the page's own.
std::shared_ptr<FeatureDialog> Page(std::string_view group, const std::vector<CommonOption>& answers = {});
std::shared_ptr<FeatureDialog> TextPage(std::string_view text, const std::vector<CommonOption>& answers = {});
void Show(std::string_view speaker, std::shared_ptr<FeatureDialog> page);
void Say(std::string_view speaker, std::string_view text, const std::vector<CommonOption>& answers = {});
bool IsDialogOpen();
// Call it each frame: "Interact" presses the button while its panel has the key input.
void BuyByKey(const UIPanel& panel, GButton& button);

// For answers and options that can still be chosen after their owner was destroyed.
template <class T, class Call>
CommonVoidCallBack While(T* owner, Call call) {
  return [owner = Ref<T>(owner), call] {
    if (owner) call();
  };
}

}  // namespace counter
}  // namespace seaside
