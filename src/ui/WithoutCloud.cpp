#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "platform/Platform.h"

namespace seaside {

namespace {

// Replaces a text or picture about cloud saves if the store keeps the copies on this device.
class WithoutCloud : public Component {
 public:
  void OnWake() override {
    if (!Platform::instance().store->KeepsSavesOnDevice()) return;
    if (const Ref<Label> label = Host().Get<Label>()) label->SetText(_text);
    if (const Ref<Image> image = Host().Get<Image>()) image->SetSprite(_sprite);
  }
  void Describe(Fields& fields) override {
    fields("text", _text);
    fields("sprite", _sprite);
  }

 private:
  std::string _text, _sprite;
};

REGISTER_COMPONENT(WithoutCloud);

}  // namespace

}  // namespace seaside
