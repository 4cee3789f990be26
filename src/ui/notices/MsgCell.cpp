/*
 * Shows a text at full alpha, fades it and then raises onGone. PlayMsg and Fade both use
 * FadeAfter, which replaces the running sequence. The cell doesn't remove itself but leaves that
 * to the listener of onGone.
 */
#include "ui/notices/MsgCell.h"

#include "core/GText.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"

namespace seaside {

REGISTER_COMPONENT(MsgCell);

void MsgCell::PlayMsg(std::string_view text, float seconds, const Picture* sprite) {
  SetMsgVal(text);
  Host().Get<AlphaGroup>()->SetAlpha(1);
  _isFading = false;
  // With 4 seconds it stays for 3, fades for 1, and onGone comes at 4.5.
  FadeAfter(0.75f * seconds, 0.25f * seconds);
  if (sprite && img_msg) img_msg->SetSprite(sprite);
}

void MsgCell::Fade() {
  // QuickMsgPanel may call this every frame; without the flag each call would start the fade anew.
  if (!std::exchange(_isFading, true)) FadeAfter(0, 0.2f);
}

void MsgCell::FadeAfter(float wait, float seconds) {
  const Ref<AlphaGroup> group = Host().Get<AlphaGroup>();
  seq.Kill();
  seq = Sequence();
  seq.InRealTime()  // also while a time skip hurries everything else
      .Wait(wait)
      .Tween(
          group, 0.f, seconds, [group] { return group->Alpha(); },
          [group](float alpha) { group->SetAlpha(alpha); })
      .Wait(0.5f)
      .Call(this, [this] { onGone(); });
}

void MsgCell::SetMsgVal(std::string_view text) {
  val_msg = text;
  txt_msg->SetText(text);
}

void MsgCell::Describe(Fields& fields) {
  FIELDS(txt_msg, img_msg);
  fields.Read("MsgVal", [this] { return val_msg; });
}

}  // namespace seaside
