/*
 * Turns the owner's start and stop calls into the begin and end hooks, and sends a contest's
 * announcement when a day update falls on its notice date. The contest's state never returns to
 * waiting, so the mail goes out at most once, and not at all if the contest begins first.
 */
#include "tasks/events/Festival.h"

#include "core/Game.h"
#include "core/time/G_Time.h"
#include "social/mail/MailManager.h"

namespace seaside {

void Festival::SetIsInRunning(bool isRunning) {
  // Calls that change nothing are ignored. Otherwise a repeated start would set the count of days
  // back to 0.
  if (isRunning == _isInRunning) return;
  _isInRunning = isRunning;
  if (isRunning)
    OnFestivalBegin();
  else
    OnFestivalEnd();
}

DebateFestival::DebateFestival(std::string id, std::string name, int preContestMonth, int preContestDay,
                               std::string notice)
    : Festival(std::move(id), std::move(name)),
      _preContestMonth(preContestMonth),
      _preContestDay(preContestDay),
      _preContestNoticeStr(std::move(notice)) {}

void DebateFestival::OnFestivalBegin() {
  Festival::OnFestivalBegin();
  _state = State::Running;
}

void DebateFestival::OnDayUpdate() {
  Festival::OnDayUpdate();
  const G_Time& today = Clock();
  if (_state != State::WaitsForNotice || today.Month() != _preContestMonth || today.Day() != _preContestDay)
    return;
  _state = State::NoticeSent;
  MailManager::instance->AddMailToPlayer(
      MailManager::CreateMailFromNoPeople(FestivalName(), _preContestNoticeStr));
}

}  // namespace seaside
