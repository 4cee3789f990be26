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

// The main display: time, weather, the player's needs and money, and buttons for the other panels.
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
  void CheckKeys();

  // Frees a player who is stuck in the scenery: once a day for free, and again after watching a video.
  static void onInvokeFlee();
  static void fleeFunc();

  Ref<Object> _map_key;  // the picture of the key on its button
  Ref<GButton> _btn_beg, _btn_mail, _btn_map, _btn_option, _btn_save, _btn_cloud_save, _btn_flee, _btn_wufu;
  Ref<GButton> btn_switchIngamedebug, btn_money, btn_popularty;
  Ref<PropertyCell> _property_energy, _property_full, _property_blood, _property_lung, _property_yangqiguan;
  Ref<Label> txt_time, txt_day, txt_money, txt_popularty, txt_reddot;
  Ref<Object> small_buttons, _obj_mail_reddot;
  std::vector<Ref<Object>> _weatherObjList;  // the index is the WeatherType
  Ref<Image> _img_sun;                       // shows the moon at night

  // The shown numbers count up or down to the player's real ones.
  int _targetMoney = 0, _targetPopularty = 0, _thisMoney = 0, _thisPopularty = 0;
  int _changeValPreUpdate = 1;  // how much the shown popularity changes in a frame
  int _mailCount = -1;          // the number that is shown now
};

}  // namespace seaside
