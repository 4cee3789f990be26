/*
 * Shows a speech bubble for a limited time and keeps bubbles from covering each other. Show
 * creates the parts on first use, fills in a text or a picture, sizes the bubble around it and
 * enters it in a list shared by all bubbles. While it is shown, OnLateFrame keeps it readable and
 * on the screen, moves it above older bubbles and counts down to Hide. Hiding disables the
 * component, so the frame work stops until the next Show.
 */
#include "world/effects/DialogCloud.h"

#include "core/GText.h"
#include "engine/assets/Templates.h"
#include "engine/draw/Camera.h"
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
constexpr float kRiseSpeed = 10, kGap = 0.03f;
constexpr float kToEdge = 0.08f;
constexpr float kLongestLine = 1.9f;

// The bubbles that are shown, the oldest first.
std::vector<Ref<DialogCloud>>& Shown() {
  // An entry can become null while it is in the list, so readers have to check it.
  static std::vector<Ref<DialogCloud>> shown;
  return shown;
}

}  // namespace

// The order must match DialogType, because ShowPicture uses the enum value as the index.
std::vector<const char*> NamesOf(DialogType) {
  return {"TXT_",         "AIXIN_",      "AIXIN_LIEKAI_", "NEED_FEED_", "AIXIN_TWO_", "IN_DIALOG_",
          "GAN_TAN_HAO_", "ITEM_SPRITE", "MAKE_ITEM_",    "ORDER_",     "SLEEP_",     "ANGRY_"};
}

void DialogCloud::Show(DialogType kind, float seconds, std::string_view text) {
  if (!_dialogCloudBody) {
    _dialogCloudBody = Templates::instance().Create("dialog_cloud_body", Host());
    _dialogCloudBody->SetLayerBelow(Host().Layer());  // nobody talks who isn't seen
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
  // A picture gives 0.3 + 0.24 = 0.54 by 0.3 + 0.16 = 0.46, which is above the least size. With
  // the tail the height is 0.56. A very short text is raised to kLeastSize.
  _size = {std::max(content.x, kLeastSize.x), std::max(content.y, kLeastSize.y)};
  _bubble->SetSprite(kind == DialogType::ORDER_ ? "speech_order" : "speech_bubble");
  _bubble->SetSize(_size);
  _bubble->Host().SetLocalPosition({0, kTail + _size.y / 2, 0});
  _height = kTail + _size.y;
  SetIsInShow(true);
  KeepReadable();
  // A share of 1 puts the bubble in its free place at once; later frames let it glide.
  // KeepReadable goes first because Area depends on the bubble's sideways shift.
  RiseAboveOthers(1);
}

Vec2 DialogCloud::ShowText() {
  _text->SetText(_setTxt);
  _text->WrapEvenly(kLongestLine);
  return _text->Size();
}

Vec2 DialogCloud::ShowPicture() {
  if (_dialogType != DialogType::ITEM_SPRITE && _dialogType != DialogType::ORDER_)
    _picture->SetSprite(std::string("speech_") + NamesOf(_dialogType).at(static_cast<size_t>(_dialogType)));
  else if (const ItemConfig* item = ItemConfig::GetData(_setTxt))
    _picture->SetSprite(item->Sprite());
  else
    _picture->Host().SetActive(false);
  // An unknown item id hides the picture, but the bubble keeps the same size.
  _picture->SetSize(kPictureSize);
  return kPictureSize;
}

void DialogCloud::Hide() { SetIsInShow(false); }

void DialogCloud::SetIsInShow(bool isShown) {
  SetEnabled(isShown);
  // The list changes only when the state does, so a bubble that is shown again while visible keeps
  // its rank by age. Null entries are cleared out on the way.
  if (std::exchange(_isInShow, isShown) != isShown) {
    std::erase_if(Shown(), [this](const Ref<DialogCloud>& one) { return !one || one.Get() == this; });
    if (isShown) Shown().push_back(this);
  }
  SetShown(_dialogCloudBody, isShown);
}

float DialogCloud::Top() const { return Host().Position().y + _height + _rise; }

void DialogCloud::OnLateFrame() {
  KeepReadable();
  // A frame of 0.02 seconds covers 0.2 of the remaining way. The limit of 1 keeps a long frame
  // from overshooting.
  RiseAboveOthers(std::min(1.f, Time::instance().Frame() * kRiseSpeed));
  _lastShowTime -= Time::instance().Frame();
  if (_lastShowTime <= 0) Hide();
}

// Turning a character mirrors everything below its object. This mirrors the text back.
void DialogCloud::KeepReadable() {
  if (Host().Scale().x < 0) Host().SetLocalScale({-Host().LocalScale().x, Host().LocalScale().y});
  // At the edge of the screen the bubble moves aside, and its tail stays.
  const float scale = Host().Scale().x;
  // The shift below is divided by the scale to turn world units into local ones.
  if (scale == 0) return;
  const float x = Host().Position().x, half = _size.x / 2 + kToEdge;
  const Ref<Camera> camera = Camera::Main();
  const Box view = camera ? camera->View() : Box{};
  const bool isInSight = view.min.x < x && x < view.max.x;
  // In a view from 0 to 10, a bubble of width 1 at x 9.8 has a half of 0.58, so its middle goes to
  // 9.42. If the view is too narrow for both limits, the left one wins. A speaker out of sight
  // gets no shift.
  const float place = isInSight ? std::max(std::min(x, view.max.x - half), view.min.x + half) : x;
  _bubble->Host().SetLocalPosition({(place - x) / scale, _bubble->Host().LocalPosition().y, 0});
}

Box DialogCloud::Area() const {
  const Vec2 scale{std::abs(Host().Scale().x), Host().Scale().y};
  const Vec2 middle = _bubble->Host().LocalPosition();
  const Vec2 from = Vec2(Host().Position()) +
                    Vec2((middle.x - _size.x / 2) * scale.x, (middle.y - _size.y / 2) * scale.y + _rise);
  return {from, from + Vec2(_size.x * scale.x, _size.y * scale.y)};
}

void DialogCloud::RiseAboveOthers(float share) {
  Box place = Area();
  const float height = place.Size().y, usual = place.min.y - _rise;
  const auto moveTo = [&](float y) { place = {{place.min.x, y}, {place.max.x, y + height}}; };
  moveTo(usual);
  // The list is ordered by age, not by height, so a move can lead into a bubble that was already
  // passed. Further passes catch this, and the limit of three bounds the work.
  for (int pass = 0; pass < 3; ++pass) {  // above one it may meet the next
    for (const Ref<DialogCloud>& other : Shown()) {
      if (other.Get() == this) break;  // the older ones stay where they are
      if (other && other->Host().IsActive() && other->Area().Overlaps(place))
        moveTo(other->Area().max.y + kGap);
    }
  }
  // The target is measured from the usual place, so the bubble also sinks back when the space
  // below becomes free.
  _rise += (place.min.y - usual - _rise) * share;
  const float scale = Host().Scale().y;
  _dialogCloudBody->SetLocalPosition({0, scale != 0 ? _rise / scale : 0, 0});
}

void DialogCloud::Describe(Fields& fields) {
  fields.Read("IsInShow", [this] { return _isInShow; });
  fields.Read("SetTxt", [this] { return _setTxt; });
  fields.Read("TDialogType", [this] { return _dialogType; });
}

}  // namespace seaside
