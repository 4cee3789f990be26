#pragma once
#include "engine/scene/Component.h"
#include "ui/tooltips/KeyValueStringPair.h"

namespace seaside {

class Label;

// A line with a name and a text. Its height follows the text.
class UIKeyValuePairCell : public Component {
 public:
  const KeyValueStringPair& KVPair() const { return _kvpair; }
  void SetKVPair(KeyValueStringPair pair);
  void Describe(Fields& fields) override;

 private:
  Ref<Label> txt_key, txt_value;
  KeyValueStringPair _kvpair;
};

}  // namespace seaside
