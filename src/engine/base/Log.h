#pragma once
#include "engine/base/Event.h"

#include <string>
#include <string_view>

namespace seaside {

enum class LogLevel { Info, Warning, Error, Assert, Exception };

struct LogEntry {
  LogLevel level;
  std::string message;
  std::string trace;  // an object's path, or the call stack
};

// The log of the engine and the game. Messages go to the standard error stream and to the listeners.
class Log {
 public:
  static void Info(std::string_view message) { Write(LogLevel::Info, message); }
  static void Warning(std::string_view message) { Write(LogLevel::Warning, message); }
  static void Error(std::string_view message) { Write(LogLevel::Error, message); }
  static void Exception(std::string_view message, std::string_view trace) {
    Write(LogLevel::Exception, message, trace);
  }
  static void Write(LogLevel level, std::string_view message, std::string_view trace = {});

  // Listeners run on the main thread. They get messages of other threads in the next frame.
  static Event<const LogEntry&>& OnEntry();
  // Messages below this level aren't printed, but the listeners get all of them.
  static void SetPrinted(LogLevel least);
  // Passes on the messages of other threads.
  static void Flush();
};

// Runs a hook, callback or timer. Exceptions are logged with `where()`, and the game continues.
template <class Call, class Where>
void Guarded(Call&& call, Where&& where);

void LogCurrentException(std::string_view where);

template <class Call, class Where>
void Guarded(Call&& call, Where&& where) {
  try {
    call();
  } catch (...) {
    LogCurrentException(where());
  }
}

}  // namespace seaside
