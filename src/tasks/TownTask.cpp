/*
 * Fills the cells of the bulletin board's posters and turns posters into save records and back.
 * Wording mostly comes from the task data that TownTaskManager keeps under the task id, so a
 * record needs little more than ids and a poster's own values. Derived classes extend the base
 * record, which also names the kind of poster; TownTaskManager creates the matching class from
 * that name before it loads the rest.
 */
#include "tasks/TownTask.h"

#include "characters/PawnManager.h"
#include "core/GText.h"
#include "core/InGameManager.h"
#include "economy/Offers.h"
#include "engine/base/Numbers.h"
#include "tables/ItemConfig.h"
#include "tasks/TownTaskManager.h"
#include "ui/cells/CellParts.h"
#include "ui/cells/TaskCells.h"

namespace seaside {

namespace {

void Write(const Ref<Label>& label, const Json& texts, const char* key) {
  // Without the key, the label keeps the text it already has.
  if (texts.Has(key)) SetText(label, GText::GetLocalizeText(texts.Get(key, "")));
}

}  // namespace

// Draws its number from the manager, so InGameManager must exist by then. The default constructor
// draws none and leaves 0 until a save is loaded.
TownTask::TownTask(std::string taskId, std::string targetPlayerNameId, std::string postResId)
    : _taskId(std::move(taskId)),
      _uuid(InGameManager::instance->TTownTaskManager().NextTaskUUID()),
      _targetPlayerNameId(std::move(targetPlayerNameId)),
      _postResId(std::move(postResId)) {}

const Json& TownTask::Texts() const {
  return InGameManager::instance->TTownTaskManager().GetTaskData(_taskId);
}

void TownTask::DescribeSave(SaveFields fields) {
  fields.Need("task_id", _taskId);
  fields.Need("uuid", _uuid);
  fields("target_player_name_id", _targetPlayerNameId);
  fields.Need("post_res_id", _postResId);
  // Only written here: BlankPoster reads it from the record before there is an object. TypeName is
  // virtual, so a derived poster stores its own kind.
  fields.Write("task_type", TypeName());
}

void NormalTxtTask::SolveUI(PosterCell& cell) const {
  Write(cell.txt_title, Texts(), "title");
  Write(cell.txt_content, Texts(), "content");
  Write(cell.txt_sign, Texts(), "sign");
}

HuangmenjiTask::HuangmenjiTask(std::string taskId, std::string targetPlayerNameId, std::string postResId,
                               std::vector<std::shared_ptr<ShopAcquireItem>> needItems)
    : TownTask(std::move(taskId), std::move(targetPlayerNameId), std::move(postResId)),
      _allTaskNeedItemList(std::move(needItems)) {}

void HuangmenjiTask::SolveUI(PosterCell& cell) const {
  std::string content = GText::GetLocalizeText(Texts().Get("title_content", "")) + "\n";
  for (const auto& wanted : _allTaskNeedItemList) {
    const ItemConfig* item = ItemConfig::GetData(wanted->itemId);
    // An item that the table doesn't know gets no line, and the others still show.
    if (!item) continue;
    // A ratio of 1.5 and a reference price of 25 give 37.5, shown as 37.
    const int price = Truncate(wanted->price_ratio * static_cast<float>(item->Reference_Price));
    content +=
        GText::GFormat(Texts().Get("item_content", ""), {GText::GetLocalizeText(item->textName), price}) +
        "\n";
  }
  SetText(cell.txt_content, content);
  const Ref<PlayerState> owner = PawnManager::instance->GetPlayerByPeopleNameId(TargetPlayerNameId());
  // If the person isn't found, the signature is filled in with an empty name.
  SetText(cell.txt_sign, GText::GFormat(Texts().Get("sign", ""), {owner ? owner->PeopleName() : ""}));
}

Json HuangmenjiTask::ArchiveSave() {
  Json json = TownTask::ArchiveSave();
  // Created before the loop, so a poster without items still saves an empty array.
  json["need_item_list"] = Json::MakeArray();
  for (const auto& wanted : _allTaskNeedItemList) json["need_item_list"].Push(wanted->ArchiveSave());
  return json;
}

void HuangmenjiTask::ArchiveLoad(const Json& json) {
  TownTask::ArchiveLoad(json);
  // Loading replaces the items; without this, they would be added to those already there.
  _allTaskNeedItemList.clear();
  for (const Json& wanted : json["need_item_list"].Items())
    _allTaskNeedItemList.emplace_back(std::make_shared<ShopAcquireItem>())->ArchiveLoad(wanted);
}

StrListTask::StrListTask(std::string taskId, std::string targetPlayerNameId, std::string postResId,
                         std::vector<std::string> strList)
    : TownTask(std::move(taskId), std::move(targetPlayerNameId), std::move(postResId)),
      _str_list(std::move(strList)) {}

void StrListTask::SolveUI(PosterCell& cell) const {
  Write(cell.txt_title, Texts(), "title");
  std::string content;
  for (const std::string& line : _str_list)
    content += (content.empty() ? "" : "\n") + GText::GetLocalizeText(line);
  SetText(cell.txt_content, content);
}

void StrListTask::DescribeSave(SaveFields fields) {
  // The base part comes first and must stay, as it holds the id, the number and the kind that
  // loading needs.
  TownTask::DescribeSave(fields);
  fields("str_list", _str_list);
}

// The keys must match those in ArchiveLoad to the letter, including "constain_day_count". A
// changed spelling would lose the values of existing saves.
Json NpcHelpTask::ArchiveSave() {
  Json json = TownTask::ArchiveSave();
  json["payback_money"] = _paybackMoney;
  json["payback_property"] = _paybackProperty;
  json["add_friendly"] = _addFriendly;
  json["content"] = _content;
  json["start_time_stamp"] = _startTimeStamp;
  json["constain_day_count"] = _constain_day_count;
  json["reply_dialog_content"] = _replyDialogContent;
  json["all_needitem_list"] = Json::MakeArray();
  for (const NeedItem& item : _allNeedItemList)
    json["all_needitem_list"].Push(Json::MakeObject({{"id", item._id}, {"count", item._count}}));
  return json;
}

void NpcHelpTask::ArchiveLoad(const Json& json) {
  TownTask::ArchiveLoad(json);
  _paybackMoney = json.Get("payback_money", 0);
  _paybackProperty = json.Get("payback_property", 0);
  _addFriendly = json.Get("add_friendly", 0);
  _content = json.Get("content", "");
  _startTimeStamp = json.Get("start_time_stamp", 0);
  // A record without this key keeps the default of 5 days, where the numbers above fall back to 0.
  _constain_day_count = json.Get("constain_day_count", _constain_day_count);
  _replyDialogContent = json.Get("reply_dialog_content", "");
  _allNeedItemList.clear();
  for (const Json& item : json["all_needitem_list"].Items())
    _allNeedItemList.push_back({item.Get("id", ""), item.Get("count", 0)});
}

}  // namespace seaside
