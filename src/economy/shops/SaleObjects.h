#pragma once
#include "economy/Offers.h"
#include "economy/Seller.h"
#include "world/objects/SceneInteractItem.h"

namespace seaside {

class GSceneText;
class ShowPawn;
class SpriteRenderer;
class TextRenderer;

// A single thing on display. The buyer gets a new one like it.
class SII_SaleItem : public SceneInteractItem, public Seller {
 public:
  int LowestPrice(std::string_view itemId, int referencePrice) const override;
  std::string GetTxtName() override;
  const char* MoveRefusal(Ref<PawnController>) override { return kBelongsHere; }
  void Describe(Fields& fields) override;

 protected:
  void InitFunc() override;
  void OnSceneInteractItemSeletetedUpdateOptions(Ref<PawnController> pawn) override;

 private:
  void Buy();

  int _price = 0;
  std::string _shopName;
  bool _canBuy = true, _useNormalItemDesc = true;
};

// A vehicle in the showroom. The buyer's vehicle appears outside the door.
class SII_SaleVehicle : public SceneInteractItem, public Seller {
 public:
  int Price() const;  // the present price
  int LowestPrice(std::string_view itemId, int referencePrice) const override;
  const char* MoveRefusal(Ref<PawnController>) override { return kBelongsHere; }
  void Describe(Fields& fields) override;

 protected:
  void OnSceneInteractItemSeletetedUpdateOptions(Ref<PawnController> pawn) override;
  std::string GetInteractionDescription(const std::string& itemDescription) override;

 private:
  void Buy(int shownPrice);

  int set_price = 0;  // the price outside the weekly sale
};

// The place to order in a restaurant.
class SII_RestruantStall : public SceneInteractItem {
 protected:
  void InitFunc() override;
};

// A display without anything for sale.
class SII_Shop : public SceneInteractItem {
 protected:
  void InitFunc() override;
};

// The catalogue of the furniture shop. Its prices are a tenth lower than elsewhere.
class SII_CoralLamp : public SceneInteractItem {
 public:
  void RefreshSaleItems();
  void OpenStore();
  void Describe(Fields& fields) override;

 protected:
  void InitFunc() override;

 private:
  std::string _optionName = "浏览AKEA家具", _storeName = "AKEA家居陈列", _emptyTips = "暂时没有可陈列的家具";
  std::vector<std::string> AkeaFurnitureIds;  // in the alphabetical order of their Chinese names
  CommonBuyItem::List _saleItems;
};

// Two figures in a sponsored outfit. The server chooses the outfit; without it, the figures are hidden.
class SII_MLRSepcial : public SceneInteractItem {
 public:
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
  void Describe(Fields& fields) override;
  void UpdateSelfIsShowStatus() override;

 protected:
  void InitFunc() override;

 private:
  void Dress(ShowPawn& figure, std::string_view outfit, int hairColor) const;

  std::string _set_special_id;
  std::string _station_name = "M.L.R特别支持展台", _url_str, _desc;
  Ref<ShowPawn> _left_pawn, _right_pawn;
  bool _has_equip_id = true, _is_only_left = false, _overrideHairColor = false;
  int _leftHairColorPreset = 0, _rightHairColorPreset = 0;
};

// A sponsored piece of furniture. The server chooses it; without its record, it is hidden.
class SII_SpecialFurniture : public SceneInteractItem {
 public:
  static bool GetBool(const Json& value);             // also accepts numbers and texts
  static int ParsePriceToInt(std::string_view text);  // reads the digits of the text
  void TryPurchaseWithCash();

  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
  void Describe(Fields& fields) override;

 protected:
  void InitFunc() override;

 private:
  void UpdateTextDisplays();

  std::string _specialId, _stationName = "AKEA特别家具";
  Ref<TextRenderer> _priceText;
  Ref<GSceneText> _nameText;
  Ref<SpriteRenderer> _picture;
  std::string _itemId, _priceRaw, _desc, _supportLink;
  bool _hasCashPurchase = false;
  int _priceCashValue = 0;
};

}  // namespace seaside
