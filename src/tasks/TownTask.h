#pragma once
#include "core/save/ArchiveInterface.h"

#include <memory>
#include <string>
#include <vector>

namespace seaside {

class PosterCell;
class ShopAcquireItem;

// A poster of the bulletin board. This base class only has a picture.
class TownTask : public ArchiveInterface {
 public:
  TownTask(std::string taskId, std::string targetPlayerNameId, std::string postResId);  // gets a new uuid
  TownTask() = default;                                                                 // for loading a save

  const std::string& TaskId() const { return _taskId; }  // also the key of its texts
  int UUID() const { return _uuid; }
  const std::string& TargetPlayerNameId() const { return _targetPlayerNameId; }  // the person who put it up
  const std::string& PostResId() const { return _postResId; }                    // the poster's template

  virtual void SolveUI(PosterCell&) const {}  // fills in the poster's texts
  void DescribeSave(SaveFields fields) override;

 protected:
  virtual const char* TypeName() const { return "town_task"; }
  const Json& Texts() const;

 private:
  std::string _taskId;
  int _uuid = 0;
  std::string _targetPlayerNameId, _postResId;
};

// A poster with a title, a text and a signature.
class NormalTxtTask : public TownTask {
 public:
  using TownTask::TownTask;
  void SolveUI(PosterCell& cell) const override;

 private:
  const char* TypeName() const override { return "normal_txt_task"; }
};

// What a restaurant wants to buy, and the prices.
class HuangmenjiTask : public TownTask {
 public:
  HuangmenjiTask(std::string taskId, std::string targetPlayerNameId, std::string postResId,
                 std::vector<std::shared_ptr<ShopAcquireItem>> needItems);
  HuangmenjiTask() = default;

  std::vector<std::shared_ptr<ShopAcquireItem>> _allTaskNeedItemList;

  void SolveUI(PosterCell& cell) const override;
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  const char* TypeName() const override { return "huangmenji_task"; }
};

// A poster with a title and a list, for example the songs of an evening.
class StrListTask : public TownTask {
 public:
  StrListTask(std::string taskId, std::string targetPlayerNameId, std::string postResId,
              std::vector<std::string> strList);
  StrListTask() = default;

  std::vector<std::string> _str_list;

  void SolveUI(PosterCell& cell) const override;
  void DescribeSave(SaveFields fields) override;

 private:
  const char* TypeName() const override { return "strlist_task"; }
};

// A person's request for items. Only old saves contain these.
class NpcHelpTask : public TownTask {
 public:
  struct NeedItem {
    std::string _id;
    int _count = 0;
  };

  int _paybackMoney = 0, _paybackProperty = 0, _addFriendly = 0;
  std::string _content;
  int _startTimeStamp = 0, _constain_day_count = 5;
  std::string _replyDialogContent;
  std::vector<NeedItem> _allNeedItemList;

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  const char* TypeName() const override { return "npc_help_task"; }
};

}  // namespace seaside
