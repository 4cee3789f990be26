#pragma once
#include "ui/PhoneAppPanel.h"

#include <memory>
#include <string_view>

namespace seaside {

class BegItem;
class BegUIPanel;
class GText;
class SII_CookTool;
class TBeg;

// The player's bag beside an appliance's bag. A click moves one unit into a slot of its own.
class FillBegPanel : public PhoneAppPanel {
 public:
  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  bool IsCostly() const override { return true; }
  void Describe(Fields& fields) override;

 protected:
  virtual bool Takes(const std::shared_ptr<BegItem>& item) const = 0;
  void Fill(std::string_view title, std::shared_ptr<TBeg> target);

  Ref<BegUIPanel> _myBegUI, _cookBegUI;

 private:
  Ref<GButton> btn_cancel;
  Ref<GText> txt_cook_tool;
  std::shared_ptr<TBeg> _target;
};

// Lets the player choose the ingredients and start the cooking.
class CookBegPanel : public FillBegPanel {
 public:
  void SetCookBeg(Ref<SII_CookTool> tool);

  void Init() override;
  void HidePanel() override;
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  bool Takes(const std::shared_ptr<BegItem>& item) const override;

  Ref<GButton> btn_confirm;
  Ref<GText> txt_stars;
  Ref<SII_CookTool> _cookTook;  // set until the cooking starts
};

// Adds fuel to a fire. It can't be taken out again.
class FuelBegPanel : public FillBegPanel {
 public:
  void SetFuelBeg(std::string_view title, std::shared_ptr<TBeg> fuelBeg) { Fill(title, std::move(fuelBeg)); }

 private:
  bool Takes(const std::shared_ptr<BegItem>& item) const override;
};

}  // namespace seaside
