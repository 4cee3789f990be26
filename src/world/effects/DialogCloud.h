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

// The bubble over a character, an animal or a machine: a text, a feeling, an item or an order. Its object
// stands where the tail points to; what is seen of it is made when it first shows.
class DialogCloud : public Component {
 public:
  // For so many seconds, in place of what it shows now. For ITEM_SPRITE and ORDER_ the text is an item's id.
  void Show(DialogType type, float seconds, std::string_view text = "");
  void Hide();
  bool IsInShow() const { return _isInShow; }
  float Top() const;  // of the bubble, in the world
  const std::string& SetTxt() const { return _setTxt; }
  DialogType TDialogType() const { return _dialogType; }

  void OnLateFrame() override;
  void Describe(Fields& fields) override;

 private:
  void SetIsInShow(bool isShown);
  Vec2 ShowText();  // each gives the size of what it shows
  Vec2 ShowPicture();
  void KeepReadable();

  Ref<Object> _dialogCloudBody;
  Ref<SpriteRenderer> _bubble, _picture;
  Ref<TextRenderer> _text;
  std::string _setTxt;
  DialogType _dialogType = DialogType::TXT_;
  float _height = 0;        // from where the tail points to
  float _lastShowTime = 0;  // seconds that are left
  bool _isInShow = false;
};

}  // namespace seaside
