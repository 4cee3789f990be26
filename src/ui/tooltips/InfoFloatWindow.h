#pragma once
#include "engine/scene/Component.h"
#include "ui/tooltips/FloatInfo.h"

#include <optional>

namespace seaside {

class GText;
class Label;
class Layout;

// The content of an info tooltip. Its size follows the text.
class InfoFloatWindow : public Component {
 public:
  void UpdateUI(const FloatInfo& floatinfo);

  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  void updateUISize();

  Ref<Layout> _body;
  Ref<GText> txt_title;
  Ref<Label> txt_second_title;
  Ref<GText> txt_desc;
  float _minBodyHeight = 0;
  std::optional<FloatInfo> _thisfloatInfo;
};

}  // namespace seaside
