#pragma once
#include "engine/base/Vector.h"
#include "items/BegItem.h"
#include "social/SimpleWorker.h"
#include "social/roles/Romance.h"

namespace seaside {

// What the salon offers, and for which items; "xian_jin" is money.
struct HairStyleChoice {
  std::string _res_id, _hairstyle_name;
  std::vector<ItemNumberPair> _allNeedItemList;
};
struct HairColorChoice {
  Color _col;
  std::string _hairColor_name;
  std::vector<ItemNumberPair> _allNeedItemList;
};

// The hairdresser.
class AQiang : public Lovable<SimpleWorker> {
 public:
  void Init(Ref<PawnController> pawn) override;
  void ReparseHairStyleConfig();
  void ShowHairStylePanel();
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  std::vector<HairStyleChoice> _hairstyle_male_list, _hairstyle_female_list;
  std::vector<HairColorChoice> _haircolor_list;
};

}  // namespace seaside
