#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// Clothes that go together.
class SuitDataManager {
 public:
  // What wearing several pieces gives.
  class SuitEffect {
   public:
    virtual ~SuitEffect() = default;
    virtual std::string GetEffectTxt() const { return ""; }
  };
  struct Suit {
    std::string _suitName;
    std::vector<std::string> _res_id_list;                  // its pieces
    std::vector<std::shared_ptr<SuitEffect>> _effect_list;  // the i-th for i + 1 pieces; may be none
  };

  void Init() {}
  // The suit that the item belongs to, or none.
  std::shared_ptr<Suit> GetSuit(std::string_view resId) const { return nullptr; }
  void OnUpdatePlayerSuit(std::string_view, bool) {}  // the player put a piece on, or took it off
};

}  // namespace seaside
