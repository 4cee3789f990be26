#pragma once
#include "engine/base/Ref.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class PlayerState;

// What reading a book takes and gives. Its id is that of the item.
struct BookData {
  enum BookType { FICTION_, RECIPE_, MUSIC_, BLUEPRINE_, OTHERS };

  std::string book_id, book_author;
  int work_load = 0;  // a short read does up to 5 of it, a long one 10
  BookType book_type = FICTION_;
  std::string relevent_item_id;  // the dish or the thing that it teaches
  bool can_repeat = false;
  std::vector<float> reward_exp_list;  // red and green experience
  std::vector<std::string> _allNeedSkillList;
};

// The books and what is learned from them.
class BookDataManager {
 public:
  void Init(const std::vector<std::string>& assets) { RePraseBookDatas(assets); }
  void RePraseBookDatas(const std::vector<std::string>& assets);
  const std::vector<std::shared_ptr<BookData>>& AllBooks() const { return _allBookDataList; }
  std::shared_ptr<BookData> GetBookData(std::string_view id) const;

  // Gives the experience at once, and the book's own reward when the player has closed the dialog.
  void OnBookReadFinished(const std::string& book_id, Ref<PlayerState> reader) const;

 private:
  std::vector<std::shared_ptr<BookData>> _allBookDataList;
};

}  // namespace seaside
