#pragma once
#include "items/CookContainer.h"
#include "world/objects/SceneInteractItem.h"

#include <string>

namespace seaside {

class AudioSource;
class TextRenderer;

// A kitchen appliance: one fills and starts it, and fetches the dish when its time is over. Whoever uses it
// before then gets the ingredients back. A load does not resume its work.
class SII_CookTool : public SceneInteractItem {
 public:
  CookContainer& TCookContainer() { return _cookContainer; }
  const std::string& CookProcessName() const { return _cook_process_name; }
  bool IsFeed() const { return _isFeed; }
  bool IsInWork() const { return _isInWork; }
  int AccMinute() const;  // of the present work

  virtual void BeginWork();
  void CancelWork();
  void OnGetAllOutputs();

  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
  bool CanGet(Ref<PawnController> pawn) override;
  bool CanMove(Ref<PawnController>) override { return !_builtInFixture; }
  void UpdateSelfIsShowStatus() override { UpdateLook(); }
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;

 protected:
  void InitFunc() override;
  virtual void onFinishWork();
  // Shows what it is doing; called whenever that has changed.
  virtual void UpdateLook();
  bool IsDone() const;  // a dish waits in it
  float Progress() const;
  void SetIsPlay(bool plays);  // its animation

 private:
  void tickMinute();
  void onEndWork();

  CookContainer _cookContainer;
  std::string _cook_process, _cook_process_name = "烹饪";
  bool _isFeed = false;          // makes feed and fertiliser
  bool _builtInFixture = false;  // belongs to the room
  float _electricFeePerMinute = 0.1f;
  int _need_minutes = 60;                      // 0: not the clock says when it is done
  bool _isInWork = false, _hasCooked = false;  // the latter: what waits in it is a dish, not the ingredients
  int _lastTimeStamp = 0;                      // game seconds; when the work began
  int _minuteListener = 0;

  // Any of these may be left out.
  Ref<AudioSource> _audio_work;
  Ref<TextRenderer> _txt_lasttime;
  Ref<Object> _txt_ok, _smoke;
};

// Rice cooker: its lid rattles when the rice is done.
class SII_Dianfanbao : public SII_CookTool {
  void UpdateLook() override;
};

// Stir-fry machine
class SII_Chaocaiji : public SII_CookTool {};

// Mixer: it shakes while it works.
class SII_Jiaobanji : public SII_CookTool {
 protected:
  void UpdateLook() override;
};

// Juicer: the juice rises, too.
class SII_Zhazhiji : public SII_Jiaobanji {
 public:
  void Describe(Fields& fields) override;

 private:
  void UpdateLook() override;

  Ref<Object> _sprite_water;
  float _sprite_scale_min = 0, _sprite_scale_max = 1;
};

// Oven: it glows, and rings at the end.
class SII_Kaoxiang : public SII_CookTool {
 public:
  void Describe(Fields& fields) override;

 private:
  void onFinishWork() override;
  void UpdateLook() override;

  Ref<AudioSource> _audio_finish;
  Ref<Object> _mask_work;
};

// Stove: the player fries by hand. Who minds the heat has the dish at once, and else the ingredients back.
class SII_Zaotai : public SII_CookTool {
 public:
  void BeginWork() override;

 private:
  void InitFunc() override;
};

// Charges the house that the thing stands in, if any.
void ChargeElectricity(const SceneItem& thing, float fee);

}  // namespace seaside
