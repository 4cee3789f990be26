/*
 * Searches the program's own source for texts in quotes and compares them with what the content
 * files or a caller know. Everything goes through Sources, which reads the code once and keeps it,
 * and through EachQuoted, which hands views into those texts to the checks. Findings become errors
 * in the log. Where no source is found, the checks report nothing and Names agrees to everything.
 */
#include "engine/driver/SourceCode.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

#include <algorithm>
#include <cctype>
#include <map>
#include <set>
#include <unordered_set>
#include <vector>

namespace seaside {

namespace {

struct File {
  std::string name, text;
};

std::vector<File> ReadAll(const Files::Path& folder, std::initializer_list<const char*> endings) {
  std::vector<File> read;
  for (const char* ending : endings)
    for (const Files::Path& file : Files::List(folder, ending, /*below=*/true))
      if (std::string text; Files::Read(file, text))
        read.push_back({file.lexically_relative(folder.parent_path()).string(), std::move(text)});
  return read;
}

const std::vector<File>& Sources() {
  static const auto files = ReadAll(Files::Content().parent_path() / "src", {".cpp", ".h"});
  return files;
}

// Calls `use` with each text in quotes, its line, the line's place and the head of the function around it.
template <class Use>
void EachQuoted(Use use) {
  for (const File& file : Sources()) {
    int number = 0;
    std::string_view head;
    for (const std::string_view line : Split(file.text, '\n')) {
      ++number;
      // A line that begins with a letter in its first column counts as a head and holds for the
      // lines after it until the next such line.
      if (!line.empty() && std::isalpha(static_cast<unsigned char>(line[0]))) head = line;
      if (line.starts_with('#') || line.find('"') == line.npos) continue;
      // Cutting at the quotes leaves the quoted texts at the odd places: in f("a", "b") they are
      // parts 1 and 3.
      const std::vector<std::string_view> parts = Split(line, '"');
      for (size_t i = 1; i < parts.size(); i += 2)
        use(parts[i], line, file.name + ":" + std::to_string(number), head);
    }
  }
}

bool IsSmall(char c) { return c >= 'a' && c <= 'z'; }

// Calls `use` with each word that is written like an id: "ke_le", "StallSaleCell".
template <class Use>
void EachId(std::string_view text, Use use) {
  const auto isPart = [](char c) { return std::isalnum(static_cast<unsigned char>(c)); };
  const auto isInside = [&](char c) { return c == '_' || isPart(c); };
  for (auto at = std::ranges::find_if(text, isPart); at != text.end();
       at = std::find_if(at, text.end(), isPart)) {
    const auto begin = at;
    at = std::find_if_not(at, text.end(), isInside);
    std::string_view id(begin, at);
    id = id.substr(0, id.find_last_not_of('_') + 1);  // what is added to a text in the code
    const auto joins = [](char c) { return c == '_' || std::isupper(c); };
    // "ke_le" passes, while "door" and "Stall" are plain words, as a capital counts only after the
    // first letter.
    if (id.size() > 3 && std::any_of(id.begin() + 1, id.end(), joins)) use(id);
  }
}

// Whether they differ in one small letter, or in two swapped ones.
bool IsSlip(std::string_view one, std::string_view other) {
  if (one.size() > other.size()) std::swap(one, other);
  // The sizes are compared first, which also keeps front() from an empty text: "12_34" in the
  // content adds an empty family name to the known ids.
  if (other.size() - one.size() > 1 || (one.front() != other.front() && one.back() != other.back()))
    return false;
  // Strips what both share at the start and at the end, and judges the rest. "ke_le" and "ke_lle"
  // leave nothing and "l", one letter too many; "Slae" and "Sale" leave "la" and "al", which are
  // swapped. Equal texts leave nothing and are no slip.
  const size_t same = static_cast<size_t>(std::ranges::mismatch(one, other).in1 - one.begin());
  one.remove_prefix(same);
  other.remove_prefix(same);
  while (!one.empty() && one.back() == other.back()) {
    one.remove_suffix(1);
    other.remove_suffix(1);
  }
  if (!std::ranges::all_of(one, IsSmall) || !std::ranges::all_of(other, IsSmall)) return false;
  return other.size() == 1 ||
         (one.size() == 2 && other.size() == 2 && one[0] == other[1] && one[1] == other[0]);
}

}  // namespace

void SourceCode::CheckIds() {
  // The known ids are views into these texts, so the files have to stay until the end of the
  // check.
  const std::vector<File> content = ReadAll(Files::Content(), {".json", ".tsv"});
  std::unordered_set<std::string_view> known;
  for (const File& file : content)
    EachId(file.text, [&](std::string_view id) {
      known.insert(id);
      known.insert(id.substr(0, id.find_last_not_of("_0123456789") + 1));  // one of a numbered family
    });
  struct Place {
    std::string where;
    bool isDescribed, isLoaded;  // as a key of a save
  };
  std::map<std::string_view, std::vector<Place>> places;  // in the code alone
  EachQuoted(
      [&](std::string_view text, std::string_view line, const std::string& where, std::string_view head) {
        if (line.ends_with("// sic")) return;
        const auto isIn = [head](const char* function) { return head.find(function) != head.npos; };
        EachId(text, [&](std::string_view id) {
          if (!known.contains(id))
            places[id].push_back({where, isIn("::DescribeSave("), isIn("::ArchiveLoad(") && id == text});
        });
      });
  std::vector<std::string_view> all(known.begin(), known.end());
  // Ids of the code count as well, so a slip is also found between two ids that no content file
  // has.
  for (const auto& [id, found] : places) all.push_back(id);
  for (const auto& [id, found] : places) {
    const auto isMeant = [id](std::string_view other) { return IsSlip(id, other); };
    // A list for both ways can't lose its own slip.
    const bool isSuspect = found.size() == 1 && !found[0].isDescribed;
    const auto meant = isSuspect ? std::ranges::find_if(all, isMeant) : all.end();
    if (meant != all.end())
      Log::Error(Format(
          "{0}: \"{1}\" stands nowhere else. Is \"{2}\" meant? If not, the line ends with a comment: sic",
          {found[0].where, id, *meant}));
    else if (std::ranges::all_of(found, &Place::isLoaded))
      for (const Place& place : found)
        Log::Error(
            Format("{0}: nothing saves \"{1}\". If only old saves have it, the line ends with a comment: sic",
                   {place.where, id}));
  }
}

void SourceCode::CheckCalls(const std::string& function,
                            const std::function<bool(std::string_view)>& isThere) {
  const std::string call = function + "(\"";
  bool isCalled = Sources().empty();
  EachQuoted([&](std::string_view text, std::string_view line, const std::string& where, std::string_view) {
    const bool isWhole = !text.ends_with('_');  // else the code adds a number
    // The text is a view into the line, so this range is all that stands before it, including the
    // opening quote. It has to end with the function's name, a parenthesis and that quote.
    if (!isWhole || !std::string_view(line.begin(), text.begin()).ends_with(call)) return;
    isCalled = true;
    if (!isThere(text)) Log::Error(Format("{0}: {1}(\"{2}\") leads nowhere", {where, function, text}));
  });
  if (!isCalled) Log::Error("nothing calls " + function);
}

bool SourceCode::Names(std::string_view text) {
  static const auto names = [] {
    // Built on the first call and kept; std::less<> lets a string_view be looked up without making
    // a string.
    std::set<std::string, std::less<>> known;
    EachQuoted([&](std::string_view quoted, auto...) { known.emplace(quoted); });
    for (const File& file : Sources()) {
      const std::string_view code = file.text;
      // The names in each FIELDS list count too, up to the first closing parenthesis: FIELDS(hour,
      // day) adds "hour" and "day".
      constexpr std::string_view kFields = "FIELDS(";
      for (size_t at = code.find(kFields); at != code.npos; at = code.find(kFields, at + 1)) {
        const size_t begin = at + kFields.size();
        for (const std::string_view field : Split(code.substr(begin, code.find(')', begin) - begin), ','))
          known.emplace(Trim(field));
      }
    }
    return known;
  }();
  return names.empty() || names.contains(text);
}

}  // namespace seaside
