#pragma once
#include "ui/UIPanel.h"

#include <vector>

namespace seaside {

class Animator;
class GButton;
class Image;
class Label;
class ManProperty;
class PropertyCell;

// The display of the main screen: time, weather, needs, money, and the buttons to everything else.
class ClockPanel : public UIPanel {
 public:
  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  void updateUI();

  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  void BindButtons();
  static void SaveToCloud();
  void ReadMoney();
  void ShowMoney();
  void ShowMails();

  // For a player who is caught in the scenery: once a day as it is, and again for a film.
  static void onInvokeFlee();
  static void fleeFunc();

  Ref<GButton> _btn_beg, _btn_mail, _btn_map, _btn_option, _btn_save, _btn_cloud_save, _btn_flee, _btn_wufu;
  Ref<GButton> btn_switchIngamedebug, btn_money, btn_popularty;
  Ref<PropertyCell> _property_energy, _property_full, _property_blood, _property_lung, _property_yangqiguan;
  Ref<Label> txt_time, txt_day, txt_money, txt_popularty, txt_reddot;
  Ref<Object> _obj_mail_reddot;
  std::vector<Ref<Object>> _weatherObjList;  // by WeatherType
  Ref<Image> _img_sun;                       // the moon at night

  // The numbers roll from what is seen to what the player has.
  int _targetMoney = 0, _targetPopularty = 0, _thisMoney = 0, _thisPopularty = 0;
  int _changeValPreUpdate = 1;  // popularity, each frame
  int _mailCount = -1;          // as it is shown
};

}  // namespace seaside
