/*
 * Offers shortcuts for testing: a table of console commands that hand out items, change the
 * player, the clock and relationships, or reach the cloud, and a component whose functions are
 * called by name on an object. Many commands reach the game through Game, Hero, Player, Clock and
 * The, which throw when no game is running, while some check IsInGame first and leave a message
 * instead. Items take one path: AddInStacks splits an amount, AddItem sets one star, and
 * AddItemWithStar checks the number and gives the stack to the player.
 */
#include "devtools/TestScript.h"

#include "characters/PawnManager.h"
#include "core/ConfigManager.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/GlobalDefinition.h"
#include "core/InGameManager.h"
#include "core/TotalGameManager.h"
#include "core/resources/ResourceManager.h"
#include "core/time/G_Time.h"
#include "dialog/ShowSystem.h"
#include "economy/shops/WeeklySales.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/draw/Drawable.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Screen.h"
#include "engine/driver/Command.h"
#include "engine/scene/Fields.h"
#include "engine/scene/World.h"
#include "engine/time/Time.h"
#include "farm/animals/FishContainer.h"
#include "homes/HouseState.h"
#include "homes/furniture/SII_Bed.h"
#include "homes/furniture/SII_CapeVilla.h"
#include "items/bags/BegItem.h"
#include "minigames/Card.h"
#include "platform/Platform.h"
#include "player/growth/PeopleSkillDataManager.h"
#include "social/SocialManager.h"
#include "social/mail/MailManager.h"
#include "tables/ItemConfig.h"
#include "tables/SurpriseBoxConfig.h"
#include "tasks/PlayerTaskManager.h"
#include "tasks/TownTaskManager.h"
#include "tasks/events/MidAutumnEvent.h"
#include "tasks/quests/HouseTasks.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "world/BaseSceneManager.h"
#include "world/sky/WeatherManager.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(TestScript);

using Text = const std::string&;

// Ids that AddPlayerAllCloth puts into an inventory. They mix several styles of spelling and are
// compared as they stand, so copy an id exactly when adding one.
const std::vector<std::string> _man_cloth_list = {"bai_tang_zhuang",
                                                  "hei_hong_cen_shan",
                                                  "a_qiang_niu_zai_wai_tao",
                                                  "tshirt_xiaomao",
                                                  "yin_chang_tiao_er_huan",
                                                  "bei_bei_mao_hei",
                                                  "bei_lei_mao_hong",
                                                  "bei_lei_mao_zong",
                                                  "bei_lei_mao_hei",
                                                  "fen_se_kuan_li_mao",
                                                  "he_se_zhe_yang_mao",
                                                  "lan_se_hei_bai_hua_wen_li_mao",
                                                  "yuan_cao_mao",
                                                  "zong_fen_se_kuan_mao",
                                                  "hei_bei_lei_mao",
                                                  "ke_ai_long_yan_jing",
                                                  "meng_long_mo_jing",
                                                  "dovr_vest_black",
                                                  "selwa_grown",
                                                  "selwa_boots",
                                                  "dovr_vest_red",
                                                  "dovr_pants",
                                                  "diamond_glasses",
                                                  "boots_red",
                                                  "boots_white",
                                                  "boots_black",
                                                  "boots_brown",
                                                  "knitted_sweater_blue",
                                                  "knitted_sweater_red",
                                                  "plaid_sweater_pink",
                                                  "plaid_sweater_brown",
                                                  "blue_striped_shirt",
                                                  "shenian_dagua_red",
                                                  "shenian_dagua_black",
                                                  "shenian_xiake_shangyi_red",
                                                  "shenian_xiake_shangyi_black",
                                                  "shenian_xiake_shangyi_white",
                                                  "shenian_xiake_qun_black",
                                                  "shenian_xiake_qun_red",
                                                  "xiao_li_mao_red",
                                                  "xiao_li_mao_purple",
                                                  "xiao_li_mao_black",
                                                  "xiao_li_mao_white",
                                                  "CoastalStripeTee",
                                                  "GoldenSandShorts",
                                                  "ShallowBayTank",
                                                  "CoconutCreamSkirt",
                                                  "SailAwayShirt",
                                                  "BlueReefClip",
                                                  "SeaWhisperBucketHat",
                                                  "SunDuneBucketHat",
                                                  "wave_rock_man_jacket",
                                                  "wave_rock_man_hair",
                                                  "wave_rock_man_necklace",
                                                  "wave_rock_man_shoes",
                                                  "wave_rock_man_pants",
                                                  "wave_rock_man_hat",
                                                  "sea_breeze_rim_man_jacket",
                                                  "sea_breeze_rim_man_hair",
                                                  "sea_breeze_rim_man_necklace",
                                                  "sea_breeze_rim_man_shoes",
                                                  "sea_breeze_rim_man_pants",
                                                  "sea_breeze_rim_man_hat",
                                                  "xygt_cloth",
                                                  "xygt_hat",
                                                  "xygt_ear",
                                                  "xygt_face",
                                                  "xygt_pants",
                                                  "xygt_shoes",
                                                  "xygt_hair"};
// AddFlowerpotItems counts this list for its report, but the description of add_flowerpot_items
// has the 8 written out, so change both together.
const std::vector<std::string> kFlowerpots = {"mu_zhi_hua_pen",           "da_xing_mu_zhi_hua_pen",
                                              "shen_lan_se_hua_pen",      "jian_bian_hua_pen_hong",
                                              "jian_bian_hua_pen_huang",  "jian_bian_hua_pen_lan",
                                              "lan_se_dian_dian_hua_pen", "lan_se_wang_zhuang_hua_pen"};
// Seeds of each kind, split into stacks by AddInStacks. The description of add_flowerpot_items
// repeats the 50.
constexpr int kSeeds = 50;

// The managers alone aren't enough: there must be a main controller too. PawnManager::instance is
// tested before it is used, so the order matters.
bool IsInGame() {
  return InGameManager::instance && PawnManager::instance && PawnManager::instance->MainController();
}

InGameManager& Game() {
  // Throws instead of returning null, so callers can chain calls on the result without a check of
  // their own.
  if (!IsInGame()) throw std::runtime_error("no game is running");
  return *InGameManager::instance;
}

// These two report it if no game is running.
PlayerController& Hero() {
  // Called for its check alone; the throw comes before the lookup that needs a running game.
  Game();
  // The qualified name is needed: plain Hero() would find this very function and call itself
  // without end. Player and Clock do the same.
  return seaside::Hero();
}
Ref<PlayerState> Player() {
  Game();
  return seaside::Player();
}
G_Time& Clock() {
  Game();
  return seaside::Clock();
}

// Returns a manager of the running game.
template <class Manager>
Manager& The() {
  // Checks the game, not the manager itself, so use it for managers that exist whenever a game
  // runs.
  Game();
  return *Manager::instance;
}

// Both limits are allowed, so Within(6, 0, 6) returns 6 and Within(7, 0, 6) throws. Returning the
// value lets it stand inside an expression, as in set_week_day: going from week day 5 to 2 gives
// (2 - 5 + 7) % 7 = 4 days ahead, and asking for the same day gives 0.
int Within(int value, int least, int most) {
  if (value < least || value > most) throw std::runtime_error(Format("expected {0} to {1}", {least, most}));
  return value;
}

void Report(Text summary) {
  Log::Info(summary);
  CommonUIUtils::AddQuickMsg(summary, 4);
}

// ---- Items

void AddItemWithStar(Text id, int number, int stars) {
  const auto stack = std::make_shared<BegItem>(id, Player());
  // Throws for 0, for negative numbers and above 999999, before anything reaches the player.
  stack->number = Within(number, 1, 999999);
  stack->_starLevel = stars;
  CommonUIUtils::AddItemToPlayer(stack);
}

// One star is what an item gets unless add_item_withstar asks for another number.
void AddItem(Text id, int number) { AddItemWithStar(id, number, 1); }

// Hands out an amount in stacks no larger than the item's FoldNum: 120 with a limit of 50 become
// 50, 50 and 20. Zero or less hands out nothing, where AddItem would throw.
void AddInStacks(Text id, int number) {
  // At least 1, because with a limit of 0 the loop would never bring number down.
  const int limit = std::max(ItemConfig::GetData(id)->FoldNum, 1);
  for (; number > 0; number -= limit) AddItem(id, std::min(number, limit));
}

void AddVillaMaterials() {
  // Warns here rather than through Game(), so that the log tells what to do first.
  if (!IsInGame()) return Log::Warning("请先进入游戏并加载角色，再领取别墅修复材料。");
  // Inactive villas count too, so the command works while the villa is switched off. Only the
  // first one found supplies the list.
  const auto villas = The<BaseSceneManager>().Host().AllBelow<SII_CapeVilla>(Inactive::Include);
  if (villas.empty()) return Log::Warning("未找到海角别墅，请先加载包含梨花湾海角的地图。");
  for (const ItemNumberPair& material : villas.front()->RepairMaterials())
    AddInStacks(material.item_id, material.numeber);
  Report("已发放一套别墅修复材料，背包放不下的部分已放在脚边。");
}

void AddFlowerpotItems() {
  if (!IsInGame()) return Log::Warning("请先进入游戏并加载角色，再领取花盆种植测试道具。");
  for (Text id : kFlowerpots) AddItem(id, 1);
  int kinds = 0;
  for (Text id : ItemConfig::GetKeys()) {
    // Both tests have to hold: the prefix alone could match an item of another type, and the type
    // alone a seed whose id is built differently.
    if (!id.starts_with("seed_") || ItemConfig::GetData(id)->ItemType != BegItemType::SEED_) continue;
    // With a FoldNum of 20 the 50 seeds arrive as 20, 20 and 10.
    AddInStacks(id, kSeeds);
    ++kinds;
  }
  Report(Format("已发放{0}种花盆各1个、{1}种种子各{2}颗，背包放不下的部分已放在脚边。",
                {static_cast<int>(kFlowerpots.size()), kinds, kSeeds}));
}

void AddMidAutumnItems() {
  if (!IsInGame()) return CommonUIUtils::AddQuickMsg("请先进入游戏并加载角色。", 3);
  const std::vector<std::string> ids = MidAutumnEvent::GetAllItemIds();
  int tokens = 0;
  for (Text id : ids) {
    const bool isToken = id == MidAutumnEvent::Settings().token_id;
    // A token with a FoldNum of 99 comes as one stack of 99, and one with a limit of 0 or less as
    // 999. All other items come once. If no id is the token, tokens stays 0 in the report.
    if (const int limit = ItemConfig::GetData(id)->FoldNum; isToken) tokens = limit >= 1 ? limit : 999;
    AddItem(id, isToken ? tokens : 1);
  }
  Report(Format("已发放全部中秋节道具，共 {0} 种（桂月签 ×{1}，不消耗任何材料）。",
                {static_cast<int>(ids.size()), tokens}));
}

void AddPlayerAllCloth(Text nameId) {
  // Outside a game man is null, so the next line covers that case together with a name that yields
  // nobody. Both end quietly, as does a person whose Gender() is zero or false.
  const Ref<PlayerState> man = IsInGame() ? PawnManager::instance->GetPlayerByPeopleNameId(nameId) : nullptr;
  if (!man || !man->Gender()) return;
  // Adds only what is missing, so a second run changes nothing.
  for (Text id : _man_cloth_list)
    if (!Contains(man->inventory, id)) man->inventory.push_back(id);
}

// ---- People

void SetIsLover(Text nameId, bool isLover) {
  // The bond is kept as two records, one for each direction, and both get the same value. A
  // direction without a record is skipped; none is created here.
  const SocialManager& social = Game().SocialMgr();
  Text me = Player()->PlayerNameId();
  for (const auto& fetter : {social.GetPlayerFetter(me, nameId), social.GetPlayerFetter(nameId, me)})
    if (fetter) fetter->_is_lover = isLover;
}
void SetLover(Text nameId) { SetIsLover(nameId, true); }
void UnSetLover(Text nameId) { SetIsLover(nameId, false); }

void UnsetLoverAll() {
  // Goes through everybody in the game instead of looking for the lovers first; people without a
  // record are skipped by SetIsLover.
  for (const Ref<PlayerState>& person : The<PawnManager>().AllPawns()) UnSetLover(person->PlayerNameId());
}

void TestSleepTogether() { SII_Bed::SleepHere(); }

void AddHouse(Text id) {
  // Checked first, so that a mistyped id leaves no task for a house that doesn't exist.
  if (!The<BaseSceneManager>().GetHouse(id)) throw std::runtime_error("there is no house \"" + id + "\"");
  PlayerTaskManager::OfPlayer()->AddTask(std::make_shared<HouseOwnerTask>("house_own", id));
}

// ---- Mail, services and pictures

void SendAllTestMails() {
  if (!IsInGame()) return Log::Warning("请先进入游戏并加载角色，再发送测试邮件。");
  MailManager& mail = *MailManager::instance;
  // The entries are functions that supply a mail, and they are called anew on each run.
  for (const auto& make : mail._guangGaoMailFuncList) mail.AddMailToPlayer(make());
  mail.MLRWeeklySupply().SendNewStockMail();
  mail.BalingWeeklySale().StartTestSale();
  // The 2 stands for the two calls above, for the new stock and the test sale: five mails from the
  // list are reported as 7.
  Report(Format("已发送测试邮件，共{0}封（广告礼品、M.L.R上新及八棱特卖），八棱特卖测试已开启。",
                {static_cast<int>(mail._guangGaoMailFuncList.size()) + 2}));
}

// Doesn't ask for a running game, as it takes what it needs from Platform and TotalGameManager.
void TestCloud() {
  Platform& platform = Platform::instance();
  CloudObject settings{platform.gameStaticId};
  settings.fields["game_version"] = TotalGameManager::instance->VersionId();
  // Success stays quiet; only a failure is logged, as a warning.
  platform.cloudObjects->Store("game_static", settings, {}, [](const Answer<Nothing>& answer) {
    if (!answer.Succeeded()) Log::Warning(answer.error);
  });
}

// Writes one log line for each save, so an empty list logs nothing at all, which is not an error.
void GetCloudSave() {
  Platform::instance().store->ListSaves({}, [](const Answer<std::vector<CloudSave>>& answer) {
    if (!answer.Succeeded()) return Log::Error(answer.error);
    for (const CloudSave& save : answer.value) Log::Info("Get Cloud Save: " + save.name + " " + save.summary);
  });
}

void CheckSprite() {
  for (Text id : SurpriseBoxConfig::GetKeys()) {
    const ItemConfig& item = *ItemConfig::GetData(id);
    // Logged before the picture is looked up, so that the last line of this kind names the item at
    // which a lookup failed.
    Log::Info("CHECK SPRITE : " + id + " " + item.textName);
    Log::Info("SPRITE : " + item.Sprite()->id);
  }
}

// clang-format off
const ConsoleCommand scriptCommands[] = {
    {"visual_show", "visual show panel", {"panelId"}, [](Text id) { The<UIManager>().VisualShowPanel(id); }},
    {"visual_hide", "visual hide panel", {"panelId"}, [](Text id) { The<UIManager>().VisualHidePanel(id); }},
    {"visual_hide_main_screen_panels", "visual hide main screen panels", {}, [] { The<UIManager>().VisualHideAllMainScreenPanels(); }},
    {"visual_show_main_screen_panels", "visual show main screen panels", {}, [] { The<UIManager>().VisualShowAllMainScreenPanels(); }},

    {"add_item", "want item", {"itemid", "number"}, AddItem},  // sic
    {"add_item_withstar", "want item", {"itemid", "number", "star_level"}, AddItemWithStar},
    {"add_villa_materials", "获取一套海滩别墅修复材料，背包放不下的部分掉在脚边", {}, AddVillaMaterials},
    {"add_flowerpot_items", "获取全部8种花盆各1个及多种作物、花卉种子各50颗，背包放不下的部分掉在脚边", {}, AddFlowerpotItems},
    {"add_midautumn_items", "获取全部中秋节主题道具（服饰/头饰/发型/美发卡/家具/载具/桂月签）", {}, AddMidAutumnItems},
    {"add_player_all_cloth", "add player all cloth", {"playerNameId"}, AddPlayerAllCloth},

    {"set_energy", "set energy", {"val"}, [](int value) { Player()->_val_energy.SetThisVal(value); }},
    {"set_full", "set full", {"val"}, [](int value) { Player()->_val_full.SetThisVal(value); }},
    {"add_money", "add money", {"val"}, [](int value) { Player()->ChangeMoney(value, /*has_tax=*/true); }},
    {"add_popularty", "add popularty", {"val"}, [](int value) { Player()->ChangePopularty(value); }},
    {"add_book_process", "add book process", {"book_id", "val"}, [](Text id, float work) { Player()->AddBookWorkLoad(id, work); }},
    {"add_card", "add card", {"card_id"}, [](Text id) { Player()->AddPlayerCard(std::make_shared<Card>(id)); }},
    {"set_second_state", "set second state", {"spstate"}, [](SecondPawnState state) { Hero().SetSecondPState(state); }},
    {"add_skill_exp_red", "add skill exp red", {"exp"}, [](float exp) { The<PeopleSkillDataManager>().AddRedExp(exp); }},
    {"add_skill_exp_green", "add skill exp green", {"exp"}, [](float exp) { The<PeopleSkillDataManager>().AddGreenExp(exp); }},
    {"add_house", "add house", {"house_id"}, AddHouse},
    {"create_task", "create task", {"task_id"}, [](Text id) { Hero().Host().Get<PlayerTaskManager>()->AddTask(id); }},

    {"set_time", "set time", {"val"}, [](int hour) { Clock().SetHour(Within(hour, 0, 240)); }},
    {"set_month", "set month", {"val"}, [](int month) { Clock().SetMonth(Within(month, 0, 11)); }},
    {"set_week_day", "set week day", {"val"}, [](int day) { Clock().SetDay(Clock().Day() + (Within(day, 0, 6) - Clock().WeekDay() + 7) % 7); }},
    {"set_weather", "set weather", {"weatherType"}, [](int kind) { Game().WeatherMgr().SetTWeather(WeatherType(Within(kind, 0, 3))); }},
    {"enter_midautumn", "开启中秋活动（手游直接开关，不依赖游戏内月份）", {}, [] { MidAutumnEvent::SetSeasonActive(/*active=*/true, /*showMessage=*/true); }},
    {"exit_midautumn", "关闭中秋活动", {}, [] { MidAutumnEvent::SetSeasonActive(/*active=*/false, /*showMessage=*/true); }},
    {"play_show", "play show", {"showId"}, [](Text id) { The<ShowSystem>().BeginShow(id); }},  // sic
    {"regenerate_diving_task", "regenerate diving task", {}, [] { Game().TTownTaskManager().RegenerateDivingTaskInfo(); }},

    {"add_people_friend", "add people friend", {"player_0", "player_1", "val"}, [](Text a, Text b, int value) { Game().SocialMgr().AddFriendly(a, b, value, /*showMsg=*/true); }},
    {"set_lover", "set lover", {"playerNameId"}, SetLover},
    {"unset_lover", "unset lover", {"playerNameId"}, UnSetLover},
    {"force_set_lover", "force set lover", {"to_player_id"}, SetLover},
    {"force_unset_lover", "force unset lover", {"to_player_id"}, UnSetLover},
    {"unset_lover_all", "unset lover all", {}, UnsetLoverAll},
    {"test_sleep_together", "test sleep together", {}, TestSleepTogether},

    {"send_all_test_mails", "发送全部广告礼品、M.L.R上新及八棱特卖邮件，并开启八棱特卖测试", {}, SendAllTestMails},
    {"update_gameversion_to_cloud", "update game version to cloud", {}, TestCloud},
    {"get_cloud_save", "get cloud save", {}, GetCloudSave},
    {"check_has_sprite", "check has sprite", {}, CheckSprite},
    {"set_speed", "set speed", {"scale"}, [](float scale) { Time::instance().SetScale(10 * Clamp01(scale / 10)); }},
    {"change_screen", "change scene", {"width", "height", "iswindow"}, [](int width, int height, bool isWindow) {
       // Both sizes are checked before SetWindow runs, so a wrong number leaves the window as it
       // is. The vsync setting comes from the player's configuration, so the command keeps it.
       Screen::instance().SetWindow(Within(width, 320, 7680), Within(height, 180, 4320), isWindow,
                                    ConfigManager::instance->PlayerConfig()._is_vsync);
     }},
};
// clang-format on

}  // namespace

// Besides the two lists, which are given as fields, it offers functions to call by name. Most of
// the lambdas hold this, so they are valid only as long as the component lives.
void TestScript::Describe(Fields& fields) {
  FIELDS(_allAudios, _allFarSight);
  fields.Call("LogPostion", [this] { Log::Info(detail::Write(Host().Position()).Write()); });
  fields.Call("AddRightDownPop", [] { CommonUIUtils::AddRightDownPop("Title", "Content"); });
  // Replaces the list, so a second call leaves no old entries behind.
  fields.Call("GetAllAudios", [this] { _allAudios = Host().AllBelow<AudioSource>(); });
  // Searches the whole world, unlike GetAllAudios, which stays below this object.
  fields.Call("getAllFishContainer", [this] { _allFarSight = World::instance().All<FishContainer>(); });
  // Read turns the JSON path into a reference, with this object passed along for the lookup, and
  // ChangeAllMats then gets both the object and the light.
  fields.Call("ChangeAllChildsMat", [this](const Json& path) {
    Ref<SceneLight> light;
    detail::Read(light, path, &Host());
    GlobalDefinition::ChangeAllMats(Host(), light);
  });
}

}  // namespace seaside
