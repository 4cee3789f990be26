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

// The player's bag beside that of an appliance; a click puts one unit in, into a place of its own.
class FillBegPanel : public PhoneAppPanel {
 public:
  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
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

// Chooses the ingredients and starts the cooking.
class CookBegPanel : public FillBegPanel {
 public:
  void SetCookBeg(Ref<SII_CookTool> tool);

  void Init() override;
  void HidePanel() override;
  void Describe(Fields& fields) override;

 private:
  bool Takes(const std::shared_ptr<BegItem>& item) const override;

  Ref<GButton> btn_confirm;
  Ref<SII_CookTool> _cookTook;  // until it is set to work
};

// Feeds a fire. What is in it stays there.
class FuelBegPanel : public FillBegPanel {
 public:
  void SetFuelBeg(std::string_view title, std::shared_ptr<TBeg> fuelBeg) { Fill(title, std::move(fuelBeg)); }

 private:
  bool Takes(const std::shared_ptr<BegItem>& item) const override;
};

}  // namespace seaside
