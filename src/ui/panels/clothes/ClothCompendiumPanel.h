#pragma once
#include "ui/PhoneAppPanel.h"
#include "ui/widgets/GButton.h"

#include <string>
#include <vector>

namespace seaside {

class GProgress;
class GToggle;
class GToggleGroup;
struct ClothingTag;

// A piece of clothing in the catalogue. Pale if the player never had it.
class ClothCompendiumItemCell : public GButton {
 public:
  void Bind(const ClothingTag& tag, bool isUnlocked, bool isNew, bool isSelected);
  void Describe(Fields& fields) override;

 private:
  Ref<Image> _iconImage;
  Ref<Object> _lockMask, _selectFrame, _newIndicator;
};

// The catalogue of all clothes. It shows which ones the player has collected.
class ClothCompendiumPanel : public PhoneAppPanel {
 public:
  void ChangePage(int delta);
  static std::string TagSummary(const ClothingTag& tag);  // for example "可爱、摇滚 · 女性 · 约会"

  void Init() override;
  void ShowPanel() override;
  void Describe(Fields& fields) override;

 private:
  struct CategoryConfig {
    std::string categoryId, displayName;
    std::vector<std::string> types;  // an empty list means all types
    Ref<GToggle> toggle;
    void Describe(Fields& fields);
  };
  struct ClothEntry {
    const ClothingTag* Tag;
    bool Unlocked, Unread;
  };

  void BuildEntries();
  void ApplyCategory(const CategoryConfig& category);
  void Select(ClothEntry* entry);
  int PageCount() const;
  void RefreshPage();
  void UpdateDetailPanel();

  std::vector<CategoryConfig> _categories;
  Ref<GToggleGroup> _categoryToggleGroup;
  Ref<Label> _txtTotalProgress, _txtCategoryProgress, _txtPageIndicator;
  Ref<GProgress> _totalProgressBar, _categoryProgressBar;
  Ref<Image> _detailIcon;
  Ref<Object> _gridRoot;
  int _itemsPerPage = 12;
  Ref<GButton> _btnPrevPage, _btnNextPage;
  std::string _placeholderSprite;
  Ref<GText> _detailName, _detailTags, _detailDescription;
  Vec2 _detailNameWidthRange{180, 420};

  std::vector<Ref<ClothCompendiumItemCell>> _cellPool;
  std::vector<ClothEntry> _allEntries;
  std::vector<ClothEntry*> _filteredEntries;  // the entries that pass the filter
  ClothEntry* _selectedEntry = nullptr;
  int _currentPage = 0;
};

}  // namespace seaside
