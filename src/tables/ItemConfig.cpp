/*
 * Defines the columns of the item table and turns the raw texts of a row into what the game uses.
 * Properties parses numbers out of add_config or the recipe, Tags drops blank entries, and Sprite
 * picks a picture. These three compute their result anew on each call and leave the row unchanged.
 */
#include "tables/ItemConfig.h"

#include "engine/base/Text.h"
#include "engine/draw/Picture.h"
#include "tables/RecipeConfig.h"

#include <stdexcept>

namespace seaside {

const TableColumns<ItemConfig>& ItemConfig::Columns() {
  static const TableColumns<ItemConfig> columns{{"ID", &ItemConfig::ID},
                                                {"textName", &ItemConfig::textName},
                                                {"Desc", &ItemConfig::Desc},
                                                {"Size", &ItemConfig::Size},
                                                {"HasHandItem", &ItemConfig::HasHandItem},
                                                {"FoldNum", &ItemConfig::FoldNum},
                                                {"texturePath", &ItemConfig::texturePath},
                                                {"ItemType", &ItemConfig::ItemType},
                                                {"SubItemType", &ItemConfig::SubItemType},
                                                {"IsMLRChoice", &ItemConfig::IsMLRChoice},
                                                {"CanbeGetOrMove", &ItemConfig::CanbeGetOrMove},
                                                {"init_tags", &ItemConfig::init_tags},
                                                {"add_config", &ItemConfig::add_config},
                                                {"releventTxt0", &ItemConfig::releventTxt0},
                                                {"releventTxt1", &ItemConfig::releventTxt1},
                                                {"Reference_Price", &ItemConfig::Reference_Price},
                                                {"gobadHours", &ItemConfig::gobadHours},
                                                {"CanDrop", &ItemConfig::CanDrop}};
  return columns;
}

OrderedMap<std::string, float> ItemConfig::Properties() const {
  OrderedMap<std::string, float> properties;
  properties.Reserve(8);  // most have the five below; this runs for each item that is made
  // The recipe counts only if add_config is blank. A single property in add_config therefore
  // replaces all those of the recipe; the two are never merged.
  const RecipeConfig* recipe = Trim(add_config).empty() ? RecipeConfig::GetData(ID) : nullptr;
  // The add_config of a deed names land and isn't a list of numbers, so parsing it would throw. A
  // deed gets just the five zeros from the end of this function.
  const auto parts = ItemType == BegItemType::DI_QI ? std::vector<std::string_view>()
                                                    : Split(recipe ? recipe->Add : add_config, '&');
  for (const std::string_view part : parts) {
    const std::string_view pair = Trim(part);
    if (pair.empty()) continue;
    // Without a colon, find gives npos, which min turns into the length of the pair. In
    // "baoshi:21" the colon is at 6, so the key is "baoshi" and the value 21; a bare "baoshi" also
    // gives 6, which is its length, and throws below.
    const size_t colon = std::min(pair.find(':'), pair.size());
    const std::string_view key = pair.substr(0, colon);
    float value = 0;
    if (colon == pair.size() || !ParseFloat(Trim(pair.substr(colon + 1)), value) || properties.Has(key))
      throw std::runtime_error("add_config of " + ID + ": \"" + std::string(pair) +
                               "\" is no new key with a number");
    properties.Set(key, value);
  }
  // This must come after the parsing. If the zeros were set first, "baoshi:21" would be refused as
  // a key that exists already. From "baoshi:21&jingli:18" the result is 21 and 18, then 0 for the
  // other three.
  for (const char* key : {"baoshi", "jingli", "kaixin", "blood", "animal_baoshi"})
    if (!properties.Has(key)) properties.Set(key, 0);
  return properties;
}

std::vector<std::string> ItemConfig::Tags() const {
  std::vector<std::string> tags = init_tags;
  // Trim serves only the test: a tag that is kept stays exactly as written.
  std::erase_if(tags, [](const std::string& tag) { return Trim(tag).empty(); });
  return tags;
}

const Picture* ItemConfig::Sprite() const {
  Pictures& pictures = Pictures::instance();
  // The item's id comes first as a picture name, and texturePath is used only if there is no such
  // picture. The result is the address of what Get returns, so it is never null.
  return &pictures.Get(pictures.Has(ID) ? ID : texturePath);
}

}  // namespace seaside
