#pragma once
#include "core/save/ArchiveInterface.h"
#include "engine/base/OrderedMap.h"

#include <memory>
#include <string>
#include <vector>

namespace seaside {

class BegItem;
class Fields;
class TBeg;
struct RecipeTranslationData;

// The pot of an appliance. It turns its content into one dish, by the first recipe that fits.
class CookContainer : public ArchiveInterface {
 public:
  using Item = std::shared_ptr<BegItem>;
  static bool IsFeedStuff(const Item& item);

  void Init(const std::string& cookProcess);  // must be called first
  const std::shared_ptr<TBeg>& ContainerBeg() const { return _containerBeg; }
  const std::shared_ptr<TBeg>& OutputBeg() const { return _outputBeg; }

  void UpdateDict();  // counts the ingredients at the start of the cooking
  bool GenerateOuputs() { return generateOneOutput(); }
  bool generateOneOutput();  // returns false, without any change, if no recipe fits

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields);

 private:
  bool Fits(const RecipeTranslationData& recipe) const;
  static void Season(BegItem& dish, const RecipeTranslationData& recipe,
                     const std::vector<Item>& ingredients);

  std::shared_ptr<TBeg> _containerBeg, _outputBeg;
  std::string _cook_process;
  int _begSize = 4;
  // The number of units by item id and by tag.
  OrderedMap<std::string, int> _shicai_item_dict, _tag_item_dict;
};

}  // namespace seaside
