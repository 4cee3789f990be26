#include "economy/Counter.h"

#include "characters/PawnManager.h"
#include "core/InGameManager.h"
#include "core/audio/CommonSoundPlayer.h"
#include "dialog/FeatureDialogManager.h"
#include "engine/base/Log.h"
#include "items/bags/BegItem.h"
#include "player/input/InputAxisManager.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/panels/hud/DownDialogPanel.h"
#include "ui/widgets/GButton.h"

namespace seaside {

namespace counter {

namespace {

std::shared_ptr<FeatureDialog> With(std::shared_ptr<FeatureDialog> page,
                                    const std::vector<CommonOption>& answers) {
  for (const CommonOption& answer : answers)
    page->selection_list.push_back(talk::Option(answer.optionName, answer.optionCallback));
  return page;
}

}  // namespace

bool CanAfford(int price) { return Player()->_val_money.ThisValInt() >= price; }
void Pay(int price) { Player()->ChangeMoney(-static_cast<float>(price), /*has_tax=*/true); }
void Give(const std::string& itemId, bool isRightDownPop) {
  CommonUIUtils::AddItemToPlayer(std::make_shared<BegItem>(itemId), isRightDownPop);
}

std::shared_ptr<BegItem> Goods(const std::string& itemId, float priceRatio, int number) {
  const ItemConfig* row = ItemConfig::GetData(itemId);
  if (!row) {
    Log::Warning("there is no item \"" + itemId + "\" to sell");
    return nullptr;
  }
  const auto goods = std::make_shared<BegItem>(itemId);
  goods->number = number;
  goods->is_in_sale = true;
  goods->sale_money = Truncate(priceRatio * static_cast<float>(row->Reference_Price));
  return goods;
}

std::shared_ptr<FeatureDialog> Page(std::string_view group, const std::vector<CommonOption>& answers) {
  const auto page =
      InGameManager::instance->FeatureDialogMgr().GetRandomFeatureDialog(group, /*autoAddSelection=*/false);
  return page ? With(page, answers) : TextPage("……", answers);
}

std::shared_ptr<FeatureDialog> TextPage(std::string_view text, const std::vector<CommonOption>& answers) {
  return With(talk::Text(text), answers);
}

void Show(std::string_view speaker, std::shared_ptr<FeatureDialog> page) {
  talk::Say(speaker, std::move(page));
}

void Say(std::string_view speaker, std::string_view text, const std::vector<CommonOption>& answers) {
  Show(speaker, TextPage(text, answers));
}

bool IsDialogOpen() {
  const auto box = UIManager::instance->GetPanel<DownDialogPanel>(UIPanelIndex::DownDialogPanel);
  return box && box->_isShow;
}

void BuyByKey(const UIPanel& panel, GButton& button) {
  if (UIManager::instance->PanelWithKeys().Get() == &panel && button.CanBeSelected() &&
      InputAxisManager::instance->GetAxis("Interact", /*onlyOneUsed=*/true))
    button.OnSubmit();
}

}  // namespace counter

}  // namespace seaside
