#pragma once
#include "ui/widgets/TitleToggleCell.h"

#include <memory>

namespace seaside {

class MailStruct;

// A letter in the list of them.
class MailCell : public TitleToggleCell {
 public:
  std::shared_ptr<MailStruct> TMailStruct() const { return _mailStruct; }
  void SetTMailStruct(std::shared_ptr<MailStruct> mail);

  void Describe(Fields& fields) override;

 private:
  Ref<Label> txt_title, txt_content, txt_mailTime;
  Ref<Object> _obj_unRead, _obj_hadRead;
  Ref<Object> _obj_toGet;  // it was read, and something is still in it
  std::shared_ptr<MailStruct> _mailStruct;
};

}  // namespace seaside
