#pragma once
#include "core/Singleton.h"
#include "engine/base/Vector.h"

#include <string>

namespace seaside {

class SpriteRenderer;
class TextRenderer;
struct Picture;

// A thing that wants a tool, and says so when the player comes near.
class ItemGuideInterface {
 public:
  virtual ~ItemGuideInterface() = default;
  virtual bool IsEnable() = 0;
  virtual std::string GetGuideName() = 0;  // Simplified Chinese
  virtual std::string GetKeyName() = 0;
  virtual bool GetHasBegin() = 0;
  virtual float GetProcess() = 0;  // 0 to 1, once the work has begun
  virtual Ref<Object> GetItemObject() = 0;
  virtual const Picture* GetSprite() = 0;
  virtual std::string GetReleventItemId() = 0;
};

// The label above the nearest such thing.
class ItemGuideManager : public SingletonManager<ItemGuideManager> {
 public:
  Ref<ItemGuideInterface> ThisItemGuide() const { return _thisItemGuide; }
  void SetThisItemGuide(Ref<ItemGuideInterface> guide);  // unless the present one is as near; none hides it

  void Describe(Fields& fields) override;
  void OnFrame() override;

 private:
  Ref<ItemGuideInterface> _thisItemGuide;
  Ref<Object> _item_guide_body, _item_guide_process, _item_guide_fill;
  Vec3 _item_guide_offset;
  Ref<TextRenderer> _txt_key_name, _txt_guide_name;
  Ref<SpriteRenderer> _item_guide_sprite;
};

}  // namespace seaside
