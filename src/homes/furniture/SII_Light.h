/*
 * Declares three kinds of furniture with an on/off flag: one that adds to the light of its scene,
 * one that swaps between two looks, and one that only stores the flag. The first two save the flag
 * and redraw themselves when it changes.
 */
#pragma once
#include "world/objects/SceneInteractItem.h"

#include <algorithm>

namespace seaside {

// A lamp. The lamps of a place light it at night.
class SII_Light : public SceneInteractItem {
 public:
  bool IsOn() const { return _isOn; }
  void SetIsOn(bool isOn);
  // A negative ratio counts as 0 here, while SetIsOn uses the raw value: -0.2 gives 0 here but
  // lowers the scene's total by 0.2 when switched on.
  float LightContribution() const { return std::max(_light_ratio, 0.f); }

  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
  std::vector<CommonOption> GetMainScreenOptions(Ref<PawnController> pawn) override;
  void OnRemovePlaced() override;
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;

 protected:
  void InitFunc() override;
  // Names the action and not the state: a lit lamp offers to be switched off.
  const char* SwitchName() const { return _isOn ? "关灯" : "开灯"; }

 private:
  void ShowLight();

  float _light_ratio = 0.6f;
  bool _isOn = false;
  Ref<Object> _lightObj, _lightOffObj;
};

class SII_Curtain : public SceneInteractItem {
 public:
  bool IsOn() const { return _isOn; }
  void SetIsOn(bool isOn);

  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;

 protected:
  void InitFunc() override;

 private:
  void ShowCloth();

  bool _isOn = false;
  Ref<Object> _obj_on, _obj_off;
};

// A lamp that can't be used.
class SII_Lamp : public SceneInteractItem {
 public:
  bool IsOn() const { return _isOn; }
  void SetIsOn(bool isOn) { _isOn = isOn; }
  void Describe(Fields& fields) override;

 private:
  bool _isOn = false;
};

}  // namespace seaside
