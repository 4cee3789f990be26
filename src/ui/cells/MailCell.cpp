#include "ui/cells/MailCell.h"

#include "core/GText.h"
#include "core/Game.h"
#include "core/time/G_Time.h"
#include "engine/scene/Fields.h"
#include "social/mail/MailStruct.h"
#include "ui/cells/CellParts.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(MailCell);
constexpr int kTwoDays = 2 * 86400;  // game seconds
constexpr float kLetterRoom = 11;    // for the beginning of the letter, in Chinese characters

// A salutation is a first line that doesn't end like a sentence.
std::string_view WithoutSalutation(std::string_view letter) {
  const size_t end = letter.find('\n');
  const std::string_view first = letter.substr(0, end);
  const auto endsFirst = [first](std::string_view sign) { return first.ends_with(sign); };
  constexpr std::string_view kSentenceEnds[] = {".", "!", "?", "。", "！", "？", "…", "~", "～"};
  if (end == letter.npos || std::ranges::any_of(kSentenceEnds, endsFirst)) return letter;
  return letter.substr(end + 1);
}

std::string DayOf(const MailStruct& mail) {
  const G_Time& now = Clock();
  if (GameSeconds() - mail._secondStamp > kTwoDays) return mail.GetMonthDay();  // of any year
  if (now.Month() == mail._month && now.Day() == mail._day) return GText::GetLocalizeText("今天");
  G_Time dayAfter;
  dayAfter.SetYear(now.Year());
  dayAfter.SetMonth(mail._month);
  dayAfter.SetDay(mail._day + 1);
  dayAfter.updateTime();  // the day after the last one of a month is the first of the next
  if (now.Month() == dayAfter.Month() && now.Day() == dayAfter.Day()) return GText::GetLocalizeText("昨天");
  return mail.GetMonthDay();
}

}  // namespace

void MailCell::Describe(Fields& fields) {
  TitleToggleCell::Describe(fields);
  FIELDS(txt_title, txt_content, txt_mailTime, _obj_unRead, _obj_hadRead, _obj_toGet);
}

void MailCell::SetTMailStruct(std::shared_ptr<MailStruct> mail) {
  _mailStruct = std::move(mail);
  if (!_mailStruct) return;
  const bool hasRead = _mailStruct->_hasRead;
  const std::string letter = GText::GetLocalizeText(_mailStruct->_content);
  SetText(txt_title, GText::GFormat("来自{0}的邮件", {_mailStruct->GetFromName()}));
  SetText(txt_content, Shorten(WithoutSalutation(letter), kLetterRoom));
  SetText(txt_mailTime, DayOf(*_mailStruct));
  SetShown(_obj_unRead, !hasRead);
  SetShown(_obj_hadRead, hasRead);
  SetShown(_obj_toGet, hasRead && _mailStruct->HasGetItems() && !_mailStruct->_hasAlreadyGotItems);
}

}  // namespace seaside
