#pragma once
#include "engine/base/Files.h"
#include "engine/base/Json.h"
#include "engine/base/OrderedMap.h"

#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// The picture records of content/sprites and the palette they share. Format: docs/content/pictures.md.
class PictureCatalogue {
 public:
  // Reads all files in the folder. Broken records are logged and skipped.
  void Load();
  // Adds another file of records. `palette` defines colours for all records.
  void Add(const Json& records, std::string_view file);
  void SetPalette(Json palette) { _palette = std::move(palette); }

  bool Has(std::string_view id) const;                   // as a record of its own, or by a family rule
  std::vector<std::string> Ids() const;                  // in the order of the files
  const std::string& FileOf(std::string_view id) const;  // empty if the id is unknown
  // Returns the record for PictureComposer: size, pivot, border and layers, with all references resolved.
  // Null if the id is unknown, or if the record is broken (which is logged).
  Json Find(std::string_view id) const;

 private:
  struct Entry {
    Json record;
    std::string file;
  };
  struct Match {
    const Entry* entry = nullptr;
    std::string_view rest;  // the text in place of the "*"
  };
  Match Look(std::string_view id) const;
  Json Merged(std::string_view id, int depth) const;
  void Fill(Json& value, const Json& colors, int depth) const;
  Json ValueOf(const std::string& text, const Json& colors, int depth) const;

  OrderedMap<std::string, Entry> _entries;
  std::vector<std::string> _families;  // ids with a "*", the longest first
  Json _palette;
};

}  // namespace seaside
