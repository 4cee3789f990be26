#pragma once
#include "items/CookContainer.h"
#include "world/objects/SceneInteractItem.h"

#include <string>

namespace seaside {

class AudioSource;
class TextRenderer;

// A kitchen appliance. The player fills it, starts it and takes the dish when the time is over. Stopping it
// earlier returns the ingredients. Loading a save doesn't continue the cooking.
class SII_CookTool : public SceneInteractItem {
 public:
  CookContainer& TCookContainer() { return _cookContainer; }
  const std::string& CookProcessName() const { return _cook_process_name; }
  bool IsFeed() const { return _isFeed; }
  bool IsInWork() const { return _isInWork; }
  int AccMinute() const;  // since the start of the cooking

  virtual void BeginWork();
  void CancelWork();
  void OnGetAllOutputs(bool isBrokenOff = false);  // tells the player if there is no such recipe
  void TellOfIngredients();                        // a message if it holds any

  std::vector<CommonOption> GetMainScreenOptions(Ref<PawnController> pawn) override;
  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
  const char* MoveRefusal(Ref<PawnController> pawn) override;
  const char* GetRefusal(Ref<PawnController> pawn) override;
  bool IsEmpty() const override;
  void UpdateSelfIsShowStatus() override { UpdateLook(); }
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;

 protected:
  void InitFunc() override;
  virtual void onFinishWork();
  // Shows the present state. Called after each change.
  virtual void UpdateLook();
  bool IsDone() const;  // whether a dish is ready
  float Progress() const;
  void SetIsPlay(bool plays);  // starts or stops the animation

 private:
  void tickMinute();
  void onEndWork();

  CookContainer _cookContainer;
  std::string _cook_process, _cook_process_name = "烹饪";
  bool _isFeed = false;          // it makes feed and fertiliser
  bool _builtInFixture = false;  // it is a part of the room
  float _electricFeePerMinute = 0.1f;
  int _need_minutes = 60;                      // 0: a player's action ends the cooking, not the clock
  bool _isInWork = false, _hasCooked = false;  // the latter: the content is a dish, not the ingredients
  int _lastTimeStamp = 0;                      // the start of the cooking, in game seconds
  int _minuteListener = 0;

  // Each of these is optional.
  Ref<AudioSource> _audio_work;
  Ref<TextRenderer> _txt_lasttime;
  Ref<Object> _txt_ok, _smoke;
};

// Rice cooker. Its lid rattles when the rice is done.
class SII_Dianfanbao : public SII_CookTool {
  void UpdateLook() override;
};

// Stir-fry machine
class SII_Chaocaiji : public SII_CookTool {};

// Mixer. It shakes while it works.
class SII_Jiaobanji : public SII_CookTool {
 protected:
  void UpdateLook() override;
};

// Juicer. It also shows the rising juice.
class SII_Zhazhiji : public SII_Jiaobanji {
 public:
  void Describe(Fields& fields) override;

 private:
  void UpdateLook() override;

  Ref<Object> _sprite_water;
  float _sprite_scale_min = 0, _sprite_scale_max = 1;
};

// Oven. It glows, and rings at the end.
class SII_Kaoxiang : public SII_CookTool {
 public:
  void Describe(Fields& fields) override;

 private:
  void onFinishWork() override;
  void UpdateLook() override;

  Ref<AudioSource> _audio_finish;
  Ref<Object> _mask_work;
};

// Stove. The player fries by hand, and gets the dish at once, or the ingredients back after a failure.
class SII_Zaotai : public SII_CookTool {
 public:
  void BeginWork() override;

 private:
  void InitFunc() override;
};

// Adds the electricity to the bill of the house that contains the thing, if any.
void ChargeElectricity(const SceneItem& thing, float fee);

}  // namespace seaside
