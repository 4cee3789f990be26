/*
 * Turns log entries of the levels Error, Assert and Exception into reports, stores them as cloud
 * records and can then quit the program. Init subscribes Handler to the log; Handler filters and
 * formats an entry, and uploadAndCrash sends it. Warnings come in directly through UploadWarnning.
 * Both ways share IsNew, and with it one set of reported texts and one limit.
 */
#include "core/ExceptionHandler.h"

#include "core/ConfigManager.h"
#include "core/TotalGameManager.h"
#include "engine/Engine.h"
#include "engine/base/Dates.h"
#include "engine/scene/Fields.h"
#include "engine/time/Tasks.h"
#include "engine/time/Time.h"
#include "platform/Platform.h"

#include <SDL2/SDL_platform.h>

namespace seaside {

namespace {

REGISTER_COMPONENT(ExceptionHandler);

constexpr double kQuitSeconds = 1.5;

// Works without a TotalGameManager too: the version is then empty and the user id is left out.
void Store(const std::string& className, const std::string& content, Done<Nothing> done) {
  const Ref<TotalGameManager> manager = TotalGameManager::instance;
  CloudObject record;
  record.fields["content"] = content;
  record.fields["platform"] = SDL_GetPlatform();
  record.fields["version"] = manager ? manager->VersionId() : "";
  if (manager && !manager->UserId.empty()) record.fields["user_id"] = manager->UserId;
  Platform::instance().cloudObjects->Store(className, std::move(record), {}, std::move(done));
}

// Uses no Sequence, because those end with the game that caused the error.
void QuitAt(double time) {
  // Posts itself again until the time has come, so the wait blocks nothing.
  Tasks::instance().Post([time] {
    if (Time::instance().RealNow() >= time)
      Engine::Quit();
    else
      QuitAt(time);
  });
}

}  // namespace

void ExceptionHandler::Init() {
  if (IsUse) Log::OnEntry().Add(this, [this](const LogEntry& entry) { Handler(entry); });
}

void ExceptionHandler::UnInit() { Log::OnEntry().RemoveAll(this); }

void ExceptionHandler::Handler(const LogEntry& entry) {
  const char* kind = entry.level == LogLevel::Error       ? "Error"
                     : entry.level == LogLevel::Assert    ? "Assert"
                     : entry.level == LogLevel::Exception ? "Exception"
                                                          : nullptr;
  const auto mentions = [&](const char* text) { return entry.message.find(text) != std::string::npos; };
  if (!kind || mentions("Touch was already deallocated") || mentions("Releasing render texture")) return;
  // Only the message is compared, so the same message with another stack trace isn't reported
  // again.
  if (!IsNew(entry.message)) return;
  const Ref<TotalGameManager> manager = TotalGameManager::instance;
  std::string report;
  const auto line = [&](const char* label, const std::string& value) { report += label + value + "\r\n\n"; };
  line("[version]:", manager ? manager->VersionId() : "");
  line("[time]:", FormatDate("M/d/yyyy h:mm:ss tt"));
  line("[type]:", kind);
  line("[message]:", entry.message);
  line("[stack_trace]:", entry.trace);
  uploadAndCrash(report);
}

// The size is tested first, so a full set takes no more texts and later ones count as not new.
bool ExceptionHandler::IsNew(const std::string& text) {
  return _reported.size() < kMostReports && _reported.insert(text).second;
}

void ExceptionHandler::uploadAndCrash(const std::string& crash_content) {
  // Copies the flag instead of capturing this, because the answer may come after the component is
  // gone.
  const auto quit = [quits = IsQuitWhenExpection](const Answer<Nothing>&) {
    if (quits) QuitAt(Time::instance().RealNow() + kQuitSeconds);
  };
  if (ConfigManager::HasPrivacyConsent())
    Store("game_crash", crash_content, quit);
  else
    quit({});
}

void ExceptionHandler::UploadWarnning(const std::string& warning_content) {
  // Consent is asked first, so a warning held back for lack of it can still be reported later in
  // the run.
  if (ConfigManager::HasPrivacyConsent() && IsNew(warning_content))
    Store("game_warning", warning_content, nullptr);
}

void ExceptionHandler::Describe(Fields& fields) { FIELDS(IsUse, IsQuitWhenExpection); }

}  // namespace seaside
