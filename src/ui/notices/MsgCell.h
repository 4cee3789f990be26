#pragma once
#include "core/resources/PoolInterface.h"
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "engine/time/Sequence.h"

#include <string>
#include <string_view>

namespace seaside {

class GText;
class Image;
struct Picture;

// One short message of the QuickMsgPanel.
class MsgCell : public Component, public PoolInterface {
 public:
  Event<> onGone;  // half a second after it has faded out

  // Fully visible for three quarters of the time, then fades out.
  void PlayMsg(std::string_view text, float seconds, const Picture* sprite);
  void Fade();  // before its time

  const std::string& MsgVal() const { return val_msg; }
  void SetMsgVal(std::string_view text);

  void InPool() override { seq.Kill(); }
  void OutPool() override {}
  void Describe(Fields& fields) override;

 private:
  void FadeAfter(float wait, float seconds);

  Ref<GText> txt_msg;
  Ref<Image> img_msg;  // none if the message has no icon
  std::string val_msg;
  Sequence seq;
  bool _isFading = false;
};

}  // namespace seaside
