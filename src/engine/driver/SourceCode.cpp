#include "engine/driver/SourceCode.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

#include <algorithm>
#include <cctype>
#include <map>
#include <ranges>
#include <set>
#include <vector>

namespace seaside {

namespace {

struct SourceFile {
  std::string name, text;
};

const std::vector<SourceFile>& SourceFiles() {
  static const std::vector<SourceFile> files = [] {
    std::vector<SourceFile> read;
    const Files::Path root = Files::Content().parent_path();
    for (const char* ending : {".cpp", ".h"})
      for (const Files::Path& file : Files::List(root / "src", ending, /*below=*/true))
        if (std::string text; Files::Read(file, text))
          read.push_back({file.lexically_relative(root).string(), std::move(text)});
    return read;
  }();
  return files;
}

struct Quoted {
  std::string_view text;
  size_t begin, end;  // with the quotes
};

// The first text in quotes from `at` on. Its `begin` is npos if there is none.
Quoted NextQuoted(std::string_view code, size_t at) {
  for (; at < code.size(); ++at) {
    if (code[at] == '\\') {
      ++at;
    } else if (code.substr(at).starts_with("'\"'")) {
      at += 2;
    } else if (code[at] == '"') {
      size_t end = at + 1;
      while (end < code.size() && code[end] != '"') end += code[end] == '\\' ? 2 : 1;
      return {code.substr(at + 1, end - at - 1), at, std::min(end + 1, code.size())};
    }
  }
  return {{}, code.npos, code.npos};
}

int Deeper(char c) { return (c == '(' || c == '{' || c == '[') - (c == ')' || c == '}' || c == ']'); }

// The arguments or parameters after an opening bracket.
std::vector<std::string_view> ListAt(std::string_view code, size_t begin) {
  std::vector<std::string_view> list;
  int depth = 0;
  for (size_t at = begin; at < code.size() && depth >= 0; ++at) {
    const char c = code[at];
    if (c == '"') at = NextQuoted(code, at).end - 1;
    depth += Deeper(c);
    if (depth > 0 || (depth == 0 && c != ',')) continue;
    list.push_back(code.substr(begin, at - begin));
    begin = at + 1;
  }
  return list;
}

bool IsPartOfName(char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; }

// The name that ends where the text does.
std::string_view NameAtEnd(std::string_view code) {
  size_t begin = code.size();
  while (begin > 0 && IsPartOfName(code[begin - 1])) --begin;
  return code.substr(begin);
}

// Calls `use` with each name before an opening bracket, and where that is. The engine knows no ids.
template <class Use>
void EachBracket(Use use) {
  for (const SourceFile& file : SourceFiles()) {
    if (file.name.starts_with("src/engine")) continue;
    const std::string_view code = file.text;
    for (size_t at = code.find('('); at != code.npos; at = code.find('(', at + 1))
      if (const std::string_view name = NameAtEnd(code.substr(0, at)); !name.empty()) use(file, name, at + 1);
  }
}

std::string InOneForm(std::string_view parameter) {
  std::string name;
  for (const char c : parameter)
    if (c != '_') name += static_cast<char>(std::tolower(static_cast<unsigned char>(c)));
  return name;
}

// The name of a parameter that takes a text; else empty.
std::string TextParameter(std::string_view parameter) {
  parameter = Trim(parameter.substr(0, parameter.find('=')));
  const std::string_view name = NameAtEnd(parameter),
                         type = Trim(parameter.substr(0, parameter.size() - name.size()));
  const bool isText = type.ends_with("string_view") || type.ends_with("string&") ||
                      type.ends_with("string") || type.ends_with("const char*");
  return isText ? InOneForm(name) : "";
}

using Parameters = std::vector<std::string>;  // empty where the declarations of a name differ

std::map<std::string_view, Parameters> ReadDeclarations() {
  std::map<std::string_view, Parameters> functions;
  EachBracket([&](const SourceFile& file, std::string_view name, size_t begin) {
    const std::vector<std::string_view> list = ListAt(file.text, begin);
    for (size_t i = 0; i < list.size(); ++i) {
      const std::string parameter = TextParameter(list[i]);
      if (parameter.empty()) continue;
      Parameters& known = functions[name];
      if (known.size() <= i) known.resize(i + 1);
      known[i] = known[i].empty() || known[i] == parameter ? parameter : "?";
    }
  });
  return functions;
}

using IdsByParameter = std::map<std::string, std::vector<SourceCode::Id>>;

void ReadArgument(const SourceFile& file, std::string_view argument, std::vector<SourceCode::Id>& ids) {
  const auto place = static_cast<size_t>(argument.data() - file.text.data());
  for (Quoted next = NextQuoted(argument, 0); next.begin != argument.npos;
       next = NextQuoted(argument, next.end)) {
    const std::string_view before = Trim(argument.substr(0, next.begin)),
                           after = Trim(argument.substr(next.end));
    int depth = 0;
    for (const char c : before) depth += Deeper(c);
    if (before.ends_with('=') || depth > 0) continue;  // is compared, or goes to another function
    std::string id(next.text);
    if (before.ends_with('+')) id = '*' + id;
    if (after.starts_with('+')) id += '*';
    const auto line =
        std::count(file.text.begin(), file.text.begin() + static_cast<long>(place + next.begin), '\n');
    ids.push_back({id, file.name + ":" + std::to_string(line + 1)});
  }
}

IdsByParameter ReadIds() {
  IdsByParameter ids;
  const auto functions = ReadDeclarations();
  EachBracket([&](const SourceFile& file, std::string_view name, size_t begin) {
    const auto function = functions.find(name);
    if (function == functions.end()) return;
    const std::vector<std::string_view> arguments = ListAt(file.text, begin);
    for (size_t i = 0; i < std::min(arguments.size(), function->second.size()); ++i)
      if (!function->second[i].empty()) ReadArgument(file, arguments[i], ids[function->second[i]]);
  });
  return ids;
}

// Whether the two can be the same. Either may have a "*".
bool Fits(std::string_view id, std::string_view other) {
  const size_t star = id.find('*');
  if (star == id.npos) return other.find('*') == other.npos ? id == other : Fits(other, id);
  return other.size() + 1 >= id.size() && other.starts_with(id.substr(0, star)) &&
         other.ends_with(id.substr(star + 1));
}

}  // namespace

const std::vector<SourceCode::Id>& SourceCode::IdsFor(std::string_view parameter) {
  static IdsByParameter ids = ReadIds();
  return ids[InOneForm(parameter)];
}

void SourceCode::CheckIds(std::string_view parameter, const std::vector<std::string>& known,
                          const char* kind) {
  for (const Id& id : IdsFor(parameter))
    if (!id.text.empty() &&
        std::ranges::none_of(known, [&](const std::string& other) { return Fits(id.text, other); }))
      Log::Error(id.where + ": there is no " + kind + " \"" + id.text + "\"");
}

bool SourceCode::Names(std::string_view text) {
  static const auto names = [] {
    std::set<std::string_view> known;
    for (const std::string_view code : SourceFiles() | std::views::transform(&SourceFile::text)) {
      for (Quoted next = NextQuoted(code, 0); next.begin != code.npos; next = NextQuoted(code, next.end))
        known.insert(next.text);
      constexpr std::string_view kFields = "FIELDS(";
      for (size_t at = code.find(kFields); at != code.npos; at = code.find(kFields, at + 1)) {
        const size_t begin = at + kFields.size();
        for (const std::string_view field : Split(code.substr(begin, code.find(')', begin) - begin), ','))
          known.insert(Trim(field));
      }
    }
    return known;
  }();
  return names.empty() || names.contains(text);
}

}  // namespace seaside
