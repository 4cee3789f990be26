#pragma once
#include "core/Singleton.h"
#include "engine/base/Vector.h"

#include <string>

namespace seaside {

class SpriteRenderer;
class TextRenderer;
struct Picture;

// A thing that needs a certain tool. A label shows that when the player comes near.
class ItemGuideInterface {
 public:
  virtual ~ItemGuideInterface() = default;
  virtual bool IsEnable() = 0;
  virtual std::string GetGuideName() = 0;  // in Simplified Chinese
  virtual std::string GetKeyName() = 0;
  virtual bool GetHasBegin() = 0;
  virtual float GetProcess() = 0;  // the progress of the work, from 0 to 1
  virtual Ref<Object> GetItemObject() = 0;
  virtual const Picture* GetSprite() = 0;
  virtual std::string GetReleventItemId() = 0;
};

// Shows the label above the nearest of these things.
class ItemGuideManager : public SingletonManager<ItemGuideManager> {
 public:
  Ref<ItemGuideInterface> ThisItemGuide() const { return _thisItemGuide; }
  // `reach` is the part of a thing that the player comes into.
  static Ref<ItemGuideInterface> GuideOf(const Object& reach);
  // Ignored if the present one is just as near.
  void OfferItemGuide(Ref<ItemGuideInterface> guide);
  // Shows the nearest one that is in reach now, or hides the label.
  void LookForNext();
  // Hands the player the tool that the label asks for, or tells where to get it. Returns false if it is in
  // the hand already, or if there is no label.
  bool TakeTool();
  // Turns the player, whose tools work in front of them, to the thing if the tool for it is in the hand.
  void FaceWork();

  void Describe(Fields& fields) override;
  void OnFrame() override;

  bool IsToolInHand() const;

 private:
  int ToolIndex() const;

  Ref<ItemGuideInterface> _thisItemGuide;
  Ref<Object> _item_guide_body, _item_guide_process, _item_guide_fill;
  Vec3 _item_guide_offset;
  Ref<TextRenderer> _txt_key_name, _txt_guide_name;
  Ref<SpriteRenderer> _item_guide_sprite;
};

}  // namespace seaside
