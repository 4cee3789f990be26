/*
 * Builds the effects of the skill tree, sells skills for red and green points, and turns
 * experience into those points. RegisterEffects fills a dictionary from skill id to effect, and
 * ReparseSkillData keeps just the configured skills that have an entry there, so it must run
 * second. UnlockSkill checks requirements and price, runs the effect and takes the points.
 * Experience::Add scales a gain and passes it to SetExp, which splits off whole points. Loading
 * restores points, ratios and skill ids, but runs none of the effects again except
 * RaiseInspiration.
 */
#include "player/growth/PeopleSkillDataManager.h"

#include "characters/Pawn.h"
#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/GameDataManager.h"
#include "core/InGameManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/TotalGameManager.h"
#include "core/save/DataTranslateTool.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/driver/ContentCheck.h"
#include "engine/scene/Fields.h"
#include "engine/scene/World.h"
#include "items/ItemMakeConfigManager.h"
#include "items/RecipeManager.h"
#include "minigames/Card.h"
#include "player/PlayerController.h"
#include "player/growth/InspirationTagManager.h"
#include "tables/CardConfig.h"
#include "tables/IdeaConfig.h"
#include "tables/RecipeConfig.h"
#include "ui/CommonUIUtils.h"
#include "ui/notices/RedDotManager.h"

#include <algorithm>
#include <set>

namespace seaside {

namespace {

REGISTER_COMPONENT(PeopleSkillDataManager);

// What skills are made of

using Effect = PeopleSkillDataManager::OnNewSkillUnlockedFunc;
using Value = ManProperty PlayerState::*;
constexpr Value kEnergy = &PlayerState::_val_energy, kLung = &PlayerState::_val_lung,
                kBlood = &PlayerState::_val_blood, kFull = &PlayerState::_val_full,
                kMood = &PlayerState::_val_mood, kNegotiation = &PlayerState::_val_negotiation;

// AddRatioChange ignores a key that the value already has, so skills with the same key don't add up.
Effect Ratio(Value value, const char* key, ManProperty::RatioChange change) {
  // The pointer `key` is captured, not its text. Keys and ids passed to these builders must
  // outlive the effects, as string literals do.
  return [=](PlayerState& player) { (player.*value).AddRatioChange(key, change); };
}
// The multiplier is captured by reference, because a copy would take the change and leave the real
// one as it was. It must outlive the effect: RegisterEffects passes ratios of the manager that
// also holds the effects.
Effect Raise(ManProperty& multiplier, const char* key, float share) {
  return [=, &multiplier](PlayerState&) { multiplier.AddRatioChange(key, {0, 0, share}); };
}
Effect Stamina(const char* key, float share) {
  return [=](PlayerState& player) {
    for (const Value value : {kEnergy, kLung}) (player.*value).AddRatioChange(key, {0, 0, share});
  };
}
// These ratios belong to the pawn, not to PlayerState, so the player's controller must own a pawn
// when the effect runs.
Effect Agility(const char* key, float speed, float jump) {
  return [=](PlayerState& player) {
    Pawn& body = *player.Controller()->OwnerPawn();
    body._val_speedRatio.AddRatioChange(key, {0, 0, speed});
    body._val_jumpRatio.AddRatioChange(key, {0, 0, jump});
  };
}
// Adds to the current numbers without a key, so skills add up and a second run would count twice;
// UnlockSkill prevents that by refusing a skill the player has. The three zhan_dou skills together
// give 0.3 + 0.3 + 0.4 = 1 to the attack ratio and 0 + 0.5 + 0.5 = 1 to the tool speed.
Effect Strength(float attack, float toolSpeed) {
  return [=](PlayerState& player) {
    Pawn& body = *player.Controller()->OwnerPawn();
    body.SetAttackRatio(body.AttackRatio() + attack);
    body.SetToolSpeed(body.ToolSpeed() + toolSpeed);
  };
}
Effect Eloquence(float gain, int moreActions) {
  return [=](PlayerState& player) {
    player.SetSenseVal(player.SenseVal() + 5);
    (player.*kNegotiation).AddRatioChange("kou_cai_0", {gain, 0, 0});
    player.SetTotalActiveCount(player.TotalActiveCount() + moreActions);
  };
}

// What skills teach, by kind and id, for the check of the content.
std::set<std::pair<std::string, std::string>> lessons;

// The lesson is noted when the effect is built, not when the skill is unlocked, so the content
// check also sees cards that no player has earned yet.
Effect NewCard(const char* id) {
  lessons.emplace("card", id);
  return [=](PlayerState& player) { player.AddPlayerCard(std::make_shared<Card>(id)); };
}
Effect Tag(const char* id) {
  lessons.emplace("idea", id);
  return [=](PlayerState&) {
    InGameManager::instance->InspirationTagMgr().AddInspirationTag(id, /*showMsg=*/true);
  };
}
Effect Recipe(const char* id) {
  lessons.emplace("recipe", id);
  return [=](PlayerState&) {
    TotalGameManager::instance->GameDataMgr().RecipeMgr().CheckAndAddNewLearnedRecipe(id);
  };
}
Effect Craft(const char* id) {
  lessons.emplace("plan", id);
  return [=](PlayerState&) {
    TotalGameManager::instance->GameDataMgr().ItemMakeConfigMgr().AddPlayerLearnItem(id);
  };
}
void OfferTags(PlayerState&) { InGameManager::instance->InspirationTagMgr().ShowGetRandomTag(); }

constexpr std::pair<const char*, float> kInspirationSkills[] = {{"ling_gan_0", 0.3f}, {"ling_gan_1", 0.4f}};

// No save holds this multiplier: it follows from the skills.
void RaiseInspiration(PlayerState&) {
  // Goes by the skills the player has instead of the one just unlocked, because ArchiveLoad calls
  // it too. Both callers must therefore update has_unlocked_skills first.
  for (const auto& [id, share] : kInspirationSkills)
    if (PeopleSkillDataManager::instance->CheckHasSkill(id))
      InGameManager::instance->InspirationTagMgr()._val_addRatio.AddRatioChange("ling_gan_0,", {0, 0, share});
}

// Init must come before the loops: it fills the skill list and, through RegisterEffects,
// `lessons`. A required skill that ReparseSkillData left out counts as missing here as well.
const ContentCheck skillsCheck("skills", [] {
  ItemMakeConfigManager plans;
  plans.ReparseItemMakeInfo({"crafting"});
  const Ref<Object> made = World::instance().Create("skills");
  const Ref<PeopleSkillDataManager> manager = made->Add<PeopleSkillDataManager>();
  manager->Init();
  for (const auto& skill : manager->GetAllSkillData())
    for (const std::string& needed : skill->need_skill_list)
      if (!manager->GetSkillData(needed)) Log::Error(skill->skill_id + ": there is no skill " + needed);
  made->DestroyNow();
  for (const auto& [kind, id] : lessons)
    if (kind == "card"     ? !CardConfig::GetData(id)
        : kind == "idea"   ? !IdeaConfig::GetData(id)
        : kind == "recipe" ? !RecipeConfig::GetData(id)
                           : !plans.GetItemMakeInfo(id))
      Log::Error("a skill teaches the " + kind + " \"" + id + "\", which is not there");
});

}  // namespace

void PeopleSkillDataManager::RegisterEffects() {
  const auto skill = [this](const char* id, std::vector<Effect> parts) {
    skillUnlockFuncDict[id] = [parts = std::move(parts)](PlayerState& player) {
      for (const Effect& part : parts) part(player);
    };
  };
  // clang-format off
  skill("qiang_jian_0", {Stamina("qiang_jian_0", 0.1f)});
  skill("qiang_jian_1", {Stamina("qiang_jian_1", 0.1f), NewCard("gan_neng_li"), Raise(_red.ratio, "qiang_jian_1", 0.2f)});
  skill("qiang_jian_2", {Stamina("qiang_jian_2", 0.2f), Raise(_red.ratio, "qiang_jian_1", 0.3f)});
  skill("qiang_jian_3", {Stamina("qiang_jian_3", 0.3f), NewCard("gan_neng_li")});
  skill("ti_xing_0", {Ratio(kBlood, "ti_xing_0", {0, 0, 0.1f}), Ratio(kFull, "ti_xing_0", {0, 0, 0.1f})});
  skill("ti_xing_1", {Ratio(kBlood, "ti_xing_1", {0, 0, 0.2f}), Ratio(kFull, "ti_xing_1", {0, 0.2f, 0.2f})});
  skill("ti_xing_2", {Ratio(kBlood, "ti_xing_2", {0, 0, 0.3f}), Ratio(kFull, "ti_xing_2", {0, 0.2f, 0.3f}),
                      NewCard("xin_kuan_ti_pang")});
  skill("jiao_jian_0", {Agility("jiao_jian_0", 0.1f, 0.1f)});
  skill("jiao_jian_1", {Agility("jiao_jian_1", 0.15f, 0.2f)});
  skill("jiao_jian_2", {Agility("jiao_jian_0", 0.25f, 0.25f)});
  skill("zhan_dou_0", {Strength(0.3f, 0)});
  skill("zhan_dou_1", {Strength(0.3f, 0.5f)});
  skill("zhan_dou_2", {Strength(0.4f, 0.5f), NewCard("bu_nu_zi_wei")});
  skill("xiu_xin_0", {Ratio(kMood, "xiu_xin_0", {0, -0.1f, 0.1f})});
  skill("xiu_xin_1", {Ratio(kMood, "xiu_xin_1", {0, -0.2f, 0.1f}), Raise(_green.ratio, "xiu_xin_1", 0.2f)});
  skill("xiu_xin_2", {Ratio(kMood, "xiu_xin_2", {0, -0.2f, 0.2f}), Ratio(kEnergy, "xiu_xin_2", {0.1f, 0, 0.2f}),
                      NewCard("huan_wei_si_kao"), Tag("hua_duo"), Raise(_green.ratio, "xiu_xin_1", 0.3f)});
  skill("xiu_xin_3", {Ratio(kMood, "xiu_xin_3", {0, -0.2f, 0.3f}), Ratio(kEnergy, "xiu_xin_3", {0, 0, 0.1f}),
                      NewCard("se_ji_shi_kong"), Tag("yue_liang")});
  skill("ling_gan_0", {RaiseInspiration, NewCard("ling_gan"), OfferTags});
  skill("ling_gan_1", {RaiseInspiration, NewCard("tou_nao_feng_bao"), Tag("tai_yang")});
  skill("kou_cai_0", {Eloquence(0.2f, 0), NewCard("du_xin_shu")});
  skill("kou_cai_1", {Eloquence(0.2f, 1)});
  skill("kou_cai_2", {Eloquence(0.3f, 1), NewCard("kou_ruo_xuan_he"), Tag("jiao_ji_hua")});
  skill("zuan_yan_0", {});  // without an effect of its own: other code calls CheckHasSkill
  skill("zuan_yan_1", {Tag("xiao_shuo")});
  skill("zuan_yan_2", {Tag("gang_bi"), NewCard("you_li_you_ju")});
  skill("peng_ren_0", {Recipe("huang_men_ji"), Recipe("huang_men_qie_zi")});
  skill("peng_ren_1", {Recipe("hui_guo_rou"), Recipe("dong_po_rou"), Tag("kao_ji")});
  skill("peng_ren_2", {Recipe("xi_hong_shi_dun_niu_nan"), Recipe("cong_bao_niu_rou"), Recipe("cong_shao_hai_shen"),
                       Tag("tie_guo")});
  skill("zhi_zuo_0", {Craft("san_cha_ji"), Craft("bu_chong_wang")});
  // An empty list still makes an entry, without which ReparseSkillData would drop the skill.
  skill("zhi_zuo_1", {});
  skill("zhi_zuo_2", {});
  skill("tian_ren_he_yi_0", {Ratio(kEnergy, "tian_ren_he_yi", {0, -0.5f, 0}), NewCard("tian_ren_he_yi"), Tag("tai_ji")});
  // clang-format on
}

void SkillData::Describe(Fields& fields) {
  fields("id", skill_id);
  fields("name", skill_name);
  FIELDS(need_skill_list, need_exp_list, desc);
}

void PeopleSkillDataManager::Init() {
  SingletonManager::Init();
  RegisterEffects();
  ReparseSkillData();
}

void PeopleSkillDataManager::ReparseSkillData() {
  skillDataList.clear();
  const Json config = GameDataAssetConfigFile::LoadTextAsset(skill_config);
  for (const Json& entry : config["skill_config"].Items()) {
    const auto skill = std::make_shared<SkillData>();
    FromJson(*skill, entry, nullptr, skill_config, Unknown::Report);
    // UnlockSkill relies on this test: it looks up the effect without checking and charges cost 0
    // in red and cost 1 in green. An entry with the need_exp_list [3] is left out with a warning.
    if (skillUnlockFuncDict.Has(skill->skill_id) && skill->need_exp_list.size() >= 2)
      skillDataList.push_back(skill);
    else
      Log::Warning("a skill needs an effect and two costs: " + skill->skill_id);
  }
}

std::shared_ptr<SkillData> PeopleSkillDataManager::GetSkillData(std::string_view id) const {
  for (const std::shared_ptr<SkillData>& skill : skillDataList)
    if (skill->skill_id == id) return skill;
  return nullptr;
}

bool PeopleSkillDataManager::CheckHasSkill(std::string_view skillId) const {
  return Contains(has_unlocked_skills, skillId);
}

bool PeopleSkillDataManager::HasAllSkills() const {
  return std::ranges::all_of(skillDataList,
                             [this](const auto& skill) { return CheckHasSkill(skill->skill_id); });
}

// An unknown id gives false, a known skill without requirements gives true.
bool PeopleSkillDataManager::CheckSkillPreSkill(std::string_view id) const {
  const std::shared_ptr<SkillData> skill = GetSkillData(id);
  return skill && std::ranges::all_of(skill->need_skill_list,
                                      [this](const std::string& needed) { return CheckHasSkill(needed); });
}

bool PeopleSkillDataManager::CheckCanUnlockSkill(std::string_view id) const {
  const std::shared_ptr<SkillData> skill = GetSkillData(id);
  // CheckSkillPreSkill comes first because it is false for an unknown id, which keeps the null
  // `skill` from being dereferenced.
  return CheckSkillPreSkill(id) && _red.count >= skill->Cost(0) && _green.count >= skill->Cost(1);
}

bool PeopleSkillDataManager::UnlockSkill(std::string_view id) {
  if (!CheckCanUnlockSkill(id) || CheckHasSkill(id)) return false;
  const std::shared_ptr<SkillData> skill = GetSkillData(id);
  // The id has to be listed before the effect runs, because RaiseInspiration looks for it with
  // CheckHasSkill.
  has_unlocked_skills.emplace_back(id);
  CommonUIUtils::AddQuickMsg(GText::GFormat("成功领悟了新的技能<color=yellow>{0}</color>",
                                            {GText::GetLocalizeText(skill->skill_name)}));
  skillUnlockFuncDict.At(id)(*Player());
  PlaySound("level_up");
  _red.count -= skill->Cost(0);
  _green.count -= skill->Cost(1);
  Send(MESSAGE_TYPE::PLAYER_SKILL_LEVEL_UP);
  return true;
}

// Half of the gain counts by default, times the maximum of `ratio`. With a maximum of 1.2, a gain
// of 50 adds 30, or 60 with excludeRatio, which drops setRatio but keeps the maximum.
void PeopleSkillDataManager::Experience::Add(float changeVal, bool excludeRatio) {
  SetExp(exp + changeVal * ratio.MaxVal() * (excludeRatio ? 1 : setRatio));
  Send(MESSAGE_TYPE::PLAYER_SKILL_ADD_EXP);
}

// Replaces the progress and moves whole units into `count`. With 100 a unit, 250 gives 2 points
// and leaves 50. A value below one unit is stored as it is, with no message.
void PeopleSkillDataManager::Experience::SetExp(float value) {
  exp = value;
  if (value < expPerUnit) return;
  const int points = Truncate(value / expPerUnit);
  exp = std::fmod(value, expPerUnit);
  // The sum is formed in double, where adding two ints can't overflow.
  count = Truncate(static_cast<double>(count) + points);
  CommonUIUtils::AddQuickMsg(GText::GFormat(gainMessage, {points}));
  PlaySound("level_up");
  if (!PeopleSkillDataManager::instance->HasAllSkills())
    InGameManager::instance->RedDotMgr().AddRedDot("skill_panel", 1);
}

// ArchiveLoad builds the same keys for exp, count and ratio from the colour names, so a key must
// change in both places.
Json PeopleSkillDataManager::ArchiveSave() {
  return Json::MakeObject({{"this_red_exp", _red.exp},
                           {"this_green_exp", _green.exp},
                           {"this_red_count", _red.count},
                           {"this_green_count", _green.count},
                           {"ratio_add_red_exp", _red.ratio.ToJson()},
                           {"ratio_add_green_exp", _green.ratio.ToJson()},
                           {"unlocked_skills", DataTranslateTool::StrListToJson(has_unlocked_skills)}});
}

// Writes exp and count directly instead of through SetExp, which would show messages, play sounds
// and add points. Absent numbers become 0.
void PeopleSkillDataManager::ArchiveLoad(const Json& json) {
  for (const auto& [kind, color] : {std::pair{&_red, "red"}, std::pair{&_green, "green"}}) {
    kind->exp = json.Get(Format("this_{0}_exp", {color}), 0.f);
    kind->count = json.Get(Format("this_{0}_count", {color}), 0);
    // A ratio that can't be read is logged and the load goes on, so the skills and the other
    // colour aren't lost with it.
    try {
      if (const Json& ratio = json[Format("ratio_add_{0}_exp", {color})]; ratio.Size() > 0)
        kind->ratio.FromJson(ratio);
    } catch (const std::exception& error) {
      Log::Warning(std::string("a saved rate of learning is left out: ") + error.what());
    }
  }
  DataTranslateTool::JsonToStrList(has_unlocked_skills, json["unlocked_skills"]);
  // Must follow the loading of has_unlocked_skills, which it reads.
  RaiseInspiration(*Player());
}

// The counts are given directly, but the exps just for reading: a direct write would skip SetExp
// and the points it makes. The two calls use the default halving, so 100 adds 50 while the ratio's
// maximum is 1.
void PeopleSkillDataManager::Describe(Fields& fields) {
  FIELDS(skill_config, has_unlocked_skills);
  fields("ThisRedCount", _red.count);
  fields("ThisGreenCount", _green.count);
  fields.Read("ThisRedExp", [this] { return _red.exp; });
  fields.Read("ThisGreenExp", [this] { return _green.exp; });
  fields.Call("AddRedExp", [this](const Json& amount) { AddRedExp(amount.AsFloat()); });
  fields.Call("AddGreenExp", [this](const Json& amount) { AddGreenExp(amount.AsFloat()); });
}

}  // namespace seaside
