/*
 * Hands out what a finished book gives. Reward chooses by type: fiction and music only close with
 * a line, a recipe book teaches its dish and a blueprint teaches one plan. Books of the remaining
 * type are looked up by id, and either offer a choice of cards or teach several plans. Two
 * constant tables hold those ids, and PlansOf and CardsOf let other code read them without giving
 * a reward.
 */
#include "items/use/BookReadFinishFuncGroup.h"

#include "core/GText.h"
#include "core/Game.h"
#include "core/GameDataManager.h"
#include "core/TotalGameManager.h"
#include "dialog/Talk.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "items/ItemMakeConfigManager.h"
#include "items/RecipeManager.h"
#include "items/use/BookDataManager.h"
#include "minigames/Card.h"
#include "player/growth/PeopleSkillDataManager.h"
#include "tables/CardConfig.h"
#include "tables/EventConfig.h"
#include "ui/CommonUIUtils.h"

#include <map>

namespace seaside {

namespace {

using Ids = BookReadFinishFuncGroup::Ids;
using IdsOfBooks = std::map<std::string_view, Ids>;

// The keys are views of string literals, which last as long as the program. A key built from a
// temporary string would be left dangling.
const IdsOfBooks kPlans = {
    {"bp_seikou_tool", {"seikou_axe", "seikou_pickaxe", "seikou_sickle", "seikou_trident", "seikou_bident"}},
    {"bp_sapphire_tool", {"sapphire_axe", "sapphire_pickaxe", "sapphire_sickle", "sapphire_bident"}},
    {"bp_ruby_tool", {"ruby_axe", "ruby_pickaxe", "ruby_sickle", "ruby_bident"}},
    {"bp_coral_tool",
     {"red_coral_necklace", "blue_coral_necklace", "purple_coral_necklace", "yellow_coral_necklace"}},
    {"bp_Branch_Coral",
     {"Branch_Coral_Yellow", "Branch_Coral_Blue", "Branch_Coral_White", "Branch_Coral_Red"}},
    {"bp_Spine_Rock_Cluster",
     {"Spine_Rock_Cluster_White", "Spine_Rock_Cluster_Blue", "Spine_Rock_Cluster_Red"}},
    {"bp_Riverbed_Pebble", {"Riverbed_Pebble"}},
    {"bp_Gulu_Bubbler", {"Gulu_Bubbler_Red", "Gulu_Bubbler_Blue", "Gulu_Bubbler_Yellow"}}};

// An entry added here works without further code: RewardById finds it and offers cards with the
// general text. Pools may differ in size, since OfferCards copes with short ones.
const IdsOfBooks kCardPools = {
    {"tanpan_red_0", {"zui_pao", "hu_you", "kou_ruo_xuan_he", "kou_tu_fen_fang", "gang", "blah"}},
    {"tanpan_red_1",
     {"chao_neng_li", "gan_neng_li", "you_pian", "yi_zhen_jian_xue", "die_die_bu_xiu", "blah"}},
    {"tanpan_red_2",
     {"yu_chu_jing_ren", "bei_shui_yi_bian", "bu_nu_zi_wei", "you_li_you_ju", "hun_shen_xie_shu", "blah"}},
    {"tanpan_red_3",
     {"yu_bian_yu_yong", "zhi_ji_xin_ling", "hou_ji_bo_fa", "hu_yan_luan_yu", "jie_li_yi_bian"}},
    {"tanpan_red_4", {"zhi_ji_xin_ling", "hou_ji_bo_fa", "xiong_you_cheng_zhu", "sheng_dong_ji_xi"}},
    {"tanpan_blue_0", {"ling_gan", "dan_ding_zi_ruo", "fu_pan"}},
    {"tanpan_blue_1", {"du_xin_shu", "huan_wei_si_kao", "tou_nao_feng_bao", "da_zhi_ruo_yu"}},
    {"tanpan_blue_2", {"ning_jing", "xiu_xi", "shen_si_shu_lv", "xin_kuan_ti_pang"}},
    {"tanpan_blue_3", {"si_suo", "dan_jing_jie_lv", "shen_si_shu_lv"}},
    {"tanpan_purple_0", {"hua_yan_qiao_yu", "se_you", "cai_hong_pi"}},
    {"tanpan_purple_1", {"pua", "tian", "wu_ru"}},
    {"tanpan_green_0", {"ming_xiang", "zheng_xiang_si_kao", "se_ji_shi_kong", "xin_ling_gou_tong", "zhi_yu"}},
    {"lun_jing", {"yi_tui_wei_jin", "tan_cheng", "tian_ren_he_yi"}}};

constexpr size_t kCardsOffered = 3;

// The result is a reference, so a missing id needs an empty list that lives on. The static one
// serves for that, and callers need no null check.
const Ids& Find(const IdsOfBooks& books, std::string_view id) {
  static const Ids none;
  const auto found = books.find(id);
  return found == books.end() ? none : found->second;
}

void SayClosingLine(std::string_view pageId, const BookData& book) {
  talk::Say("", talk::Stored(pageId, {ItemName(book.book_id)}));
}

// Teaches every plan first and speaks once at the end. Plans are learned even if the reader lacks
// the skill to use them; that changes only the closing line.
void LearnPlans(const BookData& book, const Ids& plans) {
  ItemMakeConfigManager& workshop = TotalGameManager::instance->GameDataMgr().ItemMakeConfigMgr();
  const PeopleSkillDataManager& skills = *PeopleSkillDataManager::instance;
  std::shared_ptr<SkillData> missing;
  for (const std::string& id : plans) {
    workshop.AddPlayerLearnItem(id);
    const ItemMakeInfo* info = workshop.GetItemMakeInfo(id);
    // An id without a plan is passed over here. If several skills are lacking, the last one found
    // is the one named: with plans lacking A and then B, the line mentions B.
    if (info && info->NeedsSkill() && !skills.CheckHasSkill(info->_need_skill))
      missing = skills.GetSkillData(info->_need_skill);
  }
  if (!missing) return SayClosingLine("read_finished_blueprint", book);
  talk::Say("", talk::Stored("read_finished_unskilled",
                             {ItemName(book.book_id), GText::GetLocalizeText(missing->skill_name)}));
}

// The pool is taken by value because it is shuffled, and the constant tables must keep their
// order.
void OfferCards(std::string_view text, Ids pool) {
  Random::Shuffle(pool);
  std::vector<std::shared_ptr<Card>> cards;
  // After the shuffle the first cards are a random choice without repeats, as long as the pool
  // itself has none. A pool of 6 offers 3, and a pool of 2 would offer both.
  for (size_t i = 0; i < std::min(kCardsOffered, pool.size()); ++i)
    cards.push_back(std::make_shared<Card>(pool[i]));
  CommonUIUtils::ShowCardComprehendPanel(text, cards);
}

// Offers any card except the highest one.
void OfferAnyCards(std::string_view eventId) {
  Ids pool;
  // The pool is gathered from the card table at each call, so a new card in the table is offered
  // without a change here.
  for (const std::string& id : CardConfig::GetKeys())
    if (id != "tian_ren_he_yi") pool.push_back(id);
  OfferCards(EventConfig::GetData(eventId)->Desc, std::move(pool));
}

// The order of the tests matters: the ids with a text or pool of their own come before the general
// lookups, and each branch returns, so a book gives one kind of reward.
void RewardById(const BookData& book) {
  const std::string& id = book.book_id;
  if (id == "tan_pan_primary") return OfferAnyCards("card_comprehend_primary");
  if (id == "tan_pan_advanced") return OfferAnyCards("card_comprehend_advanced");
  // This id is in kCardPools too, so it must be tested before the general case below, which would
  // show the text for the other books.
  if (id == "lun_jing") return OfferCards("读完了论经，你顿悟了。", kCardPools.at(id));
  if (kCardPools.contains(id))
    return OfferCards(
        "读完了谈判实战宝典，你对谈判有了更深刻的认识，一些灵感和想法浮现在了你的眼前,请选择一项进行领悟",
        kCardPools.at(id));
  if (kPlans.contains(id)) return LearnPlans(book, kPlans.at(id));
  // A book without an entry gives nothing more than this log line; the experience was already
  // handled by BookDataManager.
  Log::Warning("dont has book finish func,id:" + id);
}

}  // namespace

const Ids& BookReadFinishFuncGroup::PlansOf(std::string_view bookId) { return Find(kPlans, bookId); }
const Ids& BookReadFinishFuncGroup::CardsOf(std::string_view bookId) { return Find(kCardPools, bookId); }

// The switch has no default and covers each value of BookType, so the compiler can warn when a new
// type is added without a reward.
void BookReadFinishFuncGroup::Reward(const BookData& book) {
  switch (book.book_type) {
    case BookData::FICTION_:
      return SayClosingLine("read_finished_fiction", book);
    case BookData::MUSIC_:
      return SayClosingLine("read_finished_music", book);
    case BookData::RECIPE_:
      SayClosingLine("read_finished_recipe", book);
      TotalGameManager::instance->GameDataMgr().RecipeMgr().CheckAndAddNewLearnedRecipe(
          book.relevent_item_id);
      return;
    case BookData::BLUEPRINE_:
      // A plain blueprint is treated as a list of one plan, so it shares the skill check and the
      // closing lines with the books that teach several.
      return LearnPlans(book, {book.relevent_item_id});
    case BookData::OTHERS:
      return RewardById(book);
  }
}

}  // namespace seaside
