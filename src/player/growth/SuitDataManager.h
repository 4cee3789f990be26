#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// Clothes that go together, and the charm that they give the player. Nothing is saved: loading puts the
// clothes on again.
class SuitDataManager {
 public:
  // What wearing several pieces gives.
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
    std::vector<std::shared_ptr<SuitEffect>> _effect_list;  // the i-th for i + 1 pieces; may be none
    int _this_suit_number = 0;                              // that the player wears

    void UpdateSuitEffect();
  };

  void Init();
  // `charmSteps` are what the second piece adds, the third, and so on.
  void AddCharmSuit(std::string suitName, std::vector<std::string> resIdList,
                    const std::vector<int>& charmSteps);
  // The suit that the item belongs to, or none.
  std::shared_ptr<Suit> GetSuit(std::string_view resId) const;
  const std::vector<std::shared_ptr<Suit>>& AllSuits() const { return _all_suit_list; }
  void OnUpdatePlayerSuit(std::string_view resId, bool isEquip);

 private:
  std::vector<std::shared_ptr<Suit>> _all_suit_list;
};

}  // namespace seaside
