/*
 * Sells the player a ride to a place chosen on the map. Choosing a cell updates the texts and the
 * button; the button leads to Ask, an accepted fare to Go, and after a fade and a timed piece of
 * work Arrive moves the player. Destination is the gate they share: the button, Ask and Go consult
 * it, so none of them proceeds without a valid choice or during a ride.
 */
#include "ui/panels/TaxiPanel.h"

#include "characters/state/PlayerState.h"
#include "core/CommonOption.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/time/DurationEffectManager.h"
#include "dialog/Talk.h"
#include "engine/base/Numbers.h"
#include "engine/scene/Fields.h"
#include "engine/time/Sequence.h"
#include "engine/ui/Rect.h"
#include "player/PlayerController.h"
#include "tables/LandmarkConfig.h"
#include "ui/CommonUIUtils.h"
#include "ui/cells/MapItemCell.h"
#include "ui/cells/MapTag.h"
#include "ui/widgets/GButton.h"
#include "world/BaseSceneManager.h"
#include "world/SceneLandMark.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(TaxiPanel);

constexpr const char* kTaxiSpeaker = "Zoviz出租车";
constexpr float kRideFade = 1.5f, kRideFadeBack = 2;  // seconds
constexpr int kTrip = 600;                            // seconds of the game

std::string NameOf(const std::string& id) {
  const LandmarkConfig* landmark = LandmarkConfig::GetData(id);
  // An id without a landmark row is shown as it is.
  return landmark ? GText::GetLocalizeText(landmark->Name) : id;
}

Vec2 TagPlace(const Ref<MapTag>& tag) { return Rect::Of(tag->Host())->AnchoredPosition(); }

}  // namespace

void TaxiPanel::Init() {
  MapPanel::Init();
  btn_go->onClick.Add(this, [this] { Ask(); });
}

MapPanel::MapItems TaxiPanel::MakeMovingItems() const {
  return {MakeItem("me", MapItemType::ME_, "我的位置", "")};
}

void TaxiPanel::SetTSelectMapItemCell(Ref<MapItemCell> cell) {
  MapPanel::SetTSelectMapItemCell(cell);
  // Comes before the null check, so that clearing the choice also disables the button.
  btn_go->SetUsable(Destination() != nullptr);
  if (!cell) return;
  const MapItemData& item = *cell->TMapItemData();
  const bool isHere = item._mapItemType == MapItemType::ME_;
  txt_destination->SetText(isHere ? GText::GetLocalizeText("要去哪里？")
                                  : GText::GFormat("当前选择目的地：{0}", {NameOf(item._mapItemId)}));
  txt_price->SetText(isHere ? "" : GText::GFormat("费用：{0}", {getPrice(item)}));
}

int TaxiPanel::getPrice(const MapItemData& item) const {
  if (item._mapItemType == MapItemType::ME_ || !item.TMapTag()) return 0;
  const float way = Length(TagPlace(item.TMapTag()) - TagPlace(_mapItem_Me->TMapTag()));
  constexpr float kNear = 100, kFar = 800;  // on the map
  constexpr float kLeast = 10, kMost = 60;
  // A way of 450 gives (450 - 100) / 700 = 0.5, so 0.5 * 50 + 10 = 35. Up to 100 the fare stays at
  // 10, from 800 on at 60; fractions are dropped.
  return static_cast<int>(Clamp01((way - kNear) / (kFar - kNear)) * (kMost - kLeast) + kLeast);
}

std::shared_ptr<MapItemData> TaxiPanel::Destination() const {
  // During a ride there is no destination, which prevents paying for a second one.
  if (!TSelectMapItemCell() || _isDriving) return nullptr;
  const std::shared_ptr<MapItemData> item = TSelectMapItemCell()->TMapItemData();
  return item->_mapItemType == MapItemType::ME_ || !item->TMapTag() ? nullptr : item;
}

void TaxiPanel::Ask() {
  const std::shared_ptr<MapItemData> item = Destination();
  if (!item) return;
  talk::Say(kTaxiSpeaker,
            GText::GFormat("确定要前往{0}吗？需要花费{1}", {NameOf(item->_mapItemId), getPrice(*item)}),
            {Costly({"确定", While(this, [this] { Go(); })}), {"返回", nullptr}});
}

void TaxiPanel::Go() {
  // Looked up again, as the choice may have changed or a ride begun since the question was put.
  const std::shared_ptr<MapItemData> item = Destination();
  if (!item) return;
  const int price = getPrice(*item);
  // StopOf can throw, so it runs before any money is taken and before _isDriving is set.
  const ScenePosPair stop = StopOf(*item->TMapTag());
  PlayerState& player = *Player();
  if (player._val_money.ThisValInt() < price) return CommonUIUtils::AddQuickMsg("您的钱不够哦");
  player.ChangeMoney(static_cast<float>(-price));
  _isDriving = true;
  CommonUIUtils::PlayBlackIn(kRideFade);
  // The wait is as long as the fade, so the ride's time starts once the screen should be black.
  // The stop is copied into the callbacks; choosing another cell meanwhile doesn't redirect the
  // ride.
  Sequence().Wait(kRideFade).Call(this, [this, stop] {
    InGameManager::instance->DurationEffectMgr().BeginNewWork(kTrip, [panel = Ref<TaxiPanel>(this), stop] {
      if (panel) panel->Arrive(stop);
    });
  });
}

void TaxiPanel::Arrive(const ScenePosPair& stop) {
  _isDriving = false;
  Hero().CheckAndDownVehicle();
  BaseSceneManager::instance->DirectSetPawnSceneAndPos(&Hero(), stop.pos, stop.scene_id);
  Close();
  talk::Say(kTaxiSpeaker, "感谢使用Zoviz出租车，期待您的再次光临。");
  CommonUIUtils::PlayBlackOut(kRideFadeBack);
  // Replaces a target from before the ride with the place of arrival.
  Hero().SetTargetPos(Hero().Host().Position());
}

ScenePosPair TaxiPanel::StopOf(const MapTag& tag) {
  if (!tag.ScenePos().scene_id.empty()) return tag.ScenePos();
  // A tag without a scene of its own is matched by id against the record points of the scenes; the
  // first match wins.
  for (const Ref<BaseScene>& scene : BaseSceneManager::instance->AllSceneList())
    for (const Ref<MapSceneRecordCell>& point : scene->Host().AllBelow<MapSceneRecordCell>())
      if (point->RecordId() == tag.MapTagId()) return {scene->SceneId(), point->Host().Position()};
  throw std::runtime_error("no taxi stops at " + tag.MapTagId());
}

void TaxiPanel::Describe(Fields& fields) {
  MapPanel::Describe(fields);
  FIELDS(txt_destination, txt_price, btn_go);
}

}  // namespace seaside
