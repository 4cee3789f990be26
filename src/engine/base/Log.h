#pragma once
#include "engine/base/Event.h"

#include <string>
#include <string_view>

namespace seaside {

enum class LogLevel { Info, Warning, Error, Assert, Exception };

struct LogEntry {
  LogLevel level;
  std::string message;
  std::string trace;  // where it happened: an object's path, or the calls that led there
};

// One log for engine and game. Lines go to the standard error stream and to the listeners.
class Log {
 public:
  static void Info(std::string_view message) { Write(LogLevel::Info, message); }
  static void Warning(std::string_view message) { Write(LogLevel::Warning, message); }
  static void Error(std::string_view message) { Write(LogLevel::Error, message); }
  static void Exception(std::string_view message, std::string_view trace) {
    Write(LogLevel::Exception, message, trace);
  }
  static void Write(LogLevel level, std::string_view message, std::string_view trace = {});

  // Main thread only, like every listener; lines from other threads reach it with the next frame.
  static Event<const LogEntry&>& OnEntry();
  // Lines below this level are not printed (listeners hear all).
  static void SetPrinted(LogLevel least);
  // Hands over what other threads wrote.
  static void Flush();
};

// Runs a hook, callback or timer. What it throws is logged with `where()` and the game goes on.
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
