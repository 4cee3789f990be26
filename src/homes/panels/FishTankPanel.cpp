/*
 * Moves living fish between the player's bag, shown on one side, and a tank, shown as a list of
 * cells. A click in the bag goes through AddFishToTank, and a cell's button goes through
 * ConvertFishToBeg; both end in UpdateUI, which rebuilds the list and the capacity display from
 * the tank. ShowPanel marks the bag's other items as prohibited, and HidePanel has to undo that,
 * since the bag is the player's own and is used elsewhere too.
 */
#include "homes/panels/FishTankPanel.h"

#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "engine/assets/Templates.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "homes/Uses.h"
#include "homes/furniture/SII_FishTank.h"
#include "items/bags/TBeg.h"
#include "items/panels/BegUIPanel.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"
#include "ui/cells/CellList.h"
#include "ui/widgets/GButton.h"

namespace seaside {

REGISTER_COMPONENT(FishTankPanel);
REGISTER_COMPONENT(FishTankCell);

// Needs an item, unlike a cell for ornaments: a tank's list has no empty places.
void FishTankCell::SetItem(std::shared_ptr<BegItem> item) {
  _item = std::move(item);
  txt_capacity->SetText(std::to_string(SII_FishTank::RoomFor(*_item)));
  txt_name->SetText(_item->Config().textName);
  img_icon->SetSprite(_item->Config().Sprite());
}

void FishTankCell::Describe(Fields& fields) { FIELDS(txt_name, img_icon, txt_capacity, btn_get); }

void FishTankPanel::Init() {
  PhoneAppPanel::Init();
  _playerUIBeg->UseDirectClickFunc = true;
  _playerUIBeg->_directClickFunc = [this](const std::shared_ptr<BegItemInBeg>& place, int, int) {
    // A click may come without a place, which is ignored. The sound plays whether or not the fish
    // was accepted.
    if (place && AddFishToTank(place->item)) UpdateUI();
    PlaySound("click_2", 1);
  };
}

void FishTankPanel::ShowPanel() {
  PhoneAppPanel::ShowPanel();
  const std::shared_ptr<TBeg> bag = MainBag();
  // Marked before the bag is handed to its view, so the view is set up with the marks already in
  // place.
  bag->MarkProhibited([](const std::shared_ptr<BegItem>& item) { return !item->CheckHasTag("fish"); });
  _playerUIBeg->SetBeg(bag);
  _playerUIBeg->OnShow();
  UpdateUI();
}

void FishTankPanel::HidePanel() {
  PhoneAppPanel::HidePanel();
  _playerUIBeg->OnHide();
  MainBag()->MarkProhibited(nullptr);
}

bool FishTankPanel::AddFishToTank(const std::shared_ptr<BegItem>& item) {
  // Room is tested first, so a dead fish that doesn't fit either is refused for lack of room.
  // _fishTank must be set.
  const char* refusal = !_fishTank->CanAddFish(item) ? "当前鱼缸放不下这条鱼啦!"
                        : item->_animal_is_dead      ? "不能放入死鱼哦"
                                                     : nullptr;
  if (refusal) {
    CommonUIUtils::AddQuickMsg(refusal);
    return false;
  }
  _fishTank->AddNewFish(item);
  MainBag()->DeleteItem(item);
  return true;
}

// Takes its own share of the item, so the fish stays alive after the tank has dropped it and until
// the player has it.
void FishTankPanel::ConvertFishToBeg(std::shared_ptr<BegItem> item) {
  _fishTank->RemoveFish(item);
  CommonUIUtils::AddItemToPlayer(item, /*isRightDownPop=*/true);
}

void FishTankPanel::UpdateUI() {
  if (!_fishTank) return;
  const std::vector<SII_FishTank::Item>& fishes = _fishTank->FishItemList();
  const auto setUp = [this](Ref<FishTankCell> cell) {
    // The handler asks the cell for its fish at the time of the press, because a cell may show
    // another fish after each refresh.
    cell->btn_get->onClick.Add(this, [this, cell] {
      ConvertFishToBeg(cell->Item());
      UpdateUI();
      PlaySound("click_2", 1);
      Input::instance().Rest();  // a double press takes one: the next has moved up
    });
  };
  ShowCells(_allFishTankCellList, fishes.size(), "FishTankCell", _tankcellContaner, setUp, "");
  for (size_t i = 0; i < fishes.size(); ++i) _allFishTankCellList[i]->SetItem(fishes[i]);
  // Divided as floats to get a fraction: 3 used of 12 fills a quarter of the bar.
  _val_capacity->SetFillAmount(static_cast<float>(_fishTank->UseCapacity()) /
                               static_cast<float>(_fishTank->Capacity()));
  txt_tank_capacity->SetText(Format("{0}/{1}", {_fishTank->UseCapacity(), _fishTank->Capacity()}));
  _playerUIBeg->UpdateCellItems();
}

void FishTankPanel::Describe(Fields& fields) {
  PhoneAppPanel::Describe(fields);
  // The list of cells isn't among the fields because ShowCells fills it while the game runs.
  FIELDS(_val_capacity, txt_tank_capacity, _playerUIBeg, _tankcellContaner);
}

}  // namespace seaside
