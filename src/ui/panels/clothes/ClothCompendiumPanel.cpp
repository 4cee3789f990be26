/*
 * Shows the catalogue of clothes with the player's progress, a page at a time, and the details of
 * the chosen piece. ShowPanel rebuilds _allEntries, a category filters them into _filteredEntries,
 * and RefreshPage binds one slice of those to pooled cells. _filteredEntries and _selectedEntry
 * point into _allEntries, so that list must not be resized or reordered while they are in use.
 * Choices end in Select, which clears the "new" mark before it redraws details and page. Pieces
 * not yet collected are dimmed and their details masked.
 */
#include "ui/panels/clothes/ClothCompendiumPanel.h"

#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/resources/ResourceManager.h"
#include "engine/base/Characters.h"
#include "engine/base/Lists.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Rect.h"
#include "items/bags/BegManager.h"
#include "social/clothing/ClothingTagManager.h"
#include "tables/ItemConfig.h"
#include "ui/cells/CellList.h"
#include "ui/cells/CellParts.h"
#include "ui/widgets/GToggle.h"
#include "ui/widgets/HarborlyUI.h"

#include <algorithm>
#include <span>

namespace seaside {

namespace {

REGISTER_COMPONENT(ClothCompendiumItemCell);
REGISTER_COMPONENT(ClothCompendiumPanel);

using Words = ClothingTag::Words;
using WordName = std::pair<std::string_view, std::string_view>;

constexpr float kLockedOpacity = 0.45f;
constexpr const char *kUnknown = "？？？？", *kNoTags = "暂无标签";
// The order in the grid. A type that isn't listed gets index 6 from PlaceIn and so comes after all
// of these.
constexpr std::string_view TypeOrder[] = {"Top", "Bottom", "Outfit", "Shoes", "Hat", "Accessory"};
// Must be in lower case, because TagSummary lowers a tag before looking it up here.
constexpr std::string_view PriorityStyleTagOrder[] = {"cute",   "elegant", "sporty", "street",
                                                      "casual", "gothic",  "rock",   "playful"};
// clang-format off
constexpr WordName GenderTagLocalization[] = {
    {"Female", "女性"}, {"Female1", "女性"}, {"Male", "男性"}, {"Unisex", "中性"}};
constexpr WordName OccasionTagLocalization[] = {
    {"Anniversary", "纪念日"}, {"Art", "艺术"}, {"Battle", "战斗"}, {"Beach", "海滩"},
    {"Casual", "日常"}, {"Concert", "演出"}, {"Construction", "施工"}, {"Cooking", "烹饪"},
    {"Cosplay", "扮装"}, {"Date", "约会"}, {"Diving", "潜水"}, {"Elegant", "优雅场合"},
    {"Everyday", "日常"}, {"Fashion", "时装秀"}, {"Festival", "节庆"}, {"Formal", "正式"},
    {"Home", "居家"}, {"Magic", "魔法"}, {"Mystery", "神秘"}, {"Night-out", "夜间出行"},
    {"Outdoor", "户外"}, {"Party", "派对"}, {"Resort", "度假"}, {"Riding", "骑行"},
    {"Romantic", "浪漫"}, {"School", "校园"}, {"Sport", "运动"}, {"Street", "街头"},
    {"Sun", "阳光"}, {"Swim", "泳装"}, {"Travel", "旅行"}, {"Walking", "散步"},
    {"Work", "工作"}, {"Yoga", "瑜伽"}};
constexpr WordName StyleTagLocalization[] = {
    {"Artistic", "艺术"}, {"Beach", "海滨"}, {"Beach-waves", "海浪"}, {"Bold", "大胆"},
    {"Bright", "明亮"}, {"Calm", "宁静"}, {"Casual", "休闲"}, {"Celebratory", "庆典"},
    {"Cheap", "朴素"}, {"Chic", "时髦"}, {"Classic", "经典"}, {"Coastal", "海岸"},
    {"Comfortable", "舒适"}, {"Cool", "酷感"}, {"Cute", "可爱"}, {"Delicate", "精致"},
    {"Durable", "耐用"}, {"Edgy", "前卫"}, {"Elegant", "优雅"}, {"Fantasy", "幻想"},
    {"Feminine", "柔美"}, {"Festive", "节庆"}, {"Floral", "花卉"}, {"Flowing", "飘逸"},
    {"Formal", "正式"}, {"Fresh", "清新"}, {"Functional", "机能"}, {"Funny", "趣味"},
    {"Glamorous", "魅惑"}, {"Gothic", "哥特"}, {"Gothic Lolita", "哥特洛丽塔"}, {"High-Fashion", "高定"},
    {"Intellectual", "知性"}, {"Lolita", "洛丽塔"}, {"Lucky", "幸运"}, {"Luxury", "奢华"},
    {"Medical", "医疗"}, {"Metal", "金属"}, {"Minimalist", "极简"}, {"Mysterious", "神秘"},
    {"Natural", "自然"}, {"Outdoor", "户外"}, {"Playful", "俏皮"}, {"Powerful", "力量"},
    {"Professional", "职业"}, {"Retro", "复古"}, {"Romantic", "浪漫"}, {"Sporty", "运动"},
    {"Street", "街头"}, {"Structured", "立体"}, {"Sweet", "甜美"}, {"Traditional", "传统"},
    {"Vintage", "怀旧"}, {"Warm", "温暖"}, {"Whimsical", "奇趣"}, {"Winter-ready", "御寒"},
    {"Rock", "摇滚"}, {"Workwear", "工装"}, {"Simple", "简约"}, {"Tight", "紧身"},
    {"Work", "职业"}, {"Mythical", "神话"}, {"Wild", "野性"}, {"Protective", "防护"},
    {"Tropical", "热带"}, {"Sexy", "性感"}, {"Relaxed", "松弛"}, {"Mystical", "玄幻"},
    {"Tousled", "蓬松"}, {"Sun-protection", "防晒"}, {"Mystery", "神秘"}, {"School", "学院"},
    {"Warrior", "战士"}};
// clang-format on

// Returns the word's index, or the length if it isn't in the list.
std::ptrdiff_t PlaceIn(std::span<const std::string_view> order, std::string_view word) {
  return std::ranges::find(order, word) - order.begin();
}

// Both sides are lowered, so "BEACH" finds "Beach"; a word without an entry is localized as it
// stands. The caller picks the table because the same word can differ between them: "Casual" is 日常
// as an occasion but 休闲 as a style.
std::string LocalizeTag(const std::string& word, std::span<const WordName> names) {
  const auto found =
      std::ranges::find(names, ToLower(word), [](const WordName& name) { return ToLower(name.first); });
  return GText::GetLocalizeText(found == names.end() ? word : found->second);
}

// Drops blank words and repetitions and keeps the order of first appearance: {" Cute", "", "Cute"}
// becomes {"Cute"}. FormatTags relies on this, as its limit would otherwise be used up by blanks.
Words Trimmed(const Words& words) {
  Words kept;
  for (const std::string& word : words)
    if (!Trim(word).empty() && !Contains(kept, Trim(word))) kept.emplace_back(Trim(word));
  return kept;
}

std::string FormatTags(const Words& words, size_t limit, std::span<const WordName> names) {
  std::string text;
  for (size_t i = 0; i < std::min(limit, words.size()); ++i)
    text += (i > 0 ? GText::GetLocalizeText("、") : "") + LocalizeTag(words[i], names);
  return text;
}

// Null if the item has no row or the row no picture; the detail panel then falls back to its
// placeholder.
const Picture* IconOf(const ClothingTag& tag) {
  const ItemConfig* row = ItemConfig::GetData(tag.id);
  return row && !row->texturePath.empty() ? row->Sprite() : nullptr;
}

// An empty category counts as 0 instead of dividing by zero.
float Share(int part, int all) { return all > 0 ? static_cast<float>(part) / static_cast<float>(all) : 0; }

}  // namespace

// Sets each of these parts in both directions, because a pooled cell still carries the look of the
// entry it showed before.
void ClothCompendiumItemCell::Bind(const ClothingTag& tag, bool isUnlocked, bool isNew, bool isSelected) {
  SetSprite(_iconImage, IconOf(tag));
  Host().Get<AlphaGroup>()->SetAlpha(isUnlocked ? 1 : kLockedOpacity);
  _lockMask->SetActive(!isUnlocked);
  _newIndicator->SetActive(isNew);
  _selectFrame->SetActive(isSelected);
}

void ClothCompendiumItemCell::Describe(Fields& fields) {
  GButton::Describe(fields);
  FIELDS(_iconImage, _lockMask, _selectFrame, _newIndicator);
}

void ClothCompendiumPanel::Init() {
  PhoneAppPanel::Init();
  _categoryToggleGroup->Init();
  for (size_t i = 0; i < _categories.size(); ++i) {
    _categories[i].toggle->onClick.Add(this, [] { PlaySound("select"); });
    // Filtering hangs on the select event rather than the click, so ShowPanel can start it through
    // SelectToggle. The index is captured and the category looked up when the event comes.
    _categories[i].toggle->beSelectEvent.Add(this, [this, i] { ApplyCategory(_categories[i]); });
    _categories[i].toggle->Right = _gridRoot;  // so that "down" leads to the other pages
  }
  _btnPrevPage->onClick.Add(this, [this] {
    PlaySound("click_2");
    ChangePage(-1);
  });
  _btnNextPage->onClick.Add(this, [this] {
    PlaySound("click_2", 1);
    ChangePage(1);
  });
}

void ClothCompendiumPanel::ShowPanel() {
  PhoneAppPanel::ShowPanel();
  BuildEntries();
  if (_categories.empty()) {
    // A default category has no types, which lets every entry through, and no name, which shows as
    // 全部.
    ApplyCategory({});
  } else {
    // Without this, the first toggle could still be selected from the last visit, and selecting it
    // might not count as a change. The select event is what filters the rebuilt entries.
    _categoryToggleGroup->UnselectAll();
    _categoryToggleGroup->SelectToggle(_categories.front().toggle);
    PlaySound("select");
  }
  const int all = static_cast<int>(_allEntries.size());
  const int collected = static_cast<int>(std::ranges::count(_allEntries, true, &ClothEntry::Unlocked));
  _txtTotalProgress->SetText(GText::GFormat("服饰图鉴 · 已收集 {0}/{1}", {collected, all}));
  _totalProgressBar->SetFill(Share(collected, all));
}

void ClothCompendiumPanel::BuildEntries() {
  // The selection and the filtered list point into _allEntries, so they are dropped before it is
  // cleared.
  _selectedEntry = nullptr;
  _filteredEntries.clear();
  _allEntries.clear();
  const PlayerState& player = *Player();
  const auto held = InGameManager::instance->BegMgr().GetAllOwnedItemIds(/*includeMain=*/true);
  for (const ClothingTag& tag : Clothes().GetAllTags()) {
    if (!tag.IsInCatalogue()) continue;
    // A piece counts as collected if it is in the player's inventory or among the ids the bags
    // report.
    const bool isCollected = Contains(player.inventory, tag.id) || Contains(held, tag.id);
    _allEntries.push_back({&tag, isCollected, player.IsClothMarkedNew(tag.id)});
  }
  // Sorts by type, then by the raw name rather than its translation. This has to happen before
  // ApplyCategory takes pointers to the entries.
  std::ranges::stable_sort(_allEntries, {}, [](const ClothEntry& entry) {
    return std::pair(PlaceIn(TypeOrder, entry.Tag->type), std::string_view(entry.Tag->name));
  });
}

void ClothCompendiumPanel::ApplyCategory(const CategoryConfig& category) {
  _filteredEntries.clear();
  for (ClothEntry& entry : _allEntries)
    if (category.types.empty() || Contains(category.types, entry.Tag->type))
      _filteredEntries.push_back(&entry);
  const int all = static_cast<int>(_filteredEntries.size());
  const int collected = static_cast<int>(std::ranges::count(_filteredEntries, true, &ClothEntry::Unlocked));
  const std::string name =
      GText::GetLocalizeText(category.displayName.empty() ? "全部" : category.displayName);
  _txtCategoryProgress->SetText(GText::GFormat("{0} · {1}/{2}", {name, collected, all}));
  _categoryProgressBar->SetFill(Share(collected, all));

  // Reset before Select, which redraws the page. A page number left over from a longer category
  // could start beyond the end of this list.
  _currentPage = 0;
  const auto firstCollected = std::ranges::find(_filteredEntries, true, &ClothEntry::Unlocked);
  // Prefers a collected piece, whose details can be shown, then the first locked one, and nothing
  // in an empty category. The iterator may be dereferenced only if something is collected.
  Select(collected > 0 ? *firstCollected : all > 0 ? _filteredEntries.front() : nullptr);
}

void ClothCompendiumPanel::Select(ClothEntry* entry) {
  _selectedEntry = entry;
  // Locked pieces keep their mark. The exchange clears the entry's own copy, so the player's state
  // is told once per entry and the redraw below already shows the cell without its mark.
  if (entry && entry->Unlocked && std::exchange(entry->Unread, false))
    Player()->MarkClothAsViewed(entry->Tag->id);
  UpdateDetailPanel();
  RefreshPage();
}

// ---- Pages

int ClothCompendiumPanel::PageCount() const {
  // Rounds up: with 12 per page, 25 entries give (25 + 11) / 12 = 3 pages, 24 give 2 and none give
  // 0. _itemsPerPage must be above zero.
  return (static_cast<int>(_filteredEntries.size()) + _itemsPerPage - 1) / _itemsPerPage;
}

void ClothCompendiumPanel::ChangePage(int delta) {
  // With no pages the upper bound below would be -1, and std::clamp is undefined when it lies
  // under the lower one.
  if (_filteredEntries.empty()) return;
  _currentPage = std::clamp(_currentPage + delta, 0, PageCount() - 1);
  RefreshPage();
}

void ClothCompendiumPanel::RefreshPage() {
  const size_t first = static_cast<size_t>(_currentPage * _itemsPerPage);
  // The last page may be short: with 25 entries and 12 per page, page index 2 starts at 24 and has
  // min(12, 1) = 1 cell. The subtraction is unsigned, so first must not exceed the size;
  // ApplyCategory and ChangePage see to that.
  const size_t count = std::min(static_cast<size_t>(_itemsPerPage), _filteredEntries.size() - first);
  ShowCells(_cellPool, count, "ClothCompendiumItemCell", _gridRoot,
            [this](Ref<ClothCompendiumItemCell> cell) {
              // The place is the cell's index in the pool, which relies on the cell having been
              // added before this callback runs. The entry is worked out at the click, so the
              // handler stays right when pages turn: place 3 on page index 2 with 12 per page is
              // entry 27.
              cell->onClick.Add(this, [this, place = _cellPool.size() - 1] {
                PlaySound("select", 1);
                Select(_filteredEntries.at(static_cast<size_t>(_currentPage * _itemsPerPage) + place));
              });
              cell->SetArrowsChoose(true);
            });
  for (size_t i = 0; i < count; ++i) {
    const ClothEntry* entry = _filteredEntries[first + i];
    _cellPool[i]->Bind(*entry->Tag, entry->Unlocked, entry->Unread, entry == _selectedEntry);
  }
  // The min makes an empty category read 0/0 instead of 1/0; both buttons are then unusable as
  // well.
  _txtPageIndicator->SetText(Format("{0}/{1}", {std::min(_currentPage + 1, PageCount()), PageCount()}));
  _btnPrevPage->SetUsable(_currentPage > 0);
  _btnNextPage->SetUsable(_currentPage + 1 < PageCount());
}

// ---- The chosen piece

void ClothCompendiumPanel::UpdateDetailPanel() {
  // Null both for no choice and for a locked piece. The else branch tells them apart by
  // _selectedEntry: a hint for the former, question marks for the latter.
  const ClothingTag* known = _selectedEntry && _selectedEntry->Unlocked ? _selectedEntry->Tag : nullptr;
  if (known) {
    const std::string kind = GText::GetLocalizeText(ClothingTagManager::TypeDisplayName(known->type));
    _detailName->SetText(GText::GetLocalizeText(known->name) + (kind.empty() ? "" : "｜" + kind));
    _detailTags->SetText(TagSummary(*known));
    _detailDescription->SetText(known->description);
  } else {
    _detailName->SetText(_selectedEntry ? kUnknown : "请选择一个服饰");
    _detailTags->SetText(_selectedEntry ? kUnknown : kNoTags);
    _detailDescription->SetText(_selectedEntry ? kUnknown : "从左侧选择服饰以查看详细信息。");
  }
  const Picture* icon = known ? IconOf(*known) : nullptr;
  // The placeholder stands in for a known piece without a picture and also hides what a locked one
  // looks like.
  SetSprite(_detailIcon, icon ? icon : Resources().GetGUISprite(_placeholderSprite));
  Rect& name = *Rect::Of(_detailName->Host());
  // Has to follow SetText, since the preferred width depends on the new name. The range's x is the
  // least width and its y the greatest; the height stays.
  name.SetSize(
      {std::clamp(name.PreferredSize().x, _detailNameWidthRange.x, _detailNameWidthRange.y), name.Size().y});
}

std::string ClothCompendiumPanel::TagSummary(const ClothingTag& tag) {
  Words styles = Trimmed(tag.styleTags);
  // The listed styles come first and the others keep their order behind them. {"Warm", "Street",
  // "Cute"} has the places 8, 3 and 0, so the summary's two styles are Cute and Street.
  std::ranges::stable_sort(
      styles, {}, [](const std::string& word) { return PlaceIn(PriorityStyleTagOrder, ToLower(word)); });
  std::string summary;
  for (const std::string& part : {FormatTags(styles, 2, StyleTagLocalization),
                                  FormatTags(Trimmed(tag.genderTags), 1, GenderTagLocalization),
                                  FormatTags(Trimmed(tag.occasionTags), 1, OccasionTagLocalization)})
    if (!part.empty()) summary += (summary.empty() ? "" : " · ") + part;
  return summary.empty() ? kNoTags : summary;
}

void ClothCompendiumPanel::CategoryConfig::Describe(Fields& fields) {
  FIELDS(categoryId, displayName, types, toggle);
}

void ClothCompendiumPanel::Describe(Fields& fields) {
  PhoneAppPanel::Describe(fields);
  FIELDS(_categories, _categoryToggleGroup, _txtTotalProgress, _txtCategoryProgress, _txtPageIndicator,
         _totalProgressBar, _categoryProgressBar, _detailIcon, _gridRoot, _itemsPerPage, _btnPrevPage,
         _btnNextPage, _placeholderSprite, _detailName, _detailTags, _detailDescription,
         _detailNameWidthRange);
}

}  // namespace seaside
