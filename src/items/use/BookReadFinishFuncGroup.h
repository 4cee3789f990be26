#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

struct BookData;

// The rewards for reading a book to the end, by its kind, or by its id for some books.
class BookReadFinishFuncGroup {
 public:
  using Ids = std::vector<std::string>;

  static void Reward(const BookData& book);

  // Empty for all other books.
  static const Ids& PlansOf(std::string_view bookId);  // blueprints for several things
  static const Ids& CardsOf(std::string_view bookId);  // books that offer a choice of three of these cards
};

}  // namespace seaside
