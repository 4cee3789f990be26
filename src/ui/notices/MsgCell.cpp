#include "ui/notices/MsgCell.h"

#include "core/GText.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"

namespace seaside {

REGISTER_COMPONENT(MsgCell);

void MsgCell::PlayMsg(std::string_view text, float seconds, const Picture* sprite) {
  SetMsgVal(text);
  const Ref<AlphaGroup> group = Host().Get<AlphaGroup>();
  group->SetAlpha(1);
  seq.Kill();
  seq = Sequence();
  seq.Wait(0.75f * seconds)
      .Tween(
          group, 0.f, 0.25f * seconds, [group] { return group->Alpha(); },
          [group](float alpha) { group->SetAlpha(alpha); });
  if (sprite && img_msg) img_msg->SetSprite(sprite);
}

void MsgCell::SetMsgVal(std::string_view text) {
  val_msg = text;
  txt_msg->SetText(text);
}

void MsgCell::Describe(Fields& fields) {
  fields("txt_msg", txt_msg);
  fields("img_msg", img_msg);
  fields.Read("MsgVal", [this] { return val_msg; });
}

}  // namespace seaside
