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
  // Reads everything below the content folder; what is broken is logged and left out.
  void Load();
  // One more file of records; `palette` names colours for all records.
  void Add(const Json& records, std::string_view file);
  void SetPalette(Json palette) { _palette = std::move(palette); }

  bool Has(std::string_view id) const;                   // of its own or by a family rule
  std::vector<std::string> Ids() const;                  // in the order of the files
  const std::string& FileOf(std::string_view id) const;  // empty when unknown
  // The record as PictureComposer takes it: size, pivot, border and layers, with nothing left to look up.
  // Null when the id is unknown, and (with a line in the log) when the record is broken.
  Json Find(std::string_view id) const;

 private:
  struct Entry {
    Json record;
    std::string file;
  };
  struct Match {
    const Entry* entry = nullptr;
    std::string_view rest;  // what stands for the "*" of a family
  };
  Match Look(std::string_view id) const;
  Json Merged(std::string_view id, int depth) const;
  void Fill(Json& value, const Json& colors, int depth) const;
  Json ValueOf(const std::string& text, const Json& colors, int depth) const;

  OrderedMap<std::string, Entry> _entries;
  std::vector<std::string> _families;  // ids with a "*", the most exact first
  Json _palette;
};

}  // namespace seaside
