#pragma once
#include "ui/widgets/TitleToggleCell.h"

#include <memory>

namespace seaside {

class MailStruct;

// One mail in the list of mails.
class MailCell : public TitleToggleCell {
 public:
  std::shared_ptr<MailStruct> TMailStruct() const { return _mailStruct; }
  void SetTMailStruct(std::shared_ptr<MailStruct> mail);

  void Describe(Fields& fields) override;

 private:
  Ref<Label> txt_title, txt_content, txt_mailTime;
  Ref<Object> _obj_unRead, _obj_hadRead;
  Ref<Object> _obj_toGet;  // shown if the mail was read but still holds a gift
  std::shared_ptr<MailStruct> _mailStruct;
};

}  // namespace seaside
