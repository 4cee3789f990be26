#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

struct BookData;

// What the player gains from a book that was read through: by its kind, or for some books by their id.
class BookReadFinishFuncGroup {
 public:
  using Ids = std::vector<std::string>;

  static void Reward(const BookData& book);

  // None for all other books.
  static const Ids& PlansOf(std::string_view bookId);  // blueprints that teach several things
  static const Ids& CardsOf(std::string_view bookId);  // books that offer three of these cards
};

}  // namespace seaside
