/*
 * Lists the saved games and lets the player choose, load or delete one. The choice is kept in
 * ArchiveManager, not here: clicks, deletions and the arrival of a cloud save change it there, and
 * OnUpdateUI marks the matching cell. So the choice has to be set before OnUpdateUI is called.
 */
#include "front/LoadCachedataPanel.h"

#include "core/GText.h"
#include "core/Game.h"
#include "core/save/ArchiveManager.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Layout.h"
#include "front/CachedataCell.h"
#include "front/StartSceneManager.h"
#include "front/StartSceneUIManager.h"
#include "ui/cells/CellList.h"
#include "ui/notices/QuickMsgPanel.h"

#include <algorithm>

namespace seaside {

REGISTER_COMPONENT(LoadCachedataPanel);

void LoadCachedataPanel::Init() {
  btn_load->onClick.Set(this, [this] { Load(); });
  btn_delete->onClick.Set(this, [] {
    if (const auto life = ArchiveManager::instance->_thisSelectCacheDataFile)
      StartSceneUIManager::instance->AskToDelete(*life);
  });
  ArchiveManager::instance->ReGetCacheDataFiles();
}

void LoadCachedataPanel::SetUpCell(Ref<CachedataCell> cell) {
  cell->Init();
  cell->SetArrowsChoose(true);
  // The save is read at the time of the click, because OnUpdateUI can give the same cell another
  // one.
  cell->onClick.Set(this, [this, cell] {
    ArchiveManager::instance->_thisSelectCacheDataFile = cell->TCacheDataFile();
    OnUpdateUI();
  });
  cell->Left = btn_delete->Host();  // not past the lives below, since that would choose them
  cell->Right = btn_load->Host();
}

void LoadCachedataPanel::OnUpdateUI() {
  const auto slots = ArchiveManager::instance->GetAllCacheDataFileList();
  btn_load->SetUsable(!slots.empty());
  btn_delete->SetUsable(!slots.empty());
  SetShown(txt_noSaves, slots.empty());
  // The loop below relies on one cell for each save.
  ShowCells(_allCacheCellList, slots.size(), "CachedataCell", _root_cacheCellList->Host(),
            [this](Ref<CachedataCell> cell) { SetUpCell(cell); });
  for (size_t i = 0; i < slots.size(); ++i) {
    _allCacheCellList[i]->SetTCacheDataFile(slots[i]);
    // This compares pointers, so a cell is marked only for the very object that was chosen, not
    // for one with equal contents.
    _allCacheCellList[i]->SetIsSelect(slots[i] == ArchiveManager::instance->_thisSelectCacheDataFile);
  }
}

void LoadCachedataPanel::ShowPanel() {
  SelectFirstCacheData();
  OnUpdateUI();
}

void LoadCachedataPanel::SelectFirstCacheData() {
  const auto slots = ArchiveManager::instance->GetAllCacheDataFileList();
  // With no saves the choice becomes null, and then neither loading nor deleting does anything.
  ArchiveManager::instance->_thisSelectCacheDataFile = slots.empty() ? nullptr : slots.front();
}

void LoadCachedataPanel::OnDeleteSelectCacheDateFile() {
  SelectFirstCacheData();
  OnUpdateUI();
}

void LoadCachedataPanel::OnLoadCloudSaveFinished() {
  // An existing choice is kept. A hidden panel needs none, since ShowPanel makes one.
  if (Host().IsActive() && !ArchiveManager::instance->_thisSelectCacheDataFile) SelectFirstCacheData();
  OnUpdateUI();
}

void LoadCachedataPanel::Load() {
  const auto slots = ArchiveManager::instance->GetAllCacheDataFileList();
  const std::shared_ptr<CacheDataFile> selected = ArchiveManager::instance->_thisSelectCacheDataFile;
  // Cloud saves don't count towards the limit. With 3 local saves the game still loads; with 4 the
  // message appears instead.
  const auto count = std::ranges::count(slots, false, &CacheDataFile::is_cloud_save);
  if (count > kMostSlots) {
    const std::string message = GText::GFormat(
        "当前存档数量为{0},超过最大存档数量,请删除一些存档再进行游戏。", {static_cast<int>(count)});
    Host().Parent()->GetBelow<QuickMsgPanel>()->AddMsg(message, 4);
  } else if (selected) {
    StartSceneUIManager::instance->MakeRoomFor(selected, [] { StartSceneManager::instance->EnterScene(); });
  }
}

void LoadCachedataPanel::Describe(Fields& fields) {
  FIELDS(_root_cacheCellList, btn_load, btn_delete, txt_noSaves);
}

}  // namespace seaside
