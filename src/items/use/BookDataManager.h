#pragma once
#include "engine/base/Ref.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class PlayerState;

// The effort and the reward of reading a book. The id is the item's.
struct BookData {
  enum BookType { FICTION_, RECIPE_, MUSIC_, BLUEPRINE_, OTHERS };

  std::string book_id, book_author;
  int work_load = 0;  // the effort to finish it; a short read counts up to 5, a long one 10
  BookType book_type = FICTION_;
  std::string relevent_item_id;  // the dish or item that the reader learns
  bool can_repeat = false;
  std::vector<float> reward_exp_list;  // red and green experience
  std::vector<std::string> _allNeedSkillList;
};

// All books, and what the reader learns from them.
class BookDataManager {
 public:
  void Init(const std::vector<std::string>& assets) { RePraseBookDatas(assets); }
  void RePraseBookDatas(const std::vector<std::string>& assets);
  const std::vector<std::shared_ptr<BookData>>& AllBooks() const { return _allBookDataList; }
  std::shared_ptr<BookData> GetBookData(std::string_view id) const;

  // Gives the experience at once. The book's own reward follows when the player has closed the dialog.
  void OnBookReadFinished(const std::string& book_id, Ref<PlayerState> reader) const;

 private:
  std::vector<std::shared_ptr<BookData>> _allBookDataList;
};

}  // namespace seaside
