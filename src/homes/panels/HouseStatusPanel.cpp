/*
 * Shows the name, grade, energy and electricity bill of the house the player is in, and offers to
 * furnish it or manage it. SetTHouseState chooses the house, and updateUI then refreshes the
 * figures, again each game minute while the panel is shown. Without a house the panel falls back
 * to the name of the land or scene and hides the buttons that need one. Whether furniture is being
 * placed is kept in PhoneTouchManager, and OnFrame copies that state to the buttons, so the mode
 * can be ended elsewhere. The house menu asks for confirmation before it changes anything.
 */
#include "homes/panels/HouseStatusPanel.h"

#include "characters/state/PlayerState.h"
#include "core/CommonOption.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/time/G_Time.h"
#include "dialog/Talk.h"
#include "engine/input/Input.h"
#include "engine/physics/Body.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Label.h"
#include "homes/HouseState.h"
#include "homes/Uses.h"
#include "player/PlayerController.h"
#include "player/input/PhoneTouchManager.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"
#include "ui/panels/hud/OptionButtons.h"
#include "ui/tooltips/FloatWindowPanel.h"
#include "ui/widgets/GButton.h"
#include "world/BaseSceneManager.h"
#include "world/LandOwnerShip.h"
#include "world/objects/SceneItem.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(HouseStatusPanel);

constexpr size_t kMostLines = 14;
constexpr float kLostBeyond = 25;  // units above or below the player

// Rounds to the nearest tenth, with halves going away from zero. The sign is set apart so that the
// division and remainder work on a positive number: -0.25 becomes 3 tenths and is shown as "-0.3".
std::string OneDecimal(float value) {
  const int64_t tenths = Truncate(std::abs(value) * 10.0 + 0.5);
  return Format("{0}{1}.{2}", {value < 0 ? "-" : "", tenths / 10, tenths % 10});
}

std::string NameOfLand() {
  const Ref<BaseScene> scene = BaseSceneManager::instance->GetMainPlayerScene();
  if (!scene) return "";
  // The first named land that the player may use wins; otherwise the scene's own name is shown.
  for (const Ref<LandOwnerShip>& land : scene->Host().AllBelow<LandOwnerShip>())
    if (!land->LandName().empty() && land->HasPlayerUseRight(&*Player())) return land->LandName();
  return scene->SceneName();
}

// Says what counts while nothing has cost anything.
std::string FeeHint(const HouseState& house) {
  return house._electricFeeDict.IsEmpty()
             ? GText::GetLocalizeText("收费的是冰箱、厨具、吸尘器、摇摇马和挤奶机用的电，灯和热水不收。")
             : "";
}

// A line for each kind of furniture, the best first. What doesn't fit on the screen is summed up.
std::string FurnitureGrades(HouseState& house) {
  struct Kind {
    std::string name;
    int number = 0, grade = 0;
  };
  std::vector<Kind> kinds;
  for (const Ref<SceneItem>& item : house.GetAllFurnitureList()) {
    const int grade = item->GetHouseAddGrade();
    if (grade == 0) continue;
    const std::string name = item->GetTxtName();
    // Pieces are merged by their displayed name, so two different items with the same name share a
    // line and their grades add up.
    auto kind = std::ranges::find(kinds, name, &Kind::name);
    // The insertion may move the whole vector, so the iterator is taken anew from its result.
    if (kind == kinds.end()) kind = kinds.insert(kind, {name});
    ++kind->number;
    kind->grade += grade;
  }
  // A stable sort keeps kinds of equal grade in the order they were found, so the list doesn't
  // reshuffle each time it is opened.
  std::ranges::stable_sort(kinds, std::greater(), &Kind::grade);
  std::string text;
  Kind rest;
  for (size_t i = 0; i < kinds.size(); ++i) {
    const auto& [name, number, grade] = kinds[i];
    // The last line is given up for the sum only if there are too many kinds. With 14 kinds each
    // has its own line; with 15 the first 13 do, and the last two share the fourteenth. The sum
    // counts pieces, not kinds.
    if (i + 1 >= kMostLines && kinds.size() > kMostLines) {
      rest.number += number;
      rest.grade += grade;
    } else {
      text +=
          GText::GFormat("来自{0} : {1}\n", {number > 1 ? Format("{0} ×{1}", {name, number}) : name, grade});
    }
  }
  if (rest.number > 0) text += GText::GFormat("来自其他{0}件家具 : {1}\n", {rest.number, rest.grade});
  return text;
}

}  // namespace

void HouseStatusPanel::SetTHouseState(Ref<HouseState> house) {
  _houseState = house;
  // GradeInfo, FeeInfo and ShowHouseOptions use the house without checking it, so their buttons
  // must not be reachable while there is none.
  for (const Ref<GButton>& button : {_btn_houseOption, btn_grade, btn_energy, btn_electric_fee})
    button->Host().SetActive(static_cast<bool>(house));
  updateUI();
}

void HouseStatusPanel::Init() {
  UIPanel::Init();
  FloatWindowPanel::ShowInfoUnderPointer(btn_grade, [this] { return GradeInfo(); });
  FloatWindowPanel::ShowInfoUnderPointer(btn_electric_fee, [this] { return FeeInfo(); });
  FloatWindowPanel::ShowInfoUnderPointer(btn_energy, [] {
    return FloatInfo{"房屋能源",
                     "有些家电会消耗房屋能源，房屋能源的上限与房屋指数相等，每一天房屋能源会恢复至上限。\n"};
  });
  _btn_enterPlaceItemMode->onClick.Add(this, WhenFree([this] { SetPlaceItemMode(true); }));
  _btn_exitPlaceItemMode->onClick.Add(this, [this] { SetPlaceItemMode(false); });
  _btn_houseOption->onClick.Add(this, WhenFree([this] { ShowHouseOptions(); }));
}

void HouseStatusPanel::ShowPanel() {
  UIPanel::ShowPanel();
  // Sets the same house again to bring the buttons and figures up to date, as nothing refreshed
  // them each minute while the panel was hidden.
  SetTHouseState(_houseState);
  ShowMode(PhoneTouchManager::instance->IsInPlaceItemMode());
  Clock().minuteUpdate.Set(this, [this] { updateUI(); });
}

void HouseStatusPanel::HidePanel() {
  UIPanel::HidePanel();
  Clock().minuteUpdate.RemoveAll(this);
  // The mode belongs to PhoneTouchManager and would otherwise outlast the panel, along with its
  // exit button.
  if (PhoneTouchManager::instance->IsInPlaceItemMode()) SetPlaceItemMode(false);
}

void HouseStatusPanel::OnFrame() {
  const bool isPlacing = PhoneTouchManager::instance->IsInPlaceItemMode();
  // The key toggles the mode, but not while the player's input is locked. In every other frame the
  // buttons just follow the manager's state.
  if (Input::instance().IsAxisDown("Furnish") && !Hero().LockPlayerInput())
    SetPlaceItemMode(!isPlacing);
  else
    ShowMode(isPlacing);  // Escape ends it, too
}

void HouseStatusPanel::SetPlaceItemMode(bool isOn) {
  ShowMode(isOn);
  PhoneTouchManager::instance->SetIsInPlaceItemMode(isOn);
}

void HouseStatusPanel::ShowMode(bool isPlacing) {
  _btn_enterPlaceItemMode->Host().SetActive(!isPlacing);
  _btn_exitPlaceItemMode->Host().SetActive(isPlacing);
  _panel_placeItemMode->SetActive(isPlacing);
}

void HouseStatusPanel::updateUI() {
  const HouseState* house = _houseState.Get();
  txt_name->SetText(house ? house->HouseName() : NameOfLand());
  txt_grade->SetText(house ? std::to_string(house->GradeVal()) : "");
  // An energy of -5 out of -5 is shown as 0/0; the house's own values aren't changed.
  const auto shown = [](int energy) { return std::max(energy, 0); };  // a very dirty house has less than none
  txt_energy->SetText(
      house ? Format("{0}/{1}", {shown(house->_val_energy.ThisVal()), shown(house->_val_energy.MaxVal())})
            : "");
  txt_electric_fee->SetText(house ? OneDecimal(house->MonthElectricFee()) : "");
}

FloatInfo HouseStatusPanel::GradeInfo() const {
  HouseState& house = *_houseState;
  std::string text = GText::GetLocalizeText("房屋指数综合反映了房屋的状况。\n");
  text += GText::GFormat("来自房屋本身 : {0}\n", {house.OwnGrade()});
  // A grade of 0 gets no line. From -1 to -10 the house counts as a bit dirty, and from -11 down
  // as very dirty.
  if (const int dust = house.DustGrade(); dust != 0)
    text += GText::GFormat(dust > 0     ? "非常干净 : {0}\n"
                           : dust < -10 ? "卫生极差 : {0}\n"
                                        : "有点脏 : {0}\n",
                           {dust});
  if (const int flowers = house.FlowerGrade(); flowers != 0)
    text += GText::GFormat("鲜花 : {0}\n", {flowers});
  text += FurnitureGrades(house);
  if (const int droppings = house.DischargeNum(); droppings > 0)
    text += GText::GFormat("动物粪便 : {0}\n", {HouseState::kDischargeGrade * droppings});
  return {"房屋指数", text};
}

FloatInfo HouseStatusPanel::FeeInfo() const {
  std::string text = GText::GFormat("当月累计电费：{0}\n", {OneDecimal(_houseState->MonthElectricFee())});
  for (const auto& [itemId, fee] : _houseState->_electricFeeDict) {
    // A fee whose key has no item row is listed under the key itself.
    const ItemConfig* row = ItemConfig::GetData(itemId);
    text += GText::GFormat("来自{0}：{1}\n",
                           {GText::GetLocalizeText(row ? row->textName : itemId), OneDecimal(fee)});
  }
  return {"当月电费", text + FeeHint(*_houseState)};
}

void HouseStatusPanel::ShowHouseOptions() {
  // Builds an option that doesn't act at once but opens a second selection with the question. Only
  // the "yes" answer there runs the action.
  const auto ask = [this](const char* name, const char* question, const char* yes, const char* no,
                          void (HouseStatusPanel::*action)()) {
    const CommonOption answer(yes, While(this, [this, action] {
                                // The panel may have lost its house while the question was open,
                                // and the actions need one.
                                if (_houseState) (this->*action)();
                              }));
    // Everything is captured by copy because ask has long returned when the option is chosen. The
    // texts are plain pointers, so pass string literals.
    return CommonOption(name, [=] { CommonUIUtils::ShowSelection({answer, uses::Nothing(no)}, question); });
  };
  std::vector<CommonOption> options;
  // Offered only for a house to live in that isn't the main one already.
  if (_houseState->_isLivingHouse && Player()->FirstLivingHouse() != _houseState)
    options.push_back(
        ask("设为主房屋",
            "确定要将当前房屋设定为主房屋吗?(某些剧情结束后会自动将您传送到主房屋，伴侣会回到主房屋)", "是的",
            "算了", &HouseStatusPanel::MakeMainHouse));
  // Holds the house itself rather than the panel, so the answer is about the house the menu was
  // opened for even if the panel has moved on to another.
  options.push_back(
      CommonOption("查看房屋当前状态", While(_houseState, [house = _houseState] {
                     talk::Say("", GText::GFormat("本月电费：{0}", {OneDecimal(house->MonthElectricFee())}) +
                                       "\n" + FeeHint(*house));
                   })));
  options.push_back(
      ask("找回丢失家具",
          "若家具掉落到虚空，可以通过此种方法找回。<color=red>找回家具将会出现在此时您所在的正上方，"
          "因而请确保站在空旷的区域进行找回。</color>每次只能找回一样家具，若有多个家具可以进行多次找回。",
          "进行找回", "取消", &HouseStatusPanel::RecoverFurniture));
  options.push_back(uses::Back());
  CommonUIUtils::ShowSelection(options, "请问要对该房屋做什么操作？");
}

void HouseStatusPanel::MakeMainHouse() {
  const auto* building = dynamic_cast<const HouseState_Building*>(_houseState.Get());
  // The scene matters only for a HouseState_Building that has its building item. For other houses,
  // ownership alone decides.
  const bool isOnIsland = building && building->_buildingItem &&
                          building->_buildingItem->GetScenePosPair().scene_id == "small_bird_scene";
  if (isOnIsland || !Player()->GetHasHouse(_houseState))
    return talk::Say("", "<color=red>当前所在位置的房屋不能设定为主房屋</color>");
  Player()->SetFirstLivingHouse(_houseState);
  talk::Say("", "已成功将当前房屋设置为主房屋。");
}

// Brings back one piece per call, the first that qualifies, so several lost pieces don't land on
// each other at once.
void HouseStatusPanel::RecoverFurniture() {
  const Vec3 here = Hero().Host().Position();
  const std::string& sceneId = BaseSceneManager::instance->GetMainPlayerScene()->SceneId();
  for (const Ref<SceneItem>& item : _houseState->GetAllFurnitureList()) {
    const ScenePosPair place = item->GetScenePosPair();
    // Heights are compared only within the player's scene. With the player at height 3, a piece at
    // -22 is exactly 25 away and stays, while one at -40 is moved to height 5.
    if (place.scene_id != sceneId || std::abs(place.pos.y - here.y) <= kLostBeyond) continue;
    item->Host().SetPosition(Vec3(here.x, here.y + 2));
    // A piece that was falling would otherwise keep its speed and shoot down from its new place.
    if (const Ref<Body> body = item->Host().Get<Body>()) body->SetVelocity({});
    return CommonUIUtils::AddQuickMsg("找回一件家具", 6);
  }
  CommonUIUtils::AddQuickMsg("没有找回任何家具");
}

void HouseStatusPanel::Describe(Fields& fields) {
  UIPanel::Describe(fields);
  FIELDS(txt_name, txt_grade, txt_energy, txt_electric_fee, btn_grade, btn_energy, btn_electric_fee,
         _btn_enterPlaceItemMode, _btn_exitPlaceItemMode, _btn_houseOption, _panel_placeItemMode);
}

}  // namespace seaside
