/*
 * Writes a save document as JSON text with a constant added to each byte, and undoes this before
 * parsing it again.
 */
#include "core/save/SaveDocument.h"

namespace seaside {

namespace {

constexpr char kShift = 41;  // added to each byte
constexpr size_t kLongestId = 64;

// The cast wraps around, so the opposite shift restores each byte: 122 becomes 163, and 163 - 41
// is 122 again.
void Shift(std::string& bytes, char by) {
  for (char& byte : bytes) byte = static_cast<char>(byte + by);
}

}  // namespace

Files::Path SaveDocument::Folder() { return Files::Data() / "Saves"; }

bool SaveDocument::IsSaveId(std::string_view saveId) {
  return !saveId.empty() && saveId.size() <= kLongestId &&
         saveId.find_first_not_of("0123456789_") == std::string_view::npos;
}

std::string SaveDocument::ToBytes(const Json& document, bool isConvert) {
  std::string bytes = document.Write();
  if (isConvert) Shift(bytes, kShift);
  return bytes;
}

std::string SaveDocument::Unscrambled(std::string bytes) {
  Shift(bytes, -kShift);
  return bytes;
}

// Undoes the shift in any case, so it can't read what ToBytes wrote with `isConvert` false.
Json SaveDocument::FromBytes(std::string bytes) {
  Json document = Json::Parse(Unscrambled(std::move(bytes)));
  document.Members();  // throws for anything but an object
  return document;
}

}  // namespace seaside
