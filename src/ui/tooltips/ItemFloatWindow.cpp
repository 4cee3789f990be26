/*
 * Turns one item into a tooltip: a name, a text block, icon cells for its properties, extra lines
 * and stars. SetBItem stores the item and starts a short run of repeated updates, which OnFrame
 * carries on. Each UpdateUI builds everything anew: Header's lines and the description go into one
 * label, then a fixed set of property cells and extra lines is hidden and filled again from the
 * front. The sizes are fitted last, since they depend on what ended up visible.
 */
#include "ui/tooltips/ItemFloatWindow.h"

#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/GameDataManager.h"
#include "core/InGameManager.h"
#include "core/TotalGameManager.h"
#include "economy/InvestmentManager.h"
#include "engine/base/Numbers.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Rect.h"
#include "items/bags/BegItem.h"
#include "items/use/BookDataManager.h"
#include "player/PlayerController.h"
#include "player/growth/PeopleSkillDataManager.h"
#include "player/growth/SuitDataManager.h"
#include "social/clothing/ClothingTagManager.h"
#include "tables/ItemConfig.h"
#include "tables/ItemTagConfig.h"
#include "tables/SkillConfig.h"
#include "ui/tooltips/ItemPropertyCell.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(ItemFloatWindow);

// The position in this list is the icon number that IconOf returns and ItemPropertyCell::SetVal
// compares with its sprite indices, so the order must match the sprites of the cells.
constexpr const char* _add_property_id_list[] = {"kaixin", "baoshi", "jingli", "blood", "qizhi"};
constexpr float kBodyMargin = 20;

// Only a positive value needs a sign added, because to_string writes the minus itself: 3 gives
// "+3", -2 gives "-2" and 0 gives "0".
std::string Signed(int value) { return (value > 0 ? "+" : "") + std::to_string(value); }

// What things without a description are for, by their ids or tags.
constexpr std::pair<const char*, const char*> kUses[] = {
    {"mu_zhi_shu_mu_wei_lan", "里面可以种一棵树，放好后不能再挪动"},
    {"water", "可以用来烹饪"},
    {"tiao_liao", "可以用来烹饪"},
    {"material", "用来制作、建造或出售"},
};

// The first match wins: the id's prefix, then the seed type, then kUses from the top, by id or
// tag, and art works last. An empty result means that there is nothing to say, and UpdateUI then
// adds no line.
std::string UseOf(const BegItem& item) {
  if (item.itemId.starts_with("haircard_")) return GText::GetLocalizeText("使用后换上这款发型");
  if (item.Config().ItemType == BegItemType::SEED_) return GText::GetLocalizeText("可以种在田里");
  for (const auto& [key, use] : kUses)
    if (item.itemId == key || item.CheckHasTag(key)) return GText::GetLocalizeText(use);
  return item.Config().ItemType == BegItemType::ART_WORK_ ? GText::GetLocalizeText("布置时可以摆放") : "";
}

// Returns -1 for a property that has no icon; UpdateUI skips such properties.
int IconOf(std::string_view property) {
  const auto found = std::find(std::begin(_add_property_id_list), std::end(_add_property_id_list), property);
  return found == std::end(_add_property_id_list)
             ? -1
             : static_cast<int>(found - std::begin(_add_property_id_list));
}

}  // namespace

// Setting the count to zero starts the repeated updates again, even for the same item. A null item
// stops them and leaves the last content in place.
void ItemFloatWindow::SetBItem(std::shared_ptr<BegItem> item) {
  _bitem = std::move(item);
  acc_tick_count = 0;
  if (_bitem) UpdateUI();
}

void ItemFloatWindow::OnFrame() {
  // The count rises before the test, so a limit of 5 gives four more updates after the one in
  // SetBItem.
  ++acc_tick_count;
  if (_bitem && acc_tick_count < set_tick_update_count) UpdateUI();
}

// Returns the lines above the description.
std::string ItemFloatWindow::Header(const ItemConfig& row) const {
  // Needs a non-null _bitem. Each piece added below ends with a line break, which UpdateUI relies
  // on when there is no description.
  const BegItem& item = *_bitem;
  std::string text;
  const auto add = [&text](const char* pattern, std::initializer_list<FormatValue> values) {
    text += GText::GFormat(pattern, values);
  };
  const auto addUnlessZero = [&add](const char* pattern, int value) {
    if (value != 0) add(pattern, {value});
  };
  // Because this prepends, the call that runs last ends up on top. Moving one of the calls below
  // changes the order of the lines that the player sees.
  const auto putInFront = [&text](const char* pattern, std::initializer_list<FormatValue> values) {
    text = GText::GFormat(pattern, values) + text;
  };

  if (row.ItemType == BegItemType::TOOL_) {
    add("<b>剩余可升级次数:{0}</b>\n", {item._lastUpgrade});
    // Unlimited energy replaces the durability line, as the two numbers would mean nothing then.
    if (item.HasUnlimitedDrillEnergy())
      add("<b><color=#6BCB77>已安装升级芯片：永久免充电</color></b>\n", {});
    else
      add("<b>耐久度:{0}/{1}</b>\n", {item._lastDurability, item._durability});
    add("<b><color=yellow>威力:{0}</color></b>\n", {item._power});
    addUnlessZero("<b><color=yellow>击退:{0}</color></b>\n", item._beatBack);
    addUnlessZero("<b><color=yellow>轻便:{0}</color></b>\n", item._handy);
    addUnlessZero("<b><color=yellow>暴击:{0}</color></b>\n", item._addBlast);
  }
  if (item.CheckHasTag("tool_scroll")) {
    // The ratio is a fraction: 0.5 is shown as 50%.
    add("<b>成功率:{0}%</b>\n", {static_cast<int>(item._scroll_success_ratio * 100)});
    addUnlessZero("<b><color=yellow>威力:+{0}</color></b>\n", item._power);
    addUnlessZero("<b><color=yellow>击退:+{0}</color></b>\n", item._beatBack);
    addUnlessZero("<b><color=yellow>轻便:+{0}</color></b>\n", item._handy);
    addUnlessZero("<b><color=yellow>暴击:+{0}</color></b>\n", item._addBlast);
  }

  // Tags without a row, or whose is_show isn't positive, are left out. Each one goes in front, so
  // the tags A and B are shown with B above A.
  for (const std::string& id : item.Tags())
    if (const ItemTagConfig* tag = ItemTagConfig::GetData(id); tag && tag->is_show > 0)
      putInFront("<b>[{0}]</b>\n", {GText::GetLocalizeText(tag->textName)});
  // Find gives null for an item without this property, which then gets no line.
  if (const float* grade = item._add_property.Find("add_house_grade"))
    putInFront(
        row.ItemType == BegItemType::SEED_ ? "<b>长成后房屋指数+{0}</b>\n" : "<b>摆放后房屋指数+{0}</b>\n",
        {Truncate(*grade)});
  if (row.ItemType == BegItemType::CLOTH_) putInFront("<b>[可穿戴物]</b>\n", {});
  // An animal gets two lines in one call, which keeps them in this order. A book gets its progress
  // rounded to a whole percent: 0.456 is shown as 46%.
  if (row.ItemType == BegItemType::ANIMAL_)
    putInFront("<b>当前状态:{0}</b>\n<b>{1}</b>\n",
               {GText::GetLocalizeText(item._animal_is_dead ? "已死亡" : "存活"),
                GText::GetLocalizeText(item._animal_is_mature ? "成年期" : "幼年期")});
  else if (row.ItemType == BegItemType::BOOK_)
    putInFront("<b>当前进度:{0}%</b>\n",
               {static_cast<int>(std::lround(Player()->GetBookProcess(item.itemId) * 100))});
  if (row.ItemType == BegItemType::FOOD_ && item._add_intval > 1)
    putInFront("<b>[加工次数已达到上限]</b>\n", {});
  if (item.CheckHasTag("mlr_promotion")) putInFront("<b>进货价:{0}</b>\n", {item.sale_money});
  if (item.CheckHasTag("task_item")) putInFront("<b>[{0}]</b>\n", {GText::GetLocalizeText("任务物品")});
  if (item.CheckHasTag("farm_animal")) putInFront("<b>[性别：{0}]</b>\n", {item._isMale ? "♂" : "♀"});
  if (item.itemId == "houhai_fund")
    putInFront("<b>[当前价值：{0}]</b>\n", {InGameManager::instance->InvestmentMgr().FundWorth()});

  if (item.itemId == "pu_tong_yang_qi_guan") {
    add("当前等级:{0}\n", {item._thisEquipLevel});
    if (!item._allEquipAddList.empty()) add("<color=blue>当前获得提升:</color>\n", {});
    for (const auto& bonus : item._allEquipAddList) add("*<color=blue>氧气储量+{0}</color>\n", {bonus->_val});
  }
  if (const auto suit = InGameManager::instance->TSuitDataManager().GetSuit(item.itemId)) {
    const PlayerState& player = *Player();
    add("<b><color=#B8F786>[{0}]</color></b>\n", {GText::GetLocalizeText(suit->_suitName)});
    // A piece is written in the lighter colour if GetEquipment finds it on the player, otherwise
    // in grey. Ids without an item row are skipped.
    for (const std::string& id : suit->_res_id_list)
      if (const ItemConfig* piece = ItemConfig::GetData(id))
        add(player.GetEquipment(id) ? "<color=#FEFEFE>{0}</color>\n" : "<color=#969696>{0}</color>\n",
            {GText::GetLocalizeText(piece->textName)});
    text += "\n";
    // The index stands for the number of pieces less one, and null entries are numbers without an
    // effect. An effect at index 2 is therefore labelled 3, whatever comes before it.
    for (size_t i = 0; i < suit->_effect_list.size(); ++i) {
      if (!suit->_effect_list[i]) continue;
      add("<color=#B8F786>{0}套装效果</color>\n", {static_cast<int>(i) + 1});
      text += GText::GetLocalizeText(suit->_effect_list[i]->GetEffectTxt()) + "\n";
    }
  }
  return text;
}

// Needs a non-null _bitem whose id has a row in ItemConfig. It can be called any number of times,
// because it takes nothing over from the previous call.
void ItemFloatWindow::UpdateUI() {
  const ItemConfig& row = *ItemConfig::GetData(_bitem->itemId);
  txt_name->SetText(row.textName);
  const std::string desc = GText::GetLocalizeText(Clothes().ResolveItemDescription(_bitem->itemId, row.Desc));
  std::string text = Header(row) + desc;
  // Without a description, the break after the header's last line would leave an empty line at the
  // bottom of the label.
  if (desc.empty() && !text.empty()) text.pop_back();  // the last line break
  txt_desc->SetText(text);
  // The cells and lines are reused between items, so all are hidden first; otherwise a shorter
  // item would still show the rest of a longer one. The count must go back to zero here too, since
  // AddOtherCell continues from it.
  _line_two_->SetActive(false);
  _line_three->SetActive(false);
  for (const Ref<ItemPropertyCell>& cell : _allPropertyCellList) cell->Host().SetActive(false);
  for (const Ref<Label>& line : _other_cell_list) line->Host().SetActive(false);
  _shownOtherCells = 0;

  size_t shownProperties = 0;
  for (const auto& [id, value] : _bitem->_add_property) {
    const int icon = IconOf(id);
    // Properties without an icon, zero values and whatever exceeds the available cells are
    // skipped. None of them uses up a cell, so the visible cells have no gaps.
    if (icon < 0 || value == 0 || shownProperties >= _allPropertyCellList.size()) continue;
    const Ref<ItemPropertyCell> cell = _allPropertyCellList[shownProperties++];
    cell->Host().SetActive(true);
    cell->SetVal(icon, static_cast<int>(value));
    _line_two_->SetActive(true);
  }
  _property_cell_parent->Host().SetActive(shownProperties > 0);

  // The order of these calls is the order of the lines, and decides which ones are lost when the
  // lines run out.
  if (row.ItemType == BegItemType::FOOD_) AddSkills();
  if (row.ItemType == BegItemType::BOOK_) AddBook();
  if (row.CanbeGetOrMove == 0 && _bitem->CheckHasTag("furniture"))
    AddOtherCell(GText::GetLocalizeText("放好后就固定在那里，不能再挪动"));
  // The general hint appears only if the item has shown nothing else, so this test has to follow
  // every other step that adds a text, a cell or a line.
  if (text.empty() && shownProperties + _shownOtherCells == 0)
    if (const std::string use = UseOf(*_bitem); !use.empty()) AddOtherCell(use);
  _other_cell_parent->Host().SetActive(_shownOtherCells > 0);
  // A level of 3 shows the stars 0, 1 and 2. A level above the number of stars shows them all.
  for (size_t i = 0; i < _img_star_list.size(); ++i)
    _img_star_list[i]->SetActive(static_cast<int>(i) < _bitem->_starLevel);
  updateSizes();
}

// Goes through the same properties as the icon cells, but picks those whose id is a skill. A value
// of 3 gives the skill's name followed by "+3".
void ItemFloatWindow::AddSkills() {
  for (const auto& [id, value] : _bitem->_add_property)
    if (const SkillConfig* skill = SkillConfig::GetData(id))
      AddOtherCell(GText::GFormat("<color=red>[{0}]</color>{1}",
                                  {GText::GetLocalizeText(skill->TxtName), Signed(static_cast<int>(value))}));
}

// Index 0 of the rewards is counted in the red unit and every later index in the green one. The
// stored experience is divided by that unit, so 30 with a unit of 10 is shown as 3 points. The
// skills that the book needs follow the rewards; ids without skill data are left out.
void ItemFloatWindow::AddBook() {
  const auto book = TotalGameManager::instance->GameDataMgr().BookDataMgr().GetBookData(_bitem->itemId);
  if (!book) return;
  const PeopleSkillDataManager& skills = *PeopleSkillDataManager::instance;
  for (size_t i = 0; i < book->reward_exp_list.size(); ++i) {
    if (book->reward_exp_list[i] == 0) continue;
    const float unit = i == 0 ? skills.RedExpRreUnit() : skills.GreenExpPreUnit();
    AddOtherCell(GText::GFormat(
        "<color=red>[{0}]</color>+{1}",
        {GText::GetLocalizeText(i == 0 ? "活力经验点" : "心灵经验点"), book->reward_exp_list[i] / unit}));
  }
  for (const std::string& id : book->_allNeedSkillList)
    if (const auto skill = skills.GetSkillData(id))
      AddOtherCell(
          GText::GFormat("需要<color=red>[{0}]</color>", {GText::GetLocalizeText(skill->skill_name)}));
  // Only a book turns this object on; the extra lines of other items leave it hidden.
  _line_three->SetActive(_shownOtherCells > 0);
}

// _shownOtherCells is both the number of lines in use and the index of the next free one. Once all
// are in use, further texts are dropped silently.
void ItemFloatWindow::AddOtherCell(const std::string& text) {
  if (_shownOtherCells >= _other_cell_list.size()) return;
  const Ref<Label> line = _other_cell_list[_shownOtherCells++];
  line->Host().SetActive(true);
  line->SetText(text);
}

// Fits the sizes to the content, from the inside out.
void ItemFloatWindow::updateSizes() {
  const auto setHeight = [](Component& part, float height) {
    Rect& rect = *Rect::Of(part.Host());
    rect.SetSize({rect.Size().x, height});
  };
  setHeight(*txt_desc, txt_desc->PreferredSize().y);
  setHeight(*_property_cell_parent, _property_cell_parent->PreferredSize().y);
  setHeight(*_other_cell_parent, _other_cell_parent->PreferredSize().y + kBodyMargin);
  // The body and the window share one height. With a minimum of 100, a preferred height of 150
  // gives 170, and one of 60 gives 100.
  const float height = std::max(_minBodyHeight, _body->PreferredSize().y + kBodyMargin);
  setHeight(*_body, height);
  setHeight(*this, height);
}

void ItemFloatWindow::Describe(Fields& fields) {
  FIELDS(_body, txt_name, txt_desc, _img_star_list, _minBodyHeight, _property_cell_parent,
         _allPropertyCellList, _other_cell_parent, _other_cell_list, _line_two_, _line_three);
}

}  // namespace seaside
