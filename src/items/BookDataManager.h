#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// What reading a book takes and gives.
struct BookData {
  std::vector<float> reward_exp_list;  // red and green experience
  std::vector<std::string> _allNeedSkillList;
};

// The books and what is learned from them.
class BookDataManager {
 public:
  void Init(const std::vector<std::string>&) {}
  std::shared_ptr<BookData> GetBookData(std::string_view id) const { return nullptr; }
};

}  // namespace seaside
