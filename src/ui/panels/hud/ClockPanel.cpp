/*
 * Keeps the main display in step with the game. While it is shown, the clock's minute tick runs
 * updateUI, which redraws time, weather and needs, and OnFrame polls money, popularity, mail and
 * keys. The money and popularity on screen chase targets: ReadMoney fills the targets, OnFrame
 * steps toward them and ShowMoney writes the result. The keys for the bag and the map submit the
 * same buttons that a click does. The rescue first asks a question, then moves the player behind a
 * black screen.
 */
#include "ui/panels/hud/ClockPanel.h"

#include "characters/Pawn.h"
#include "characters/equipment/EquipOxygenTank.h"
#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/GlobalDefinition.h"
#include "core/InGameManager.h"
#include "core/TotalGameManager.h"
#include "core/save/ArchiveManager.h"
#include "core/time/ClockManager.h"
#include "dialog/FateManager.h"
#include "dialog/FeatureDialog.h"
#include "dialog/FeatureDialogManager.h"
#include "dialog/Talk.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Fields.h"
#include "engine/time/Sequence.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "front/AdManager.h"
#include "platform/Platform.h"
#include "player/PlayerController.h"
#include "player/input/InputAxisManager.h"
#include "player/input/PhoneTouchManager.h"
#include "player/placing/PlaceItemManager.h"
#include "social/mail/MailManager.h"
#include "tables/WordConfig.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/cells/PropertyCell.h"
#include "ui/panels/hud/OptionButtons.h"
#include "ui/panels/sheet/MainPropertyPanel.h"
#include "ui/tooltips/FloatWindowPanel.h"
#include "ui/widgets/GButton.h"
#include "world/AILandMark.h"
#include "world/BaseSceneManager.h"
#include "world/sky/WeatherManager.h"

#include <algorithm>
#include <chrono>
#include <cstdlib>

namespace seaside {

namespace {

REGISTER_COMPONENT(ClockPanel);

constexpr const char* week_str_map[] = {"星期一", "星期二", "星期三", "星期四", "星期五", "星期六", "星期日"};

// Moves toward the goal by at most `step`.
int Toward(int value, int goal, int step) {
  // The difference is taken in 64 bits, because two distant ints could overflow it. It stops at
  // the goal: from 10 toward 3 by 5 gives 5, and from 5 gives 3. `step` must not be negative, or
  // the bounds of the clamp would be reversed.
  return value + static_cast<int>(std::clamp<int64_t>(int64_t{goal} - value, -step, step));
}

// The number changes at midnight UTC, so for a player at UTC+8 the free rescue comes back at 8 in
// the morning.
int Today() {  // days since 1970, in UTC
  return static_cast<int>(
      std::chrono::floor<std::chrono::days>(std::chrono::system_clock::now()).time_since_epoch().count());
}

// The second answer gets no delegate, so it only ends the question. The first ignores the two
// states it is handed and runs `onUse`.
void Ask(std::string question, std::function<void()> onUse) {
  const auto page = std::make_shared<FeatureDialog>(std::move(question));
  const auto answer = [onUse = std::move(onUse)](Ref<PlayerState>, Ref<PlayerState>) { onUse(); };
  page->selection_list = {FeatureSelection::CreateDelegateSelection("使用", answer),
                          FeatureSelection::CreateDelegateSelection("不使用")};
  Dialogs().InvokeDownDialog(page, "", Player());
}

// The callback keeps the bare pointers, so `title` and `word` must outlive the button, as string
// literals do. `word` must be a key in WordConfig, since the result is used unchecked.
void Explain(const Ref<GButton>& button, const char* title, const char* word) {
  FloatWindowPanel::InitButtonOnEnterShowInfo(button, [title, word] {
    return FloatInfo{title, WordConfig::GetData(word)->content};
  });
}

void ExplainUnderPointer(const Ref<GButton>& button, const char* title, const char* text) {
  FloatWindowPanel::ShowInfoUnderPointer(button, [=] { return FloatInfo{title, text}; });
}

}  // namespace

void ClockPanel::Init() {
  UIPanel::Init();
  BindButtons();
  Explain(btn_money, "现金", "desc_money");
  Explain(btn_popularty, "人气", "desc_popularty");
  ExplainUnderPointer(_btn_flee, "救援",
                      "卡在哪里出不来时，带你回到镇口。现实中每天免费一次，再用要看一段广告。");
  ExplainUnderPointer(_btn_save, "存档", "把现在的进度存下来。");
  if (Platform::instance().store->KeepsSavesOnDevice())
    ExplainUnderPointer(_btn_cloud_save, "本机副本",
                        "存档，并在这台设备上多留一份副本。误删存档时可以用它找回。");
  else
    ExplainUnderPointer(_btn_cloud_save, "云存档", "存档，并在云端也留一份。");
  // A hidden panel can skip this, because ShowPanel redraws everything anyway.
  GText::onLanguageChanged.Add(this, [this] {
    if (Host().IsActive()) updateUI();
  });
}

// Opening a panel and asking for the rescue go through WhenFree. Saving and the debug switch
// don't, and act on the click directly.
void ClockPanel::BindButtons() {
  const auto opens = [this](const Ref<GButton>& button, int page) {
    button->onClick.Add(this, WhenFree([page] { CommonUIUtils::ShowMainPropertyBeg(page); }));
  };
  opens(_btn_beg, MainPropertyPanel::kBag);
  opens(btn_money, MainPropertyPanel::kBag);
  opens(btn_popularty, MainPropertyPanel::kBag);
  opens(_btn_mail, MainPropertyPanel::kMail);
  opens(_btn_option, MainPropertyPanel::kOptions);
  for (const auto& [button, panel] :
       {std::pair{_btn_map, UIPanelIndex::MapPanel}, {_btn_wufu, UIPanelIndex::WufuPanel}})
    button->onClick.Add(this, WhenFree([panel] { UIManager::instance->ShowPanel(panel); }));
  _btn_flee->onClick.Add(this, WhenFree([] { onInvokeFlee(); }));
  btn_switchIngamedebug->onClick.Add(this, [] { TotalGameManager::instance->SwitchIngameDebugObj(); });
  _btn_save->onClick.Add(this, [] { ArchiveManager::instance->SaveByHand(); });
  _btn_cloud_save->onClick.Add(this, [] { SaveToCloud(); });
}

void ClockPanel::SaveToCloud() {
  // Without this login the player gets only the message: no mark is set and nothing is saved.
  if (TotalGameManager::instance->TLoginType() != LoginType::TAPTAP_)
    return CommonUIUtils::AddQuickMsg("使用云存档需要先登录商店账号", 3);
  Story().AddMark("manual_cloud_archive");
  ArchiveManager::instance->AutoCache(/*is_manual=*/false, /*showMsg=*/true, /*force_cloud_save=*/true);
}

void ClockPanel::ShowPanel() {
  UIPanel::ShowPanel();
  ClockManager::instance->R_Time().minuteUpdate.Set(this, [this] { updateUI(); });
  updateUI();
  // Copied before ReadMoney, so it is the target read last: with 500 then and 800 now, the display
  // starts at 500 and rolls to 800. Popularity is copied after ReadMoney, so it starts at its
  // present value.
  _thisMoney = _targetMoney;  // 0 in a new game or after a load: the money rolls up
  ReadMoney();
  _thisPopularty = _targetPopularty;  // which moves by 1 in a frame, and would take minutes
  ShowMoney();
  _btn_wufu->Host().SetActive(TotalGameManager::instance->_is_new_year);  // shown only in its season
}

// Takes off the minute handler that ShowPanel sets, so a hidden panel is not redrawn by the clock.
void ClockPanel::HidePanel() {
  UIPanel::HidePanel();
  ClockManager::instance->R_Time().minuteUpdate.RemoveAll(this);
}

void ClockPanel::updateUI() {
  const G_Time& time = Clock();
  txt_time->SetText(Format("{0}:{1}", {GlobalDefinition::formatTime(std::to_string(time.Hour()), 2),
                                       GlobalDefinition::formatTime(std::to_string(time.Minute()), 2)}));
  // Month and day count from 0, so both get 1 added. The weekday is used as an index as it is: 0
  // is Monday, and it must stay below 7.
  txt_day->SetText(GText::GFormat("{0}月{1}日 {2}", {time.Month() + 1, time.Day() + 1,
                                                     GText::GetLocalizeText(week_str_map[time.WeekDay()])}));
  const auto weather = static_cast<size_t>(InGameManager::instance->WeatherMgr().TWeather());
  // Turns on the one object at the weather's index and turns off the others, so the order of the
  // list matters.
  for (size_t i = 0; i < _weatherObjList.size(); ++i) _weatherObjList[i]->SetActive(i == weather);
  // The moon shows from 19:00 to 4:59.
  _img_sun->SetSprite(time.Hour() < 5 || time.Hour() >= 19 ? "hud_icon_moon" : "hud_icon_sun");

  const PlayerState& player = *Player();
  _property_energy->SetTProperty(&player._val_energy);
  _property_full->SetTProperty(&player._val_full);
  // `value` is a reference so that the cell gets the address of the player's own property and not
  // of a local copy. The gauge disappears once the value is full.
  const auto showWhenLow = [](const Ref<PropertyCell>& cell, const ManProperty& value) {
    cell->SetTProperty(&value);
    cell->Host().SetActive(value.ThisVal() < value.MaxVal());
  };
  showWhenLow(_property_blood, player._val_blood);
  showWhenLow(_property_lung, player._val_lung);
  const Ref<EquipOxygenTank> tank = player.GetOxgenEquip();
  const bool isDiving = tank && Hero().OwnerPawn()->IsHeadInWater();
  // While diving, the diving gauge shows the same value.
  _property_yangqiguan->Host().SetActive(tank && !isDiving);
  // Without a tank the gauge keeps its former property, but it has just been hidden.
  if (tank) _property_yangqiguan->SetTProperty(&tank->_val_oxgen);

  // This is decided only when updateUI runs, so the diving panel follows the player's head into or
  // out of the water at the next redraw, not at once.
  if (isDiving)
    UIManager::instance->ShowPanel(UIPanelIndex::DivingStatusPanel);
  else
    UIManager::instance->HidePanel(UIPanelIndex::DivingStatusPanel);
}

void ClockPanel::OnFrame() {
  ReadMoney();
  if (_thisMoney != _targetMoney || _thisPopularty != _targetPopularty) {
    // Large gaps close faster: 10000 missing moves by 100 in the first frame and by 99 in the
    // next. Below 600 the minimum of 5 takes over, so that the end doesn't crawl.
    const auto hundredth = static_cast<int>(std::abs(int64_t{_targetMoney} - _thisMoney) / 100);
    _thisMoney = Toward(_thisMoney, _targetMoney, std::max(5, hundredth));
    _thisPopularty = Toward(_thisPopularty, _targetPopularty, _changeValPreUpdate);
    ShowMoney();
  }
  ShowMails();
  // A talk lies over them, and would take what is meant for them.
  small_buttons->SetActive(!UIManager::instance->PanelWithKeys());
  CheckKeys();
}

void ClockPanel::CheckKeys() {
  const auto isDown = [](const char* axis) { return InputAxisManager::instance->GetAxis(axis, false); };
  if (Hero().LockPlayerInput()) {  // a talk or a panel lies over the buttons
    // The key that opens a panel closes it again.
    const Ref<UIPanel> front = UIManager::instance->PanelWithKeys();
    // Only the panel in front reacts, and only to its own key: with the map in front, "Map" closes
    // it and "Beg" does nothing.
    for (const auto& [id, axis] :
         {std::pair{UIPanelIndex::MainPropertyPanel, "Beg"}, {UIPanelIndex::MapPanel, "Map"}})
      if (front && front == UIManager::instance->GetPanel(id) && isDown(axis)) return front->Close();
    // The buttons must not be submitted by keys while something lies over them.
    return;
  }
  if (isDown("Beg")) _btn_beg->OnSubmit();
  const PlaceItemManager& placing = *PlaceItemManager::instance;  // "Mirror" has the same key as "Map"
  // While an item is being placed, the shared key is left to mirroring: the map button loses its
  // key picture and the press doesn't open the map.
  const bool mirrors = placing.IsPlayerIsPlacingItem() || placing.IsPlayerMovingItem() ||
                       PhoneTouchManager::instance->IsInPlaceItemMode();
  _map_key->SetActive(!mirrors);
  if (!mirrors && isDown("Map")) _btn_map->OnSubmit();
}

void ClockPanel::ReadMoney() {
  const Ref<PlayerController> player = Hero();
  // Without a player the last targets stay, so the display keeps its numbers.
  if (!player) return;
  _targetMoney = player->_player->_val_money.ThisValInt();
  _targetPopularty = player->_player->_val_popularty.ThisValInt();
}

void ClockPanel::ShowMoney() {
  txt_money->SetText(std::to_string(_thisMoney));
  txt_popularty->SetText(std::to_string(_thisPopularty));
}

void ClockPanel::ShowMails() {
  const int count = MailManager::instance->GetMailRedDotCount();
  // OnFrame asks in each frame, but the widgets are touched only on a change. The count starts at
  // -1, so even a first count of 0 is drawn and hides the red dot.
  if (count == _mailCount) return;
  _mailCount = count;
  _obj_mail_reddot->SetActive(count > 0);
  txt_reddot->SetText(std::to_string(count));
  if (const auto animator = _btn_mail->Host().Get<Animator>()) animator->SetBool("is_play", count > 0);
}

// Out of the scenery

void ClockPanel::onInvokeFlee() {
  const std::shared_ptr<AdManager> adverts = TotalGameManager::instance->TAdManager();
  // With day 20000 stored, the rescue costs an advert on day 20000 and is free again on 20001.
  // Without an AdManager it is free each time.
  if (!adverts || adverts->_flee_func_day_timestamp < Today())
    return Ask("卡住了吗？送你回镇口。", [adverts] {
      fleeFunc();
      // Stamped only after the player agrees, so declining doesn't use up the free rescue.
      if (adverts) adverts->_flee_func_day_timestamp = Today();
    });
  Ask("观看一次广告即可使用，是否要使用呢？", [adverts] {
    adverts->StartToPlayRewardVideoAd([](int status) {
      if (!InGameManager::instance) return;  // the game has ended meanwhile
      // Only a watched video earns the rescue; for any other status the message appears. The day's
      // stamp is left alone here.
      if (status == AdManager::kWatched) return fleeFunc();
      talk::Say("", "广告加载失败，请检查网络");
    });
  });
}

void ClockPanel::fleeFunc() {
  Hero().CheckAndDownVehicle();
  CommonUIUtils::PlayBlack(0.5f, 2, 0.5f);
  // The move waits until the black covers it. The player is fetched again inside the call instead
  // of being kept from before the wait.
  Sequence().Wait(0.6f).Call(&Hero(), [] {  // the screen is black now
    const Ref<PlayerController> player = Hero();
    player->CheckAndUnHoldItem();
    // The landmark supplies the scene as well as the position, so this also works from another
    // scene.
    const ScenePosPair gate = BaseSceneManager::instance->GetAILandMarkById("pai_fang")->SPP();
    BaseSceneManager::instance->DirectSetPawnSceneAndPos(player, gate.pos, gate.scene_id);
    // The walking target moves along, so that no target from before the jump is left over.
    player->SetTargetPos(player->Host().Position());
  });
}

void ClockPanel::Describe(Fields& fields) {
  UIPanel::Describe(fields);
  FIELDS(_btn_beg, _btn_mail, _btn_map, _map_key, _btn_option, _btn_save, _btn_cloud_save, _btn_flee,
         _btn_wufu, btn_switchIngamedebug, btn_money, btn_popularty, _property_energy, _property_full,
         _property_blood, _property_lung, _property_yangqiguan, txt_time, txt_day, txt_money, txt_popularty,
         txt_reddot, small_buttons, _obj_mail_reddot, _weatherObjList, _img_sun, _changeValPreUpdate);
  // This entry goes straight to the move, without the question, the advert or the day's stamp.
  fields.Call("fleeFunc", [] { fleeFunc(); });
}

}  // namespace seaside
