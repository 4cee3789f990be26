/*
 * Declares the hairdresser's role and the records of what is on sale. The role keeps its offers in
 * the same records that it hands to the hair panel.
 */
#pragma once
#include "economy/Offers.h"
#include "engine/base/Vector.h"
#include "social/roles/Romance.h"
#include "social/roles/SimpleWorker.h"

namespace seaside {

// An offer of the hair salon, and its price.
struct HairStyleChoice {
  std::string _res_id, _hairstyle_name;
  std::vector<CommonBuyNeedItem> _allNeedItemList;
};
struct HairColorChoice {
  Color _col;
  std::string _hairColor_name;
  std::vector<CommonBuyNeedItem> _allNeedItemList;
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
  // A style for both genders is stored in both lists, so the panel needs just one of them.
  std::vector<HairStyleChoice> _hairstyle_male_list, _hairstyle_female_list;
  std::vector<HairColorChoice> _haircolor_list;
};

}  // namespace seaside
