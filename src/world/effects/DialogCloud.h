#pragma once
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class Object;
class SpriteRenderer;
class TextRenderer;

enum class DialogType {
  TXT_,
  AIXIN_,
  AIXIN_LIEKAI_,
  NEED_FEED_,
  AIXIN_TWO_,
  IN_DIALOG_,
  GAN_TAN_HAO_,
  ITEM_SPRITE,
  MAKE_ITEM_,
  ORDER_,
  SLEEP_,
  ANGRY_
};
std::vector<const char*> NamesOf(DialogType);

// The bubble over a character, an animal or a machine. It shows a text, a feeling, an item or an order. The
// tail points to the bubble's object. The visible parts are created when the bubble is first shown.
class DialogCloud : public Component {
 public:
  // Shows something for `seconds` and replaces what was shown before. For ITEM_SPRITE and ORDER_ the text is
  // an item's id.
  void Show(DialogType type, float seconds, std::string_view text = "");
  void Hide();
  bool IsInShow() const { return _isInShow; }
  float Top() const;  // the bubble's upper edge in the world
  const std::string& SetTxt() const { return _setTxt; }
  DialogType TDialogType() const { return _dialogType; }

  void OnWake() override { SetEnabled(_isInShow); }  // who says nothing costs nothing
  void OnLateFrame() override;
  void Describe(Fields& fields) override;

 private:
  void SetIsInShow(bool isShown);
  Vec2 ShowText();  // each of these returns the size of its content
  Vec2 ShowPicture();
  void KeepReadable();
  Box Area() const;                   // where the bubble is in the world
  void RiseAboveOthers(float share);  // moves that share of the way

  Ref<Object> _dialogCloudBody;
  Ref<SpriteRenderer> _bubble, _picture;
  Ref<TextRenderer> _text;
  std::string _setTxt;
  DialogType _dialogType = DialogType::TXT_;
  Vec2 _size;               // of the bubble without its tail
  float _height = 0;        // from the tip of the tail
  float _lastShowTime = 0;  // the seconds that remain
  float _rise = 0;          // above its usual place
  bool _isInShow = false;
};

}  // namespace seaside
