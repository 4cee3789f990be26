#pragma once
#include "world/objects/SceneInteractItem.h"

#include <memory>
#include <string>

namespace seaside {

class AudioSource;
class TBeg;
class TextRenderer;

// Furniture with a bag for the player's things. It can only be taken back while it is empty.
class SII_Storage : public SceneInteractItem {
 public:
  const std::shared_ptr<TBeg>& OwnBeg() const { return _ownBeg; }

  const char* MoveRefusal(Ref<PawnController> pawn) override;
  const char* GetRefusal(Ref<PawnController> pawn) override;
  bool IsEmpty() const override;
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;

 protected:
  using Rule = bool (*)(const std::shared_ptr<BegItem>&);  // returns true for items that may not be put in
  void InitBeg(std::string id);
  void AddOpenOption(std::string option, std::string title, Rule refuses);

  int _capacity = 12;
  std::shared_ptr<TBeg> _ownBeg;
  bool _builtInFixture = false;  // it is a part of the room
};

// Cabinet. It accepts everything.
class SII_Cabient : public SII_Storage {
 public:
  const char* MoveRefusal(Ref<PawnController> pawn) override;
  void Describe(Fields& fields) override;

 private:
  void InitFunc() override;

  std::string _cabientName = "柜子";
};

// Wardrobe. It accepts clothes, and the player can get dressed from it.
class SII_Wardrobe : public SII_Storage {
  void InitFunc() override;
};

// Fridge. Food is frozen after an hour in it, and until an hour after it was taken out.
class SII_Binxiang : public SII_Storage {
 public:
  const char* GetRefusal(Ref<PawnController> pawn) override;
  void Describe(Fields& fields) override;

 private:
  void InitFunc() override;
  void Freeze();

  float _electricFeePerHour = 0;
};

// Microwave. Heated food stays hot for half an hour.
class SII_Weibolu : public SII_Storage {
 public:
  bool IsInUse() const { return _isInUse; }
  void SetIsInUse(bool isInUse);

  void UpdateSelfIsShowStatus() override;
  void Describe(Fields& fields) override;

 private:
  void InitFunc() override;
  void tickMinute();
  void finishUse();

  int _setUseMinutes = 20, _lastMinute = 0;
  bool _isInUse = false;
  int _minuteListener = 0;
  Ref<TextRenderer> _txt_lasttime;
  Ref<Object> _mask_work;  // how it looks in use
  Ref<AudioSource> _audio_work, _audio_finish;
};

}  // namespace seaside
