/*
 * Serves records from JSON files, with one file for each class in the content folder and one in
 * the data folder. Reads merge the two, and Store writes to the data folder alone. The work runs
 * on another thread through Give, which turns an exception into an error answer. That is why the
 * helpers get their paths as arguments and simply throw on failure.
 */
#include "platform/LocalCloudObjects.h"

#include "engine/base/Files.h"
#include "engine/base/Text.h"

#include <mutex>
#include <utility>

namespace seaside {

namespace {

// Each class is a file with an object: id -> fields. Only one thread at a time uses the files.
std::mutex filesLock;

// A missing file counts as a class without records, but a damaged one throws.
Json ReadClass(const Files::Path& folder, const std::string& className) {
  std::string text;
  return Files::Read(folder / "cloud" / (className + ".json"), text) ? Json::Parse(text) : Json::MakeObject();
}

// Stored objects replace those that come with the game.
Json AllOf(const Files::Path& content, const Files::Path& data, const std::string& className) {
  const std::lock_guard lock(filesLock);
  Json all = ReadClass(content, className);
  const Json stored = ReadClass(data, className);
  // The merge goes field by field. A stored record with a single field changes that field and
  // keeps the others that came with the game.
  for (const auto& [id, fields] : stored.Members())
    for (const auto& [key, value] : fields.Members()) all[id][key] = value;
  return all;
}

Json OnDay(Json record, const LocalDate& today) {
  // The list is copied because the loop changes the record. Reading through a const reference
  // avoids adding the key to a record without it.
  const Json seasons = std::as_const(record)["by_date"];
  const std::string day = FormatDate("MM-dd", today);
  for (const Json& season : seasons.Items()) {
    // Month and day have two digits each, so comparing texts compares dates: "12-25" lies between
    // "12-18" and "12-31". Both ends are included. A season across New Year needs two entries,
    // since its "from" would be greater than its "to". If seasons overlap, the later entry wins.
    if (day < season.Get("from", "") || day > season.Get("to", "")) continue;
    for (const auto& [key, value] : season["fields"].Members())
      record[key] = value.IsText() ? Json(Format(value.AsText(), {today.year})) : value;
  }
  return record;
}

void StoreIn(const Files::Path& data, const std::string& className, const CloudObject& object) {
  // The lock covers reading, changing and writing. Otherwise two stores could start from the same
  // state and one change would be lost.
  const std::lock_guard lock(filesLock);
  Json stored = ReadClass(data, className);
  std::string id = object.objectId;
  if (id.empty()) {
    // A new id is one above the highest numeric id stored so far. The ids "3", "7" and "abc" give
    // "8", and an empty file gives "1".
    int64_t last = 0;
    for (const auto& [key, fields] : stored.Members())
      if (int64_t number; ParseInt(key, number)) last = std::max(last, number);
    id = std::to_string(last + 1);
  }
  for (const auto& [key, value] : object.fields.Members()) stored[id][key] = value;
  while (stored.Size() > LocalCloudObjects::kMostStored)
    stored.Members().Remove(std::string(stored.Members().begin()->key));
  if (!Files::Write(data / "cloud" / (className + ".json"), stored.Write()))
    throw std::runtime_error("can't be kept");
}

}  // namespace

void LocalCloudObjects::Fetch(const std::string& className, const std::string& objectId, Owner owner,
                              Done<CloudObject> done) {
  // The paths and the date function are copied here, on the calling thread, so the work doesn't
  // touch this object later. The function itself is called on the other thread. An unknown id
  // makes At throw and so becomes an error.
  Give<CloudObject>("Fetch", std::move(owner), std::move(done),
                    [=, today = today, content = Files::Content(), data = Files::Data()] {
                      const Json record = AllOf(content, data, className).At(objectId);
                      return CloudObject{objectId, today ? OnDay(record, today()) : record};
                    });
}

void LocalCloudObjects::Query(const std::string& className, Owner owner,
                              Done<std::vector<CloudObject>> done) {
  Give<std::vector<CloudObject>>("Query", std::move(owner), std::move(done),
                                 [=, content = Files::Content(), data = Files::Data()] {
                                   std::vector<CloudObject> objects;
                                   const Json all = AllOf(content, data, className);
                                   for (const auto& [id, fields] : all.Members())
                                     objects.push_back({std::string(id), fields});
                                   return objects;
                                 });
}

void LocalCloudObjects::Store(const std::string& className, CloudObject object, Owner owner,
                              Done<Nothing> done) {
  Give<Nothing>("Store", std::move(owner), std::move(done), [=, data = Files::Data()] {
    StoreIn(data, className, object);
    return Nothing();
  });
}

}  // namespace seaside
