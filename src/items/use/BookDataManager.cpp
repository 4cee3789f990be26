/*
 * Reads the books from text assets into one list, finds them by id, and pays out when one has been
 * read. Each entry is turned into a BookData and checked before it joins the list. On finishing a
 * book, experience is added at once, while the reward for its type waits behind a dialog.
 */
#include "items/use/BookDataManager.h"

#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/GameDataAssetConfigFile.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/save/LoadEach.h"
#include "dialog/Talk.h"
#include "engine/base/Log.h"
#include "items/use/BookReadFinishFuncGroup.h"
#include "player/growth/PeopleSkillDataManager.h"

#include <algorithm>

namespace seaside {

namespace {

// The position of the name is the enum value, so kNames must keep the order of BookType. "Music"
// is at 2 and gives MUSIC_; an unknown name gives the end position 4, which is OTHERS.
BookData::BookType TypeOf(std::string_view name) {
  constexpr std::string_view kNames[] = {"Fiction", "Recipe", "Music", "Blueprint"};  // any other: OTHERS
  return static_cast<BookData::BookType>(std::ranges::find(kNames, name) - std::begin(kNames));
}

BookData ReadBook(const Json& entry) {
  BookData book;
  book.book_id = entry.At("id").AsText();
  book.book_author = entry.Get("author", "");
  book.work_load = entry.At("workload").AsInt();
  book.book_type = TypeOf(entry.At("type").AsText());
  book.relevent_item_id = entry.Get("relevent_item_id", "");
  book.can_repeat = entry.Get("can_repeat", false);
  // A workload of 0 or less raises an error here, before the book is added to the list.
  if (book.work_load < 1) throw std::runtime_error(book.book_id + " has nothing to read");
  for (const Json& exp : entry["reward_exp_list"].Items()) book.reward_exp_list.push_back(exp.AsFloat());
  for (const Json& skill : entry["need_skill"].Items()) book._allNeedSkillList.push_back(skill.AsText());
  return book;
}

}  // namespace

void BookDataManager::RePraseBookDatas(const std::vector<std::string>& assets) {
  // Clearing first makes a second call replace the books instead of doubling them.
  _allBookDataList.clear();
  for (const std::string& asset : assets) {
    const Json text = GameDataAssetConfigFile::LoadTextAsset(asset);
    LoadEach(text["books"].Items(), "a book of \"" + asset + "\" is left out", [this](const Json& entry) {
      _allBookDataList.push_back(std::make_shared<BookData>(ReadBook(entry)));
    });
  }
}

std::shared_ptr<BookData> BookDataManager::GetBookData(std::string_view id) const {
  // The search is linear and stops at the first match, so if two books share an id the earlier one
  // is used.
  const auto found = std::ranges::find(_allBookDataList, id, &BookData::book_id);
  return found == _allBookDataList.end() ? nullptr : *found;
}

void BookDataManager::OnBookReadFinished(const std::string& book_id, Ref<PlayerState> reader) const {
  const std::shared_ptr<BookData> book = GetBookData(book_id);
  if (!book) return;
  // The callback holds its own shared pointer, so the book outlives a reload of the list while the
  // dialog is open.
  talk::Think(talk::Then(talk::Stored("read_book_finished", {ItemName(book_id)}),
                         [book] { BookReadFinishFuncGroup::Reward(*book); }));
  if (reader->IsPlayer()) Send(MESSAGE_TYPE::ON_BOOK_READ_FINISHED);
  const std::vector<float>& exp = book->reward_exp_list;
  // Position 0 is red and position 1 is green experience. A list with one value gives red only,
  // and an empty list gives none.
  if (exp.size() > 0) PeopleSkillDataManager::instance->AddRedExp(exp[0], /*exclude_ratio=*/true);
  if (exp.size() > 1) PeopleSkillDataManager::instance->AddGreenExp(exp[1], /*exclude_ratio=*/true);
}

}  // namespace seaside
