/*
 * Keeps a table of named commands and runs lines of text against it. A command enters the table at
 * the end of its base constructor and leaves it in its destructor. Run splits a line with Words,
 * looks up the first word and passes the others to the command, which converts each with a
 * FromWord before its function is called. A wrong line ends in an exception for the caller.
 */
#include "engine/driver/Command.h"

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"

#include <algorithm>
#include <map>

namespace seaside {

namespace {
std::map<std::string, const Command*, std::less<>>& Known() {
  // Made at the first call, so a command in another .cpp can register before the statics here are
  // ready, and never deleted, so destructors can still use it at exit.
  static auto* commands = new std::map<std::string, const Command*, std::less<>>;  // commands are statics
  return *commands;
}
}  // namespace

namespace detail {

void FromWord(const std::string& word, std::string& value) { value = word; }
void FromWord(const std::string& word, int& value) {
  if (!ParseInt(word, value)) throw std::runtime_error("expected a whole number, found \"" + word + "\"");
}
void FromWord(const std::string& word, float& value) {
  if (!ParseFloat(word, value)) throw std::runtime_error("expected a number, found \"" + word + "\"");
}
void FromWord(const std::string& word, bool& value) {
  // Any other word leaves false here as well, so the next test is what tells "no", which throws,
  // from "false".
  value = word == "true" || word == "1";
  if (!value && word != "false" && word != "0")
    throw std::runtime_error("expected true or false, found \"" + word + "\"");
}

}  // namespace detail

namespace {
const Command seed("seed", "Fixes chance from here on, whatever has drawn on it before", {"number"},
                   [](int number) { Random::Seed(static_cast<uint64_t>(number)); });

const ConsoleCommand help("help", "Lists all commands", {}, [] {
  std::string forScripts = "Only for play scripts:\n", forBoth = "For play scripts and the console:\n";
  for (const Command* command : Command::All())
    (command->IsInConsole() ? forBoth : forScripts) +=
        "  " + command->Usage() + "  " + command->Description() + "\n";
  return forScripts + forBoth;
});
}  // namespace

void Command::Register() {
  // emplace keeps the first command of a name; the second is logged and can't be run.
  if (!Known().emplace(_name, this).second) Log::Error("two commands are called " + _name);
}

Command::~Command() {
  // The pointer is compared because a second command of the same name must not remove the first
  // one's entry.
  if (const auto found = Known().find(_name); found != Known().end() && found->second == this)
    Known().erase(found);
}

std::string Command::Usage() const {
  std::string usage = _name;
  for (const auto& [name, kind] : _parameters) usage += " " + name + ":" + kind;
  return usage;
}

void Command::ThrowWrongWord(size_t index, const char* fault) const {
  throw std::runtime_error(_name + ": " + _parameters[index].name + ": " + fault);
}

std::vector<const Command*> Command::All() {
  std::vector<const Command*> all;
  for (const auto& [name, command] : Known()) all.push_back(command);
  return all;
}

std::string Command::Run(std::string_view line, bool isTyped) {
  const std::vector<std::string> words = Words(line);
  if (words.empty()) throw std::runtime_error("no command was given");
  const auto found = Known().find(words[0]);
  if (found == Known().end() || (isTyped && !found->second->IsInConsole()))
    throw std::runtime_error("there is no command \"" + words[0] + "\"");
  const Command& command = *found->second;
  // Has to come before the call: ReadWord takes words by index without checking the range.
  if (words.size() - 1 != command._parameters.size())
    throw std::runtime_error("usage: " + command.Usage() + " (" + std::to_string(words.size() - 1) +
                             " given)");
  return command._run(std::span(words).subspan(1));
}

// Quotes may begin or end inside a word: a"b c" is one word, ab c, and "" is an empty one. A
// backslash takes the next character literally within quotes only.
std::vector<std::string> Command::Words(std::string_view line) {
  std::vector<std::string> words;
  bool isInWord = false, isQuoted = false;
  for (size_t i = 0; i < line.size(); ++i) {
    const char c = line[i];
    if (!isQuoted && (c == ' ' || c == '\t' || c == '\r')) {
      isInWord = false;
      continue;
    }
    if (!isInWord) words.emplace_back();
    isInWord = true;
    if (c == '"')
      isQuoted = !isQuoted;
    else if (c == '\\' && isQuoted && i + 1 < line.size())
      words.back() += line[++i];
    else
      words.back() += c;
  }
  if (isQuoted) throw std::runtime_error("a quote is not closed");
  return words;
}

}  // namespace seaside
