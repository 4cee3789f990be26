/*
 * Gives each panel id as a compile-time string, so a mistyped constant stops the build instead of
 * failing a lookup at run time. The text of each constant equals its identifier. The members are
 * static and constexpr, which also makes them inline: no object is needed, and many sources can
 * include the header without a separate definition. They are plain character pointers, so ==
 * between two of them compares addresses; compare them as std::string or std::string_view to
 * compare the letters.
 */
#pragma once
namespace seaside {

// The ids of all panels. CommonSelectionPanel, CommonBegPanel, CommonDescPanel, RedeemCodePanel and
// DivingBuyPanel have no row in the panel table, so they can't be opened.
struct UIPanelIndex {
  // Only the quoted text exists at run time. Renaming the identifier leaves the id as it was,
  // while changing the text makes a different id, which must still match the row of that panel in
  // the panel table.
  static constexpr const char* ClockPanel = "ClockPanel";
  static constexpr const char* QuickMsgPanel = "QuickMsgPanel";
  static constexpr const char* BlackPanel = "BlackPanel";
  static constexpr const char* MoneyPanel = "MoneyPanel";
  static constexpr const char* DownDialogPanel = "DownDialogPanel";
  // Compiles like any other id although it has no row, so a successful build doesn't tell whether
  // a panel can be opened.
  static constexpr const char* CommonSelectionPanel = "CommonSelectionPanel";
  static constexpr const char* MainPropertyPanel = "MainPropertyPanel";
  static constexpr const char* SimpleProgressPanel = "SimpleProgressPanel";
  static constexpr const char* CommonBegPanel = "CommonBegPanel";
  static constexpr const char* NumberSetPanel = "NumberSetPanel";
  static constexpr const char* PriceSetPanel = "PriceSetPanel";
  static constexpr const char* SelectItemPanel = "SelectItemPanel";
  static constexpr const char* MainScreenTaskPanel = "MainScreenTaskPanel";
  static constexpr const char* CardFightPanel = "CardFightPanel";
  static constexpr const char* HandItemOptionPanel = "HandItemOptionPanel";
  static constexpr const char* SecondOptionPanel = "SecondOptionPanel";
  static constexpr const char* RightDownPopPanel = "RightDownPopPanel";
  static constexpr const char* HouseStatusPanel = "HouseStatusPanel";
  static constexpr const char* CommonDescPanel = "CommonDescPanel";
  static constexpr const char* CardComprehendPanel = "CardComprehendPanel";
  static constexpr const char* BegExchangePanel = "BegExchangePanel";
  // A separate id from CommonItemBuyPanel below, despite the similar name.
  static constexpr const char* CommonBuyPanel = "CommonBuyPanel";
  static constexpr const char* DownPropertyPanel = "DownPropertyPanel";
  static constexpr const char* ShowBlackUpDownPanel = "ShowBlackUpDownPanel";
  static constexpr const char* MakeItemPanel = "MakeItemPanel";
  // A class of this name exists in the namespace too. The scope of the struct keeps them apart, so
  // the id needs the UIPanelIndex:: prefix.
  static constexpr const char* FloatWindowPanel = "FloatWindowPanel";
  static constexpr const char* SkillAddExpPanel = "SkillAddExpPanel";
  static constexpr const char* DamagePanel = "DamagePanel";
  static constexpr const char* TimeFlowPanel = "TimeFlowPanel";
  // These letters are also the end of "InfoConfirmPanel". Ids must be compared whole: a search for
  // this text within an id would match both.
  static constexpr const char* ConfirmPanel = "ConfirmPanel";
  static constexpr const char* BulletinBoardPanel = "BulletinBoardPanel";
  static constexpr const char* ItemBreakDownPanel = "ItemBreakDownPanel";
  static constexpr const char* VehicleStatusPanel = "VehicleStatusPanel";
  static constexpr const char* CookBegPanel = "CookBegPanel";
  static constexpr const char* RecipePanel = "RecipePanel";
  static constexpr const char* BuildingPanel = "BuildingPanel";
  static constexpr const char* InspirationMachinePanel = "InspirationMachinePanel";
  static constexpr const char* GetInspirationTagPanel = "GetInspirationTagPanel";
  static constexpr const char* DownBlackGuidePanel = "DownBlackGuidePanel";
  static constexpr const char* FuelBegPanel = "FuelBegPanel";
  static constexpr const char* StallPanel = "StallPanel";
  static constexpr const char* MainScreenInteractPanel = "MainScreenInteractPanel";
  static constexpr const char* ItemPopPanel = "ItemPopPanel";
  static constexpr const char* WheelPanel = "WheelPanel";
  static constexpr const char* GuitarPlayPanel = "GuitarPlayPanel";
  static constexpr const char* DivingStatusPanel = "DivingStatusPanel";
  static constexpr const char* RedeemCodePanel = "RedeemCodePanel";
  static constexpr const char* TravelSalerBuyPanel = "TravelSalerBuyPanel";
  static constexpr const char* NewBuyPanel = "NewBuyPanel";
  static constexpr const char* PlayerGuidePanel = "PlayerGuidePanel";
  static constexpr const char* MapPanel = "MapPanel";
  static constexpr const char* DeadPanel = "DeadPanel";
  static constexpr const char* SleepPanel = "SleepPanel";
  static constexpr const char* CommonItemBuyPanel = "CommonItemBuyPanel";
  static constexpr const char* ItemFloatWindowWithButtonPanel = "ItemFloatWindowWithButtonPanel";
  static constexpr const char* TaxiPanel = "TaxiPanel";
  static constexpr const char* MainScreenPeopleInteractPanel = "MainScreenPeopleInteractPanel";
  static constexpr const char* DancePlayPanel = "DancePlayPanel";
  static constexpr const char* InfoConfirmPanel = "InfoConfirmPanel";
  static constexpr const char* SystemInfoPanel = "SystemInfoPanel";
  static constexpr const char* CoalPanel = "CoalPanel";
  static constexpr const char* HammerPanel = "HammerPanel";
  static constexpr const char* HairStylePanel = "HairStylePanel";
  static constexpr const char* DivingBuyPanel = "DivingBuyPanel";
  static constexpr const char* DivingTaskPanel = "DivingTaskPanel";
  static constexpr const char* GetBackItemPanel = "GetBackItemPanel";
  static constexpr const char* WardrobePanel = "WardrobePanel";
  static constexpr const char* MLRChoiceBuyPanel = "MLRChoiceBuyPanel";
  static constexpr const char* WufuPanel = "WufuPanel";
  static constexpr const char* FishTankPanel = "FishTankPanel";
  static constexpr const char* FishPlacePanel = "FishPlacePanel";
  static constexpr const char* LoverChangeClothPanel = "LoverChangeClothPanel";
  // The spelling "Tooptip" is part of the id. Changing it in the text means changing it in the
  // same step wherever the id is stored as text.
  static constexpr const char* LostItemBoxTooptipPanel = "LostItemBoxTooptipPanel";
  static constexpr const char* ClothCompendiumPanel = "ClothCompendiumPanel";
  static constexpr const char* LanternRiddlePanel = "LanternRiddlePanel";
  // A constant added here only introduces a name. To be opened, the panel also needs its row in
  // the panel table.
  static constexpr const char* CookProcessPanel = "CookProcessPanel";
};

}  // namespace seaside
