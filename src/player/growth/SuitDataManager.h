#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// Suits of clothes that belong together, and the charm that the player gets for wearing them. Nothing is
// saved, because loading a game puts the clothes on again.
class SuitDataManager {
 public:
  // The effect of wearing several pieces.
  class SuitEffect {
   public:
    virtual ~SuitEffect() = default;
    virtual std::string GetEffectTxt() const { return ""; }
    bool IsInEffecting() const { return _isInEffecting; }
    void SetIsInEffecting(bool isInEffect);

   private:
    virtual void DoEffect() {}
    virtual void UndoEffect() {}

    bool _isInEffecting = false;
  };
  class SuitEffect_Meili;

  struct Suit {
    std::string _suitName;
    std::vector<std::string> _res_id_list;                  // its pieces
    std::vector<std::shared_ptr<SuitEffect>> _effect_list;  // the entry at i is for i + 1 pieces; can be null
    int _this_suit_number = 0;                              // how many pieces the player wears

    void UpdateSuitEffect();
  };

  void Init();
  // `charmSteps` has the additional charm for the second piece, the third, and so on.
  void AddCharmSuit(std::string suitName, std::vector<std::string> resIdList,
                    const std::vector<int>& charmSteps);
  // Returns the suit that contains the item, or none.
  std::shared_ptr<Suit> GetSuit(std::string_view resId) const;
  const std::vector<std::shared_ptr<Suit>>& AllSuits() const { return _all_suit_list; }
  void OnUpdatePlayerSuit(std::string_view resId, bool isEquip);

 private:
  std::vector<std::shared_ptr<Suit>> _all_suit_list;
};

}  // namespace seaside
