/*
 * Prints a message at once on the thread that wrote it, then passes it to the listeners. That
 * happens directly on the main thread; messages from other threads, or written while a listener
 * runs, wait in a locked list until Flush.
 */
#include "engine/base/Log.h"

#include <cstdio>
#include <exception>
#include <mutex>
#include <thread>
#include <vector>

namespace seaside {

namespace {
// Set during static initialization, which has to run on the main thread.
const std::thread::id mainThread = std::this_thread::get_id();
LogLevel leastPrinted = LogLevel::Warning;
std::mutex waitingLock;
std::vector<LogEntry> waiting;
// Has no lock, so Flush belongs on the main thread. Write checks the thread first and doesn't read
// this on others.
bool isTelling = false;

void Print(const LogEntry& entry) {
  if (entry.level < leastPrinted) return;
  static constexpr const char* kNames[] = {"info", "warning", "error", "assert", "exception"};
  std::string line = std::string(kNames[static_cast<int>(entry.level)]) + ": " + entry.message;
  if (!entry.trace.empty()) line += "\n    at " + entry.trace;
  line += '\n';
  // One call for the whole line, so that lines of several threads don't mix.
  std::fwrite(line.data(), 1, line.size(), stderr);
}

// A failing listener must not affect the code that wrote the message. Messages of listeners are delivered in
// the next frame.
void Tell(const LogEntry& entry) {
  isTelling = true;
  try {
    Log::OnEntry()(entry);
  } catch (...) {
    std::fputs("exception: thrown by a listener of the log\n", stderr);
  }
  isTelling = false;
}

}  // namespace

Event<const LogEntry&>& Log::OnEntry() {
  static auto* event = new Event<const LogEntry&>;  // outlives every static that still logs while ending
  return *event;
}

void Log::SetPrinted(LogLevel least) { leastPrinted = least; }

void Log::Write(LogLevel level, std::string_view message, std::string_view trace) {
  LogEntry entry{level, std::string(message), std::string(trace)};
  Print(entry);
  if (std::this_thread::get_id() == mainThread && !isTelling) {
    Tell(entry);
  } else {
    const std::lock_guard lock(waitingLock);
    waiting.push_back(std::move(entry));
  }
}

void Log::Flush() {
  std::vector<LogEntry> entries;
  {
    // Released before the listeners run: one that logs takes this lock in Write and would block
    // for ever.
    const std::lock_guard lock(waitingLock);
    entries.swap(waiting);
  }
  for (const LogEntry& entry : entries) Tell(entry);
}

// Call this only while an exception is being handled; otherwise the bare throw ends the program.
void LogCurrentException(std::string_view where) {
  try {
    throw;
  } catch (const std::exception& error) {
    Log::Exception(error.what(), where);
  } catch (...) {
    Log::Exception("something that is no exception was thrown", where);
  }
}

}  // namespace seaside
