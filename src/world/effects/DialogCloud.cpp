#include "world/effects/DialogCloud.h"

#include "core/GText.h"
#include "engine/assets/Templates.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/TextRenderer.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "tables/ItemConfig.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(DialogCloud);

constexpr Vec2 kMargin{0.24f, 0.16f}, kPictureSize{0.3f, 0.3f}, kLeastSize{0.5f, 0.42f};
constexpr float kTail = 0.1f;  // its height
constexpr float kLongestLine = 1.9f;

}  // namespace

std::vector<const char*> NamesOf(DialogType) {
  return {"TXT_",         "AIXIN_",      "AIXIN_LIEKAI_", "NEED_FEED_", "AIXIN_TWO_", "IN_DIALOG_",
          "GAN_TAN_HAO_", "ITEM_SPRITE", "MAKE_ITEM_",    "ORDER_",     "SLEEP_",     "ANGRY_"};
}

void DialogCloud::Show(DialogType kind, float seconds, std::string_view text) {
  if (!_dialogCloudBody) {
    _dialogCloudBody = Templates::instance().Create("dialog_cloud_body", Host());
    _bubble = _dialogCloudBody->FindBelow("bubble")->Get<SpriteRenderer>();
    _picture = _dialogCloudBody->FindBelow("picture")->Get<SpriteRenderer>();
    _text = _dialogCloudBody->FindBelow("text")->Get<TextRenderer>();
  }
  const bool isText = kind == DialogType::TXT_;
  _dialogType = kind;
  _lastShowTime = seconds;
  _setTxt = isText ? GText::GetLocalizeText(text) : std::string(text);
  _text->Host().SetActive(isText);
  _picture->Host().SetActive(!isText);

  const Vec2 content = (isText ? ShowText() : ShowPicture()) + kMargin;
  const Vec2 size{std::max(content.x, kLeastSize.x), std::max(content.y, kLeastSize.y)};
  _bubble->SetSprite(kind == DialogType::ORDER_ ? "speech_order" : "speech_bubble");
  _bubble->SetSize(size);
  _bubble->Host().SetLocalPosition({0, kTail + size.y / 2, 0});
  _height = kTail + size.y;
  SetIsInShow(true);
  KeepReadable();
}

Vec2 DialogCloud::ShowText() {
  _text->SetText(_setTxt);
  _text->SetWidth(0);
  if (_text->Size().x > kLongestLine) _text->SetWidth(kLongestLine);
  return _text->Size();
}

Vec2 DialogCloud::ShowPicture() {
  if (_dialogType != DialogType::ITEM_SPRITE && _dialogType != DialogType::ORDER_)
    _picture->SetSprite(std::string("speech_") + NamesOf(_dialogType).at(static_cast<size_t>(_dialogType)));
  else if (const ItemConfig* item = ItemConfig::GetData(_setTxt))
    _picture->SetSprite(item->Sprite());
  else
    _picture->Host().SetActive(false);
  _picture->SetSize(kPictureSize);
  return kPictureSize;
}

void DialogCloud::Hide() { SetIsInShow(false); }

void DialogCloud::SetIsInShow(bool isShown) {
  _isInShow = isShown;
  SetShown(_dialogCloudBody, isShown);
}

float DialogCloud::Top() const { return Host().Position().y + _height; }

void DialogCloud::OnLateFrame() {
  if (!_isInShow) return;
  KeepReadable();
  _lastShowTime -= Time::instance().Frame();
  if (_lastShowTime <= 0) Hide();
}

// Turning a character mirrors everything below its object. This mirrors the text back.
void DialogCloud::KeepReadable() {
  if (Host().Scale().x < 0) Host().SetLocalScale({-Host().LocalScale().x, Host().LocalScale().y});
}

void DialogCloud::Describe(Fields& fields) {
  fields.Read("IsInShow", [this] { return _isInShow; });
  fields.Read("SetTxt", [this] { return _setTxt; });
  fields.Read("TDialogType", [this] { return _dialogType; });
}

}  // namespace seaside
