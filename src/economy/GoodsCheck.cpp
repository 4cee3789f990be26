#include "engine/base/Files.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/driver/ContentCheck.h"
#include "tables/ItemConfig.h"

#include <algorithm>
#include <cmath>
#include <map>

namespace seaside {

namespace {

// The keys under which goods, prices and prizes name their items.
bool NamesAnItem(std::string_view key) {
  return key == "item_id" || key == "itemId" || key == "itemid" || key == "_itemId" ||
         key == "_get_item_id" || key == "id";
}

// Shop prices are shares of the reference price, which many items don't have.
void CheckPrices(const Json& rows, const std::string& file) {
  for (const Json& row : rows.Items())
    if (const ItemConfig* item = ItemConfig::GetData(row.Get("item_id", ""));
        item && item->Reference_Price < 1)
      Log::Warning(file + ": \"" + item->ID + "\" would be sold for nothing");
}

// The goods of all shops with their lowest price, as a share of the reference price, and what traders buy.
struct Trade {
  std::map<std::string, float> asked;
  std::vector<std::pair<std::string, Json>> wanted;  // by file

  void Read(const Json& value, const std::string& file) {
    if (value.IsArray())
      for (const Json& entry : value.Items()) Read(entry, file);
    if (!value.IsObject()) return;
    if (value.Has("item_id") && !value.Has("need_item_list")) {
      const float share = value.Get("price_ratio", 1.f);
      const auto [row, isNew] = asked.try_emplace(value["item_id"].AsText(), share);
      row->second = std::min(row->second, share);
    }
    for (const auto& [key, member] : value.Members())
      if (key == "_shopAcqItems" || key == "_allAcquireItemList" || key == "_taskNeedItems")
        wanted.emplace_back(file, member);
      else
        Read(member, file);
  }

  // Else the player could buy from one and sell to the other without end. A lucky day makes sales bring up to
  // 6% more on average.
  void CheckThatNobodyPaysWhatAnotherAsks() const {
    constexpr float kLuck = 1.06f;
    for (const auto& [file, rows] : wanted)
      for (const auto& [id, share] : asked) {
        const ItemConfig* item = ItemConfig::GetData(id);
        if (!item) continue;
        const auto offer = std::ranges::find_if(rows.Items(), [&](const Json& row) {
          return row.Get("is_tag", false) ? Contains(item->Tags(), row.Get("tag_id", ""))
                                          : row.Get("item_id", "") == id;
        });
        const auto price = static_cast<float>(item->Reference_Price);
        if (offer != rows.Items().end() && price > 0 &&
            offer->Get("price_ratio", 1.f) * price * kLuck >= std::trunc(share * price))
          Log::Warning(file + ": \"" + id + "\" is bought for what it costs elsewhere");
      }
  }
};

void CheckItems(const Json& value, const std::string& file) {
  if (value.IsArray())
    for (const Json& entry : value.Items()) CheckItems(entry, file);
  if (!value.IsObject()) return;
  for (const auto& [key, member] : value.Members()) {
    if (NamesAnItem(key) && member.IsText() && !ItemConfig::GetData(member.AsText()))
      Log::Warning(file + ": there is no item \"" + member.AsText() + "\"");
    if (std::string_view(key).find("Supply") != std::string::npos && member.IsArray())
      CheckPrices(member, file);
    CheckItems(member, file);
  }
}

const ContentCheck goodsCheck("goods", [] {
  Trade trade;
  for (const std::string place : {"templates/economy", "texts/stalls", "templates/people", "cloud"})
    for (const Files::Path& file : Files::List(Files::Content() / place, ".json")) {
      std::string text;
      if (!Files::Read(file, text)) continue;
      const Json content = Json::Parse(text);
      CheckItems(content, file.filename().string());
      if (place != "cloud") trade.Read(content, file.filename().string());
    }
  trade.CheckThatNobodyPaysWhatAnotherAsks();
});

}  // namespace

}  // namespace seaside
