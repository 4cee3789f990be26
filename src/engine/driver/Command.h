#pragma once
#include "engine/scene/Fields.h"

#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

namespace detail {

// Converts a word to the parameter's type. Throws std::runtime_error if that is impossible.
void FromWord(const std::string& word, std::string& value);
void FromWord(const std::string& word, int& value);
void FromWord(const std::string& word, float& value);
void FromWord(const std::string& word, bool& value);
template <NamedEnum T>
void FromWord(const std::string& word, T& value) {
  Read(value, word, nullptr);
}

inline std::string KindOf(const std::string&) { return "text"; }
inline std::string KindOf(int) { return "int"; }
inline std::string KindOf(float) { return "float"; }
inline std::string KindOf(bool) { return "bool"; }
template <NamedEnum T>
std::string KindOf(T value) {
  std::string names;
  for (const char* name : NamesOf(value)) names += (names.empty() ? "" : "|") + std::string(name);
  return names;
}

}  // namespace detail

// An operation that play scripts call by name. Beside what it does, in its .cpp:
//   static const Command give("give_item", "Puts items into the bag", {"item", "count"},
//                             [](const std::string& item, int count) { ... });
// If it returns a text, the text is shown. Exceptions are reported to the caller.
class Command {
 public:
  struct Parameter {
    std::string name, kind;
  };

  template <class Function>
  Command(std::string name, std::string description, std::vector<std::string> parameters, Function function)
      : Command(std::move(name), std::move(description), parameters, std::function(std::move(function)), 0) {}
  ~Command();
  Command(const Command&) = delete;
  Command& operator=(const Command&) = delete;

  const std::string& Name() const { return _name; }
  const std::string& Description() const { return _description; }
  const std::vector<Parameter>& Parameters() const { return _parameters; }
  bool IsInConsole() const { return _isInConsole; }
  std::string Usage() const;  // for example "give_item item:text count:int"

  static std::vector<const Command*> All();  // sorted by name
  // Runs a line like "give_item wood 3"; texts with spaces need quotes. Throws std::runtime_error if the line
  // is wrong. Lines typed into the console can only use the commands offered there.
  static std::string Run(std::string_view line, bool isTyped = false);
  static std::vector<std::string> Words(std::string_view line);

 protected:
  bool _isInConsole = false;

 private:
  using Given = std::span<const std::string>;

  template <class Result, class... Args>
  Command(std::string name, std::string description, const std::vector<std::string>& names,
          std::function<Result(Args...)> function, int)
      : _name(std::move(name)), _description(std::move(description)) {
    const std::string kinds[] = {detail::KindOf(std::decay_t<Args>{})..., ""};
    for (size_t i = 0; i < sizeof...(Args); ++i)
      _parameters.push_back({i < names.size() ? names[i] : "value", kinds[i]});
    _run = [function = std::move(function), this](Given words) -> std::string {
      std::tuple<std::decay_t<Args>...> values;
      size_t i = 0;
      std::apply([&](auto&... value) { (ReadWord(words, value, i++), ...); }, values);
      if constexpr (std::is_void_v<Result>) {
        std::apply(function, values);
        return {};
      } else {
        return std::apply(function, values);
      }
    };
    Register();
  }
  template <class T>
  void ReadWord(Given words, T& value, size_t index) const {
    try {
      detail::FromWord(words[index], value);
    } catch (const std::exception& error) {
      ThrowWrongWord(index, error.what());
    }
  }
  [[noreturn]] void ThrowWrongWord(size_t index, const char* fault) const;
  void Register();

  std::string _name, _description;
  std::vector<Parameter> _parameters;
  std::function<std::string(Given)> _run;
};

// A command that the game's console offers, too. All others are only for play scripts.
class ConsoleCommand : public Command {
 public:
  template <class Function>
  ConsoleCommand(std::string name, std::string description, std::vector<std::string> parameters,
                 Function function)
      : Command(std::move(name), std::move(description), std::move(parameters), std::move(function)) {
    _isInConsole = true;
  }
};

}  // namespace seaside
