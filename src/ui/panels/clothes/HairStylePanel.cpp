/*
 * Runs the hairdresser's mirror and then the haircut itself. The arrows move two indexes, and
 * UpdateUI turns them into the names, the merged price and the hair in the mirror. Confirm leads
 * through a question to PayAndSeat, Seat, changeHairStyleFunc, Cut and Unveil, each started by a
 * dialogue, a timer or a piece of game work after the one before. The choice lists have to be
 * filled before ShowPanel. The input lock and the barber's interrupt taken in Seat are given back
 * at the end of Unveil.
 */
#include "ui/panels/clothes/HairStylePanel.h"

#include "characters/PawnManager.h"
#include "characters/PlayerSightManager.h"
#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/audio/BGMManager.h"
#include "core/resources/ResourceManager.h"
#include "core/time/DurationEffectManager.h"
#include "dialog/FateManager.h"
#include "dialog/Talk.h"
#include "engine/scene/Fields.h"
#include "homes/furniture/SII_HoldPeople.h"
#include "items/bags/TBeg.h"
#include "player/PlayerController.h"
#include "player/tools/HandedItem.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/cells/CellList.h"
#include "ui/cells/ItemShowCell.h"
#include "ui/panels/hud/BlackPanel.h"
#include "world/BaseSceneManager.h"
#include "world/objects/SceneItemID.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(HairStylePanel);

constexpr int kHaircutSeconds = 3 * 3600;  // of the game
constexpr float kSnippingSeconds = 23;     // while the screen is black

Ref<PlayerState> Barber() { return PawnManager::instance->GetPlayerByPeopleNameId("a_qiang"); }
BlackPanel& Black() { return *UIManager::instance->GetPanel<BlackPanel>(); }

// Wraps an index in both directions. In C++ the result of % keeps the sign of the left side, so
// count is added before the second %: with 5 entries, -1 becomes 4 and 5 becomes 0. An empty list
// counts as one entry, which avoids a division by zero and gives 0.
int GoRound(int index, size_t size) {
  const int count = std::max(static_cast<int>(size), 1);
  return (index % count + count) % count;
}

void EmptyRightHand(PawnController& pawn) {
  const Ref<HandedItem> held = pawn.RightHandItem();
  pawn.SetRightHandItem(nullptr);
  if (held) Resources().DestoryInstanceObj(held);
}

void ShowHat(bool isWorn) {
  if (const Ref<PeopleEquipment> hat = Player()->GetEquipment(EquipType::MAO_ZI_))
    hat->Host().SetActive(isWorn);
}

// Runs from the timer in Cut, behind the black screen. The scissors from Seat are destroyed at
// once, but the barber's interrupt, the player's hat and the input lock wait for the end of his
// line, so the player can't act while he speaks.
void Unveil() {
  CommonUIUtils::PlayBlackOut(0.6f);
  Black().HideWord();
  BGMManager::instance->SetIsInHideBgmMusic(false);
  BGMManager::instance->UpdateBGM();
  PawnController& barber = *Barber()->Controller();
  EmptyRightHand(barber);
  barber.SetSecondPState(SecondPawnState::None);
  talk::Say(Barber(), talk::Then(talk::Text("当当当当~大功告成！老板，钟意你的新造型吗？"), [] {
              Barber()->Controller()->RemoveInterrupt();
              ShowHat(true);
              Hero().RemoveLockPlayerInput();
            }));
  Story().AddMark("has_haircut");
  PlaySound("brilliant_debut");
}

}  // namespace

void HairStylePanel::Init() {
  PhoneAppPanel::Init();
  const auto bind = [this](const Ref<GButton>& button, std::function<void()> act) {
    button->onEnter.Add(this, [] { PlaySound("select"); });
    button->onClick.Add(this, [act] {
      PlaySound("click");
      act();
    });
  };
  bind(btn_hairstyle_left, [this] { SetThisHairSytleIndex(_thisHairStyleIndex - 1); });
  bind(btn_hairstyle_right, [this] { SetThisHairSytleIndex(_thisHairStyleIndex + 1); });
  bind(btn_refresh_hairstyle, [this] { SetThisHairSytleIndex(0); });
  bind(btn_haircolor_left, [this] { SetThisHairColorIndex(_thisHairColorIndex - 1); });
  bind(btn_haircolor_right, [this] { SetThisHairColorIndex(_thisHairColorIndex + 1); });
  bind(btn_refresh_haircolor, [this] { SetThisHairColorIndex(0); });
  bind(btn_confirm, [this] { Confirm(); });
  btn_exit->onEnter.Add(this, [] { PlaySound("select"); });
}

void HairStylePanel::ShowPanel() {
  PhoneAppPanel::ShowPanel();
  _thisHairStyleIndex = _thisHairColorIndex = 0;
  // The mirror is shown before its hair mode begins; HidePanel ends the two in the reverse order.
  PlayerSightManager::instance->SetIsShown(true);
  PlayerSightManager::instance->BeginHairStyleMode();
  UpdateUI();
}

void HairStylePanel::HidePanel() {
  PhoneAppPanel::HidePanel();
  PlayerSightManager::instance->EndHairStyleMode();
  PlayerSightManager::instance->SetIsShown(false);
}

Ref<Object> HairStylePanel::FirstSelected() const { return btn_hairstyle_right->Host(); }

// ---- Trying on

void HairStylePanel::SetThisHairSytleIndex(int index) {
  _thisHairStyleIndex = GoRound(index, _hairstyle_choice_list.size());
  UpdateUI();
}

void HairStylePanel::SetThisHairColorIndex(int index) {
  _thisHairColorIndex = GoRound(index, _haircolor_choice_list.size());
  UpdateUI();
}

Color HairStylePanel::ThisHairColor() const {
  return _haircolor_choice_list.empty() ? Player()->ThisHairColor() : Dye()._col;
}

// Rebuilds what depends on the two indexes. It stops if either list is empty, since Style() or
// Dye() would throw from at().
void HairStylePanel::UpdateUI() {
  if (_hairstyle_choice_list.empty() || _haircolor_choice_list.empty()) return;
  txt_this_hairstyle->SetText(Style()._hairstyle_name);
  txt_this_haircolor->SetText(Dye()._hairColor_name);
  const bool wasMade = Player()->HasHairStyleMade(Style()._res_id);
  txt_has_made->SetActive(wasMade);

  // The list starts empty each time, or the prices of earlier choices would add up. A style the
  // player has had before costs nothing, while the dye's items are asked for every time.
  _thisNeedItemList.clear();
  if (!wasMade) AddToPrice(Style()._allNeedItemList);
  AddToPrice(Dye()._allNeedItemList);
  txt_free->SetActive(_thisNeedItemList.empty());
  ShowCells(_allItemShowCellList, _thisNeedItemList.size(), "ItemShowCell", _root_price,
            [](Ref<ItemShowCell> cell) { cell->Init(); });
  for (size_t i = 0; i < _thisNeedItemList.size(); ++i)
    _allItemShowCellList[i]->SetData(_thisNeedItemList[i]);

  PlayerSightManager::instance->UnEquipItem(EquipType::TOU_FA);
  if (!Style()._res_id.empty()) PlayerSightManager::instance->EquipItem(Style()._res_id);
}

// Merges lines for the same item: 2 for the style and 3 for the dye become one line of 5. The
// lines are copied, so adding to the sum leaves the offers themselves unchanged.
void HairStylePanel::AddToPrice(const std::vector<CommonBuyNeedItem>& lines) {
  for (const CommonBuyNeedItem& line : lines) {
    const auto same =
        std::ranges::find(_thisNeedItemList, line._need_item_id, &CommonBuyNeedItem::_need_item_id);
    if (same == _thisNeedItemList.end())
      _thisNeedItemList.push_back(line);
    else
      same->_item_number += line._item_number;
  }
}

// ---- The haircut

void HairStylePanel::Confirm() {
  if (_thisHairStyleIndex == 0 && _thisHairColorIndex == 0)
    return CommonUIUtils::AddQuickMsg("当前没有选择任何发型或发色");
  if (!CanPay(_thisNeedItemList)) return;
  talk::Say(Barber(), talk::Text("老板，确定要做这个造型吗？"),
            {talk::Costly(talk::Option("就这个了！", [self = Ref(this)] { self->PayAndSeat(); })),
             talk::Option("我再想想")});
}

void HairStylePanel::PayAndSeat() {
  // Checked again, because the money or the bag may have changed between the question and the
  // answer.
  if (!CanPay(_thisNeedItemList)) return;
  PlayerState& player = *Player();
  for (const CommonBuyNeedItem& line : _thisNeedItemList) {
    if (line.IsCash())
      player.ChangeMoney(static_cast<float>(-line._item_number), /*has_tax=*/true);
    else
      player.MainBeg()->DeleteItem(line._need_item_id, line._item_number);
  }
  // The screen is fully black from 0.5 to 1.5 seconds. Seat comes at 1.4, inside that span, so the
  // jump to the chair isn't seen. Closing leaves both indexes as they are, and Cut still needs
  // them.
  CommonUIUtils::PlayBlack(0.5f, 1, 0.5f);
  Close();
  Sequence().Wait(1.4f).Call(this, [this] { Seat(); });
}

void HairStylePanel::Seat() {
  const Ref<PawnController> player = Hero(), barber = Barber()->Controller();
  barber->CheckAndUnHoldItem();
  barber->AddInterrupt();  // so that he stays until the end
  player->CheckAndUnHoldItem();
  Hero().AddLockPlayerInput();
  player->WithDrawHandItem(/*addToBeg=*/true);  // takes it up again as soon as he can act
  ShowHat(false);
  const Ref<SII_HoldPeople> chair =
      BaseSceneManager::instance->GetSceneItemID("lifadian_chair_1")->Host().Get<SII_HoldPeople>();
  chair->UnHoldPawn(nullptr);
  chair->ToHoldPawn(player);
  talk::Say(Barber(),
            talk::Then(talk::Text("好的老板，请坐好，我的表演就要开始了喔，准备好接受全新的自己吧！"),
                       [self = Ref(this)] { self->changeHairStyleFunc(); }));

  // Read after ToHoldPawn, so that x is the player's place in the chair: if it is 10, the barber
  // goes to 9 and keeps his own y and z. His target moves along, so that no older one draws him
  // away.
  Vec3 behind = barber->Host().Position();
  behind.x = player->Host().Position().x - 1;
  barber->Host().SetPosition(behind);
  barber->SetTargetPos(behind);
  barber->SetIsLeft(false);
  barber->WithDrawHandItem(/*addToBeg=*/true);
  barber->SetSecondPState(SecondPawnState::HairCut);
  barber->SetRightHandItem(Resources().InstanceObj("hand_jiandao")->Get<HandedItem>());
}

void HairStylePanel::changeHairStyleFunc() {
  CommonUIUtils::PlayBlackIn(1);
  BGMManager::instance->SetIsInHideBgmMusic(true);
  Black().ShowWord("阿强正在为您做造型", /*show_dot=*/true);
  // A little longer than the fade of 1 second, so the picture is black before the work begins. If
  // the fade from PayAndSeat is still under way, BlackPanel takes it over and is black even
  // sooner.
  Sequence().Wait(1.1f).Call(this, [self = Ref(this)] {
    InGameManager::instance->DurationEffectMgr().BeginNewWork(
        kHaircutSeconds, [self] { self->Cut(); }, /*isFast=*/true);
  });
}

void HairStylePanel::Cut() {
  PlayerState& player = *Player();
  player.SetThisHairColor(ThisHairColor());
  if (!Style()._res_id.empty()) player.EquipThing(std::make_shared<BegItem>(Style()._res_id));
  // Comes after both the colour and the hair, so that the update covers the two.
  player.UpdateBodyColors();
  PlaySound("make_haircut", 0.9f);
  Sequence().Wait(kSnippingSeconds).Call(this, Unveil);
}

void HairStylePanel::Describe(Fields& fields) {
  PhoneAppPanel::Describe(fields);
  FIELDS(txt_this_hairstyle, txt_this_haircolor, txt_has_made, txt_free, _root_price, btn_hairstyle_left,
         btn_hairstyle_right, btn_haircolor_left, btn_haircolor_right, btn_refresh_hairstyle,
         btn_refresh_haircolor, btn_confirm);
}

}  // namespace seaside
