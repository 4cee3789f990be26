#pragma once
#include <string_view>

namespace seaside {

struct Picture;

// Says that the bag is full, and the first time also what makes more room.
void TellBagIsFull(std::string_view notice = "背包已满", const Picture* picture = nullptr);

}  // namespace seaside
