/*
 * Keeps one kind of seasonal object lying about the town and in the saves, under a campaign id
 * that the server names. A new game goes through Begin, a loaded one through Load and then Resume,
 * and both wait for the server before they place anything. If the ids are equal, the saved things
 * are put back; otherwise a fresh random set is hidden. _things holds what lies in the scenes and
 * _saved the list that still waits for the server, and Save writes both.
 */
#include "tasks/events/HiddenThings.h"

#include "core/Game.h"
#include "core/resources/ResourceManager.h"
#include "core/resources/ResourceTag.h"
#include "core/save/DataTranslateTool.h"
#include "core/save/LoadEach.h"
#include "engine/base/Lists.h"
#include "engine/base/Random.h"
#include "engine/time/Sequence.h"
#include "homes/festive/NewYearObjects.h"
#include "homes/festive/SeasonalObjects.h"
#include "platform/Platform.h"
#include "world/AILandMark.h"
#include "world/BaseSceneManager.h"
#include "world/GroundActiveSpace.h"

namespace seaside {

namespace {

constexpr int kMostThings = 200;  // a limit for the server's number
constexpr float kMostHeight = 4;  // above or below the ground that a thing is laid on

}  // namespace

// The last two strings are keys in the saves: if they change, older saves lose their eggs. The
// first template also stands in for a saved entry without a res_id, so the order matters.
HiddenThings::Kind HiddenThings::ChirstmasEggs() {
  return {"6a0c1d2e3f405162738495b1",
          {"scene_zhuzilin_chirstmas_egg", "pin_shui_jie_chirstmas_egg", "feng_tan_lu_chirstmas_egg",
           "li_hua_wan_chirstmas_egg"},
          {"chirstmas_egg_0", "chirstmas_egg_1", "chirstmas_egg_2", "chirstmas_egg_3", "chirstmas_egg_4",
           "chirstmas_egg_5", "chirstmas_egg_6", "chirstmas_egg_7", "chirstmas_egg_8",
           "chirstmas_egg_special_0", "chirstmas_egg_special_1"},
          "this_chirstmas_activity_id",
          "chirstmas_egg_list"};
}

// The record of a blessing holds no res_id, so Restore falls back on the single template here.
HiddenThings::Kind HiddenThings::Wufus() {
  return {"6a0c1d2e3f405162738495b2",
          {"quickmart_fu_range", "huangmenji_fu_range", "yico_fu_range", "shengxianshichang_fu_range",
           "como_fu_range", "atlas_fu_range", "chehang_fu_range", "como_ground_2_fu_range",
           "como_ground_3_fu_range", "mlr_fu_range", "lemit_fu_range", "zoviz_fu_range", "qinhang_fu_range",
           "litang_fu_range", "yiyuan_fu_range", "lifadian_fu_range"},
          {"wufu"},
          "this_wufu_activity_id",
          "wufu_list"};
}

// Calls done only after a successful answer with an id that isn't blank. Otherwise nothing
// happens, and a list that waits in _saved stays there for the next save. Both kinds read the same
// field names from their own records.
void HiddenThings::AskServer(std::function<void(const std::string&, int)> done) {
  Platform::instance().cloudObjects->Fetch(
      "special_event", _kind.campaignRecord, this, [done](const Answer<CloudObject>& answer) {
        const std::string campaign(Trim(answer.value.fields.Get("chirstmas_egg_id", "")));
        if (answer.Succeeded() && !campaign.empty()) done(campaign, answer.value.fields.Get("egg_count", 0));
      });
}

void HiddenThings::Begin(int count) {
  AskServer([this, count](const std::string& campaign, int) {
    if (_isLoaded) return;  // a save was loaded meanwhile
    _campaign = campaign;
    Hide(count);
  });
}

void HiddenThings::Load(const Json& section) {
  _isLoaded = true;
  _campaign = section.Get(_kind.campaignKey, "");
  // Anything but an array becomes an empty one, so Restore and Save can count on a list.
  _saved = section[_kind.listKey].IsArray() ? section[_kind.listKey] : Json::MakeArray();
}

void HiddenThings::Resume(std::function<void()> onNewCampaign) {
  // Clears what an earlier state of the game has left. Save would otherwise write those things
  // together with the list just loaded.
  Hide(0);
  const auto place = [this, onNewCampaign](const std::string& campaign, int count) {
    // Moved out before anything is placed. If the list stayed in _saved, the next save would hold
    // it as well as the things made from it.
    const Json saved = std::exchange(_saved, {});
    // The exchange returns the former id while it stores the new one. With a saved id of "a", the
    // answer "a" restores the list and "b" hides a new set.
    if (std::exchange(_campaign, campaign) == campaign) return Restore(saved);
    Hide(count);
    onNewCampaign();
  };
  Sequence().Wait(1).Call(this, [this, place] { AskServer(place); });
}

// A count of 0 or less only removes the present things, and 500 is cut to 200. Each thing draws
// its area anew, so several can share one.
void HiddenThings::Hide(int count) {
  for (const Ref<Object>& thing : std::exchange(_things, {}))
    if (thing) Resources().DestoryInstanceObj(thing);
  for (int i = 0; i < std::min(count, kMostThings); ++i) {
    const Ref<AILandMark> area = BaseSceneManager::instance->GetAILandMarkById(Random::OneOf(_kind.areas));
    const char* resourceId = Random::OneOf(_kind.resourceIds);
    // The position goes through Json because Put also takes the entries of saves.
    const ScenePosPair spot = area->Random_SPP();
    Put(resourceId, spot.scene_id, DataTranslateTool::VecToJson(spot.pos));
  }
}

void HiddenThings::Restore(const Json& list) {
  LoadEach(list.Items(), std::string(_kind.listKey) + ": one is left out", [this](const Json& entry) {
    Put(entry.Get("res_id", _kind.resourceIds.front()), entry.Get("scene_id", ""), entry["world_pos"]);
  });
}

bool HiddenThings::IsOne(const Object& thing) {
  return thing.Get<SII_ChirstmasEgg>() || thing.Get<SII_Wufu>();
}

// Throws before an object is made, so an entry with an unknown scene or template adds nothing to
// _things.
void HiddenThings::Put(std::string_view resourceId, std::string_view sceneId, const Json& position) {
  Vec3 spot = DataTranslateTool::JsonToVec(position);
  const Ref<BaseScene> scene = BaseSceneManager::instance->GetScene(sceneId);
  if (!scene || !Contains(_kind.resourceIds, resourceId))
    throw std::runtime_error(Format("no {0} can lie in {1}", {resourceId, sceneId}));
  const Ref<Object> thing = Resources().InstanceObj(resourceId, &scene->Host());
  if (!thing) return;
  Vec2 ground;
  Ref<GroundActiveSpace> space;
  // Only the height is taken from the ground. Where none is found within reach, the given position
  // stays as it is.
  if (scene->GetPosInGroundActiveSpace(spot, ground, space, kMostHeight)) spot.y = ground.y;
  thing->SetPosition(spot);
  _things.push_back(thing);
}

Json HiddenThings::RecordOf(Object& thing) const {
  Json record = Json::MakeObject();
  if (const Ref<SII_Wufu> wufu = thing.Get<SII_Wufu>())
    record["wufu_idx"] = wufu->ThisIdx();
  else
    record["res_id"] = thing.Get<ResourceTag>()->GetResId();
  // Relies on the thing still being a direct child of its scene's host, where Put has created it.
  record["scene_id"] = thing.Parent()->Get<BaseScene>()->GetUniqueId();
  record["world_pos"] = DataTranslateTool::VecToJson(thing.Position());
  return record;
}

void HiddenThings::Save(Json& section) const {
  // Without a campaign there is nothing that a later load could compare, so not even the things in
  // the scenes are written.
  if (_campaign.empty()) return;
  section[_kind.campaignKey] = _campaign;
  // Starts from the list that still waits, so saving out of season or before the server's answer
  // doesn't lose it.
  Json& list = section[_kind.listKey] = _saved.IsNull() ? Json::MakeArray() : _saved;
  for (const Ref<Object>& thing : _things)
    if (thing) list.Push(RecordOf(*thing));
}

}  // namespace seaside
