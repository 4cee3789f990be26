#pragma once
#include "world/objects/SceneInteractItem.h"

#include <algorithm>

namespace seaside {

class SpriteRenderer;
class TextRenderer;

// A lamp. Those of a place make it bright at night.
class SII_Light : public SceneInteractItem {
 public:
  bool IsOn() const { return _isOn; }
  void SetIsOn(bool isOn);
  float LightContribution() const { return std::max(_light_ratio, 0.f); }

  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
  std::vector<CommonOption> GetMainScreenOptions(Ref<PawnController> pawn) override;
  void OnRemovePlaced() override;
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;

 protected:
  void InitFunc() override;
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

// A lamp that is only looked at.
class SII_Lamp : public SceneInteractItem {
 public:
  bool IsOn() const { return _isOn; }
  void SetIsOn(bool isOn) { _isOn = isOn; }
  void Describe(Fields& fields) override;

 private:
  bool _isOn = false;
};

// Keeps the colour that it was painted in.
class SII_Wall : public SceneItem {
 public:
  Ref<SpriteRenderer> SpriteWall() const { return _sprite_wall; }
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;

 private:
  Ref<SpriteRenderer> _sprite_wall;
};

// Placed against a wall, it paints it.
class SII_PaintBucket : public SceneItem {
 public:
  void OnPaint(Ref<SII_Wall> wall) const;
  void Describe(Fields& fields) override;

 private:
  Color _set_color;
};

// For whoever lays out a place: numbers and fades the pictures below it.
class SpriteLayerHelperTool : public Component {
 public:
  void GetAllRenders();
  void SetOrder();
  void SetAlpha();
  static int MakeOrders(int order, const Object& object);  // answers the next free one
  void Describe(Fields& fields) override;

 private:
  int baseOrder = 0;
  std::vector<Ref<SpriteRenderer>> _allRenders;
  std::vector<Ref<TextRenderer>> _allTexMeshs;
  float _setAlpha = 1;
};

}  // namespace seaside
